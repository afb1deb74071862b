/*
 * Keeps the players' lists of friends and answers the requests about friends, greetings and
 * profiles. A relation between two accounts is stored on both sides: a code in one player's
 * `applied` has its counterpart in the other's `waiting`, and friends list each other. Changes
 * therefore come in pairs, one made directly and the other through TellFriend. The friend routes
 * are registered with OnFriend, which runs UpdateFriends first. This removes the codes of deleted
 * accounts before Summary, which throws on them, is called for the lists.
 */
#include "engine/core/Numbers.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/FriendAPI.h"
#include "game/net/api/ProfileAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Friends.h"
#include "localserver/QuestProgress.h"
#include "localserver/Teams.h"

namespace localserver {

using namespace solvane;

// Simulated players. The first is every player's friend from the start, and the second has sent every player
// a friend request.
const std::vector<FriendUserData> neighbours = {
    {"ユウキ", 900000001, 17000001, "毎日ログインしています！", 1002, 24, 18400, 0},
    {"さくらもち", 900000002, 17000002, "よろしくお願いします。", 3001, 8, 5200, 0},
    {"番長ケンジ", 900000003, 17000003, "共闘クエスト募集中", 2001, 41, 36900, 0},
    {"MIO推し", 900000004, 17000004, "", 4001, 15, 9800, 0},
};

// Leaves two lists alone on purpose of their rules: `blocked` must outlast the end of a
// friendship, and `greeted` must still stop a second greeting on the same day if the two become
// friends again.
static void PartFrom(PlayerFriends& friends, int64_t code) {
    for (auto* codes : {&friends.friends, &friends.applied, &friends.waiting, &friends.greetings})
        std::erase(*codes, code);
}

void UpdateFriends(GameServer& server, PlayerFriends& known) {
    // std::exchange returns the old flag and sets it in one step, so this block runs once per
    // player. A neighbour whom the player has removed therefore doesn't come back.
    if (!std::exchange(known.metNeighbours, true)) {
        known.friends.push_back(neighbours[0].friendCode);
        known.greetings.push_back(neighbours[0].friendCode);
        known.waiting.push_back(neighbours[1].friendCode);
    }
    for (const PlayerAccount& other : server.accounts.All()) {
        if (!other.IsDeleted()) continue;
        PartFrom(known, other.info.userData.friendCode);
        // PartFrom doesn't touch `blocked`, so a deleted account has to be removed from it
        // separately. Otherwise Summary would throw for this code and the whole friend list would
        // fail.
        std::erase(known.blocked, other.info.userData.friendCode);
    }
}

// The pointer leads to the stored account, not to a copy. TellFriend relies on this to change the
// other player's lists.
PlayerAccount* AccountOf(GameServer& server, int64_t code) {
    for (PlayerAccount& player : server.accounts.All())
        if (player.info.userData.friendCode == code && !player.IsDeleted()) return &player;
    return nullptr;
}

// The combat power of the party that the player has selected.
static int PowerOfParty(GameServer& server, const PlayerAccount& player) {
    const auto& parties = player.info.partyList;
    const auto party =
        std::ranges::find(parties, player.info.currentPartyNum, &UserInfo::PartyData::partyNum);
    // A selected party number without a party counts as power 0, so the player's summary can still
    // be shown.
    if (party == parties.end()) return 0;
    int64_t power = 0;
    for (UserInfo::PartyDetailData member : party->detailList) {
        // A style id of 0 marks an empty place in the party.
        if (member.styleId == 0) continue;
        const Fighter fighter = FighterOf(server, player, member.styleId, SlotsOf(member));
        power += PowerOf(server, player, fighter, AbilitiesOf(server, fighter, member.passiveSkillIdList));
    }
    // Each member's power may be close to the largest int, so the sum is kept in 64 bits and
    // clamped.
    return SaturatingCast<int>(power);
}

FriendUserData Summary(GameServer& server, int64_t code, int64_t now) {
    // Neighbours have to be looked up first, because AccountOf finds nothing for them.
    auto neighbour = std::ranges::find(neighbours, code, &FriendUserData::friendCode);
    if (neighbour != neighbours.end()) {
        FriendUserData summary = *neighbour;
        // Changes a copy, as the table is shared by all players. A neighbour always seems to have
        // logged in just now; for real accounts `now` isn't used.
        summary.lastLoginedAt = now;
        return summary;
    }
    const PlayerAccount* player = AccountOf(server, code);
    if (!player) throw Refusal{"10012", "no player has this friend code"};
    const UserInfo::UserData& user = player->info.userData;
    FriendUserData summary{.name = user.userName,
                           .friendCode = code,
                           .titleId = user.titleId,
                           .comment = user.comment,
                           .favoriteStyleId = user.favoriteStyleId,
                           .lastLoginedAt = player->rewards.lastLogin};
    summary.rank = PlayerRank(server, *player);
    // Worked out afresh from the master tables on each call, which makes Summary costly for long
    // lists.
    summary.combatPower = PowerOfParty(server, *player);
    return summary;
}

namespace {

using Codes = std::vector<int64_t>;

// Points for one greeting. Sending and receiving both pay through EarnPoints, so a greeting that
// is sent and collected earns each side 10 points.
constexpr int greetingPoints = 10;

bool HasCode(const Codes& codes, int64_t code) { return std::ranges::find(codes, code) != codes.end(); }
void RemoveCode(Codes& codes, int64_t code) { std::erase(codes, code); }

std::vector<FriendUserData> Summaries(GameServer& server, const Codes& codes, int64_t now) {
    std::vector<FriendUserData> summaries;
    for (int64_t code : codes)
        summaries.push_back(Summary(server, code, now));
    return summaries;
}

// Changes the other player's lists of friends. Does nothing for neighbours (simulated players), who have no
// account.
template <class Change> void TellFriend(GameServer& server, int64_t code, Change change) {
    if (PlayerAccount* other = AccountOf(server, code)) change(other->friends);
}

void ApplyTo(GameServer& server, PlayerAccount& player, int64_t code) {
    PlayerFriends& known = player.friends;
    int64_t own = player.info.userData.friendCode;
    // Called just for its exception, which refuses unknown friend codes. The result is dropped, so
    // the time of 0 doesn't matter.
    Summary(server, code, 0);
    // Null for a neighbour, who can't have blocked anyone. A request to a neighbour is accepted
    // but stays in `applied`, since no account is there to answer it.
    PlayerAccount* other = AccountOf(server, code);
    if (code == own) throw Refusal{"1002", "players can't befriend themselves"};
    if (HasCode(known.blocked, code)) throw Refusal{"10004", "the player is blocked"};
    if (other && HasCode(other->friends.blocked, own))
        throw Refusal{"10104", "the other player has blocked this player"};
    // These three checks keep a code in at most one of `friends`, `applied` and `waiting`. If the
    // other player has already sent a request, the player has to answer that one instead of
    // sending another.
    if (HasCode(known.friends, code)) throw Refusal{"10013", "the players are already friends"};
    if (HasCode(known.applied, code)) throw Refusal{"10014", "the friend request was already sent"};
    if (HasCode(known.waiting, code))
        throw Refusal{"10114", "the other player has already sent a friend request"};
    known.applied.push_back(code);
    // The other half of the pair: AnswerApplications finds the request in the receiver's
    // `waiting`, and later removes the sender's entry in `applied`.
    TellFriend(server, code, [own](PlayerFriends& friends) { friends.waiting.push_back(own); });
}

// The client's lists may be outdated: other players may have withdrawn requests or ended friendships. So the
// following functions skip such players, and refuse only if no player is left.

void AnswerApplications(GameServer& server, PlayerAccount& player, const Codes& codes, bool accepted) {
    int64_t own = player.info.userData.friendCode;
    size_t answered = 0;
    for (int64_t code : codes) {
        // Only a request that is really waiting can be answered. Without this test a client could
        // become the friend of any player by sending their code. A code that occurs twice is
        // skipped the second time, as the first pass has erased it.
        if (std::erase(player.friends.waiting, code) == 0) continue;
        ++answered;
        if (accepted) player.friends.friends.push_back(code);
        // Clears the sender's `applied` in both cases, so that after a denial the sender can apply
        // again. Acceptance also adds the friendship on the sender's side.
        TellFriend(server, code, [&](PlayerFriends& friends) {
            RemoveCode(friends.applied, own);
            if (accepted) friends.friends.push_back(own);
        });
    }
    // Nothing has been changed when this is thrown, because each change above goes with a count in
    // `answered`.
    if (answered == 0) throw Refusal{"1002", "the other players have sent no friend requests"};
}

// Gives the points to the player at once and returns them for the reply: 3 greetings make 30
// points.
solvane::ItemData EarnPoints(PlayerAccount& player, size_t greetings) {
    solvane::ItemData points{int(ItemType::FriendPoint), GameDefine::ITEM_FRIEND_POINT,
                             greetingPoints * int(greetings)};
    player.Give(points.itemType, points.itemId, points.itemNum);
    return points;
}

solvane::ItemData SendGreetings(GameServer& server, PlayerAccount& player, const Codes& codes) {
    size_t sent = 0;
    for (int64_t code : codes) {
        // Skips former friends without counting them, so they earn no points.
        if (!HasCode(player.friends.friends, code)) continue;
        ++sent;
        if (HasCode(player.friends.greeted, code))
            throw Refusal{"1002", "the friend was already greeted today"};
        player.friends.greeted.push_back(code);
        TellFriend(server, code, [&](PlayerFriends& friends) {
            int64_t own = player.info.userData.friendCode;
            // Keeps at most one greeting per sender while the friend hasn't collected it.
            // ReceiveGreetings pays for each entry that it erases, so a second entry would pay
            // twice.
            if (!HasCode(friends.greetings, own)) friends.greetings.push_back(own);
        });
    }
    if (sent == 0) throw Refusal{"10009", "the players are not friends"};
    return EarnPoints(player, sent);
}

solvane::ItemData ReceiveGreetings(PlayerAccount& player, const Codes& codes) {
    size_t received = 0;
    for (int64_t code : codes)
        received += std::erase(player.friends.greetings, code);
    if (received == 0) throw Refusal{"1002", "there are no greetings from these players"};
    return EarnPoints(player, received);
}

// Ends whatever links the two players, be it a friendship, a request in either direction or an
// uncollected greeting. It does nothing if there is no link, so callers needn't check first.
void PartBoth(GameServer& server, PlayerAccount& player, int64_t code) {
    PartFrom(player.friends, code);
    TellFriend(server, code,
               [&](PlayerFriends& friends) { PartFrom(friends, player.info.userData.friendCode); });
}

// Like GameServer::AddPlayerHandler, but first brings the player's lists of friends up to date.
template <class Req, class Res, class F> void OnFriend(GameServer& server, const char* path, F answer) {
    server.AddPlayerHandler<Req, Res>(
        path, [&server, answer](PlayerAccount& player, const Req& request, Res& reply) {
            UpdateFriends(server, player.friends);
            answer(player, request, reply);
        });
}

void ListFriends(GameServer& server, const PlayerFriends& known, ResponseFriendListData& reply) {
    for (int64_t code : known.friends) {
        FriendData& data = reply.friendList.emplace_back();
        // Fills just the part that FriendData inherits from FriendUserData. The two greeting flags
        // belong to FriendData itself and are set separately.
        static_cast<FriendUserData&>(data) = Summary(server, code, reply.timestamp);
        data.sendGreeting = HasCode(known.greeted, code);
        data.receiveGreeting = HasCode(known.greetings, code);
    }
    reply.applyList = Summaries(server, known.applied, reply.timestamp);
    reply.blockList = Summaries(server, known.blocked, reply.timestamp);
    // `waiting` goes out as the approval list: these are the requests that this player can accept
    // or deny.
    reply.approvalList = Summaries(server, known.waiting, reply.timestamp);
}

void Recommend(GameServer& server, const PlayerAccount& player, ResponseRecommendData& reply) {
    const PlayerFriends& known = player.friends;
    Codes codes;
    for (const FriendUserData& neighbour : neighbours)
        codes.push_back(neighbour.friendCode);
    // Leaves out the player by comparing addresses, so `player` must be the stored account and not
    // a copy of it.
    for (const PlayerAccount& other : server.accounts.All())
        if (&other != &player && !other.IsDeleted()) codes.push_back(other.info.userData.friendCode);
    // Offers everyone with whom the player has no link yet. There is no limit on the number, and
    // Summary is called for each of them.
    for (int64_t code : codes)
        if (!HasCode(known.friends, code) && !HasCode(known.applied, code) && !HasCode(known.waiting, code) &&
            !HasCode(known.blocked, code))
            reply.reccomendedList.push_back(Summary(server, code, reply.timestamp));
}

const RequestHandlers friendHandlers([](GameServer& server) {
    OnFriend<RequestFriendListData, ResponseFriendListData>(
        server, "/friend/list",
        [&server](auto& player, auto&, auto& reply) { ListFriends(server, player.friends, reply); });
    OnFriend<RequestFriendFindData, ResponseFriendFindData>(
        server, "/friend/find", [&server](auto& player, auto& request, auto& reply) {
            if (request.friendCode == player.info.userData.friendCode)
                throw Refusal{"10012", "players can't search for themselves"};
            reply.friendUserData = Summary(server, request.friendCode, reply.timestamp);
        });
    OnFriend<RequestRecommendData, ResponseRecommendData>(
        server, "/friend/recommended",
        [&server](auto& player, auto&, auto& reply) { Recommend(server, player, reply); });
    OnFriend<RequestFriendApplyData, ResponseFriendApplyData>(
        server, "/friend/apply",
        [&server](auto& player, auto& request, auto&) { ApplyTo(server, player, request.friendCode); });
    OnFriend<FriendCodeRequest, ApiResponseStructBase>(
        server, "/friend/unapply", [&server](auto& player, auto& request, auto&) {
            // The other player may have accepted the request meanwhile.
            if (HasCode(player.friends.friends, request.friendCode))
                throw Refusal{"10013", "the players are already friends"};
            PartBoth(server, player, request.friendCode);
        });
    // Needs no check of its own, as PartBoth has no effect on players who aren't linked. Repeating
    // the request therefore does no harm.
    OnFriend<FriendCodeRequest, ApiResponseStructBase>(
        server, "/friend/unfriend",
        [&server](auto& player, auto& request, auto&) { PartBoth(server, player, request.friendCode); });
    OnFriend<RequestFriendApprovalData, ResponseFriendApprovalData>(
        server, "/friend/approval", [&server](auto& player, auto& request, auto&) {
            AnswerApplications(server, player, request.friendCodes, true);
        });
    OnFriend<RequestFriendDenialData, ResponseFriendDenialData>(
        server, "/friend/denial", [&server](auto& player, auto& request, auto&) {
            AnswerApplications(server, player, request.friendCodes, false);
        });
    OnFriend<RequestUserBlockData, ResponseUserBlockData>(
        server, "/friend/block", [&server](auto& player, auto& request, auto&) {
            if (HasCode(player.friends.blocked, request.friendCode))
                throw Refusal{"10010", "the player is blocked already"};
            // Refuses an unknown code before it enters `blocked`, where it would make each later
            // call of ListFriends throw.
            Summary(server, request.friendCode, 0);
            PartBoth(server, player, request.friendCode);
            // The block is stored on this side alone. The other player isn't told, but ApplyTo
            // reads this list when they send a request.
            player.friends.blocked.push_back(request.friendCode);
        });
    OnFriend<RequestUserUnblockData, ResponseUserUnblockData>(
        server, "/friend/unblock", [](auto& player, auto& request, auto&) {
            if (!HasCode(player.friends.blocked, request.friendCode))
                throw Refusal{"10011", "the player is not blocked"};
            // Lifts the block and nothing more. The friendship that ended with the block has to be
            // requested again.
            RemoveCode(player.friends.blocked, request.friendCode);
        });
    OnFriend<RequestSendGreetingData, ResponseSendGreetingData>(
        server, "/friend/greeting/send", [&server](auto& player, auto& request, auto& reply) {
            reply.friendPoint = SendGreetings(server, player, request.friendCodes);
        });
    OnFriend<RequestReceiveGreetingData, ResponseReceiveGreetingData>(
        server, "/friend/greeting/receive", [](auto& player, auto& request, auto& reply) {
            reply.friendPoint = ReceiveGreetings(player, request.friendCodes);
        });

    // The profile routes don't read the friend lists, so they are registered without OnFriend.
    // What they store reaches other players through Summary.
    server.AddPlayerHandler<RequestProfileNameData, ResponseProfileNameData>(
        "/profile/update/name", [](auto& player, auto& request, auto& reply) {
            if (request.userName.empty()) throw Refusal{"1002", "a player needs a name"};
            reply.userName = player.info.userData.userName = request.userName;
        });
    server.AddPlayerHandler<RequestProfileCommentData, ResponseProfileCommentData>(
        "/profile/update/comment", [](auto& player, auto& request, auto& reply) {
            // Unlike the name, the comment may be empty.
            reply.comment = player.info.userData.comment = request.comment;
        });
    server.AddPlayerHandler<RequestProfileTitleData, ResponseProfileTitleData>(
        "/profile/update/title", [](auto& player, auto& request, auto&) {
            // The client's choice isn't taken on trust: other players see the title, so the player
            // has to own it. The favorite style below follows the same rule.
            if (!std::ranges::count(player.info.titleList, request.titleId))
                throw Refusal{"1002", "the player doesn't own this title"};
            player.info.userData.titleId = request.titleId;
        });
    server.AddPlayerHandler<RequestProfileFavoriteStyleData, ResponseProfileFavoriteStyleData>(
        "/profile/update/favoriteStyle", [](auto& player, auto& request, auto&) {
            if (!std::ranges::count(player.info.styleList, request.styleId, &UserInfo::StyleData::styleId))
                throw Refusal{"1002", "the player doesn't own this style"};
            player.info.userData.favoriteStyleId = request.styleId;
        });
});

}
}
