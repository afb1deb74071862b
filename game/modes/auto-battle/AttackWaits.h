#pragma once

#include "game/platform/ShuffleExtensions.h"

namespace solvane {

// Returns the waits between attacks in random order, so that the fighters of a battle don't attack all at
// once. Each wait is used once before one is repeated.
class AttackWaits final : public Object {
public:
    explicit AttackWaits(std::vector<float> in_attack_wait_list)
        : attack_wait_list(std::move(in_attack_wait_list)) {}

    // In seconds; 0 if the list is empty.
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
