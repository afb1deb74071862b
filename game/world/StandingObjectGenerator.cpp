/*
 * Hands the making of a character's model to a ModelGenerator, which is kept for as long as the
 * model is needed.
 */
#include "game/world/StandingObjectGenerator.h"

#include "game/world/ModelGenerator.h"

namespace solvane {

Task<Ref<SceneObject>> StandingObjectGenerator::CreateModel(SceneObject& made, int character_id,
                                                            int costume_id, std::string animator_controller) {
    model_generator_ = Make<ModelGenerator>(made);
    return model_generator_->CreateStandingCharacter(character_id, costume_id,
                                                     std::move(animator_controller));
}

// May be called repeatedly or before there is a model: the pointer is null then, and nothing
// happens.
void StandingObjectGenerator::ReleaseModel() {
    if (model_generator_) model_generator_->Release();
    model_generator_ = nullptr;
}

}
