#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Prepares the player's move to the field that the event's data names: asks the server for that field's
// enemies and objects, and sets where the player will arrive. Returns the player's current quests. Throws
// Cancelled if the request fails.
Task<std::vector<ClientAPI::CurrentQuestDataAPI>> FieldMove(Ref<IEvent> in_event);

}
