#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The reticle on whom the player has locked on.
class LockOnMarker final : public Behaviour {
public:
    // Set by the template; plays "In" and "Out".
    Ref<UISimpleAnimationPlayer> simple_anim_player;
    // Sheets and cues; silent without both.
    std::string start_lock_on_se_addressable_name, start_lock_on_se_cue_name;
    std::string end_lock_on_se_addressable_name, end_lock_on_se_cue_name;

    void StartLookOn();
    void EndLookOn();
};

}
