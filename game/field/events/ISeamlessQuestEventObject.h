#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

// For events of quests that know the template they came from. When it is set, their step can end where the
// player stands: the template of the next step takes its place, and the field isn't built anew.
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
