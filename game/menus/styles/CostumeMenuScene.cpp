/*
 * Runs the costume menu around two sets of costumes: the ones on the model and the last confirmed
 * ones. The pages change the first set through Wear; then Commit copies it over the second, or
 * Discard returns to the second. Closing the menu hands the confirmed set to the caller's
 * callback.
 */
#include "game/menus/styles/CostumeMenuScene.h"

#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StylePreview.h"
#include "game/world/CostumeCameraController.h"
#include "game/world/ModelStage.h"

namespace solvane {

Task<> CostumeMenuScene::Begin() {
    _sceneInit = MenuManager::instance()->GetSceneInitParameter<CostumeMenuSceneInitParameter>();
    if (!_sceneInit || !MasterDataAccessor::instance()->GetStyleMaster(_sceneInit->_styleId)) {
        log::Error("the costume menu was opened without a known style");
        _sceneInit = nullptr;
        co_return Close();
    }
    co_await Prepare(KeyGuideType::CostumeSelect, {"Menu"}, Title());
    if (IsFromAr()) co_await ShowPicture(pictureRequest_, _arBackgroundImage, _background);
    // Entries without a positive id or a master row are dropped here, so the callback doesn't give
    // them back to the caller either.
    for (const ClientAPI::UserInfo::CostumeData& costume : _sceneInit->_equipCostumeList)
        if (costume.costumeId > 0 && MasterDataAccessor::instance()->GetCostumeMasterData(costume.costumeId))
            _originalCostumeList.push_back(costume);
    // Added before Discard dresses the model for the first time, so that the camera can follow the
    // head height from the first model on.
    _preview->object().GetRequired<ModelStage>().shown.Add(
        {this, [this] { _cameraController->SetHeadHeight(_preview->HeadHeight()); }});
    Discard();
    _styleButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return SelectCostume(CostumeType::Style); }); }});
    _categoryButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return _costumeCategorySelect->Select(*this); }); }});
    _viewModeButton->AddClickEvent({this, [this] { RunExclusive([this] { return _viewMode->View(); }); }});
    _top->SetActive(!_skipTop);
    Open();
}

void CostumeMenuScene::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::North, _viewModeButton);
}

void CostumeMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // The costume list opens at once. Leaving it closes the menu, whether the player confirmed or
    // not.
    if (_skipTop) RunExclusive([this] { return SelectAndLeave(); });
}

Task<> CostumeMenuScene::SelectAndLeave() {
    co_await SelectCostume(CostumeType::Style);
    GoBack();
}

void CostumeMenuScene::GoBack() {
    // Without a confirmation, the caller gets back the costumes it passed in, less the entries
    // that Begin dropped.
    _sceneInit->_callback(_originalCostumeList);
    MenuSceneBase::GoBack();
}

int CostumeMenuScene::StyleId() const { return _sceneInit->_styleId; }
bool CostumeMenuScene::IsFromAr() const { return _sceneInit->_from_ar; }

void CostumeMenuScene::Wear(WornCostumes costumes) {
    worn_ = costumes;
    _preview->Show(StyleId(), worn_.Datas());
}

Task<> CostumeMenuScene::SelectCostume(CostumeType type) { return _costumeSelectTop->Select(*this, type); }

}
