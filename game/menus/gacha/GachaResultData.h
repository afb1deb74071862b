#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

struct GachaResultData {
    struct StyleResultData {
        int style_id = 0;
        // Whether the player didn't have the style before. If a draw contains the same style twice, only the
        // first is new.
        bool is_new = false;
        // The items that the player gets with the style: pieces, which upgrade a style (usually this one),
        // and amulets if the player already had the style. `amulet.itemNum` is 0 for a new style.
        ItemData piece, amulet;
    };
    // In the order in which they were drawn.
    std::vector<StyleResultData> gacha_style_result_data_list;
};

// Returns a drawn style with the pieces and amulets that the player gets with it. Pass `gacha_id` for a gacha
// that gives other pieces than the style's own; 0 stands for the style's own pieces.
GachaResultData::StyleResultData DrawnStyle(int style_id, bool is_new, int gacha_id = 0);

}
