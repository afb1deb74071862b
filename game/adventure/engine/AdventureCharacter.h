#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class ModelGenerator;

// Loads the model of a character that is created for a story.
class AdventureCharacter final : public Behaviour {
public:
    AdventureCharacter();
    ~AdventureCharacter() override;

    // Set by the object's template in content/: the id of the character's variant
    // (AnotherCharacterMasterData), and the id of the costume. Costume 0 is the usual one.
    int another_character_id = 0, costume_id = 0;

    // Completes when the character's model is loaded.
    Task<> Ready() const { return ready.task(); }

protected:
    void OnCreate() override;

private:
    Own<ModelGenerator> model_generator;
    TaskSource<> ready;
};

}
