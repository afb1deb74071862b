/*
 * Opens the town's field with a clean start state, waits until it is ready and takes pictures from
 * fixed places. Spectator moves the player and a separate camera together for each view. The start
 * state has to be written before the scene is shown, and the display over the field is switched
 * off so that it does not cover the pictures.
 */
#include "engine/render/Camera.h"
#include "game/battle/control/PlayerController.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Whoever walks through the free field sees this at his height.
struct Spectator {
    // Spectator owns neither the gallery nor the camera; both must outlive it.
    Gallery& gallery;
    Camera& eye;

    // The player always stands on the ground, even when the eye is high up: "above" starts from
    // height 30, so the eye is at 31.5 and the player at 0.
    void Look(const std::string& name, glm::vec3 from, glm::vec3 at) {
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos({from.x, 0, from.z});
        eye.transform().SetPosition(from + glm::vec3(0, 1.5f, 0));
        eye.transform().LookAt(at + glm::vec3(0, 1.1f, 0));
        gallery.game.Frames(2);
        gallery.Take(name);
    }
};

const Exhibit town("town", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "MainStoryQuestMaster", "DailyQuestMaster",
                      "BackgroundNpcGroupMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    const auto data = GameDataAccessor::instance();
    // Leftovers of a saved or continued game are cleared, so that the start comes from the map
    // parameter set below.
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 0;
    data->system->current_quest.clear();
    data->temp->map_start_parameter = {};
    data->temp->map_start_parameter.field_id = 1;
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    hud->SetCanvasEnabled(false);
    game.Frames(1200);
    auto& eye = Scene::FindOpen("Assets/Scenes/Main")->Add("Eye").Add<Camera>();
    eye.depth = 1;
    eye.postProcessing = true;
    Spectator spectator{gallery, eye};
    spectator.Look("street", {0, 0, -6}, {0, 0, 10});
    spectator.Look("windows", {-1.5f, 0, 5.5f}, {-5, 0, 8.5f});
    spectator.Look("talkers", {1.5f, 0, 2.5f}, {4.9f, 0, 0.9f});
    spectator.Look("back", {0.5f, 0, 20}, {0, 0, 0});
    spectator.Look("square", {0, 0, 27}, {-12, 0, 30});
    spectator.Look("bench", {-10, 0, 32}, {-13.5f, 0, 31});
    spectator.Look("above", {0, 30, -10}, {0, 0, 12});
});

}
