#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Something that the gamepad and keyboard can rest on. Reach one through `Ref<ControllerBase>`.
struct ControllerBase {
    // Shown while they do; may be none.
    virtual SceneObject* cursor() const = 0;
    virtual void SelectController() = 0;
    // Whether a grid's cursor may rest on it now.
    virtual bool CanSelect() const { return true; }
    virtual void CursorEnable(bool enable) {
        if (SceneObject* shown = cursor()) shown->SetActive(enable);
    }
};

}
