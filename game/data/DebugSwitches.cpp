/*
 * Both accessors return references to objects kept here, so callers share and can change them.
 */
#include "game/data/DebugSwitches.h"

#include "engine/core/RunLocal.h"

namespace solvane::debug_sub_menu {

static RunLocal<AdvSwitches> advSwitches;
static RunLocal<GachaCheck> gachaLoadCheck;

AdvSwitches& AdvSwitches::Get() { return *advSwitches; }
GachaCheck& gacha_load_check() { return *gachaLoadCheck; }

}
