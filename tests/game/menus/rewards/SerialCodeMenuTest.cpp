/*
 * Drives the gift code menu through its pop-ups and checks that the menu goes away by itself after
 * an accepted code, a wrong code, a cancelled input, a server error or a lost connection. The
 * tests put text into the field, click or press keys, and then wait until no SerialCodeMenuScene
 * is left. The first test also counts the presents in the server's account, so a closed window
 * alone isn't enough to pass.
 */
#include "engine/ui/TextInput.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/rewards/SerialCodeMenuScene.h"
#include "game/ui/KeyGuide.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("the gift code menu closes after the player has entered a code or cancelled the input") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster", "SerialCodeMaster"});
    Refresh(game);
    player.rewards.presents.clear();
    std::optional<Pad> pad;
    MenuManager::instance()->Open(MenuScene::SerialCode, {}, nullptr, false);
    auto& input = game.WaitForWindow<SerialCodeInputPopup>();
    // Returns the text that the field kept, which can be shorter than the text that was set.
    const auto type = [&](const char* code) {
        input._input_field->SetText(code);
        return input._input_field->Text();
    };
    // The field cuts the text at the first character that it refuses. It doesn't just drop that
    // character: the C after the 1 is lost too, and a leading space leaves nothing.
    CHECK(type("AB1C") == "AB");
    CHECK(type("ABc") == "AB");
    CHECK(type(" AB") == "");
    // The last call left the field empty, and an empty code can't be sent.
    CHECK_FALSE(input._button2->interactable);
    // The test case runs from its start for each innermost SUBCASE, so this stays 0 unless the
    // code is accepted. The last check thus also shows that wrong and cancelled codes bring no
    // presents.
    size_t presents = 0;
    SUBCASE("the server accepts the code") {
        type("GREATA");
        game.fingers.Click(*input._button2);
        auto& success = game.WaitForWindow<SerialCodeSuccessPopup>();
        CHECK(success._items->Items().size() == 2);
        CHECK(success._rewards_label->text != "");
        SUBCASE("the player closes the message about the rewards by touch") {
            game.fingers.Click(*success._button1);
        }
        SUBCASE("the player closes the message about the rewards with a gamepad") {
            pad.emplace(game);
            game.StepFrames(5);
            pad->Press("dpad/up");
            CHECK(success.object().GetRequired<PageCursor>().Focused() ==
                  &success._items->CellAt(0)->object());
            pad->Use(success._button1->object());
        }
        presents = 2;
    }
    SUBCASE("the player enters a wrong code, and closes the error message") {
        type("GREAT");
        game.fingers.Click(*input._button2);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    }
    SUBCASE("the player cancels the input of the code") { game.fingers.Click(*input._button1); }
    SUBCASE("the player cancels the input after a server error") {
        game.server.api.InjectFault({.path = "/serialcode/use", .code = "1002"});
        type("GREATA");
        game.fingers.Click(*input._button2);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        // The second button of the error message leads back to the input, which must still hold
        // the code.
        auto& again = game.WaitForWindow<SerialCodeInputPopup>();
        CHECK(again._input_field->Text() == "GREATA");
        game.fingers.Click(*again._button1);
    }
    CHECK(game.Until([] { return !Game::Find<SerialCodeMenuScene>(); }));
    game.StepFrames(2);
    // The pop-ups for the code don't replace the current screen, so the screen must not fade.
    CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
    CHECK(player.rewards.presents.size() == presents);
}

TEST_CASE("the gift code menu closes if the player doesn't retry after a connection error") {
    HomePlayer at;
    Game& game = at.game;
    at.MarkHomeVisited();
    REQUIRE(at.WaitUntilUsable(at.EnterHome()));
    game.server.api.InjectFault({.path = "/serialcode/use", .cut = 0});
    MenuManager::instance()->Open(MenuScene::SerialCode, {}, nullptr, false);
    auto& input = game.WaitForWindow<SerialCodeInputPopup>();
    input._input_field->SetText("GREATA");
    game.fingers.Click(*input._button2);
    // The input must have gone first, so that the next click goes to the message that follows it.
    REQUIRE(game.Until([] { return !Game::Find<SerialCodeInputPopup>(); }));
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    // Collects the result of every poll, because an input that opened again only briefly would be
    // gone by the time the menu has closed.
    bool is_asked = false;
    CHECK(game.Until([&] {
        is_asked |= Game::Find<SerialCodeInputPopup>() != nullptr;
        return !Game::Find<SerialCodeMenuScene>();
    }));
    CHECK_FALSE(is_asked);
}

TEST_CASE("after the player cancels the input of a gift code, the side menu reacts to the keyboard again") {
    HomePlayer at;
    at.MarkHomeVisited();
    const HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    PressKey(at.game, "<Keyboard>/u");
    const auto& menu = at.game.WaitForWindow<HomeSubMenu>();
    at.game.StepFrames(60);
    const auto& key =
        menu._closeButton->object().GetInChildren<KeyGuideImage>()->object().GetRequired<Image>();
    // This is a copy, while key refers to the live image, whose sprite can change until the
    // comparison.
    const Sprite before = key.sprite;
    menu._stateButtons.at(HomeSubMenu::SerialCode)->ClickEventController();
    at.game.WaitForWindow<SerialCodeInputPopup>();
    at.game.StepFrames(30);
    // Escape has to reach a focused text field. Otherwise the test wouldn't show that the keyboard
    // returns from the field to the side menu.
    REQUIRE(TextInput::Focused());
    PressKey(at.game, "<Keyboard>/escape");
    REQUIRE(at.game.Until([] { return !Game::Find<SerialCodeMenuScene>(); }));
    at.game.StepFrames(60);
    CHECK(key.sprite.picture == before.picture);
    // This key closes the side menu only if the menu listens to the keyboard again.
    PressKey(at.game, "<Keyboard>/backspace");
    CHECK(at.WaitUntilUsable(home));
}
