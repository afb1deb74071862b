#pragma once

#include "game/battle/flow/TimeLimitBattleContext.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

class EventQuestBattleUI;

// A battle in which new enemies keep coming. The player wins when the time is up. Each defeated enemy brings
// points, and some bring extra time.
class MarathonEventBattleContext final : public TimeLimitBattleContext {
public:
    // Enemies that are spawned in turn, over and over.
    struct Rotation {
        std::vector<int> enemy_ids;
        size_t next = 0;
        std::vector<int> CreateObjectIds(int in_count);
    };
    struct Opponents {
        // Where the enemies are spawned. All enemies belong to the enemy group `slot.generate_id`.
        ObjectGenerator::Slot slot;
        // Ids of groups of spawn points. New enemies appear at the next group each time, or at
        // `slot.create_pos_id` if this list is empty.
        std::vector<int> pos_group_id_list;
        // How many normal enemies and bosses are in the field at the same time. New bosses are spawned
        // together, when all earlier bosses are gone.
        int pop_num_max = 0, boss_pop_num_max = 0;
        Rotation normal, boss;
        EnemyDeadAction enemy_dead_action;
    };
    MarathonEventBattleContext(BattleSetup in_setup, EventQuestBattleUI& in_ui, float in_time,
                               Opponents in_opponents);

    Task<> Enter() override;
    void Update(float in_delta_time) override;
    void Exit() override;
    bool IsEnd() override;
    bool IsGameOver() override { return false; }
    bool IsLastEnemy() override { return false; }
    bool IsLastEnemy(const BattleController&) override { return false; }

private:
    std::vector<int> MissingEnemies();
    int GetPosGroupId();
    Task<> CreateEnemy(std::vector<int> ids);

    Opponents opponents;
    size_t pos_group_id_index = 0;
    Task<> creation;
};

class MarathonEventBattleContextComponent final : public TimeLimitStarter {
public:
    // Groups of spawn points for the enemies that replace defeated ones. If empty, `pos_group_id` is used.
    std::vector<int> add_pos_group_id_list;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;

private:
    using Opponents = MarathonEventBattleContext::Opponents;
    Opponents GetOpponents(int boss_limit) const;
    void EnemyDeadAction(MasterRow<EnemyDataMasterData> in_enemy, Ref<EnemyController> in_controller);
    float AdditionalTime(float own_time) const;
    static Task<> ShowPoints(int points, Ref<SceneObject> enemy);

    Ref<EventQuestBattleUI> ui;
    int point_group_id = 0;
    int kill_num = 0;
};

}
