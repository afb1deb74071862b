#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Warns of the next wave shortly before it comes.
class ReinforcementBattleFieldLogComponent final : public RuleComponent {
public:
    ReinforcementBattleFieldLogComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::Start, Priority::Middle) {}

    // Set by the object's template in content/. `no_localize_text` is used if the table has no such text.
    std::string localize_table_name, localize_table_key, no_localize_text;
    // Seconds between the warning and the wave.
    float log_notification_time = 5;

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void PlayableUpdate(float in_delta_time) override;

private:
    std::string Text() const;

    Ref<IMultiCoopWaveData> waves;
    Ref<IBattleLogData> log;
    bool is_wave_announced = false;
};

}
