#pragma once

#include "game/world/MapObjectGenerator.h"

namespace solvane {

class ModelGenerator;

// A place of a field where one object stands, which may look like a character.
class StandingObjectGenerator : public MapObjectGenerator {
protected:
    bool UpdateObject() override { return false; }
    void OnRemove() override { ReleaseModel(); }

    // Answers none when the object or the generator has gone before.
    Task<Ref<SceneObject>> CreateModel(SceneObject& made, int character_id, int costume_id,
                                       std::string animator_controller);
    void ReleaseModel();

private:
    Own<ModelGenerator> model_;
};

}
