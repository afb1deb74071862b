#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// Something in the field that has a story to tell whoever comes near.
class TalkObject final : public FieldObjectIcon {
protected:
    void PlayerComes() override;
};

}
