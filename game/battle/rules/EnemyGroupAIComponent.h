#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Gives the enemies an EnemyGroupAI, which controls them as a group.
class EnemyGroupAIComponent : public RuleComponent {
public:
    EnemyGroupAIComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::Start | BattleComponentType::End,
                        Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void PlayableUpdate(float in_delta_time) override;
    Task<> Exit() override;

protected:
    void OnRemove() override;
    virtual Task<Ref<EnemyGroupAI>> CreateEnemyGroupAI();

    Ref<BattleContextDataBase> data;
    Ref<EnemyGroupAI> enemy_group_ai;

private:
    void Remove();
};

// Gives the enemies of a co-op battle an EnemyGroupAI. Each wave joins the group when the host announces the
// wave's start.
class MultiCoopEnemyGroupAIComponent final : public EnemyGroupAIComponent {
public:
    Task<> Enter() override;

protected:
    Task<Ref<EnemyGroupAI>> CreateEnemyGroupAI() override;

private:
    void NextWaveBattleStart(float in_wave_start_time);
};

}
