#pragma once

#include "game/title/DataLink.h"
#include "game/title/Title2Menu.h"

namespace solvane {

class Downloading2;
class InfoCheckWindow;

// Base of the states of the title menu.
class TitleMenuState : public StateMachine<Title2MenuState>::State {
protected:
    void Enter() override { log::Info("Enter:{}", ClassName(*this)); }
    Title2MenuState::Title2MenuStateMachine& machine() const {
        return static_cast<Title2MenuState::Title2MenuStateMachine&>(stateMachine());
    }
    Title2Scene& title() const { return context().title(); }
    void GoBack() { stateMachine().SendEvent(Title2MenuState::Back); }
    Callback<> BackEvent() {
        return {this, [this] { GoBack(); }};
    }
    // Opens the TitleQuestionPopup from the template `name`. Returns true if the player presses OK.
    Task<bool> Agrees(std::string name);
};

// Shows the menu's window.
class Title2MenuMainState final : public TitleMenuState {
protected:
    void Enter() override;
    void Exit() override;

private:
    Task<> Open();
    Title2MenuInitializeData InitSetButton();
    void MenuExit();
    Ref<Title2Menu> _popup;
};

class Title2MenuNoticeState final : public TitleMenuState {
protected:
    void Enter() override;
    void Exit() override;

private:
    Task<> OpenInfoWindow();
    void OpenInfoWindowForPC();
    Ref<InfoCheckWindow> _infoCheckWindow;
};

class Title2MenuInquiryState final : public TitleMenuState {
    void Enter() override;
};

// Opens the game's page on a social network (`socialPage` in WebSettings).
class Title2MenuXState final : public TitleMenuState {
    void Enter() override;
};

class Title2MenuLicenseState final : public TitleMenuState {
    void Enter() override;
};

// Downloads everything that the game may ever need.
class Title2MenuDownloadState final : public TitleMenuState {
protected:
    void Enter() override;
    void Update() override;

private:
    Task<> Download();
    void ShowError();
    Ref<Downloading2> downloading_popup;
};

class Title2MenuDataLinkState final : public TitleMenuState {
    void Enter() override;
    // Remembers whether the account is linked. Kept while the menu is open, so that the server isn't asked
    // each time.
    Own<DataLink> data_link;
};

// Asks the server to delete the account.
class Title2MenuAccountDeleteState final : public TitleMenuState {
    void Enter() override;
    Task<> Ask();
};

// Offers to cancel the scheduled deletion of the account.
class Title2MenuAccountReserveState final : public TitleMenuState {
    void Enter() override;
    Task<> Offer();
};

// Deletes the save file; the account on the server stays.
class Title2MenuDataDeleteState final : public TitleMenuState {
    void Enter() override;
    Task<> Ask();
};

// Deletes the downloaded data, so that it is downloaded again.
class Title2MenuDataRecoveryState final : public TitleMenuState {
    void Enter() override;
    Task<> Recover();
};

}
