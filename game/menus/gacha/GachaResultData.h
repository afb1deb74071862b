#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

struct GachaResultData {
    struct StyleResultData {
        int style_id = 0;
        // Whether the player didn't have the style before. If a draw contains the same style twice, only the
        // first is new.
        bool is_new = false;
        // Items that come with the style: pieces of it, and amulets if it isn't new. `amulet.itemNum` is 0 if
        // there are none.
        ItemData piece, amulet;
    };
    // In the order in which they were drawn.
    std::vector<StyleResultData> gacha_style_result_data_list;
};

// Returns a drawn style with the pieces and amulets that the player gets with it. Some gachas give other
// pieces than the style's own.
GachaResultData::StyleResultData DrawnStyle(int style_id, bool is_new, int gacha_id = 0);

}
