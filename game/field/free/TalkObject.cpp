#include "game/field/free/TalkObject.h"

#include "game/field/scene/FieldOffer.h"

namespace solvane {

void TalkObject::OnPlayerEnter() { offer->OfferStory(field_object_parameter->id, this); }

}
