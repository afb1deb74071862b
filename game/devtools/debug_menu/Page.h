#pragma once

#include "game/devtools/debug_menu/Items.h"

namespace solvane::debug_menu {

class Menu;

// Adds entries to a page, one line each. Those that close the menu do so once they have done their work.
class PageBuilder {
public:
    PageBuilder(Menu& menu, Group& page) : menu_(menu), page_(page) {}

    PageBuilder& Add(std::string name, Callback<> action, bool closes = true);
    // Says its name in the log, too.
    PageBuilder& AddLogged(std::string name, Callback<> action, bool closes = true);
    PageBuilder& Add(std::shared_ptr<Item> item);

private:
    Menu& menu_;
    Group& page_;
};

}
