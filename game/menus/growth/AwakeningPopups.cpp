/*
 * Takes a style from the question to the celebration of its awakening. AwakenStyle opens the
 * popup, hands it the style and waits for the answer; after Ok it plays the voice, sends the
 * request and shows the rise. Inside the popup, SetData connects the counter to OnChangePotential,
 * which works out the level cap, the piece cost and the state of the OK button for the chosen
 * awakening. A second popup with the table of level caps can open while the first still waits for
 * its answer.
 */
#include "game/menus/growth/AwakeningPopups.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> AwakenStyle(Ref<SceneObject> popups, int styleId) {
    const auto popup = co_await CreatePopup<CharacterUpgradeMenuCapUnlockPopup>(
        CharacterUpgradeMenuCapUnlockPopup::address, popups, WindowInitDataBase());
    // A copy, because the toast at the end needs the awakening from before the request, and by
    // then the game data holds the new one.
    const StyleParameter style = GameDataAccessor::instance()->RequireStyle(styleId);
    popup->SetData(style);
    const bool isAgreed = co_await popup->Ask() == Choice::Ok;
    const int awakening = popup->Awakening();
    popup->Close();
    if (!isAgreed) co_return;
    PlayGrowthSound(MasterDataAccessor::instance()->GetStyleMaster(styleId)->another_character_id(),
                    SoundManager::SystemVoiceType::Awake);
    if (co_await Change<ClientAPI::StylePotentialAPI>(styleId, awakening))
        CharacterUpgradeMenuLvUpToast::ShowRise(style.awakening, awakening, "AWAKENING_STAGE");
}

void CharacterUpgradeMenuCapUnlockPopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_cancelButton, Choice::Cancel);
    SetAnswer(_backgroundButton, Choice::Cancel);
    _caplockPopupButton->AddClickEvent({this, [this] { capsTask_.Do([this] { return ShowCaps(); }); }});
}

// The style must be below LIMIT_BREAK_MAX. The two fields are set first because OnChangePotential
// counts the cost from them.
void CharacterUpgradeMenuCapUnlockPopup::SetData(const StyleParameter& style) {
    _styleId = style.style_id;
    _currentPotential = style.awakening;
    _pieceNameLabel->text = SystemUtility::GetItemName(_styleId, ItemType::Piece);
    _countChangeButtons->SetOnChangeValue({this, &CharacterUpgradeMenuCapUnlockPopup::OnChangePotential});
    // The present stage is no choice: a style with 2 awakenings starts the counter at 3.
    const int next = _currentPotential + 1;
    _countChangeButtons->Initialize(next, next, GameDefine::LIMIT_BREAK_MAX);
}

void CharacterUpgradeMenuCapUnlockPopup::OnChangePotential(int awakening) {
    _nextPotential = awakening;
    _potentialImages->SetStarImage(awakening);
    const auto master = MasterDataAccessor::instance();
    const uint8_t rarity = master->GetStyleMaster(_styleId)->rarity;

    const std::string cap = std::to_string(SystemUtility::GetStyleMaxLevel(rarity, awakening));
    std::string text =
        LocalizeManager::instance()->GetLocalizedString("Menu", "STYLE_UPGRADE_POPUP_AWAKENING_LEVEL_LABEL",
                                                        TextArguments(TextVariables{{"LevelCount", cap}}));
    // Colours the text from its start to the end of the number. With the cap 60, "Lv 60 max"
    // becomes "<color=#FFEB04>Lv 60</color> max". The closing tag goes in first, since the opening
    // tag at position 0 would shift `number`. A text without the number stays uncoloured.
    if (const size_t number = text.find(cap); number != text.npos) {
        text.insert(number + cap.size(), "</color>");
        text.insert(0, fmt::format("<color={}>", _nectLevelCapTextColor));
    }
    _levelCapLabel->text = std::move(text);

    int needed = 0;
    // Adds up the steps after the present stage up to the chosen one. Going from 1 to 3 costs the
    // pieces of steps 2 and 3.
    for (const auto& step : master->GetStyleAwakeningMasters(rarity))
        if (step->awakeningReleaseNum > _currentPotential && step->awakeningReleaseNum <= awakening)
            needed += step->pieceNum;
    const bool isEnough = _needPieces->SetNeeded({{int(ItemType::Piece), _styleId, needed}});
    // With 30 of 40 pieces the gauge stands at 0.75. The lower bound of 1 keeps the divisor from
    // being 0.
    _pieceGauge->fillAmount =
        isEnough ? 1 : float(SystemUtility::GetItemNum(_styleId)) / float(std::max(needed, 1));
    _pieceGauge->color = isEnough ? _maxPieceGaugeColor : _noMaxPieceGaugeColor;
    // A cost of 0 means that no step matched, so there is nothing to confirm.
    _okButton->interactable = isEnough && needed > 0;
}

// The new popup gets the same parent as this one. Its answer isn't used, and its buttons close it
// through ClickToClose, so there is no Close here.
Task<> CharacterUpgradeMenuCapUnlockPopup::ShowCaps() {
    const auto caps = co_await CreatePopup<CharacterUpgradeMenuCapUnlockStepPopup>(
        CharacterUpgradeMenuCapUnlockStepPopup::address, object().Parent(), WindowInitDataBase());
    co_await caps->Ask();
}

void CharacterUpgradeMenuCapUnlockPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::AwakeningPopup, "StyleUpgradeMigrate");
    _controllerData->SetUICommonButton(Type::Decide, _okButton);
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton);
    _controllerData->SetUICommonButton(Type::West, _caplockPopupButton);
    _countChangeButtons->SetController(_controllerData);
    _controllerData->SetFinished();
}

void CharacterUpgradeMenuCapUnlockStepPopup::OnCreate() {
    for (const auto& button : {_backButton, _backgroundButton})
        button->AddClickEvent({this, &CharacterUpgradeMenuCapUnlockStepPopup::ClickToClose});
}

void CharacterUpgradeMenuCapUnlockStepPopup::Initialize(const WindowInitDataBase&) {
    // Rarities count from 1 but awakenings from 0, so only the rarity is shifted: _cells[2][1]
    // shows the cap of rarity 3 after one awakening. The cells that exist set the bounds of both
    // loops.
    for (size_t rarity = 0; rarity < _cells.size(); ++rarity)
        for (size_t awakening = 0; awakening < _cells[rarity].size(); ++awakening)
            _cells[rarity][awakening]->text =
                fmt::format("Lv{}", SystemUtility::GetStyleMaxLevel(uint8_t(rarity + 1), int(awakening)));
}

void CharacterUpgradeMenuCapUnlockStepPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::Profile_CharacterChange, "StyleUpgradeMigrateStep");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _backButton);
    _controllerData->SetFinished();
}

}
