/*
 * Offers this object's story through the interaction prompt when the player enters.
 */
#include "game/field/free/TalkObject.h"

#include "game/field/scene/InteractionPrompt.h"

namespace solvane {

void TalkObject::OnPlayerEnter() { prompt->OfferStory(field_object_parameter->id, this); }

}
