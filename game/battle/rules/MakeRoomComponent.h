/*
 * Calls BattleSteps::MakeRoom with true when the battle starts and with false when it ends.
 */
#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Hides pedestrians and field objects during the fight.
class MakeRoomComponent final : public RuleComponent {
public:
    // Without the End flag, the call with false would be left out.
    MakeRoomComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Low) {}

    Task<> Enter() override {
        BattleSteps::MakeRoom(true);
        co_return;
    }
    Task<> Exit() override {
        BattleSteps::MakeRoom(false);
        co_return;
    }
};

}
