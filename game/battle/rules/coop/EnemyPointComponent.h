#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Counts the event points for the enemies that the players of a multiplayer room defeat.
class EnemyPointComponent : public RuleComponent, public IEnemyPointComponent {
public:
    EnemyPointComponent() : RuleComponent(BattleComponentType::None, Priority::Low) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

    int GetEnemyPoint() const override { return points->enemy_point; }
    void SetEnemyPoint(int in_point) override;
    void AddEnemydPoint(int in_add_point, glm::vec3 in_field_ui_pos) override;
    void AddEnemyPointFromEnemyId(int in_enemy_id, glm::vec3 in_field_ui_pos) override {
        AddEnemydPoint(GetEnemyPoint(in_enemy_id), in_field_ui_pos);
    }

protected:
    void OnRemove() override;
    // The points for one enemy. This class takes them from EventEnemyPointMaster.
    virtual int GetEnemyPoint(int in_enemy_id) const;

private:
    static Task<> CreateFieldPointUI(int in_point, glm::vec3 in_position);

    Ref<IEnemyPointData> points;
    int enemy_point_group_id = 0;
};

// Counts event points in co-op quests. The points for each enemy are in MultiCoopEnemyPointMasterData.
class MultiCoopEnemyPointComponent final : public EnemyPointComponent {
protected:
    int GetEnemyPoint(int in_enemy_id) const override;
};

}
