#pragma once

#include "engine/core/Fields.h"

// What the developers' tools switch in stories and in the show of a gacha, for as long as the game runs.
// Players have it as it is here.
namespace solvane::debug_sub_menu {

struct AdvSwitches {
    bool post_effect_off = false;
    // Whether the story's pictures, what lies over them, and its window and buttons are seen.
    bool AdvrntuerCanvasActive = true, AdvrntuerUICanvasActive = true, AdvrntuerUIFrontCanvasActive = true;
    // The story runs on until it has passed that block.
    bool AdvrntuerJumpBlock = false;
    int AdvrntuerJumpBlockNumber = 0;

    static AdvSwitches& Get();
};

// What the show of a gacha does without.
NAMED_ENUM(GachaCheck, NORMAL, NO_BG, NO_CHARA, NO_VOICE, CHARA_FIRST, NO_ALL, GC_CHECK)
GachaCheck& gacha_load_check();

}
