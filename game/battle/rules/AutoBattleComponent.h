#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/field/events/EventManager.h"

namespace solvane::Battle::BattleContext {

// Switches auto battle on or off, as the player last chose, and explains it before the player's first battle.
class AutoBattleComponent final : public RuleComponent {
public:
    AutoBattleComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Enter() override {
        const std::string message = BattleSteps::SetAutoBattle();
        if (message.empty()) co_return;
        const TaskSource<> shown;
        EventManager::instance()
            ->CreateEvent<OpeningMessageEvent>(EventData())
            ->Start({{0, {message}}}, [shown] { shown.SetResult(); });
        co_await shown.task();
    }
};

}
