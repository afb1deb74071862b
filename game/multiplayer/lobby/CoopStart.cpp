/*
 * Takes a player from the team page into a co-op battle. The host registers the team with the game
 * server and shares the returned key through the room. From there on, host and guests follow the
 * same path: wait for the key, fetch the party with it, start the quest, and fill the room and the
 * global game data before the scene changes. The room can vanish during a wait, so it is checked
 * again before its next use.
 */
#include "game/multiplayer/lobby/CoopStart.h"

#include "engine/async/Async.h"
#include "engine/core/Ranges.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

using namespace ClientAPI;

struct CoopTestSettings {
    // User ids that fill a developer's team in place of other players.
    std::vector<std::string> testUsers;
    FIELDS(CoopTestSettings, testUsers)
};

// Sends a request without which the battle can't start. If the server refuses it, leaves the session at once,
// so that the other players don't wait until this player has closed the message. Returns null in this case.
template <class Api, class... Parts> static Task<std::shared_ptr<const Api>> FetchOrLeave(Parts... parts) {
    const auto api = std::make_shared<Api>();
    api->SetRequestParam(std::move(parts)...);
    api->refused.Add(MultiManager::instance().Get(), &MultiManager::EndSession);
    const bool is_answered = bool(co_await ClientAPIManager::instance()->SendRequest(api));
    co_return is_answered ? api : nullptr;
}

static bool IsGone(const Ref<MultiRoom>& room) { return NetworkUtility::IsNotAlive(room); }

Task<std::string> CreateCoopKey(int quest_id,
                                std::vector<NetworkPlayerObject::NetworkCharacterParameter> members) {
    CoopPartyData party;
    // The order of the members decides their places: the first one becomes `hostUser`. Places
    // without a member keep their default user id.
    CoopMemberData* const places[] = {&party.hostUser, &party.tgt1User, &party.tgt2User};
    std::vector<std::string> users;
    for (const auto& member : members)
        users.push_back(member.user_id);
    if (GameDataAccessor::instance()->temp->debug_parameter.open_multiplay_dummy)
        for (const std::string& user : LoadSettings<CoopTestSettings>("multiplay").testUsers) {
            // Stop when all three places are taken. For example, one member and the test users X,
            // Y and Z give a team of the member, X and Y.
            if (users.size() >= std::size(places)) break;
            log::Warning("デバッグユーザーの追加:{}", user);
            users.push_back(user);
        }
    for (size_t i = 0; i < std::min(std::size(places), users.size()); ++i)
        places[i]->userId = users[i];
    const auto registered = co_await FetchOrLeave<MultiCoopCreateCoopKeyApi>(quest_id, party);
    co_return registered ? registered->response()->coopKey : "";
}

// Registers the team with the game server, and sends all members the key with which they enter the battle.
// Returns false if the server refuses.
static Task<bool> RegisterParty(Ref<MultiRoom> room, int quest_id) {
    const std::string key = co_await CreateCoopKey(quest_id, room->Members());
    // If the room has closed during the request, the key isn't sent, but the result is still true:
    // the server didn't refuse. The wait in StartCoopBattle then reports Dissolved.
    if (!key.empty() && !IsGone(room)) room->RpcSetCoopKey(key);
    co_return !key.empty();
}

void GoIntoBattle(int quest_id, int player_max, bool GameParameters::* generation) {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    // MultiCoopScene reads `multiplay2` when its last page has ended and when it is removed. If
    // the flag is set, it neither loads the Home scene nor ends the session, so set the flag
    // before the scene changes.
    game.*generation = true;
    game.valid = game.continued.valid = false;
    game.quest_id = quest_id;
    game.multiplay_player_max = player_max;
    data->system->current_quest = {{quest_id, int(QuestTypes::Multi), 1, 0}};
    const auto master = MasterDataAccessor::instance();
    const auto quest = master->GetMultiCoopQuestMasterData(quest_id);
    data->temp->map_start_parameter.field_id = game.continued.field_id = quest->questStartFieldId;
    if (const auto step = master->GetQuestStepMaster(quest_id, 1))
        data->temp->map_start_parameter.start_index = step->startId;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

Task<CoopStart> StartCoopBattle(int quest_id, int player_max) {
    constexpr double patience = 30;
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (IsGone(room)) co_return CoopStart::Dissolved;
    if (room->HasStateAuthority() && !co_await RegisterParty(room, quest_id)) co_return CoopStart::Refused;
    // On the host, the 30 seconds begin after the registration. A key that has arrived counts even
    // if the time is over, as the check after the wait looks at the key and not at the clock.
    const double latest = Time::UnscaledNow() + patience;
    co_await Until([=] { return IsGone(room) || !room->CoopKey.empty() || Time::UnscaledNow() > latest; });
    if (IsGone(room) || room->CoopKey.empty()) co_return CoopStart::Dissolved;

    // Copy both texts, as the room and the session may end during the requests below.
    const std::string key = room->CoopKey, session = MultiManager::instance()->GetSessionInfo()->name;
    const auto answer = co_await FetchOrLeave<MultiCoopGetCoopPartyApi>(key);
    if (!answer) co_return CoopStart::Refused;
    const ResponseCoopGetCoopParty& party = *answer->response();
    std::vector<MultiCoopNetworkCharacterData> members = {party.hostCharacter, party.tgt1Character,
                                                          party.tgt2Character};
    // The answer has three fixed places. In a team of two, the place with an empty user id must
    // not become a party member.
    std::erase_if(members, [](const auto& member) { return member.userId.empty(); });
    for (const auto& member : members) {
        log::Warning("ユーザー名[{}]", member.userName);
        log::Info("{}", ToJson(member));
    }
    const std::string& own = GameDataAccessor::instance()->system->user.user_id;
    // A player who isn't in the registered party can't join its battle. Report Dissolved here,
    // because CreateTeamMain shows a message only for this result; after Refused, it relies on the
    // player having been told.
    if (IsGone(room) || !Contains(members, own, &MultiCoopNetworkCharacterData::userId))
        co_return CoopStart::Dissolved;
    const auto start = co_await FetchOrLeave<MultiCoopQuestStartApi>(quest_id, key, session);
    if (!start) co_return CoopStart::Refused;
    // The room may have closed during the request.
    if (IsGone(room)) co_return CoopStart::Dissolved;
    // Nothing is awaited after the last check of the room. Fill the room before GoIntoBattle
    // requests the scene change.
    room->ConvertMultiCoopNetworkCharacterDataToParty(members);
    room->wave_list = start->response()->waveList;
    GoIntoBattle(quest_id, player_max, &GameParameters::multiplay2);
    co_return CoopStart::Begun;
}

}
