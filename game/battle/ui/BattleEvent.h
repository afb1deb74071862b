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
    // Copies this event's `is_battle_end_keep_bgm` to `in_starter`, so set that field first.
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
    // The spawn slot of the enemies. Copied, because the battle may last longer than its
    // BattleContextComponent.
    int generate_id = 0;
    BattleResult result{};
    BattleRestart::StartPlace start_place;
    Ref<BattleEndAPIEvent> api_event;
    // Whether the request that reports the victory has been sent.
    bool is_reported = false;
};

// A battle in a co-op quest. It doesn't check the quest's current step, as players who join late find the
// battle already running.
class MultiplayBattleEvent final : public BattleEvent {
protected:
    bool CheckEvent() const override { return true; }
};

}
