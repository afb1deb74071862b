/*
 * Turns names and actions into items of a page. Each method ends in the Add that takes an item,
 * and returns the builder so that calls can be chained.
 */
#include "game/devtools/debug_menu/Page.h"

#include "game/devtools/debug_menu/Menu.h"

namespace solvane::debug_menu {

PageBuilder& PageBuilder::Add(std::string name, Callback<> action, bool closes) {
    return Add(std::make_shared<Func>(std::move(name),
                                      [menu = Ref<Menu>(&menu_), action = std::move(action), closes] {
                                          // The action runs first, while the menu is still open.
                                          action();
                                          if (closes) menu->Close();
                                      }));
}

PageBuilder& PageBuilder::AddLogged(std::string name, Callback<> action, bool closes) {
    // Copies the name, since Add needs it as well.
    const auto logged = [name, action = std::move(action)] {
        log::Info("{}", name);
        action();
    };
    return Add(name, logged, closes);
}

PageBuilder& PageBuilder::Add(std::shared_ptr<Item> item) {
    page_.AddItem(std::move(item));
    return *this;
}

}
