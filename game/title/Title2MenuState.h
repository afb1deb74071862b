#pragma once

#include "game/title/Title2Scene.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

// The menu of the title screen. Its own state machine leads from the menu's window to the page of each item
// and back.
class Title2MenuState final : public TitleState {
public:
    // The items of the menu's window. Each item is also the event that leads to the item's state.
    enum MenuEventState {
        Notice = 100,
        Inquiry = 200,
        Web = 300,
        License = 400,
        BatchDownload = 500,
        DataLink = 600,
        DataRecovery = 700,
        DataDelete = 800,
        AccountDelete = 900,
        Back = 1000
    };
    class Title2MenuStateMachine;

    // The item that had the focus when the menu closed.
    int menu_last_select_index = 0;
    Own<Title2MenuStateMachine> menu_state_machine;

    Title2Scene& title() const { return context(); }
    // Shows the page inside the game on phones, and in the browser on a PC.
    Task<> OpenWebPage(WebViewPopup::WebID in_web_id, Callback<> in_close_callback);
    void OpenWebBrowser(WebViewPopup::WebID in_web_id, Callback<> in_close_callback);

protected:
    void Enter() override;
    void Update() override;
    void Exit() override { log::Info("{}:Exit", ClassName(*this)); }
};

class Title2MenuState::Title2MenuStateMachine final : public StateMachine<Title2MenuState> {
public:
    using StateMachine::StateMachine;

    template <class Window, class InitData> Task<Ref<Window>> CreatePopup(std::string name, InitData data) {
        return context().title().state_machine->CreatePopup<Window>(std::move(name), std::move(data));
    }
    void CloseMenu() { context().title().state_machine->SendEvent(Title2Scene::Back); }
    // Signs in again after the menu has changed the account or the data on this device.
    void Restart() { context().title().state_machine->SendEvent(Title2Scene::Restart); }
};

}
