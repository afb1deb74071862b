#pragma once

#include "game/battle/ui/FieldBattleEvent.h"

namespace solvane {

// Starts a battle against chosen enemies in the field, for developers.
class DebugBattleEvent final : public FieldBattleEvent {
public:
    // The ids of the enemy group and of its spawn points, which only this event uses.
    static constexpr int generate_id = -1, pos_id = -1;

    // Returns false without starting a battle if another one runs or is being prepared, or if an event pauses
    // the field.
    static bool Start(std::vector<int> in_enemy_ids, glm::vec3 in_place);

    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // The server doesn't know of this battle.
    void SendBattleEnd() const override {}

private:
    static void WritePoints(size_t count, glm::vec3 place);
    Task<> Begin(std::vector<int> enemy_ids, glm::vec3 place);

    Task<> begin_task;
    Ref<SceneObject> marker;
};

}
