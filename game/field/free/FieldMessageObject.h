#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

class FieldMessage;

// Shows a message when the player comes near. The object's id selects the text.
class FieldMessageObject : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override { ShowMessage().Forget(); }
    // Shows the speech balloon. Returns null if the player has walked away meanwhile.
    Task<Ref<FieldMessage>> ShowBalloon();

private:
    Task<> ShowMessage();
};

// A character that only stands in the field. Its `trigger_volume` is no trigger, but the character's solid
// body.
class FieldNPCObject final : public FieldObjectIcon {};

}
