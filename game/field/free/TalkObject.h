#pragma once

#include "game/world/FieldObjectIcon.h"

namespace solvane {

// An object in the field that offers a story when the player comes near.
class TalkObject final : public FieldObjectIcon {
protected:
    void PlayerComes() override;
};

}
