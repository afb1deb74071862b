#pragma once

#include "game/core/SceneRootBase.h"

namespace solvane {

class MultiplayCreateTeam;
class MultiplayQuestList;
class MultiplayStageDetail;

// The lobby of the old co-op mode, which only developers can open. The player chooses a quest, joins one of
// the quest's rooms, and fights together with the room's members. After the battle all members return to the
// room.
//
// An invitation leads straight into a room. It is a link "solvanedeeplink://?SessionName=…&QuestId=…", with
// which the game was started: `make dev ARGS="solvanedeeplink://?…"`.
class MultiplayTestScene final : public SceneRootBase {
public:
    Ref<MultiplayQuestList> multi_play_quest_list;
    Ref<MultiplayStageDetail> multi_play_stage_detail;
    Ref<MultiplayCreateTeam> create_team;

protected:
    void OnStart() override { Play().Forget(); }
    void OnRemove() override;

private:
    Task<> Play();
    Task<> Show();
    // Joins the session of an invitation or of the player's interrupted battle. True if a battle is running
    // in the joined session.
    Task<bool> ComeBack();
    Task<bool> FollowInvitation();
    Task<> JoinInvited(std::string session);
    void StartGame();

    int select_quest_id = 0;
    bool select_quest_clear = false;
};

}
