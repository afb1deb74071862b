#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/ui/BattleRestart.h"

namespace solvane::Battle::BattleContext {

// Lets the player try a field battle again, from the place where it began.
class FieldBattleRetryComponent final : public RuleComponent, public IBattleRetryComponent {
public:
    FieldBattleRetryComponent() : RuleComponent(BattleComponentType::Start, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void Retry() override { BringBack().Forget(); }

private:
    Task<> BringBack();

    Ref<BattleContextDataBase> data;
    BattleRestart::StartPlace start_place;
};

}
