#pragma once

#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiplayUserIcon;
class StageInfoStageDetail;

// An entry in the list of rooms, with the data that the room's host has published.
class MultiCoopRecruitmentTeamListItem final : public ItemCell<SessionInfo> {
public:
    Ref<Label> condition, leader_name, total_combat_power, room_num_text;
    std::vector<Ref<MultiplayUserIcon>> user_icon_list;
    // Visible if the room has a password.
    Ref<SceneObject> password_mark;
    // Covers the room's entry in the list if the player's battle power is too low for the room.
    Ref<SceneObject> image_disable_button;

    void Show(const SessionInfo& session) override;
};

// The page with the rooms that play one stage. It lists only the rooms on the channel that the player has
// chosen.
class StageInfoMain final : public MultiCoopSubSceneBase {
public:
    Ref<ItemList<SessionInfo>> scroll_view;
    Ref<StageInfoStageDetail> stage_detail;
    Ref<CustomButton> reload_button, create_team_button, random_join_button, search_room_button,
        channel_button;
    // The number of the room that the player searches for, and the current channel.
    Ref<Label> search_label, channel_label;
    Ref<Label> non_team_message_text;

protected:
    void OnCreate() override;
    Task<bool> Load() override;
    void OnShown() override;
    Ref<MultiCoopSubSceneBase> PreviousPage() const override;

private:
    Task<> ShowRooms();
    Task<> Search();
    Task<> ChangeChannel();
    // Opens a room. While the list of rooms is loading, only remembers the press, and ShowRooms then opens
    // the room.
    void PressCreate();
    Task<> CreateTeam();
    Task<> CreateTeamOnceIdle();
    Task<> Join(SessionInfo session);
    Task<> JoinAny();
    Task<> Enter(std::string session, std::string password = "");
    void SetupController(ControllerData& data) override;

    // If not empty, the page shows only the room with this name.
    std::string search_room_name;
    // Whether the player has pressed `create_team_button` while the list of rooms was loading.
    bool is_team_wanted = false;
};

}
