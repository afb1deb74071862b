#pragma once

#include "engine/core/Curve.h"

namespace engine {

// One moving value: of a bone (by the name of its object) or of a blend shape.
struct ClipTrack {
    // "x", "y", "z" of a bone's place, "rx", "ry", "rz" of its rotation in degrees, or "shape", all relative
    // to the bone's rest.
    std::string target;
    std::string what;
    Curve curve;
    FIELDS(ClipTrack, target, what, curve)
};

struct ClipEvent {
    float time = 0;
    std::string function;
    int number = 0;
    std::string text;
    FIELDS(ClipEvent, time, function, number, text)
};

struct AnimationClip {
    std::string name;
    float length = 1;
    bool loop = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;
    FIELDS(AnimationClip, name, length, loop, tracks, events)
};
using ClipRef = std::shared_ptr<const AnimationClip>;

}
