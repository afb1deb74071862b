#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MenuSceneBase;

// Tells the server that the player is there. The first login of a day brings bonuses. A menu shows them, and
// earlier ones that the player hasn't seen yet. Returns when the player has left that menu. `in_show_display`
// hides what lies behind it meanwhile. Throws Cancelled if `in_asker` was destroyed before the answer came.
Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display);

// Menus whose contents change with the day call this before an action of the player. If a new day has begun,
// it tells the player and closes the menu, so that the home shows what the day brings. It throws Cancelled
// then, and also if the server doesn't answer, so that the player can try again or leave.
Task<> CheckGameDay(Ref<MenuSceneBase> in_menu);

}
