/*
 * Plays through the AR mode by touch, keyboard and gamepad, from the character selection to the
 * camera, the photograph and back. `Photographer` starts a game with the selection menu open, and
 * its helpers go one menu deeper at a time, so they depend on that order. The tests then press the
 * real buttons, step frames until the menus have reacted, and read the state of the figure, the
 * cursor or the player's data. Replies from the phone, such as a refused permission or a silent
 * camera, are set through `ServiceStubs`. One test starts from the field instead, to see that the
 * mode leaves the field as it was.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/DataFolder.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/HudMenus.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/modes/ar/ARFavorites.h"
#include "game/modes/ar/ARFunctionSelectMenuScene.h"
#include "game/modes/ar/ARIconList.h"
#include "game/modes/ar/ARMenuScene.h"
#include "game/modes/ar/ARObjectController.h"
#include "game/modes/ar/ARTemporaryState.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/WebCamera.h"
#include "tests/support/FreeField.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Used for the real request, and after the prefix "permission." as the key under which a test sets
// the phone's answer.
constexpr const char* cameraPermission = "android.permission.CAMERA";

// Leads a player through the menus of the AR mode.
struct Photographer {
    Game game;
    // The player's account on the test server. After a change to it, call `Refresh`, as the
    // costume test does, before relying on the new data in the game.
    localserver::PlayerAccount* player = nullptr;

    // Ends with the character selection open and 60 frames old, which is where `Choose` expects to
    // start.
    explicit Photographer(EngineOptions options = {}) : game(std::move(options)) {
        UseMasterContent({"StyleMaster", "CharacterMaster", "AnotherCharacterMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster",
                          "PartyStyleActionMaster", "CharacterGalleryMaster", "ARCharacterMaster"});
        player = &NewPlayer(game);
        Refresh(game);
        MenuManager::instance()->Open(MenuScene::CharacterSelect);
        game.Until([] { return Game::Find<CharacterSelectMenu>(); });
        game.StepFrames(60);
    }
    // Presses a button that must open `Menu`. Exactly one confirmation sound may play, so a press
    // that is handled twice fails here. The menu is looked up again after the extra frames, and
    // the returned reference is meant for use while that menu exists.
    template <class Menu> Menu& Use(const Ref<CustomButton>& button) {
        game.fingers.Click(*button);
        CHECK(std::ranges::count(PlayingSounds(), std::string("se_sys_menu_decide_01")) == 1);
        REQUIRE(game.Until([] { return Game::Find<Menu>(); }));
        game.StepFrames(60);
        return *Game::Find<Menu>();
    }
    // Selects a character by its index in the list, counted from 0, and confirms with the OK
    // button. The character selection must be open, because the result of `Find` is used without a
    // check.
    ARFunctionSelectMenuScene& Choose(int character) {
        auto& people = *Game::Find<CharacterSelectMenu>();
        game.fingers.Click(*people._character_scroll_view->CellAt(character)->_button);
        return Use<ARFunctionSelectMenuScene>(people._determination_button);
    }
    ARMenuScene& GoToCamera() {
        // Granting the permission first keeps the permission messages from appearing between the
        // button and the camera.
        game.Run(LocalDevice::RequestPermission(cameraPermission));
        auto& camera = Use<ARMenuScene>(Choose(0)._ar_button);
        // The camera needs `START_SECONDS` to start. At 60 frames a second this waits for that
        // time and one second more.
        game.StepFrames(int(WebCamera::START_SECONDS * 60) + 60);
        return camera;
    }
    // Answers a message or question, and returns its text.
    std::string Answer(bool agrees) {
        auto& window = game.WaitForWindow<CommonWindow>();
        // The text is copied before the click, because the window may be gone afterwards.
        std::string body = window._bodyLabel->text;
        game.fingers.Click(agrees ? *window._button2 : *window._button1);
        game.StepFrames(60);
        return body;
    }
};

// Turns fractions of the screen into pixels, so that touches land at the same relative place at
// any screen size: (0.5, 0.5) is the middle.
glm::vec2 At(float x, float y) { return glm::vec2(GraphicsDevice::Size()) * glm::vec2(x, y); }

}

TEST_CASE("the phone's camera picture fills the screen, also after the window changes its shape") {
    Photographer at({.pictures = true, .size = {1280, 720}});
    const ARMenuScene& camera = at.GoToCamera();
    const Rect& picture = *Rect::Of(camera._web_camera_image->object());
    // One shape is narrower than the 1280 by 720 start (4:3), the other is wider (7:3). A picture
    // fitted to only one side would leave a gap in one of them.
    for (const glm::ivec2 size : {glm::ivec2(960, 720), {1680, 720}}) {
        GraphicsDevice::SetFullScreen(size);
        at.game.StepFrames(1);
        // Both sizes are in the canvas's logical units, not in pixels. The picture may be larger
        // than the screen, but not smaller.
        const glm::vec2 screen = camera._canvasList.front()->LogicalSize();
        CHECK(picture.ActualSize().x >= screen.x);
        CHECK(picture.ActualSize().y >= screen.y);
    }
}

TEST_CASE("a character in the AR camera can be placed, turned, moved, scaled and posed by touch") {
    Photographer at;
    ARMenuScene& camera = at.GoToCamera();
    ARObjectController& figure = *camera._obj_parent;
    CHECK_FALSE(camera._screenshot_button->interactable);
    // Both taps come before the wait for the figure. The drags below start in the middle of the
    // screen and count on the figure being there, at the place of the first tap.
    at.game.fingers.Click(At(0.5f, 0.5f));
    at.game.fingers.Click(At(0.3f, 0.5f));
    REQUIRE(at.game.Until([&] { return figure.IsCreated(); }));
    at.game.StepFrames(3);
    CHECK(camera._screenshot_button->interactable);
    CHECK(figure.GetScall() == ARObjectController::size);
    const glm::vec3 place = figure.GetPosition();
    const auto heading = [&] { return figure.transform().LocalRotation(); };
    // Runs the deed and returns the angle in degrees between the headings before and after it. The
    // angle has no sign, so the direction of the turn isn't checked.
    const auto turned = [&](auto&& deed) {
        const glm::quat before = heading();
        deed();
        return glm::degrees(glm::angle(heading() * glm::inverse(before)));
    };
    // Dragging over the character does nothing until moving is switched on.
    CHECK(turned([&] { at.game.fingers.Drag(At(0.5f, 0.5f), At(0.6f, 0.5f)); }) < 0.1f);
    CHECK(figure.GetPosition() == place);
    // A drag beside the figure turns it by 0.4 degrees for each pixel. On a screen 1,280 pixels
    // wide, a tenth of the width is 128 pixels, which gives 51.2 degrees.
    const float way = 0.1f * float(GraphicsDevice::Size().x);
    CHECK(turned([&] { at.game.fingers.Drag(At(0.1f, 0.5f), At(0.2f, 0.5f)); }) ==
          doctest::Approx(way * 0.4f).epsilon(0.01));
    at.game.fingers.Click(*camera._character_move_on_Button);
    // The drag goes from 0.5 to 0.4 of the height and the figure must rise, since screen positions
    // count downwards while the world's y axis points up.
    at.game.fingers.Drag(At(0.5f, 0.5f), At(0.6f, 0.4f));
    CHECK(figure.GetPosition().x > place.x + 0.5f);
    CHECK(figure.GetPosition().y > place.y + 0.5f);

    // Two fingers and the mouse wheel change the size of the character.
    const auto pinch = [&](float from, float to) {
        // The first finger stays in place and the second moves in 20 equal steps with a frame for
        // each, so the figure sees a gradual change of distance. From 0.05 to 0.6, a step is
        // 0.0275 of the screen's width.
        for (int i = 0; i <= 20; ++i) {
            const float apart = from + (to - from) * float(i) / 20;
            Input::SetPointer({1, At(0.2f, 0.3f), true});
            Input::SetPointer({2, At(0.2f + apart, 0.3f), true});
            at.game.StepFrames(1);
        }
        // Both fingers must be lifted, or the next pinch or click would begin with them still on
        // the screen.
        Input::RemovePointer(1);
        Input::RemovePointer(2);
        at.game.StepFrames(2);
    };
    pinch(0.05f, 0.6f);
    CHECK(figure.GetScall() > ARObjectController::size);
    // Nine pinches are enough to reach the lower limit. The exact comparison then shows that the
    // size stops at `_MIN_SIZE` and doesn't go below it.
    for (int i = 0; i < 9; ++i)
        pinch(0.6f, 0.05f);
    CHECK(figure.GetScall() == ARObjectController::_MIN_SIZE);
    // Pointer -1 is the mouse: it isn't pressed and carries a wheel movement of 3. Starting from
    // the smallest size, any growth must come from the wheel.
    Input::SetPointer({-1, At(0.2f, 0.3f), false, 3});
    at.game.StepFrames(2);
    CHECK(figure.GetScall() > ARObjectController::_MIN_SIZE);

    // A pose also changes the face. Choosing the same pose again ends the pose and its expression.
    const auto face = ModelGenerator::FindFaceMesh(*figure.object().Get<ModelStage>()->Model());
    const int smile = face->BlendShapeIndex("face_joy_mouth");
    at.game.fingers.Click(*camera._pose_change_button);
    at.game.StepFrames(30);
    // The values are the expected weights of the smile after the first and the second press of the
    // same pose button.
    for (float weight : {100.0f, 0.0f}) {
        at.game.fingers.Click(*camera._pose_icon_list->_button_list[1]._button);
        CHECK(face->BlendShapeWeight(smile) == weight);
    }
    at.game.fingers.Click(*camera._reset_button);
    at.game.StepFrames(30);
    CHECK_FALSE(figure.IsCreated());
    // The reset must remove the model itself as well as the figure's created state. The face mesh
    // found above belongs to that model, so it isn't read after this point.
    CHECK_FALSE(figure.object().Get<ModelStage>()->Model());
}

TEST_CASE("an AR photograph can be saved and shared, and the player can leave the AR mode") {
    Photographer at;
    ARMenuScene& camera = at.GoToCamera();
    at.game.fingers.Click(At(0.5f, 0.5f));
    REQUIRE(at.game.Until([&] { return camera._obj_parent->IsCreated(); }));
    at.game.StepFrames(3);
    at.game.fingers.Click(*camera._screenshot_button);
    REQUIRE(at.game.Until([] { return Game::Find<ARTemporaryState>(); }));
    at.game.StepFrames(60);
    auto& photograph = *Game::Find<ARTemporaryState>();
    // The first press only brings up a message about what saving needs, and nothing is reported to
    // the server. Once the player has agreed, the second press saves the picture and sends one
    // report.
    at.game.fingers.Click(*photograph._save_button);
    CHECK(at.Answer(true).starts_with("写真を保存するには"));
    CHECK(at.game.server.api.CountRequests("/challenge/report") == 0);
    at.game.fingers.Click(*photograph._save_button);
    CHECK(at.Answer(false) == "写真を保存しました。");
    CHECK(at.game.server.api.CountRequests("/challenge/report") == 1);
    at.game.fingers.Click(*photograph._share_button);
    at.game.StepFrames(5);
    CHECK(std::filesystem::exists(DataFolder::Path("share/image.png")));

    at.game.fingers.Click(*photograph._backButton->GetButton());
    at.game.StepFrames(60);
    // Going back keeps the placed figure, ready for another photograph, but the photograph page
    // must let go of its picture.
    CHECK(camera._obj_parent->IsCreated());
    CHECK_FALSE(photograph._save_image->sprite);
    // A second press of the back button has no further effect.
    for (int i = 0; i < 2; ++i)
        at.game.fingers.Click(*camera._backButton->GetButton());
    REQUIRE(at.game.Until([] { return !Game::Find<ARMenuScene>(); }));
    at.game.StepFrames(60);
    // The menus lie on top of each other, so they are left one by one: camera, functions, then
    // character selection. Each must be gone before the back button of the one below is pressed.
    at.game.fingers.Click(*Game::Find<ARFunctionSelectMenuScene>()->_backButton->GetButton());
    REQUIRE(at.game.Until([] { return !Game::Find<ARFunctionSelectMenuScene>(); }));
    at.game.StepFrames(60);
    at.game.fingers.Click(*Game::Find<CharacterSelectMenu>()->_backButton->GetButton());
    REQUIRE(at.game.Until([] { return !Game::Find<CharacterSelectMenu>(); }));
    // A stage that survives the last menu would mean that a figure or a preview was left behind.
    CHECK(FindAll<ModelStage>(true).empty());
}

TEST_CASE("without a camera or the permission to use it, the player sees a message") {
    Photographer at;
    auto& functions = at.Choose(0);
    // Presses the button directly instead of calling `Use`, which would require the camera menu to
    // open.
    const auto tries = [&] {
        at.game.fingers.Click(*functions._ar_button);
        at.game.StepFrames(30);
    };
    ServiceStubs::Set(std::string("permission.") + cameraPermission, Outcome::Fail);
    tries();
    // Agreeing to the explanation leads to the phone's own question. The phone refuses, which
    // brings up the second message.
    CHECK(at.Answer(true).starts_with("ARカメラで撮影するには"));
    CHECK(at.Answer(false).starts_with("カメラの使用が許可されていない"));
    // The player has now refused the camera for good. Only the phone's settings can still allow it.
    tries();
    CHECK(at.Answer(true).find("端末の設定") != std::string::npos);
    // The stub writes down the request to open the phone's settings, so the test can see it
    // without leaving the game.
    CHECK(Contains(ServiceStubs::Notes(), "phone.settings"));
    CHECK_FALSE(Game::Find<ARMenuScene>());

    ServiceStubs::Set(std::string("permission.") + cameraPermission, Outcome::Succeed);
    at.game.Run(LocalDevice::RequestPermission(cameraPermission));
    // Now the permission is there but the camera never delivers a picture. The menu must give up
    // waiting, show a message, close itself and leave the AR button usable for another try.
    ServiceStubs::Set("camera", Outcome::NeverAnswer);
    tries();
    CHECK(at.Answer(false).starts_with("カメラの映像を受け取れませんでした"));
    CHECK(at.game.Until([] { return !Game::Find<ARMenuScene>(); }));
    CHECK(at.game.Until([&] { return functions._ar_button->IsActiveAndInteractable(); }));
}

TEST_CASE("the player can select a character for the AR mode with the keyboard") {
    Photographer at;
    auto& people = *Game::Find<CharacterSelectMenu>();
    // From the untouched menu, an arrow key puts the cursor on the first character. The first
    // Enter selects that character, which enables the OK button, and the second Enter opens the
    // next menu.
    PressKey(at.game, "<Keyboard>/upArrow");
    CHECK(people._character_scroll_view->CellAt(0)->_button->_cursorParent->ActiveSelf());
    PressKey(at.game, "<Keyboard>/enter");
    CHECK(people._determination_button->interactable);
    PressKey(at.game, "<Keyboard>/enter");
    CHECK(at.game.Until([] { return Game::Find<ARFunctionSelectMenuScene>(); }));
}

TEST_CASE("after the player places an AR character by keyboard, the cursor is on the shutter button") {
    Photographer at;
    const ARMenuScene& camera = at.GoToCamera();
    // Waits half a second before reading the focus, so that the cursor has time to follow a change
    // of the menu.
    const auto focused = [&] {
        at.game.StepFrames(30);
        return camera.object().GetRequired<PageCursor>().Focused();
    };
    // Before a character is placed, the focus can only reach the back button.
    PressKey(at.game, "<Keyboard>/downArrow");
    CHECK(focused() == &camera._backButton->GetButton()->object());
    // The second round starts from the state that the reset leaves behind. It shows that the
    // figure can be placed again and that the cursor still goes to the shutter button.
    for (int times = 0; times < 2; ++times) {
        PressKey(at.game, "<Keyboard>/u");
        REQUIRE(at.game.Until([&] { return camera._obj_parent->IsCreated(); }));
        CHECK(focused() == &camera._screenshot_button->object());
        // `MoveFocusTo` decides which way to go, and the callback turns each direction into a
        // press of the arrow key with that name.
        REQUIRE(MoveFocusTo(&camera.object().GetRequired<PageCursor>(), camera._reset_button->object(),
                            [&](std::string_view way) {
                                PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
                            }));
        PressKey(at.game, "<Keyboard>/enter");
        REQUIRE(at.game.Until([&] { return !camera._obj_parent->IsCreated(); }));
        CHECK(focused() == &camera._backButton->GetButton()->object());
    }
}

TEST_CASE("a favourite character of the AR mode is stored with the character's costume") {
    Photographer at;
    auto& functions = at.Choose(1);
    // Stores the current character as a favourite. Without a place, no cell is pressed, so the
    // pop-up uses the place it already has selected.
    const auto keep = [&](std::optional<int> place) {
        at.game.fingers.Click(*functions._favorite_change_button);
        at.game.StepFrames(60);
        if (place) at.game.fingers.Click(*functions._favorite_pop->_favorite_list->CellAt(*place)->_button);
        at.game.fingers.Click(*functions._favorite_pop->_button2);
        at.game.StepFrames(60);
    };
    keep(2);
    auto& favorites = PlayerData().ar_favorite_data;
    // One stored favourite makes the list full length, with empty entries for the other places, so
    // an index is also a place.
    REQUIRE(favorites.size() == AR_FAVORITE_MAX);
    // This must be a copy, because the entry is overwritten below and compared with it afterwards.
    const ARFavoriteCharacterParameter kept = favorites[2];
    CHECK(kept.another_character_id > 0);
    REQUIRE(kept.costume_data.size() == 1);
    // With no costume chosen, the entry holds the default one, whose id is the same as the id of
    // the style.
    CHECK(kept.costume_data[0].costumeId == kept.style_id);
    // Clear `favorites[2]`. The pop-up still has this place selected, so the next favourite is stored there
    // again.
    favorites[2] = {.registration_number = 3};
    keep({});
    CHECK(favorites[2].style_id == kept.style_id);

    // Puts in a costume that differs from the default. If opening the favourite filled in the
    // default costume again, the last check would find it.
    favorites[2].costume_data = {{.costumeId = 2002}};
    at.game.fingers.Click(*functions._backButton->GetButton());
    REQUIRE(at.game.Until([] { return !Game::Find<ARFunctionSelectMenuScene>(); }));
    at.game.StepFrames(60);
    auto& people = *Game::Find<CharacterSelectMenu>();
    // A character selected on one tab doesn't enable the OK button on the other tab.
    for (const int page : {1, 0, 1}) {
        at.game.fingers.Click(*people._tab_bar->GetTabCell(page)->GetButton());
        at.game.StepFrames(10);
        CHECK(people._determination_button->interactable == (page == 0));
    }
    // The stored list also has empty places, but the tab shows just the one that is filled.
    CHECK(people._favorite_scroll_view->Items().size() == 1);
    at.game.fingers.Click(*people._favorite_scroll_view->CellAt(0)->_button);
    at.Use<ARFunctionSelectMenuScene>(people._determination_button);
    CHECK(favorites[2].costume_data[0].costumeId == 2002);
}

TEST_CASE("an AR character wears the costume that the player has chosen") {
    constexpr int happi = 1011;
    Photographer at;
    // The costumes are added to the account on the server, and `Refresh` brings them into the game
    // before the costume menu is opened.
    at.player->info.costumeList = {1001, happi};
    Refresh(at.game);
    auto& functions = at.Choose(0);
    auto& room = at.Use<CostumeMenuScene>(functions._style_change_button);
    const auto press = [&](const Ref<CustomButton>& button) {
        at.game.fingers.Click(*button);
        at.game.StepFrames(30);
    };
    press(room._styleButton);
    auto& costumes = *room._costumeSelectTop->_costumeSelectList;
    // Moves the list's cursor to the costume first. `CursorIndex` then tells which cell to press,
    // so the test doesn't depend on the order of the costumes.
    REQUIRE(costumes.MoveTo(happi));
    press(costumes.CellAt(costumes.CursorIndex())->_button);
    press(room._costumeSelectTop->_decideButton);
    at.Answer(true);
    // Goes back one page for each key press, at most four times. The loop ends once the costume
    // menu is gone, so that no further press reaches the menu below, which is still needed.
    for (int i = 0; i < 4 && Game::Find<CostumeMenuScene>(); ++i) {
        Input::Set("<Keyboard>/escape", 1);
        at.game.StepFrames(2);
        Input::Set("<Keyboard>/escape", 0);
        at.game.StepFrames(60);
    }
    REQUIRE_FALSE(Game::Find<CostumeMenuScene>());
    press(functions._favorite_change_button);
    press(functions._favorite_pop->_favorite_list->CellAt(0)->_button);
    press(functions._favorite_pop->_button2);
    REQUIRE(PlayerData().ar_favorite_data.at(0).costume_data.size() == 1);
    CHECK(PlayerData().ar_favorite_data[0].costume_data[0].costumeId == happi);
}

TEST_CASE("after leaving the AR mode, the player stands at the same place in the field as before") {
    FreeField game;
    UseMasterContent({"ARCharacterMaster"});
    // Looks up the player's UI at each use, so that no pointer from before the AR mode is kept
    // across it.
    const auto hud = [] { return PlayerUI::instance(); };
    const glm::vec3 place = hud()->GetPlayerTransform()->transform.Position();
    const size_t scenes = engine::Scene::All().size();
    OpenHudMenu(PlayerUI::MenuButtonID::Menu);
    auto& menu = game.WaitForWindow<HomeSubMenu>();
    game.fingers.Click(*menu._stateButtons.at(HomeSubMenu::AugmentedReality));
    REQUIRE(game.Until([] { return Game::Find<CharacterSelectMenu>(); }));
    game.StepFrames(90);
    // The AR mode opens over the field without an additional scene, and the player's figure in the
    // field is switched off meanwhile.
    CHECK(engine::Scene::All().size() == scenes);
    CHECK_FALSE(hud()->GetPlayerTransform()->IsActive());
    game.fingers.Click(*Game::Find<CharacterSelectMenu>()->_backButton->GetButton());
    // The menu from which the AR mode was opened lies below it. It can be used again once the
    // selection has closed.
    REQUIRE(game.Until([&] { return menu._topDisplay->interactable; }));
    game.StepFrames(60);
    CHECK(engine::Scene::All().size() == scenes);
    REQUIRE(hud()->GetPlayerTransform());
    CHECK(hud()->GetPlayerTransform()->IsActive());
    CHECK(glm::distance(hud()->GetPlayerTransform()->transform.Position(), place) < 0.5f);
    // The AR mode is closed, so the back key must reach the menu again, and close the menu.
    Input::Set("<Keyboard>/escape", 1);
    game.StepFrames(2);
    Input::Set("<Keyboard>/escape", 0);
    CHECK(game.Until([] { return !Game::Find<HomeSubMenu>() && !EventManager::instance()->CheckEvent(); }));
    game.StepFrames(60);
    // No half-finished fade and no message may be left over, as either would block the player in
    // the field.
    CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
    CHECK_FALSE(Game::Find<CommonWindow>());
    // Attacks are still blocked, as always in the town.
    CHECK(hud()->ResolveAction(ButtonActionMapping::AttackStarted) == ButtonActionMapping::None);
    CHECK(hud()->ResolveAction(ButtonActionMapping::Take) == ButtonActionMapping::Take);
}

TEST_CASE("an AR character turns for as long as the gamepad's stick is held") {
    Photographer at;
    ARMenuScene& camera = at.GoToCamera();
    Input::ConnectGamepad(true);
    // A few frames let the game notice the gamepad before its first button is pressed.
    at.game.StepFrames(5);
    ARObjectController& figure = *camera._obj_parent;
    PressKey(at.game, "<Gamepad>/buttonNorth");
    REQUIRE(at.game.Until([&] { return figure.IsCreated(); }));
    const glm::quat before = figure.transform().LocalRotation();
    const auto turned = [&] {
        return glm::degrees(glm::angle(figure.transform().LocalRotation() * glm::inverse(before)));
    };
    // The stick is held for 60 frames, or one second. More than 90 degrees shows that the turn
    // goes on while the stick is held, not just once when it is moved.
    Input::Set("<Gamepad>/rightStick/left", 1);
    at.game.StepFrames(60);
    Input::Set("<Gamepad>/rightStick/left", 0);
    at.game.StepFrames(2);
    const float angle = turned();
    CHECK(angle > 90);
    at.game.StepFrames(30);
    // The angle must be exactly the same half a second after the release, so the figure may not
    // drift or turn on slowly.
    CHECK(turned() == angle);
}
