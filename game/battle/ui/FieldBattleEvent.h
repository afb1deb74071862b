#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/field/events/EventBase.h"

namespace solvane {

namespace Battle::BattleContext {
class BattleContextComponent2;
}

// One battle in the open field, from its start to what follows from its result. It runs beside the player's
// control; others find it under the name "field_battle".
class FieldBattleEvent : public EventBase {
public:
    // Of a battle around this object, with what was set on it.
    static BattleSetup SetupOf(const SceneObject& owner, int generate_id);

    EventType GetEventType() const override { return EventType::Playable; }
    // Against the enemies of a slot, around who owns them.
    void StartEvent(SceneObject& in_owner_obj, int in_generate_id);
    // By rules that were put on the place; they also see to its end.
    void StartEvent(Battle::BattleContext::BattleContextComponent2& in_context_comp);
    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // After a victory.
    virtual void SendBattleEnd() const;

private:
    void Begin();
    // False while the battle goes on.
    bool UpdateEvent();
    Task<> BattleRetry();

    BattleResult result{};
    BattleRestart::StartPlace start_place;
    // For all tries.
    BattleSetup setup;
    Ref<IEventBattleEnd> rules;
};

}
