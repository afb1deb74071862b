/*
 * Steers the player by holding movement keys, chosen anew every two frames from the player's place
 * and the camera's direction. `WaitForField` must come first, because the other functions use the
 * interface and its camera without checking that they exist.
 */
#include "tests/support/FieldWalk.h"

#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

using namespace engine;
using namespace solvane;

glm::vec3 PlayersPlace() { return PlayerUI::instance()->GetPlayerTransform()->transform.Position(); }

void WaitForField(Game& game) {
    const auto is_there = [] {
        const auto hud = PlayerUI::instance();
        return hud && hud->visibility->IsWaiting() && !hud->visibility->is_dont_fade_ui;
    };
    if (!game.Until(is_there)) throw Error("the field did not load");
    game.StepFrames(10);
}

void RunTo(Game& game, std::optional<glm::vec3> place) {
    const Transform& eye = PlayerUI::instance()->camera_controller->main_camera->transform();
    glm::vec3 way = place ? *place - PlayersPlace() : glm::vec3(0);
    way.y = 0;
    // Within 1.5 units the player counts as arrived. This also keeps a zero vector away from
    // `normalize`.
    way = glm::length(way) > 1.5f ? glm::normalize(way) : glm::vec3(0);
    // The directions of the movement keys are relative to the camera.
    const float ahead = glm::dot(way, glm::normalize(eye.Forward() * glm::vec3(1, 0, 1)));
    const float aside = glm::dot(way, eye.Right());
    // `way` has length 1, so a key is pressed if the direction is more than about 20 degrees off
    // the other axis. At 30 degrees to the right, the parts are 0.87 and 0.5, which holds W and D
    // together.
    for (auto [key, part] : {std::pair("<Keyboard>/w", ahead),
                             {"<Keyboard>/s", -ahead},
                             {"<Keyboard>/d", aside},
                             {"<Keyboard>/a", -aside}})
        Input::Set(key, part > 0.35f ? 1 : 0);
    // The keys stay down after the return, until another call changes them.
    game.StepFrames(2);
}

void RunUntil(Game& game, FunctionRef<std::optional<glm::vec3>()> goal, FunctionRef<bool()> is_there) {
    // `goal` is asked again before each move, so it may follow a moving target or be empty for a
    // while.
    const bool has_come = game.Until([&] {
        RunTo(game, goal());
        return is_there();
    });
    // Release the keys before a possible throw, or the player would run on.
    RunTo(game, {});
    if (!has_come) throw Error("the player is stuck at {}, {}", PlayersPlace().x, PlayersPlace().z);
}
