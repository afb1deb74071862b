#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// An element of a screen that the cursor of the gamepad and keyboard can be on. Refer to it by
// `Ref<ControllerBase>`.
struct ControllerBase {
    // The highlight that is shown while this element is selected; may be null.
    virtual SceneObject* cursor() const = 0;
    virtual void SelectController() = 0;
    // Whether the cursor can be on this element now.
    virtual bool CanSelect() const { return true; }
    virtual void CursorEnable(bool enable) {
        if (SceneObject* shown = cursor()) shown->SetActive(enable);
    }
};

}
