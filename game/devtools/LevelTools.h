#pragma once

#include "engine/scene/Template.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Marks an object as a grid point that LDToolSetRootPoint has created.
class LDToolRootPoint final : public Behaviour {};

// Fills the BoxCollider on this object with a grid of points. A tool for level designers.
class LDToolSetRootPoint final : public Behaviour {
public:
    std::shared_ptr<const Template> pointTemplate;
    float setInterval = 1, pointScale = 0.5f;

    void RotePointCreate();
    void PointDelete();
};

// Presses `button` when the player presses the key `debug_key_code`, such as "<Keyboard>/1".
class AssignDebugKey final : public Behaviour {
public:
    std::string debug_key_code;
    Ref<CustomButton> button;

protected:
    void OnFrame() override;
};

}
