#pragma once

#include "engine/sessions/SessionInfo.h"
#include "game/core/MenuPage.h"
#include "game/ui/ItemList.h"

namespace solvane {

class StageInfoStageDetail;

// The rooms of a quest, and the quest itself. From here the player gets into one of them, or opens his own.
class MultiplayStageDetail final : public MenuPage {
public:
    Ref<StageInfoStageDetail> detail;
    Ref<ItemList<SessionInfo>> recruitment_list;
    Ref<CustomButton> create_team, random_join, reload;

    // Answers whether he is in one; otherwise he wants another quest.
    Task<bool> Enter(int in_quest_id, bool in_clear);

    // Of somebody else's room; none when the player thinks better of it.
    Task<std::optional<std::string>> AskPassward();
    // Tells him why he isn't in a room.
    static Task<> TellRefusal(ShutdownReason reason);

protected:
    void OnCreate() override;
    void OnVisited() override;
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
