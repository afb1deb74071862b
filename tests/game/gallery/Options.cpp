/*
 * Opens the option menu and takes a picture of each of its five tabs, then of the open quality
 * list and of the brightness page. The back buttons are pressed last, and the exhibit waits until
 * first the page and then the menu are gone.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/options/PictureSettings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit options("options", [](Gallery& gallery) {
    MenuManager::instance()->Open(MenuScene::Option);
    REQUIRE(gallery.game.Until([] { return Game::Find<SoundSetting>(); }));
    auto& menu = *Game::Find<OptionMenuScene>();
    gallery.Take("sound");
    const char* names[] = {"sound", "graphics", "operation", "download", "notice"};
    // Counts down to end on tab 1, the graphics tab, whose controls the next steps use.
    for (int tab = 4; tab > 0; --tab) {
        menu._tab_bar->Select(tab);
        gallery.Take(names[tab]);
    }
    Game::Find<GraphicsSetting>()->_graphic_quality->Show();
    gallery.Take("list");
    Game::Find<GraphicsSetting>()->_graphic_quality->Hide();
    Game::Find<GraphicsSetting>()->_brightness_open->ClickEventController();
    gallery.Take("brightness");
    gallery.game.fingers.Click(*Game::Find<BrightnessSetting>()->_backButton->_button);
    gallery.game.Until([] { return !Game::Find<BrightnessSetting>(); });
    gallery.game.fingers.Click(*menu._backButton->_button);
    gallery.game.Until([] { return !Game::Find<OptionMenuScene>(); });
});
