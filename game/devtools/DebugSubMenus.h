#pragma once

#include "game/devtools/debug_menu/Menu.h"

// What the developers' menu has only in some scenes, behind its pages.
namespace solvane::debug_sub_menu {

class MenuTitle {
public:
    void AddItem(debug_menu::Menu& menu);

private:
    static void SkipFirstEvent();
    static void SaveDelete();
    static std::string GetServerName();
};

class MenuHome {
public:
    void AddItem(debug_menu::Menu& menu);
};

// While stories play.
class MenuAdv {
public:
    void AddItem(debug_menu::Menu& menu);
    // A number of a block, behind which the story goes on.
    static void ComandFunc(std::string_view text, const Callback<bool>& completion);

private:
    static std::shared_ptr<debug_menu::Group> AddConsoleCommandMenu(debug_menu::Menu& menu);
};

}
