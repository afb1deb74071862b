#pragma once

#include "game/battle/control/EnemyKinds.h"

namespace solvane {

// For trying skills: it stands, guards on demand, and gets up again with all its HP when it has died.
class SkillTestEnemyController final : public EnemyController {
public:
    EnemyType enemy_type = EnemyType::Normal;
    bool is_last_hit = false;

    EnemyType GetEnemyType() const override { return enemy_type; }
    void SetEnemyType(EnemyType in_type) { enemy_type = in_type; }
    void Initialize() override;
    void Guard(const GameSkillParameter& in_guard_skill_param) override;
    void SendDeadStartState() override;
    void LastHit(int in_character_id, SkillType in_skill_type, bool is_player_root_trans) override;
    void DisappearedHp() override;
    // Whoever tries skills makes the bar that he wants to see.
    Task<> CreateHpBar() override { co_return; }
    Task<> ExternalCreateHpBar();
    Task<> ExternalCreateMultipleHpBar();
    Task<> ExternalCreateStatusEffectIconList() { return CreateStatusEffectIconList(); }

protected:
    void AttackAction() override { EndOrder(); }
    void PatrolAction() override {}
    void DeadAnimEnd() override;

private:
    Ref<MultipleGauge> multiple_gauge;
};

// An enemy that carries a rank for those who look at it.
class TestBossController final : public EnemyController {
public:
    EnemyType enemy_type = EnemyType::Boss;
};

class SkillTestEnemyControllerComponent final : public EnemyControllerComponent<SkillTestEnemyController> {};
class TestBossControllerComponent final : public EnemyControllerComponent<TestBossController> {};

}
