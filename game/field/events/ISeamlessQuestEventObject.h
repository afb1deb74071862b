#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

// For quest events that know which template has created them. If the template is set, that of the next step
// can replace it while the player stays in place. Otherwise the field has to be built again.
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
