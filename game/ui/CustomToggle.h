#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

// The game's toggle: it sounds when it changes.
class CustomToggle final : public Toggle {
public:
    void OnControllerClick() { OnSubmit(); }
    void OnSubmit() override;
};

}
