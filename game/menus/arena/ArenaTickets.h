#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

// The player's arena tickets, the strongest and newest first. Where he chooses one to share, those that can
// be come before the rest.
std::vector<ArenaTicketCellData> OwnArenaTickets(bool to_share);
// Of friends, who was there last first.
std::vector<ArenaTicketCellData> FriendsArenaTickets(const std::vector<ClientAPI::FriendTicketInfo>& tickets);
ArenaTicketCellData SharedArenaTicket(const ClientAPI::FriendTicketInfo& ticket);

// A text of the table "Menu" that goes by itself.
void ShowArenaToast(const char* key, float seconds = 1);

}
