#include "engine/assets/Catalogue.h"
#include "engine/device/Phone.h"
#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/menus/home/InfoCheckWindow.h"
#include "game/platform/GameDefine.h"
#include "game/title/AccountDeletePopup.h"
#include "game/title/Title2Menu.h"
#include "game/title/TitleMenuPopups.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CustomToggle.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

using Mode = TitleContext::Mode;

struct MenuVisitor : TitlePlayer {
    MenuVisitor() { WaitForTitle(); }
    void OpenMenu() { fingers.Click(*Title().menu_button); }
    CustomButton& Item(Title2MenuState::MenuEventState event) {
        auto& menu = Opened<Title2Menu>();
        size_t at = 0;
        while (Title2Menu::items.at(at).event != event)
            ++at;
        return *menu.select_button_items.at(at);
    }
    void Choose(Title2MenuState::MenuEventState event) { fingers.Click(Item(event)); }
    void Confirm() { fingers.Click(*Opened<CommonWindow>()._button2); }
    template <class Popup> void Agree() { fingers.Click(*Opened<Popup>()._okButton); }
};

}

TEST_CASE("the title menu leads to pages and to the account's deletion, and back") {
    LoggedErrors errors;
    MenuVisitor game;
    game.OpenMenu();
    CHECK(!game.Item(Title2MenuState::DataLink).interactable);
    for (auto page : {Title2MenuState::Notice, Title2MenuState::Inquiry, Title2MenuState::Web,
                      Title2MenuState::License}) {
        game.Choose(page);
        game.fingers.Click(*game.Opened<CommonWindow>()._button1);
    }
    game.fingers.Click(*game.Opened<Title2Menu>()._closeButton);
    game.WaitForTitle();

    game.OpenMenu();
    game.Choose(Title2MenuState::AccountDelete);
    game.fingers.Click(*game.Opened<AccountDeletePopup>()._canselButton);
    game.Choose(Title2MenuState::AccountDelete);
    game.fingers.Click(*game.Opened<AccountDeletePopup>()._toggle);
    game.Agree<AccountDeletePopup>();
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Title().title_context.mode == Mode::RequestingDeletion);

    game.OpenMenu();
    game.Choose(Title2MenuState::AccountDelete);
    game.Confirm();
    game.Frames(60);
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Title().title_context.mode == Mode::Normal);
    CHECK(errors.texts.empty());
}

TEST_CASE("the title menu downloads, recovers and deletes the data on this device") {
    LoggedErrors errors;
    MenuVisitor game;
    auto bulkSize = [] {
        DownloadManager::instance()->CheckBulkDownloadSize();
        return DownloadManager::instance()->downloadBulkSize();
    };
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    game.OpenMenu();
    game.Choose(Title2MenuState::BatchDownload);
    game.Agree<BatchDownloadPopup2>();
    game.Confirm();
    CHECK(system.version.downloaded_resouce_rom_version == GameDefine::APP_VERSION);
    CHECK(system.version.resource_version == system.version.server_resource_version);
    CHECK(bulkSize() == 0);

    game.Choose(Title2MenuState::DataRecovery);
    game.Agree<DataRecoveryPopup2>();
    game.Confirm();
    game.WaitForTitle();
    CHECK(system.version.resource_version == 0);
    CHECK(bulkSize() > 0);

    int64_t player = game.Title().title_context.player_id;
    game.OpenMenu();
    game.Choose(Title2MenuState::DataDelete);
    game.Agree<UserDataDeletePopup2>();
    game.fingers.Click(*game.Opened<UserDataDeleteFinalConfirmationPopup2>()._canselButton);
    game.Choose(Title2MenuState::DataDelete);
    CHECK(GameDataAccessor::instance()->system->user.player_id == player);
    game.Agree<UserDataDeletePopup2>();
    game.Agree<UserDataDeleteFinalConfirmationPopup2>();
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Title().title_context.player_id != player);
    CHECK(errors.texts.empty());
}

TEST_CASE("the title menu's cursor stays where it was") {
    MenuVisitor game;
    Input::ConnectGamepad(true);
    game.OpenMenu();
    game.Opened<Title2Menu>();
    game.Frames(3);
    game.Press("<Gamepad>/dpad/down");
    for (int i = 0; i < 2; ++i) {
        game.Press("<Gamepad>/buttonSouth");
        CHECK(game.Title().state_machine->IsCurrentState<Title2MenuState>());
        game.fingers.Click(*game.Opened<CommonWindow>()._button1);
        CHECK(game.Opened<Title2Menu>().SelectItemIndex() == 3);
        game.Frames(3);
    }
    game.Press("<Keyboard>/escape");
    game.WaitForTitle();
}

TEST_CASE("on phones the pages of the title menu open within the game") {
    LoggedErrors errors;
    MenuVisitor game;
    Phone::RunAs(Phone::Platform::Android);
    game.OpenMenu();
    game.Choose(Title2MenuState::License);
    REQUIRE(game.Until([] { return Game::Find<WebViewPopup>(); }));
    game.fingers.Click(*game.Opened<CommonWindow>()._button1);
    game.Choose(Title2MenuState::Notice);
    game.fingers.Click(*game.Opened<InfoCheckWindow>()._button);
    game.Opened<Title2Menu>();
    CHECK(!Game::Find<InfoCheckWindow>());
    CHECK(!Game::Find<WebViewPopup>());
    CHECK(errors.texts.empty());
}

TEST_CASE("a failed download from the title menu changes nothing") {
    MenuVisitor game;
    for (const AssetLocation* asset : Catalogue::Locate("Download"))
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*asset))
            game.server.SetFile("/assets/" + bundle->internalId, "damaged");
    game.OpenMenu();
    game.Choose(Title2MenuState::BatchDownload);
    game.Agree<BatchDownloadPopup2>();
    CHECK(game.Opened<CommonWindow>()._titleLabel->text == TitleText("DOWNLOAD_FAILED"));
    game.Confirm();
    game.Opened<Title2Menu>();
    CHECK(GameDataAccessor::instance()->system->version.downloaded_resouce_rom_version.empty());
}
