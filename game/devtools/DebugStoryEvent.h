#pragma once

#include "game/field/events/FieldStory.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// Lets developers play any story while they are in a field.
class DebugStoryEvent final : public TaskEvent {
public:
    // Plays the story with this id. Does nothing during a battle or another event that pauses the field.
    static void Start(int script_id);

protected:
    Task<MainStateEvent> Run() override;

private:
    Own<FieldStory> story = Make<FieldStory>();
};

}
