#pragma once

#include "game/field/events/TaskEvent.h"
#include "game/field/main/PlayerUI.h"

// What the menu buttons of the display open.
namespace solvane {

void OpenHudMenu(PlayerUI::MenuButtonID in_id);

// The side menu, over the field.
class SubMenuEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

// The way home out of a quest, for whoever means it.
class LeaveQuestEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

// What a quest of the day asks for; the player may give it up.
class InformationEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
    Task<bool> Retire(int quest_id);
};

}
