#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// One of the player's choices.
class AdventureSelectButton final : public Behaviour {
public:
    Ref<CustomButton> button;
    Ref<Label> MessageText;
    // Shown once it was taken.
    Ref<SceneObject> picked;
};

}
