#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MenuSceneBase;

// Tells the server that the player is playing today. The first login of a day brings bonuses. A menu shows
// them, together with earlier ones that the player hasn't seen yet, and this function returns when that menu
// has closed. `in_show_display` hides the screen behind the menu, and shows it again. Throws Cancelled if
// `in_asker` was destroyed before the server answered.
Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display);

// Menus whose contents change every day call this before an action of the player. If a new day has begun,
// tells the player and closes the menu, as the home screen shows the new day's login bonuses. Throws
// Cancelled if the menu was closed, and also if the server doesn't answer.
Task<> CheckGameDay(Ref<MenuSceneBase> in_menu);

}
