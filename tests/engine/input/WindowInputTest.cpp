/*
 * Runs the engine with a window on SDL's offscreen video driver and checks how keyboard, text,
 * mouse and gamepad events reach text fields and input queries. The keyboard and mouse tests put
 * hand-made events into SDL's queue, mostly through Desk, and the gamepad test moves SDL's virtual
 * joysticks. Nothing pushed takes effect until engine.Step() runs a frame, so a step stands
 * between each input and the checks on it. The last two tests start an engine without Desk, and
 * the final one changes SDL's state and the environment for the whole process.
 */
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/input/InputActions.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"

#include <SDL.h>

using namespace engine;

namespace {

// SDL reads the video driver hint when its video subsystem starts, so the hints must be set before
// the Engine is constructed. Setting them inside the function that returns the options guarantees
// this order, even in a member initialiser.
EngineOptions WithWindow() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // The offscreen window never has the focus, so gamepads must work in the background, too.
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    return {.window = true};
}

// A window with two text fields, and functions that send the window the system's events.
struct Desk {
    // Must stay the first member: the fingers and the scene opened in the constructor need a
    // running engine, and members are destroyed in reverse order.
    Engine engine{WithWindow()};
    Fingers fingers{engine};
    TextInput *name = nullptr, *word = nullptr;

    // Puts both fields in one column, `name` before `word`, and then runs two frames, so a test
    // starts with a scene that has already been updated.
    Desk() {
        Scene::Open("test", [&](Scene& scene) {
            auto& rows = ui::Column(ui::Screen(scene, "Screen"), "Rows");
            name = &ui::Field(rows, "Name", "");
            word = &ui::Field(rows, "Word", "");
        });
        engine.Step();
        engine.Step();
    }
    // Queues one key event without running a frame, so a test can put several events into the same
    // frame. For a printable key pressed without modifiers, the text follows the key event, as it
    // does from a real keyboard: Key(SDLK_k, true) queues the key press and then the text "k". A
    // repeated press sends its text again.
    void Key(SDL_Keycode key, bool pressed, int mod = 0, bool repeat = false) {
        // SDL_Event is a union without initial values, so assign the whole member.
        SDL_Event event;
        event.key = {.type = Uint32(pressed ? SDL_KEYDOWN : SDL_KEYUP),
                     .repeat = repeat,
                     .keysym = {SDL_SCANCODE_UNKNOWN, key, Uint16(mod), 0}};
        SDL_PushEvent(&event);
        // The range leaves out Return, Tab and Backspace, which lie below the space, and keys such
        // as the arrows, whose codes are far above 127. Ctrl+V sends no text because its modifier
        // isn't 0.
        if (pressed && mod == 0 && key > ' ' && key < 127) Text(std::string(1, char(key)));
    }
    void Text(const std::string& text) {
        // The system sends text only while text input is active.
        if (!SDL_IsTextInputActive()) return;
        SDL_Event event;
        event.text = {.type = SDL_TEXTINPUT};
        // std::string::copy writes no terminator. The assignment above has filled the array with
        // zeros, and one byte is kept free, so the text ends correctly even if it's cut.
        text.copy(event.text.text, sizeof event.text.text - 1);
        SDL_PushEvent(&event);
    }
    // Sends the state of an IME's composition, with `caret` counted in characters from the start
    // of the composed text. An empty text ends the composition. Unlike Text, this also runs a
    // frame, which handles everything queued before it, too.
    void Compose(const std::string& text, int caret) {
        if (!SDL_IsTextInputActive()) return;
        SDL_Event event;
        // The event carries a pointer instead of the text itself. The copy comes from SDL's
        // allocator because the receiver of such an event has to release it with SDL_free.
        event.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(text.c_str()), .start = caret};
        SDL_PushEvent(&event);
        engine.Step();
    }
    // The release comes one frame after the press. In a shared frame, the key could already be up
    // when the frame's code asks for it.
    void Press(SDL_Keycode key, int mod = 0) {
        Key(key, true, mod);
        engine.Step();
        Key(key, false, mod);
        engine.Step();
    }
};

}

TEST_CASE("a text field ignores the key press that selected the field") {
    Desk desk;
    CHECK(!SDL_IsTextInputActive());
    // K would type a letter and Return would submit the field, so the two keys cover both ways in
    // which the selecting key press could have an unwanted effect.
    for (SDL_Keycode key : {SDL_Keycode(SDLK_k), SDL_Keycode(SDLK_RETURN)}) {
        desk.Key(key, true);
        desk.engine.Step();
        CHECK(Input::IsPressed(key == SDLK_k ? "<Keyboard>/k" : "<Keyboard>/enter"));
        // Selects the field while the key is still down, as a submit by keyboard would.
        desk.name->OnSubmit();
        for (int i = 0; i < 3; ++i) {
            desk.engine.Step();
            // From here on, text input can be active, so for K each repeat also sends the text
            // "k", which the field must drop until the key has been released. The last repeat and
            // the release are handled in the same frame.
            desk.Key(key, true, 0, true);
        }
        desk.Key(key, false);
        desk.engine.Step();
        CHECK(TextInput::Focused() == desk.name);
        CHECK(desk.name->Text() == "");
        // After the release, the same key must type normally again.
        desk.Press(SDLK_k);
        CHECK(desk.name->Text() == "k");
        CHECK(!Input::IsPressed("<Keyboard>/k"));
        // Empties the field and leaves it, so the second key starts from the same state as the
        // first.
        desk.Press(SDLK_BACKSPACE);
        desk.Press(SDLK_RETURN);
        CHECK(!TextInput::Focused());
    }
    CHECK(!SDL_IsTextInputActive());
}

TEST_CASE("while an IME composes text in a text field, the IME receives all key presses") {
    Desk desk;
    std::string shown, typed;
    desk.name->changed.Add([&](const std::string& text) { typed = text; });
    desk.fingers.Click(*desk.name);
    desk.engine.Step();
    desk.Text("春の");
    // Moves the caret between the two characters, so the composed text has to appear in the
    // middle: 春 + さくら + の.
    desk.Press(SDLK_LEFT);
    desk.Compose("さくら", 3);
    CHECK(desk.name->label->text == "春さくらの");
    CHECK(desk.name->mark->object().IsActive());
    // The mark lies under the composed text alone. Each of these characters is as wide as the font
    // size, so three of them give 3 * theme.body, and the caret stands after 1 + 3 = 4 characters.
    CHECK(desk.name->mark->size.x == doctest::Approx(3 * theme.body));
    CHECK(desk.name->caret->position.x == doctest::Approx(4 * theme.body));
    // Outside a composition, these keys would delete a character, leave the field or select the
    // next one. Here none of them may change the text or the focus, which the checks below
    // confirm.
    for (SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN, SDLK_TAB})
        desk.Press(key);
    // Tells whether Escape reaches the input queries of the rest of the program. The state is read
    // while the key is down, and the key is released before returning, so the function can be
    // called repeatedly.
    const auto leads_out = [&] {
        desk.Key(SDLK_ESCAPE, true);
        desk.engine.Step();
        const bool is_pressed = Input::IsPressed("<Keyboard>/escape");
        desk.Key(SDLK_ESCAPE, false);
        desk.engine.Step();
        return is_pressed;
    };
    CHECK(!leads_out());
    CHECK(TextInput::Focused() == desk.name);
    // Composed text is shown in the label, but isn't reported as a change before it's accepted.
    CHECK(typed == "春の");
    // An IME accepts its text in two steps: the final text arrives as ordinary input, and then an
    // empty composition clears the preview. Both are handled in the one frame that Compose runs.
    desk.Text("桜");
    desk.Compose("", 0);
    CHECK(typed == "春桜の");
    CHECK(!desk.name->mark->object().IsActive());
    // Escape must leave the text input active, because Compose sends nothing without it and the
    // next step would then fail.
    CHECK(leads_out());
    // A click on another field accepts the text that is being composed.
    desk.Compose("はな", 2);
    desk.fingers.Click(*desk.word);
    CHECK(typed == "春桜はなの");
    CHECK(desk.word->Text() == "");
}

TEST_CASE("text in a field can be selected, replaced and pasted, and Tab selects the next field") {
    Desk desk;
    desk.fingers.Click(*desk.name);
    LocalDevice::SetClipboard("ハル\n2026");
    desk.Press(SDLK_v, KMOD_LCTRL);
    // The line break in the clipboard is dropped, because the field has a single line.
    CHECK(desk.name->Text() == "ハル2026");
    desk.Press(SDLK_a, KMOD_LCTRL);
    CHECK(desk.name->mark->size.x == doctest::Approx(desk.name->label->TextSize().x));
    // A validator returns the character to insert, or 0 to refuse it. It's set after the paste, so
    // the katakana already in the field stay.
    desk.name->validate = [](const std::string&, int, char32_t c) { return c < 128 ? c : 0; };
    // The refused character must not delete the selected text either. The selection survives as
    // well: the "a" typed next replaces the whole text, and "b" is added after it.
    desk.Text("夏");
    desk.engine.Step();
    CHECK(desk.name->Text() == "ハル2026");
    desk.Press(SDLK_a);
    desk.Press(SDLK_b);
    CHECK(desk.name->Text() == "ab");
    desk.Press(SDLK_TAB);
    CHECK(TextInput::Focused() == desk.word);
    desk.Press(SDLK_x);
    // `word` is the last field, so Tab goes round to the first one.
    desk.Press(SDLK_TAB);
    CHECK(TextInput::Focused() == desk.name);
    // Tab has selected the field's whole text, so Backspace deletes all of it.
    desk.Press(SDLK_BACKSPACE);
    CHECK(desk.name->Text() == "");
    CHECK(desk.word->Text() == "x");
    // Tab stays within the fields of the topmost window.
    TextInput* above = nullptr;
    Scene::Open("window", [&](Scene& scene) {
        // This is the window's only field, so Tab has to come back to it instead of going to a
        // field of the screen below.
        above = &ui::Field(ui::Fill(ui::Screen(scene, "Screen", 1), "Cover", Color(1)), "Above", "");
    });
    desk.engine.Step();
    desk.fingers.Click(*above);
    desk.Press(SDLK_TAB);
    CHECK(TextInput::Focused() == above);
}

TEST_CASE("if a mouse wheel turns by several notches within one frame, every notch is counted") {
    // Adds up the amounts, so it makes no difference whether three notches arrive as three calls
    // or as one call with 3.
    struct Wheel final : Behaviour, ScrollHandler {
        float turned = 0;
        void OnScroll(const PointerEvent& event) override { turned += event.scroll; }
    };
    Desk desk;
    Wheel* wheel = nullptr;
    Scene::Open("wheel", [&](Scene& scene) {
        wheel = &ui::Fill(ui::Screen(scene, "Screen", 1), "Area", {}).object().Add<Wheel>();
    });
    desk.engine.Step();
    for (int notch = 0; notch < 3; ++notch) {
        SDL_Event event;
        event.wheel = {.type = SDL_MOUSEWHEEL, .y = 1};
        // No frame runs between the pushes, so all three notches wait in the queue together. If a
        // later event replaced an earlier one, the sum would be 1.
        SDL_PushEvent(&event);
    }
    desk.engine.Step();
    desk.engine.Step();
    CHECK(wheel->turned == 3);
}

TEST_CASE("a mouse button doesn't stay pressed if another window gets its release") {
    Desk desk;
    for (const auto& [button, control] :
         {std::pair(SDL_BUTTON_LEFT, "<Mouse>/leftButton"), {SDL_BUTTON_RIGHT, "<Mouse>/rightButton"}}) {
        CAPTURE(control);
        SDL_Event event;
        event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = Uint8(button), .state = SDL_PRESSED};
        // SDL_PushEvent queues the event but doesn't change the button state that SDL keeps
        // itself. This creates the situation in which the press was seen and the release went
        // elsewhere.
        SDL_PushEvent(&event);
        desk.engine.Step();
        CHECK(Input::IsPressed(control));
        // A pressed point exists for the left button, but not for the right one.
        CHECK(Input::PressedPoint().has_value() == (button == SDL_BUTTON_LEFT));
        // No event follows, but the system knows that the button isn't pressed.
        desk.engine.Step();
        CHECK(!Input::IsPressed(control));
        CHECK(!Input::PressedPoint());
    }
}

TEST_CASE("if the active gamepad is unplugged, the player can continue with a second gamepad") {
    Desk desk;
    // Runs once for each of the two gamepads, so the result can't depend on which one was
    // connected first.
    for (int unplugged : {0, 1}) {
        CAPTURE(unplugged);
        int devices[2];
        for (int& device : devices) {
            device = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                               SDL_CONTROLLER_BUTTON_MAX, 0);
            REQUIRE(device >= 0);
        }
        SDL_Joystick* pads[2] = {SDL_JoystickOpen(devices[0]), SDL_JoystickOpen(devices[1])};
        desk.engine.Step();
        REQUIRE(Input::HasGamepad());
        // Hold the stick of one gamepad at its end, and then use the other gamepad. After that, a tiny
        // movement of the held stick must not make the first gamepad active again.
        SDL_JoystickSetVirtualAxis(pads[1 - unplugged], SDL_CONTROLLER_AXIS_LEFTX, -32768);
        desk.engine.Step();
        CHECK(Input::IsPressed("<Gamepad>/leftStick/left"));
        // Button A makes this gamepad the active one. From then on, the stick of the other one no
        // longer counts, although it's still held.
        SDL_JoystickSetVirtualButton(pads[unplugged], SDL_CONTROLLER_BUTTON_A, 1);
        desk.engine.Step();
        desk.engine.Step();
        // The stick moves by 768 of 32768, about 2 percent, which must count as noise and not as
        // use.
        SDL_JoystickSetVirtualAxis(pads[1 - unplugged], SDL_CONTROLLER_AXIS_LEFTX, -32000);
        desk.engine.Step();
        CHECK(!Input::IsPressed("<Gamepad>/leftStick/left"));
        CHECK(Input::IsPressed("<Gamepad>/buttonSouth"));
        SDL_JoystickDetachVirtual(devices[unplugged]);
        desk.engine.Step();
        CHECK(Input::HasGamepad());
        // The button was still down when the gamepad vanished, and no release will follow, so the
        // engine has to let go of it.
        CHECK(!Input::IsPressed("<Gamepad>/buttonSouth"));
        SDL_JoystickSetVirtualButton(pads[1 - unplugged], SDL_CONTROLLER_BUTTON_B, 1);
        desk.engine.Step();
        CHECK(Input::IsPressed("<Gamepad>/buttonEast"));
        // Device indices move up when a device is removed, so the remaining gamepad now has index
        // 0, whichever was unplugged.
        SDL_JoystickDetachVirtual(0);
        desk.engine.Step();
        CHECK(!Input::HasGamepad());
        for (SDL_Joystick* pad : pads)
            SDL_JoystickClose(pad);
    }
}

TEST_CASE("a window can't be made so small that its texts become unreadable") {
    EngineOptions options = WithWindow();
    options.size = {800, 600};
    Engine engine(options);
    // Each side is limited on its own: the width of 800 is raised to 1024, while the height of 600
    // is above the minimum of 576 and stays. The later 640 x 480 is below both limits.
    CHECK(GraphicsDevice::Size() == glm::ivec2(1024, 600));
    SDL_SetWindowSize(GraphicsDevice::Window(), 640, 480);
    engine.Step();
    CHECK(GraphicsDevice::Size() == glm::ivec2(1024, 576));
}

TEST_CASE("starting the engine with a window fails with an error if there is no display") {
    // SDL chooses a video driver when the subsystem starts, so it must be shut down first. Then
    // the hint and the variables that could lead to a display are removed. The variables aren't
    // restored, so later code in this process runs without them.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"})
        unsetenv(name);
    CHECK_THROWS_WITH(Engine({.window = true}), "the window can't open: there is no display");
}
