/*
 * Switches the bystanders off when the battle starts and on again when it ends, through
 * BattleSteps.
 */
#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Hides pedestrians and field objects during the fight.
class HideBystandersComponent final : public RuleComponent {
public:
    // Both flags are needed: without End, Exit isn't called and the bystanders stay hidden.
    HideBystandersComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Low) {}

    Task<> Enter() override {
        BattleSteps::SetBystandersHidden(true);
        co_return;
    }
    Task<> Exit() override {
        BattleSteps::SetBystandersHidden(false);
        co_return;
    }
};

}
