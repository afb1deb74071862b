#pragma once

#include "game/data/master/MissionRows.h"
#include "game/data/TempParameters.h"
#include "game/input/ControllerData.h"

namespace solvane {

class BannerList;

// The banners of an event, and what each leads to.
class EventBannerListCtrl final : public Behaviour {
public:
    Ref<BannerList> _bannerList;
    // Notices open below it.
    Ref<SceneObject> _popupParent;

    // Asks the server first which gachas can still be drawn.
    void Initialize(int inEventQuestId, Callback<const BannerMasterData&> inClickCallback);
    void OnClickBanner(int inIndex, const std::vector<BannerMasterData>& inDatas);
    // Banners that come later are bound then, as long as the page has that record.
    void SetController(ControllerData& outControllerData, ControllerData::UICommonType inDecide,
                       ControllerData::UICommonType inLeft, ControllerData::UICommonType inRight);
    // Does what the chosen banner is for; the callback runs when that is over, unless the scene changes.
    void ExecuteBannerAction(Callback<> inCallback,
                             std::optional<GachaMenuSceneParameter> inGachaMenuSceneParameter = {});

private:
    Task<> ShowBanners();
    void BindInputs() const;
    void ExecuteGache(std::optional<GachaMenuSceneParameter> parameter);
    Task<> OpenPopup();
    void EndBannerEvent();

    int _eventQuestId = 0;
    std::vector<BannerMasterData> _datas;
    std::optional<BannerMasterData> _data;
    Callback<> _endExecuteCallback;
    Callback<const BannerMasterData&> _clickCallback;
    std::weak_ptr<ControllerData> _controls;
    // They choose the banner, and turn to the one before and the next.
    std::array<ControllerData::UICommonType, 3> _inputs{};
};

}
