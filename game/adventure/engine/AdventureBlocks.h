#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// The blocks of a story script, as asset keys in play order.
struct AdventureBlocks {
    // Every language plays the default list; its texts are translated instead.
    std::vector<std::string> blockData_AddlessablePath, blockData_AddlessablePath_en;
    FIELDS(AdventureBlocks, blockData_AddlessablePath, blockData_AddlessablePath_en)
};

struct AdventureBlockDataList {
    // Only the first counts.
    std::vector<AdventureBlocks> datas;
    FIELDS(AdventureBlockDataList, datas)
};

}
