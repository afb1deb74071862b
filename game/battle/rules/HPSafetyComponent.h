/*
 * Hands the battle's safety_data_list to PartyBuffs when the battle starts. Battles whose data
 * have no IHPSafety skip the rule.
 */
#pragma once

#include "game/battle/flow/PartyBuffs.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Keeps the HP of one or both sides from dropping below a minimum.
class HPSafetyComponent final : public RuleComponent {
public:
    // Low priority: the rules with High and Middle have finished their Enter by then.
    HPSafetyComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data.As<IHPSafety>();
        ParticipateIf(bool(data));
        co_return;
    }
    Task<> Enter() override {
        PartyBuffs::SetBattleSafety(data->safety_data_list);
        co_return;
    }

private:
    Ref<IHPSafety> data;
};

}
