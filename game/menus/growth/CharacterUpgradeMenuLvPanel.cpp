/*
 * Fills the level panel for a character or a style and runs the choice of a new level. For
 * characters it also decides which buttons can be pressed and explains why one can't. AskLevel
 * gives the canvas its data, locks the rest of the menu, waits for the answer and unlocks the menu
 * again. It only returns the cost; spending it is left to the caller.
 */
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"

#include "engine/ui/Canvas.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

void CharacterUpgradeMenuLvPanel::Initialize(Callback<> levelUp, Callback<> potential, Callback<> awakening) {
    for (const auto& [button, callback] :
         {std::pair(_levelUpButton, levelUp), {_potentialButton, potential}, {_awakeningButton, awakening}})
        if (button) button->AddClickEvent(callback);
}

void CharacterUpgradeMenuLvPanel::SetCharacterData(const CharacterParameter& character) {
    const auto master = MasterDataAccessor::instance();
    const int releases = int(master->GetAllPotentialReleaseMaster(character.character_id).size());
    const bool isHighest = character.level >= GameDefine::CHARACTER_MAX_LEVEL;
    // There is one row for each release, so their number is also the highest potential.
    const bool isReleased = character.migrate_num >= releases;
    _currentLevelLabel->text = std::to_string(character.level);
    _maxLevelLabel->text = std::to_string(GameDefine::CHARACTER_MAX_LEVEL);
    _currentPotentialLabel->text = std::to_string(character.migrate_num);
    _maxPotentialLabel->text = std::to_string(releases);
    // Widened before the addition, so that a large stock of experience can't overflow an int.
    const int64_t reached =
        int64_t(character.exp) + SystemUtility::GetItemNum(GameDefine::ITEM_CHARACTER_EXP);
    // Held experience counts as if already spent. At level 10 with 900 experience and 300 in
    // stock, the button works only if 1200 is enough for level 11.
    const bool canRise = !isHighest && master->GetCharacterCurrentLevel(reached) > character.level;
    // The text is empty at the highest level with releases left, because the potential button
    // works then. Below that level, missing experience puts a second reason on a line above this
    // one.
    _termsLabel->text = isReleased  ? SystemUtility::GetMenuName("POTENTIAL_BUTTON_MAX")
                        : isHighest ? ""
                                    : SystemUtility::GetMenuName("POTENTIAL_BUTTON_LOCK");
    if (!isHighest && !canRise)
        _termsLabel->text = SystemUtility::GetMenuName("LV_UPGRADE_LACKS_EXP") + "\n" + _termsLabel->text;
    _levelUpButton->interactable = canRise;
    _potentialButton->interactable = isHighest && !isReleased;
}

// Changes neither the buttons nor `_termsLabel`, unlike SetCharacterData.
void CharacterUpgradeMenuLvPanel::SetStyleData(const StyleParameter& style) {
    const auto row = MasterDataAccessor::instance()->GetStyleMaster(style.style_id);
    _currentLevelLabel->text = std::to_string(style.level);
    _maxLevelLabel->text = std::to_string(SystemUtility::GetStyleMaxLevel(row->rarity, style.awakening));
    _styleUpgradeCapUnlockCell->SetStarImage(style.awakening);
}

// Not a coroutine itself: the canvas takes what it needs before this returns, so `character`
// needn't live until the player answers.
Task<ItemData> CharacterUpgradeMenuLvPanel::AskLevel(const CharacterParameter& character) {
    _characterUpgradeMenuLvUpCanvas->SetCharacterData(character);
    return AskLevel();
}

Task<ItemData> CharacterUpgradeMenuLvPanel::AskLevel(const StyleParameter& style) {
    _characterUpgradeMenuLvUpCanvas->SetStyleData(style);
    return AskLevel();
}

Task<ItemData> CharacterUpgradeMenuLvPanel::AskLevel() {
    const auto canvas = _characterUpgradeMenuLvUpCanvas;
    SetMenuDisabled(true);
    const bool isAgreed = co_await canvas->Ask() == Choice::Ok;
    canvas->Close();
    // Runs after either answer, so cancelling unlocks the menu too.
    SetMenuDisabled(false);
    co_return isAgreed ? canvas->NeededExp() : ItemData();
}

void CharacterUpgradeMenuLvPanel::SetMenuDisabled(bool disabled) {
    for (const auto& part : _disabledParts) {
        // The group is added where a part has none, so the layout needn't provide it.
        auto& group = part->GetOrAdd<CanvasGroup>();
        group.interactable = !disabled;
        group.alpha = disabled ? 0.4f : 1;
    }
    if (_hiddenPart) _hiddenPart->SetActive(!disabled);
    // Exempts this part from the disabled groups above it while the choice is open.
    if (_usablePart) _usablePart->GetOrAdd<CanvasGroup>().ignoresParentGroups = disabled;
}

}
