#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Prepares the field that an event leads to: the server tells what stands there, and the main scene will
// begin where the event says. Gives the player's quests as they then are; cancelled when the server can't be
// told.
Task<std::vector<ClientAPI::CurrentQuestDataAPI>> FieldMove(Ref<IEvent> in_event);

}
