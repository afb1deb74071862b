/*
 * Collects the banners of one event that can be shown now, passes them to a banner list and
 * remembers the banner last clicked. Initialize starts ShowBanners, which waits for the server's
 * list of gachas, filters the master data and fills _datas. A click copies its banner to _data and
 * reports it; ExecuteBannerAction reads _data later to open a page, a notice or the gacha scene.
 * SetController may come before or after loading, because it and ShowBanners both call BindInputs.
 */
#include "game/ui/EventBannerListCtrl.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/GachaAPI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/BannerList.h"
#include "game/ui/InfoCheckWindow.h"

namespace solvane {

void EventBannerListCtrl::Initialize(int inEventQuestId, Callback<const BannerMasterData&> inClickCallback) {
    _eventQuestId = inEventQuestId;
    _clickCallback = std::move(inClickCallback);
    // The task isn't awaited, so a caller can't rely on _datas being filled on return.
    ShowBanners().Forget();
}

// If the server doesn't answer, the banners of gachas are left out.
Task<> EventBannerListCtrl::ShowBanners() {
    auto api = std::make_shared<ClientAPI::GachaListAPI>();
    api->SetRequestParamData();
    std::set<int> gachas;
    // Only a remainCount of exactly 0 leaves a gacha out; a negative one keeps it.
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true))
        for (const GachaData& gacha : api->response()->gachaList)
            if (gacha.remainCount != 0) gachas.insert(gacha.gachaId);
    // The object may have been destroyed during the request, and its members must not be touched
    // then.
    if (IsDestroyed()) co_return;
    _datas.clear();
    for (auto banner : MasterDataAccessor::instance()->GetOpenBannerMastersFromEventQuestId(
             _eventQuestId, GameDataAccessor::instance()->system->GetNowTime())) {
        switch (banner->transition_type) {
        case TransitionType::Gacha:
            if (!gachas.contains(banner->transition_value)) break;
            [[fallthrough]];
        case TransitionType::Help:
        case TransitionType::Url:
        case TransitionType::Info:
            _datas.push_back(*banner);
        // Banners of the types not listed above are left out, because ExecuteBannerAction has
        // nothing to open for them.
        default:
            break;
        }
    }
    SortBanners(_datas);
    _bannerList->object().SetActive(!_datas.empty());
    if (!_datas.empty())
        co_await _bannerList->Initialize(_datas, {this, &EventBannerListCtrl::OnClickBanner});
    // Building the list suspends the task too, so check again. This also runs without banners, to
    // clear the inputs.
    if (!IsDestroyed()) BindInputs();
}

void EventBannerListCtrl::OnClickBanner(int inIndex, const std::vector<BannerMasterData>& inDatas) {
    if (inDatas.empty()) return;
    // The index wraps around: with 3 banners, index 4 means banner 1. The copy stays valid when
    // _datas is filled again.
    _data = inDatas[size_t(inIndex) % inDatas.size()];
    _clickCallback(BannerMasterData(*_data));
}

void EventBannerListCtrl::SetController(ControllerData& outControllerData,
                                        ControllerData::UICommonType inDecide,
                                        ControllerData::UICommonType inLeft,
                                        ControllerData::UICommonType inRight) {
    _controls = outControllerData.weak_from_this();
    _inputs = {inDecide, inLeft, inRight};
    BindInputs();
}

void EventBannerListCtrl::BindInputs() const {
    const auto controls = _controls.lock();
    if (!controls) return;
    const auto [decide, left, right] = _inputs;
    // Without banners, or before they have loaded, replace the actions with empty ones.
    if (_datas.empty()) {
        for (const auto input : _inputs)
            controls->SetUICommonAction(input, {});
    } else {
        controls->SetUICommonAction(decide, {_bannerList.Get(), &BannerList::SelectController});
        controls->SetUICommonButton(left, _bannerList->_leftButton);
        controls->SetUICommonButton(right, _bannerList->_rightButton);
    }
    if (controls->IsOn()) controls->RefreshKeyGuide();
}

void EventBannerListCtrl::ExecuteBannerAction(
    Callback<> inCallback, std::optional<GachaMenuSceneParameter> inGachaMenuSceneParameter) {
    _endExecuteCallback = std::move(inCallback);
    // Without a click so far, _data is empty and the callback runs at once. The functions called
    // below may therefore read _data unchecked.
    switch (_data ? _data->transition_type : TransitionType::None) {
    case TransitionType::Help:
    case TransitionType::Url:
        return OpenBannerPage(*_data, {this, &EventBannerListCtrl::EndBannerEvent});
    case TransitionType::Info:
        return OpenPopup().Forget();
    case TransitionType::Gacha:
        return ExecuteGache(inGachaMenuSceneParameter);
    default:
        EndBannerEvent();
    }
}

void EventBannerListCtrl::ExecuteGache(std::optional<GachaMenuSceneParameter> parameter) {
    if (!parameter) return SystemUtility::ToGacha(_data->transition_value);
    GameDataAccessor::instance()->temp->gacha_menu_paramater = *parameter;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
}

Task<> EventBannerListCtrl::OpenPopup() {
    co_await InfoCheckWindow::Show(_popupParent, false, _data->transition_url);
    EndBannerEvent();
}

void EventBannerListCtrl::EndBannerEvent() {
    // Empty the member before the call, so that a callback that starts another action doesn't lose
    // the new callback.
    auto ended = std::exchange(_endExecuteCallback, {});
    ended();
}

}
