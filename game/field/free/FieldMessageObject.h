#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

class FieldMessage;

// Says something to whoever comes near. Its id is that of the text.
class FieldMessageObject : public FieldObjectIcon {
protected:
    void PlayerComes() override { ShowMessage().Forget(); }
    // None when the player has left meanwhile.
    Task<Ref<FieldMessage>> ShowBalloon();

private:
    Task<> ShowMessage();
};

// Somebody who only stands there, and is in the way once he does.
class FieldNPCObject final : public FieldObjectIcon {};

}
