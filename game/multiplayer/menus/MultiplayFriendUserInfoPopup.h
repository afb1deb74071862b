#pragma once

#include "game/net/api/CoopAPI.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The relation between another player and this player: friends, blocked, and so on.
using CoopMemberFriendStatus = ClientAPI::ResponseCoopMemberHistoryData::CoopMemberFriendStatus;

// An action that changes the relation to another player.
struct FriendStep {
    // The key of the button's caption in the text table "FriendMenu".
    const char* label;
    // Sends the action's request to the server. `code` is the other player's friend code. If the request
    // fails, shows an error message and returns false. `send` is null if the action isn't possible now.
    Task<bool> (*send)(int64_t code);
    CoopMemberFriendStatus after;
    // The key of a question in the text table "FriendMenu", for actions that need a confirmation because they
    // can't simply be taken back. Null for other actions.
    const char* question = nullptr;

    // Both functions return the action that the player can choose now. `RequestStep` returns one of these:
    // send, withdraw or accept a friend request, or end the friendship. `BlockStep` returns one of these:
    // block or unblock the other player.
    static FriendStep RequestStep(CoopMemberFriendStatus now);
    static FriendStep BlockStep(CoopMemberFriendStatus now);
};

struct PlayerInfoInitData : WindowInitDataBase {
    FriendUserInfoData info_data;
    CoopMemberFriendStatus friend_status{};
};

// Shows another player's profile, with buttons for friend requests and for blocking the player.
class MultiplayFriendUserInfoPopup final : public WindowBase<PlayerInfoInitData, PopupTransition> {
public:
    static constexpr const char* address = "Multiplay/UserInfo";

    Ref<FriendUserInfoCell> _user;
    Ref<CustomButton> _request_button, _block_button, _close_button;

    void Initialize(const PlayerInfoInitData& data) override;
    CoopMemberFriendStatus Status() const { return _data.friend_status; }

protected:
    void OnCreate() override;
    void OnController() override;

private:
    void ShowSteps(bool is_new_friend = false);
    Task<> Take(FriendStep step);

    PlayerInfoInitData _data;
};

// Shows a pop-up about `player`, in which the user can change the relation to that player (`status`). Returns
// the relation when the pop-up has closed.
Task<CoopMemberFriendStatus> ShowPlayerInfo(Ref<SceneObject> popups, FriendUserInfoData player,
                                            CoopMemberFriendStatus status);
// Like ShowPlayerInfo, but for a member of the user's current co-op team or of a former one. Loads the
// member's profile first.
Task<> ShowCoopMember(Ref<SceneObject> popups, std::string user_id, int combat_power);

}
