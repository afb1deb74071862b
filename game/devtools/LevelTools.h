#pragma once

#include "engine/scene/Template.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Marks a point of the grid.
class LDToolRootPoint final : public Behaviour {};

// Fills the BoxCollider on this object with a grid of points. A tool for level designers.
class LDToolSetRootPoint final : public Behaviour {
public:
    std::shared_ptr<const Template> pointTemplate;
    float setInterval = 1, pointScale = 0.5f;

    void RotePointCreate();
    void PointDelete();
};

// Presses a button when a key is pressed, such as "<Keyboard>/1".
class AssignDebugKey final : public Behaviour {
public:
    std::string debug_key_code;
    Ref<CustomButton> button;

protected:
    void OnFrame() override;
};

}
