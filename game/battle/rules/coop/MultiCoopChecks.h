#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// The battle is won when all enemies in the battle's ITargetEnemyList are dead.
class MultiCoopClearCheckComponent final : public RuleComponent, public IDebugBattleEndComponent {
public:
    MultiCoopClearCheckComponent() : RuleComponent(BattleComponentType::ClearCheck, Priority::Low) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    BattleResult Result() override;
    void ForceBattleEnd(bool is_win) override { is_debug |= is_win; }

private:
    Ref<ITargetEnemyList> targets;
    bool is_debug = false;
};

// The battle is lost when the room's time is up.
class MultiCoopGameOverCheckComponent final : public RuleComponent, public IDebugBattleEndComponent {
public:
    MultiCoopGameOverCheckComponent() : RuleComponent(BattleComponentType::GameOverCheck, Priority::High) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    BattleResult Result() override;
    void ForceBattleEnd(bool is_win) override { is_debug |= !is_win; }

private:
    bool is_debug = false;
};

// Records the enemies whose death the host has reported.
class MultiCoopEnemyDeadCountComponent final : public RuleComponent {
public:
    MultiCoopEnemyDeadCountComponent() : RuleComponent(BattleComponentType::None, Priority::High) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

private:
    void AddEemyDeadCount(std::string in_enmey_user_id, int in_enemy_id, glm::vec3 in_pos);

    Ref<IEnemyDeadCountData> dead_count_data;
};

}
