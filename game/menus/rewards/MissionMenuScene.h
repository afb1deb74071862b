#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/rewards/MissionLists.h"
#include "game/net/api/MissionAPI.h"

namespace solvane {

class CommonTabBar;

// The menu of missions, with the player's progress and the rewards.
class MissionMenuScene final : public MenuSceneBase {
public:
    // The values are those of the master data and of the server.
    enum class MissionType { All, Daily, Main, Limited, Title };

    // Has a tab for each element of `tabs`, in the same order.
    Ref<CommonTabBar> tab_bar;
    Ref<ItemList<MissionListScrollItemData>> mission_list;
    Ref<ItemList<EventMissionListScrollItemData>> event_mission_list;
    // Receives all available rewards of the visible list.
    Ref<CustomButton> mission_menu_button;
    // Name and period of the event whose missions are shown.
    Ref<Label> event_name, period;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    static constexpr MissionType tabs[] = {MissionType::Daily, MissionType::Main, MissionType::Title,
                                           MissionType::Limited};

    Task<> Refresh();
    Task<> TellExpired();
    // Receives the rewards of these missions. This may open further missions. With `takesNext`, also receives
    // the rewards of opened missions that are cleared already and belong to the visible list.
    Task<> Receive(std::vector<int> missionIds, bool takesNext = false);
    void ReceiveAll();
    bool BelongsHere(const ClientAPI::MissionData& mission) const;
    // Shows another list of missions, and sets up its controls and focus.
    void SwitchList(MissionType type, int eventGroup = 0);
    void ShowTab(MissionType type, int eventGroup = 0);
    void ShowMissions();
    void ShowEvents();
    void BindChase();
    // Updates the badges and the button for receiving all rewards. Called again when the next mission
    // expires.
    void ShowMarks();

    bool IsShowingEvents() const { return type_ == MissionType::Limited && event_group_ == 0; }
    const std::vector<ClientAPI::MissionData>& Missions(MissionType type) const;
    int64_t CloseTime(const ChallengeMasterData& mission) const;
    bool HasReward(const std::vector<ClientAPI::MissionData>& missions) const;

    std::shared_ptr<const ClientAPI::ResponceMissionListData> missions_;
    MissionType type_ = MissionType::Daily;
    // The event group whose missions are shown; 0 for none.
    int event_group_ = 0;
    int64_t next_deadline_ = 0;
    std::weak_ptr<ControllerData> controls_;
};

struct MissionMenuSceneInitParameter final : MenuSceneInitParameter {
    MissionMenuSceneInitParameter() = default;
    explicit MissionMenuSceneInitParameter(MissionMenuScene::MissionType type) : current_mission_type(type) {}
    MissionMenuScene::MissionType current_mission_type = MissionMenuScene::MissionType::Daily;
};

}
