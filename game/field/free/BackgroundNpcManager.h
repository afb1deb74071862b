#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// The crowd of the field.
class BackgroundNpcManager : public Behaviour {
public:
    // More of them may come.
    bool create_enables = true;

    // Nobody of it is seen from now on.
    virtual void DissembleObject() = 0;
};

}
