/*
 * Shows the home's sub menu for a new player. The Google sign-in and the rank of 12 come before
 * Initialize and Open.
 */
#include "game/menus/home/HomeSubMenu.h"

#include "engine/device/PlatformServices.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit subMenu("home-sub-menu", [](Gallery& gallery) {
    NewPlayer(gallery.game);
    UseMasterContent({"PlayerRankMaster"});
    gallery.game.Run(SignIn::Start("google"));
    PlayerData().user.rank = 12;
    auto& menu = gallery.AddWindow<HomeSubMenu>("Home/SubMenu");
    menu.Initialize();
    menu.Open();
});
