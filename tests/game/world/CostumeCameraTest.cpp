/*
 * Drives the costume camera through its default mode, its view mode and back, with a simulated
 * finger and with direct stick and zoom values. The controller sits on a pivot that turns, while
 * its child camera moves and zooms. After each change the test runs a number of steps, because the
 * camera glides to its new place.
 */
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "game/world/CostumeCameraController.h"

using namespace solvane;

TEST_CASE("the player can turn and zoom a character only in the costume menu's view mode") {
    Engine engine;
    CostumeCameraController* view = nullptr;
    Scene::Open("Stage", [&](Scene& scene) {
        SceneObject& pivot = scene.Add("View");
        view = &pivot.Add<CostumeCameraController>();
        view->_camera = &pivot.AddChild("Camera").Add<Camera>();
        view->_touchGesture = &pivot.Add<TouchGesture>();
        view->_touchGesture->_pinchMin = 0.3f;
        view->_touchGesture->_pinchMax = 1.2f;
        view->_view = {.y = 0.9f, .size = 1.2f};
    });
    view->SetHeadHeight(1.3f);
    const auto steps = [&](int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    };
    const auto angle = [&] { return ToDegrees(view->transform().LocalRotation()).y; };
    const auto drag = [&] {
        // Moves one finger from 40% to 60% of the screen's width, one step for each place, so that
        // the gesture sees movement between steps. The finger is then lifted, or the next drag
        // would continue this one.
        for (const float place : {0.4f, 0.5f, 0.6f}) {
            Input::SetPointer({1, glm::vec2(place, 0.5f) * glm::vec2(GraphicsDevice::Size()), true});
            engine.Step();
        }
        Input::RemovePointer(1);
        engine.Step();
    };
    steps(30);
    const glm::vec3 beside = view->_camera->transform().LocalPosition();
    // Other shoes change the height of the head. This must not move the camera before `SetViewMode` is
    // called.
    view->SetHeadHeight(1.34f);
    steps(2);
    CHECK(view->_camera->transform().LocalPosition() == beside);
    drag();
    CHECK(angle() == doctest::Approx(0));

    view->SetViewMode();
    steps(30);
    CHECK(view->_camera->orthographicSize == doctest::Approx(1.2f));
    drag();
    CHECK(std::abs(angle()) > 5);
    view->SetAddScaleValue(1);
    steps(200);
    // The zoom stops at `_pinchMin`, however long the value is held.
    CHECK(view->_camera->orthographicSize == doctest::Approx(0.3f));
    // Zoomed in fully, the camera is at the face, and it now uses the head height of 1.34 that was
    // set before the mode changed.
    CHECK(view->_camera->transform().LocalPosition().y == doctest::Approx(1.34f + view->_faceHeight));

    // The default mode ignores the stick, which the player may still hold when the mode changes.
    view->SetDefaultMode();
    view->SetRotateValue(1);
    steps(30);
    CHECK(angle() == doctest::Approx(0));
    CHECK(glm::distance(view->_camera->transform().LocalPosition(), beside) < 0.001f);
    // View mode starts afresh: the earlier zoom is forgotten, and the stick value given in default
    // mode has no effect.
    view->SetViewMode();
    steps(60);
    CHECK(view->_camera->orthographicSize == doctest::Approx(1.2f));
    CHECK(angle() == doctest::Approx(0));
}
