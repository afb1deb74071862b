/*
 * A high-priority music rule: Init looks up the music part of the shared battle data, Enter starts
 * that music, and Exit decides whether the earlier music returns.
 */
#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Plays the battle's music. After the battle, plays the earlier music again, unless `is_battle_end_keep_bgm`
// is set.
class BattleBGMComponent final : public RuleComponent {
public:
    BattleBGMComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data.As<IBattleBGMData>();
        // Enter and Exit dereference `data` unchecked, so this rule may take part only in a battle
        // whose data has an IBattleBGMData part.
        ParticipateIf(bool(data));
        co_return;
    }
    Task<> Enter() override {
        BattleManager::instance()->music.Play(data->battle_bgm_data);
        co_return;
    }
    Task<> Exit() override {
        if (!data->battle_bgm_data.is_battle_end_keep_bgm)
            BattleManager::instance()->music.Restore(data->battle_bgm_data);
        co_return;
    }

private:
    Ref<IBattleBGMData> data;
};

}
