#pragma once

#include "game/battle/flow/IEventBattleEnd.h"
#include "game/field/events/EventBase.h"

namespace solvane {

// A battle against any enemies, for developers.
class DebugBattleEvent final : public EventBase {
public:
    // Of the slot that only this event fills.
    static constexpr int generate_id = -1;

    EventType GetEventType() const override { return EventType::Playable; }
    void StartEvent(std::vector<int> in_enemy_ids, int in_pos_id, Ref<SceneObject> in_owner_obj) {
        begun = Begin(std::move(in_enemy_ids), in_pos_id, std::move(in_owner_obj));
    }
    MainStateEvent Proc() override;

private:
    Task<> Begin(std::vector<int> enemy_ids, int pos_id, Ref<SceneObject> owner);

    Task<> begun;
    Ref<IEventBattleEnd> rules;
    BattleResult result{};
};

}
