/*
 * Declares the rule behind the enemy counter, which reads the shared target list anew at each
 * update and keeps no count of its own.
 */
#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Shows how many enemies are still to be defeated.
class EnemyCountUIComponent final : public RuleComponent {
public:
    EnemyCountUIComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    void PlayableUpdate(float in_delta_time) override;
    Task<> Exit() override;

protected:
    void OnRemove() override;

private:
    Ref<ITargetEnemyList> targets;
    // Set by Init; PlayableUpdate and Exit use it without a null check.
    Ref<EnemyCountUI> enemy_count_ui;
};

}
