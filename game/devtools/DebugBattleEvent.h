#pragma once

#include "game/battle/ui/FieldBattleEvent.h"

namespace solvane {

// Starts a battle against chosen enemies in the field, for developers.
class DebugBattleEvent final : public FieldBattleEvent {
public:
    // Ids of the group of enemies and of its spawn points. Only this event uses them.
    static constexpr int generate_id = -1, pos_id = -1;

    // False while another battle runs or is being prepared, and during events that pause the field.
    static bool Start(std::vector<int> in_enemy_ids, glm::vec3 in_place);

    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // The server doesn't know of this battle.
    void SendBattleEnd() const override {}

private:
    static void WritePoints(size_t count, glm::vec3 place);
    Task<> Begin(std::vector<int> enemy_ids, glm::vec3 place);

    Task<> begun;
    Ref<SceneObject> marker;
};

}
