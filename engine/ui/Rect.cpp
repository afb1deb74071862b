/*
 * Turns anchors, pivot, position and size into actual sizes, transforms and screen coordinates.
 * Arrange runs from parent to child: a Rect sets its own transform, lets its layout group place
 * the children, and then arranges the active ones. Actual sizes aren't stored, but derived from
 * the parents at each call.
 */
#include "engine/ui/Rect.h"

#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

Rect* Rect::Of(const SceneObject& object) {
    // Interface objects have their Rect as the first behaviour, so this search is fast.
    for (auto& behaviour : object.Behaviours())
        if (auto* rect = dynamic_cast<Rect*>(behaviour.Get())) return rect;
    return nullptr;
}

// Stretched objects ask their parent's Rect in turn. With anchors 0 and 1 in a parent 400 wide, a
// size of -30 gives 370.
glm::vec2 Rect::ActualSize() const {
    if (ownCanvas_ && ownCanvas_->IsRoot()) return ownCanvas_->LogicalSize();
    if (anchorMin == anchorMax) return size;
    SceneObject* parent = object().Parent();
    Rect* above = parent ? Of(*parent) : nullptr;
    return size + (above ? above->ActualSize() * (anchorMax - anchorMin) : glm::vec2(0));
}

void Rect::SetActualSize(glm::vec2 wanted) { size += wanted - ActualSize(); }

Rect& Rect::Fill(float left, float top, float right, float bottom) {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    size = {-left - right, -top - bottom};
    // Margins of 10 and 20 with a pivot of 0.5 give a size of -30 and a position of 10 - 15 = -5.
    // In a parent 400 wide, the pivot is then at 195 and the left edge at 10.
    position = {left + pivot.x * size.x, bottom + pivot.y * size.y};
    return *this;
}

Rect& Rect::AnchorAt(glm::vec2 anchor, glm::vec2 newPivot, glm::vec2 newPosition) {
    anchorMin = anchorMax = anchor;
    pivot = newPivot;
    position = newPosition;
    return *this;
}

glm::vec2 Rect::OwnSize() const {
    if (anchorMin == anchorMax && size == placedSize_) return sizeBeforePlace_;
    return size * glm::vec2(glm::equal(anchorMin, anchorMax));
}

void Rect::Place(const Box& box) {
    // This must come before `size` changes. When placed again, OwnSize recognises `placedSize_`
    // and still returns the size from before the first placement.
    sizeBeforePlace_ = OwnSize();
    anchorMin = anchorMax = {0, 1};
    size = placedSize_ = box.size;
    position = {box.min.x + pivot.x * box.size.x, -(box.min.y + (1 - pivot.y) * box.size.y)};
}

void Rect::UpdateTransform() {
    SceneObject* parent = object().Parent();
    Rect* above = parent ? Of(*parent) : nullptr;
    if (!above) return;
    glm::vec2 outer = above->ActualSize();
    glm::vec2 low = anchorMin * outer, high = anchorMax * outer;
    // Local positions count from the parent's pivot, hence the last term.
    glm::vec2 place = low + (high - low) * pivot + position - outer * above->pivot;
    glm::vec3 local(place, transform().LocalPosition().z);
    if (local != transform().LocalPosition()) transform().SetLocalPosition(local);
}

void Rect::Arrange() {
    if (ownCanvas_ && ownCanvas_->IsRoot())
        ownCanvas_->UpdateRoot();
    else
        UpdateTransform();
    if (layout_) layout_->Arrange();
    const auto& children = object().Children();
    for (size_t i = 0; i < children.size(); ++i)
        if (children[i]->ActiveSelf())
            if (Rect* child = Of(*children[i])) child->Arrange();
}

glm::mat3x2 Rect::ToScreen() const {
    const glm::mat4& world = transform().Matrix();
    glm::vec2 area = ActualSize();
    // World y grows upwards but screen y downwards, so the y components change sign.
    glm::vec2 right(world[0].x, -world[0].y), down(-world[1].x, world[1].y);
    glm::vec2 origin(world[3].x, float(GraphicsDevice::Size().y) - world[3].y);
    return {right, down, origin - right * pivot.x * area.x - down * (1 - pivot.y) * area.y};
}

glm::vec2 Rect::FromScreen(glm::vec2 point) const {
    glm::mat3x2 m = ToScreen();
    float determinant = m[0].x * m[1].y - m[1].x * m[0].y;
    // An area scaled to nothing can't be inverted. Return a point far outside it.
    if (std::abs(determinant) < 1e-9f) return {-1e9f, -1e9f};
    glm::vec2 d = point - m[2];
    return {(d.x * m[1].y - d.y * m[1].x) / determinant, (d.y * m[0].x - d.x * m[0].y) / determinant};
}

Canvas* Rect::canvas() const { return object().GetInParents<Canvas>().Get(); }

}
