#pragma once

#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"

namespace solvane {

class MultiCoopStyleView;

// The page on which the members of a room get ready. The host starts the battle. A player who plays alone is
// the host of his own room.
class CreateTeamMain final : public MultiCoopSubSceneBase {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;

    Ref<Label> total_power_text, condition_text, room_num_text, password_num_text;
    Ref<CustomButton> gamestart_button, preparation_button, room_copy_button;
    // The caption of `preparation_button`, and a hint that says when the battle can begin.
    Ref<Label> preparation_button_text, hint_text;
    // One view for each member, in the order of joining.
    std::vector<Ref<MultiCoopStyleView>> teams;
    // The battle power that the room requires, the room's number and its password. Hidden when playing alone.
    Ref<SceneObject> room_info_root_object;

protected:
    void OnCreate() override;
    void OnFrame() override;
    Task<bool> Load() override;
    void OnShown() override { is_used = true; }
    void Clear() override;
    Ref<MultiCoopSubSceneBase> PreviousPage() const override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    static Ref<MultiRoom> Room() { return MultiManager::instance()->GetRoom(); }
    bool IsReady(const MultiRoom& room, const std::string& user_id) const;
    void ShowRoom(const MultiRoom& room);
    void ShowMember(const MultiRoom& room, size_t place);
    // Moves the focus to `preparation_button` if the focused `expulsion_button` has disappeared because its
    // member has left.
    void MoveFocusFromHidden();
    void BindMember(size_t place);
    void SetReady(bool is_ready);
    void PressReady();
    // Whether the player has enough tickets for the battle. If not, offers to refill them.
    bool HasTickets();
    Task<> Start();
    Task<> TellDissolution();
    void CopyRoomNumber();
    Task<> ChangeStyle();
    Task<> ShowProfile(size_t place);
    void SendAway(size_t place);
    // Moves the focus to the previous or next button. The order is: the room's buttons, those of the members,
    // and the start button.
    void MoveAside(int by);

    // Whether the page is open and follows the changes of the room.
    bool is_used = false;
    // Set when the room is in the state Lobby after the page has opened. Before that, the state Game still
    // belongs to the previous battle, which the page must not start again.
    bool has_been_in_lobby = false;
};

}
