/*
 * Runs several games in one process as the players of one co-op battle. The singletons used here
 * answer for the current engine, so the methods call `At` before they touch a player's state, and
 * again after `Step`, which changes the current game. `Meet` enters the quest on each game's own
 * server, brings the players into one session and gives all rooms the same waves. The `CoopQuest`
 * constructor then adds the characters, and `Begin` replaces the waves with a small fixed battle.
 * After that, tests wait with `Until`, defeat the boss and close the results.
 */
#include "tests/support/CoopQuest.h"

#include "engine/network/Transport.h"
#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/coop/MultiBattleUpdateEvent.h"
#include "game/battle/rules/coop/ReinforcementMCCreateEnemyComponent.h"
#include "game/core/SceneManager.h"
#include "game/field/main/PartyPawns.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"

using namespace engine;
using namespace solvane;
using namespace solvane::ClientAPI;

// Starts the quest on the game's own server. This server doesn't know the other players, so each player
// starts the quest as a host.
static MultiCoopNetworkCharacterData EnterQuest(Game& game, int quest_id,
                                                std::vector<MultiCoopWaveData>& waves) {
    // The account is found by the session token, because `Meet` later replaces the user id in the
    // player's data with its own.
    const std::string user = game.server.accounts.GetBySession(PlayerData().web.session_token).userId;
    const auto key =
        Call(game, NewRequest<MultiCoopCreateCoopKeyApi>(quest_id, CoopPartyData{.hostUser = {user}}));
    if (!key) throw Error("there is no team for the quest");
    const auto party = Call(game, NewRequest<MultiCoopGetCoopPartyApi>(key->coopKey));
    const auto start = Call(game, NewRequest<MultiCoopQuestStartApi>(quest_id, key->coopKey, "room"));
    if (!party || !start) throw Error("the quest did not begin");
    // Only the first call finds `waves` empty, so the list keeps the waves of game 0, and the
    // lists of the other servers are dropped.
    if (waves.empty()) waves = start->waveList;
    GameDataAccessor::instance()->game->quest_id = quest_id;
    GameDataAccessor::instance()->game->multiplay2 = true;
    return party->hostCharacter;
}

// Must run before the battle starts. Fails with an error if a server refuses the quest or a player
// doesn't reach the room in time.
std::vector<MultiCoopNetworkCharacterData> CoopGames::Meet(int quest_id) {
    std::vector<MultiCoopNetworkCharacterData> members;
    std::vector<MultiCoopWaveData> waves;
    for (size_t i = 0; i < games.size(); ++i) {
        members.push_back(EnterQuest(At(i), quest_id, waves));
        // Sets the same id in the player's own data and in the returned character. The servers
        // number their users independently, so these ids tell the players apart in the room.
        members.back().userId = PlayerData().user.user_id = fmt::format("player{}", i);
    }
    std::string session;
    // The players enter one after another, because a guest needs the session name that is read at
    // the end of the round before.
    for (size_t i = 0; i < games.size(); ++i) {
        At(i);
        if (i == 0)
            MultiManager::instance()->CreateSession("lobby", {}, int(games.size()), {});
        else
            MultiManager::instance()->JoinSession("lobby", session, {});
        // A player has arrived when his own game has a room and the host's room lists him.
        // `Room(0)` leaves the host's game current, so the session name below is read from the
        // host.
        const auto isThere = [&] {
            At(i);
            return MultiManager::instance()->GetRoom() && Room(0).GetMultiPlayer(members[i].userId);
        };
        if (!Until(isThere)) throw Error("player {} did not get into the room", i);
        session = MultiManager::instance()->GetSessionInfo()->name;
    }
    Step();
    // Each server has chosen enemies at random. Let all games use the enemies of the host's server.
    for (size_t i = 0; i < games.size(); ++i)
        Room(i).wave_list = waves;
    // Only the host starts the game, after all rooms have the same waves.
    At(0);
    MultiManager::instance()->GameStart();
    return members;
}

// Adds two points in field 2 to the tables: 201 at (0, 0, 5) and 202 at (-4, 0, 5). `Begin` puts
// its first wave at 201 and its second at 202.
static void UseCoopContent() {
    UseMasterContent({"MultiCoopQuestMaster", "MultiCoopEnemyGroupMaster", "MultiCoopEnemyPointMaster",
                      "MultiCoopRankIconMaster", "OccurrencesEnemyPointMaster", "ItemMaster",
                      "PlayerRankMaster"});
    SetMasterRows(
        "OccurrencesPointMaster",
        "occurrencesPointId,fieldId,xCoordinate,yCoordinate,zCoordinate\n201,2,0,0,5\n202,2,-4,0,5\n");
}

CoopQuest::CoopQuest(int players, const char* place, int quest_id) {
    for (int i = 0; i < players; ++i) {
        games.push_back(std::make_shared<FieldGame>());
        UseCoopContent();
        // Each game gets its own copy of the place, so `places[i]` belongs to `games[i]`.
        places.push_back(&AuthoredTemplate::Find(place)->Instantiate(*Scene::FindOpen("Field")));
    }
    Meet(quest_id);
    AddPlayers();
}

// The party is the same in all games: one character of each player.
void CoopQuest::AddPlayers() {
    std::vector<Task<Ref<PlayerController>>> parties;
    for (size_t i = 0; i < games.size(); ++i) {
        (*this)[i].objects.DeleteObject(ObjectGroup::Player);
        auto& party = GameDataAccessor::instance()->game->party;
        party.resize(games.size());
        // These ids must match the ones that `Meet` gives out, and their order is the same in all
        // games.
        for (size_t j = 0; j < party.size(); ++j)
            party[j]->user_id = fmt::format("player{}", j);
        // Begins the creation in all games before waiting for any of them, since the tasks finish
        // only while the games are stepped.
        parties.push_back(PartyPawns::CreatePartyCharaPawn(int(i), {0, 0, 0}, {1, 0, 0, 0}));
    }
    const auto areThere = [&] {
        return std::ranges::all_of(parties, [](const auto& party) { return party.IsDone(); });
    };
    if (!Until(areThere)) throw Error("the players have no characters");
}

// The cast is valid because the constructor fills `games` with `FieldGame` objects only.
FieldGame& CoopQuest::operator[](size_t index) { return static_cast<FieldGame&>(At(index)); }

Game& CoopGames::At(size_t index) {
    // `at` throws for a bad index before the unchecked access below.
    games.at(index)->engine.MakeCurrent();
    return *games[index];
}

// The player must already be in a room, since the pointer is dereferenced without a check. The
// player's game stays current.
MultiRoom& CoopGames::Room(size_t index) {
    At(index);
    return *MultiManager::instance()->GetRoom();
}

// Afterwards the last game that was stepped is the current one, not the one that was current
// before.
void CoopGames::Step() {
    for (size_t i = 0; i < games.size(); ++i)
        if (!skippedGames.contains(i)) StepGame(i);
}

bool CoopGames::Until(FunctionRef<bool()> condition, double seconds) {
    // One second is 60 steps. With the default of 20 seconds there are up to 1200 steps and 1201
    // tests of the condition, the first of them before any step.
    for (int frames = int(seconds * 60); !condition(); --frames) {
        if (frames <= 0) return false;
        Step();
    }
    return true;
}

void CoopQuest::Begin(uint8_t second_wave, int second_group) {
    for (size_t i = 0; i < games.size(); ++i) {
        // Each entry is a wave number with its pairs of point and enemy group. By default that is
        // group 50003 at point 201, then group 50002 at point 202.
        Room(i).wave_list = {{1, {{201, 50003}}}, {second_wave, {{202, second_group}}}};
        (*this)[i].events.CreateEvent<Battle::MultiBattleUpdateEvent>(EventData("MultiBattleUpdateEvent"));
        if (const auto waves = places[i]->Get<Battle::BattleContext::ReinforcementMCCreateEnemyComponent>())
            waves->default_add_enemy_time = 1;
        // Doesn't wait for the task, so the battle begins in all games before any of them is
        // stepped again.
        places[i]->GetRequired<BattleContextComponent>().StartBattle({}).Forget();
    }
}

// Looks in the game that is current, so call `At` first.
Ref<BattleController> CoopGames::Boss() {
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(ObjectGroup::Enemy))
        if (enemy->GetEnemyType() == EnemyController::EnemyType::Boss) return enemy;
    throw Error("the co-op quest has no boss");
}

void CoopGames::BeatBoss() {
    At(0);
    const auto boss = Boss();
    // Leaves the boss a single gauge, so that one blow is enough.
    boss->GetBattleParameter()->current_hp_gauge = 1;
    boss->ReceiveCurrentHPCalculation(1000000, 0);
}

void CoopGames::CloseResult(size_t index) {
    MultiQuestResultPopup* popup = nullptr;
    const auto isOpen = [&] {
        At(index);
        popup = Game::Find<MultiQuestResultPopup>();
        return popup && !popup->IsOpening() && CustomButton::InputEnabled();
    };
    if (!Until(isOpen)) throw Error("player {} sees no result", index);
    // The skip button may be missing from view, and then the result is simply awaited. In both
    // cases the close button ends it.
    if (popup->_skipButton->IsActive()) At(index).fingers.Click(*popup->_skipButton);
    const auto isRead = [&] {
        At(index);
        return popup->_closeButton->IsActive() && CustomButton::InputEnabled();
    };
    if (!Until(isRead)) throw Error("the result can't be closed");
    At(index).fingers.Click(*popup->_closeButton);
}

void CoopGames::Disturb(size_t index, const RemoteCallBase& call, int times) {
    // The number that marks a network message as a remote call.
    constexpr uint32_t kind = 7;
    // Reads the ids now and copies them into the filter, which goes on working after `call` may be
    // gone.
    const auto object = uint32_t(call.owner().networkedObject().Id());
    const auto number = uint32_t(call.Number());
    At(index);
    Transport::SetFilter([=](Transport::Event event) {
        const auto& words = event.words;
        // The length is tested first, because shorter messages have no fourth word. A match is
        // returned `times` times, so 2 doubles it and 0 gives an empty list. Other messages pass
        // once.
        const bool isIt = words.size() > 3 && words[0] == kind && words[1] == object && words[3] == number;
        return std::vector(size_t(isIt ? times : 1), event);
    });
}

bool CoopGames::IsInLobby(size_t index) {
    At(index);
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
           SceneManager::Scene::MULTI_COOP;
}
