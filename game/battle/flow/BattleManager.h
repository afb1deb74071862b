#pragma once

#include "game/core/SingletonBehaviour.h"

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

private:
    bool is_battle = false;
};

}
