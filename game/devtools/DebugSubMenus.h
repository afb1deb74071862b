#pragma once

#include "game/devtools/debug_menu/Menu.h"

// Entries that the developers' menu has only in some scenes, below its pages.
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

// Entries for stories, in the field's scene.
class MenuAdv {
public:
    void AddItem(debug_menu::Menu& menu);
    // `text` is the number of a block: the story skips everything up to the end of that block.
    static void ComandFunc(std::string_view text, const Callback<bool>& completion);

private:
    static std::shared_ptr<debug_menu::Group> AddConsoleCommandMenu(debug_menu::Menu& menu);
};

}
