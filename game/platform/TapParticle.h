#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"

namespace solvane {

// Shows an effect where the player taps.
class TapParticle final : public Behaviour {
public:
    // The effects for taps on something with the tag "UI", and for other taps.
    std::shared_ptr<const Template> hit_template, no_hit_template;
    Ref<Camera> tap_camera;
    float deleteTime = 1;

protected:
    void OnFrame() override;

private:
    static Task<> RemoveLater(Ref<SceneObject> effect, float seconds);
};

}
