/*
 * Handles the deletion of accounts, and the links through which a player moves an account to
 * another device. A link is stored in `player.links` by its type, as a seal made from the token
 * and the user's id. Link writes it, and FindLinked recognises it by sealing the offered token
 * again. `/user/dataLinkage/check` only shows whose account a token leads to, and
 * `/user/dataLinkage` then moves that account with TakeOver.
 */
#include "engine/files/Cipher.h"
#include "game/data/GameClock.h"
#include "game/net/api/AccountServiceAPI.h"
#include "localserver/GameServer.h"

namespace localserver {
namespace {

constexpr int deletionDays = 30;

// Whether the link is an account of the phone's platform. The only other kind of link is a password.
bool IsPlatform(const std::pair<const int, std::string>& link) {
    return link.first != int(LinkageType::Password);
}

// The user's id goes into the seal, so the same password gives different seals for different
// players. A seal therefore can't be looked up directly: it must be computed anew for each player
// who is compared.
std::string Sealed(const PlayerAccount& player, const std::string& token) {
    return ToHex(HmacSha256(token, player.userId));
}

// Finds the account that is linked with a token of the phone's platform, or with a password. Several players
// may have the same password, so `playerId` must match as well. Deleted accounts have no links any more.
PlayerAccount* FindLinked(GameServer& server, int type, const std::string& token, int64_t playerId = 0) {
    for (PlayerAccount& player : server.accounts.All()) {
        auto link = player.links.find(type);
        if (link == player.links.end() || player.IsDeleted()) continue;
        // For links of the platform, `playerId` is ignored, which is why it may be left at 0.
        if (type == int(LinkageType::Password) && player.playerId != playerId) continue;
        if (SameSecret(link->second, Sealed(player, token))) return &player;
    }
    return nullptr;
}

// Turns a missing link into a refusal, so that callers always get an account.
template <class Request> PlayerAccount& LinkedAccount(GameServer& server, const Request& request) {
    PlayerAccount* linked = FindLinked(server, request.linkageType, request.token, request.playerId);
    if (!linked) throw Refusal{"13004", "no player is linked to this account"};
    return *linked;
}

void Link(GameServer& server, PlayerAccount& player, int type, const std::string& token) {
    if (token.empty()) throw Refusal{"1002", "a link needs a token"};
    // Passwords skip this search, as two players may choose the same one. A token of the platform
    // may lead to one player only, but that player may link it again.
    PlayerAccount* other = type == int(LinkageType::Password) ? nullptr : FindLinked(server, type, token);
    if (other && other != &player) throw Refusal{"13005", "the token is linked to another player"};
    // Replaces an earlier link of the same type.
    player.links[type] = Sealed(player, token);
}

// Gives the linked account to this device. If the player has device token D1 and the linked
// account has D2, the linked account ends up with D1 and the player's account with a new random
// token. D2 then leads to neither of them, and the next session opened with D1 belongs to the
// linked account.
void TakeOver(PlayerAccount& player, PlayerAccount& linked, const std::string& deviceToken) {
    if (&linked == &player) throw Refusal{"13005", "the account is on this device already"};
    if (!SameSecret(player.deviceToken, deviceToken))
        throw Refusal{"13002", "the token belongs to another device"};
    linked.deviceToken = deviceToken;
    player.deviceToken = ToHex(RandomBytes(32));
    // Both session tokens change too, so that sessions opened before the move don't continue on
    // either account.
    for (PlayerAccount* account : {&player, &linked})
        account->sessionToken = ToHex(RandomBytes(32));
}

const RequestHandlers accountServiceHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestAccountDeleteReservationData, ResponseAccountDeleteReservationData>(
        "/user/delete/reservation", [](PlayerAccount& player, auto&, auto& reply) {
            // The last minute of the 30th day after the request, in Japan. The client shows this date.
            const DateTime today = solvane::JapanTime(reply.timestamp).Date();
            // A request on 1 June counts 31 days from the start of that day, to 2 July 0:00. One
            // minute less (60000 ms) is 1 July 23:59.
            player.accountDeleteDate = solvane::FromJapanTime(today.AddDays(deletionDays + 1)) - 60000;
        });
    server.AddPlayerHandler<RequestAccountDeleteReservationCanselData,
                            ResponseAccountDeleteReservationCanselData>(
        "/user/delete/cancel", [](PlayerAccount& player, auto& request, auto&) {
            if (!SameSecret(player.deviceToken, request.deviceToken))
                throw Refusal{"1002", "the token belongs to another device"};
            // 0 means that no deletion is planned.
            player.accountDeleteDate = 0;
        });
    server.AddPlayerHandler<RequestDataLinkCheckData, ResponseDataLinkCheckData>(
        "/user/dataLinkage/check", [&server](auto&, auto& request, auto& reply) {
            const PlayerAccount& linked = LinkedAccount(server, request);
            reply.playerId = linked.playerId;
            reply.playerName = linked.info.userData.userName;
            reply.token = request.token;
        });
    server.AddPlayerHandler<RequestDataLinkExecutionData, ResponseDataLinkExecutionData>(
        "/user/dataLinkage", [&server](PlayerAccount& player, auto& request, auto&) {
            // Searches for the link again, so the result doesn't depend on an earlier check.
            // Nothing is changed if the search or a test in TakeOver refuses.
            TakeOver(player, LinkedAccount(server, request), request.deviceToken);
        });
    server.AddPlayerHandler<RequestDataLinkRescissionData, ResponseDataLinkRescissionData>(
        "/user/dataLinkage/rescission",
        [](PlayerAccount& player, auto&, auto&) { std::erase_if(player.links, IsPlatform); });
    server.AddPlayerHandler<RequestDataLinkSettingsData, ResponseDataLinkSettingsData>(
        "/user/dataLinkage/setting", [&server](PlayerAccount& player, auto& request, auto&) {
            Link(server, player, request.linkageType, request.token);
        });
    server.AddPlayerHandler<RequestDataLinkStatusCheckData, ResponseDataLinkStatusCheckData>(
        "/user/dataLinkage/checkStatus", [](PlayerAccount& player, auto&, auto& reply) {
            // A password alone doesn't count as a link here.
            reply.dataLink = std::ranges::any_of(player.links, IsPlatform);
        });
});

}
}
