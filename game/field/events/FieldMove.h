#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Prepares the change to the field to which an event leads: asks the server for the field's enemies and
// objects, and sets where the player will arrive. Returns the player's current quests. Cancelled if the
// request fails.
Task<std::vector<ClientAPI::CurrentQuestDataAPI>> FieldMove(Ref<IEvent> in_event);

}
