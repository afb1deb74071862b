#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// What a draw has brought.
struct GachaResultData {
    struct StyleResultData {
        int style_id = 0;
        // The player hadn't it before. Of two of the same draw only the first one is new.
        bool is_new = false;
        // What comes with it: pieces of the style, and amulets for one that isn't new. None has the number 0.
        ItemData piece, amulet;
    };
    // In the order in which they were drawn.
    std::vector<StyleResultData> gacha_style_result_data_list;
};

// With what the master tables say comes beside a style. A gacha may have other pieces for it than its own.
GachaResultData::StyleResultData DrawnStyle(int style_id, bool is_new, int gacha_id = 0);

}
