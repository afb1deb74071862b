#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The marker on the enemy that the player has locked on to.
class LockOnMarker final : public Behaviour {
public:
    // Set by the object's template in content/; plays "In" and "Out".
    Ref<UISimpleAnimationPlayer> simple_anim_player;
    // The cue sheet (`…_addressable_name`) and the cue of each sound. Without a cue sheet or a cue, the
    // marker makes no sound.
    std::string start_lock_on_se_addressable_name, start_lock_on_se_cue_name;
    std::string end_lock_on_se_addressable_name, end_lock_on_se_cue_name;

    void StartLookOn();
    void EndLookOn();
};

}
