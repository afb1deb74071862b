#pragma once

#include "game/adventure/engine/AdventureActor.h"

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
    struct Leg {
        glm::vec3 goal;
        glm::quat facing;
        float seconds;
        // On a route it turns to its way first.
        bool is_route;
    };
    void Begin();

    std::deque<Leg> legs;
    // Of the leg that it is on.
    glm::vec3 from = {0, 0, 0};
    glm::quat turned = {1, 0, 0, 0};
    float time = 0;
};

}
