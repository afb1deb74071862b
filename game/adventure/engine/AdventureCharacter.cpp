/*
 * Starts loading the character's model when the object is created, and completes the task behind
 * `Ready` from the generator's callback, once the model exists.
 */
#include "game/adventure/engine/AdventureCharacter.h"

#include "game/world/ModelGenerator.h"

namespace solvane {

AdventureCharacter::AdventureCharacter() = default;
AdventureCharacter::~AdventureCharacter() = default;

void AdventureCharacter::OnCreate() {
    model_generator = Make<ModelGenerator>(
        object(),
        ModelGenerator::Completed(this, [this](ModelGenerator&, SceneObject&) { ready.SetResult(); }));
    model_generator->CreateModelFromAnotherCharacterId(another_character_id, costume_id);
}

}
