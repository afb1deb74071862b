#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

class CutInCanvasComponent final : public Behaviour {
public:
    // Set by the object's template in content/: the parent of the cut-ins.
    Ref<SceneObject> canvas_trans;
};

}
