#pragma once

#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"

namespace solvane {

class MultiCoopStyleView;

// The room in which the players of a session get ready. Its host leads them into battle; whoever plays alone
// is one.
class CreateTeamMain final : public MultiCoopSubSceneBase {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;

    Ref<Label> total_power_text, condition_text, room_num_text, password_num_text;
    Ref<CustomButton> gamestart_button, preparation_button, room_copy_button;
    // What he waits for.
    Ref<Label> preparation_button_text, hint_text;
    // A place for each member, in the order in which they came.
    std::vector<Ref<MultiCoopStyleView>> teams;
    // What only several need: the conditions, the number and the password.
    Ref<SceneObject> room_info_root_object;

protected:
    void OnCreate() override;
    void OnFrame() override;
    Task<bool> Load() override;
    void OnVisited() override { is_used = true; }
    void Clear() override;
    Ref<MultiCoopSubSceneBase> Before() const override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    static Ref<MultiRoom> Room() { return MultiManager::instance()->GetRoom(); }
    static bool IsReady(const MultiRoom& room, const std::string& user_id);
    void ShowRoom(const MultiRoom& room);
    void ShowMember(const MultiRoom& room, size_t place);
    // Moves the cursor to `preparation_button` when the button that it frames has gone with its member.
    void FollowCursor();
    void BindMember(size_t place);
    void SetReady(bool is_ready);
    void PressReady();
    // For the battle. Whoever has too few is offered more.
    bool HasTickets();
    Task<> Start();
    Task<> TellDissolution();
    void CopyRoomNumber();
    Task<> ChangeStyle();
    Task<> ShowProfile(size_t place);
    void SendAway(size_t place);
    // By key, through all buttons: those of the room, then those of its members, and last the way into
    // battle.
    void MoveAside(int by);

    // It is on screen, and the room is watched.
    bool is_used = false;
    // The present battle of the room is over, or hasn't begun.
    bool is_gathered = false;
};

}
