#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"
#include "game/world/SolvaneSpringManager.h"

namespace solvane {

// Lets a character's hair and clothes swing from now on, or hang still.
class AdvPlayableClip_CharacterSpringActive final
    : public AdvPlayableClip_On<AdvTrackAssetObject, SolvaneSpringManager> {
public:
    bool Active = false;

protected:
    void Step(SolvaneSpringManager& springs, float) override { springs.SetEnabled(Active); }
};

}
