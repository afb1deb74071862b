#pragma once

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/world/ObjectManager.h"

namespace solvane::Battle::Training {

// Leads all enemies there are, whoever spawned them. It stands in the scene for all of its battles, as it was
// set up for the first.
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
        Join(enemies);
    }

private:
    bool is_init = true;
};

}
