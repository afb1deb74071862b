#pragma once

#include "engine/core/Object.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/world/FieldObject.h"

namespace solvane {

// Plays a story over the field for an event. Until the story has ended, the HUD is hidden and the player
// can't control the character.
class FieldStory final : public Object {
public:
    // Waits until the player can act in the field, for example after a menu; at most ten seconds.
    static Task<> WaitForField();

    // Plays the whole story.
    Task<> Play(int script_id, Ref<FieldObject> talker = {}, bool ignore_turn = false);
    // `Play` in separate steps, for events that do something in between. `Start` is done as soon as the story
    // plays. If loading fails, the player can try again or go to the title.
    Task<> Start(int script_id, Ref<FieldObject> talker, bool ignore_turn);
    // Whether the story has ended, or other code has closed it.
    bool IsOver() const;
    // Closes the story, even while it plays, and shows the HUD again. `stays_dark` leaves a dark screen as it
    // is, for events that lead to another field.
    Task<> End(bool stays_dark = false);

private:
    static Task<> Load(int script_id, Ref<FieldObject> talker, bool ignore_turn);

    // The input map to restore at the end. Empty while no story plays.
    std::optional<SolvaneActionsAssessor::ActionMapID> keep_action_map_id;
};

}
