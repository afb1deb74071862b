#pragma once

#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiplayUserIcon;
class StageInfoStageDetail;

// A room that others may join, as its host describes it.
class MultiCoopRecruitmentTeamListItem final : public ItemCell<SessionInfo> {
public:
    Ref<Label> condition, leader_name, total_combat_power, room_num_text;
    std::vector<Ref<MultiplayUserIcon>> user_icon_list;
    // Of a room that only those enter who know its password.
    Ref<SceneObject> password_mark;
    // Over a room that the player is too weak for.
    Ref<SceneObject> image_disable_button;

    void Show(const SessionInfo& session) override;
};

// The rooms of a stage, on the player's channel.
class StageInfoMain final : public MultiCoopSubSceneBase {
public:
    Ref<ItemList<SessionInfo>> scroll_view;
    Ref<StageInfoStageDetail> stage_detail;
    Ref<CustomButton> reload_button, create_team_button, random_join_button, search_room_button,
        channel_button;
    // What these two are set to.
    Ref<Label> search_label, channel_label;
    Ref<Label> non_team_message_text;

protected:
    void OnCreate() override;
    Task<bool> Load() override;
    void OnVisited() override;
    Ref<MultiCoopSubSceneBase> Before() const override;

private:
    Task<> ShowRooms();
    Task<> Search();
    Task<> ChangeChannel();
    Task<> CreateTeam();
    Task<> Join(SessionInfo session);
    Task<> JoinAny();
    Task<> Enter(std::string session, std::string password = "");
    void SetupController(ControllerData& data) override;

    // The only room that the player wants to see; empty for all.
    std::string search_room_name;
};

}
