#include "game/data/DebugSwitches.h"

#include "engine/core/Global.h"

namespace solvane::debug_sub_menu {

static Global<AdvSwitches> advSwitches;
static Global<GachaCheck> gachaLoadCheck;

AdvSwitches& AdvSwitches::Get() { return *advSwitches; }
GachaCheck& gacha_load_check() { return *gachaLoadCheck; }

}
