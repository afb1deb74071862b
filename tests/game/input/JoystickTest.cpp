/*
 * Tests the on-screen sticks by moving simulated fingers over a stick's area, stepping the engine
 * and comparing what the stick's callbacks reported. `Stick` builds the scene and records the
 * reports in `told` and `flicked`. The cases cover direction and dead zone, which of several
 * fingers owns the stick, equal camera turns at different frame rates, and telling a flick from a
 * movement. The order of touches and steps is part of what is tested.
 */
#include "game/input/Joystick.h"
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"

using namespace solvane;

namespace {

// Fixture with one stick of type `Kind`, whose area fills the screen. The callbacks capture
// `this`, so a copied fixture would still report to the old one; tests that pass it on hold it in
// a unique_ptr.
template <class Kind = FloatingJoystick> struct Stick {
    Engine engine;
    Fingers fingers{engine};
    FloatingJoystick* stick = nullptr;
    // 9 lies outside the -1 to 1 that the tests expect from a stick, so a missing report can't
    // pass for a report of zero.
    glm::vec2 told = {9, 9}, flicked = {0, 0};

    Stick() {
        Scene::Open("stick", [&](Scene& scene) {
            auto& screen = ui::Screen(scene, "Screen");
            auto& area = ui::Fill(screen, "Area", Color(1)).object();
            stick = &area.Add<Kind>();
            auto& back = ui::Picture(area, "Back", {200, 200});
            // The picture lies over the area, so it must let touches through to the stick's area
            // behind it.
            back.hittable = false;
            stick->background = Rect::Of(back.object());
            stick->handle = Rect::Of(ui::Picture(back, "Handle", {50, 50}).object());
            stick->flick = &area.Add<Flick>();
        });
        stick->HorizontalAction = [this](float x) { told.x = x; };
        stick->VerticalAction = [this](float y) { told.y = y; };
        stick->FlickAction = [this](glm::vec2 to) { flicked = to; };
        engine.Step();
    }
    // The stick's radius in pixels.
    float Radius() const {
        // 100 is half of the background's width of 200. The third component 0 drops the
        // translation, so only the scale applies.
        Rect& back = *stick->background;
        return (back.ToScreen() * glm::vec3(100, 0, 0)).x;
    }
};

}

TEST_CASE("the stick appears where the finger goes down, and reports the finger's direction") {
    Stick test;
    glm::vec2 down(300, 400);
    float radius = test.Radius();
    test.fingers.Press(down);
    CHECK(glm::length(test.told) < 0.01f);
    CHECK(glm::distance(Fingers::MiddleOf(test.stick->background->object()), down) < 0.5f);
    // Three radii away, the direction is cut to length 1 and the handle stops at 100, the edge of
    // the background, which is 200 wide.
    test.fingers.Press(down + glm::vec2(radius * 3, 0));
    CHECK(glm::distance(test.told, {1, 0}) < 0.01f);
    CHECK(glm::distance(test.stick->handle->position, {100, 0}) < 1);
    test.fingers.Press(down + glm::vec2(0, -radius / 2));
    CHECK(glm::distance(test.told, {0, 0.5f}) < 0.01f);
    test.stick->deadZone = 0.6f;
    // A deflection of about 0.5 is below the dead zone of 0.6 and must give exactly zero. The
    // extra pixel makes this a new position.
    test.fingers.Press(down + glm::vec2(1, -radius / 2));
    CHECK(test.told == glm::vec2(0));
    test.stick->deadZone = 0;
    test.stick->snapX = true;
    test.fingers.Press(down + glm::vec2(0.3f, -0.95f) * radius);
    CHECK(test.told.x == 0);
    test.fingers.Press(down + glm::vec2(0.7f, -0.7f) * radius);
    CHECK(test.told.x == 1);
    test.fingers.Move(down, false);
    CHECK(test.told == glm::vec2(0));
    CHECK_FALSE(test.stick->background->object().IsActive());
}

TEST_CASE("a stick follows the finger that pressed the stick first, and ignores other fingers") {
    Stick test;
    const glm::vec2 down(300, 400), out = down + glm::vec2(test.Radius() * 2, 0), palm(100, 600);
    const auto touch = [&](int finger, glm::vec2 place, bool pressed = true) {
        Input::SetPointer({finger, place, pressed});
        test.engine.Step();
    };
    const auto tells = [&](glm::vec2 way) { return glm::distance(test.told, way) < 0.01f; };
    touch(1, down);
    touch(1, out);
    for (const auto& [place, pressed] :
         {std::pair(palm, true), {palm - glm::vec2(0, 60), true}, {palm, false}}) {
        touch(2, place, pressed);
        CHECK(tells({1, 0}));
    }
    // The palm still touches the stick's area after the first finger is lifted, but must not move the stick.
    touch(2, palm);
    touch(1, out, false);
    CHECK(tells({0, 0}));
    touch(2, palm - glm::vec2(0, 60));
    CHECK(tells({0, 0}));

    // A finger that was lifted while the stick was off must not keep the stick occupied.
    touch(1, down);
    // Finger 1 is lifted while the stick is inactive. Once the stick is active again, it must
    // accept finger 3.
    test.stick->object().SetActive(false);
    touch(1, down, false);
    test.stick->object().SetActive(true);
    touch(3, down);
    touch(3, out);
    CHECK(tells({1, 0}));
}

TEST_CASE("a finger that only rests on the stick's area loses the stick to a finger that moves") {
    const auto check = [](auto test) {
        // The swipe is horizontal and the slip of the resting finger vertical, so `told.x` shows
        // the influence of the one and `told.y` that of the other.
        const glm::vec2 edge(40, 500), down(300, 400), way(60, 0);
        const auto touch = [&](int finger, glm::vec2 place, bool pressed = true) {
            Input::SetPointer({finger, place, pressed});
            test->engine.Step();
        };
        touch(1, edge);
        for (int swipe = 0; swipe < 2; ++swipe) {
            touch(2, down);
            touch(2, down + way);
            CHECK(test->told.x > 0.5f);
            CHECK(std::abs(test->told.y) < 0.01f);
            // The resting finger slips, but doesn't get the stick back.
            touch(1, edge + glm::vec2(0, 30));
            CHECK(std::abs(test->told.y) < 0.01f);
            touch(2, down + way, false);
            CHECK(test->told == glm::vec2(0));
        }
    };
    check(std::make_unique<Stick<SVJoystick>>());
    check(std::make_unique<Stick<SVCameraFloatingJoystick>>());
}

TEST_CASE("a finger that rested on the stick gets it back by moving after another finger has left") {
    const auto check = [](auto test, bool is_disabled) {
        CAPTURE(is_disabled);
        const glm::vec2 edge(40, 500), down(300, 400), way(60, 0), slip(0, 30);
        // With flick checks on, the last check below proves that handing the stick from finger to
        // finger isn't taken for a flick.
        const FlickAvoidData::Data data{.always_flick_check = true, .check_frame = 6, .check_distance = 30};
        test->stick->FlickInitialize(&data);
        const auto touch = [&](int finger, glm::vec2 place, bool pressed = true) {
            Input::SetPointer({finger, place, pressed});
            test->engine.Step();
        };
        touch(1, edge);
        touch(2, down);
        touch(2, down - way);
        touch(3, down + way);
        CHECK(test->told.x < -0.5f);
        touch(1, edge + slip);
        CHECK(std::abs(test->told.y) < 0.01f);
        // The second finger may be lifted while the stick is disabled.
        test->stick->object().SetActive(!is_disabled);
        touch(2, down - way, false);
        test->stick->object().SetActive(true);
        // A resting finger slips a little, and the third one didn't rest on the stick.
        touch(1, edge + slip + glm::vec2(1, 0));
        touch(3, down);
        CHECK(test->told == glm::vec2(0));
        // Finger 1 moves 60 to the right of its slipped place. `told.y` near zero shows that the
        // direction is measured from there: from `edge`, the slip of 30 would show as well.
        touch(1, edge + slip + way);
        CHECK(test->told.x > 0.5f);
        CHECK(std::abs(test->told.y) < 0.01f);
        touch(3, down - way);
        CHECK(test->told.x > 0.5f);
        touch(1, edge + slip + way, false);
        CHECK(test->told == glm::vec2(0));
        CHECK(test->flicked == glm::vec2(0));
    };
    for (const bool is_disabled : {false, true}) {
        check(std::make_unique<Stick<SVJoystick>>(), is_disabled);
        check(std::make_unique<Stick<SVCameraFloatingJoystick>>(), is_disabled);
    }
}

TEST_CASE("a palm that slips on the stick's area never keeps the thumb from moving the stick") {
    const auto check = [](auto test) {
        const glm::vec2 down(300, 400), way(60, 0), slip(0, 20);
        glm::vec2 palm(40, 300);
        const auto touch = [&](int finger, glm::vec2 place, bool pressed = true) {
            Input::SetPointer({finger, place, pressed});
            test->engine.Step();
        };
        touch(1, palm);
        for (int push = 0; push < 4; ++push) {
            // While no thumb is there, the palm may slip far enough to take the stick.
            touch(1, palm += slip * float(push + 1));
            touch(2, down);
            touch(2, down + way);
            CHECK(test->told.x > 0.5f);
            CHECK(std::abs(test->told.y) < 0.01f);
            touch(2, down + way, false);
        }
        // The thumb goes down before the palm leaves.
        touch(2, down);
        touch(1, palm, false);
        touch(2, down + way);
        CHECK(test->told.x > 0.5f);
    };
    check(std::make_unique<Stick<SVJoystick>>());
    check(std::make_unique<Stick<SVCameraFloatingJoystick>>());
}

TEST_CASE("a finger that went down before the stick appeared moves the stick, unless it only slipped") {
    for (const auto& [moved, told] : {std::pair(5.0f, 0.0f), {100, 1}}) {
        CAPTURE(moved);
        Stick<SVJoystick> test;
        const glm::vec2 down(300, 400);
        test.stick->object().SetActive(false);
        test.fingers.Press(down);
        test.fingers.Press(down + glm::vec2(moved, 0));
        // The press and the movement are over before the stick is active, and the finger doesn't
        // move again. The one step below must be enough to report the direction.
        test.stick->object().SetActive(true);
        test.engine.Step();
        CHECK(glm::distance(test.told, {told, 0}) < 0.01f);
    }
}

TEST_CASE("a swipe turns the camera by the same angle at any frame rate") {
    struct Rate {
        int steps_per_second, steps_per_picture;
    };
    // The first two rates both draw 30 pictures per second, but the second one steps twice per
    // picture, so the finger stands still in every other step.
    for (const Rate rate : {Rate{30, 1}, {60, 2}, {60, 1}, {120, 1}}) {
        CAPTURE(rate.steps_per_second);
        CAPTURE(rate.steps_per_picture);
        Stick<SVCameraFloatingJoystick> test;
        constexpr float seconds = 0.4f, radii_per_second = 9;
        const float step = 1.0f / float(rate.steps_per_second);
        // The stick's horizontal value, added up over time.
        float turned = 0;
        const auto pass = [&] {
            test.engine.Step(step);
            turned += test.told.x * step;
        };
        test.fingers.Press({300, 400});
        turned = 0;
        // 12, 24, 24 and 48 steps for the four rates. Rounding matters, since 0.4 divided by an
        // inexact step can land just below the whole number.
        const int steps = int(std::lround(seconds / step));
        for (int at = 1; at <= steps; ++at) {
            // The game reads the finger's position only once per drawn frame, which can last several steps.
            // So move the finger only in one step of each frame.
            if (at % rate.steps_per_picture == 0)
                Input::SetPointer(
                    {0, {300 + radii_per_second * test.Radius() * step * float(at), 400}, true});
            pass();
        }
        // The finger rests on the screen for one more second. A value that didn't fall back to
        // zero would keep adding to `turned`.
        for (int at = 0; at < rate.steps_per_second; ++at)
            pass();
        // The stick's value is the distance that the finger moves within 1/30 s, measured in radii of the
        // stick: `radii_per_second` / 30 = 0.3. `turned` isn't exactly 0.3 * `seconds`, because the stick
        // repeats the last value for a moment.
        CHECK(turned == doctest::Approx(0.3f * seconds).epsilon(0.15));
    }
}

TEST_CASE("a quick swipe is reported as a flick, and not as a movement of the stick") {
    Stick test;
    FlickAvoidData::Data data{.check_frame = 6, .check_distance = 30};
    test.stick->FlickInitialize(&data);
    test.stick->SetFlickCheck(true, false);
    glm::vec2 down(300, 400), up = down + glm::vec2(test.Radius() * 2, 0);
    test.fingers.Press(down);
    // Set to {9, 9} again, so that the next check proves that the swipe made no report before the
    // lift.
    test.told = {9, 9};
    test.fingers.Press(up);
    CHECK(test.told == glm::vec2(9, 9));
    test.fingers.Move(up, false);
    CHECK(glm::distance(test.flicked, {1, 0}) < 0.01f);
    CHECK(test.told == glm::vec2(0));

    // The whole swipe happens between two slow frames.
    test.flicked = {0, 0};
    // These three changes come before a single step, so the stick must learn of each one and not
    // just of the final state, in which no finger is down.
    Input::SetPointer({0, down, true});
    Input::SetPointer({0, up, true});
    Input::RemovePointer(0);
    for (int frame = 0; frame < 3; ++frame)
        test.engine.Step();
    CHECK(glm::distance(test.flicked, {1, 0}) < 0.01f);

    test.flicked = {0, 0};
    test.fingers.Press(down);
    // Held for 20 more presses, well over `check_frame` = 6, the same swipe becomes a movement,
    // and lifting the finger no longer gives a flick.
    for (int i = 0; i < 20; ++i)
        test.fingers.Press(up + glm::vec2(i, 0));
    CHECK(test.told.x == 1);
    test.fingers.Move(up, false);
    CHECK(test.flicked == glm::vec2(0));
}

TEST_CASE("while the character guards, the stick reports a direction only after a short delay") {
    Stick<SVJoystick> test;
    const FlickAvoidData::Data data{.always_flick_check = true, .check_frame = 6, .check_distance = 30};
    test.stick->FlickInitialize(&data);
    // `keys` is written into `told` directly, as if the keyboard had set the direction. It
    // survives only while the stick makes no report.
    const glm::vec2 down(300, 400), out = down + glm::vec2(test.Radius() * 2, 0), keys(0, 1);
    const auto rest = [&](int frames) {
        for (; frames > 0; --frames)
            test.engine.Step();
    };
    const auto tells = [&](glm::vec2 way) { return glm::distance(test.told, way) < 0.01f; };
    // The character begins to guard before the swipe, or in the middle of the swipe. `SetFlickCheck` tells
    // the stick that the character guards.
    for (const bool is_late : {false, true}) {
        CAPTURE(is_late);
        test.stick->SetFlickCheck(!is_late, true);
        test.fingers.Press(down);
        test.fingers.Press(out);
        CHECK(tells({is_late ? 1 : 0, 0}));
        // In the late case this takes back the direction that was already reported, so both cases
        // give zero after two frames.
        test.stick->SetFlickCheck(true, true);
        rest(2);
        CHECK(tells({0, 0}));
        rest(15);
        CHECK(tells({1, 0}));
        // A finger held in place must not repeat its direction, or it would overwrite the keys.
        // The lift does report zero.
        test.told = keys;
        rest(15);
        CHECK(tells(keys));
        test.fingers.Move(out, false);
        CHECK(tells({0, 0}));
        CHECK(test.flicked == glm::vec2(0));
    }
    // A thumb that rests on the stick doesn't override the keys.
    test.fingers.Press(down);
    test.told = keys;
    rest(30);
    CHECK(tells(keys));
    test.fingers.Move(down, false);

    // The stick must report no direction after the finger is lifted, or after the stick was switched off
    // during the swipe (`is_taken`).
    for (const bool is_taken : {false, true}) {
        CAPTURE(is_taken);
        test.fingers.Press(down);
        test.fingers.Press(out);
        if (is_taken) {
            test.stick->object().SetActive(false);
            rest(2);
            test.stick->object().SetActive(true);
        } else {
            test.fingers.Move(out, false);
        }
        // 20 frames are more than the 17 after which the direction had arrived above, so a report
        // that was still waiting would show up here.
        for (int frame = 0; frame < 20; ++frame) {
            rest(1);
            CHECK(tells({0, 0}));
        }
        CHECK(glm::distance(test.flicked, {is_taken ? 0 : 1, 0}) < 0.01f);
        test.flicked = {0, 0};
        test.fingers.Move(out, false);
    }
}
