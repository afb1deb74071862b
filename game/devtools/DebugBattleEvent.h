#pragma once

#include "game/battle/ui/FieldBattleEvent.h"

namespace solvane {

// A battle against any enemies, for developers.
class DebugBattleEvent final : public FieldBattleEvent {
public:
    // Of the slot and of the spawn points that only this event fills.
    static constexpr int generate_id = -1, pos_id = -1;

    // False while there is a battle or a story, or another of these begins.
    static bool Start(std::vector<int> in_enemy_ids, glm::vec3 in_place);

    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // The server knows nothing of it.
    void SendBattleEnd() const override {}

private:
    static void WritePoints(size_t count, glm::vec3 place);
    Task<> Begin(std::vector<int> enemy_ids, glm::vec3 place);

    Task<> begun;
    Ref<SceneObject> marker;
};

}
