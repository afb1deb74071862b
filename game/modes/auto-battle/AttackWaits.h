#pragma once

#include "game/platform/ShuffleExtensions.h"

namespace solvane {

// Spaces out the attacks of all who fight in a battle: each of the waits, in any order, before one comes
// again.
class AttackWaits final : public Object {
public:
    explicit AttackWaits(std::vector<float> in_attack_wait_list)
        : attack_wait_list(std::move(in_attack_wait_list)) {}

    // In seconds; 0 where there are none.
    float GetAttackWait() {
        if (attack_wait_list.empty()) return 0;
        if (next == 0) ShuffleExtensions::Shuffle(attack_wait_list);
        return attack_wait_list[std::exchange(next, (next + 1) % attack_wait_list.size())];
    }

private:
    std::vector<float> attack_wait_list;
    size_t next = 0;
};

}
