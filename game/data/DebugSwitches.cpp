#include "game/data/DebugSwitches.h"

#include "engine/core/Global.h"

namespace solvane::debug_sub_menu {

static Global<AdvSwitches> advSwitches;
static Global<CHECK> gachaLoadCheck;

AdvSwitches& AdvSwitches::Get() { return *advSwitches; }
CHECK& gacha_load_check() { return *gachaLoadCheck; }

}
