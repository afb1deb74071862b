/*
 * Shows a sign for a given time, which PlayableUpdate counts down until Stop hides the object;
 * calling Play again restarts the time.
 */
#include "game/battle/ui/AttackSignUI.h"

namespace solvane {

void AttackSignUI::Play(AttackSignStateType in_state_type, float in_time) {
    object().SetActive(true);
    anim_player->Play(in_state_type == AttackSignStateType::White ? "AttackRoop" : "GuardBreakRoop");
    time = in_time;
    is_play = true;
}

void AttackSignUI::PlayableUpdate(float in_delta_time) {
    if (!is_play) return;
    if (time <= 0) return Stop();
    time -= in_delta_time;
}

void AttackSignUI::Stop() {
    anim_player->Stop();
    object().SetActive(false);
    time = 0;
    is_play = false;
}

}
