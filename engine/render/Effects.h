#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Lets what is brighter than the threshold shine out.
struct Bloom {
    bool active = true;
    float threshold = 0.9f;
    float intensity = 0;
    // Drawn at this part of the size, in so many steps.
    int downscale = 2;
    int iterations = 6;
};

// Blurs what lies before and behind the focus. Distances in metres, the focal length in millimetres.
struct DepthOfField {
    bool active = true;
    float focusDistance = 10;
    float aperture = 5.6f;
    float focalLength = 50;
};

// Colours the corners.
struct Vignette {
    bool active = true;
    Color color = {0, 0, 0, 1};
    float intensity = 0;
    float smoothness = 0.2f;
};

struct ColorAdjustments {
    bool active = true;
    // In stops.
    float postExposure = 0;
    Color colorFilter = {1, 1, 1, 1};
    // From -100, grey, to 100.
    float saturation = 0;
};

struct FilmGrain {
    bool active = true;
    int type = 0;
    float intensity = 0;
    // How much less of it bright places show.
    float response = 0.8f;
};

// Smears the picture along the camera's turns, up to `clamp` of its width.
struct MotionBlur {
    bool active = true;
    int quality = 0;
    float intensity = 0;
    float clamp = 0.05f;
};

// The effects that a volume has; they may come and go at any time.
struct EffectsProfile {
    std::optional<Bloom> bloom;
    std::optional<DepthOfField> depthOfField;
    std::optional<Vignette> vignette;
    std::optional<ColorAdjustments> colorAdjustments;
    std::optional<FilmGrain> filmGrain;
    std::optional<MotionBlur> motionBlur;
};

// Changes the pictures of all cameras with post-processing, as far as its weight goes.
class EffectsVolume final : public Behaviour {
public:
    std::shared_ptr<EffectsProfile> profile;
    // From 0 to 1.
    float weight = 1;
    // Higher ones have the last word.
    int priority = 0;

    // What all active volumes make together.
    static EffectsProfile Mixed();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
