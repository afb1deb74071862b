/*
 * These tests operate the data link pop-ups by clicks, typed text and keys, and check which
 * account the device has afterwards. In DataLinkSelectPopup2, the other button leads to setting a
 * password and OK leads to DataLinkMethodPopup2. There the player either enters an id and a
 * password or signs in to the game services. Both ways meet in DataLinkCheckPopup, and
 * DataLinkOverwriteCheckPopup2 follows if the device's own account would be lost. The simulated
 * server belongs to the Mover, so a test can delay or spoil its answers at a chosen step.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "engine/files/DataFolder.h"
#include "engine/ui/Build.h"
#include "game/menus/home/HomeSubMenuDataAndAccountLink.h"
#include "game/ui/Notices.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/MenuVisitor.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// The first test searches the log and the files for the beginning of this password, so a new
// password must keep "sakura" or change those checks too.
constexpr const char* password = "sakura2026";
constexpr int android = int(ClientAPI::LinkageType::Android);

std::string Shown(CommonWindow& notice) { return notice._bodyLabel->text; }
std::string Body(TitleQuestionPopup& popup) { return popup._bodyLabel->text; }

struct Mover : MenuVisitor {
    using MenuVisitor::MenuVisitor;

    // Starts at the title and returns after OK in the first pop-up, so the caller continues with
    // DataLinkSelectPopup2.
    void OpenDataLink() {
        OpenMenu();
        Choose(Title2MenuState::DataLink);
        Agree<DataLinkPopup2>();
    }
    template <class Popup> void Other() { fingers.Click(*WaitForWindow<Popup>()._otherButton); }
    template <class Popup> void Cancel() { fingers.Click(*WaitForWindow<Popup>()._canselButton); }
    // The text is added to what the field already contains. Typing "sakura202" and then "6"
    // therefore gives "sakura2026".
    void Type(const Ref<TextInput>& field, const std::string& text) {
        fingers.Click(*field);
        Input::TypeText(text);
        StepFrames(2);
    }
    void TypeAccount(const std::string& id, const std::string& secret) {
        auto& popup = WaitForWindow<DataLinkInputPopup2>();
        Type(popup._input1Field, id);
        Type(popup._input2Field, secret);
    }
    // Presses OK, and checks that the pop-up can't be closed before the server has answered.
    template <class Popup> void AgreeForGood() {
        auto& popup = WaitForWindow<Popup>();
        // The server can't answer while this lock exists. It is released when the function
        // returns, so callers can wait for the next window right after the call.
        auto answers = server.api.LockCalls();
        fingers.Click(*popup._okButton);
        StepFrames(3);
        // Some of these pop-ups lack one of the buttons, so a null button is skipped.
        for (auto& button : {popup._canselButton, popup._okButton, popup._otherButton})
            if (button) fingers.Click(*button);
        fingers.Click({5, 5});
        Press("<Keyboard>/escape");
        // The request must still be pending at this point. Otherwise the clicks above would have
        // come after the answer and proved nothing.
        CHECK(ClientAPI::ClientAPIManager::instance()->isRequestExist());
        CHECK(!popup.IsClosing());
        // The pressed button may move, but must stay visible.
        auto look = Ref<CustomButton>(popup._okButton)->object().Get<CanvasGroup>();
        // A button without a CanvasGroup has nothing that could fade it, so it counts as visible.
        CHECK((!look || look->alpha == 1));
    }
    SystemParameters& Stored() { return *GameDataAccessor::instance()->system; }
    // Creates another account on this device, with its own data.
    void BeginAnew() {
        NewPlayer(*this);
        REQUIRE(Call(*this, NewRequest<ClientAPI::GenerateSessionAPI>()));
    }
    // Links the account of this device to the phone's game services.
    void LinkToPlatform() {
        // The sign-in yields a token, and the server links this token to the account that is
        // signed in at that moment. A test that needs a second account therefore calls this before
        // BeginAnew.
        std::string token = Run(SignIn::Start("google"))->idToken;
        REQUIRE(Call(*this, NewRequest<ClientAPI::DataLinkSettingsAPI>(android, token)));
    }
};

// Two devices with separate files, which use the same server.
struct TwoDevices : KeptFolder {
    // Both folders lie inside the kept folder, whose path is set by the base class before these
    // members are initialized.
    EngineOptions first{.dataFolder = path / "first"}, second{.dataFolder = path / "second"};

    // The server keeps its accounts in the data folder of the device. Call this after the first
    // game has ended and before the second one starts, so that the second server knows the
    // accounts of the first.
    void TakeServerAlong() {
        std::filesystem::create_directories(path / "second");
        std::filesystem::copy(path / "first/server", path / "second/server",
                              std::filesystem::copy_options::recursive);
    }
    // Searches the files of both devices, including those of their servers, for the text as plain
    // bytes.
    bool HasFileWith(const std::string& text) const {
        for (auto& entry : std::filesystem::recursive_directory_iterator(path))
            if (entry.is_regular_file() && ReadFile(entry.path()).find(text) != std::string::npos)
                return true;
        return false;
    }
};

}

TEST_CASE("the player can move an account to another device by entering the account's id and password") {
    // Two logs are collected: one for errors, which must stay empty, and one from the debug level
    // on, which is searched for the password.
    LoggedErrors errors, lines(LogLevel::Debug);
    TwoDevices devices;
    int64_t player = 0;
    {
        Mover old(devices.first);
        player = old.Title().title_context.player_id;
        // The name is changed only on the server, so the second device can show it only if the
        // server has sent it.
        old.server.accounts.All().at(0).info.userData.userName = "ハル";
        old.OpenDataLink();
        old.Other<DataLinkSelectPopup2>();
        old.Confirm();
        auto& setting = old.WaitForWindow<DataLinkPasswordSettingPopup2>();
        // The emoji and the space must not become part of the password, because the second device
        // later signs in without them.
        old.Type(setting._input1Field, password + std::string("🌸 "));
        old.Type(setting._input2Field, "sakura202");
        // The two fields still differ by the last digit, and OK must stay disabled until they
        // match.
        CHECK(!setting._okButton->interactable);
        old.Type(setting._input2Field, "6");
        old.AgreeForGood<DataLinkPasswordSettingPopup2>();
        old.Confirm();
        old.WaitForWindow<Title2Menu>();
    }
    devices.TakeServerAlong();
    Mover game(devices.second);
    CHECK(game.Title().title_context.player_id != player);
    game.OpenDataLink();
    game.Agree<DataLinkSelectPopup2>();
    game.Agree<DataLinkMethodPopup2>();
    // This password is wrong in its last digit, so the server must refuse it.
    game.TypeAccount(std::to_string(player), "sakura2025");
    game.Agree<DataLinkInputPopup2>();
    CHECK(Shown(game.WaitForWindow<CommonWindow>()).find("13004") != std::string::npos);
    // The back key makes the same sound as OK.
    const auto is_heard = [] { return Contains(PlayingSounds(), "se_sys_menu_decide_01"); };
    // The sound of the click on OK has to end first. Otherwise the check after the back key would
    // hear the old sound and always succeed.
    REQUIRE(game.Until([&] { return !is_heard(); }));
    game.StepFrames(30);
    game.Press("<Keyboard>/escape");
    CHECK(is_heard());
    // Only the password was wrong, so the id needn't be typed again.
    game.Type(game.WaitForWindow<DataLinkInputPopup2>()._input2Field, password);
    game.AgreeForGood<DataLinkInputPopup2>();
    std::string shown = Body(game.WaitForWindow<DataLinkCheckPopup>());
    // The id is shown in groups of three digits, so 100000000001 becomes "100 000 000 001".
    CHECK(shown.find("100 000 000 001") != std::string::npos);
    CHECK(shown.find("ハル") != std::string::npos);
    // The account on this device has no player data yet that could be lost, so no warning follows.
    game.AgreeForGood<DataLinkCheckPopup>();
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Title().title_context.player_id == player);
    CHECK(game.Stored().user.user_name == "ハル");

    game.OpenDataLink();
    game.Agree<DataLinkSelectPopup2>();
    game.Agree<DataLinkMethodPopup2>();
    game.TypeAccount(std::to_string(player), password);
    game.Agree<DataLinkInputPopup2>();
    // The device already has this account by now. Moving an account onto itself gets its own
    // message, even with the right password.
    CHECK(Shown(game.WaitForWindow<CommonWindow>()) == TitleText("SAME_PLAYER_ID_ERROR"));
    for (const std::string& line : lines.texts)
        CHECK(line.find("sakura") == std::string::npos);
    CHECK(!devices.HasFileWith("sakura"));
    CHECK(errors.texts.empty());
}

TEST_CASE("the player can move an account to another device by signing in to the phone's game services") {
    Mover game;
    game.LinkToPlatform();
    int64_t player = game.Stored().user.player_id;
    // The linked account stays on the server while the device gets a second one. Signing in later
    // leads from the second account back to the first.
    game.BeginAnew();
    int64_t own = game.Stored().user.player_id;
    REQUIRE(own != player);
    constexpr int mission = 100001;
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    const auto notices = NoticeManager::instance();
    // From here on, the second account leaves traces in several places: notices, pending rewards,
    // a team battle, sub quests and the place in the field. Each of them is checked again after
    // the move, through the same references, so the game has to clear these objects and not
    // replace them.
    notices->AddNotice(mission, QuestNotice::QuestNoticeType::Challenge);
    temp.main_story_result_parameter.reward.emplace();
    temp.loginBonusRewardList.emplace_back();
    SystemParameters& stored = game.Stored();
    stored.team_conflict_data.is_fighting = true;
    stored.team_conflict_opponent_list.emplace_back();
    stored.team_conflict_reset_matching_time = "2027-04-14 05:00:00";
    stored.subquest_actived_list.emplace_back();
    ContinuedGameData& place = GameDataAccessor::instance()->game->continued;
    place.valid = true;
    game.OpenDataLink();
    game.Agree<DataLinkSelectPopup2>();
    game.Other<DataLinkMethodPopup2>();
    // The sign-in takes a minute, as if the player had to look for the password.
    ServiceStubs::Set("signin.google", Outcome::NeverAnswer);
    game.Confirm();
    for (int second = 0; second < 60; ++second)
        game.engine.Step(1);
    ServiceStubs::Set("signin.google", Outcome::Succeed);
    game.Agree<DataLinkCheckPopup>();
    // The device's own account would be lost, so the warning names it.
    CHECK(Body(game.WaitForWindow<DataLinkOverwriteCheckPopup2>()).find("100 000 000 002") !=
          std::string::npos);
    // Cancelling the warning must lead back to the previous pop-up, from which the player can
    // agree again.
    game.Cancel<DataLinkOverwriteCheckPopup2>();
    game.Agree<DataLinkCheckPopup>();
    game.AgreeForGood<DataLinkOverwriteCheckPopup2>();
    game.Confirm();
    game.WaitForTitle();
    CHECK(game.Stored().user.player_id == player);
    // Notices and rewards of the replaced account are gone.
    CHECK_FALSE(notices->HasNotice(mission));
    CHECK_FALSE(temp.main_story_result_parameter.reward);
    CHECK(temp.loginBonusRewardList.empty());
    // The replaced account's place in the field, its team battle and its sub quests are gone as well.
    CHECK_FALSE(place.valid);
    CHECK_FALSE(stored.team_conflict_data.is_fighting);
    CHECK(stored.team_conflict_opponent_list.empty());
    CHECK(stored.team_conflict_reset_matching_time.empty());
    CHECK(stored.subquest_actived_list.empty());
}

TEST_CASE("a player who can't sign in to the game services returns to the title") {
    Mover game;
    ServiceStubs::Set("signin.google", Outcome::Cancel);
    for (int i = 0; i < 2; ++i) {
        game.OpenDataLink();
        game.Agree<DataLinkSelectPopup2>();
        game.Other<DataLinkMethodPopup2>();
        game.Confirm();
        game.StepFrames(60);
        CHECK(Shown(game.WaitForWindow<CommonWindow>()) == TitleText("SIGNIN_FAILED_BODY"));
        game.Confirm();
        game.WaitForTitle();
        // The game asks the player to sign in only once. So the second attempt must show the same error,
        // although the sign-in would now succeed.
        ServiceStubs::Set("signin.google", Outcome::Succeed);
    }
}

TEST_CASE("the player can unlink the game account from the phone's game services") {
    Mover game;
    game.LinkToPlatform();
    game.OpenDataLink();
    // The body must begin with this text, so a match further behind isn't enough.
    CHECK(Body(game.WaitForWindow<DataLinkSelectPopup2>()).find(TitleText("DATALINKSELECT_BODY_1_1")) == 0);
    game.Agree<DataLinkSelectPopup2>();
    game.Other<DataLinkMethodPopup2>();
    // The fault affects a single request. The first attempt to unlink shows an error, and the
    // second one goes through.
    game.server.api.InjectFault({.path = "/user/dataLinkage/rescission", .code = "1002"});
    game.Agree<DataLinkRescissionPopup>();
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.StepFrames(60);
    game.AgreeForGood<DataLinkRescissionPopup>();
    game.Confirm();
    CHECK(!game.Stored().is_platform_login);

    // The title menu is still open after the unlinking, so OpenMenu isn't needed here.
    game.Choose(Title2MenuState::DataLink);
    game.Agree<DataLinkPopup2>();
    game.Agree<DataLinkSelectPopup2>();
    game.Other<DataLinkMethodPopup2>();
    CHECK(Shown(game.WaitForWindow<CommonWindow>()) == TitleText("PLATFORM_BODY_ANDROID"));
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    // The back key closes one window at a time, and three presses must lead back to the title
    // menu.
    for (int i = 0; i < 3; ++i) {
        game.StepFrames(60);
        game.Press("<Keyboard>/escape");
    }
    game.WaitForWindow<Title2Menu>();
    // The pop-ups were gone through twice, but the status was requested just once.
    CHECK(game.server.api.CountRequests("/user/dataLinkage/checkStatus") == 1);
}

TEST_CASE("the data link menu can still be used after a server error") {
    Mover game;
    game.LinkToPlatform();
    game.BeginAnew();
    // The path is the common beginning of the data link requests, so the fault meets whichever is
    // sent next. Call this right before the click that sends the request, after waiting for the
    // window, or an earlier request takes the fault.
    auto fail = [&](const char* code) {
        game.server.api.InjectFault({.path = "/user/dataLinkage", .code = code});
    };
    auto showsError = [&](const std::string& code) {
        bool shown = Shown(game.WaitForWindow<CommonWindow>()).find(code) != std::string::npos;
        game.Confirm();
        return shown;
    };
    game.OpenMenu();
    game.Choose(Title2MenuState::DataLink);
    game.WaitForWindow<DataLinkPopup2>();
    fail("13006");
    game.Agree<DataLinkPopup2>();
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    // After this error the player is back at the title and has to open the menu again.
    game.WaitForTitle();

    // The first reply is lost, and the player's retry succeeds.
    game.OpenMenu();
    game.Choose(Title2MenuState::DataLink);
    game.WaitForWindow<DataLinkPopup2>();
    game.server.api.InjectFault({.path = "/user/dataLinkage", .cut = 5});
    game.Agree<DataLinkPopup2>();
    game.Confirm();
    game.Agree<DataLinkSelectPopup2>();
    game.WaitForWindow<DataLinkMethodPopup2>();
    fail("13001");
    game.Other<DataLinkMethodPopup2>();
    game.Confirm();
    game.StepFrames(60);
    // An error during the sign-in leads back to DataLinkSelectPopup2, from where the same way can
    // be tried again.
    CHECK(showsError("13001"));
    game.Agree<DataLinkSelectPopup2>();
    game.Other<DataLinkMethodPopup2>();
    game.Confirm();
    game.Agree<DataLinkCheckPopup>();
    game.WaitForWindow<DataLinkOverwriteCheckPopup2>();
    fail("13002");
    game.Agree<DataLinkOverwriteCheckPopup2>();
    // An error at the last step leads back to DataLinkCheckPopup, and the pop-ups behind it can
    // still be cancelled one by one.
    CHECK(showsError("13002"));
    game.Cancel<DataLinkCheckPopup>();
    game.Cancel<DataLinkMethodPopup2>();

    game.Other<DataLinkSelectPopup2>();
    game.Confirm();
    auto& setting = game.WaitForWindow<DataLinkPasswordSettingPopup2>();
    for (auto& field : {setting._input1Field, setting._input2Field})
        game.Type(field, password);
    fail("99999");
    game.Agree<DataLinkPasswordSettingPopup2>();
    // The password window shows a text of its own for this error, and the player returns to the
    // title afterwards.
    CHECK(Shown(game.WaitForWindow<CommonWindow>()) == TitleText("PASSWORD_SETTING_FAILED_BODY"));
    game.Confirm();
    game.WaitForTitle();

    game.OpenMenu();
    game.Choose(Title2MenuState::DataLink);
    game.Agree<DataLinkPopup2>();
    game.Agree<DataLinkSelectPopup2>();
    game.WaitForWindow<DataLinkMethodPopup2>();
    fail("16001");
    game.Other<DataLinkMethodPopup2>();
    game.Confirm();
    game.StepFrames(60);
    game.Confirm();
    // Unlike the errors above, this one ends the game once the player confirms it.
    CHECK(game.Until([] { return LocalDevice::QuitWanted(); }));
}

TEST_CASE("the data link menu can be operated with a gamepad") {
    Mover game;
    Input::ConnectGamepad(true);
    game.OpenMenu();
    game.Choose(Title2MenuState::DataLink);
    game.WaitForWindow<DataLinkPopup2>();
    game.Press("<Gamepad>/buttonSouth");
    game.WaitForWindow<DataLinkSelectPopup2>();
    // OK is selected when the pop-up opens. One step to the left selects the other button, which
    // leads to the password window.
    game.Press("<Gamepad>/dpad/left");
    game.Press("<Gamepad>/buttonSouth");
    game.WaitForWindow<CommonWindow>();
    game.Press("<Gamepad>/buttonSouth");
    auto& popup = game.WaitForWindow<DataLinkPasswordSettingPopup2>();
    game.Press("<Gamepad>/dpad/down");
    game.Press("<Gamepad>/buttonSouth");
    CHECK(TextInput::Focused() == popup._input2Field.Get());
    Input::TypeText("a");
    // The first press ends the typing. The second does nothing, as the window stays open while there is text
    // in it.
    for (int i = 0; i < 2; ++i) {
        game.Press("<Gamepad>/buttonEast");
        CHECK(!TextInput::Focused());
        CHECK(!popup.IsClosing());
    }
    // The key guide shows a gamepad button for typing. Pressing this button focuses the text field.
    game.Press("<Gamepad>/buttonWest");
    CHECK(TextInput::Focused() == popup._input2Field.Get());
    game.Press("<Gamepad>/buttonEast");
    // With the field empty, the same button that did nothing before now closes the window.
    popup._input2Field->SetText("");
    game.Press("<Gamepad>/buttonEast");
    game.WaitForWindow<DataLinkSelectPopup2>();
}

TEST_CASE("the back key doesn't close the home menu behind an open data link window") {
    Mover game;
    NewPlayer(game);
    auto& canvas = ui::Screen(engine::Scene::Open("Home", nullptr), "Canvas", 900);
    auto* menu =
        &AuthoredTemplate::Find("Home/SubMenu")->Instantiate(canvas.object()).GetRequired<HomeSubMenu>();
    menu->Initialize();
    menu->Open();
    game.StepFrames(2);
    menu->StateMachineSendEvent(HomeSubMenu::DataAndAccountLink);
    game.StepFrames(1);
    // The key is pressed one frame after the event, while the data link window is just opening.
    // Neither the window nor the menu behind it may close, as the next line still needs the
    // pop-up.
    game.Press("<Keyboard>/escape");
    game.AgreeForGood<DataLinkPopup2>();
    game.Cancel<DataLinkSelectPopup2>();
    game.Cancel<DataLinkPopup2>();
    // These frames give the menu time to close, in case one of the earlier key presses reached it
    // after all.
    game.StepFrames(60);
    CHECK(menu->IsActive());
    // No window covers the menu any more, so now the back key must close it.
    game.Press("<Keyboard>/escape");
    CHECK(game.Until([&] { return !menu->IsActive(); }));
}
