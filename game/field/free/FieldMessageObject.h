#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

class FieldMessage;

// Shows a message when the player comes near. The object's id is that of the text.
class FieldMessageObject : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override { ShowMessage().Forget(); }
    // Returns none if the player has left meanwhile.
    Task<Ref<FieldMessage>> ShowBalloon();

private:
    Task<> ShowMessage();
};

// A character that only stands in the field. `reach` is its body, which blocks the way once the character is
// ready.
class FieldNPCObject final : public FieldObjectIcon {};

}
