#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Returns the player to the field after giving up or losing.
class FieldBattleRetireComponent final : public RuleComponent {
public:
    // Low priority: this runs after the lose animation.
    FieldBattleRetireComponent() : RuleComponent(BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

private:
    Ref<IBattleEndEvent> battle_end;
};

}
