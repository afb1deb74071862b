#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

struct EnemyDataMasterData;

// The part of an arena ticket's data that all arena screens use.
struct ArenaTicketParameter {
    std::string ticketId;
    bool clear = false, share = false, creator = false;
    int64_t shareCnt = 0;
    ClientAPI::ArenaTicketGrade grade{};
    ClientAPI::ArenaTicletGetType getType{};
    std::string createPlayerName;
    int power = 0;
    std::vector<ItemData> rewardItems, dropRewardItems;
    // The player who shared the ticket; empty for the player's own tickets.
    std::optional<ClientAPI::FriendData> friendData;
};

// An arena ticket in a list, with its enemies.
struct ArenaTicketCellData {
    ArenaTicketParameter parameter;
    // The last enemy is the boss.
    MasterRows<EnemyDataMasterData> enemyList;
    int64_t createDate = 0;
    bool shareEnabled = true;
};

// The price of an arena battle: `points` items with the id `itemId`, or `gems` gems. If `gems` is 0, the
// player can't pay with gems.
struct ArenaBattleCost {
    int itemId = 0, points = 0;
    int gems = 0;
};

}
