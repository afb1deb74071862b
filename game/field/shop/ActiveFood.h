#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

class EffectIcon;

// What the player has eaten, and how long it still works, in the display of the field.
class ActiveFood final : public Behaviour {
public:
    std::vector<Ref<EffectIcon>> icons;

protected:
    void OnFrame() override;
};

}
