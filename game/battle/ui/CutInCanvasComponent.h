#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// The screen on which cut-ins appear.
class CutInCanvasComponent final : public Behaviour {
public:
    // Set by the template: what they are put under.
    Ref<SceneObject> canvas_trans;
};

}
