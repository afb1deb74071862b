#include "game/input/Joystick.h"
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"

using namespace solvane;

namespace {

struct Stick {
    Engine engine;
    Fingers fingers{engine};
    FloatingJoystick* stick = nullptr;
    glm::vec2 told = {9, 9}, flicked = {0, 0};

    Stick() {
        Scene::Open("stick", [&](Scene& scene) {
            auto& screen = ui::Screen(scene, "Screen");
            auto& area = ui::Fill(screen, "Area", Color(1)).object();
            stick = &area.Add<FloatingJoystick>();
            auto& back = ui::Picture(area, "Back", {200, 200});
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
    // In pixels.
    float Radius() const {
        Rect& back = *stick->background;
        return (back.ToScreen() * glm::vec3(100, 0, 0)).x;
    }
};

}

TEST_CASE("the stick is where the finger went down, and follows it") {
    Stick test;
    glm::vec2 down(300, 400);
    float radius = test.Radius();
    test.fingers.Press(down);
    CHECK(glm::length(test.told) < 0.01f);
    CHECK(glm::distance(Fingers::MiddleOf(test.stick->background->object()), down) < 0.5f);
    test.fingers.Press(down + glm::vec2(radius * 3, 0));
    CHECK(glm::distance(test.told, {1, 0}) < 0.01f);
    CHECK(glm::distance(test.stick->handle->position, {100, 0}) < 1);
    test.fingers.Press(down + glm::vec2(0, -radius / 2));
    CHECK(glm::distance(test.told, {0, 0.5f}) < 0.01f);
    test.stick->deadZone = 0.6f;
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

TEST_CASE("a quick swipe is a flick, and moves nothing meanwhile") {
    Stick test;
    FlickAvoidData::Data data{.check_frame = 6, .check_distance = 30};
    test.stick->FlickInitialize(&data);
    test.stick->SetFlickCheck(true, false);
    glm::vec2 down(300, 400), up = down + glm::vec2(test.Radius() * 2, 0);
    test.fingers.Press(down);
    test.told = {9, 9};
    test.fingers.Press(up);
    CHECK(test.told == glm::vec2(9, 9));
    test.fingers.Move(up, false);
    CHECK(glm::distance(test.flicked, {1, 0}) < 0.01f);
    CHECK(test.told == glm::vec2(0));

    // All of it between two slow frames.
    test.flicked = {0, 0};
    Input::SetPointer({0, down, true});
    Input::SetPointer({0, up, true});
    Input::RemovePointer(0);
    for (int frame = 0; frame < 3; ++frame)
        test.engine.Step();
    CHECK(glm::distance(test.flicked, {1, 0}) < 0.01f);

    test.flicked = {0, 0};
    test.fingers.Press(down);
    for (int i = 0; i < 20; ++i)
        test.fingers.Press(up + glm::vec2(i, 0));
    CHECK(test.told.x == 1);
    test.fingers.Move(up, false);
    CHECK(test.flicked == glm::vec2(0));
}
