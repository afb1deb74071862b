#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// The blocks of a story script, as asset keys in play order.
struct AdventureBlocks {
    // The list in use.
    std::vector<std::string> BlockData_AddlessablePath;
    std::vector<std::string> blockData_AddlessablePath, blockData_AddlessablePath_en;

    // Every language plays the default list; its texts are translated instead.
    void SetCulturalize() { BlockData_AddlessablePath = blockData_AddlessablePath; }
    FIELDS(AdventureBlocks, BlockData_AddlessablePath, blockData_AddlessablePath,
           blockData_AddlessablePath_en)
};

struct AdventureBlockDataList {
    std::vector<AdventureBlocks> datas;
    FIELDS(AdventureBlockDataList, datas)
};

}
