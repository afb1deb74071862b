#pragma once

#include "engine/core/Curve.h"

namespace engine {

// How one value of a bone or of a blend shape changes over time.
struct ClipTrack {
    // The name of the bone's object or of the blend shape.
    std::string target;
    // "x", "y" or "z" for a bone's position, "rx", "ry" or "rz" for a bone's rotation in degrees, or "shape"
    // for the weight of a blend shape. Position and rotation are relative to the rest pose.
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
