#pragma once

#include "engine/core/StateMachine.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

// Leads the enemies of one spawn slot: they take their places around the player, some of them attack while
// the others keep their distance, and then all begin anew. Now and then one of them taunts.
class EnemyGroupAI : public Behaviour {
public:
    // Squared. Nobody is sent to a place that is nearer to him.
    float min_wait_point_distance = 20;

    // Those who live, and those of them whose turn it is.
    std::vector<Ref<EnemyController>> enemy_list, attacker;
    Ref<EnemyController> goad_enemy;

    const EnemyGroupAISettingData& data() const { return data_; }
    float delta_time() const { return delta_time_; }

    // With the taunts that all groups share, or with others.
    void Initialize(EnemyGroupAISettingData in_data);
    virtual void Initialize(EnemyGroupAISettingData in_data, GoadData in_goad_data);
    void PlayableUpdate(float in_delta_time);
    // Takes in whoever was spawned in the slot since.
    virtual void ResetEnemyList();
    // From the next step on; none keeps the present one.
    void ChangeEnemyGroupAISettingData(std::optional<EnemyGroupAISettingData> in_data);
    void SendStateMachineMoveState();

    // What its states share.
    enum ActionID { Move, AttackerSelector, Attack };
    void SendEvent(ActionID in_event) { state_machine->SendEvent(in_event); }
    void CreateMovePointData();
    // Takes the next place for somebody, seen from his target.
    glm::vec3 GetWaitPoint(const EnemyController& in_enemy);
    void GoadTimeUpdate() { goad_time -= delta_time_; }
    void GoadLottery();
    void PlayGoadVoice();

protected:
    virtual void StateMachineInitialize();
    // Takes them into the group, as it is led.
    void Join(const std::vector<Ref<EnemyController>>& in_enemies);

    Own<StateMachine<EnemyGroupAI>> state_machine;

private:
    Ref<EnemyController> GetGoadEnmey(const std::vector<Ref<EnemyController>>& in_enemy_list) const;

    EnemyGroupAISettingData data_;
    std::optional<EnemyGroupAISettingData> next_group_ai_setting_data;
    GoadData goad_data;
    float delta_time_ = 0;
    // Places that nobody has taken yet in this round.
    std::vector<glm::vec3> point_data_list;
    // Until somebody may taunt again.
    float goad_time = 0;
};

}
