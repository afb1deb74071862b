/*
 * Counts down to a character's taunt: first the cool time runs out, then the area around the
 * character must stay clear for a while, then the voice callback is called and the cool time
 * starts again.
 */
#include "game/battle/pawn/GoadCollider.h"

#include "engine/physics/Physics.h"

namespace solvane {

void GoadCollider::Initialize(Data in_data, Callback<> in_play_voice) {
    data = std::move(in_data);
    play_voice = std::move(in_play_voice);
    wait_time = data.cool_time;
    is_check = false;
}

void GoadCollider::PlayableUpdate(float in_delta_time) {
    if (is_check) return Check(in_delta_time);
    if (wait_time > 0) {
        wait_time -= in_delta_time;
        return;
    }
    is_check = true;
    current_frame = check_frame;
    play_voice_time = data.goad_start_time;
}

void GoadCollider::Check(float in_delta_time) {
    if (current_frame >= 1) {
        --current_frame;
        return;
    }
    current_frame = check_frame;
    if (!PlayCheck()) {
        // One opponent in the area restarts the whole countdown, so separate clear spells don't
        // add up.
        play_voice_time = data.goad_start_time;
    } else if (play_voice_time > 0) {
        play_voice_time -= in_delta_time * check_frame;
    } else {
        is_check = false;
        wait_time = data.cool_time;
        play_voice();
    }
}

// The character may taunt only while no opponent is near.
bool GoadCollider::PlayCheck() const {
    // OverlapSphere takes a radius, so a `range` of 6 checks 3 metres around `trans`. Without
    // `trans` the area counts as clear.
    return !data.trans ||
           Physics::OverlapSphere(data.trans->transform.Position(), data.range / 2, data.layer_mask).empty();
}

}
