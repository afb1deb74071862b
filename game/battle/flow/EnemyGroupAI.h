#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

// Leads the enemies of one group: they take their places around the player, some of them attack while the
// others keep their distance, and then all begin anew.
class EnemyGroupAI : public Behaviour {
public:
    std::vector<Ref<EnemyController>> enemy_list;

    void Initialize(EnemyGroupAISettingData in_data, std::vector<Ref<EnemyController>> in_enemy_list);
    void PlayableUpdate(float in_delta_time);

private:
    void Move();
    void Attack();

    EnemyGroupAISettingData data;
    // Seconds to the next attack; while one runs, until it is given up.
    float attack_interval = 0;
    // Attackers who have yet to report their end.
    int attackers = 0;
    // So that late reports of an attack that was given up count for nothing.
    int round = 0;
};

}
