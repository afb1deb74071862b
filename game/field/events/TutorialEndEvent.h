#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

// Ends the first part of the game, and leads to the download of the rest. If this event is a step of a quest,
// the quest stays at that step.
class TutorialEndEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

}
