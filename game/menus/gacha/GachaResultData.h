#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// The styles that a draw has brought.
struct GachaResultData {
    struct StyleResultData {
        int style_id = 0;
        // Whether the player didn't have the style before. If a draw brings the same style twice, only the
        // first is new.
        bool is_new = false;
        // Items that come with the style: pieces of it, and amulets if it isn't new. Without amulets, their
        // `itemNum` is 0.
        ItemData piece, amulet;
    };
    // In the order in which they were drawn.
    std::vector<StyleResultData> gacha_style_result_data_list;
};

// Returns the style with the items that the master data adds to it. For some gachas, these are other pieces
// than the style's own.
GachaResultData::StyleResultData DrawnStyle(int style_id, bool is_new, int gacha_id = 0);

}
