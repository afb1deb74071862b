/*
 * Drives the options menu with simulated clicks, keys and gamepad buttons, and checks both the
 * immediate effect and what is left once the save data is loaded again. Each case builds an
 * OptionScreen, which starts a game, loads the save data, opens the menu and waits for the sound
 * tab. From there a case opens a tab, gets that tab's panel and works its controls. Every input
 * helper steps some frames afterwards, because the game reacts while frames run. Expected values
 * are read from the shared system data, which Reload fills again from the saved state.
 */
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/localisation/Localisation.h"
#include "engine/render/GraphicsDevice.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/options/PictureSettings.h"
#include "game/menus/options/PlaySettings.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SoundVolumes.h"
#include "game/ui/Toast.h"
#include "tests/support/Game.h"
#include "tests/support/KeptFolder.h"

using namespace solvane;

namespace {

// Members are constructed in the order of declaration, so the game exists before the error log and
// the menu pointer, and is destroyed after them.
struct OptionScreen {
    Game game;
    LoggedErrors errors;
    OptionMenuScene* menu = nullptr;

    explicit OptionScreen(EngineOptions options = {}) : game(std::move(options)) {
        SaveDataManager::instance()->Load();
        MenuManager::instance()->Open(MenuScene::Option);
        // Called for its wait alone: the sound panel appears when the menu has opened on its first
        // tab, and looking for the menu earlier could give null.
        Panel<SoundSetting>();
        menu = Game::Find<OptionMenuScene>();
        game.StepFrames(60);
    }
    // Waits until a T exists and ends the test case if none appears. The reference is to the
    // game's own object, so it must not be used after that object is destroyed.
    template <class T> T& Panel() {
        REQUIRE(game.Until([] { return Game::Find<T>(); }));
        game.StepFrames(2);
        return *Game::Find<T>();
    }
    void Click(const Behaviour& part) {
        game.fingers.Click(part);
        game.StepFrames(3);
    }
    // The indices are 0 sound, 1 graphics, 2 operation, 3 download and 4 language.
    void Tab(int index) { Click(*menu->_tab_bar->GetTabCell(index)->_badge_button); }
    // Holds the control for one frame and then releases it, so that two calls in a row count as
    // two presses and not as one long one.
    void Press(std::string_view control) {
        Input::Set(control, 1);
        game.StepFrames(1);
        Input::Set(control, 0);
        game.StepFrames(2);
    }
    // Fetches the data anew on each call. Don't keep the reference across Reload, which
    // initialises the game data again.
    SystemParameters& Data() { return *GameDataAccessor::instance()->system; }
    // The control that has the cursor of gamepad and keyboard; null if there is none.
    static const SceneObject* Focused() {
        // More than one cursor can exist at a time, so this takes the first that has a focused
        // object and passes over the others.
        for (const auto& cursor : FindAll<PageCursor>())
            if (cursor->Focused()) return cursor->Focused();
        return nullptr;
    }
    void Reset() {
        Click(*menu->_reset_button);
        // The second button of the window confirms the reset. The wait that follows keeps the next
        // click from meeting a window that is still closing.
        Click(*game.WaitForWindow<CommonWindow>()._button2);
        REQUIRE(game.Until([] { return !Game::Find<CommonWindow>(); }));
        game.StepFrames(3);
    }
    // Loads the saved data again, as a restart would.
    void Reload() {
        // Initialisation comes first, so that the loaded values are written last and are the ones
        // that the checks read.
        GameDataAccessor::instance()->GameDataInitialize();
        SaveDataManager::instance()->Load();
    }
};

}

TEST_CASE("changed options take effect at once and are saved") {
    OptionScreen screen;
    // The second round returns to panels that were already opened once. The order ends with 0, so
    // the sound tab is open for the next step.
    for (int round = 0; round < 2; ++round)
        for (int tab : {1, 2, 3, 4, 0})
            screen.Tab(tab);
    auto& sound = screen.Panel<SoundSetting>();
    screen.Click(*sound.volumes->_volume_icon[0]->_volume_button);
    CHECK(screen.Data().sound_data.volume[0].is_mute);
    screen.Reset();
    CHECK_FALSE(screen.Data().sound_data.volume[0].is_mute);

    screen.Tab(1);
    auto& graphics = screen.Panel<GraphicsSetting>();
    screen.Click(*graphics._graphic_quality);
    REQUIRE(graphics._graphic_quality->IsExpanded());
    // The toggles are collected once the list is expanded. Their order is that of the options, so
    // the toggle at index 2 selects quality 2.
    auto options = graphics._graphic_quality->items->object().GetAllInChildren<Toggle>();
    REQUIRE(options.size() == 3);
    screen.Click(*options[2]);
    CHECK_FALSE(graphics._graphic_quality->IsExpanded());
    // Asks the graphics device and not the stored data, which shows that the choice was applied
    // and not merely noted.
    CHECK(GraphicsDevice::Quality() == 2);

    screen.Tab(2);
    screen.Click(*screen.Panel<OperationSetting>().flip_vertical->_button);
    screen.Tab(3);
    screen.Click(*screen.Panel<DownloadSetting>().is_voice_download->_button);
    screen.Tab(4);
    screen.Click(*screen.Panel<LanguageSetting>()._push_notice_button->_button);
    // Nothing here asks for a save between the clicks and this reload, so the values below are
    // present only if the menu stored each change itself.
    screen.Reload();
    CHECK(screen.Data().graphics_data.quality == 2);
    CHECK(screen.Data().operation_data.is_flip_vertical);
    CHECK_FALSE(screen.Data().download_data.is_voice_download);
    CHECK_FALSE(screen.Data().notice_data.is_send_notice);
    CHECK(screen.errors.texts.empty());
}

TEST_CASE("the player can preview a new brightness before keeping or rejecting the change") {
    OptionScreen screen;
    // The rejecting round comes first and leaves the brightness at 1, so the second round starts
    // from the same value and ends at 2.
    for (bool keep : {false, true}) {
        screen.Tab(1);
        screen.Click(*screen.Panel<GraphicsSetting>()._brightness_open);
        auto& panel = screen.Panel<BrightnessSetting>();
        CHECK_FALSE(screen.menu->_tab_bar->IsActive());
        auto& picture = *panel._postprocessingController->pictures.at(2);
        // A copy, because `picture` is a reference and its colour changes with the next click.
        float light = picture.color.r;
        screen.Click(*panel._slider_value_add);
        CHECK(picture.color.r > light);
        // The picture is already brighter while the stored value is still 1: the preview doesn't
        // touch the data before the question is answered.
        CHECK(screen.Data().brightness_data.brightness == 1);
        screen.Press("<Keyboard>/escape");
        auto& question = screen.game.WaitForWindow<OptionConfirmedPopup>();
        screen.Click(keep ? *question._ok_button : *question._cancel_button);
        // While the question's window closes, the back key must have no effect.
        screen.Press("<Keyboard>/escape");
        screen.Panel<GraphicsSetting>();
        CHECK(screen.Data().brightness_data.brightness == (keep ? 2 : 1));
    }
    // Gives a question that the extra press of the back key might have raised time to appear, so
    // that its absence means something.
    screen.game.StepFrames(60);
    CHECK_FALSE(Game::Find<OptionConfirmedPopup>());
    // The back key first closes an open list.
    auto& list = *screen.Panel<GraphicsSetting>()._graphic_quality;
    list.Show();
    screen.Press("<Keyboard>/escape");
    CHECK_FALSE(list.IsExpanded());
    CHECK(screen.menu->IsActive());
    screen.Press("<Keyboard>/escape");
    CHECK(screen.game.Until([] { return !Game::Find<OptionMenuScene>(); }));
    // Once the menu is gone, no controller data may be current, or input would still go to a
    // closed menu.
    CHECK_FALSE(SolvaneActionsAssessor::instance()->GetCurrentControllerData());
}

TEST_CASE("the player can change the options with a gamepad") {
    OptionScreen screen;
    Input::ConnectGamepad(true);
    screen.game.StepFrames(2);
    screen.Press("<Gamepad>/dpad/left");
    CHECK(screen.Data().sound_data.volume[0].volume_value == 9);
    const SceneObject* volume = screen.Focused();
    // One step left and three right would end two steps above the starting volume. Even so, the
    // cursor has to stay on the volume control.
    for (int i = 0; i < 3; ++i)
        screen.Press("<Gamepad>/dpad/right");
    CHECK(screen.Focused() == volume);
    // Move the cursor to the mute button. The cursor must stay there after a press, so that the next press
    // unmutes.
    const auto& mute = screen.Panel<SoundSetting>().volumes->_volume_icon.front()->_volume_button;
    // Left also lowers the volume, so it can take several presses to get to the mute button. The
    // limit of 12 ends the loop if the cursor never arrives, and the focus check below then fails.
    for (int i = 0; i < 12 && screen.Focused() != &mute->object(); ++i)
        screen.Press("<Gamepad>/dpad/left");
    for (const bool is_mute : {true, false}) {
        screen.Press("<Gamepad>/buttonSouth");
        screen.game.StepFrames(30);
        CHECK(screen.Data().sound_data.volume[0].is_mute == is_mute);
        CHECK(screen.Focused() == &mute->object());
    }
    screen.Press("<Gamepad>/rightShoulder");
    auto& graphics = screen.Panel<GraphicsSetting>();
    screen.Press("<Gamepad>/buttonSouth");
    REQUIRE(graphics._graphic_quality->IsExpanded());
    // Moving through the open list applies the option under the cursor without a confirmation: two
    // steps down store quality 2. The east button then closes the list and puts back 1, while the
    // menu itself stays open.
    screen.Press("<Gamepad>/dpad/down");
    screen.Press("<Gamepad>/dpad/down");
    CHECK(screen.Data().graphics_data.quality == 2);
    screen.Press("<Gamepad>/buttonEast");
    CHECK(screen.Data().graphics_data.quality == 1);
    CHECK(screen.menu->IsActive());
    screen.Press("<Gamepad>/dpad/down");
    screen.Press("<Gamepad>/buttonSouth");
    screen.Panel<BrightnessSetting>();
    screen.game.StepFrames(60);
    screen.Press("<Gamepad>/dpad/right");
    // The first press of the south button asks whether to keep the brightness, and the second
    // accepts, as the cursor of the question starts on its OK button.
    screen.Press("<Gamepad>/buttonSouth");
    screen.game.WaitForWindow<OptionConfirmedPopup>();
    screen.Press("<Gamepad>/buttonSouth");
    screen.game.StepFrames(60);
    CHECK(screen.Data().brightness_data.brightness == 2);
    CHECK(screen.menu->IsActive());
    screen.Press("<Gamepad>/buttonEast");
    CHECK(screen.game.Until([] { return !Game::Find<OptionMenuScene>(); }));
}

TEST_CASE("the option to download all data asks for a confirmation first") {
    OptionScreen screen;
    screen.Tab(3);
    auto& panel = screen.Panel<DownloadSetting>();
    for (bool yes : {false, true}) {
        screen.Click(*panel.all_data_download);
        auto& question = screen.game.WaitForWindow<OptionConfirmedPopup>();
        screen.Click(yes ? *question._ok_button : *question._cancel_button);
        // The question must be gone before the next round, or the wait there could find the old
        // one.
        REQUIRE(screen.game.Until([] { return !Game::Find<OptionConfirmedPopup>(); }));
        CHECK(screen.Data().is_all_download == yes);
    }
}

TEST_CASE("every option that is offered survives a restart") {
    OptionScreen screen;
    // Disconnecting the gamepad sets `use_device` back to 0, so one stays connected while the
    // options of that list are checked.
    Input::ConnectGamepad(true);
    screen.Tab(1);
    // Both panels are fetched once and used after their tabs were left, so SetValue has to work on
    // a panel that isn't showing.
    auto& graphics = screen.Panel<GraphicsSetting>();
    screen.Tab(2);
    auto& operation = screen.Panel<OperationSetting>();
    // `stored` reads the value from the current data, before and after a reload. The set proves
    // that the options differ in what they store: if two of three options stored the same number,
    // it would hold 2 values and not 3. The stored number need not equal the option's index.
    auto check = [&](CustomOptionDropDown& list, size_t options, auto stored) {
        std::set<int> kept;
        for (size_t option = 0; option < options; ++option) {
            list.SetValue(int(option));
            int chosen = stored();
            screen.Reload();
            CHECK(stored() == chosen);
            kept.insert(chosen);
        }
        CHECK(kept.size() == options);
    };
    check(*graphics._graphic_quality, 3, [&] { return screen.Data().graphics_data.quality; });
    check(*operation.camera_shake, 3, [&] { return screen.Data().operation_data.camera_shake_id; });
    check(*operation.camera_rotation, 3, [&] { return screen.Data().operation_data.camera_rotaion_id; });
    check(*operation.use_device, 2, [&] { return screen.Data().operation_data.use_device; });
}

TEST_CASE("the player can assign another gamepad button to an attack in the options") {
    // Declared before both games, so the folder outlives them and carries the saved assignment
    // from the first to the second.
    KeptFolder folder;
    auto buttons = [](OperationSetting& panel) {
        std::vector<int> chosen;
        for (auto& button : panel.key_buttons)
            chosen.push_back(button->current_index);
        return chosen;
    };
    // One button index for each entry of `key_buttons`. As the steps below show, the 3 at the
    // front is the west button and the 2 in the middle is the north button.
    const std::vector initial = {3, 0, 2, 1, 5};
    {
        // This game ends with the block, before the second one starts on the same folder. What the
        // second knows of the assignment must therefore come from the folder.
        OptionScreen screen({.dataFolder = folder.path});
        Input::ConnectGamepad(true);
        screen.game.StepFrames(2);
        for (int i = 0; i < 2; ++i)
            screen.Press("<Gamepad>/rightShoulder");
        auto& panel = screen.Panel<OperationSetting>();
        // On a PC the gamepad always controls the menus, so this option is hidden.
        CHECK_FALSE(panel.use_device->IsActive());
        for (const char* way : {"<Gamepad>/dpad/down", "<Gamepad>/dpad/left"})
            for (int i = 0; i < 5; ++i)
                screen.Press(way);
        CHECK(screen.Focused() == &panel.key_buttons[0]->_button->object());
        screen.Press("<Gamepad>/dpad/right");
        CHECK(screen.Focused() == &panel.key_buttons[1]->_button->object());
        screen.Press("<Gamepad>/dpad/left");
        CHECK(screen.Focused() == &panel.key_buttons[0]->_button->object());

        // Gives an empty text when no toast is shown, so comparing with "" also covers a toast
        // that is gone.
        auto toast = [] {
            auto shown = Game::Find<Toast>();
            return shown ? shown->_label->text : "";
        };
        // Starts the wait for a new button and returns once the prompt is visible. Each attempt
        // below needs its own call, since a wait ends with a cancel, a timeout or a chosen button.
        auto begin = [&] {
            screen.Press("<Gamepad>/buttonSouth");
            CHECK(panel._key_config->IsWaiting());
            REQUIRE(screen.game.Until([&] { return toast().starts_with("設定するキー"); }));
        };
        // The gamepad's start button cancels the wait for a new button, and so does a timeout of five
        // seconds.
        begin();
        screen.Press("<Gamepad>/start");
        CHECK_FALSE(panel._key_config->IsWaiting());
        CHECK(toast() == "");
        begin();
        // Each step lasts half a second. After nine steps, or 4.5 seconds, the wait must still be
        // on; after ten, or 5 seconds, it must be over.
        for (int i = 0; i < 11; ++i) {
            CHECK(panel._key_config->IsWaiting() == (i < 10));
            screen.game.engine.Step(0.5);
        }
        CHECK(buttons(panel) == initial);
        // The button that the action already has is refused.
        begin();
        screen.Press("<Gamepad>/buttonWest");
        CHECK(screen.game.Until([&] { return toast() == "このキーは既に設定されています"; }, 2));
        CHECK(buttons(panel) == initial);
        // A button of another action is accepted, and both actions exchange their buttons.
        begin();
        screen.Press("<Gamepad>/buttonNorth");
        // The first action takes 2 from the third, which gets the first one's 3 in return: {3, 0,
        // 2, 1, 5} becomes {2, 0, 3, 1, 5}.
        CHECK(buttons(panel) == std::vector{2, 0, 3, 1, 5});
        CHECK(screen.Focused() == &panel.key_buttons[0]->_button->object());
        CHECK(screen.errors.texts.empty());
    }
    OptionScreen screen({.dataFolder = folder.path});
    screen.Tab(2);
    auto& panel = screen.Panel<OperationSetting>();
    CHECK(buttons(panel) == std::vector{2, 0, 3, 1, 5});
    // Reads the path from the input actions themselves, so the checks cover the button that the
    // game listens to and not just the one that the panel shows. The binding at index 2 belongs to
    // the first key button.
    auto binding = [] {
        return SolvaneActionsAssessor::instance()->GetActions().Main.Take().bindings.at(2).EffectivePath();
    };
    CHECK(binding() == "<Gamepad>/buttonNorth");
    screen.Reset();
    CHECK(buttons(panel) == initial);
    CHECK(binding() == "<Gamepad>/buttonWest");
    screen.Reload();
    // After a reset the saved input is empty, so the defaults are not stored as if they were
    // choices.
    CHECK(screen.Data().input.empty());
}

TEST_CASE("on a phone the player can choose whether the gamepad controls the menus") {
    OptionScreen screen;
    // Set before the operation tab is opened, where the option is visible on a phone and hidden on
    // a PC.
    LocalDevice::SetPlatform(LocalDevice::Platform::Android);
    Input::ConnectGamepad(true);
    screen.Tab(2);
    auto& panel = screen.Panel<OperationSetting>();
    CHECK(panel.use_device->IsActive());
    // While `use_device` is 0 the shoulder button must not change the tab. The same press after
    // the value becomes 1 does, which shows that the option makes the difference.
    screen.Press("<Gamepad>/rightShoulder");
    CHECK(panel.IsActive());
    panel.use_device->SetValue(1);
    screen.Press("<Gamepad>/rightShoulder");
    CHECK_FALSE(panel.IsActive());
    screen.Press("<Gamepad>/leftShoulder");
    // Disconnecting the gamepad resets `use_device`, the option that lets the gamepad control the menus.
    Input::ConnectGamepad(false);
    screen.game.StepFrames(3);
    CHECK(screen.Data().operation_data.use_device == 0);
}

TEST_CASE("the setting for push notifications takes effect when the options close") {
    for (bool wanted : {false, true}) {
        OptionScreen screen;
        auto has = [] { return PushMessages::Topics().contains("system_ja"); };
        REQUIRE(screen.game.Until(has));
        // Set to the opposite of `wanted` before the tab is opened, so that the one click on the
        // button flips it to `wanted`.
        screen.Data().notice_data.is_send_notice = !wanted;
        screen.Tab(4);
        screen.Click(*screen.Panel<LanguageSetting>()._push_notice_button->_button);
        screen.game.StepFrames(10);
        // The click alone must not change the subscription; that happens when the menu closes.
        CHECK(has());
        // The player is still subscribed here, so without this step the round that wants messages
        // would pass even if closing the menu did nothing.
        if (wanted) screen.game.Run(PushMessages::Unsubscribe("system_ja"));
        screen.Press("<Keyboard>/escape");
        CHECK(screen.game.Until([&] { return !Game::Find<OptionMenuScene>() && has() == wanted; }));
    }
}

TEST_CASE("a chosen language is saved at once, and a reset restores the default") {
    OptionScreen screen;
    screen.Tab(4);
    auto& panel = screen.Panel<LanguageSetting>();
    CHECK_FALSE(panel._language->IsActive());
    CHECK_FALSE(panel._language->interactable);
    // Adds a second, made-up locale. The entries and the labels given to SetOptions must be in the
    // same order, since the chosen index selects the locale: 1 gives "xx".
    panel._language_list.push_back("xx");
    panel._language->SetOptions({"日本語", "?"});
    panel._language->SetValue(1);
    CHECK(screen.Data().language_data.lang == "xx");
    // The choice is in the data at once, but the running game keeps its locale.
    CHECK(Localisation::SelectedLocale() == "ja");
    screen.Reset();
    CHECK(panel._language->Value() == 0);
    CHECK(screen.Data().language_data.lang == "ja");
}
