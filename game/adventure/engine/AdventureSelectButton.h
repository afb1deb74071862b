#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The button of one of the player's choices.
class AdventureSelectButton final : public Behaviour {
public:
    Ref<CustomButton> button;
    Ref<Label> MessageText;
    // Shown on the button that the player has chosen.
    Ref<SceneObject> picked;
};

}
