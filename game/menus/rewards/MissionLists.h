#pragma once

#include "game/data/master/MissionRows.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/ItemList.h"

namespace solvane {

class ItemIcon;
class TimeLimitInfo;
class TitleIcon;

struct MissionListScrollItemData {
    // Has default values if the mission isn't in the master data.
    ChallengeMasterData mission_master_data;
    ClientAPI::MissionData response_mission_data;
    int64_t close_time = 0;

    bool IsReceived() const { return response_mission_data.receiveStatus == 1; }
    // Whether the mission is cleared, but its reward not received yet.
    bool IsReceivable() const { return response_mission_data.clearStatus == 1 && !IsReceived(); }
    // Whether the player can track this mission on the HUD. Only uncleared missions of free mode (`isTown`)
    // can be tracked.
    bool IsChasable() const {
        return mission_master_data.isTown == 1 && response_mission_data.clearStatus != 1;
    }
};

class MissionListScrollViewCell final : public ItemCell<MissionListScrollItemData> {
public:
    std::vector<Ref<ItemIcon>> item_icon_list;
    // Shown instead of the item icons if the reward is a title.
    Ref<TitleIcon> title_icon;
    Ref<Label> mission_text, progress_text, select_button_label, chase_button_label;
    Ref<Image> progress_bar_image, badge_image, check_image;
    Color _open_color, _clear_color;
    Ref<TimeLimitInfo> time_limit_info;
    // Makes this mission the tracked mission.
    Ref<CustomButton> chase_button;

    void Show(const MissionListScrollItemData& item) override;
    static void Chase(int missionId, ItemListBase& list);

protected:
    void OnCreate() override;

private:
    void ShowTime(const MissionListScrollItemData& item);
    void ShowRewards(int missionId);
    void OnTimeOver();

    int mission_ = 0;
};

struct EventMissionListScrollItemData {
    ChallengeGroupMasterData mission_group_master_data;
    // Whether a reward can be received, and whether all missions are cleared.
    bool badge_actieve = false, all_clear = false;
};

class EventMissionListScrollViewCell final : public ItemCell<EventMissionListScrollItemData> {
public:
    Ref<Label> title_text, period_text;
    Ref<Image> eventBanner, badge_image, clear_image;
    Ref<TimeLimitInfo> time_limit_info;

    void Show(const EventMissionListScrollItemData& item) override;

private:
    LatestRequest bannerRequest_;
};

// Returns the period in which the group's missions are open, in the time zone of the player's device.
std::string PeriodText(const ChallengeGroupMasterData& group);

}
