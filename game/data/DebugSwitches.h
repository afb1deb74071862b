#pragma once

#include "engine/core/Reflection.h"

// The developer tools' switches for stories and for the animation of a gacha. They last until the game ends;
// players always have the defaults.
namespace solvane::debug_sub_menu {

struct AdvSwitches {
    bool post_effect_off = false;
    // Whether the canvases of a story are visible: its pictures, the layer above them, and its window and
    // buttons.
    bool AdvrntuerCanvasActive = true, AdvrntuerUICanvasActive = true, AdvrntuerUIFrontCanvasActive = true;
    // While this is set, the story skips ahead until it has passed the block with the number below.
    bool AdvrntuerJumpBlock = false;
    int AdvrntuerJumpBlockNumber = 0;

    static AdvSwitches& Get();
};

// Which parts of a gacha's animation are left out.
NAMED_ENUM(GachaCheck, NORMAL, NO_BG, NO_CHARA, NO_VOICE, CHARA_FIRST, NO_ALL, GC_CHECK)
GachaCheck& gacha_load_check();

}
