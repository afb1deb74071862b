#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane {
class ChainEvent;
}

namespace solvane::Battle::BattleContext {

// Counts the hits of all players in the room as one chain.
class MultiCoopChainComponent final : public RuleComponent {
public:
    MultiCoopChainComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::End, Priority::Middle) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    void PlayableUpdate(float in_delta_time) override;
    // Removes the hit counter, which would otherwise be visible behind the results.
    Task<> Exit() override;

protected:
    void OnRemove() override;

private:
    Ref<ChainEvent> chain_event;
};

}
