#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MenuSceneBase;

// Tells the server that the player is there. The first time of a day brings bonuses, which a menu shows, as
// well as those that he hasn't seen yet; what lies behind it is hidden meanwhile. Done when he has left it,
// and cancelled when the asker has gone before the answer came.
Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display);

// For menus about what changes with the day, before whatever the player does there. When a new one has begun
// he is told, the menu closes, and the home shows what the day brings. Whoever waits is cancelled then, and
// also when the server doesn't answer, so that the player can try again or leave.
Task<> CheckGameDay(Ref<MenuSceneBase> in_menu);

}
