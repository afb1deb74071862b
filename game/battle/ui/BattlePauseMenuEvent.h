#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

// The player pauses a battle: from the opening of its menu to its end. The world waits, unless others go on
// fighting in it.
class BattlePauseMenuEvent : public EventBase {
public:
    EventType GetEventType() const override;
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

protected:
    virtual void OnEndBattlePauseMenu();

private:
    Task<bool> Open();

    std::vector<PlayerUI::OverrideActionMapping> no_attack_mapping;
    Task<bool> opened;
};

// Of battles that the characters fight by themselves; whoever shows them is told.
class TeamConflictBattlePauseMenuEvent final : public BattlePauseMenuEvent {
public:
    void SetPauseMenuCloseAction(Callback<> in_action) { _pause_menu_close_action = std::move(in_action); }

protected:
    void OnEndBattlePauseMenu() override;

private:
    Callback<> _pause_menu_close_action;
};

}
