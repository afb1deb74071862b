#pragma once

#include "engine/core/StateMachine.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

// Controls a group of enemies in rounds. The enemies take their places around the player, then some of them
// attack while the others keep their distance. Now and then an enemy taunts the player.
class EnemyGroupAI : public Behaviour {
public:
    // Squared distance. An enemy isn't sent to a place that is nearer to the enemy than this.
    float min_wait_point_distance = 20;

    // The living enemies, and those that attack in this round.
    std::vector<Ref<EnemyController>> enemy_list, attacker;
    Ref<EnemyController> goad_enemy;

    const EnemyGroupAISettingData& data() const { return data_; }
    float delta_time() const { return delta_time_; }

    // Without `in_goad_data` the group uses the common settings for taunts.
    void Initialize(EnemyGroupAISettingData in_data);
    virtual void Initialize(EnemyGroupAISettingData in_data, GoadData in_goad_data);
    void PlayableUpdate(float in_delta_time);
    // Fills `enemy_list` again, with all enemies of the group `data().generate_id`. Keeps the old list if
    // this group has no enemies.
    virtual void ResetEnemyList();
    // The new settings apply from the next update. Without a value nothing changes.
    void ChangeEnemyGroupAISettingData(std::optional<EnemyGroupAISettingData> in_data);
    void SendStateMachineMoveState();

    // Events for the group's state machine.
    enum ActionID { Move, AttackerSelector, Attack };
    void SendEvent(ActionID in_event) { state_machine->SendEvent(in_event); }
    void CreateMovePointData();
    // Finds the nearest free place for an enemy and reserves it. The result is relative to the enemy's
    // target.
    glm::vec3 GetWaitPoint(const EnemyController& in_enemy);
    void GoadTimeUpdate() { goad_time -= delta_time_; }
    void GoadLottery();
    void PlayGoadVoice();

protected:
    virtual void StateMachineInitialize();
    // Adds enemies to the group and gives them its settings.
    void AddEnemies(const std::vector<Ref<EnemyController>>& in_enemies);

    Own<StateMachine<EnemyGroupAI>> state_machine;

private:
    Ref<EnemyController> GetGoadEnmey(const std::vector<Ref<EnemyController>>& in_enemy_list) const;

    EnemyGroupAISettingData data_;
    std::optional<EnemyGroupAISettingData> next_group_ai_setting_data;
    GoadData goad_data;
    float delta_time_ = 0;
    // Places around the enemies' target that no enemy has taken yet, relative to the target.
    std::vector<glm::vec3> point_data_list;
    // Seconds until an enemy may taunt again.
    float goad_time = 0;
};

}
