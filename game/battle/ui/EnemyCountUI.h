#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Shows how many enemies are left or, in some battles, how many are defeated.
class EnemyCountUI final : public Behaviour {
public:
    Ref<Label> count_text_unit, count_text;
    int enemy_count = 0;

    void SetNowEnemyCountFunc(std::function<int()> in_func) { now_enemy_count = std::move(in_func); }
    // Gets the number of enemies from the function that was passed to SetNowEnemyCountFunc, and shows it.
    void EnemyCountUpdate();
    void CountTextUpdate() { count_text->text = std::to_string(enemy_count); }

protected:
    void OnStart() override { ShowUnit().Forget(); }

private:
    Task<> ShowUnit();
    std::function<int()> now_enemy_count;
};

}
