#pragma once

#include "engine/network/SessionInfo.h"
#include "game/core/MenuPage.h"
#include "game/ui/ItemList.h"

namespace solvane {

class StageInfoStageDetail;

// Shows a quest and its rooms. The player can join a room, or create one.
class MultiplayStageDetail final : public MenuPage {
public:
    Ref<StageInfoStageDetail> detail;
    Ref<ItemList<SessionInfo>> recruitment_list;
    Ref<CustomButton> create_team, random_join, reload;

    // Returns true when the player is in a room, and false when the player goes back to choose another quest.
    Task<bool> Enter(int in_quest_id, bool in_clear);

    // Asks for the password of another player's room. Returns nothing when the player cancels.
    Task<std::optional<std::string>> AskPassward();
    // Tells the player why joining a room failed.
    static Task<> TellRefusal(ShutdownReason reason);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> ShowRooms();
    Task<> DisplayConditionSetting();
    Task<> Join(SessionInfo session);
    Task<> JoinRandomSession();
    Task<> JoinTeam(bool host, std::string session, std::string passward);

    int quest_id_ = 0;
    bool is_in_room_ = false;
};

}
