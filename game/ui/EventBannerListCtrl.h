#pragma once

#include "game/data/master/MissionRows.h"
#include "game/data/TempParameters.h"
#include "game/input/ControllerData.h"

namespace solvane {

class BannerList;

// Shows the banners of an event, and opens what the chosen banner leads to.
class EventBannerListCtrl final : public Behaviour {
public:
    Ref<BannerList> _bannerList;
    // The parent object of the notices that a banner can open.
    Ref<SceneObject> _popupParent;

    // Asks the server which gachas can still be drawn, and then shows the banners.
    void Initialize(int inEventQuestId, Callback<const BannerMasterData&> inClickCallback);
    void OnClickBanner(int inIndex, const std::vector<BannerMasterData>& inDatas);
    // Binds the inputs to the list. They do nothing until the banners have loaded.
    void SetController(ControllerData& outControllerData, ControllerData::UICommonType inDecide,
                       ControllerData::UICommonType inLeft, ControllerData::UICommonType inRight);
    // Opens what the chosen banner leads to. The callback runs when the player has closed it, and not at all
    // if the scene changes.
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
    // The inputs that choose the banner, scroll to the previous one, and scroll to the next one.
    std::array<ControllerData::UICommonType, 3> _inputs{};
};

}
