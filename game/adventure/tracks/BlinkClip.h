#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Keeps the eyes of all characters of the story from blinking, or lets them.
class AdvPlayableClip_IgnoreBlink final : public AdvPlayableClip_Base {
public:
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

}
