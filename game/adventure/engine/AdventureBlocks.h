#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The blocks of a story script, as asset keys in play order.
struct AdventureBlocks {
    // The English list isn't read: the first list is played in every language.
    std::vector<std::string> blockData_AddlessablePath, blockData_AddlessablePath_en;
    FIELDS(AdventureBlocks, blockData_AddlessablePath, blockData_AddlessablePath_en)
};

struct AdventureBlockDataList {
    // Only the first entry is used.
    std::vector<AdventureBlocks> datas;
    FIELDS(AdventureBlockDataList, datas)
};

}
