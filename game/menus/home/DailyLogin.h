#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MenuSceneBase;

// Tells the server that the player is playing today. The first login of a day brings bonuses. If there are
// bonuses that the player hasn't seen yet, shows them in a menu, and waits until that menu has closed.
// `in_show_display` hides and shows the screen behind the menu. Throws Cancelled if `in_asker` was destroyed
// before the server answered.
Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display);

// Menus whose contents change every day call this before an action of the player. If a new day has begun,
// tells the player and closes the menu, so that the home screen can show the new day's login bonuses. Throws
// Cancelled if the menu was closed or the server doesn't answer.
Task<> CheckGameDay(Ref<MenuSceneBase> in_menu);

}
