#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

struct EnemyDataMasterData;

// An arena ticket as every arena screen shows it.
struct ArenaTicketParameter {
    std::string ticketId;
    bool clear = false, share = false, creator = false;
    int64_t shareCnt = 0;
    ClientAPI::ArenaTicketGrade grade{};
    ClientAPI::ArenaTicletGetType getType{};
    std::string createPlayerName;
    int power = 0;
    std::vector<ItemData> rewardItems, dropRewardItems;
    // Who shared it; none for own tickets.
    std::optional<ClientAPI::FriendData> friendData;
};

// The same in a list, with its enemies.
struct ArenaTicketCellData {
    ArenaTicketParameter parameter;
    // The boss is the last.
    MasterRows<EnemyDataMasterData> enemyList;
    int64_t createDate = 0;
    bool shareEnabled = true;
};

// What a battle costs: one of both.
struct ArenaBattleCost {
    int itemId = 0, points = 0;
    // 0 where gems can't pay for it.
    int gems = 0;
};

}
