#pragma once

#include "game/world/MapObjectGenerator.h"

namespace solvane {

class ModelGenerator;

// Base of generators for a single object that the player can't defeat or collect, such as a character who
// stands in the field.
class StandingObjectGenerator : public MapObjectGenerator {
protected:
    bool UpdateObject() override { return false; }
    void OnRemove() override { ReleaseModel(); }

    // Creates the character's model. Returns null if the object or the generator is removed before the model
    // is complete.
    Task<Ref<SceneObject>> CreateModel(SceneObject& made, int character_id, int costume_id,
                                       std::string animator_controller);
    void ReleaseModel();

private:
    Own<ModelGenerator> model_generator_;
};

}
