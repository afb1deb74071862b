#pragma once

#include "engine/core/Error.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Rect.h"

// Uses the screen as a player does: through pointers and the real hit test.
class Fingers {
public:
    explicit Fingers(engine::Engine& engine) : engine_(engine) {}

    // If set, `Click` calls this with the control instead of touching the screen. Pad uses it.
    std::function<void(const engine::SceneObject&)> clickOverride;

    static glm::vec2 MiddleOf(const engine::SceneObject& object) {
        auto& rect = object.GetRequired<engine::Rect>();
        return rect.ToScreen() * glm::vec3(rect.ActualSize() / 2.0f, 1);
    }
    void Press(glm::vec2 point) { Move(point, true); }
    void Move(glm::vec2 point, bool pressed) {
        if (clickOverride) throw engine::Error("the step needs a touch on the screen");
        engine::Input::SetPointer({0, point, pressed});
        engine_.Step();
    }
    void Click(glm::vec2 point) {
        Press(point);
        Move(point, false);
    }
    void Click(const engine::SceneObject& object) {
        clickOverride ? clickOverride(object) : Click(MiddleOf(object));
    }
    void Click(const engine::Behaviour& behaviour) { Click(behaviour.object()); }
    void Drag(glm::vec2 from, glm::vec2 to, int steps = 5) {
        for (int i = 0; i <= steps; ++i)
            Press(from + (to - from) * (float(i) / float(steps)));
        Move(to, false);
    }

private:
    engine::Engine& engine_;
};
