/*
 * Runs the menu that strengthens one style. Begin picks the style, connects the widgets to the
 * member coroutines, fills the menu with Show and opens it. Each upgrade waits for its pop-up or
 * request and then calls Show again, which reads everything anew from the game data. The widgets
 * therefore don't have to track what an upgrade changed.
 */
#include "game/menus/styles/StyleUpgradeMenuScene.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/growth/AwakeningPopups.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

// Returns the wanted style, or the player's first style if the player doesn't have the wanted one.
static int OwnedStyleId(int wanted) {
    // `at` throws if the player has no style at all. Begin passes 0 as the wanted style if the
    // menu was opened without a parameter.
    const auto& owned = GameDataAccessor::instance()->system->style;
    return SystemUtility::HasStyle(wanted) ? wanted : owned.at(0).style_id;
}

Task<> StyleUpgradeMenuScene::Begin() {
    const auto opening = MenuManager::instance()->GetSceneInitParameter<StyleUpgradeMenuSceneInitParameter>();
    _styleId = OwnedStyleId(opening ? opening->_styleId : 0);
    co_await Prepare(
        KeyGuideType::Style,
        {"Menu", "StyleName", "CharacterName", "SkillName", "AbilitySkillName", "ItemName", "PieceName"},
        "STYLE_UPGRADE_MENU_TITLE");
    _tipsButton->Initialize(TipsType::StyleUpgradeMenu);
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(_styleId);
    const auto character = MasterDataAccessor::instance()->GetCharacterMaster(style);
    _rarityImage->sprite =
        UIManager::instance()->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    _styleNameLabel->text = SystemUtility::GetStyleName(style);
    _characterNameLabel->text = SystemUtility::GetCharacterName(character->name);
    _preview->Show(_styleId);

    // Turns a member coroutine into a callback for a button. The work goes through RunExclusive,
    // as OpenSkill does below, so a new action added here should take the same way.
    const auto doing = [this](Task<> (StyleUpgradeMenuScene::*work)()) {
        return Callback<>(this, [this, work] { RunExclusive([&] { return (this->*work)(); }); });
    };
    _characterUpgradeMenuLvPanel->Initialize(doing(&StyleUpgradeMenuScene::UpgradeStyle), {},
                                             doing(&StyleUpgradeMenuScene::MigrateStyle));
    // Previews the stats at the level that is being chosen. This changes only the display, and the
    // next Show puts the real level back.
    _characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas->Initialize(
        {._onParameterChangeEvent = {
             this, [this](int level) { _statusParameterCanvas->SetUpgradeParameterData(_styleId, level); }}});
    _styleUpgradeMenuSkillScrollView->chosen = {
        this, [this](StyleSkill skill) { RunExclusive([&] { return OpenSkill(skill); }); }};
    // Fill the menu before opening it: OnOpened moves the cursor to the first cell, and the cells
    // are created by Show.
    Show();
    Open();
}

void StyleUpgradeMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    const auto& skills = _styleUpgradeMenuSkillScrollView->Cells();
    // The list begins with the skills, so the cursor lands on an ability only if the style has no
    // skills to show.
    if (!skills.empty()) object().GetRequired<PageCursor>().MoveTo(skills.front()->_skillButton);
    UIManager::instance()->OpenTipsWindow(TipsType::StyleUpgradeMenu, true);
}

// Looks the style up on each call instead of keeping a reference, so that code after an upgrade
// reads the new values.
const StyleParameter& StyleUpgradeMenuScene::Style() const {
    return GameDataAccessor::instance()->RequireStyle(_styleId);
}

void StyleUpgradeMenuScene::Show() {
    const StyleParameter& style = Style();
    // The cap depends on the awakening too. A style at its cap can't gain levels, but once an
    // awakening raises the cap, the next Show enables the button again.
    const int cap = SystemUtility::GetStyleMaxLevel(
        MasterDataAccessor::instance()->GetStyleMaster(_styleId)->rarity, style.awakening);
    _characterUpgradeMenuLvPanel->SetStyleData(style);
    _characterUpgradeMenuLvPanel->_levelUpButton->interactable = style.level < cap;
    _characterUpgradeMenuLvPanel->_awakeningButton->interactable =
        style.awakening < GameDefine::LIMIT_BREAK_MAX;
    _statusParameterCanvas->SetParameterData(_styleId, style.level);
    _styleUpgradeMenuSkillScrollView->UpdateData(StyleSkill::Of(_styleId));
}

Task<> StyleUpgradeMenuScene::UpgradeStyle() {
    // Keep the old level now, because after a successful request Style() returns the new one and
    // the toast shows both, for example 10 and 15.
    const int before = Style().level;
    const ItemData experience = co_await _characterUpgradeMenuLvPanel->AskLevel(Style());
    // An amount of 0 means that there is nothing to buy, so no request is sent.
    if (experience.itemNum > 0) {
        const auto style = MasterDataAccessor::instance()->GetStyleMaster(_styleId);
        // The sound doesn't wait for the server's answer, but the toast does and appears only on
        // success.
        PlayGrowthSound(style->another_character_id(), SoundManager::SystemVoiceType::StyleLevelup);
        if (co_await Change<ClientAPI::StyleUpgradeAPI>(_styleId, experience))
            CharacterUpgradeMenuLvUpToast::ShowRise(before, Style().level, "LEVEL_UP");
    }
    // Needed even if nothing was bought, because the preview may have left the stats at another
    // level.
    Show();
}

// Show follows whatever the outcome. An awakening changes the level cap and also the level of each
// skill, which is the awakening count plus 1.
Task<> StyleUpgradeMenuScene::MigrateStyle() {
    co_await AwakenStyle(_popups, _styleId);
    Show();
}

// Takes the skill by value, so that the coroutine still has its own copy after the callback that
// started it has returned.
Task<> StyleUpgradeMenuScene::OpenSkill(StyleSkill skill) {
    // This is the way for all skills, which rise only by awakening, and for abilities at the
    // highest level. Nothing changes here, so the menu isn't updated.
    if (!skill.CanRise()) {
        co_await ShowSkill(_popups, skill.Parameter(), "StyleUpgradeSkillCheck");
    } else {
        co_await (skill.IsLearned() ? RaiseAbility(_popups, _styleId, skill.Parameter())
                                    : LearnAbility(_popups, _styleId, skill.skill_id));
        Show();
    }
}

}
