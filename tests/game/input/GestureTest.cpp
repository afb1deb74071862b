/*
 * Checks that one gesture object tells a drag from a pinch. Pointers are set at fractions of the
 * screen size and the engine steps once per change; the rotation reaches the test through a
 * callback, while the pinch is read from getters.
 */
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "game/input/TouchGesture.h"

using namespace solvane;

TEST_CASE("one finger rotates the view, and two fingers zoom the view") {
    Engine engine;
    TouchGesture* gesture = nullptr;
    Scene::Open("test", [&](Scene& scene) { gesture = &scene.Add("Gesture").Add<TouchGesture>(); });
    gesture->_rotate = gesture->_pinch = true;
    float turned = 0;
    gesture->SetRotateAction([&](float by) { turned += by; });
    auto touch = [&](std::initializer_list<float> fingers) {
        for (int id = 0; id < 2; ++id)
            if (id < int(fingers.size()))
                Input::SetPointer(
                    {id, glm::vec2(fingers.begin()[id], 0.5f) * glm::vec2(GraphicsDevice::Size()), true});
            else
                Input::RemovePointer(id);
        engine.Step();
    };
    touch({0.2f});
    touch({0.5f});
    CHECK(turned == doctest::Approx(30));
    touch({0.5f, 0.9f});
    CHECK(gesture->GetPinchScale() == 1);
    gesture->_pinchValue = 4;
    touch({0.4f, 0.9f});
    // The fingers' distance grows from 0.4 to 0.5 of the screen's width. That 0.1 is the rate, and
    // times `_pinchValue` 4 it adds 0.4 to the scale of 1.
    CHECK(gesture->GetPinchScale() == doctest::Approx(1.4f));
    CHECK(gesture->GetPinchRate() == doctest::Approx(0.1f));
    touch({0.4f});
    touch({0.4f});
    // The remaining finger must not turn the view by the way it went during the pinch.
    CHECK(turned == doctest::Approx(30));
    CHECK(gesture->GetPinchScale() == doctest::Approx(1.4f));
    touch({});
}
