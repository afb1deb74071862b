/*
 * Runs several games side by side and connects them through one room. Indexing a `Coop` switches
 * the current game, which the singletons and scene searches then refer to, so code here indexes
 * again after anything that steps. The constructor brings the players into the room, `AddMembers`
 * then gives each game all characters, and the stepping methods advance the games in turn.
 */
#include "tests/support/Coop.h"

#include "game/data/SystemParameters.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/MultiplayPlayerController.h"

using namespace engine;
using namespace solvane;

static std::string IdOf(size_t player) { return fmt::format("player{}", player); }

static Task<MultiManager::Credentials> Anybody() { co_return AuthenticationValues(); }

MultiManager& AddSessions(Scene& scene, std::string user_id) {
    GameDataAccessor::instance()->system->user.user_id = std::move(user_id);
    auto& sessions = scene.Add("Sessions").Add<MultiManager>();
    sessions.network_runner_prefub = AuthoredTemplate::Find("Multiplay/Runner");
    sessions.authenticate = &Anybody;
    return sessions;
}

// The arena is constructed before `sessions`, as a base class comes before members. The scene
// "Field" must be open by then.
Coop::Player::Player(std::string user_id)
    : sessions(AddSessions(*Scene::FindOpen("Field"), std::move(user_id))) {
    UseMasterContent({"MultiCoopEnemyGroupMaster", "OccurrencesEnemyPointMaster"});
    GameDataAccessor::instance()->game->multiplay2 = true;
    Step();
}

PlayerController& Coop::Player::AddPlayer(int style_id, glm::vec3 position, std::string user_id) {
    const auto parameter = JoinParty(style_id);
    parameter->user_id = std::move(user_id);
    return Lead(AddCharacter(style_id, position).SetController<MultiplayPlayerController>(), parameter,
                false);
}

Coop::Coop(int count) {
    std::string session;
    for (int i = 0; i < count; ++i) {
        Player& player = *players.emplace_back(std::make_unique<Player>(IdOf(size_t(i))));
        if (i == 0)
            player.sessions.CreateSession("lobby", {}, count, {});
        else
            player.sessions.JoinSession("lobby", session, {});
        // A player counts as present when the host's room lists them and their own game has a room
        // too. The host passes this first, so the session's name is known before player 1 joins by
        // it.
        const auto isThere = [&] {
            return (*this)[0].sessions.GetRoom() && (*this)[0].Room().GetMultiPlayer(IdOf(size_t(i))) &&
                   (*this)[size_t(i)].sessions.GetRoom();
        };
        if (!Until(isThere)) throw Error("player {} did not get into the room", i);
        session = (*this)[0].sessions.GetSessionInfo()->name;
    }
    // Wait until every game knows all players.
    Play(0.1);
}

Coop::Player& Coop::operator[](size_t index) {
    Player& player = *players.at(index);
    player.engine.MakeCurrent();
    return player;
}

void Coop::AddMembers() {
    constexpr int styles[] = {1001, 2001, 3001};
    for (size_t i = 0; i < players.size(); ++i) {
        // Add the game's own player first, because the member that is added first leads the party.
        for (size_t turn = 0; turn < players.size(); ++turn) {
            // With three players, game 1 adds players 1, 2 and 0. Style and position depend on
            // `j`, not on the turn, so player 2 stands at x = 3 in every game.
            const size_t j = (i + turn) % players.size();
            players[i]->members[j] = &(*this)[i].AddPlayer(styles[j], {float(j) * 1.5f, 0, 0}, IdOf(j));
        }
        for (const auto& [j, member] : players[i]->members) {
            const auto made = (*this)[i].Room().CreateNetworkPawn(IdOf(j));
            if (!Until([&] { return made.IsDone(); })) throw Error("{} has no pawn", IdOf(j));
            // `Until` has stepped all games and left another one current, so this game is selected
            // again before its pawn is used.
            Player& game = (*this)[i];
            made.Result()->SetNetworkParameter(i == j, member);
            if (i == 0) game.Room().GetMultiPlayer(IdOf(j))->network_pawn = made.Result();
        }
    }
}

// Leaves the last player's game current.
void Coop::Step() {
    for (size_t i = 0; i < players.size(); ++i)
        (*this)[i].Step();
}

void Coop::Play(double seconds) {
    for (int frames = int(seconds * 60); frames > 0; --frames)
        Step();
}

// The condition is tested before the first step and after the last one. With 20 seconds that is up
// to 1200 steps.
bool Coop::Until(FunctionRef<bool()> condition, double seconds) {
    for (int frames = int(seconds * 60); !condition(); --frames) {
        if (frames <= 0) return false;
        Step();
    }
    return true;
}
