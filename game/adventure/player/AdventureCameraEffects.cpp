/*
 * Applies the effect settings of a camera command to an effects profile. `ExecutePostEffect`
 * passes each pair of record and effect to `Change`, which removes, keeps or creates the effect
 * and calls the matching setter to copy the values. Nothing is stored here, so the profile alone
 * carries the effects from one command to the next.
 */
#include "game/adventure/player/AdventureCameraEffects.h"

namespace solvane {

using Info = ScriptCameraInfo;

static void ExecuteBloom(const Info::EffectBloom& info, Bloom& bloom) {
    bloom.threshold = info.knee;
    bloom.intensity = info.intensity;
}

static void ExecuteDepthOfField(const Info::EffectDof& info, DepthOfField& depth) {
    depth.focusDistance = info.Distance;
    depth.aperture = info.Aperture;
    depth.focalLength = info.FocalLenght;
}

static void ExecuteVignette(const Info::EffectVignette& info, Vignette& vignette) {
    vignette.color = info.color;
    vignette.intensity = info.Intensity;
    vignette.smoothness = info.Smoothness;
}

static void ExecuteColorAdjust(const Info::EffectColorAdjust& info, ColorAdjustments& color) {
    color.colorFilter = info.color;
    color.saturation = info.Saturation;
}

static void ExecuteGrain(const Info::EffectGrain& info, FilmGrain& grain) {
    grain.type = info.Filme;
    grain.intensity = info.Intensity;
    grain.response = info.Respones;
}

static void ExecuteMotionBlur(const Info::EffectMotionBlur& info, MotionBlur& blur) {
    blur.quality = info.Type;
    blur.intensity = info.Intensity;
    blur.clamp = info.Clamp;
}

// `Disable` empties the optional, `Enable` fills it, and any other value, such as `None`, leaves
// it alone. The setter's parameter types must match the record and the effect, or the call doesn't
// compile.
template <class Record, class Effect>
static void Change(const Record& info, std::optional<Effect>& effect, void (*set)(const Record&, Effect&)) {
    if (info.Enable == Info::EnableType::Disable) effect.reset();
    if (info.Enable != Info::EnableType::Enable) return;
    // An existing effect is reused, so fields that the setter doesn't write keep their values.
    if (!effect) effect.emplace();
    effect->active = true;
    set(info, *effect);
}

void ExecutePostEffect(const Info::CameraEffect& effects, EffectsProfile& profile) {
    Change(effects.Bloom, profile.bloom, &ExecuteBloom);
    Change(effects.Dof, profile.depthOfField, &ExecuteDepthOfField);
    Change(effects.Vignette, profile.vignette, &ExecuteVignette);
    Change(effects.ColorAdjust, profile.colorAdjustments, &ExecuteColorAdjust);
    Change(effects.Grain, profile.filmGrain, &ExecuteGrain);
    Change(effects.MotionBlur, profile.motionBlur, &ExecuteMotionBlur);
}

}
