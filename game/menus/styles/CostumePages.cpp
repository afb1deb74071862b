/*
 * Implements the pages of the costume menu: a list of costumes, a choice of the costume type and a
 * view of the model alone. The pages store no costumes. The list copies the menu's worn set, edits
 * the copy and returns it through the menu's Wear. Select stores the menu first, because the
 * button handlers made in OnCreate go through that pointer. Confirming in the list commits the
 * worn set, and going back discards it.
 */
#include "game/menus/styles/CostumePages.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/ItemIcon.h"
#include "game/world/CostumeCameraController.h"

namespace solvane {

using UICommonType = ControllerData::UICommonType;

void CostumeSelectIcon::SetData(const CostumeSelectListCellData& data, bool isSelect) {
    _icon->SetData(data.costumeMaster, 0, false);
    SetSelect(isSelect);
}

void CostumeSelectIcon::SetSelect(bool isSelect) { _icon->SetSelectFrame(isSelect); }

// Viewing the model without panels

Task<> CostumeViewMode::View() {
    co_await Prepare(KeyGuideType::CostumeViewMode, {"Menu"}, "COSTUME_VIEW_MODE");
    _cameraController->SetViewMode();
    co_await ShowModal();
}

void CostumeViewMode::GoBack() {
    // Undoes the camera mode that View has set, so that the page underneath gets the default
    // camera again.
    _cameraController->SetDefaultMode();
    MenuPage::GoBack();
}

void CostumeViewMode::SetupController(ControllerData& data) {
    // Both inputs are bound directly to the camera controller, so this page keeps no rotation or
    // zoom of its own.
    data.SetUICommonValueChange(UICommonType::MoveX,
                                {_cameraController.Get(), &CostumeCameraController::SetRotateValue});
    data.SetUICommonValueChange(UICommonType::MoveY,
                                {_cameraController.Get(), &CostumeCameraController::SetAddScaleValue});
}

// Choosing a costume

void CostumeSelectTop::OnCreate() {
    _costumeSelectList->chosen = {
        this, [this](const CostumeSelectListCellData& data) { Wear(data.costumeMaster->costumeId); }};
    _decideButton->AddClickEvent({this, [this] { RunExclusive([this] { return Decide(); }); }});
    _resetButton->AddClickEvent({this, &CostumeSelectTop::Reset});
    _viewModeButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return menu_->_viewMode->View(); }); }});
}

Task<> CostumeSelectTop::Select(CostumeMenuScene& menu, CostumeType type) {
    menu_ = &menu;
    type_ = type;
    // Update finds the worn costume by this id, so the id function is set before the list is
    // filled and updated.
    _costumeSelectList->id = [](const CostumeSelectListCellData& data) {
        return data.costumeMaster->costumeId;
    };
    // Empty the list first, so that it starts at the top.
    _costumeSelectList->Set({});
    _costumeSelectList->Set(Costumes());
    Update();
    co_await Prepare(KeyGuideType::CostumeSelect, {"Menu"}, menu.Title());
    co_await ShowModal();
}

// Collects the owned costumes that have a master row, match the type of this page and can be worn
// by the character form of the style. Ids without a master row are skipped.
std::vector<CostumeSelectListCellData> CostumeSelectTop::Costumes() const {
    const auto master = MasterDataAccessor::instance();
    const int style_id = menu_->StyleId();
    const auto form =
        master->GetAnotherCharacterMaster(master->GetStyleMaster(style_id)->another_character_id());
    std::vector<CostumeSelectListCellData> costumes;
    for (const int id : GameDataAccessor::instance()->system->costume)
        if (const auto costume = master->GetCostumeMasterData(id);
            costume && costume->costumeType == type_ && SystemUtility::IsEquipableCostume(costume, form))
            costumes.push_back({costume});
    // In AR mode, the style's own costume is always available.
    const auto own = master->GetCostumeMasterData(style_id);
    // A style's own costume has the same id as the style. The search prevents a duplicate if the
    // player owns it: for style 7, owned costumes 5 and 7 stay as they are, while a list with only
    // 5 becomes 5 and 7.
    if (menu_->IsFromAr() && type_ == CostumeType::Style && own &&
        std::ranges::none_of(
            costumes, [&](const auto& costume) { return costume.costumeMaster->costumeId == style_id; }))
        costumes.push_back({own});
    return costumes;
}

void CostumeSelectTop::Wear(int costume_id) {
    WornCostumes costumes = menu_->Worn();
    costumes.PutOn(type_, costume_id);
    // The menu must receive the costumes before Update runs, because Update reads them back from
    // the menu.
    menu_->Wear(costumes);
    Update();
}

// Takes off glasses. For other types, puts on the style's own costume.
void CostumeSelectTop::Reset() {
    WornCostumes costumes = menu_->Worn();
    type_ == CostumeType::Glasses ? costumes.TakeOff(type_) : costumes.Reset(menu_->StyleId());
    menu_->Wear(costumes);
    Update();
}

// Brings the marks, the cursor and the buttons in line with the costumes that the menu holds. It
// has to run after each change of those costumes.
void CostumeSelectTop::Update() {
    const WornCostumes& worn = menu_->Worn();
    _costumeSelectList->Change([&](CostumeSelectListCellData& data) {
        data.isEquip = data.costumeMaster->costumeId == worn.Id(type_);
    });
    // The worn costume may not be in the list, for example if no glasses are worn. The cursor then
    // goes to -1 instead of staying on a costume that the model doesn't wear.
    if (!_costumeSelectList->MoveTo(worn.Id(type_))) _costumeSelectList->MoveCursor(-1);
    // There is something to confirm only while the worn set differs from the last confirmed one.
    _decideButton->interactable = menu_->IsChanged();
    // Reset is available only if it would change something. Style 7 in costume 7 turns the button
    // off, and in costume 5 turns it on. For glasses, id 0 means that none are worn.
    _resetButton->interactable =
        type_ == CostumeType::Glasses ? worn.Id(type_) != 0 : worn.Id(CostumeType::Style) != menu_->StyleId();
}

Task<> CostumeSelectTop::Decide() {
    CommonWindowInitData question("Menu", "COSTUME_CHANGE_CHECK_TITLE", "COSTUME_CHANGE_CHECK_BODY");
    const auto answer =
        co_await UIManager::instance()->Ask(std::move(question), CommonWindow::WindowType::Small);
    // After any other answer the page stays open and the model keeps the costumes, so the player
    // can go on choosing.
    if (answer != Choice::Ok) co_return;
    if (menu_->IsFromAr()) {
        const auto style = MasterDataAccessor::instance()->GetStyleMaster(menu_->StyleId());
        SoundManager::instance()->PlaySystemVoice(style->another_character_id(),
                                                  SoundManager::SystemVoiceType::CostumeChange,
                                                  {menu_->Worn().Id(type_)});
    }
    menu_->Commit();
    // Calls the base class directly, because this page's own GoBack would discard, which dresses
    // the model again.
    MenuPage::GoBack();
}

void CostumeSelectTop::GoBack() {
    menu_->Discard();
    MenuPage::GoBack();
}

void CostumeSelectTop::SetupController(ControllerData& data) {
    data.SetUICommonButton(UICommonType::North, _viewModeButton);
    data.SetUICommonButton(UICommonType::West, _resetButton);
}

// Choosing the type of costume

void CostumeCategorySelect::OnCreate() {
    // The type is captured by value, since the handler runs long after the loop variable is gone.
    for (const auto& [type, button] : _buttons)
        button->AddClickEvent(
            {this, [this, type] { RunExclusive([&] { return menu_->SelectCostume(type); }); }});
    _viewModeButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return menu_->_viewMode->View(); }); }});
}

Task<> CostumeCategorySelect::Select(CostumeMenuScene& menu) {
    menu_ = &menu;
    co_await Prepare(KeyGuideType::CostumeSelect, {"Menu"}, menu.Title());
    co_await ShowModal();
}

void CostumeCategorySelect::SetupController(ControllerData& data) {
    data.SetUICommonButton(UICommonType::North, _viewModeButton);
}

}
