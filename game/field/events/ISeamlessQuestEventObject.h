#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

// Base of quest events that know the template that has created them. If QuestObject is set, the next step's
// template can replace it while the player stays in place. Otherwise the field has to be built again.
class ISeamlessQuestEventObject {
public:
    // The root of the step's template.
    const Ref<SceneObject>& QuestObject() const { return quest_object; }
    void SetQuestObject(Ref<SceneObject> in_quest_object) { quest_object = std::move(in_quest_object); }

protected:
    ~ISeamlessQuestEventObject() = default;

private:
    Ref<SceneObject> quest_object;
};

}
