#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Delays the end of the battle until the last hit has been shown.
class FinishDirectionWaitComponent final : public RuleComponent {
public:
    FinishDirectionWaitComponent() : RuleComponent(BattleComponentType::End, Priority::High) {}

    Task<> Exit() override {
        const Ref<LastHitDirection> last_hit = BattleManager::instance()->last_hit_direction;
        co_await Until([last_hit] { return !last_hit->is_last_hit_direction; });
    }
};

}
