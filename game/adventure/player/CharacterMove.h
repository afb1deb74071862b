#pragma once

#include "game/adventure/engine/AdventureActor.h"
#include "game/adventure/player/StoryWay.h"

namespace solvane {

class AdventurePresetItemGroup;

// The way of a character through a block: along its route, and then to its end.
class CharacterMove {
public:
    // From where it stands.
    CharacterMove(Ref<AdventureActor> in_actor, std::shared_ptr<const ScriptCharaModelInfo> in_record,
                  const Ref<AdventurePresetItemGroup>& preset);

    const Ref<AdventureActor> actor;
    const std::shared_ptr<const ScriptCharaModelInfo> record;

    // False when it is there.
    bool Step(float in_delta_time);
    // There at once.
    void Finish();

private:
    // A leg.
    void Begin();
    void Arrive() const;

    StoryWay way;
    // Before the leg, during it, and at the end of all.
    glm::quat turned = {1, 0, 0, 0}, facing = turned, at_end = turned;
};

}
