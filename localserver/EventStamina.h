#pragma once

#include "game/data/master/EventRows.h"
#include "localserver/GameServer.h"

// The stamina of battle events and co-op quests: an item that refills over time up to a limit, or at once for
// gems. Each row of EventStaminaMaster defines one such item; the parameter `groupId` is the id of a row.
namespace localserver {

// Throws Refusal unless the event can be played now.
void CheckPeriod(GameServer& server, solvane::EventQuestType type, int eventId, int64_t time);

BattleTicketInfo StaminaOf(GameServer& server, PlayerAccount& player, int groupId, int64_t now);
// Throws Refusal if the player has too little stamina.
void SpendStamina(GameServer& server, PlayerAccount& player, int groupId, int count, int64_t now);
// Returns the gems that were spent. Throws Refusal when the stamina is full.
std::vector<InsItemData> RefillStamina(GameServer& server, PlayerAccount& player, int groupId, int64_t now);

}
