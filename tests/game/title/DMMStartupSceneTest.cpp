/*
 * Both tests request the DMMStartup scene and run frames until a scene or a window shows the
 * outcome. If all services answer, TITLE2 must follow, with the ids of the portal still in the
 * system data. If one service fails, a CommonWindow must open instead, and its button ends the
 * game.
 */
#include "engine/device/LocalDevice.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("the player is signed in to the PC games portal before the title screen opens") {
    Game game;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DMMStartup);
    auto met = [](SceneManager::Scene scene) {
        return [scene] {
            return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ == scene;
        };
    };
    REQUIRE(game.Until(met(SceneManager::Scene::DMMStartup)));
    REQUIRE(game.Until(met(SceneManager::Scene::TITLE2)));
    game.StepFrames(10);
    // Loading the save file, which doesn't contain the ids of the DMM portal, must not erase them.
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    CHECK_FALSE(system.dmm_game_id.empty());
    CHECK_FALSE(system.dmm_game_id_signature.empty());
}

TEST_CASE("if the sign-in to the PC games portal fails, the player can only end the game") {
    for (const char* step : {"dmm.login", "dmm.services", "store.start"}) {
        CAPTURE(step);
        Game game;
        // The failure has to be in place before the scene is requested, since the scene uses the
        // services as it starts.
        ServiceStubs::Set(step, Outcome::Fail);
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DMMStartup);
        auto& window = game.WaitForWindow<CommonWindow>();
        // The error alone must not end the game; that has to wait for the player's click.
        CHECK_FALSE(LocalDevice::QuitWanted());
        game.fingers.Click(*window._button2);
        CHECK(game.Until([] { return LocalDevice::QuitWanted(); }));
    }
}
