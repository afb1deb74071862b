#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

// The first play is over, and the rest of the game is fetched. The quest waits at this step.
class TutorialEndEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

}
