/*
 * Answers the calls with which a client starts. `/account/create` makes an account and returns its
 * tokens, and `/account/session` exchanges the device token for a new session token.
 * `/user/initData` then hands out the starting data once, and `/user/getInfo` sends the player's
 * whole state. Handlers added with AddPlayerHandler receive the player's account, while the others
 * work without one or find it themselves.
 */
#include "engine/files/Cipher.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/SystemAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// The flags of the tutorials that a new player goes through first.
constexpr int firstTutorial = 212001, lastTutorial = 212006;

// Gives a new player two characters, and the first items. The party has only one member at first, because the
// tutorials explain how to add members. A third character joins during the tutorials. A player who skips the
// tutorials gets all three characters here, and has them in the party.
void GiveStartingData(GameServer& server, PlayerAccount& player, bool skipsTutorials) {
    UserInfo::PartyData party{.name = "パーティー1"};
    std::set<int> characters;
    for (const StyleMasterData& style : server.Rows<StyleMasterData>("StyleMaster")) {
        int character = server.CharacterOfStyle(style.style_id);
        // Takes the first style of each character in the order of the master data. The limit is
        // tested before the insertion, so once the set is full, no further character gets in.
        // Styles without a character, and further styles of a character already in the set, are
        // passed over.
        if (character == 0 || characters.size() == (skipsTutorials ? 3 : 2) ||
            !characters.insert(character).second)
            continue;
        player.info.characterList.push_back({.characterId = character});
        player.Give(int(ItemType::Style), style.style_id, 1);
        // The first style always joins the party, later ones only if the tutorials are skipped.
        // The index is the party's size before the addition, so three members get 0, 1 and 2.
        if (party.detailList.empty() || skipsTutorials)
            party.detailList.push_back(
                {.partyIndex = int(party.detailList.size()), .styleId = style.style_id});
    }
    // The condition includes `skipsTutorials`, so the loop does nothing for players who go through
    // the tutorials. For the others it sets six flags, 212001 to 212006.
    for (int tutorial = firstTutorial; tutorial <= lastTutorial && skipsTutorials; ++tutorial)
        player.info.tutorialFlagList.push_back(tutorial);
    // The characters' own clothes, a jersey, glasses and hairstyles.
    for (const int costume : {1001, 1002, 2001, 2002, 3001, 4001, 9001, 9004, 9101, 9102, 9201, 9301, 9401})
        player.Give(int(ItemType::Costume), costume, 1);
    player.info.partyList.push_back(party);
    // Starts at 1 because the first party was added above. Names count from one more than the
    // number: `partyNum` 1 is called "パーティー2".
    for (int i = 1; i < GameDefine::PARTY_MAX; ++i)
        player.info.partyList.push_back({.partyNum = i, .name = fmt::format("パーティー{}", i + 1)});
    // One of each piece of the lowest rarity handed out here, 1.
    for (const EquipMasterData& piece : server.Rows<EquipMasterData>("EquipMaster"))
        if (piece.rarity == 1) player.Give(int(ItemType::Equip), piece.equipId, 1);
    player.info.stone.freeStone = 3000;
    player.info.currency = 10000;
}

const RequestHandlers accountHandlers([](GameServer& server) {
    server.api.AddHandler<ReqAccessServer, ResAccessServer>("/system/state", [](auto&, auto&, auto&) {});
    server.api.AddHandler<ReqMasterIndex, ResMasterIndex>(
        "/system/index", [&server](auto&, auto& reply, auto&) {
            reply.masterIndexName = server.Master().indexName;
            reply.masterIndexRawSize = server.Master().rawSize;
            reply.masterIndexDlSize = server.Master().downloadSize;
        });
    server.api.AddHandler<ReqCreateAccount, ResCreateAccount>(
        "/account/create", [&server](auto&, auto& reply, auto&) {
            server.accounts.Change([&] {
                PlayerAccount& player = server.accounts.Create();
                // The client needs the device token later, to open a session. The session token is
                // valid until the next session replaces it.
                reply.sessionToken = player.sessionToken;
                reply.userId = player.userId;
                reply.playerId = player.playerId;
                reply.deviceToken = player.deviceToken;
                reply.friendCode = player.info.userData.friendCode;
            });
        });
    server.api.AddHandler<ReqGenerateSession, ResGenerateSession>(
        "/account/session", [&server](auto& request, auto& reply, auto&) {
            PlayerAccount& player = server.accounts.GetByDevice(request.deviceToken);
            server.accounts.Change([&] {
                // Each session gets a new token of 32 random bytes, written as 64 hex digits. It
                // overwrites the previous one, so the account has one session token at a time.
                player.sessionToken = ToHex(RandomBytes(32));
                // A daily quest during which the game was closed must be started again.
                EndQuest(player, QuestTypes::Daily);
                ContinueStory(server, player);
            });
            reply.sessionToken = player.sessionToken;
            reply.userId = player.userId;
            reply.playerId = player.playerId;
            reply.accountDeleteDate = player.accountDeleteDate;
            reply.initType = player.initType;
        });
    server.AddPlayerHandler<ReqCreateUserData, ResCreateUserData>(
        "/user/initData", [&server](PlayerAccount& player, auto& request, auto&) {
            // A negative `initType` marks a player who has no starting data yet. A request with a
            // positive value skips the tutorials.
            if (player.initType < 0) GiveStartingData(server, player, request.initType > 0);
            // Never stores a negative value, even if the request has one: -1 becomes 0. Otherwise
            // a repeated request would give the starting data again.
            player.initType = std::max(request.initType, 0);
        });
    server.AddPlayerHandler<RequestTutorialEndData, ResponceTutorialEndData>(
        "/user/tutorial/finish", [](PlayerAccount& player, auto& request, auto&) {
            // Finished tutorials are recorded through Give, like items, with the tutorial's id as
            // the item's id.
            for (int id : request.finishIdList)
                player.Give(int(ItemType::TutorialFlag), id, 1);
        });
    server.AddPlayerHandler<RequestDMMInitilizeData, ResponseDMMInitilizeData>(
        "/dmm/initialize",
        [](PlayerAccount& player, auto&, auto& reply) { reply.deviceToken = player.deviceToken; });
    server.AddPlayerHandler<RequestUserInfoData, ResponceUserInfoData>(
        "/user/getInfo", [&server](PlayerAccount& player, auto&, auto& reply) {
            // Comes before the copy below, so that the reply already contains what the new day
            // changes.
            BeginDay(server, player, reply.timestamp);
            // The server has already filled in the code, time, request id and versions. Assigning
            // the player's info overwrites them, so they are saved here and put back afterwards.
            ApiResponseStructBase common = reply;
            reply = player.info;
            static_cast<ApiResponseStructBase&>(reply) = common;
        });
});

}
}
