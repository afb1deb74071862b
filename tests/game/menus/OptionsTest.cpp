#include "engine/input/Input.h"
#include "engine/render/Device.h"
#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/options/PictureSettings.h"
#include "game/menus/options/PlaySettings.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

struct OptionScreen {
    Game game;
    LoggedErrors errors;
    OptionMenuScene* menu = nullptr;

    OptionScreen() {
        MenuManager::instance()->Open(MenuScene::Option);
        Panel<SoundSetting>();
        menu = Game::Find<OptionMenuScene>();
        game.Frames(60);
    }
    template <class T> T& Panel() {
        REQUIRE(game.Until([] { return Game::Find<T>(); }));
        game.Frames(2);
        return *Game::Find<T>();
    }
    void Click(const Behaviour& part) {
        game.fingers.Click(part);
        game.Frames(3);
    }
    void Tab(int index) { Click(*menu->_tab_bar->GetTabCell(index)->_badge_button); }
    void Press(std::string_view control) {
        Input::Set(control, 1);
        game.Frames(1);
        Input::Set(control, 0);
        game.Frames(2);
    }
    SystemParameters& Data() { return *GameDataAccessor::instance()->system; }
    // What a restart would find.
    void Reload() {
        GameDataAccessor::instance()->GameDataInitialize();
        SaveDataManager::instance()->Load();
    }
};

}

TEST_CASE("options count at once and are kept, however often their panels were open") {
    OptionScreen screen;
    for (int round = 0; round < 2; ++round)
        for (int tab : {1, 2, 3, 4, 0})
            screen.Tab(tab);
    auto& sound = screen.Panel<SoundSetting>();
    screen.Click(*sound.volumes->_volume_icon[0]->_volume_button);
    CHECK(screen.Data().sound_data.volume[0].is_mute);
    screen.Click(*screen.menu->_reset_button);
    CHECK_FALSE(screen.Data().sound_data.volume[0].is_mute);

    screen.Tab(1);
    auto& graphics = screen.Panel<GraphicsSetting>();
    screen.Click(*graphics._graphic_quality);
    REQUIRE(graphics._graphic_quality->IsExpanded());
    auto options = graphics._graphic_quality->items->object().GetAllInChildren<Toggle>();
    REQUIRE(options.size() == 3);
    screen.Click(*options[2]);
    CHECK_FALSE(graphics._graphic_quality->IsExpanded());
    CHECK(Device::Quality() == 2);

    screen.Tab(2);
    screen.Click(*screen.Panel<OperationSetting>().flip_vertical->_button);
    screen.Tab(3);
    screen.Click(*screen.Panel<DownloadSetting>().is_voice_download->_button);
    screen.Tab(4);
    screen.Click(*screen.Panel<LanguageSetting>()._push_notice_button->_button);
    screen.Reload();
    CHECK(screen.Data().graphics_data.quality == 2);
    CHECK(screen.Data().operation_data.is_flip_vertical);
    CHECK_FALSE(screen.Data().download_data.is_voice_download);
    CHECK_FALSE(screen.Data().notice_data.is_send_notice);
    CHECK(screen.errors.texts.empty());
}

TEST_CASE("a brightness is tried first, and kept or taken back by the answer") {
    OptionScreen screen;
    for (bool keep : {false, true}) {
        screen.Tab(1);
        screen.Click(*screen.Panel<GraphicsSetting>()._brightness_open);
        auto& panel = screen.Panel<BrightnessSetting>();
        CHECK_FALSE(screen.menu->_tab_bar->IsActive());
        screen.Click(*panel._slider_value_add);
        CHECK(screen.Data().brightness_data.brightness == 1);
        screen.Press("<Keyboard>/escape");
        auto& question = screen.game.Opened<OptionConfirmedPopup>();
        screen.Click(keep ? *question._ok_button : *question._cancel_button);
        screen.Panel<GraphicsSetting>();
        CHECK(screen.Data().brightness_data.brightness == (keep ? 2 : 1));
    }
    screen.Press("<Keyboard>/escape");
    CHECK(screen.game.Until([] { return !Game::Find<OptionMenuScene>(); }));
    CHECK_FALSE(SolvaneActionsAssessor::instance()->GetCurrentControllerData());
}

TEST_CASE("the gamepad walks the options, and cancelling a list takes its changes back") {
    OptionScreen screen;
    Input::ConnectGamepad(true);
    screen.game.Frames(2);
    screen.Press("<Gamepad>/dpad/left");
    CHECK(screen.Data().sound_data.volume[0].volume_value == 9);
    screen.Press("<Gamepad>/rightShoulder");
    auto& graphics = screen.Panel<GraphicsSetting>();
    screen.Press("<Gamepad>/buttonSouth");
    REQUIRE(graphics._graphic_quality->IsExpanded());
    screen.Press("<Gamepad>/dpad/down");
    screen.Press("<Gamepad>/dpad/down");
    CHECK(screen.Data().graphics_data.quality == 2);
    screen.Press("<Gamepad>/buttonEast");
    CHECK(screen.Data().graphics_data.quality == 1);
    CHECK(screen.menu->IsActive());
    screen.Press("<Gamepad>/buttonEast");
    CHECK(screen.game.Until([] { return !Game::Find<OptionMenuScene>(); }));
}
