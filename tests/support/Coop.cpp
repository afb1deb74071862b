#include "tests/support/Coop.h"

#include "game/data/SystemParameters.h"

using namespace engine;
using namespace solvane;

static Task<MultiManager::Credentials> Anybody() { co_return AuthenticationValues(); }

MultiManager& AddSessions(Scene& scene, std::string user_id) {
    GameDataAccessor::instance()->system->user.user_id = std::move(user_id);
    auto& sessions = scene.Add("Sessions").Add<MultiManager>();
    sessions.network_runner_prefub = AuthoredTemplate::Find("Multiplay/Runner");
    sessions.authenticate = &Anybody;
    return sessions;
}

Coop::Player::Player(std::string user_id)
    : sessions(AddSessions(*Scene::FindOpen("Field"), std::move(user_id))) {
    UseMasterContent({"MultiCoopEnemyGroupMaster"});
    Step();
}

Coop::Coop(int count) {
    std::string session;
    for (int i = 0; i < count; ++i) {
        Player& player = *players.emplace_back(std::make_unique<Player>(fmt::format("player{}", i)));
        if (i == 0)
            player.sessions.CreateSession("lobby", {}, count, {});
        else
            player.sessions.JoinSession("lobby", session, {});
        const auto isThere = [&] {
            return (*this)[0].sessions.GetRoom() &&
                   (*this)[0].Room().GetMultiPlayer(fmt::format("player{}", i)) &&
                   (*this)[size_t(i)].sessions.GetRoom();
        };
        if (!Until(isThere)) throw Error("player {} did not get into the room", i);
        session = (*this)[0].sessions.GetSessionInfo()->name;
    }
}

Coop::Player& Coop::operator[](size_t index) {
    Player& player = *players.at(index);
    player.engine.MakeCurrent();
    return player;
}

void Coop::Step() {
    for (size_t i = 0; i < players.size(); ++i)
        (*this)[i].Step();
}

void Coop::Play(double seconds) {
    for (int frames = int(seconds * 60); frames > 0; --frames)
        Step();
}

bool Coop::Until(FunctionRef<bool()> condition, double seconds) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (!condition()) {
        if (Clock::now() > end) return false;
        Step();
    }
    return true;
}
