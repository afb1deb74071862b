#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MenuSceneBase;

// Tells the server that the player is playing today. On the first login of a day, shows the menu with the
// login bonuses, and waits until it has closed. `in_show_display` hides and shows the screen behind that
// menu. Throws Cancelled if `in_asker` was destroyed before the server answered.
Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display);

// Menus whose contents change every day call this before an action of the player. If a new day has begun,
// tells the player and closes the menu, so that the home screen can show the new day's login bonuses. Throws
// Cancelled if the menu was closed or the server doesn't answer.
Task<> CheckGameDay(Ref<MenuSceneBase> in_menu);

}
