#pragma once

#include "engine/assets/AssetRef.h"
#include "game/adventure/engine/AdvPlayableAnimationInfo.h"

namespace solvane {

// A motion that a clip of a sequence shows on somebody, at the time that the sequence has reached.
class CharacterMotion {
public:
    // How far it has taken over from what he did before. Anew when something else has taken its place.
    void Show(SceneObject& character, const ClipRef& clip, float time, float weight = 1);
    // As it ends; one that repeats begins anew.
    void ShowEnd(SceneObject& character, const ClipRef& clip);
    // By itself, when the clip is over.
    void GoOn() const {
        if (node) node->speed = 1;
    }
    bool IsShown() const { return motion != nullptr; }
    void Forget() { motion = nullptr; }

private:
    AdvPlayableAnimationInfo::MotionRef motion;
    std::shared_ptr<ClipNode> node;
};

}
