#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"
#include "game/world/SolvaneSpringManager.h"

namespace solvane {

// Switches the physics of a character's hair and clothes on or off. The setting remains after the clip.
class AdvPlayableClip_CharacterSpringActive final
    : public AdvPlayableClip_On<AdvTrackAssetObject, SolvaneSpringManager> {
public:
    bool Active = false;

protected:
    void Step(SolvaneSpringManager& springs, float) override { springs.SetEnabled(Active); }
};

}
