#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// The canvas for cut-ins.
class CutInCanvasComponent final : public Behaviour {
public:
    // Set by the template: the parent of the cut-ins.
    Ref<SceneObject> canvas_trans;
};

}
