/*
 * Runs the equipment menu in one of two forms, which `Begin` chooses from the scene parameter. The
 * display form shows a single kind of equipment and switches between its first and its full
 * values. The list form switches between two lists and between upgrading and removing, using
 * `_isMemory` and `_isRemove`. A mode change goes through `ChangeMode` and `ShowMode`, which read
 * the equipment again. `ShowEquips` then sorts and filters `_datas` into the visible list and
 * refreshes the picks and the status panel.
 */
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"

#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/upgrade/EquipUpgrade.h"
#include "game/menus/equipment/upgrade/EquipUpgradeStatus.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/LocalizationTextComponent.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

static const std::vector<const char*> tables = {"Menu",          "Equip_Name", "EquipNameSort",
                                                "Status_Effect", "ItemName",   "PieceName"};

Task<> EquipUpgradeMenuScene::Begin() {
    PlayMusic("sv_bgm_style", "Sound/bgm_style");
    const auto opened = MenuManager::instance()->GetSceneInitParameter<EquipUpgradeMenuSceneInitParameter>();
    // The display form returns before the lists, the picks and `_order` are set up, so code that
    // it shares with the list form must check `IsDisplay` before using them.
    if (opened && opened->display_mode) co_return co_await Display(opened->display_id);

    _tipsButton->Initialize(TipsType::EquipmentUpgradeMenu);
    _order =
        Make<EquipListOrder>(*this, _sortFilterButtons, Callback<>(this, &EquipUpgradeMenuScene::ShowEquips));
    _order->ShowChoice();
    _selectRemoveDatas.limit =
        size_t(MasterDataAccessor::instance()->GetSettingMasterInt("EquipRemoveLimit"));
    // Both lists get their callbacks here, before `ShowMode` fills one of them for the first time.
    // Moving the cursor only updates the status panel, while a click can also pick a piece for
    // removal.
    for (const auto& list : {_equipUpgradeList, _equipUpgradeMemorySoulList}) {
        list->id = &EquipUpgradeCellData::instance_id;
        list->chosen = {this, &EquipUpgradeMenuScene::OnClickEquipIcon};
        list->cursorMoved = {this, [this](const EquipUpgradeCellData& piece) { ShowStatus(&piece); }};
    }
    // Wraps the work of a button in `RunExclusive` and passes the menu to it, so each handler
    // below only has to return its task.
    const auto does = [this](const Ref<CustomButton>& button, auto work) {
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return work(this); }); }});
    };
    using Menu = EquipUpgradeMenuScene*;
    // Passing false for `is_remove` means that the other list opens in upgrade mode.
    does(_memorySoulButton, [](Menu menu) { return menu->ChangeMode(!menu->_isMemory, false); });
    does(_levelUpgradeButton, [](Menu menu) { return menu->Upgrade(false); });
    does(_exAbilityUpgradeButton, [](Menu menu) { return menu->Upgrade(true); });
    does(_removeButton, [](Menu menu) { return menu->ChangeMode(menu->_isMemory, true); });
    does(_galleryButton, [](Menu menu) { return GalleryMenuScene::VisitSouls(menu); });
    does(_removeDecideButton, [](Menu menu) { return menu->Remove(); });
    // Calls `GoBack` directly instead of using `does`, because `GoBack` itself calls
    // `RunExclusive` when it leaves remove mode.
    _removeCancelButton->AddClickEvent({this, [this] { GoBack(); }});
    _maxUpgradeButton->object().SetActive(false);
    // The first list is complete before `Open` is called.
    co_await ShowMode();
    Open();
}

void EquipUpgradeMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // The introduction isn't awaited, so `OnOpened` returns without waiting for the tutorial. The
    // display form skips it.
    if (!IsDisplay()) RunIntroduction().Forget();
}

Task<> EquipUpgradeMenuScene::RunIntroduction() {
    UIManager::instance()->OpenTipsWindow(TipsType::EquipmentUpgradeMenu, true);
    if (MenuTutorial::About(MenuScene::EquipUpgrade)->IsDue())
        co_await TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialSoulEquipEnd);
}

void EquipUpgradeMenuScene::GoBack() {
    // In remove mode, going back returns to upgrading with the same list and drops the picks.
    // Otherwise the base class handles it.
    if (!_isRemove) return MenuSceneBase::GoBack();
    RunExclusive([this] { return ChangeMode(_isMemory, false); });
}

// Binds the inputs to match `_isMemory` and `_isRemove`. This is why `ChangeMode` ends with
// `SetController`, after both flags have their new values.
void EquipUpgradeMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    auto& frame = object().GetOrAdd<PageCursor>();
    // Must come before `_order` is used, because `Display` doesn't create it.
    if (IsDisplay()) return frame.MoveTo(_maxUpgradeButton);
    frame.MoveTo(Ref<Control>(&List()));
    _order->BindInputs(data);
    if (_isMemory) data.SetUICommonButton(Type::LeftStickPress, _galleryButton);
    // `West` confirms the removal in this mode but opens the ability upgrade in the other one.
    // Returning here keeps the upgrade and tab bindings out of remove mode.
    if (_isRemove) {
        data.SetUICommonButton(Type::West, _removeDecideButton);
        return data.SetUICommonButton(Type::Cancel, _removeCancelButton);
    }
    data.SetUICommonButton(Type::West, _exAbilityUpgradeButton);
    data.SetUICommonButton(Type::North, _removeButton);
    // There are just two lists, so both tab directions press the same button, which toggles
    // between them.
    data.SetUICommonButton(Type::ChangeTabLeft, _memorySoulButton);
    data.SetUICommonButton(Type::ChangeTabRight, _memorySoulButton);
}

// Showing a piece of equipment without upgrading it

Task<> EquipUpgradeMenuScene::Display(int equip_id) {
    // Set first, because `IsDisplay` tests this id, and both `OnOpened` and `SetupController`
    // depend on the answer.
    _displayId = equip_id;
    _selectCanvas->SetActive(false);
    _tipsButton->object().SetActive(false);
    _tipsButton = nullptr;
    _maxUpgradeButton->AddClickEvent({this, [this] { SetMaxUpgradeStatus(!_maxUpgradeStatus); }});
    const bool is_memory = SystemUtility::GetSoulType(equip_id) == SoulType::Memory;
    co_await Prepare(KeyGuideType::EquipDetail, tables,
                     is_memory ? "EQUIP_UPGRADE_MEMORY_SOUL_DETAIL_MENU_TITLE"
                               : "EQUIP_UPGRADE_DETAIL_MENU_TITLE");
    ShowKind(equip_id);
    SetMaxUpgradeStatus(false);
    Open();
}

void EquipUpgradeMenuScene::ShowKind(int equip_id) {
    const auto kind = MasterDataAccessor::instance()->GetEquipMaster(equip_id);
    if (!kind) return;
    // Hide the status panel's small icons, because a large image of the equipment is shown beside the panel.
    _equipUpgradeStatus->_equipUpgradeStatusBaseInfo->_icon->object().SetActive(false);
    _equipUpgradeStatus->_equipUpgradeStatusMemorySoulBaseInfo->_memorySoulIcon->object().Parent()->SetActive(
        false);
    if (SystemUtility::CastToSoulType(kind->equipType) == SoulType::Memory) {
        _displayPicture->object().SetActive(true);
        // The picture isn't awaited, so `Display` can go on to open the page before the image is
        // ready.
        ShowPicture({}, kind->rectangleIconId, _displayPicture).Forget();
    } else {
        _displayIcon->object().Parent()->SetActive(true);
        _displayIcon->SetData(kind, 0, false);
    }
}

// Shows a fresh level 1 piece as the current state. For the full values, it then passes the raised
// piece to `UpdateNext`, so that the panel presents them as an upgrade of the first ones. Going
// through `UpdateStatus` each time also clears the previous preview.
void EquipUpgradeMenuScene::SetMaxUpgradeStatus(bool is_max) {
    _maxUpgradeStatus = is_max;
    EquipParameter piece;
    piece.equip_id = _displayId;
    piece.level = 1;
    _equipUpgradeStatus->UpdateStatus(&piece, EquipUpgradeStatus::Type::Detail);
    // The button names the state that the next press shows: with the full values visible, it
    // offers the first ones.
    _maxUpgradeButton->object().GetInChildren<Label>()->text =
        SystemUtility::GetMenuName(is_max ? "EQUIP_UPGRADE_FIRST" : "EQUIP_UPGRADE_FULL");
    const auto kind = MasterDataAccessor::instance()->GetEquipMaster(piece.equip_id);
    // Without a master row, `UpdateStatus` has stored no piece to compare with, so `UpdateNext`
    // must not run.
    if (!is_max || !kind) return;
    piece.level = uint8_t(
        SystemUtility::GetEquipMaxLevel(kind->rarity, SystemUtility::CastToSoulType(kind->equipType)));
    piece.level_release_num = GameDefine::EQUIP_LIMIT_BREAK_MAX;
    piece.extra_ability_release_num = GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL;
    _equipUpgradeStatus->UpdateNext(piece);
}

// Listing the player's equipment

EquipUpgradeList& EquipUpgradeMenuScene::List() const {
    return _isMemory ? *_equipUpgradeMemorySoulList : *_equipUpgradeList;
}

// Switches the list, the purpose or both, then rebuilds the page. Picks don't survive the change,
// even if the list stays the same. They are cleared before `ShowMode`, because that ends by
// drawing them.
Task<> EquipUpgradeMenuScene::ChangeMode(bool is_memory, bool is_remove) {
    // When changing between souls and memory souls, empty the list, so that it starts at the top.
    if (std::exchange(_isMemory, is_memory) != is_memory) List().Set({});
    _isRemove = is_remove;
    _selectRemoveDatas.Clear();
    co_await ShowMode();
    SetController();
}

Task<> EquipUpgradeMenuScene::ShowMode() {
    _equipUpgradeList->object().SetActive(!_isMemory);
    _equipUpgradeMemorySoulList->object().SetActive(_isMemory);
    // Set on the visible list only. The other list gets its value when a later change of mode
    // shows it.
    List()._choosesOnFocus = !_isRemove;
    _upgradeButtonList->SetActive(!_isRemove);
    _removeButtonList->SetActive(_isRemove);
    // Both buttons are disabled while removing, so the player leaves remove mode by confirming or
    // canceling.
    _removeButton->interactable = _memorySoulButton->interactable = !_isRemove;
    _galleryButton->object().SetActive(_isMemory);
    const char *normal = "EQUIP_UPGRADE_SELECT_MENU_TITLE",
               *memory = "EQUIP_UPGRADE_MEMORY_SOUL_SELECT_MENU_TITLE";
    const KeyGuideType guide =
        _isRemove ? (_isMemory ? KeyGuideType::EquipRemoveAll2 : KeyGuideType::EquipRemoveAll)
                  : (_isMemory ? KeyGuideType::EquipList2 : KeyGuideType::EquipList);
    co_await Prepare(guide, tables, _isMemory ? memory : normal);
    _top_label->text = Text(_isRemove ? "EQUIP_REMOVE_ALL_GUIDE" : "EQUIP_UPGRADE_SELECT_GUIDE");
    // The button shows the name of the list that it opens.
    _memorySoulButtonLabel->text = Text(_isMemory ? normal : memory);
    auto& empty = _equipUpgradeStatus->_emptyLabel->GetRequired<LocalizationTextComponent>();
    empty.key = _isMemory ? "MEMORYSOUL_EMPTY" : "EQUIP_EMPTY";
    empty.SetText();
    UpdateEquips();
}

// Replaces the copy in `_datas`. A change of sorting or filter calls `ShowEquips` alone, which
// works from this copy without reading the equipment again.
void EquipUpgradeMenuScene::UpdateEquips() {
    _datas = EquipUpgradeCellData::Owned();
    ShowEquips();
}

void EquipUpgradeMenuScene::ShowEquips() {
    auto pieces = EquipSort::InOrder(_datas);
    // `_datas` holds both kinds of equipment, so the pieces that belong to the other list are
    // dropped here.
    std::erase_if(
        pieces, [type = int(_isMemory ? SoulType::Memory : SoulType::Normal)](
                    const EquipUpgradeCellData& piece) { return piece.equipMasterData->equipType != type; });
    // Remembered by instance id before `Set` replaces the cells. With no current piece, 0 is used.
    const int64_t before = List().Current() ? List().Current()->instance_id : 0;
    List().Set(std::move(pieces));
    // If a filter hides the piece that was selected, select the first one.
    if (!List().MoveTo(before)) List().MoveCursor(0);
    ShowPicks();
    // If the list is empty, this passes null, which shows the empty label and disables the upgrade
    // buttons.
    ShowStatus(List().Current());
}

void EquipUpgradeMenuScene::OnClickEquipIcon(const EquipUpgradeCellData& piece) {
    ShowStatus(&piece);
    // A masked piece still shows its status when clicked, but can't be picked.
    if (!_isRemove || piece.isMasked) return;
    _selectRemoveDatas.Toggle(piece.instance_id);
    ShowPicks();
}

void EquipUpgradeMenuScene::ShowStatus(const EquipUpgradeCellData* piece) {
    _equipUpgradeStatus->UpdateStatus(piece ? piece->parameter() : nullptr, EquipUpgradeStatus::Type::Select);
    // A null piece disables both buttons. `Upgrade` relies on this, because it requires a current
    // piece.
    _levelUpgradeButton->interactable = _exAbilityUpgradeButton->interactable = piece;
}

void EquipUpgradeMenuScene::ShowPicks() {
    _removeDecideButton->interactable = !_selectRemoveDatas.Ids().empty();
    // Outside remove mode the condition accepts every piece. In remove mode it accepts only those
    // with `isEquip` set.
    _selectRemoveDatas.ShowIn(
        List(), [this](const EquipUpgradeCellData& piece) { return !_isRemove || piece.isEquip; });
}

// Waits until the player leaves the upgrade page. The equipment is read again afterwards, since an
// upgrade changes the piece and uses up others.
Task<> EquipUpgradeMenuScene::Upgrade(bool is_ability) {
    co_await _equipUpgrade->Open(List().RequireCurrent().instance_id, is_ability);
    _order->ShowChoice();
    UpdateEquips();
}

Task<> EquipUpgradeMenuScene::Remove() {
    // Success returns to upgrade mode, which also clears the picks and reads the equipment again.
    // On failure the page stays in remove mode, so the player can try again with the picks that
    // remain.
    if (co_await Change<ClientAPI::EquipmentRemoveAllAPI>(_selectRemoveDatas.Ids()))
        co_return co_await ChangeMode(_isMemory, false);
    // The server may have removed the pieces from the parties although its reply was lost. Deselect the
    // pieces that are no longer in a party.
    _selectRemoveDatas.Keep([](const EquipParameter& piece) { return !piece.partyUseStatus.empty(); });
    UpdateEquips();
}

}
