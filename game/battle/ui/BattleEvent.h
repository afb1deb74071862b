#pragma once

#include "game/battle/flow/IEventBattleEnd.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

class BattleContextComponent;
class BattleEndAPIEvent;

// A quest step that is a battle. The event waits for the battle's result.
class BattleEvent : public QuestBaseEvent {
public:
    // Whether the victory is reported to the server before the quest step ends.
    bool create_battle_end_api_event = false;
    // Whether the battle's music continues after the battle.
    bool is_battle_end_keep_bgm = false;

    EventType GetEventType() const override;
    // Sets the component that starts the battle. Assign `is_battle_end_keep_bgm` first, because this function
    // copies the value to the component.
    void SetBattleContextComponent(BattleContextComponent& in_starter);

protected:
    Task<> StartEvent() override;
    bool UpdateEvent() override;
    Task<> EndEvent() override;

private:
    void SetPlayerSartPos() const;
    bool Clear();
    Task<> BattleRetry();
    Task<> BeginAgain();

    Ref<BattleContextComponent> battle_context_component;
    // The id of the battle's enemy group. Copied from `battle_context_component`, which may be removed before
    // the battle ends.
    int generate_id = 0;
    BattleResult result{};
    BattleRestart::StartPlace start_place;
    Ref<BattleEndAPIEvent> api_event;
    // Whether the request that reports the victory has been sent.
    bool is_reported = false;
};

// A battle in a co-op quest. CheckEvent doesn't compare the quest's step, because a player who joins late may
// be at another step.
class MultiplayBattleEvent final : public BattleEvent {
protected:
    bool CheckEvent() const override { return true; }
};

}
