#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

// Base of quest events that were created by a template in the field. If `QuestObject` is set, the objects of
// the next step can replace it while the player stays in the field. Otherwise the field is loaded again.
class ISeamlessQuestEventObject {
public:
    // The root object that was created from the quest step's template.
    const Ref<SceneObject>& QuestObject() const { return quest_object; }
    void SetQuestObject(Ref<SceneObject> in_quest_object) { quest_object = std::move(in_quest_object); }

protected:
    ~ISeamlessQuestEventObject() = default;

private:
    Ref<SceneObject> quest_object;
};

}
