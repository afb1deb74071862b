/*
 * Checks how buttons turn pointer input into click, up and long-tap events, which sound a click
 * plays, how input locks block buttons, and how menu pages and fades recover from failure or
 * interruption. Many tests use a fixture with two buttons that write their events into one string,
 * so that a single comparison covers both which events came and in what order. Others run the
 * whole game, because they need its title scene, sounds or pages. Pointer changes take effect when
 * frames are stepped, and a click blocks further clicks until the next frame, so the steps between
 * the inputs matter.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/ui/Build.h"
#include "game/core/MenuPage.h"
#include "game/core/SoundManager.h"
#include "game/title/Title2Scene.h"
#include "game/ui/BackButton.h"
#include "game/ui/CustomButton.h"
#include "game/ui/Fade.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

// The order of the members matters: `fingers` needs the engine, and Make, which creates `a` and
// `b`, needs `screen`. The event handlers reach `heard` through `this`, so the fixture must stay
// where it was built.
struct TwoButtons {
    Engine engine;
    Fingers fingers{engine};
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    CustomButton& a = Make("a", -200);
    CustomButton& b = Make("b", 200);
    std::string heard;

    TwoButtons() { engine.Step(); }
    CustomButton& Make(const char* name, float y) {
        auto& button = ui::PushButton<CustomButton>(screen, name, name);
        Rect::Of(button.object())->position.y = y;
        // The handlers keep the pointer `name`, not a copy of the text. That works because the
        // names are string literals, which live as long as the program.
        button.AddClickEvent([this, name] { heard += std::string("click-") + name + " "; });
        button.AddUpEvent([this, name] { heard += std::string("up-") + name + " "; });
        button.AddLongTapEvent([this, name] { heard += std::string("long-") + name + " "; });
        return button;
    }
    // Puts finger `id` on the middle of the button, pressed or lifted, and runs one frame.
    // Different ids let a test hold several fingers at once.
    void Finger(int id, const CustomButton& button, bool pressed) {
        Input::SetPointer({id, Fingers::MiddleOf(button.object()), pressed});
        engine.Step();
    }
    // Empties the record as it returns it, so the next check sees only newer events.
    std::string Heard() { return std::exchange(heard, ""); }
};

// Makes BeginUse public, so that a test can call it directly.
struct UsedPage final : MenuPage {
    using MenuPage::BeginUse;
};

// Fails while the page is being shown, to test what ShowModal does with the page that it has
// covered.
struct BrokenPage final : MenuPage {
    void OnShown() override { throw Error("there is nothing to show"); }
};

}

TEST_CASE("only one button can be held at a time, and a held button that disappears is released") {
    TwoButtons test;
    test.Finger(1, test.a, true);
    test.Finger(2, test.b, true);
    // Finger 2 presses and lifts on `b` while finger 1 holds `a`. The expected text has no event
    // of `b`, not even an up event.
    test.Finger(2, test.b, false);
    test.Finger(1, test.a, false);
    CHECK(test.Heard() == "up-a click-a ");
    test.engine.Step();
    // Another finger taps beside the held button, within the larger area that a button has while it is held.
    test.Finger(1, test.a, true);
    const Rect& rect = *Rect::Of(test.a.object());
    const glm::vec2 beside = rect.ToScreen() * glm::vec3(rect.ActualSize().x + 50, 9, 1);
    for (bool pressed : {true, false}) {
        Input::SetPointer({2, beside, pressed});
        test.engine.Step();
    }
    CHECK(test.Heard().empty());
    test.Finger(1, test.a, false);
    CHECK(test.Heard() == "up-a click-a ");
    // A button that is disabled or removed under the finger isn't clicked.
    test.engine.Step();
    test.Finger(1, test.a, true);
    // The button is disabled between press and release. The expected text then has neither an up
    // nor a click event of `a`, only those of `b`.
    test.a.interactable = false;
    test.Finger(1, test.a, false);
    test.fingers.Click(test.b);
    CHECK(test.Heard() == "up-b click-b ");
    test.engine.Step();
    test.Finger(1, test.b, true);
    SceneObject::Remove(&test.b.object());
    test.engine.Step();
    test.a.interactable = true;
    // This click works only if the removal of `b` has also ended its hold, since one held button
    // keeps the others from being pressed.
    test.fingers.Click(test.a);
    CHECK(test.Heard() == "up-a click-a ");
}

TEST_CASE("a button looks the same after a press as before") {
    Game game;
    Title2Scene& title = *FindAll<Title2Scene>().at(0);
    title.logo_canvas->SetActive(false);
    CustomButton& button = *title.menu_button;
    // Unequal factors other than 1 show whether the button returns to its own scale and not to a
    // default of 1.
    constexpr glm::vec3 size = {0.5f, 0.8f, 1};
    button.transform().SetLocalScale(size);
    auto& states = button.object().GetOrAdd<StateAnimation>();
    // An endless animation without any curves. It checks that the press and click animations leave
    // another running state alone.
    states.AddState("Turning", std::make_shared<AnimationSheet>(AnimationSheet{1, Wrap::Loop, {}}));
    states.Play("Turning");
    game.fingers.Press(Fingers::MiddleOf(button.object()));
    game.StepFrames(20);
    CHECK(button.transform().LocalScale().x < size.x);
    game.fingers.Click(button);
    game.StepFrames(20);
    CHECK(button.transform().LocalScale() == size);
    CHECK(states.IsPlaying("Turning"));
    // The size is also restored if the button was hidden during its click animation.
    button.ClickEventController();
    game.StepFrames(2);
    button.object().SetActive(false);
    button.object().SetActive(true);
    CHECK(button.transform().LocalScale() == size);
    CHECK(!button.object().Get<CanvasGroup>());
    // A button that is clicked during its opening animation still reaches the animation's final size.
    states.AddState("In", std::make_shared<AnimationSheet>(AnimationSheet{
                              0.2f, Wrap::Once, {{"", Animated::Scale, {{0, 0.5f}, {0.2f, 1}}}}}));
    states.Play("In");
    game.StepFrames(2);
    button.ClickEventController();
    game.StepFrames(40);
    // The expected scale is 1 and not `size`, because the opening animation ends at 1. The click
    // came two frames into it, when the scale was still between 0.5 and 1, and that passing value
    // must not be restored.
    CHECK(button.transform().LocalScale() == glm::vec3(1));
}

TEST_CASE("a button can be pressed at its edge") {
    Game game;
    auto& button =
        ui::PushButton<CustomButton>(ui::Screen(Scene::Open("test", nullptr), "Screen", 900), "", "");
    Rect& rect = Rect::Of(button.object())->AnchorAt({0.5f, 0.5f}, {0, 1}, {0, 0});
    int clicks = 0;
    button.AddClickEvent([&] { ++clicks; });
    game.StepFrames(1);
    // The two points lie one unit inside opposite corners. A button shrinks while it is held, so
    // after ten frames such a point may be outside the smaller picture, but the release must still
    // count as a click.
    for (const glm::vec2 corner : {glm::vec2(1), rect.ActualSize() - 1.0f}) {
        const glm::vec2 point = rect.ToScreen() * glm::vec3(corner, 1);
        game.fingers.Press(point);
        game.StepFrames(10);
        game.fingers.Move(point, false);
        game.StepFrames(20);
    }
    CHECK(clicks == 2);
}

TEST_CASE("if a menu page can't be opened, the previous page appears again") {
    Game game;
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    auto& below = ui::Area(screen, "Below").object();
    auto& page = ui::Area(screen, "Page").object().Add<BrokenPage>();
    page._covered = {&below};
    const auto visit = page.ShowModal();
    CHECK(game.Until([&] { return visit.IsDone(); }, 5));
    // The exception from OnShown arrives as a failed task. The page is hidden again, and the
    // object in `_covered` is active again.
    CHECK(visit.HasFailed());
    CHECK(!page.IsActive());
    CHECK(below.IsActive());
}

TEST_CASE("a click plays only one sound, even if the button and the menu page each have a sound") {
    Game game;
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    auto& page = ui::Area(screen, "Page").object().Add<UsedPage>();
    // Waits for silence first, so that the result names only the sounds of this click. Two sounds
    // at once would give two names with a space between them and fail the comparison.
    const auto press = [&](CustomButton& button) {
        game.Until([] { return PlayingSounds().empty(); });
        button.ClickEventController();
        game.StepFrames(1);
        return fmt::format("{}", fmt::join(PlayingSounds(), " "));
    };
    // With `tells`, the click handler plays the cancel sound itself. The checks below show the
    // precedence: the handler's sound replaces the button's cue, and the cue replaces the page's
    // default. Outside a menu page, a button without a cue is silent.
    const auto sounds = [&](ui::Parent parent, const char* cue, bool tells = false) {
        auto& button = ui::PushButton<CustomButton>(parent, "Button", "");
        button.acbAssetAddress = SoundManager::MENU_SHEET;
        button.cueName = cue;
        if (tells)
            button.AddClickEvent(
                [] { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Cancel); });
        return press(button);
    };
    CHECK(sounds(screen, "") == "");
    CHECK(sounds(page, "") == "se_sys_menu_choose_01");
    CHECK(sounds(page, "se_sys_menu_close") == "se_sys_menu_close");
    CHECK(sounds(page, "se_sys_menu_close", true) == "se_sys_menu_cancel");
    CHECK(sounds(page, "", true) == "se_sys_menu_cancel");

    // The back button makes no sound while the page waits for a request.
    page._backButton =
        &AuthoredTemplate::Find("UI/Common/BackButton")->Instantiate(page.object()).GetRequired<BackButton>();
    page.BeginUse();
    const TaskSource<> request;
    // The task stays open until SetResult, so the page counts as busy during the next press.
    page.RunExclusive([&] { return request.task(); });
    CHECK(press(*page._backButton->_button) == "");
    request.SetResult();
    game.StepFrames(1);
    CHECK(press(*page._backButton->_button) == "se_sys_menu_back");
}

TEST_CASE("a click blocks all buttons until the next frame") {
    TwoButtons test;
    test.a.ClickEventController();
    // No frame has passed since the click on `a`, so this one is dropped.
    test.b.ClickEventController();
    CHECK(test.Heard() == "click-a ");
    test.engine.Step();
    auto lock = CustomButton::LockInput(&test.a);
    test.b.ClickEventController();
    // A lock also blocks the button for which it was taken.
    test.fingers.Click(test.a);
    CHECK(test.Heard().empty());
    lock = nullptr;
    test.b.ClickEventController();
    CHECK(test.Heard() == "click-b ");
}

TEST_CASE("buttons stay blocked until every input lock is released") {
    TwoButtons test;
    SceneObject& scene = test.screen.AddChild("leaves");
    auto loads = CustomButton::LockInput(&test.a);
    // The test never releases this lock. The lock ends when `scene`, for which it was taken, is removed.
    const auto forgotten = CustomButton::LockInput(&scene);
    CHECK_FALSE(CustomButton::InputEnabled());
    loads = nullptr;
    CHECK_FALSE(CustomButton::InputEnabled());
    // Permission to use input outranks the locks taken before it, but not a lock taken after it.
    // When the permission ends, the earlier lock on `scene` counts again.
    auto question = CustomButton::AllowInput(&test.b);
    CHECK(CustomButton::InputEnabled());
    loads = CustomButton::LockInput(&test.a);
    CHECK_FALSE(CustomButton::InputEnabled());
    loads = nullptr;
    CHECK(CustomButton::InputEnabled());
    question = nullptr;
    CHECK_FALSE(CustomButton::InputEnabled());
    SceneObject::RemoveNow(&scene);
    CHECK(CustomButton::InputEnabled());
}

TEST_CASE("a press isn't a click if the pointer leaves the button or the press lasts too long") {
    TwoButtons test;
    glm::vec2 on = Fingers::MiddleOf(test.a.object());
    test.fingers.Press(on);
    // The pointer leaves the button and comes back before the release. The up event comes once and
    // no click follows.
    test.fingers.Press(on - glm::vec2(600, 0));
    test.fingers.Press(on);
    test.fingers.Move(on, false);
    CHECK(test.Heard() == "up-a ");
    // A pressed button has a larger area, so that a thumb can roll over its edge. A new press must be inside
    // the edge.
    const Rect& rect = *Rect::Of(test.a.object());
    // Gives a point to the right of the button's edge. 50 units are still inside the larger area
    // of a held button, and 90 are outside it.
    const auto beyond = [&](float units) {
        return rect.ToScreen() * glm::vec3(rect.ActualSize().x + units, 9, 1);
    };
    test.fingers.Press(on);
    test.fingers.Press(beyond(50));
    CHECK(test.Heard().empty());
    test.fingers.Press(beyond(90));
    CHECK(test.Heard() == "up-a ");
    test.fingers.Move(beyond(90), false);
    test.fingers.Click(beyond(50));
    CHECK(test.Heard().empty());
    // When the mouse (pointer -1) leaves the button, the press by finger 1 isn't cancelled.
    test.Finger(-1, test.a, false);
    test.Finger(1, test.a, true);
    test.Finger(-1, test.b, false);
    test.Finger(1, test.a, false);
    CHECK(test.Heard() == "up-a click-a ");
    test.a.SetLongTapEnabled(true);
    // Holds the finger still for a number of frames and then lifts it. The extra step at the end
    // lifts the block that a click puts on all buttons, so that hold can be called again.
    auto hold = [&](int frames) {
        for (int i = 0; i < frames; ++i)
            test.fingers.Press(on);
        test.fingers.Move(on, false);
        test.engine.Step();
        return test.Heard();
    };
    CHECK(hold(54) == "up-a click-a ");
    // The limit for a long tap lies between 54 and 90 frames. A long tap is reported before the
    // release, and no click follows.
    CHECK(hold(90) == "long-a up-a ");
    test.a.ClickEventController();
    CHECK(test.Heard() == "click-a ");
}

TEST_CASE("an interrupted fade still calls its callback exactly once") {
    Engine engine;
    auto& cover = ui::Area(ui::Screen(Scene::Open("test", nullptr), "Screen"), "Fade").object().Add<FadeUI>();
    auto& fade = cover.object().Add<Fade>();
    fade._fade = &cover;
    engine.Step();
    std::string heard;
    // The returned callback outlives this call, so it copies `name` and refers only to `heard`,
    // which lives until the test ends.
    auto tell = [&](const char* name) { return [&heard, name] { heard += name; }; };
    auto frames = [&](int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    };
    fade.FadeOut(1, tell("A"));
    frames(30);
    fade.FadeOut(0.5f, tell("B"));
    frames(32);
    CHECK(heard == "A");
    CHECK(fade.GetFadeState() == Fade::State::Fade);
    fade.FadeOut(1, tell("C"));
    frames(30);
    // Fading in interrupts C halfway. By the time the call returns, C has been told and the cover
    // is at 1, so the new fade starts from there and is near 0.5 after 30 of its 60 frames.
    fade.FadeIn(1, tell("D"));
    CHECK(heard == "AC");
    CHECK(cover.fadeValue() == 1);
    frames(30);
    CHECK(cover.fadeValue() == doctest::Approx(0.5).epsilon(0.05));
    frames(32);
    CHECK(heard == "ACD");
    CHECK(fade.GetFadeState() == Fade::State::Idle);
    // A fade without duration calls its callback before it returns, with no frame needed.
    fade.FadeOut(0, tell("E"));
    CHECK(heard == "ACDE");
}
