#pragma once

#include "game/title/Title2AccountStates.h"
#include "game/title/Title2Menu.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Game.h"

// A person who waits for the title, to use its menu.
struct MenuVisitor : Game {
    explicit MenuVisitor(engine::EngineOptions options = {}) : Game(std::move(options)) {
        PlayTitle();
        WaitForTitle();
    }
    solvane::Title2Scene& Title() { return *Find<solvane::Title2Scene>(); }
    void WaitForTitle() {
        auto isThere = [] {
            auto title = Find<solvane::Title2Scene>();
            return title && title->state_machine &&
                   title->state_machine->IsCurrentState<solvane::Title2MainState>();
        };
        if (!Until(isThere)) throw engine::Error("the title did not come");
        Frames(30);
    }
    void OpenMenu() { fingers.Click(*Title().menu_button); }
    solvane::CustomButton& Item(solvane::Title2MenuState::MenuEventState event) {
        auto& menu = Opened<solvane::Title2Menu>();
        size_t at = 0;
        while (solvane::Title2Menu::items.at(at).event != event)
            ++at;
        return *menu.select_button_items.at(at);
    }
    void Choose(solvane::Title2MenuState::MenuEventState event) { fingers.Click(Item(event)); }
    void Confirm() { fingers.Click(*Opened<solvane::CommonWindow>()._button2); }
    void Press(std::string_view control) {
        engine::Input::Set(control, 1);
        Frames(3);
        engine::Input::Set(control, 0);
        Frames(3);
    }
    template <class Popup> void Agree() { fingers.Click(*Opened<Popup>()._okButton); }
};
