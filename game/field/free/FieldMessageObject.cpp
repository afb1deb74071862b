/*
 * Creates a speech balloon that follows the object at a height of 2, and for plain message objects
 * fills it with the text for the object's id once the balloon exists.
 */
#include "game/field/free/FieldMessageObject.h"

#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/FieldMessage.h"

namespace solvane {

Task<Ref<FieldMessage>> FieldMessageObject::ShowBalloon() {
    const auto made = co_await icon_data.Await(
        WorldLabels()->CreateFollwingSuggestUI("UI/Suggest/FieldMessageIcon", &object(), {0, 2, 0}));
    co_return made ? made->created_object->Get<FieldMessage>() : nullptr;
}

Task<> FieldMessageObject::ShowMessage() {
    if (const auto balloon = co_await ShowBalloon()) balloon->SetMessage(field_object_parameter->id);
}

}
