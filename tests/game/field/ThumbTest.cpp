/*
 * Checks what the on-screen sticks do with a finger that goes down around a time when the HUD
 * can't use it: loading, a special, a change of characters or an open window. The tests hold
 * pointers with `Input::SetPointer`, let frames pass and read the HUD's horizontal axes or the
 * player's position. After the first three, the held finger must work once the HUD is back, but a
 * finger put down on a window must stay without effect.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/SceneManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/Joystick.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "tests/support/Arena.h"
#include "tests/support/FreeField.h"
#include "tests/support/Player.h"

using namespace engine;
using namespace solvane;

namespace {

// A place for the left thumb, where the HUD has no buttons.
glm::vec2 ThumbPlace() { return glm::vec2(GraphicsDevice::Size()) * glm::vec2(0.15f, 0.7f); }

constexpr glm::vec2 aside = {100, 0};

}

TEST_CASE("a thumb that goes down before or while a field loads moves the character once the HUD appears") {
    for (const bool is_loading : {false, true}) {
        CAPTURE(is_loading);
        FreeField game;
        // Becomes null when the old HUD is destroyed, which `leave` waits for. The button's
        // position is read now because in the loading case this HUD is gone before the fingers go
        // down.
        const Ref<PlayerUI> before = PlayerUI::instance();
        const glm::vec2 attack = Fingers::MiddleOf(before->buttons->attack_button->object());
        const auto leave = [&] {
            SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
            REQUIRE(game.Until([&] { return !before; }));
            game.StepFrames(10);
        };
        if (is_loading) leave();
        Input::SetPointer({1, ThumbPlace(), true});
        Input::SetPointer({2, attack, true});
        game.StepFrames(2);
        // The left thumb pushes the stick already.
        Input::SetPointer({1, ThumbPlace() + aside, true});
        game.StepFrames(2);
        if (!is_loading) leave();
        REQUIRE(game.Until([] { return bool(PlayerUI::instance()); }));
        std::vector<ButtonActionMapping> pushed;
        // Installed as soon as the new HUD exists and before the field is ready, so that an action
        // caused by the held attack finger isn't missed.
        PlayerUI::instance()->push_action = [&](ButtonActionMapping action) { pushed.push_back(action); };
        WaitForField(game);
        const glm::vec3 from = PlayersPlace();
        game.StepFrames(60);
        CHECK(glm::distance(PlayersPlace(), from) > 1);
        Input::SetPointer({1, ThumbPlace() + aside, false});
        // Buttons need a new press.
        Input::SetPointer({2, attack, false});
        game.StepFrames(2);
        CHECK(pushed.empty());
        CHECK(PlayerUI::instance()->move_horizontal == 0);
    }
}

TEST_CASE("a thumb that goes down during a special moves the character afterwards") {
    Arena arena;
    auto& hero = arena.AddMember(1001, {0, 0, 0});
    hero.GetBattleParameter()->special_gauge = 100;
    // Without the right to attack, the enemy can't disturb the hero during the test.
    arena.AddEnemies({501}, {0, 0, 4}).front()->DelAuthority(BattleController::AttackAuthority);
    arena.Start();
    const PlayerUI& hud = *PlayerUI::instance();
    const auto wait_for_hud = [&](bool is_shown) {
        for (int frame = 0; frame < 600 && hud.IsCanvasEnabled() != is_shown; ++frame)
            arena.Play();
        REQUIRE(hud.IsCanvasEnabled() == is_shown);
    };
    arena.Press(ButtonActionMapping::Special);
    wait_for_hud(false);
    Input::SetPointer({1, ThumbPlace(), true});
    arena.Play();
    // The thumb also moves while the HUD is hidden, so the stick must respond to a push that was
    // complete before the HUD returned.
    Input::SetPointer({1, ThumbPlace() + aside, true});
    wait_for_hud(true);
    arena.Play();
    CHECK(hud.move_horizontal > 0.5f);
}

TEST_CASE("a thumb that goes down while the characters change places turns the camera afterwards") {
    FreeField game;
    PlayerUI& hud = *PlayerUI::instance();
    const glm::vec2 place = glm::vec2(GraphicsDevice::Size()) * glm::vec2(0.6f, 0.4f);
    hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
    game.StepFrames(5);
    REQUIRE_FALSE(hud.joystick_camera->Enabled());
    Input::SetPointer({1, place, true});
    REQUIRE(game.Until([&] { return hud.joystick_camera->Enabled(); }));
    game.StepFrames(5);
    CHECK(hud.camera_horizontal == 0);
    // The finger moves in four steps of 20 and ends 80 to the right. Only movement turns the
    // camera, as the check above with a resting finger shows.
    for (int step = 1; step < 5; ++step) {
        Input::SetPointer({1, place + aside * (float(step) / 5), true});
        game.StepFrames(1);
    }
    CHECK(hud.camera_horizontal > 0);
}

TEST_CASE("a finger on a window doesn't move the character after the window has closed") {
    FreeField game;
    PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::Hume);
    auto& window = game.WaitForWindow<CommonWindow>();
    // The window's frame, beside its text and buttons.
    const glm::vec2 frame = glm::vec2(GraphicsDevice::Size()) * glm::vec2(0.15f, 0.6f);
    Input::SetPointer({1, frame, true});
    game.StepFrames(5);
    game.fingers.Click(*window._button1);
    WaitForField(game);
    // The finger isn't lifted after the window closes. It drags from 0 to 90 in steps of 10, and
    // the stick must stay at 0 after each step.
    for (int step = 0; step < 10; ++step) {
        Input::SetPointer({1, frame + aside * (float(step) / 10), true});
        game.StepFrames(2);
        CHECK(PlayerUI::instance()->move_horizontal == 0);
    }
}
