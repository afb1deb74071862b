/*
 * Checks the windows that guide the player: tips, tutorial masks, key guides, long pop-ups and
 * text input. The fixture runs the whole game with an empty screen and registers a back key
 * handler that stands for the page below, so that tests can tell whether a window lets the key
 * through. Most tests open a window through the UI manager, wait until it appears, send input by
 * finger, key or gamepad, and step frames before they look at the result. Requests for tips are
 * queued, and a tutorial mask must be released before the page can be used normally again.
 */
#include "engine/ui/Build.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/ui/CommonPopup_Large.h"
#include "game/ui/InputWindow.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// `game` comes first because the members after it open a scene and use the UI manager, which need
// a running game.
struct Guides {
    Game game;
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    UIManager& ui = *UIManager::instance();
    int backs = 0;

    Guides() {
        UseMasterContent({"TipsMaster"});
        AndroidBackKeyManager::instance()->AddEvent([this] { ++backs; });
    }
    // Really presses and releases the key, so a window on top may close because of this call. The
    // result tells only whether the handler of the page below ran as well.
    bool PageReactsToBackKey() {
        int before = backs;
        Input::Set("<Keyboard>/escape", 1);
        game.StepFrames(1);
        Input::Set("<Keyboard>/escape", 0);
        game.StepFrames(1);
        return backs > before;
    }
};

}

TEST_CASE("new tips wait until the player has closed the tips that are already open") {
    Guides guides;
    Game& game = guides.game;
    std::string closed;
    guides.ui.OpenTipsWindow(210001, false, [&] { closed += "A"; }, false);
    // Requested while the first tips are still opening, so this request has to wait. Its callback
    // must not run before its own window is closed.
    guides.ui.OpenTipsWindow(210003, false, [&] { closed += "B"; }, false);
    auto& window = game.WaitForWindow<TipsWindow>();
    // The player must see the last page before Close appears. One click on Next is enough here.
    CHECK_FALSE(window._close_button->IsActive());
    CHECK_FALSE(window._prev_button->interactable);
    game.fingers.Click(*window._next_button);
    CHECK(window._close_button->IsActive());
    CHECK(window._prev_button->interactable);
    game.fingers.Click(*window._close_button);
    game.StepFrames(60);
    CHECK(closed == "A");
    // Tips with a single page have no button that turns pages.
    auto& second = game.WaitForWindow<TipsWindow>();
    CHECK_FALSE(second._prev_button->IsActive());
    CHECK(second._close_button->IsActive());
    // The back key closes only the tips: the page below must not react to the key.
    CHECK_FALSE(guides.PageReactsToBackKey());
    game.StepFrames(60);
    CHECK(closed == "AB");
    // Waiting tips are removed together with the open ones.
    for (int tips : {210002, 210003})
        guides.ui.OpenTipsWindow(tips, false, {}, false);
    game.WaitForWindow<TipsWindow>();
    guides.ui.SystemUI()->DeleteAllPopup();
    game.StepFrames(60);
    CHECK_FALSE(Game::Find<TipsWindow>());
    // The page gets the back key again, so the removed tips have left nothing behind that still
    // takes it.
    CHECK(guides.PageReactsToBackKey());
    // Pressing Enter repeatedly turns all pages and then closes the window.
    guides.ui.OpenTipsWindow(210001, false, {}, false);
    game.WaitForWindow<TipsWindow>();
    for (int press = 0; press < 3; ++press) {
        PressKey(game, "<Keyboard>/enter");
        game.StepFrames(30);
    }
    CHECK_FALSE(Game::Find<TipsWindow>());
    // The cancel key closes the window even before the last page.
    guides.ui.OpenTipsWindow(210001, false, {}, false);
    game.WaitForWindow<TipsWindow>();
    Input::Set("<Keyboard>/backspace", 1);
    CHECK(game.Until([] { return !Game::Find<TipsWindow>(); }));
}

TEST_CASE("in tips, the Next button is selected until the last page, where the Close button is selected") {
    Guides guides;
    Game& game = guides.game;
    // Pages 1 and 3 have a picture. The window is taller there, and the buttons are further down.
    SetMasterRows("TipsMaster", "tipsId,tipsGroupId,pageNum,textId,textureId\n"
                                "1,210002,1,TIPS_210002_1,tips/Talk\n"
                                "2,210002,2,TIPS_210002_2,\n"
                                "3,210002,3,TIPS_210002_3,tips/Shop\n");
    guides.ui.OpenTipsWindow(210002, false, {}, false);
    // The reference becomes empty when the window is destroyed, and the last check of this test
    // waits for that.
    const Ref<TipsWindow> window = &game.WaitForWindow<TipsWindow>();
    // Lets two frames pass, so that the page and its cursor can react to the last input, and
    // returns the name of the focused button, or an empty text if there is none.
    const auto focused = [&] {
        game.StepFrames(2);
        const SceneObject* focused = window->object().GetRequired<PageCursor>().Focused();
        return focused ? focused->name : "";
    };
    // Click through to the last page. The first press of an arrow key then focuses Close.
    for (int page = 0; page < 2; ++page)
        game.fingers.Click(*window->_next_button);
    PressKey(game, "<Keyboard>/upArrow");
    CHECK(focused() == "Close");
    // A tap beside the buttons hides the cursor. The next key press only shows the cursor again, still on
    // Close.
    game.fingers.Click(*window->_main_text);
    PressKey(game, "<Keyboard>/enter");
    CHECK(focused() == "Close");
    // Two clicks lead from page 3 back to page 1, where Next must be selected as soon as a gamepad
    // is used.
    game.fingers.Click(*window->_prev_button);
    game.fingers.Click(*window->_prev_button);
    Pad pad(game);
    CHECK(focused() == "Next");
    // Right and left turn the pages here: right leads to page 2 and then to page 3 with Close, and
    // left goes back to page 2. The south button then presses Next, and after that Close.
    pad.Press("dpad/right");
    CHECK(focused() == "Next");
    pad.Press("dpad/right");
    CHECK(focused() == "Close");
    pad.Press("dpad/left");
    CHECK(focused() == "Next");
    pad.Press("buttonSouth");
    CHECK(focused() == "Close");
    pad.Press("buttonSouth");
    CHECK(game.Until([&] { return !window; }));
}

TEST_CASE("tips and tutorials that the player has seen are reported to the server only once") {
    Guides guides;
    Game& game = guides.game;
    NewPlayer(game);
    auto data = GameDataAccessor::instance();
    bool closed = false;
    int closedAgain = 0;
    // With true as the second argument, tips are shown only if the player hasn't seen them yet.
    // The tests above pass false.
    guides.ui.OpenTipsWindow(TipsType::AbilityMenu, true, [&] { closed = true; });
    // Tips that are requested twice are shown once, and both callers are told when the tips close.
    guides.ui.OpenTipsWindow(TipsType::AbilityMenu, true, [&] { ++closedAgain; });
    game.fingers.Click(*game.WaitForWindow<TipsWindow>()._close_button);
    REQUIRE(game.Until([&] { return closedAgain > 0; }));
    game.StepFrames(30);
    CHECK_FALSE(Game::Find<TipsWindow>());
    CHECK(closed);
    CHECK(closedAgain == 1);
    CHECK(data->IsEndTutorial(int(TipsType::AbilityMenu)));
    closed = false;
    guides.ui.OpenTipsWindow(TipsType::AbilityMenu, true, [&] { closed = true; });
    // The tips were already seen, so the callback runs before OpenTipsWindow returns and no window
    // has to be closed.
    CHECK(closed);

    using Tutorial = TutorialMaskOrganizer::Utility;
    // True here because AbilityMenu is finished and TutorialHome isn't. Once TutorialHome is
    // finished too, the same call returns false.
    CHECK(Tutorial::IsOpenTutorial(TipsType::AbilityMenu, TipsType::TutorialHome));
    game.Run(Tutorial::TutorialComplete(TipsType::TutorialHome));
    CHECK_FALSE(Tutorial::IsOpenTutorial(TipsType::AbilityMenu, TipsType::TutorialHome));
    // TutorialComplete also ends if the server refuses the request.
    data->system->tutorial.clear();
    // The session token is no longer valid, so the server refuses the request. The player has to
    // close the error window before the task ends.
    data->system->web.session_token = "none";
    auto refused = Tutorial::TutorialComplete(TipsType::TutorialHome);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    CHECK(game.Until([&] { return refused.IsDone(); }));
}

TEST_CASE("a tutorial step ends after a tap or a set time, and only the highlighted button works") {
    Guides guides;
    Game& game = guides.game;
    int used = 0;
    auto& button = ui::PushButton<CustomButton>(guides.screen, "Use", "");
    button.AddClickEvent([&] { ++used; });
    auto& other = ui::PushButton<CustomButton>(guides.screen, "Other", "");
    Rect::Of(other.object())->position = {0, 300};
    other.AddClickEvent([&] { used += 100; });

    auto& organizer = guides.screen.Add<TutorialMaskOrganizer>();
    // The three steps differ in how they end: `tap` after a tap anywhere, `wait` by itself after
    // its set time, and `use` after a press on the button that its mask leaves open.
    TutorialMaskOrganizer::TutorialStepData tap{._isButton = true, ._isShowText = true, ._text = "1"};
    auto wait = tap, use = tap;
    wait._stepUpTime = 500;
    wait._text = "2";
    use._isButton = false;
    use._text = "3";
    use._isShowUnmask = true;
    use._unmask = Rect::Of(button.object());
    organizer._tutorialMaskDataList = {{"a", {tap, wait, use}}};
    std::vector<int> steps;
    organizer.SetOnCallbackEvent([&](int step) { steps.push_back(step); });
    organizer.Open("a", &guides.screen);
    REQUIRE(game.Until([&] { return organizer.Mask() && organizer.Mask()->_label->text == "1"; }));
    game.StepFrames(3);
    CHECK_FALSE(guides.PageReactsToBackKey());
    // The finger is over the button, but the mask takes the tap and moves on to the second step.
    // `used` therefore stays 0 until the third step.
    game.fingers.Click(button);
    CHECK(organizer.Mask()->_label->text == "2");
    game.StepFrames(60);
    CHECK(organizer.Mask()->_label->text == "3");
    // Steps are counted from 1, and the callback has already run for the step that is now shown.
    CHECK(steps == std::vector{1, 2, 3});
    CHECK(used == 0);
    game.fingers.Click(button);
    // This button adds 100, so the value of `used` tells which of the two has reacted: 1 now, and
    // 101 after the mask is gone.
    game.fingers.Click(other);
    CHECK(used == 1);

    organizer.Release();
    game.StepFrames(3);
    CHECK_FALSE(Game::Find<TutorialMask>());
    CHECK(guides.PageReactsToBackKey());
    game.fingers.Click(other);
    CHECK(used == 101);
    // A tutorial that is released before it has opened doesn't appear.
    organizer.Open("a", &guides.screen);
    // Released in the same frame as it was opened, while the mask is still being created.
    organizer.Release();
    game.StepFrames(10);
    CHECK_FALSE(Game::Find<TutorialMask>());
}

TEST_CASE("a tutorial's arrow doesn't cover the buttons beside the highlighted button") {
    Guides guides;
    auto& button = ui::PushButton<CustomButton>(guides.screen, "Use", "");
    auto& other = ui::PushButton<CustomButton>(guides.screen, "Other", "");
    for (const float side : {1.0f, -1.0f}) {
        // Puts the other button 8 units beyond the edge of the first one, on one side and then on
        // the other.
        Rect::Of(other.object())->position = {0, side * (Rect::Of(button.object())->ActualSize().y + 8)};
        guides.game.StepFrames(1);
        const auto mask = guides.game.Run(guides.ui.CreateTutorialMask(&guides.screen));
        mask->WaitForPress(&button).Forget();
        guides.game.StepFrames(2);
        // The sign of the vertical scale tells on which side the arrow is. It must be below the
        // button for a `side` of 1 and above it for -1.
        const bool is_above = mask->_arrow->_arrowRectTransform->transform.LocalScale().y > 0;
        CHECK(is_above == (side < 0));
        guides.game.fingers.Click(button);
        // Each round creates its own mask, so this one has to go before the next round.
        guides.ui.ReleaseTutorialMask(mask);
        guides.game.StepFrames(2);
    }
}

TEST_CASE("an explanation shows the keys of the input device that the player uses at the moment") {
    Guides guides;
    const auto mask = guides.game.Run(guides.ui.CreateTutorialMask(&guides.screen));
    mask->Explain(nullptr, "MOVE_TUTORIAL_MESSAGE").Forget();
    // The guide image is still inactive at this point, so the search has to include inactive
    // objects.
    const auto key = mask->_messageArrow->object().GetInChildren<KeyGuideImage>(true);
    guides.game.StepFrames(3);
    CHECK_FALSE(key->IsActive());
    const std::string touch = mask->_label->text;

    // A key press makes the keyboard the current device. The text changes and the image of the key
    // appears.
    PressKey(guides.game, "<Keyboard>/w");
    CHECK(key->IsActive());
    CHECK(mask->_label->text != touch);
    const auto enter = key->_image->sprite.picture;
    const float keys = mask->_label->TextSize().x;

    // The text has the same words for a gamepad, but shows its sticks, which are narrower than four keys.
    Input::ConnectGamepad(true);
    guides.game.StepFrames(3);
    CHECK(key->_image->sprite.picture != enter);
    CHECK(mask->_label->TextSize().x < keys);

    // Without the gamepad, the explanation returns to the keyboard version, with the same picture
    // and exactly the same text width.
    Input::ConnectGamepad(false);
    guides.game.StepFrames(3);
    CHECK(key->_image->sprite.picture == enter);
    CHECK(mask->_label->TextSize().x == keys);
}

TEST_CASE("a list can't be scrolled while a tutorial asks for a press on a button in the list") {
    Guides guides;
    auto& list = ui::Scroll(guides.screen, "List");
    std::vector<Ref<CustomButton>> buttons;
    // Enough rows to make the list longer than its visible part. With fewer, it couldn't scroll
    // even without a tutorial, and the first check would prove nothing.
    for (int i = 0; i < 40; ++i)
        buttons.emplace_back(&ui::PushButton<CustomButton>(list.content->object(), "Row", ""));
    guides.game.StepFrames(2);
    const glm::vec2 middle = Fingers::MiddleOf(buttons[0]->object());
    // Tries both ways to scroll, a drag upwards by 300 pixels and a turn of the wheel, and tells
    // whether the list has moved from its start.
    const auto swipe = [&] {
        guides.game.fingers.Drag(middle, middle - glm::vec2(0, 300));
        Input::SetPointer({0, middle, false, -3});
        guides.game.StepFrames(1);
        return list.Offset().y > 0;
    };
    const auto mask = guides.game.Run(guides.ui.CreateTutorialMask(&guides.screen));
    const Task<> tutorial = mask->WaitForPress(buttons[0]);
    guides.game.StepFrames(2);
    CHECK_FALSE(swipe());
    guides.game.fingers.Click(*buttons[0]);
    guides.game.StepFrames(2);
    CHECK(tutorial.IsDone());
    guides.ui.ReleaseTutorialMask(mask);
    guides.game.StepFrames(2);
    // The same swipe now works, which shows that the tutorial had blocked it.
    CHECK(swipe());
}

TEST_CASE("a long text in a pop-up scrolls step by step to its end") {
    Guides guides;
    auto& popup = AuthoredTemplate::Find("UI/CommonPopup_Large")
                      ->Instantiate(guides.screen)
                      .GetRequired<CommonPopup_Large>();
    CommonWindowInitData data;
    data._bodyText = "short";
    popup.Initialize(data);
    popup.Open();
    guides.game.WaitForWindow<CommonPopup_Large>();
    // The short text fits, so there is nothing to scroll and the offset stays 0.
    popup.OnScrollView({0, -1});
    CHECK(popup.scroll->Offset().y == 0);
    for (int i = 0; i < 30; ++i)
        popup._bodyLabel->text += "\nline";
    guides.game.StepFrames(2);
    popup.OnScrollView({0, -1});
    popup.OnScrollView({0, -1});
    // Two calls without a frame between them move the text by 180 units in total.
    CHECK(popup.scroll->Offset().y == 180);
    // Pauses of 13 frames let the scrolling go on step by step. The calls go on until the text is
    // at its end, and the offset must stop exactly at its maximum.
    for (int i = 0; i < 20; ++i) {
        guides.game.StepFrames(13);
        popup.OnScrollView({0, -1});
    }
    CHECK(popup.scroll->Offset().y == popup.scroll->MaxOffset().y);
}

TEST_CASE("a text window's OK button is disabled if the text is empty or unchanged") {
    Guides guides;
    auto& window =
        AuthoredTemplate::Find(InputWindow::address)->Instantiate(guides.screen).GetRequired<InputWindow>();
    window.Initialize({"PROFILE_NAME_CHANGE", "PROFILE_NAME_CHANGE_TEXT", "PROFILE_WARNING_TEXT", "あいう"});
    auto first = window.Ask();
    guides.game.WaitForWindow<InputWindow>();
    // Clears the field before it types, so that no text from the last call remains, then confirms
    // with Enter and returns whether OK can be pressed.
    auto enter = [&](const char* text) {
        window._input_field->SetText("");
        window._input_field->OnSubmit();
        window._input_field->Type(text);
        window._input_field->Press(EditKey::Enter);
        return window._button2->interactable;
    };
    CHECK_FALSE(enter("あいう"));
    CHECK_FALSE(enter(""));
    // A full-width space and a normal one: a text of nothing but spaces counts as empty.
    CHECK_FALSE(enter("　 "));
    CHECK(enter("あいうえおかきくけこさし"));
    // Twelve characters were typed, but the field keeps the first ten.
    CHECK(window._input_field->Text() == "あいうえおかきくけこ");
    guides.game.fingers.Click(*window._button2);
    CHECK(guides.game.Run(first) == Choice::Ok);
    auto second = window.Ask();
    guides.game.WaitForWindow<InputWindow>();
    // The window is asked a second time. The answer to the first question must not complete the
    // new one.
    CHECK_FALSE(second.IsDone());
    guides.game.fingers.Click(*window._button1);
    CHECK(guides.game.Run(second) == Choice::Cancel);
}
