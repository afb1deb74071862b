#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Leads a player who gave up, or whose party has fallen, back into the field.
class FieldBattleRetireComponent final : public RuleComponent {
public:
    // After the lose animation.
    FieldBattleRetireComponent() : RuleComponent(BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

private:
    Ref<IBattleEndEvent> battle_end;
};

}
