#pragma once

#include "engine/scene/Template.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Marks a point of the grid.
class LDToolRootPoint final : public Behaviour {};

// Fills the box volume beside it with a grid of points, for those who build fields.
class LDToolSetRootPoint final : public Behaviour {
public:
    std::shared_ptr<const Template> pointTemplate;
    float setInterval = 1, pointScale = 0.5f;

    void RotePointCreate();
    void PointDelete();
};

// Presses a button by a key: "<Keyboard>/1".
class AssignDebugKey final : public Behaviour {
public:
    std::string debug_key_code;
    Ref<CustomButton> button;

protected:
    void OnFrame() override;
};

}
