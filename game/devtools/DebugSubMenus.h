#pragma once

#include "game/devtools/debug_menu/Menu.h"

// Entries that the developers' menu shows only in some scenes, below the links to its pages.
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

// The debug menu's entries for testing stories. They are shown only in the field's scene.
class MenuAdv {
public:
    void AddItem(debug_menu::Menu& menu);
    // `text` is the number of a block in the story's script. The story skips everything up to the end of that
    // block.
    static void ComandFunc(std::string_view text, const Callback<bool>& completion);

private:
    static std::shared_ptr<debug_menu::Group> AddConsoleCommandMenu(debug_menu::Menu& menu);
};

}
