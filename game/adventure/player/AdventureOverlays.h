#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// What sequences lay over the picture. None of it outlasts its script.
class AdventureOverlays final : public StoryPart {
public:
    // Set by the scene. The camera sees the preset's effects that are shown, and nothing else.
    Ref<Camera> EffectCamera;
    Ref<Image> EffectRender;
    // For whole pictures, the last on top.
    std::array<Ref<Image>, 3> VFXRender;
    // Where marks hang. Those of particles hang before the camera.
    Ref<SceneObject> Manpu, ParticleManpu;
    // A pixel of the interface, as that camera sees it.
    static constexpr float pixel = 1 / 540.0f;

    // By its number in the preset; does nothing where there is none.
    void ShowFrontEffect(int index, bool active);

    void Begin(const AdventureScriptBlock& block) override;
    // What the camera sees is there as long as there is something.
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;

protected:
    void OnCreate() override { EndScript(); }

private:
    void ShowEffects(bool is_shown);
};

}
