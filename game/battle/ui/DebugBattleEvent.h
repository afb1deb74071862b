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
    Task<> StartEvent(std::vector<int> in_enemy_ids, int in_pos_id, Ref<SceneObject> in_owner_obj);
    MainStateEvent Proc() override;

private:
    BattleResult result{};
};

}
