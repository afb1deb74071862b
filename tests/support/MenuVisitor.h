/*
 * Works the title menu by clicks. `OpenMenu` has to come before `Item` or `Choose`, which wait for
 * the open menu.
 */
#pragma once

#include "game/title/Title2Menu.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/TitlePlayer.h"

// A player who uses the menu of the title screen.
struct MenuVisitor : TitlePlayer {
    explicit MenuVisitor(engine::EngineOptions options = {}) : TitlePlayer(std::move(options)) {
        WaitForTitle();
    }
    void OpenMenu() { fingers.Click(*Title().menu_button); }
    solvane::CustomButton& Item(solvane::Title2MenuState::MenuEventState event) {
        auto& menu = WaitForWindow<solvane::Title2Menu>();
        size_t at = 0;
        // The index found in `items` also picks the button, so both lists must have the same
        // order. For an event that isn't listed, `at` throws and so ends the search.
        while (solvane::Title2Menu::items.at(at).event != event)
            ++at;
        return *menu.select_button_items.at(at);
    }
    void Choose(solvane::Title2MenuState::MenuEventState event) { fingers.Click(Item(event)); }
    void Confirm() { fingers.Click(*WaitForWindow<solvane::CommonWindow>()._button2); }
    template <class Popup> void Agree() { fingers.Click(*WaitForWindow<Popup>()._okButton); }
};
