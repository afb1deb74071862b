#pragma once

#include "engine/core/Reflection.h"

// Switches in the developers' tools for stories and for the animation of a gacha. They keep their values
// until the game is closed. Players always have the defaults.
namespace solvane::debug_sub_menu {

struct AdvSwitches {
    bool post_effect_off = false;
    // Whether the canvases of a story are visible: the canvases with its pictures, the one named "UICanvas"
    // above them, and the one with the text window and the buttons.
    bool AdvrntuerCanvasActive = true, AdvrntuerUICanvasActive = true, AdvrntuerUIFrontCanvasActive = true;
    // While `AdvrntuerJumpBlock` is set, the story skips ahead until it has passed the script's block with
    // the number `AdvrntuerJumpBlockNumber`.
    bool AdvrntuerJumpBlock = false;
    int AdvrntuerJumpBlockNumber = 0;

    static AdvSwitches& Get();
};

// A developer setting for the animation of a gacha. The NO_… values leave out a part of it or everything,
// CHARA_FIRST loads all characters first, and GC_CHECK changes nothing.
NAMED_ENUM(GachaCheck, NORMAL, NO_BG, NO_CHARA, NO_VOICE, CHARA_FIRST, NO_ALL, GC_CHECK)
GachaCheck& gacha_load_check();

}
