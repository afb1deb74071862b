#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Stops the blinking of all characters that were created for the story (`charaItemGroup`) if `active` is set.
// Otherwise allows it again. The player's character and other characters of the field aren't affected.
class AdvPlayableClip_IgnoreBlink final : public AdvPlayableClip_Base {
public:
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

}
