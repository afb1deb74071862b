#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Prepares the change to the field that an event leads to: asks the server for the enemies and objects in
// that field, and sets the place where the main scene will begin. Returns the player's current quests.
// Cancelled if the request fails.
Task<std::vector<ClientAPI::CurrentQuestDataAPI>> FieldMove(Ref<IEvent> in_event);

}
