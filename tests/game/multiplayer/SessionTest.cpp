/*
 * Runs two complete games in one process, a host and a guest, and follows the guest through a
 * failed join, a successful join and a communication error that leads back to the lobby.
 * MultiManager::instance() belongs to the engine that is current, so MakeCurrent must come before
 * each change of player. From the moment the guest joins, both engines have to run together,
 * because each waits for messages from the other.
 */
#include "game/core/SceneManager.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/EngineGroup.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("a player returns to the co-op lobby after a communication error") {
    using Result = MultiManager::ResultType;
    Game host, guest;
    EngineGroup both{host.engine, guest.engine};
    std::vector<Result> results;
    const auto report = [&](Result result) { results.push_back(result); };

    NewPlayer(guest);
    guest.server.api.InjectFault({.path = "/coop/getPhotonAuthkey", .code = "1002"});
    MultiManager::instance()->JoinSession("lobby", "nowhere", report);
    // The failed join opens a message, and the test closes it before it expects the result.
    guest.fingers.Click(*guest.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(guest.Until([&] { return results.size() == 1; }));
    guest.StepFrames(1);

    host.engine.MakeCurrent();
    NewPlayer(host);
    MultiManager::instance()->CreateSession("lobby", {}, 2, report);
    REQUIRE(host.Until([&] { return results.size() == 2; }));
    // The name is copied while the host is current. After the switch, the same call would ask the
    // guest's manager.
    const std::string name = MultiManager::instance()->GetSessionInfo()->name;
    guest.engine.MakeCurrent();
    MultiManager::instance()->JoinSession("lobby", name, report);
    REQUIRE(both.Until(guest.engine, [] { return bool(MultiManager::instance()->GetRoom()); }));
    both.StepFrames(2);
    // The order is the guest's failed join, the host's new session and the guest's second join.
    CHECK(results == std::vector{Result::ErrorConnect, Result::Success, Result::Success});

    guest.engine.MakeCurrent();
    NetworkUtility::OpenErrorPopup(true, "Menu", "COMMUNICATION_ERROR", "Menu", "CLOSE");
    // The player may still be attacking when the message appears. These presses don't close the message.
    for (int press = 0; press < 30; ++press) {
        PressKey(guest, "<Keyboard>/enter");
        guest.StepFrames(6);
    }
    const auto* message = Game::Find<CommonWindow>();
    REQUIRE(message);
    CHECK(message->IsOpening());
    guest.fingers.Click(*guest.WaitForWindow<CommonWindow>()._button1);
    const auto isInLobby = [] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::MULTI_COOP;
    };
    CHECK(both.Until(guest.engine, isInLobby));
    CHECK_FALSE(MultiManager::instance()->GetRoom());
    host.engine.MakeCurrent();
    // The host's room must notice that the guest has left, and keep only the host.
    CHECK(both.Until(host.engine,
                     [] { return MultiManager::instance()->GetRoom()->players_token->size() == 1; }));
}
