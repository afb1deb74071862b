#include "engine/device/LocalDevice.h"
#include "engine/device/ServiceStubs.h"
#include "engine/ui/TextInput.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/title/AccountDeletePopup.h"
#include "game/title/DataLinkPopups.h"
#include "game/title/DownloadWindows.h"
#include "game/title/Title2Menu.h"
#include "game/title/TitleMenuPopups.h"
#include "game/title/TitlePopups.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/InfoCheckWindow.h"
#include "tests/support/Beginner.h"

using namespace solvane;

namespace {

struct Keys {
    const char* name;
    const char *decide, *cancel, *up, *down, *left, *right;
    // Keys that work only on the title screen itself.
    const char *menu, *portal, *id;
};
const Keys keyboard = {"keyboard",     "<Keyboard>/enter",     "<Keyboard>/backspace",
                       "<Keyboard>/w", "<Keyboard>/downArrow", "<Keyboard>/leftArrow",
                       "<Keyboard>/d", "<Keyboard>/u",         "<Keyboard>/0",
                       "<Keyboard>/k"};
const Keys gamepad = {"gamepad",
                      "<Gamepad>/buttonSouth",
                      "<Gamepad>/buttonEast",
                      "<Gamepad>/dpad/up",
                      "<Gamepad>/dpad/down",
                      "<Gamepad>/dpad/left",
                      "<Gamepad>/dpad/right",
                      "<Gamepad>/buttonNorth",
                      "<Gamepad>/start",
                      "<Gamepad>/buttonWest"};

// A player who uses only one input device. Every open window must react to it.
struct Walker : TitlePlayer {
    explicit Walker(const Keys& device) : keys(device) {
        WaitForTitle();
        if (&device == &gamepad) Input::ConnectGamepad(true);
        StepFrames(1);
    }
    const Keys& keys;

    void Go(std::initializer_list<const char*> controls) {
        for (const char* control : controls) {
            auto current = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
            REQUIRE(current);
            Press(control);
        }
    }
    template <class Window> void In(std::initializer_list<const char*> controls) {
        WaitForWindow<Window>();
        Go(controls);
    }
    // Types into the focused text field, and leaves the field.
    void Type(std::string_view text) {
        REQUIRE(TextInput::Focused());
        Input::TypeText(text);
        // Send Enter to the text field only, as the window system does while the player types.
        if (&keys == &keyboard) {
            TextInput::Focused()->Press(EditKey::Enter);
            StepFrames(1);
        } else {
            Press(keys.decide);
        }
        CHECK_FALSE(TextInput::Focused());
    }
    // Moves the cursor to the item for `event` in the title menu, and chooses the item.
    void Choose(Title2MenuState::MenuEventState event) {
        auto& menu = WaitForWindow<Title2Menu>();
        int at = int(std::ranges::find(Title2Menu::items, event, &Title2Menu::Item::event) -
                     Title2Menu::items.begin());
        StepFrames(3);
        const auto place = [&menu] {
            const SceneObject* focused = menu.object().GetRequired<PageCursor>().Focused();
            return int(std::ranges::find(menu.select_button_items, focused,
                                         [](const auto& item) { return &item->object(); }) -
                       menu.select_button_items.begin());
        };
        // The menu has three columns. Go to the item's row first, and then to the item's column.
        while (place() / 3 != at / 3)
            Go({place() < at ? keys.down : keys.up});
        while (place() != at)
            Go({place() < at ? keys.right : keys.left});
        Go({keys.decide});
    }
};

// Pretends that the game was started from the DMM GAMES portal. Otherwise the title screen has no menu for
// this portal.
struct FromPortal {
    FromPortal() { setenv("GAME_DMM_APPID", "1", 1); }
    ~FromPortal() { unsetenv("GAME_DMM_APPID"); }
};

void WalkEverywhere(const Keys& device) {
    const FromPortal portal;
    LoggedErrors errors;
    Walker game(device);
    PublishMore(game);
    const Keys& keys = device;
    // Escape opens a dialog that asks whether to quit the game. Cancel the dialog.
    game.Press("<Keyboard>/escape");
    game.In<CommonWindow>({keys.cancel});
    game.WaitForTitle();

    game.Go({keys.menu});
    for (auto page : {Title2MenuState::Notice, Title2MenuState::Inquiry, Title2MenuState::Web,
                      Title2MenuState::License}) {
        game.Choose(page);
        game.In<CommonWindow>({keys.cancel});
    }
    game.Choose(Title2MenuState::BatchDownload);
    game.In<BatchDownloadPopup2>({keys.cancel});
    game.Choose(Title2MenuState::DataDelete);
    game.In<UserDataDeletePopup2>({keys.decide});
    game.In<UserDataDeleteFinalConfirmationPopup2>({keys.cancel});
    game.Choose(Title2MenuState::DataRecovery);
    game.In<DataRecoveryPopup2>({keys.cancel});
    game.Choose(Title2MenuState::DataLink);
    game.In<DataLinkPopup2>({keys.cancel});
    game.Choose(Title2MenuState::AccountDelete);
    // Tick the agreement, go down to the buttons, and right to the button that deletes the account.
    game.In<AccountDeletePopup>({keys.decide, keys.down, keys.right, keys.decide});
    game.In<CommonWindow>({keys.decide});
    game.WaitForTitle();
    CHECK(game.Title().title_context.mode == TitleContext::Mode::RequestingDeletion);
    game.Go({keys.decide});
    game.In<CommonWindow>({keys.decide});
    game.StepFrames(60);
    game.In<CommonWindow>({keys.decide});
    game.WaitForTitle();
    game.Go({keys.menu});
    game.In<Title2Menu>({keys.cancel});
    game.WaitForTitle();

    game.Go({keys.portal});
    game.In<TitleDmmMenuPopup>(
        {keys.decide, keys.right, keys.decide, keys.down, keys.decide, keys.left, keys.decide});
    // The cursor wraps round at the edges.
    game.Go({keys.left, keys.decide, keys.down, keys.decide, keys.cancel});
    std::string pages;
    for (const std::string& note : ServiceStubs::Notes())
        if (note.starts_with("dmm.page ")) pages += note.substr(9) + " ";
    CHECK(pages == "store charge inquiry terms inquiry charge ");
    game.WaitForTitle();

    game.Go({keys.id, keys.id});
    game.In<CommonWindow>({keys.decide});
    CHECK(LocalDevice::Clipboard() == std::to_string(game.Title().title_context.player_id));

    game.StepFrames(30);
    // The decide key starts the game, even if direction keys were pressed before.
    game.Go({keys.down, keys.left, keys.decide});
    game.In<TitleAgreementPopup>({keys.left, keys.left, keys.decide});
    game.In<CommonWindow>({keys.cancel});
    game.In<TitleAgreementPopup>({keys.right, keys.right, keys.decide});
    game.StepFrames(30);
    game.In<TitleAgreementPopup>({keys.decide});
    // Agree to use the phone's game services, and then close the message about the result.
    game.In<CommonWindow>({keys.decide});
    game.StepFrames(30);
    game.In<CommonWindow>({keys.decide});
    game.In<UpdateDownloadPopup>({keys.decide});
    auto& name = game.WaitForWindow<InputUserNamePopup>();
    if (&device == &gamepad) {
        CHECK(name._inputField->Text() == TitleText("INPUTNAME_DEFAULT"));
    } else {
        // With the keyboard, the player can type at once. A name that consists only of spaces isn't accepted.
        game.StepFrames(30);
        game.Type("　 ");
        CHECK(!name._okButton->interactable);
        game.Go({keys.decide});
        // `Type` ends with Enter, which confirms the name as the OK button does.
        game.Type("ハナ");
    }
    std::string chosen = name._inputField->Text();
    if (&device == &gamepad) game.Go({keys.decide});
    // Agree to the download of the remaining data in the background.
    game.In<CommonWindow>({keys.decide});
    CHECK(game.Until([] { return TitlePlayer::CurrentScene() == SceneManager::Scene::MAIN; }));
    CHECK(GameDataAccessor::instance()->system->user.user_name == chosen);
    CHECK(errors.texts.empty());
}

}

TEST_CASE("every window on the way through the title can be used with the keyboard alone") {
    WalkEverywhere(keyboard);
}

TEST_CASE("every window on the way through the title can be used with the gamepad alone") {
    WalkEverywhere(gamepad);
}

TEST_CASE("on a phone, a gamepad can switch between the tabs of the notices window") {
    Walker game(gamepad);
    LocalDevice::SetPlatform(LocalDevice::Platform::Android);
    GameDataAccessor::instance()->system->operation_data.use_device = 1;
    game.StepFrames(2);
    game.Go({gamepad.menu});
    game.Choose(Title2MenuState::Notice);
    auto& notices = game.WaitForWindow<InfoCheckWindow>();
    game.Go({gamepad.right});
    CHECK(notices._tab_bar->GetIndex() == 1);
    // Changing the tab must not switch on the toggle that hides the notices in future.
    CHECK_FALSE(notices._toggle->IsOn());
    // The decide key closes the notices.
    game.Go({gamepad.decide});
    game.Choose(Title2MenuState::License);
    game.In<CommonWindow>({gamepad.decide});
    game.In<Title2Menu>({gamepad.cancel});
    game.WaitForTitle();
}
