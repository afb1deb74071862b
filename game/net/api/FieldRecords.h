#pragma once

#include "game/net/api/PlayerRecords.h"

// What a field holds, as the server tells it.
namespace solvane::ClientAPI {

struct EnemyDataAPI {
    int generateId = 0;
    std::vector<int> enemyIds;
    int isEnd = 0;
    FIELDS(EnemyDataAPI, generateId, enemyIds, isEnd)
};

struct FieldObjectDataAPI {
    int generateId = 0;
    std::vector<ItemData> itemDatas;
    int isEnd = 0;
    FIELDS(FieldObjectDataAPI, generateId, itemDatas, isEnd)
};

// A once-only object, and when it is there again.
struct IoOnceFieldGenerateIdData {
    int generateId = 0;
    int64_t nextAt = 0;
    FIELDS(IoOnceFieldGenerateIdData, generateId, nextAt)
};

}
