/*
 * Shows the title screen's menu and its popups without running the title scene. The texts are
 * loaded first, then each window is added, initialized with its data and opened, and a picture is
 * taken. Popups that ask something go through AskOnce, whose answer is dropped because nobody
 * presses a button here. Two exhibits connect a gamepad before they create a window, so that the
 * windows start out with it.
 */
#include "engine/input/Input.h"
#include "game/data/GameDataAccessor.h"
#include "game/title/DataLinkPopups.h"
#include "game/title/DownloadWindows.h"
#include "game/title/Title2Menu.h"
#include "game/title/TitlePopups.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit titleMenuWindows("title-menu", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    Title2MenuInitializeData data;
    // Gives the entries an action that does nothing, except for data linking, which is left
    // without any action.
    for (const Title2Menu::Item& item : Title2Menu::items)
        if (item.event != Title2MenuState::DataLink) data._buttonEvent[item.event] = [] {};
    auto& menu = gallery.AddWindow<Title2Menu>("Title/Title2Menu");
    // Set only now because the action refers to the menu, which has to exist first, and before
    // Initialize, which receives the data.
    data._menuExit = [&] { menu.Close(); };
    menu.Initialize(data);
    menu.Open();
    gallery.Take("menu");
    // Only the first entry spells out std::pair. It fixes the element type of the list, and the
    // other braces are converted to it, so whichever entry stands first must keep the full form.
    for (auto [key, name] : {std::pair("BatchDownloadPopup2", "download"),
                             {"DataRecoveryPopup2", "recovery"},
                             {"UserDataDeletePopup2", "delete"},
                             {"UserDataDeleteFinalConfirmationPopup2", "delete-final"}}) {
        // One class serves all four questions; only the key differs, such as
        // "Title/Popup/DataRecoveryPopup2".
        auto& popup = gallery.AddWindow<TitleQuestionPopup>(std::string("Title/Popup/") + key);
        popup.Initialize({});
        AskOnce(&popup).Forget();
        gallery.Take(name);
    }
});

static const Exhibit titlePopups("title-popups", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    Input::ConnectGamepad(true);
    gallery.game.StepFrames(2);
    // The unnamed pointer only tells the compiler which Popup to use, so callers pass a null
    // pointer that is never read. The key is given separately because it can differ from the class
    // name: TitleAgreementPopup is stored as "TitleAgreementPopUp".
    auto show = [&]<class Popup, class Data>(Popup*, const char* key, const Data& data, const char* name) {
        auto& popup = gallery.AddWindow<Popup>(std::string("Title/Popup/") + key);
        popup.Initialize(data);
        AskOnce(&popup).Forget();
        gallery.Take(name);
    };
    WindowInitDataBase none;
    show((TitleAgreementPopup*)nullptr, "TitleAgreementPopUp", TitleAgreementPopupInitData(), "policy");
    show((UpdateDownloadPopup*)nullptr, "UpdateDownloadPopup", UpdateDownloadPopupInitData{{}, "999.99GB"},
         "download");
    show((InputUserNamePopup*)nullptr, "InputUserNamePopup", none, "name");
    show((TitleDmmMenuPopup*)nullptr, "TitleDmmMenuPopup", none, "portal");
});

static const Exhibit dataLinkWindows("data-link", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    GameDataAccessor::instance()->system->user.player_id = 100000000001;
    GameDataAccessor::instance()->system->user.user_name = "さくら";
    // Here the key is built from the class name, so DataLinkPopup2 becomes
    // "Title/Popup/DataLinkPopup2". A popup whose key is spelled differently from its class cannot
    // be shown this way.
    auto show = [&]<class Popup, class Data>(Popup*, const Data& data, const char* name) -> Popup& {
        auto& popup = gallery.AddWindow<Popup>("Title/Popup/" + ClassName(typeid(Popup)));
        popup.Initialize(data);
        AskOnce(&popup).Forget();
        gallery.Take(name);
        return popup;
    };
    WindowInitDataBase none;
    show((DataLinkPopup2*)nullptr, none, "info");
    show((DataLinkSelectPopup2*)nullptr, DataLinkSelectPopup2Data{{}, true}, "select");
    show((DataLinkMethodPopup2*)nullptr, none, "method");
    show((DataLinkCheckPopup*)nullptr, DataLinkCheckPopupInitData{{}, 42, "ハルノヒノサクラモチ"}, "check");
    show((DataLinkOverwriteCheckPopup2*)nullptr, none, "overwrite");
    show((DataLinkRescissionPopup*)nullptr, none, "rescission");
    show((DataLinkInputPopup2*)nullptr, none, "input");
    auto& password = show((DataLinkPasswordSettingPopup2*)nullptr, none, "password");
    // The list copies the two pointers, not the fields, so the text reaches the popup's own input
    // fields. Both get the same text.
    for (auto& field : {password._input1Field, password._input2Field})
        field->SetText("sakura2026");
    gallery.Take("password-typed");
});

static const Exhibit dataLinkByGamepad("data-link-gamepad", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    Input::ConnectGamepad(true);
    gallery.game.StepFrames(2);
    auto& select = gallery.AddWindow<DataLinkSelectPopup2>("Title/Popup/DataLinkSelectPopup2");
    // Default data, whereas the data-link exhibit passes true for this popup.
    select.Initialize(DataLinkSelectPopup2Data());
    AskOnce(&select).Forget();
    gallery.Take("select");
    auto& password =
        gallery.AddWindow<DataLinkPasswordSettingPopup2>("Title/Popup/DataLinkPasswordSettingPopup2");
    password.Initialize({});
    AskOnce(&password).Forget();
    gallery.Take("password");
});
