#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

// Returns the player's arena tickets. They are sorted by grade from the highest to the lowest, and within a
// grade from the newest to the oldest. With `to_share`, tickets that can be shared come before the others.
std::vector<ArenaTicketCellData> OwnArenaTickets(bool to_share);
// Returns the tickets that friends share, beginning with the friend who has logged in most recently.
std::vector<ArenaTicketCellData> FriendsArenaTickets(const std::vector<ClientAPI::FriendTicketInfo>& tickets);
ArenaTicketCellData SharedArenaTicket(const ClientAPI::FriendTicketInfo& ticket);

// Shows a toast with the text that has this key in the table "Menu".
void ShowArenaToast(const char* key, float seconds = 1);

}
