#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

// Base of quest events after which the quest's next step can begin without loading the field again. This
// works only if `QuestObject` is set, because the next step's objects replace that object.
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
