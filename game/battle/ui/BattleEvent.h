#pragma once

#include "game/battle/flow/IEventBattleEnd.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

class BattleContextComponent;
class BattleEndAPIEvent;

// A step of a quest that is a battle. The player fights while the event watches.
class BattleEvent : public QuestBaseEvent {
public:
    // The server is told of the victory before the step ends.
    bool create_battle_end_api_event = false;
    // The music goes on after the battle.
    bool is_battle_end_keep_bgm = false;

    EventType GetEventType() const override;
    // Set the music's flag before.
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
    // Of its enemies; the battle may outlast its place.
    int generate_id = 0;
    BattleResult result{};
    BattleRestart::StartPlace start_place;
    Ref<BattleEndAPIEvent> api_event;
    // The server hears of the victory.
    bool is_reported = false;
};

// Of a quest that is played with others. Who comes later finds the battle begun, so it waits for no step.
class MultiplayBattleEvent final : public BattleEvent {
protected:
    bool CheckEvent() const override { return true; }
};

}
