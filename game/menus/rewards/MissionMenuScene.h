#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/rewards/MissionLists.h"
#include "game/net/api/MissionAPI.h"

namespace solvane {

class CommonTabBar;

// The player's missions, how far he is with each, and their rewards.
class MissionMenuScene final : public MenuSceneBase {
public:
    // As the tables and the server count them.
    enum class MissionType { All, Daily, Main, Limited, Title };

    // Stand in the order of `tabs`.
    Ref<CommonTabBar> tab_bar;
    Ref<ItemList<MissionListScrollItemData>> mission_list;
    Ref<ItemList<EventMissionListScrollItemData>> event_mission_list;
    // Receives all that can be.
    Ref<CustomButton> mission_menu_button;
    // Of the event whose missions are shown.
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
    // At will also what these open on the same list, as far as it is finished already.
    Task<> Receive(std::vector<int> missionIds, bool takesNext = false);
    void ReceiveAll();
    bool BelongsHere(const ClientAPI::MissionData& mission) const;
    // The player goes to another list.
    void Turn(MissionType type, int eventGroup = 0);
    void ShowTab(MissionType type, int eventGroup = 0);
    void ShowMissions();
    void ShowEvents();
    void BindChase();
    // Badges, and whether there is anything to receive; until the next deadline.
    void ShowMarks();

    bool IsShowingEvents() const { return type_ == MissionType::Limited && event_group_ == 0; }
    const std::vector<ClientAPI::MissionData>& Missions(MissionType type) const;
    int64_t CloseTime(const ChallengeMasterData& mission) const;
    bool HasReward(const std::vector<ClientAPI::MissionData>& missions) const;

    std::shared_ptr<const ClientAPI::ResponceMissionListData> missions_;
    MissionType type_ = MissionType::Daily;
    // Whose missions are shown; 0 for none.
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
