#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

class EffectIcon;

// Shows in the HUD which food still has an effect, and for how long.
class ActiveFood final : public Behaviour {
public:
    std::vector<Ref<EffectIcon>> icons;

protected:
    void OnFrame() override;
};

}
