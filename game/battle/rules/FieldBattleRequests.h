#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

// Requests that report a won field battle to the game server. The end of the battle waits for the replies.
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

// Reports the defeated enemies, for which the player gets a reward.
class RequestFieldBattleEndAPIComponent final : public FieldBattleRequest {
    Task<> Request(int generate_id) override;
};

// Tells the server that the enemy group `generate_id` is defeated. Also repeats earlier reports that the
// server hasn't confirmed.
class RequestAdjectFieldAPIComponent final : public FieldBattleRequest {
    Task<> Request(int generate_id) override;
};

}
