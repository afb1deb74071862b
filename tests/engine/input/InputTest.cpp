/*
 * Simulates keys, gamepads and fingers and checks what reaches the input actions and the user
 * interface. Input::Set and Input::SetPointer record a change at once, but it takes effect in the
 * next engine.Step, and the tests depend on what happens to several changes made before one step.
 * The actions and bindings come from one JSON asset, and an action reports nothing until its map
 * is enabled.
 */
#include "engine/input/Input.h"
#include "engine/Engine.h"
#include "engine/files/Json.h"
#include "engine/input/InputActions.h"
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"

using namespace engine;

namespace {

// A binding marked isComposite is made up of the isPartOfComposite entries that follow it. The
// order matters elsewhere too: the last test reaches the gamepad binding of Take as bindings[1].
// The left stick names a StickDeadzone processor and the right stick doesn't, though both are
// expected to behave alike.
const char* asset = R"json({"name": "Test", "maps": [{"name": "Main",
    "actions": [{"name": "Take", "type": "Button"}, {"name": "Move", "type": "Value"}, {"name": "Team", "type": "Button"},
                {"name": "Turn", "type": "Value"}, {"name": "Choose", "type": "Value"}],
    "bindings": [
        {"action": "Take", "path": "<Keyboard>/#(Z)"
},
        {"action": "Take", "path": "<Gamepad>/buttonWest", "id": "one"},
        {"action": "Move", "path": "2DVector", "isComposite": true},
        {"action": "Move", "name": "up", "path": "<Keyboard>/w", "isPartOfComposite": true},
        {"action": "Move", "name": "right", "path": "<Keyboard>/d", "isPartOfComposite": true},
        {"action": "Move", "path": "<Gamepad>/leftStick", "processors": "StickDeadzone"},
        {"action": "Team", "path": "OneModifier", "isComposite": true},
        {"action": "Team", "name": "modifier", "path": "<Gamepad>/rightTrigger", "isPartOfComposite": true},
        {"action": "Team", "name": "binding", "path": "<Gamepad>/dpad/up", "isPartOfComposite": true},
        {"action": "Turn", "path": "<Gamepad>/rightStick"},
        {"action": "Choose", "path": "2DVector(mode=2)", "isComposite": true},
        {"action": "Choose", "name": "right", "path": "<Gamepad>/rightStick/right", "isPartOfComposite": true}]
}]
})json";
}

TEST_CASE("input actions report press, change and release, whichever device is used") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    std::string heard;
    for (auto& action : actions->Map("Main"))
        action->changed.Add([&](const ActionContext& context) {
            // Writes the phase as a number: 1 when the action starts, 2 when it is performed or
            // changes, 3 when it ends.
            heard += fmt::format("{}{} ", context.action.name, int(context.phase));
        });
    // Returns what was heard during this one step and empties `heard` for the next call.
    auto after = [&](std::string_view control, float value) {
        Input::Set(control, value);
        engine.Step();
        return std::exchange(heard, "");
    };
    CHECK(after("<Keyboard>/z", 1) == "");
    // A key that is already held when its action map is enabled does not count.
    actions->SetMapEnabled("Main", true);
    CHECK(after("<Keyboard>/z", 1) == "");
    CHECK(after("<Keyboard>/z", 0) == "");
    CHECK(after("<Keyboard>/z", 1) == "Take1 Take2 ");
    // Take is already pressed by the key, so its second binding changes nothing. The action ends
    // when the last of the two is released.
    CHECK(after("<Gamepad>/buttonWest", 1) == "");
    CHECK(after("<Keyboard>/z", 0) == "");
    CHECK(after("<Gamepad>/buttonWest", 0) == "Take3 ");

    CHECK(after("<Keyboard>/w", 1) == "Move1 Move2 ");
    CHECK(after("<Keyboard>/d", 1) == "Move2 ");
    // Up and right together would have length 1.41. The vector is scaled back to length 1, which
    // makes each part 0.7071.
    CHECK(actions->Find("Move")->Value().x == doctest::Approx(0.7071));
    // The D-pad alone does nothing, because Team also needs its modifier, the right trigger.
    CHECK(after("<Gamepad>/dpad/up", 1) == "");
    CHECK(after("<Gamepad>/rightTrigger", 1) == "Team1 Team2 ");
    // Disabling ends the actions in progress at once, without a step. Take was already released
    // and isn't heard.
    actions->SetMapEnabled("Main", false);
    CHECK(heard == "Move3 Team3 ");
}

TEST_CASE("a gamepad stick causes no input near its centre, and then evenly more up to its edge") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    actions->SetMapEnabled("Main", true);
    // The deflections of a stick to the right and up, and the length of the action's value.
    const std::tuple<float, float, float> cases[] = {
        {0.03f, 0, 0},      {0.15f, 0, 0},           {0.13f, 0.13f, 0}, {0.2f, 0, 0},    {0.21f, 0, 0.0138f},
        {0.5625f, 0, 0.5f}, {-0.45f, 0.3375f, 0.5f}, {0, -0.925f, 1},   {0.8f, 0.8f, 1}, {1, 0, 1}};
    for (const auto& [right, up, length] : cases) {
        CAPTURE(right);
        CAPTURE(up);
        for (const auto& [stick, action] : {std::pair("leftStick", "Move"), {"rightStick", "Turn"}}) {
            // Each direction is a control of its own that takes no negative value, so -0.45 to the
            // right becomes 0 for "right" and 0.45 for "left".
            const auto set = [&](const char* direction, float value) {
                Input::Set(fmt::format("<Gamepad>/{}/{}", stick, direction), std::max(value, 0.0f));
            };
            set("right", right);
            set("left", -right);
            set("up", up);
            set("down", -up);
            engine.Step();
            const glm::vec2 value = actions->Find(action)->Value();
            CHECK(glm::length(value) == doctest::Approx(length).epsilon(0.01));
            // The dead zone may change the length but must keep the direction.
            CHECK(glm::distance(value, length * glm::normalize(glm::vec2(right, up))) < 0.01f);
        }
        // Choose is bound to a single direction of the right stick, yet the dead zone of the whole
        // stick applies to it as well.
        CHECK((actions->Find("Choose")->Value().x > 0) == (right > 0 && length > 0));
    }
}

TEST_CASE("a key, tap or click that begins and ends between two frames still counts") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    actions->SetMapEnabled("Main", true);
    engine.Step();
    int presses = 0;
    actions->Find("Take")->changed.Add([&](const ActionContext& context) { presses += context.Started(); });
    Button* button = nullptr;
    // The function runs before Open returns, so `button` is set when the next lines use it.
    Scene::Open("test",
                [&](Scene& scene) { button = &ui::PushButton(ui::Screen(scene, "Screen"), "Button", "OK"); });
    int clicks = 0;
    button->clicked.Add([&] { ++clicks; });
    engine.Step();
    Input::Set("<Keyboard>/z", 1);
    Input::Set("<Keyboard>/z", 0);
    Input::SetPointer({3, Fingers::MiddleOf(button->object()), true});
    Input::RemovePointer(3);
    engine.Step();
    // The key is up again by now, but the action stays pressed for this frame. The release follows
    // in the next one.
    CHECK(actions->Find("Take")->IsPressed());
    engine.Step();
    CHECK_FALSE(actions->Find("Take")->IsPressed());
    CHECK(presses == 1);
    CHECK(clicks == 1);
    // Two quick taps between two frames.
    for (float value : {1.0f, 0.0f, 1.0f, 0.0f})
        Input::Set("<Keyboard>/z", value);
    // Each frame takes one change, so press, release, press and release need four frames and add
    // two presses to the first.
    for (int frame = 0; frame < 4; ++frame)
        engine.Step();
    CHECK(presses == 3);
    CHECK_FALSE(actions->Find("Take")->IsPressed());
    // Of many taps within one slow frame only two count. The others would take effect long after the player's
    // taps.
    for (int tap = 0; tap < 10; ++tap) {
        Input::Set("<Keyboard>/z", 1);
        Input::Set("<Keyboard>/z", 0);
        Input::SetPointer({3, Fingers::MiddleOf(button->object()), true});
        Input::RemovePointer(3);
    }
    // The key is held after the ten taps. Three frames then bring a press, a release and a press
    // that lasts, which makes 3 + 2 = 5.
    Input::Set("<Keyboard>/z", 1);
    for (int frame = 0; frame < 3; ++frame)
        engine.Step();
    CHECK(presses == 5);
    CHECK(actions->Find("Take")->IsPressed());
    // No leftover taps may arrive in later frames. The pointer's ten taps likewise added two
    // clicks to the first.
    for (int frame = 0; frame < 10; ++frame)
        engine.Step();
    CHECK(presses == 5);
    CHECK(clicks == 3);
}

TEST_CASE("if a flick begins and ends between two frames, the start and end positions are still correct") {
    // Keeps the positions of the latest flick, as each new one overwrites them, and counts how
    // often the finger was lifted.
    struct Heard final : Behaviour, PointerDownHandler, PointerUpHandler {
        glm::vec2 from{}, to{};
        int times = 0;
        void OnPointerDown(const PointerEvent& event) override { from = event.position; }
        void OnPointerUp(const PointerEvent& event) override { to = event.position, ++times; }
    };
    Engine engine;
    Heard* heard = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        heard = &ui::Fill(ui::Screen(scene, "Screen"), "Pad", Color(1)).object().Add<Heard>();
    });
    engine.Step();
    // The finger moves on twice before the first frame sees it. Neither may the later positions
    // replace the start, nor may the lift lose the last one.
    for (int flick = 1; flick <= 2; ++flick) {
        Input::SetPointer({3, {100, 100}, true});
        Input::SetPointer({3, {180, 100}, true});
        Input::SetPointer({3, {240, 100}, true});
        Input::RemovePointer(3);
    }
    // Two touches and two lifts take up to four frames at one change per frame, so five are
    // enough.
    for (int frame = 0; frame < 5; ++frame)
        engine.Step();
    CHECK(heard->from == glm::vec2(100, 100));
    CHECK(heard->to == glm::vec2(240, 100));
    CHECK(heard->times == 2);
}

TEST_CASE("a player's own key bindings can be saved as text and loaded again") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    actions->SetMapEnabled("Main", true);
    // This is the gamepad binding with the id "one". The saved text uses that id and the action's
    // name to find the binding again.
    actions->Find("Take")->bindings[1].overridePath = "<Gamepad>/buttonNorth";
    std::string saved = actions->SaveOverrides();
    CHECK(
        saved ==
        R"({"bindings":[{"action":"Main/Take","id":"one","path":"<Gamepad>/buttonNorth","interactions":"null","processors":"null"}]})");
    actions->RemoveOverrides();
    // Bindings without an override aren't saved, so the list is empty now.
    CHECK(actions->SaveOverrides() == R"({"bindings":[]})");
    actions->LoadOverrides(saved);
    engine.Step();
    // The map has stayed enabled since before the override was loaded, so the new button must work
    // without enabling it again.
    Input::Set("<Gamepad>/buttonNorth", 1);
    engine.Step();
    // Find accepts the name with its map in front as well as the plain "Take".
    CHECK(actions->Find("Main/Take")->IsPressed());
    CHECK(Input::LastDevice() == "Gamepad");
}
