#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// A red sign announces an attack that breaks the guard.
enum class AttackSignStateType { White, Red };

// Warns of an attack, over the enemy who is about to strike.
class AttackSignUI final : public Behaviour {
public:
    // Set by the template; plays "AttackRoop" and "GuardBreakRoop".
    Ref<UISimpleAnimationPlayer> anim_player;

    void Play(AttackSignStateType in_state_type, float in_time);
    void PlayableUpdate(float in_delta_time);
    void Stop();

private:
    // Seconds left.
    float time = 0;
    bool is_play = false;
};

}
