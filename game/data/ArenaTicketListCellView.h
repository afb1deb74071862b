#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

struct EnemyDataMasterData;

class ArenaTicketInfoView {
public:
    // An arena ticket as every arena screen shows it.
    struct Parameter {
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
};

class ArenaTicketListCellView {
public:
    struct CellData {
        ArenaTicketInfoView::Parameter parameter;
        // The boss is the last.
        MasterRows<EnemyDataMasterData> enemyList;
        int64_t createDate = 0;
        bool buttonEnabled = true, shareEnabled = true;
    };
};

}
