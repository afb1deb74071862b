#pragma once

#include "game/field/events/FieldStory.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// Plays any story over the field, for developers.
class DebugStoryEvent final : public TaskEvent {
public:
    // Nothing while another one plays, or in a battle.
    static void Start(int script_id);

protected:
    Task<MainStateEvent> Run() override;

private:
    Own<FieldStory> story = Make<FieldStory>();
};

}
