#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class ModelGenerator;

// A figure of a story's preset, which makes its own model.
class AdventureCharacter final : public Behaviour {
public:
    AdventureCharacter();
    ~AdventureCharacter() override;

    // Set by the template. Without a costume it wears its usual one.
    int another_character_id = 0, costume_id = 0;

    // Done when it can be seen.
    Task<> Ready() const { return ready.task(); }

protected:
    void OnCreate() override;

private:
    Own<ModelGenerator> model_generator;
    TaskSource<> ready;
};

}
