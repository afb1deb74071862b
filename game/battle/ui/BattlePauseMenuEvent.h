#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

// Opens the pause menu of a battle, and ends when the menu closes. The field is paused meanwhile, except in
// co-op.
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
    Task<bool> open_task;
};

// Opens the pause menu of a battle between AI-controlled teams, which the player only watches.
class TeamConflictBattlePauseMenuEvent final : public BattlePauseMenuEvent {
public:
    void SetPauseMenuCloseAction(Callback<> in_action) { _pause_menu_close_action = std::move(in_action); }

protected:
    void OnEndBattlePauseMenu() override;

private:
    Callback<> _pause_menu_close_action;
};

}
