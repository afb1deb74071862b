#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// An object in the field that offers a story when the player comes near.
class TalkObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override;
};

}
