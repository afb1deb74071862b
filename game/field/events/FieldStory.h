#pragma once

#include "engine/core/Object.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/world/FieldObject.h"

namespace solvane {

// A story that an event plays over the field: the display goes out and the player's hands are off, until it
// is over and the field is there again.
class FieldStory final : public Object {
public:
    // The player may still be in a menu. After ten seconds nobody waits for that any more.
    static Task<> WaitForField();

    // From its beginning to its end.
    Task<> Play(int script_id, Ref<FieldObject> talker = {}, bool ignore_turn = false);
    // The same in steps. Done when it plays; when it can't, the player chooses between another try and the
    // title.
    Task<> Start(int script_id, Ref<FieldObject> talker, bool ignore_turn);
    // Also when somebody has closed it.
    bool IsOver() const;
    // Breaks it off if need be. The field stays dark for whoever goes on elsewhere.
    Task<> End(bool stays_dark = false);

private:
    static Task<> Load(int script_id, Ref<FieldObject> talker, bool ignore_turn);

    // None while the field is the player's.
    std::optional<SolvaneActionsAssessor::ActionMapID> keep_action_map_id;
};

}
