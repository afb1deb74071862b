#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/data/BattleStatus.h"

namespace solvane {

class MultipleGauge;

// An enemy with several HP gauges. With each it takes new values, skills and an ability, and may fly into a
// rage.
class BossController : public EnemyController {
public:
    BossController();
    ~BossController() override;

    Ref<MultipleGauge> multiple_gauge;

    EnemyType GetEnemyType() const override { return EnemyType::Boss; }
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
    void StateMachineTransitionInitialize() override;
    void HPGaugeChangeAction() override;
    void AngerAction() override;

private:
    // One of its later gauges.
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
    // While it changes to it.
    std::shared_ptr<NextEnemyData> next_enemy_data;
    // How strongly its aura shines, and the effect that shows it.
    int cash_buff_direction_level = 0;
    int current_level = 0;
    std::string current_effect;
};

}
