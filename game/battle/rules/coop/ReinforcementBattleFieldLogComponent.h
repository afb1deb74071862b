#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Warns of the next wave shortly before it comes.
class ReinforcementBattleFieldLogComponent final : public RuleComponent {
public:
    ReinforcementBattleFieldLogComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::Start, Priority::Middle) {}

    // Set by the battle's object; the plain text serves where the table has none.
    std::string localize_table_name, localize_table_key, no_localize_text;
    // Seconds.
    float log_notification_time = 5;

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void PlayableUpdate(float in_delta_time) override;

private:
    std::string Text() const;

    Ref<IMultiCoopWaveData> waves;
    Ref<IBattleLogData> log;
    // Once for each wave.
    bool is_told = false;
};

}
