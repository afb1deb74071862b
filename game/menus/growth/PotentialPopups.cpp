/*
 * Handles the release of the next step of a character's potential, from the question to the toast.
 * ReleasePotential opens CharacterMigratePopup, waits for the answer and sends the request only
 * after Ok. The popup works out the step, its bonus and its cost from the master data, and can
 * open a second popup that lists the bonuses of all steps. Both popups word a bonus through
 * BonusText.
 */
#include "game/menus/growth/PotentialPopups.h"

#include "engine/ui/Controls.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// Returns a text for the bonus of a step; empty if this build doesn't know the kind of bonus.
static std::string BonusText(const PotentialReleaseMasterData& step) {
    constexpr const char* kinds[] = {"STATUS_HEALTH", "STATUS_ATTACK", "STATUS_DEFENSE", "SKILL_FRAME"};
    // The types count from 1, the array from 0. Type 2 with a value of 50 gives the name of
    // STATUS_ATTACK followed by "＋50"; types 0 and 5 fall outside and give an empty text.
    const int kind = step.potential_release_type - 1;
    return kind < 0 || kind >= int(std::size(kinds))
               ? ""
               : fmt::format("{}＋{}", SystemUtility::GetMenuName(kinds[kind]), step.value);
}

Task<> ReleasePotential(Ref<SceneObject> popups, int anotherCharacterId) {
    const int characterId =
        MasterDataAccessor::instance()->GetAnotherCharacterMaster(anotherCharacterId)->character_id;
    const auto popup = co_await CreatePopup<CharacterMigratePopup>(CharacterMigratePopup::address, popups,
                                                                   WindowInitDataBase());
    // A copy, because the request below updates the game data and the toast still needs the old
    // `migrate_num`.
    const CharacterParameter character = GameDataAccessor::instance()->RequireCharacter(characterId);
    popup->SetData(character);
    const bool isAgreed = co_await popup->Ask() == Choice::Ok;
    // Closes the popup whatever the answer is, and before the request, so the player can't answer
    // twice.
    popup->Close();
    if (!isAgreed) co_return;
    PlayGrowthSound(anotherCharacterId, SoundManager::SystemVoiceType::Potential);
    // The toast appears only if there is a reply. It takes the new count from that reply and the
    // old one from the copy.
    if (const auto reply = co_await Change<ClientAPI::CharacterPotentialAPI>(characterId))
        CharacterUpgradeMenuLvUpToast::ShowRise(character.migrate_num, reply->potentialReleaseNum,
                                                "POTENTIAL_RELEASE");
}

void CharacterMigratePopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_cancelButton, Choice::Cancel);
    // Pressing outside the window counts as a refusal.
    SetAnswer(_backgroundButton, Choice::Cancel);
    _bounsButton->AddClickEvent({this, [this] { bonusesTask_.Do([this] { return ShowBonuses(); }); }});
}

void CharacterMigratePopup::SetData(const CharacterParameter& character) {
    const auto master = MasterDataAccessor::instance();
    // Steps count from 1: a character with `migrate_num` 0 is shown step 1, and one with 2 is
    // shown step 3. There must be a next step, because its row is used below without a check.
    const int next = character.migrate_num + 1;
    _characterId = character.character_id;
    _nextCountLabel->text = std::to_string(next);
    // The highest count is the number of rows for this character, so it follows the master data.
    _maxCountLabel->text = std::to_string(master->GetAllPotentialReleaseMaster(_characterId).size());
    const auto step = master->GetPotentialReleaseMaster(_characterId, next);
    _bounsLabel->text = BonusText(*step);
    std::vector<ItemData> cost;
    for (const auto& row : master->GetPotentialReleaseItemMaster(step->potential_release_id))
        cost.push_back({row->item_type, row->item_id, row->item_num});
    const bool isEnough = _needItems->SetNeeded(cost);
    // The player needs the items and a character at the maximum level. The button stays disabled
    // if either is lacking, which also keeps ReleasePotential from sending the request.
    _okButton->interactable = isEnough && character.level >= GameDefine::CHARACTER_MAX_LEVEL;
}

Task<> CharacterMigratePopup::ShowBonuses() {
    // The list gets the same parent as this popup, so it is a sibling and not part of it.
    const auto bonuses = co_await CreatePopup<CharacterMigrateBounsPopUp>(
        CharacterMigrateBounsPopUp::address, object().Parent(), WindowInitDataBase());
    bonuses->SetData(_characterId);
    co_await bonuses->Ask();
}

void CharacterMigratePopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::CharaPotentialUp, "CharacterUpgradeMigrate");
    _controllerData->SetUICommonButton(Type::Decide, _okButton);
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton);
    _controllerData->SetUICommonButton(Type::West, _bounsButton);
    _controllerData->SetFinished();
}

void CharacterMigrateBounsCell::SetText(int index, std::string text) {
    // Shows the first step as 1, in line with the count in CharacterMigratePopup.
    _mirgateCountLabel->text = std::to_string(index + 1);
    _mirgateBounsLabel->text = std::move(text);
}

void CharacterMigrateBounsPopUp::OnCreate() {
    for (const auto& button : {_backButton, _backgroundButton})
        button->AddClickEvent({this, &CharacterMigrateBounsPopUp::ClickToClose});
}

// Adds one cell per step in the order of the master data, which also sets the number of each cell.
// Call it once per popup, since cells from an earlier call aren't removed.
void CharacterMigrateBounsPopUp::SetData(int characterId) {
    int index = 0;
    for (const auto& step : MasterDataAccessor::instance()->GetAllPotentialReleaseMaster(characterId))
        _cellTemplate.Instantiate(_scroll->content->object()).SetText(index++, BonusText(*step));
}

void CharacterMigrateBounsPopUp::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::PopupScroll, "CharacterUpgradeMigrateBouns");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _backButton);
    _controllerData->SetScrollArea(_scroll);
    _controllerData->SetFinished();
}

}
