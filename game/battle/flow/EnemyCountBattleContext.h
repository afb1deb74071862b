#pragma once

#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/ui/DailyQuestBattleUI.h"

namespace solvane {

// A GroupBattleContext that shows how many enemies are left.
class EnemyCountBattleContext final : public GroupBattleContext {
public:
    EnemyCountBattleContext(BattleSetup in_setup, DailyQuestBattleUI& in_ui, int in_wave_max)
        : GroupBattleContext(std::move(in_setup)), daily_quest_battle_ui(&in_ui) {
        battle_ui = &in_ui.object();
        in_ui.SetEnemyCount([rules = Ref(this)] { return rules->GetTargetlist(); }, in_wave_max);
    }

    void Update(float in_delta_time) override {
        GroupBattleContext::Update(in_delta_time);
        daily_quest_battle_ui->DailyQuestBattleUIUpdate();
    }
    void BattleEnd(BattleResult in_result) override {
        if (in_result == BattleResult::Clear) daily_quest_battle_ui->SetEnemyCount(0);
        GroupBattleContext::BattleEnd(in_result);
    }

private:
    const Ref<DailyQuestBattleUI> daily_quest_battle_ui;
};

}
