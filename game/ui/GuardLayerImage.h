#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace solvane {

// Dims the screen except for a hole in the shape of one control. Only this control can be pressed.
class GuardLayerImage final : public Graphic, public PointerClickHandler {
public:
    // The control that isn't dimmed. If null, nothing is dimmed, and all controls can be pressed.
    Ref<SceneObject> targetObject;
    // Makes the hole larger than the control: by x on the left and right, and by y at the top and bottom.
    glm::vec2 margin = {0, 0};
    // Raised when the player taps the dimmed area.
    Event<> onClickAction;
    // The area that isn't dimmed, in this graphic's own coordinates.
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

    // The corner radius of the hole for a control without a sprite.
    float radius_ = 0;
    // A mask that is white where the control's sprite is opaque. Null for a control without a sprite.
    std::shared_ptr<const Picture> shape_;
    // The picture, and the part of the picture, that `shape_` was made from.
    std::shared_ptr<const Picture> picture_;
    Box part_;
};

}
