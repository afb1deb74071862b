#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows the effects, pictures and comic-style emotion marks (manpu) that sequences lay over the story's view.
// Pictures and marks disappear when the script ends. Effects continue if the next script uses the same
// preset.
class AdventureOverlays final : public StoryPart {
public:
    // Set by the scene. `EffectRender` shows what `EffectCamera` draws: effects, and emotion marks with
    // particles.
    Ref<Camera> EffectCamera;
    Ref<Image> EffectRender;
    // The images for pictures that fill the screen. The last image is on top.
    std::array<Ref<Image>, 3> VFXRender;
    // The parents of the emotion marks: `ParticleManpu` for marks with particles, `Manpu` for all others.
    Ref<SceneObject> Manpu, ParticleManpu;
    // The size of a UI pixel in metres in the view of `EffectCamera`, which is 2 m (1080 UI pixels) high.
    static constexpr float pixel = 1 / 540.0f;

    // Shows or hides the effect with this index in `AdventurePresetItemGroup::frontEffectItemGroup`. Does
    // nothing if there is no such effect.
    void ShowFrontEffect(int index, bool active);

    void Begin(const AdventureScriptBlock& block) override;
    // Switches `EffectCamera` on only while there are effects.
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;

protected:
    void OnCreate() override { EndScript(); }

private:
    void ShowEffects(bool is_shown);
};

}
