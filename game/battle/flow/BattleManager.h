#pragma once

#include "game/battle/control/BattleController.h"
#include "game/world/ObjectManager.h"

namespace solvane {

class BattleDataAssessor;

// Directs the battles of a scene.
class BattleManager final : public SingletonBehaviour<BattleManager> {
public:
    // Set by the scene.
    Ref<BattleDataAssessor> battle_data_assessor;
    // The slow motion of the last hit runs.
    bool is_last_hit_stop = false;

    bool IsBattle() const { return is_battle; }
    void SetBattle(bool in_battle) { is_battle = in_battle; }
    // Of the player's or the enemies' side; no other side fights.
    std::vector<Ref<BattleController>> GetGroupControllerList(ObjectGroup in_object_group) const {
        if (in_object_group != ObjectGroup::Player && in_object_group != ObjectGroup::Enemy) return {};
        return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(in_object_group);
    }

private:
    bool is_battle = false;
};

}
