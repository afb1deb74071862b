/*
 * Opens the title menu as a player would and goes through its pages, its cursor and its actions:
 * account deletion, data deletion, repair and bulk download. An action is chosen, agreed to in its
 * own pop-up and confirmed in a result window, after which the test looks at the title's mode, the
 * saved versions or the files. Disk errors are provoked by putting folders with contents in places
 * where the game wants to write or delete a file, or by locking the data folder. Such an obstacle
 * has to be in place before the action is agreed to.
 */
#include "engine/assets/Catalogue.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/DataFolder.h"
#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/AccountDeletePopup.h"
#include "game/title/TitleMenuPopups.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/InfoCheckWindow.h"
#include "tests/support/LockedFolder.h"
#include "tests/support/MenuVisitor.h"
#include "tests/support/SilentPath.h"

using namespace solvane;

using Mode = TitleContext::Mode;

TEST_CASE("closing a page that was opened from the title menu leads back to the title menu") {
    LoggedErrors errors;
    MenuVisitor game;
    game.OpenMenu();
    for (auto page : {Title2MenuState::Notice, Title2MenuState::Inquiry, Title2MenuState::Web,
                      Title2MenuState::License}) {
        // Choosing the next page works only if closing the previous one led back to the menu, so
        // the loop needs no check of its own.
        game.Choose(page);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    }
    game.fingers.Click(*game.WaitForWindow<Title2Menu>()._closeButton);
    game.WaitForTitle();

    game.OpenMenu();
    game.Choose(Title2MenuState::AccountDelete);
    game.fingers.Click(*game.WaitForWindow<AccountDeletePopup>()._canselButton);
    // The pop-up is opened a second time to show that cancelling had no effect. The toggle is
    // ticked only now.
    game.Choose(Title2MenuState::AccountDelete);
    game.fingers.Click(*game.WaitForWindow<AccountDeletePopup>()._toggle);
    {
        // The pop-up can't be closed before the server has answered.
        auto& popup = game.WaitForWindow<AccountDeletePopup>();
        // While this lock is held, the server can't answer. It is released at the end of the
        // block, and only then can Confirm() finish the request.
        auto answers = game.server.api.LockCalls();
        for (auto& button : {popup._okButton, popup._canselButton})
            game.fingers.Click(*button);
        game.Press("<Keyboard>/escape");
        CHECK(!popup.IsClosing());
    }
    game.Confirm();
    game.WaitForTitle();
    // The account isn't gone yet; its deletion has merely been requested. Linking data is
    // therefore disabled below.
    CHECK(game.Title().title_context.mode == Mode::RequestingDeletion);

    game.OpenMenu();
    CHECK(!game.Item(Title2MenuState::DataLink).interactable);
    // In this mode, the same menu item withdraws the request, which is why the title ends in the
    // normal mode.
    game.Choose(Title2MenuState::AccountDelete);
    game.Confirm();
    // Leaves time for the first window to close, so that the second confirmation reaches the one
    // that reports the result.
    game.StepFrames(60);
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Title().title_context.mode == Mode::Normal);
    CHECK(errors.texts.empty());
}

TEST_CASE("in the title menu, the player can download the game's files and delete the player's data") {
    LoggedErrors errors;
    MenuVisitor game;
    // The size is computed by the check and only read afterwards. Without the check, the result
    // could date from before the download or the repair.
    auto bulkSize = [] {
        DownloadManager::instance()->CheckBulkDownloadSize();
        return DownloadManager::instance()->downloadBulkSize();
    };
    // A reference, not a copy, so the later checks see the values as the game changes them.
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
    // A version of 0 stands for no downloaded data. The bulk download therefore has something to
    // fetch again.
    CHECK(system.version.resource_version == 0);
    CHECK(bulkSize() > 0);

    int64_t player = game.Title().title_context.player_id;
    game.OpenMenu();
    game.Choose(Title2MenuState::DataDelete);
    game.Agree<UserDataDeletePopup2>();
    // Cancels at the last step. The id compared below shows that agreeing to the first pop-up
    // alone deletes nothing.
    game.fingers.Click(*game.WaitForWindow<UserDataDeleteFinalConfirmationPopup2>()._canselButton);
    game.Choose(Title2MenuState::DataDelete);
    CHECK(GameDataAccessor::instance()->system->user.player_id == player);
    game.Agree<UserDataDeletePopup2>();
    game.Agree<UserDataDeleteFinalConfirmationPopup2>();
    game.Confirm();
    game.WaitForTitle();
    // A different id means that the deletion was followed by a sign-in with a new account.
    CHECK(game.Title().title_context.player_id != player);
    CHECK(errors.texts.empty());
}

TEST_CASE("a quick double press on the delete button doesn't delete the player's data") {
    MenuVisitor game;
    bool gamepad = false;
    SUBCASE("on the touchscreen") {}
    SUBCASE("with a gamepad") { gamepad = true; }
    Input::ConnectGamepad(gamepad);
    int64_t player = GameDataAccessor::instance()->system->user.player_id;
    game.OpenMenu();
    game.Choose(Title2MenuState::DataDelete);
    // The place is remembered as a point on the screen, not as a button. The second tap thus lands
    // where the first one did, although another pop-up is open by then.
    glm::vec2 place = Fingers::MiddleOf(game.WaitForWindow<UserDataDeletePopup2>()._okButton->object());
    auto agree = [&] { gamepad ? game.Press("<Gamepad>/buttonSouth") : game.fingers.Click(place); };
    agree();
    game.WaitForWindow<UserDataDeleteFinalConfirmationPopup2>();
    // The second press must cancel. For the finger, the deleting button can't be at the same
    // place; for the gamepad, it can't be the one that has the focus first. Both ways lead back to
    // the menu.
    agree();
    game.WaitForWindow<Title2Menu>();
    CHECK(GameDataAccessor::instance()->system->user.player_id == player);
}

TEST_CASE("if a data repair can't delete all files, the player sees an error and returns to the title") {
    MenuVisitor game;
    // A set drops bundles that belong to several assets, and its fixed order makes begin() the
    // same file in each use below.
    std::set<std::string> files;
    for (const AssetLocation* asset : Catalogue::Locate("Download"))
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*asset))
            files.insert("bundles/" + bundle->hash);
    // At least two files are needed: one that can't be deleted and one that can.
    REQUIRE(files.size() > 1);
    // Create a folder with contents in place of the first file. Such a folder can't be deleted like a file.
    for (const std::string& file : files)
        file == *files.begin() ? DataFolder::CreateFolder(file + "/inside") : DataFolder::Write(file, "");
    game.OpenMenu();
    game.Choose(Title2MenuState::DataRecovery);
    game.Agree<DataRecoveryPopup2>();
    CHECK(game.WaitForWindow<CommonWindow>()._bodyLabel->text == TitleText("DATARECOVERY_FAILED_BODY"));
    game.Confirm();
    game.WaitForTitle();
    // The version is reset although the repair failed, so the incomplete files aren't taken for a
    // finished download.
    CHECK(GameDataAccessor::instance()->system->version.resource_version == 0);
    // All `files` are deleted, except the folder.
    CHECK(std::ranges::count_if(files, &DataFolder::Exists) == 1);
}

TEST_CASE("deleting the player's data starts a new account, even if files on the device can't be deleted") {
    MenuVisitor game;
    const int64_t player = game.Title().title_context.player_id;
    SaveDataManager::instance()->Save();
    DataFolder::Write("sv_save.damaged", "");
    // Declared outside the subcases, so that a lock set in one of them lasts until the end of the
    // test.
    std::optional<LockedFolder> locked;
    // The text expected by three of the four subcases; the first one replaces it.
    std::string told = "DATARECOVERY_FAILED_BODY";
    const auto asks = [&] {
        game.OpenMenu();
        game.Choose(Title2MenuState::DataDelete);
        game.Agree<UserDataDeletePopup2>();
        game.Agree<UserDataDeleteFinalConfirmationPopup2>();
    };
    SUBCASE("if the new save file can't be written, the deletion is still reported as successful") {
        told = "DATADELETERESULT_BODY";
        // The game writes a new save under this name first. A folder with contents there makes the
        // writing fail, but doesn't hinder the deletion of the old save.
        DataFolder::CreateFolder("sv_save.writing/full");
        asks();
        CHECK_FALSE(DataFolder::Exists("sv_save"));
    }
    SUBCASE("if no file can be deleted, an error is shown") {
        locked.emplace(DataFolder::Path());
        asks();
    }
    SUBCASE("if the save file can't be deleted, an error is shown") {
        DataFolder::Delete("sv_save");
        // The save is replaced by a folder with contents, which can't be deleted like a file.
        DataFolder::CreateFolder("sv_save/full");
        asks();
        // The failure at the save file must not keep the game from deleting the other file.
        CHECK_FALSE(DataFolder::Exists("sv_save.damaged"));
    }
    SUBCASE("if the account is deleted on the server but not on the device, an error is shown") {
        locked.emplace(DataFolder::Path());
        // The server now reports the account as deleted at the next sign-in, which ToTitle()
        // brings about. The locked folder keeps the game from removing its own data.
        game.server.api.InjectFault({.path = "/account/session", .code = "1007"});
        SystemUtility::ToTitle();
        game.Confirm();
    }
    CHECK(game.WaitForWindow<CommonWindow>()._bodyLabel->text == TitleText(told));
    game.Confirm();
    game.WaitForTitle();
    // Holds for all subcases: even when an error was shown, the game must not go on with the old
    // account.
    CHECK(game.Title().title_context.player_id != player);
}

TEST_CASE("a download that succeeds but fills the disk is still reported as a success") {
    MenuVisitor game;
    // Blocks the writing of this list, as a full disk would, while the bundles themselves can
    // still be stored.
    DataFolder::CreateFolder("UNCACHE_DATA_LIST.writing/full");
    game.OpenMenu();
    game.Choose(Title2MenuState::BatchDownload);
    game.Agree<BatchDownloadPopup2>();
    CHECK(game.WaitForWindow<CommonWindow>()._bodyLabel->text == TitleText("DOWNLOAD_SUCCESS"));
    game.Confirm();
    game.WaitForWindow<Title2Menu>();
}

TEST_CASE("the title menu's cursor stays in place while a page is open, and is reset when the menu closes") {
    MenuVisitor game;
    Input::ConnectGamepad(true);
    game.OpenMenu();
    game.WaitForWindow<Title2Menu>();
    // The cursor needs a few frames after the menu has opened before it can be moved or read.
    game.StepFrames(3);
    // One step down leads from item 0 to item 3, as the loop below checks.
    game.Press("<Gamepad>/dpad/down");
    // The second round shows that the cursor isn't only drawn at its old place after the return,
    // but also opens the page from there.
    for (int i = 0; i < 2; ++i) {
        game.Press("<Gamepad>/buttonSouth");
        CHECK(game.Title().state_machine->IsCurrentState<Title2MenuState>());
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        auto& menu = game.WaitForWindow<Title2Menu>();
        game.StepFrames(3);
        CHECK(menu.object().GetRequired<PageCursor>().Focused() == &menu.select_button_items[3]->object());
    }
    // Move the cursor without pressing an item, and close the menu. When the menu opens again, the cursor
    // must be at the first item.
    for (const char* way : {"up", "up", "left", "down", "right"})
        game.Press(std::string("<Gamepad>/dpad/") + way);
    game.Press("<Keyboard>/escape");
    game.WaitForTitle();
    game.OpenMenu();
    // Looked up again, because the menu was closed in between and the earlier reference may no
    // longer be valid.
    auto& menu = game.WaitForWindow<Title2Menu>();
    game.StepFrames(3);
    CHECK(menu.object().GetRequired<PageCursor>().Focused() == &menu.select_button_items[0]->object());
}

TEST_CASE("the texts on the title screen keep clear of a phone's notch") {
    TitlePlayer game;
    game.WaitForTitle();
    const auto places = [&] {
        const TitleScreenInformation& told = *game.Title().information;
        return std::pair(Fingers::MiddleOf(game.Title().player_id_button->object()).x,
                         Fingers::MiddleOf(told.app_text->object()).x);
    };
    // Sets a state without a notch first, so that the places measured next can serve as the basis
    // for the comparison.
    LocalDevice::SetSafeInsets({0, 0, 0, 0});
    game.StepFrames(2);
    const auto [left, right] = places();
    // The first number is the inset on the left, the third the one on the right. The id button has
    // to move 100 to the right and the app text 80 to the left.
    LocalDevice::SetSafeInsets({100, 0, 80, 0});
    game.StepFrames(2);
    CHECK(places().first == doctest::Approx(left + 100));
    CHECK(places().second == doctest::Approx(right - 80));
}

TEST_CASE("on phones, the title menu's web pages open in the game, not in the browser") {
    LoggedErrors errors;
    MenuVisitor game;
    // Set before the menu opens a page, since the platform decides where the page is shown.
    LocalDevice::SetPlatform(LocalDevice::Platform::Android);
    game.OpenMenu();
    game.Choose(Title2MenuState::License);
    REQUIRE(game.Until([] { return Game::Find<WebViewPopup>(); }));
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.Choose(Title2MenuState::Notice);
    game.fingers.Click(*game.WaitForWindow<InfoCheckWindow>()._button);
    game.WaitForWindow<Title2Menu>();
    // Neither the notices nor the licence page may stay open behind the menu.
    CHECK(!Game::Find<InfoCheckWindow>());
    CHECK(!Game::Find<WebViewPopup>());
    CHECK(errors.texts.empty());
}

TEST_CASE("if a brief disk error prevents a download from the title menu, the player can try again") {
    MenuVisitor game;
    {
        // The folder can't be read until the end of this block. The retry below happens in the
        // same game, after the error has passed.
        const SilentPath bundles(DataFolder::Path("bundles"));
        game.OpenMenu();
        game.Choose(Title2MenuState::BatchDownload);
        // The error takes the place of the pop-up that asks about the download, so there is only a
        // message to close.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        game.WaitForWindow<Title2Menu>();
    }
    game.Choose(Title2MenuState::BatchDownload);
    game.Agree<BatchDownloadPopup2>();
    game.Confirm();
    game.WaitForWindow<Title2Menu>();
}

TEST_CASE("a failed download from the title menu isn't recorded as a finished download") {
    MenuVisitor game;
    // The server still delivers each bundle, but with the wrong content, so the download fails
    // when the files are checked, not when they are requested.
    for (const AssetLocation* asset : Catalogue::Locate("Download"))
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*asset))
            game.server.SetFile("/assets/" + bundle->internalId, "damaged");
    game.OpenMenu();
    game.Choose(Title2MenuState::BatchDownload);
    game.Agree<BatchDownloadPopup2>();
    CHECK(game.WaitForWindow<CommonWindow>()._titleLabel->text == TitleText("DOWNLOAD_FAILED"));
    game.Confirm();
    game.WaitForWindow<Title2Menu>();
    // An empty version is what a game without a finished bulk download has. If it were filled in
    // here, the game would count the damaged files as complete.
    CHECK(GameDataAccessor::instance()->system->version.downloaded_resouce_rom_version.empty());
}
