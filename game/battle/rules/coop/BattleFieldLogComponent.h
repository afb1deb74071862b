#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane {
class FieldLog;
}

namespace solvane::Battle::BattleContext {

// Passes the battle's log lines to the FieldLog in the battle's display, one line in each frame.
class BattleFieldLogComponent final : public RuleComponent {
public:
    BattleFieldLogComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void PlayableUpdate(float in_delta_time) override;

private:
    Ref<IBattleUIData> battle_ui;
    Ref<IBattleLogData> log_data;
    Ref<FieldLog> log_ui;
};

}
