#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

// What the game server is told of a field battle that was won. The end of the battle waits for its answers.
namespace solvane::Battle::BattleContext {

class FieldBattleRequest : public RuleComponent {
public:
    FieldBattleRequest() : RuleComponent(BattleComponentType::End, Priority::Middle) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

private:
    virtual Task<> Request(int generate_id) = 0;

    Ref<IBattleEndEvent> battle_end;
    int generate_id = 0;
};

// Which enemies are beaten, for which the player gets his reward.
class RequestFieldBattleEndAPIComponent final : public FieldBattleRequest {
    Task<> Request(int generate_id) override;
};

// That their slot is used, with the others that the player has used since the last report.
class RequestAdjectFieldAPIComponent final : public FieldBattleRequest {
    Task<> Request(int generate_id) override;
};

}
