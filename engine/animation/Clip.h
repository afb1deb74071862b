#pragma once

#include "engine/core/Curve.h"

namespace engine {

// How one value of a bone or of a blend shape changes over time. For a bone, `target` is the name of its
// object.
struct ClipTrack {
    // `what` is "x", "y" or "z" for a bone's position, "rx", "ry" or "rz" for its rotation in degrees, both
    // relative to the rest pose, or "shape" for the weight of the blend shape `target`.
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
using ClipPtr = std::shared_ptr<const AnimationClip>;

}
