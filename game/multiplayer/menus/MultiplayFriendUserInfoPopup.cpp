/*
 * Shows another player's profile and lets the user change the relation to that player. FriendStep
 * maps the current relation to one action per button, and Take confirms the action, sends it and
 * stores the relation that follows from it. The popup never asks the server for the new relation
 * but relies on `after`, so that value must match what the request does. ShowCoopMember is the
 * entry for co-op members: it fetches the friend lists and the profile, derives the relation and
 * opens the popup through ShowPlayerInfo.
 */
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"

#include "engine/core/Ranges.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/FriendAPI.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/FriendCommonResultPopup.h"

namespace solvane {

using enum CoopMemberFriendStatus;

// Actions that change a friendship

template <class Api> static Task<bool> Send(int64_t code) {
    // The approval request takes a list of friend codes, while the others take a single code. The
    // template hides this, so that all actions fit the one function pointer type in FriendStep.
    if constexpr (std::same_as<Api, ClientAPI::FriendApprovalAPI>)
        co_return bool(co_await ChangeFriendship<Api>("FRIEND", std::vector{code}));
    else
        co_return bool(co_await ChangeFriendship<Api>("FRIEND", code));
}

FriendStep FriendStep::RequestStep(CoopMemberFriendStatus now) {
    switch (now) {
    case APPLYING:
        return {"CANCEL_REQUEST", &Send<ClientAPI::FriendUnApplyAPI>, UNRELATED};
    case APPROVAL_PENDING:
        return {"FRIEND_APPROVAL", &Send<ClientAPI::FriendApprovalAPI>, FRIEND};
    case FRIEND:
        return {"FRIEND_RELEASE", &Send<ClientAPI::FriendUnfriendAPI>, UNRELATED, "CONFIRM_FRIEND_RELEASE"};
    case BLOCK:
        // A blocked player can't get a request. The caption stays, but the null `send` disables
        // the button until the player is unblocked.
        return {"FRIEND_REQUEST", nullptr, BLOCK};
    case UNRELATED:
    // After a rejected application the user can apply again, just as with an unrelated player.
    case APPLICATION_REJECTED:
        break;
    }
    return {"FRIEND_REQUEST", &Send<ClientAPI::FriendApplyAPI>, APPLYING};
}

FriendStep FriendStep::BlockStep(CoopMemberFriendStatus now) {
    if (now == BLOCK) return {"BLOCK_RELEASE", &Send<ClientAPI::FriendUnblockAPI>, UNRELATED};
    // Friends and players whose request is waiting can't be blocked directly. For a friend, the
    // user first has to end the friendship, which makes the relation UNRELATED and enables this
    // button.
    const bool is_close = now == FRIEND || now == APPROVAL_PENDING;
    return {"BLOCK", is_close ? nullptr : &Send<ClientAPI::FriendBlockAPI>, BLOCK, "CONFIRM_BLOCK"};
}

// The window with a player's profile

static std::string Text(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString(LocalizeManager::FriendMenu, key);
}

void MultiplayFriendUserInfoPopup::OnCreate() {
    _close_button->AddClickEvent({this, [this] { ClickToClose(); }});
    // The action is worked out from the relation at the time of the press. A change in Take
    // therefore applies to the next press without new handlers.
    _request_button->AddClickEvent({this, [this] { Take(FriendStep::RequestStep(Status())).Forget(); }});
    _block_button->AddClickEvent({this, [this] { Take(FriendStep::BlockStep(Status())).Forget(); }});
}

void MultiplayFriendUserInfoPopup::Initialize(const PlayerInfoInitData& data) {
    _data = data;
    _user->Initialize({FriendTab::None, data.info_data});
    // Needs `_data` to be set already, since the buttons depend on Status.
    ShowSteps();
}

// Shows the possible actions on both buttons. Set `is_new_friend` when the player has just accepted a friend
// request: this disables the request button, because pressing the button again could end the friendship.
void MultiplayFriendUserInfoPopup::ShowSteps(bool is_new_friend) {
    const auto show = [](CustomButton& button, const FriendStep& step) {
        // A null function pointer converts to false, so an action that isn't possible now disables
        // its button.
        button.interactable = step.send;
        button.object().GetInChildren<Label>()->text = Text(step.label);
    };
    show(*_request_button,
         is_new_friend ? FriendStep{"FRIEND", nullptr, FRIEND} : FriendStep::RequestStep(Status()));
    show(*_block_button, FriendStep::BlockStep(Status()));
}

Task<> MultiplayFriendUserInfoPopup::Take(FriendStep step) {
    // Held until the coroutine ends, so it covers both the question and the request.
    const auto lock = LockWindow();
    if (step.question) {
        CommonWindowInitData question;
        question._titleText = Text(step.label);
        question._bodyText = Text(step.question);
        // Any answer but Ok leaves the relation and the buttons as they are.
        if (co_await UIManager::instance()->Ask(std::move(question)) != Choice::Ok) co_return;
    }
    // `send` isn't checked for null here. Take relies on ShowSteps having disabled the button for
    // such steps.
    if (!co_await step.send(_data.info_data.friendCode)) co_return;
    // Accepting a request is the only step that leads to FRIEND. ShowSteps then disables both
    // buttons: the request button through the flag, the block button because friends can't be
    // blocked.
    const bool is_new_friend = step.after == FRIEND;
    _data.friend_status = step.after;
    ShowSteps(is_new_friend);
}

void MultiplayFriendUserInfoPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::MultiPlaySubMenu, "FriendUserInfoPopupWindow");
    _controllerData->SetUICommonButton(Type::Cancel, _close_button);
    _controllerData->SetUICommonButton(Type::West, _block_button);
    // Start on the close button, so that one press too many doesn't end a friendship.
    object().GetOrAdd<PageCursor>().MoveTo(_close_button);
    _controllerData->SetFinished();
}

Task<CoopMemberFriendStatus> ShowPlayerInfo(Ref<SceneObject> popups, FriendUserInfoData player,
                                            CoopMemberFriendStatus status) {
    // The table must be loaded before the popup is created, because Initialize reads the button
    // captions from it without waiting.
    co_await LocalizeManager::instance()->LoadStringTableAsync(LocalizeManager::FriendMenu);
    const auto popup = co_await CreatePopup<MultiplayFriendUserInfoPopup>(
        MultiplayFriendUserInfoPopup::address, popups, PlayerInfoInitData{{}, std::move(player), status});
    co_await popup->Ask();
    // Take has updated the status by now, so this is the last relation that the server accepted,
    // or the initial one if nothing changed.
    co_return popup->Status();
}

// Profiles of co-op members

static CoopMemberFriendStatus SearchFriendData(int64_t code,
                                               const ClientAPI::ResponseFriendListData& friends) {
    const auto holds = [code](const auto& list) {
        return std::ranges::count(list, code, &ClientAPI::FriendUserData::friendCode) > 0;
    };
    // The first list that holds the code decides. A player in none of them counts as UNRELATED, so
    // a rejected application isn't told apart here.
    return holds(friends.friendList)     ? FRIEND
           : holds(friends.applyList)    ? APPLYING
           : holds(friends.blockList)    ? BLOCK
           : holds(friends.approvalList) ? APPROVAL_PENDING
                                         : UNRELATED;
}

Task<> ShowCoopMember(Ref<SceneObject> popups, std::string user_id, int combat_power) {
    // If either request fails, no popup opens. Without the friend lists the relation would be
    // unknown, and the buttons could offer the wrong actions.
    const auto friends = co_await Fetch<ClientAPI::FriendListAPI>();
    if (!friends) co_return;
    const auto profile = co_await Fetch<ClientAPI::MultiCoopProfileApi>(user_id);
    if (!profile) co_return;
    const ClientAPI::UserInfo::UserData& user = profile->userData;
    const auto rank = MasterDataAccessor::instance()->GetRankMasterFromExp(int(user.exp));
    FriendUserInfoData player;
    player.name = user.userName;
    player.friendCode = user.friendCode;
    player.titleId = user.titleId;
    player.comment = user.comment;
    player.favoriteStyleId = user.favoriteStyleId;
    // Falls back to rank 1 if the master data have no rank for this experience.
    player.rank = rank ? rank->rank : 1;
    // The combat power comes from the caller, not from the fetched profile.
    player.combatPower = combat_power;
    co_await ShowPlayerInfo(popups, player, SearchFriendData(user.friendCode, *friends));
}

}
