#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Adds a glow around everything that is brighter than the threshold.
struct Bloom {
    bool active = true;
    float threshold = 0.9f;
    float intensity = 0;
    // The glow is drawn at the picture's resolution divided by `downscale`, and blurred `iterations` times.
    int downscale = 2;
    int iterations = 6;
};

// Blurs everything that isn't at the focus distance (in metres). The focal length is in millimetres.
struct DepthOfField {
    bool active = true;
    float focusDistance = 10;
    float aperture = 5.6f;
    float focalLength = 50;
};

// Darkens or colours the corners of the picture.
struct Vignette {
    bool active = true;
    Color color = {0, 0, 0, 1};
    float intensity = 0;
    float smoothness = 0.2f;
};

struct ColorAdjustments {
    bool active = true;
    // In stops: an increase by 1 doubles the brightness.
    float postExposure = 0;
    Color colorFilter = {1, 1, 1, 1};
    // From -100 (grey) to 100; 0 changes nothing.
    float saturation = 0;
};

struct FilmGrain {
    bool active = true;
    int type = 0;
    float intensity = 0;
    // How much weaker the grain is in bright areas, from 0 to 1.
    float response = 0.8f;
};

// Blurs the picture along the camera's movement.
struct MotionBlur {
    bool active = true;
    int quality = 0;
    float intensity = 0;
    // The greatest length of the blur, as a fraction of the picture's size.
    float clamp = 0.05f;
};

// The effects of an EffectsVolume. They can be added and removed at any time.
struct EffectsProfile {
    std::optional<Bloom> bloom;
    std::optional<DepthOfField> depthOfField;
    std::optional<Vignette> vignette;
    std::optional<ColorAdjustments> colorAdjustments;
    std::optional<FilmGrain> filmGrain;
    std::optional<MotionBlur> motionBlur;
};

// Applies effects to all cameras that have post-processing.
class EffectsVolume final : public Behaviour {
public:
    std::shared_ptr<EffectsProfile> profile;
    // The strength of the effects, from 0 to 1.
    float weight = 1;
    // Volumes with a higher priority override those with a lower one.
    int priority = 0;

    // The combined effects of all active volumes.
    static EffectsProfile CombinedEffects();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
