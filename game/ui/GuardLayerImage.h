#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace solvane {

// Dims all but one control, which shows through in its own shape and is the only one that can be pressed.
class GuardLayerImage final : public Graphic, public PointerClickHandler {
public:
    // While there is none, nothing is dimmed, and every tap passes.
    Ref<SceneObject> targetObject;
    // Left free around it, at the sides, and above and below.
    glm::vec2 margin = {0, 0};
    // The dark was tapped.
    Event<> onClickAction;
    // Where the control is, in the area's own coordinates.
    Box hole;

    void SetTargetObject(Ref<SceneObject> target);
    void Draw(DrawList& list, glm::vec2 area) override;
    void OnPointerClick(const PointerEvent&) override { onClickAction.Raise(); }

protected:
    void OnEnable() override;
    void OnLateFrame() override { UpdateHole(); }

private:
    void UpdateHole();
    void UpdateShape(const Rect& target);

    // Of a control without a picture.
    float radius_ = 0;
    // Light where the control's picture is.
    std::shared_ptr<const Picture> shape_;
    // What that was made from.
    std::shared_ptr<const Picture> picture_;
    Box part_;
};

}
