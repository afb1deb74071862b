#pragma once

#include "game/devtools/debug_menu/Items.h"

namespace solvane::debug_menu {

class Menu;

// Adds entries to a page. The menu closes after an entry's action if the entry was added with `closes`.
class PageBuilder {
public:
    PageBuilder(Menu& menu, Group& page) : menu_(menu), page_(page) {}

    PageBuilder& Add(std::string name, Callback<> action, bool closes = true);
    // Like Add, but also logs the name when the entry is chosen.
    PageBuilder& AddLogged(std::string name, Callback<> action, bool closes = true);
    PageBuilder& Add(std::shared_ptr<Item> item);

private:
    Menu& menu_;
    Group& page_;
};

}
