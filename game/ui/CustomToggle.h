#pragma once

#include "engine/ui/Controls.h"
#include "game/input/ControllerBase.h"

namespace solvane {

// The game's toggle. It plays a sound when the player changes it.
class CustomToggle final : public Toggle, public ControllerBase {
public:
    // Shown while the toggle has the focus of gamepad or keyboard; may be null.
    Ref<SceneObject> _cursorParent;

    void OnControllerClick() { OnSubmit(); }
    SceneObject* cursor() const override { return _cursorParent.Get(); }
    void SelectController() override { OnControllerClick(); }
    void OnSubmit() override;
};

}
