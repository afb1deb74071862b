#include "tests/support/Coop.h"

#include "game/data/GameDataAccessor.h"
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
