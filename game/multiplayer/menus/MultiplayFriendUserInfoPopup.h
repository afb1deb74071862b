#pragma once

#include "game/net/api/CoopAPI.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// What somebody is to the player.
using CoopMemberFriendStatus = ClientAPI::ResponseCoopMemberHistoryData::CoopMemberFriendStatus;

// Something that the player can do about somebody.
struct FriendStep {
    // Of the table "FriendMenu".
    const char* label;
    // By friend code; false when it came to nothing, which the player has been told. None for what can't be
    // done now.
    Task<bool> (*send)(int64_t code);
    CoopMemberFriendStatus after;
    // Asked first, of the same table, where one can't take it back alone.
    const char* question = nullptr;

    // Towards friendship, or out of it.
    static FriendStep Next(CoopMemberFriendStatus now);
    static FriendStep Block(CoopMemberFriendStatus now);
};

struct PlayerInfoInitData : WindowInitDataBase {
    FriendUserInfoData info_data;
    CoopMemberFriendStatus friend_status{};
};

// Shows another player. There the player befriends or blocks him, or changes his mind.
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

// Until the player closes it; then it answers with what they are to each other.
Task<CoopMemberFriendStatus> ShowPlayerInfo(Ref<SceneObject> popups, FriendUserInfoData player,
                                            CoopMemberFriendStatus status);
// The same for somebody whom he plays with, or has played with.
Task<> ShowCoopMember(Ref<SceneObject> popups, std::string user_id, int combat_power);

}
