/*
 * On each frame, checks whether a press has just begun, and if so creates an effect at that point
 * as a child of this object. The effect is removed after `deleteTime` seconds.
 */
#include "game/platform/TapParticle.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace solvane {

static constexpr float tapDepth = 3;

void TapParticle::OnFrame() {
    auto point = Input::PressedPoint();
    if (!point || !Input::PointerWentDown() || !tap_camera) return;
    bool onInterface =
        std::ranges::any_of(HitsAt(*point), [](Graphic* hit) { return hit->object().tag == "UI"; });
    auto& effectTemplate = onInterface ? hit_template : no_hit_template;
    // Either template may be unset, which turns off the effect for that kind of tap.
    if (!effectTemplate) return;
    SceneObject& effect = effectTemplate->Instantiate(object());
    Transform& place = effect.transform;
    place.SetPosition(tap_camera->ScreenToWorld({*point, tapDepth}));
    place.SetRotation(glm::quat(1, 0, 0, 0));
    // Puts the effect into this object's own plane, whatever depth the camera's conversion gave
    // it.
    glm::vec3 local = place.LocalPosition();
    place.SetLocalPosition({local.x, local.y, 0});
    RemoveLater(Ref<SceneObject>(&effect), deleteTime).Forget();
}

Task<> TapParticle::RemoveLater(Ref<SceneObject> effect, float seconds) {
    co_await Delay(seconds);
    // The effect may have been destroyed during the delay, for example together with its parent.
    if (effect) SceneObject::Remove(effect.Get());
}

}
