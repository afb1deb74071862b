#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

// The first play is over, and the rest of the game is fetched. A quest of which this is a step waits there.
class TutorialEndEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

}
