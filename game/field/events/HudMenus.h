#pragma once

#include "game/field/events/TaskEvent.h"
#include "game/field/main/PlayerUI.h"

// Field events that open the menus of the HUD's buttons.
namespace solvane {

void OpenHudMenu(PlayerUI::MenuButtonID in_id);

// Opens the sub menu on the right side of the screen.
class SubMenuEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

// Asks whether the player wants to leave the field and go home.
class LeaveQuestEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

// Shows the goal of a daily quest, and lets the player give up the quest.
class InformationEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
    Task<bool> Retire(int quest_id);
};

}
