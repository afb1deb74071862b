#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/field/events/EventBase.h"

namespace solvane {

namespace Battle::BattleContext {
class BattleContextComponent2;
}

// Starts a battle in the open field and handles its result. Other code finds the event by its name
// "field_battle".
class FieldBattleEvent : public EventBase {
public:
    // The setup for a battle around `owner`, with the settings of the components on that object.
    static BattleSetup SetupOf(const SceneObject& owner, int generate_id);

    EventType GetEventType() const override { return EventType::Playable; }
    // Starts a battle around `in_owner_obj`, against the enemy group `in_generate_id`.
    void StartEvent(SceneObject& in_owner_obj, int in_generate_id);
    // Starts a battle with the rules that `in_context_comp` creates. The rules also handle the battle's
    // result, so this event only waits for the end of the battle.
    void StartEvent(Battle::BattleContext::BattleContextComponent2& in_context_comp);
    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // Reports the end of the battle to the server. Called only after a victory.
    virtual void SendBattleEnd() const;

private:
    void Begin();
    // Returns false while the battle is running.
    bool UpdateEvent();
    Task<> BattleRetry();

    BattleResult result{};
    BattleRestart::StartPlace start_place;
    // Kept for retries.
    BattleSetup setup;
    Ref<IEventBattleEnd> rules;
};

}
