#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// White announces an ordinary attack, Red an attack that breaks the guard.
enum class AttackSignStateType { White, Red };

// A sign over an enemy that is about to attack.
class AttackSignUI final : public Behaviour {
public:
    // Set by the object's template in content/; plays "AttackRoop" and "GuardBreakRoop".
    Ref<UISimpleAnimationPlayer> anim_player;

    void Play(AttackSignStateType in_state_type, float in_time);
    void PlayableUpdate(float in_delta_time);
    void Stop();

private:
    // Seconds until the sign disappears.
    float time = 0;
    bool is_play = false;
};

}
