/*
 * Builds most friend endpoints on two templates, one for requests that name a single player and
 * one for requests with a list of codes. Each concrete class then adds little more than its path.
 * The replies to applying, approving, blocking and the like have no members of their own, so a
 * menu that shows the lists has to request FriendListAPI again or change its own copy. Only
 * FriendListAPI and the greetings override Success here.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests about friends, friend requests and blocked players. Players are identified by their friend codes.
// The lists aren't stored in the game data; the menus request them when they need them.
namespace solvane::ClientAPI {

// Aliases such as RequestFriendApplyData and RequestUserBlockData are further names for this one
// type, so functions can't be overloaded on them.
struct FriendCodeRequest : ApiRequestStructBase {
    int64_t friendCode = 0;
    DERIVED_FIELDS(FriendCodeRequest, ApiRequestStructBase, friendCode)
};
struct FriendCodesRequest : ApiRequestStructBase {
    std::vector<int64_t> friendCodes;
    DERIVED_FIELDS(FriendCodesRequest, ApiRequestStructBase, friendCodes)
};
struct FriendPointReply : ApiResponseStructBase {
    // The points gained, not the new total: Success adds them to what the player has.
    ItemData friendPoint;
    DERIVED_FIELDS(FriendPointReply, ApiResponseStructBase, friendPoint)
};

// TRes is the reply type. The inherited constructors let a subclass pass nothing but its path.
template <class TRes> class OneFriendAPI : public ClientAPIBase<FriendCodeRequest, TRes> {
public:
    void SetRequestParam(int64_t code) {
        // The base is named in full because this method hides the base's SetRequestParam, and
        // because names in a base that depends on TRes aren't found without help.
        ClientAPIBase<FriendCodeRequest, TRes>::SetRequestParam().friendCode = code;
    }

protected:
    using ClientAPIBase<FriendCodeRequest, TRes>::ClientAPIBase;
};
template <class TRes> class ManyFriendsAPI : public ClientAPIBase<FriendCodesRequest, TRes> {
public:
    // A single player is passed as a list with one code. Through Change, the argument must be a
    // real std::vector<int64_t>, since no type can be deduced from a list in bare braces.
    void SetRequestParam(std::vector<int64_t> codes) {
        ClientAPIBase<FriendCodesRequest, TRes>::SetRequestParam().friendCodes = std::move(codes);
    }

protected:
    using ClientAPIBase<FriendCodesRequest, TRes>::ClientAPIBase;
};

using RequestFriendListData = ApiRequestStructBase;
struct ResponseFriendListData : ApiResponseStructBase {
    // The receiveGreeting flags in this list and the approvalList below decide the badge. An empty
    // friend list with one entry in approvalList is enough to show it, while applyList and
    // blockList don't count.
    std::vector<FriendData> friendList;
    // The players to whom the player has sent a friend request, the blocked players, and those whose friend
    // requests wait for the player's answer.
    std::vector<FriendUserData> applyList, blockList, approvalList;
    DERIVED_FIELDS(ResponseFriendListData, ApiResponseStructBase, friendList, applyList, blockList,
                   approvalList)
};
class FriendListAPI final : public ClientAPIBase<RequestFriendListData, ResponseFriendListData> {
public:
    FriendListAPI() : ClientAPIBase("/friend/list") {}

private:
    // Shows the friends badge if a friend request or a greeting waits for the player.
    void Success(const ResponseFriendListData& reply) override;
};

using RequestFriendFindData = FriendCodeRequest;
struct ResponseFriendFindData : ApiResponseStructBase {
    FriendUserData friendUserData;
    DERIVED_FIELDS(ResponseFriendFindData, ApiResponseStructBase, friendUserData)
};
class FriendFindAPI final : public OneFriendAPI<ResponseFriendFindData> {
public:
    FriendFindAPI() : OneFriendAPI("/friend/find") {}
};

using RequestRecommendData = ApiRequestStructBase;
struct ResponseRecommendData : ApiResponseStructBase {
    std::vector<FriendUserData> reccomendedList;
    DERIVED_FIELDS(ResponseRecommendData, ApiResponseStructBase, reccomendedList)
};
class FriendRecommendAPI final : public ClientAPIBase<RequestRecommendData, ResponseRecommendData> {
public:
    FriendRecommendAPI() : ClientAPIBase("/friend/recommended") {}
};

using RequestFriendApplyData = FriendCodeRequest;
using ResponseFriendApplyData = ApiResponseStructBase;
class FriendApplyAPI final : public OneFriendAPI<ResponseFriendApplyData> {
public:
    FriendApplyAPI() : OneFriendAPI("/friend/apply") {}
};

using RequestFriendUnApplyData = FriendCodeRequest;
using ResponseFriendUnApplyData = ApiResponseStructBase;
// Same request and reply types as FriendApplyAPI; the path alone tells the server which is meant.
class FriendUnApplyAPI final : public OneFriendAPI<ResponseFriendUnApplyData> {
public:
    FriendUnApplyAPI() : OneFriendAPI("/friend/unapply") {}
};

using RequestFriendApprovalData = FriendCodesRequest;
using ResponseFriendApprovalData = ApiResponseStructBase;
// Success isn't overridden, so an answered friend request doesn't change the badge here; the next
// FriendListAPI reply sets it anew.
class FriendApprovalAPI final : public ManyFriendsAPI<ResponseFriendApprovalData> {
public:
    FriendApprovalAPI() : ManyFriendsAPI("/friend/approval") {}
};

using RequestFriendDenialData = FriendCodesRequest;
using ResponseFriendDenialData = ApiResponseStructBase;
class FriendDenialAPI final : public ManyFriendsAPI<ResponseFriendDenialData> {
public:
    FriendDenialAPI() : ManyFriendsAPI("/friend/denial") {}
};

using RequestUnfriendData = FriendCodeRequest;
using ResponseUnfriendData = ApiResponseStructBase;
class FriendUnfriendAPI final : public OneFriendAPI<ResponseUnfriendData> {
public:
    FriendUnfriendAPI() : OneFriendAPI("/friend/unfriend") {}
};

using RequestUserBlockData = FriendCodeRequest;
using ResponseUserBlockData = ApiResponseStructBase;
class FriendBlockAPI final : public OneFriendAPI<ResponseUserBlockData> {
public:
    FriendBlockAPI() : OneFriendAPI("/friend/block") {}
};

using RequestUserUnblockData = FriendCodeRequest;
using ResponseUserUnblockData = ApiResponseStructBase;
class FriendUnblockAPI final : public OneFriendAPI<ResponseUserUnblockData> {
public:
    FriendUnblockAPI() : OneFriendAPI("/friend/unblock") {}
};

// Sends greetings to friends, or accepts theirs. The player gets friend points for both.
class FriendGreetingAPI : public ManyFriendsAPI<FriendPointReply> {
protected:
    using ManyFriendsAPI::ManyFriendsAPI;

private:
    void Success(const FriendPointReply& reply) override;
};

using RequestSendGreetingData = FriendCodesRequest;
using ResponseSendGreetingData = FriendPointReply;
class FriendSendGreetingAPI final : public FriendGreetingAPI {
public:
    FriendSendGreetingAPI() : FriendGreetingAPI("/friend/greeting/send") {}
};

using RequestReceiveGreetingData = FriendCodesRequest;
using ResponseReceiveGreetingData = FriendPointReply;
// Just the path differs from FriendSendGreetingAPI; the codes name the friends whose greetings are
// accepted.
class FriendReceiveGreetingAPI final : public FriendGreetingAPI {
public:
    FriendReceiveGreetingAPI() : FriendGreetingAPI("/friend/greeting/receive") {}
};

}
