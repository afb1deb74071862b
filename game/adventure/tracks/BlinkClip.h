#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Stops the blinking of all characters in the story if `active` is set. Otherwise allows it again.
class AdvPlayableClip_IgnoreBlink final : public AdvPlayableClip_Base {
public:
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

}
