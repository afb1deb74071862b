/*
 * Photographs the debug menu: first its root, then three of its pages, and the command list of
 * each page that has one. Pages are opened through the same OnDecide call on the live menu,
 * without any key input.
 */
#include "game/devtools/DebugMenu.h"
#include "engine/input/Input.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit debugMenu("debug-menu", [](Gallery& gallery) {
    const auto host = DebugMenu::instance();
    const auto& menu = *host->menu_;
    host->MenuOpen();
    gallery.Take("root");
    for (const char* page : {"シーンジャンプ", "バトル", "コマンド"}) {
        const auto found = menu.root().FindItem(page);
        // The cast is unchecked, so the names in the list must belong to groups.
        std::static_pointer_cast<debug_menu::Group>(found)->OnDecide(*host->menu_);
        gallery.Take(page);
        if (const auto commands = menu.current()->FindItem("コマンド一覧")) {
            std::static_pointer_cast<debug_menu::Group>(commands)->OnDecide(*host->menu_);
            gallery.Take("コマンド一覧");
        }
        // Returns to the root, so that every page is opened from the same place.
        host->menu_->SetCurrent(menu.root().shared_from_this());
    }
    host->MenuClose();
});
