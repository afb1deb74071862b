#pragma once

#include "game/battle/control/EnemyKinds.h"

namespace solvane {

// An enemy for testing skills. It stands still, guards on demand, and revives with full HP after it has died.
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
    // The caller chooses the kind of HP bar with the functions below.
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

// Behaves like any other enemy, because the game doesn't read this `enemy_type`.
class TestBossController final : public EnemyController {
public:
    EnemyType enemy_type = EnemyType::Boss;
};

class SkillTestEnemyControllerComponent final : public EnemyControllerComponent<SkillTestEnemyController> {};
class TestBossControllerComponent final : public EnemyControllerComponent<TestBossController> {};

}
