/*
 * Blends the profiles of all enabled volumes into one. CombinedEffects goes through the volumes
 * from low to high priority, and MixEffect moves the result so far towards each volume's values by
 * its weight. A later volume at full weight therefore replaces what earlier ones set for its
 * active effects.
 */
#include "engine/render/Effects.h"

#include "engine/core/RunLocal.h"

namespace engine {
namespace {

RunLocal<std::vector<EffectsVolume*>> volumes;

// Only the fields passed in `values` are blended; the others, such as the bloom's iterations, come
// whole from the newest volume. A missing effect starts from its defaults: a bloom intensity of 4
// at weight 0.25 gives 1, and a second volume with 3 at weight 0.5 then gives 2.
template <class Effect, class... Values> void
MixEffect(std::optional<Effect>& mixed, const std::optional<Effect>& effect, float weight, Values... values) {
    if (!effect || !effect->active) return;
    Effect before = mixed.value_or(Effect());
    mixed = effect;
    ((*mixed.*values = glm::mix(before.*values, (*effect).*values, weight)), ...);
}

}

void EffectsVolume::OnEnable() { volumes->push_back(this); }
void EffectsVolume::OnDisable() { std::erase(*volumes, this); }

EffectsProfile EffectsVolume::CombinedEffects() {
    std::vector<EffectsVolume*> ordered = *volumes;
    // The sort is stable, so among equal priorities the volume enabled last wins.
    std::ranges::stable_sort(ordered, {}, &EffectsVolume::priority);
    EffectsProfile mixed;
    for (const EffectsVolume* volume : ordered) {
        float weight = std::clamp(volume->weight, 0.0f, 1.0f);
        // Even at weight 0, MixEffect would take over the unblended fields.
        if (!volume->profile || weight <= 0) continue;
        const EffectsProfile& own = *volume->profile;
        MixEffect(mixed.bloom, own.bloom, weight, &Bloom::threshold, &Bloom::intensity);
        // Without depth of field everything is sharp, so the transition begins with a focal length of 0.
        if (own.depthOfField && own.depthOfField->active && !mixed.depthOfField) {
            mixed.depthOfField = own.depthOfField;
            mixed.depthOfField->focalLength = 0;
        }
        MixEffect(mixed.depthOfField, own.depthOfField, weight, &DepthOfField::focusDistance,
                  &DepthOfField::aperture, &DepthOfField::focalLength);
        MixEffect(mixed.vignette, own.vignette, weight, &Vignette::color, &Vignette::intensity,
                  &Vignette::smoothness);
        MixEffect(mixed.colorAdjustments, own.colorAdjustments, weight, &ColorAdjustments::postExposure,
                  &ColorAdjustments::colorFilter, &ColorAdjustments::saturation);
        MixEffect(mixed.filmGrain, own.filmGrain, weight, &FilmGrain::intensity, &FilmGrain::response);
        MixEffect(mixed.motionBlur, own.motionBlur, weight, &MotionBlur::intensity, &MotionBlur::clamp);
    }
    return mixed;
}

}
