#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/data/BattleStatus.h"

namespace solvane {

class MultipleGauge;

// Controls a boss, which has several HP gauges. With each gauge the boss gets new battle values, skills and
// abilities, and may fly into a rage. `Enemy` is the base class: EnemyController, or MultiplayEnemyController
// in co-op battles.
template <class Enemy> class BossOf : public Enemy {
public:
    BossOf();
    ~BossOf() override;

    Ref<MultipleGauge> multiple_gauge;

    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::Boss; }
    void Action(float in_delta_time) override;
    Task<> CreateHpBar() override;
    Task<> CreateNextEnemyData(MasterRows<EnemyStatusMasterData> in_status_list) override;
    void DisappearedHp() override;
    void CashBuffDirectionLevel() override;

    void DequeueNextEnemyData() override;
    void ChangeStatus() override;
    void FallGauge(int in_max_hp) override;
    void HPGaugeChangeEnd() override;
    void ChangeSkillList() override;

protected:
    using Enemy::AddAngerOverrideOrder, Enemy::AddOverrideOrder, Enemy::battle_component,
        Enemy::CreateStatusEffectIconList, Enemy::dead_hp_memory_hide, Enemy::EndOrder,
        Enemy::GetBattleParameter, Enemy::GetBoneTransform, Enemy::hp_bar, Enemy::MakeHpBar,
        Enemy::max_hp_gauge, Enemy::PushActionButton, Enemy::RemoveOverrideOrder, Enemy::SendEvent,
        Enemy::SetOrder, Enemy::state_machine;
    void StateMachineTransitionInitialize() override;
    void HPGaugeChangeAction() override;
    void AngerAction() override;

private:
    // The battle values, skills and abilities that the boss gets when its next HP gauge begins.
    struct NextEnemyData {
        BattleStatus status;
        BattlePawnActionStateMachine::ActiveSkills skill_list;
        Own<skill::PassiveSkill> ability;
        std::vector<GameAbilityParmeter> ability_skills;
    };
    Task<> CreateSkill(std::shared_ptr<NextEnemyData> data, int skill_set_id);
    Task<> CreateAbility(std::shared_ptr<NextEnemyData> data, int skill_set_id);
    void BuffEffectDirection();

    std::deque<std::shared_ptr<NextEnemyData>> next_enemy_data_que;
    // The data for the boss's next HP gauge while the boss switches to it; null at other times.
    std::shared_ptr<NextEnemyData> next_enemy_data;
    // An aura shows how strong the boss's buffs are. `cash_buff_direction_level` is their current strength,
    // `current_level` the strength that the aura shows, and `current_effect` its particle effect.
    int cash_buff_direction_level = 0;
    int current_level = 0;
    std::string current_effect;
};

class BossController final : public BossOf<EnemyController> {};

}
