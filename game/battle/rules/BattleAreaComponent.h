/*
 * Passes the battle area from the context data to BattleSteps in Init, and has it hidden in Exit.
 */
#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Shows the battle's area from `Init` until the end.
class BattleAreaComponent final : public RuleComponent {
public:
    BattleAreaComponent() : RuleComponent(BattleComponentType::End, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        const auto data = in_context_data.As<IBattleAreaData>();
        // `data` is null if the context data has no battle area; the component then shows nothing.
        if (!ParticipateIf(bool(data))) co_return;
        const BattleAreaData& area = data->battle_area_data;
        // Without an override, the area's position is that of this component's own transform.
        BattleSteps::ShowArea(area.override_area_pos ? area.battle_area_pos : transform().Position(),
                              area.battle_area_range);
    }
    Task<> Exit() override {
        BattleSteps::HideArea();
        co_return;
    }
};

}
