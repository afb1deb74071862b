#pragma once

#include "game/adventure/engine/AdventureActor.h"
#include "game/adventure/player/StoryWay.h"

namespace solvane {

class AdventurePresetItemGroup;

// Moves a character during a block of a story's script: along the route in `record`, and then to the
// `endTransform` in `record`.
class CharacterMove {
public:
    // The move begins where the character stands now.
    CharacterMove(Ref<AdventureActor> in_actor, std::shared_ptr<const ScriptCharaModelInfo> in_record,
                  const Ref<AdventurePresetItemGroup>& preset);

    const Ref<AdventureActor> actor;
    const std::shared_ptr<const ScriptCharaModelInfo> record;

    // Returns false when the character has arrived.
    bool Step(float in_delta_time);
    // Puts the character at the end of the move at once.
    void Finish();

private:
    // Begins the next section of `way`.
    void Begin();
    void Arrive() const;

    StoryWay way;
    // The rotation at the start of the current section of `way`, the rotation to which the character turns on
    // this section, and the rotation at the end of the whole move.
    glm::quat start_rotation = {1, 0, 0, 0}, section_rotation = start_rotation, end_rotation = start_rotation;
};

}
