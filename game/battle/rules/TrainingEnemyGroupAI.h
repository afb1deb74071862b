#pragma once

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/world/ObjectManager.h"

namespace solvane::Battle::Training {

// Controls all enemies of the training scene as one group. All battles of the scene share this object, so
// only the first call of Initialize has an effect.
class TrainingEnemyGroupAI final : public EnemyGroupAI {
public:
    using EnemyGroupAI::Initialize;
    void Initialize(EnemyGroupAISettingData in_data, GoadData in_goad_data) override {
        if (std::exchange(is_init, false))
            EnemyGroupAI::Initialize(std::move(in_data), std::move(in_goad_data));
    }

    void ResetEnemyList() override {
        const auto enemies =
            ObjectManager::instance()->GetObjectControllerGroup<EnemyController>(ObjectGroup::Enemy);
        if (is_init || enemies.empty()) return;
        enemy_list.clear();
        AddEnemies(enemies);
    }

private:
    bool is_init = true;
};

}
