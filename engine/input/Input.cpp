#include "engine/input/Input.h"

#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/Engine.h"
#include "engine/input/InputActions.h"
#include "engine/input/Typing.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/TextInput.h"

#include <SDL.h>

namespace engine {
namespace {

struct Devices {
    std::unordered_map<std::string, float> values;
    std::unordered_map<std::string, float> before;
    std::map<int, Pointer> pointers;
    bool pointerWentDown = false;
    // The controls and pointers that were pressed or released since the last frame.
    std::set<std::string> turned;
    std::set<int> turnedPointers;
    // Further changes of these controls and pointers, queued for the next frame. Without the queue, two quick
    // taps would become one, and a quick flick would not begin where the finger came down.
    std::map<std::string, std::vector<float>> waiting;
    std::map<int, std::vector<Pointer>> waitingPointers;
    // The mouse buttons that are held, as a mask of SDL_BUTTON.
    Uint32 heldMouseButtons = 0;
    // The mouse buttons whose release SDL has missed, so that it ignores their next press.
    Uint32 missedReleases = 0;
    bool gamepad = false;
    std::string last = "Touchscreen";
    glm::quat attitude = {1, 0, 0, 0};
    // All connected gamepads. The one that was used last is at the end, and the game follows only that one.
    std::vector<SDL_GameController*> gamepads;
    // The axes that are pushed at least half way from their centre.
    std::set<std::pair<SDL_JoystickID, Uint8>> deflectedAxes;
    bool quit = false;
};

RunLocal<Devices> devices;

float Find(const std::unordered_map<std::string, float>& values, std::string_view control) {
    auto at = values.find(std::string(control));
    return at == values.end() ? 0 : at->second;
}

std::string KeyName(SDL_Keycode key) {
    static const std::map<SDL_Keycode, const char*> names = {
        {SDLK_RETURN, "enter"},     {SDLK_BACKSPACE, "backspace"}, {SDLK_ESCAPE, "escape"},
        {SDLK_AC_BACK, "escape"},   {SDLK_SPACE, "space"},         {SDLK_TAB, "tab"},
        {SDLK_LSHIFT, "leftShift"}, {SDLK_RSHIFT, "rightShift"},   {SDLK_LCTRL, "leftCtrl"},
        {SDLK_RCTRL, "rightCtrl"},  {SDLK_LALT, "leftAlt"},        {SDLK_RALT, "rightAlt"},
        {SDLK_UP, "upArrow"},       {SDLK_DOWN, "downArrow"},      {SDLK_LEFT, "leftArrow"},
        {SDLK_RIGHT, "rightArrow"}, {SDLK_DELETE, "delete"},       {SDLK_HOME, "home"},
        {SDLK_END, "end"}};
    if (auto at = names.find(key); at != names.end()) return at->second;
    if (key >= SDLK_F1 && key <= SDLK_F12) return fmt::format("f{}", key - SDLK_F1 + 1);
    return key > ' ' && key < 127 ? std::string(1, char(key)) : "";
}

void ReadButton(Uint8 button, bool pressed) {
    static constexpr std::array<const char*, SDL_CONTROLLER_BUTTON_MAX> names = {
        "buttonSouth",   "buttonEast", "buttonWest",     "buttonNorth",     "select",
        "guide",         "start",      "leftStickPress", "rightStickPress", "leftShoulder",
        "rightShoulder", "dpad/up",    "dpad/down",      "dpad/left",       "dpad/right"};
    if (button < names.size() && names[button])
        Input::Set(fmt::format("<Gamepad>/{}", names[button]), pressed);
}

void ReadAxis(Uint8 axis, float value) {
    static constexpr std::pair<const char*, const char*> sticks[] = {{"leftStick/right", "leftStick/left"},
                                                                     {"leftStick/down", "leftStick/up"},
                                                                     {"rightStick/right", "rightStick/left"},
                                                                     {"rightStick/down", "rightStick/up"}};
    if (axis < 4) {
        Input::Set(fmt::format("<Gamepad>/{}", sticks[axis].first), std::max(value, 0.0f));
        Input::Set(fmt::format("<Gamepad>/{}", sticks[axis].second), std::max(-value, 0.0f));
    } else
        Input::Set(axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT ? "<Gamepad>/leftTrigger"
                                                           : "<Gamepad>/rightTrigger",
                   value);
}

void FollowLastGamepad() {
    // Disconnect the previous gamepad first, which releases its held buttons.
    Input::ConnectGamepad(false);
    if (devices->gamepads.empty()) return;
    const auto kind = SDL_GameControllerGetType(devices->gamepads.back());
    Input::ConnectGamepad(true, kind == SDL_CONTROLLER_TYPE_XBOX360 || kind == SDL_CONTROLLER_TYPE_XBOXONE);
}

auto FindGamepad(SDL_JoystickID id) {
    return std::ranges::find(devices->gamepads, id, [](SDL_GameController* gamepad) {
        return SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(gamepad));
    });
}

void AddGamepad(int index) {
    SDL_GameController* gamepad = SDL_GameControllerOpen(index);
    if (!gamepad) return;
    devices->gamepads.insert(devices->gamepads.begin(), gamepad);
    if (devices->gamepads.size() == 1) FollowLastGamepad();
}

void RemoveGamepad(SDL_JoystickID id) {
    const auto gamepad = FindGamepad(id);
    if (gamepad == devices->gamepads.end()) return;
    const bool isLast = *gamepad == devices->gamepads.back();
    SDL_GameControllerClose(*gamepad);
    devices->gamepads.erase(gamepad);
    if (isLast) FollowLastGamepad();
}

// Returns whether the game takes its input from this gamepad. If the player has just used the gamepad
// (`isUsed`), the game switches to this gamepad first.
bool IsFollowed(SDL_JoystickID id, bool isUsed) {
    const auto gamepad = FindGamepad(id), end = devices->gamepads.end();
    if (gamepad == end) return false;
    const bool isLast = gamepad + 1 == end;
    if (isLast || !isUsed) return isLast;
    std::rotate(gamepad, gamepad + 1, end);
    FollowLastGamepad();
    return true;
}

void ReadGamepad(const SDL_ControllerButtonEvent& event) {
    const bool isPressed = event.state == SDL_PRESSED;
    if (IsFollowed(event.which, isPressed)) ReadButton(event.button, isPressed);
}

void ReadGamepad(const SDL_ControllerAxisEvent& event) {
    const float value = float(event.value) / 32767.0f;
    const std::pair<SDL_JoystickID, Uint8> axis(event.which, event.axis);
    // Only an axis that moves away from its centre counts as use: some devices that aren't gamepads report an
    // axis whose value trembles near its end.
    bool isUsed = false;
    if (std::abs(value) < 0.5f)
        devices->deflectedAxes.erase(axis);
    else
        isUsed = devices->deflectedAxes.insert(axis).second;
    if (IsFollowed(event.which, isUsed)) ReadAxis(event.axis, value);
}

void ReadMouse(const SDL_Event& event) {
    // SDL also reports touches as mouse events. ReadEvent handles the touches themselves.
    if (event.motion.which == SDL_TOUCH_MOUSEID) return;
    if (event.type == SDL_MOUSEBUTTONUP && (devices->missedReleases & SDL_BUTTON(event.button.button)) &&
        SDL_GetKeyboardFocus()) {
        // SDL has ignored this click's press, and the click was too short for ReadMissedClicks.
        SDL_Event press = event;
        press.type = SDL_MOUSEBUTTONDOWN;
        press.button.state = SDL_PRESSED;
        ReadMouse(press);
    }
    int width = 1, height = 1;
    SDL_GetWindowSize(GraphicsDevice::Window(), &width, &height);
    Pointer mouse = devices->pointers[Pointer::mouse];
    bool moved = event.type == SDL_MOUSEMOTION;
    glm::vec2 at(moved ? event.motion.x : event.button.x, moved ? event.motion.y : event.button.y);
    mouse.id = Pointer::mouse;
    mouse.position = at / glm::vec2(width, height) * glm::vec2(GraphicsDevice::Size());
    if (!moved) {
        static constexpr const char* names[] = {"leftButton", "middleButton", "rightButton"};
        const bool isPressed = event.button.state == SDL_PRESSED;
        if (event.button.button >= 1 && event.button.button <= 3)
            Input::Set(fmt::format("<Mouse>/{}", names[event.button.button - 1]), isPressed);
        const Uint32 button = SDL_BUTTON(event.button.button);
        devices->heldMouseButtons = (devices->heldMouseButtons & ~button) | (isPressed ? button : 0);
        devices->missedReleases &= ~button;
    }
    mouse.pressed = devices->heldMouseButtons & SDL_BUTTON_LMASK;
    Input::SetPointer(mouse);
}

// Compares the mouse buttons with their real state: if another window takes the focus while a button is held,
// that window gets the release. SDL then believes that the button is still held, and ignores its next press.
void ReadMissedClicks() {
    if (!devices->heldMouseButtons && !devices->missedReleases) return;
    int x = 0, y = 0, left = 0, top = 0;
    const Uint32 held = SDL_GetGlobalMouseState(&x, &y);
    SDL_GetWindowPosition(GraphicsDevice::Window(), &left, &top);
    for (Uint8 number : {SDL_BUTTON_LEFT, SDL_BUTTON_MIDDLE, SDL_BUTTON_RIGHT}) {
        const Uint32 button = SDL_BUTTON(number);
        const bool isPressed = held & button;
        if (isPressed == bool(devices->heldMouseButtons & button)) continue;
        // SDL reports all other presses. Without the focus, the press is meant for another window.
        const bool isMissed = (devices->missedReleases & button) && SDL_GetKeyboardFocus();
        if (isPressed && !isMissed) continue;
        SDL_Event event;
        event.button = {.type = Uint32(isPressed ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP),
                        .button = number,
                        .state = Uint8(isPressed ? SDL_PRESSED : SDL_RELEASED),
                        .x = x - left,
                        .y = y - top};
        ReadMouse(event);
        if (isPressed) continue;
        // SDL may just not have read the release yet.
        SDL_PumpEvents();
        if (SDL_GetMouseState(nullptr, nullptr) & button) devices->missedReleases |= button;
    }
}

void ReadEvent(const SDL_Event& event) {
    if (ReadTyping(event)) return;
    glm::vec2 size = GraphicsDevice::Size();
    switch (event.type) {
    case SDL_QUIT:
        devices->quit = true;
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
        std::string name = KeyName(event.key.keysym.sym);
        if (!name.empty() && !event.key.repeat) Input::Set("<Keyboard>/" + name, event.type == SDL_KEYDOWN);
        break;
    }
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        ReadMouse(event);
        break;
    case SDL_MOUSEWHEEL:
        devices->pointers[Pointer::mouse].id = Pointer::mouse;
        devices->pointers[Pointer::mouse].scroll += float(event.wheel.y);
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
        Input::SetPointer(
            {int(event.tfinger.fingerId), glm::vec2(event.tfinger.x, event.tfinger.y) * size, true});
        break;
    case SDL_FINGERUP:
        Input::RemovePointer(int(event.tfinger.fingerId));
        break;
    case SDL_CONTROLLERDEVICEADDED:
        AddGamepad(event.cdevice.which);
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        RemoveGamepad(event.cdevice.which);
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        ReadGamepad(event.cbutton);
        break;
    case SDL_CONTROLLERAXISMOTION:
        ReadGamepad(event.caxis);
        break;
    default:
        break;
    }
}

const PhaseStep openControllers(Phase::Start, [] {
    if (Engine::Options().window) SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
});

const PhaseStep readDevices(Phase::Input, [] {
    for (auto& [control, values] : std::exchange(devices->waiting, {}))
        for (float value : values)
            Input::Set(control, value);
    for (auto& [id, changes] : std::exchange(devices->waitingPointers, {}))
        for (const Pointer& change : changes)
            Input::SetPointer(change);
    SDL_Event event;
    while (Engine::Options().window && SDL_PollEvent(&event))
        ReadEvent(event);
    if (Engine::Options().window) {
        ReadMissedClicks();
        StartOrStopTyping();
    }
    InputActions::UpdateAll();
    std::vector<Pointer> pointers;
    for (auto& [id, pointer] : devices->pointers) {
        pointers.push_back(pointer);
        pointer.scroll = 0;
    }
    HandlePointers(pointers);
    devices->turned.clear();
    devices->pointerWentDown =
        std::ranges::any_of(devices->turnedPointers, [](int id) { return devices->pointers[id].pressed; });
    devices->turnedPointers.clear();
    // Remove lifted fingers only now, after HandlePointers has sent the events of their release.
    std::erase_if(devices->pointers,
                  [](const auto& entry) { return entry.first != Pointer::mouse && !entry.second.pressed; });
});

// Stores the values only at the end of the frame, so that WasPressed gives the same answer throughout the
// frame.
const PhaseStep rememberDevices(Phase::Remove, [] { devices->before = devices->values; }, 2000);

}

static bool IsDown(float value) { return value >= 0.5f; }
static bool IsDown(const Pointer& pointer) { return pointer.pressed; }

std::vector<std::string> Input::PressedControls() {
    std::vector<std::string> pressed;
    for (const auto& [control, value] : devices->values)
        // Skip the entry "<XInputController>": it is no control, but tells the kind of the gamepad.
        if (IsDown(value) && !control.ends_with('>')) pressed.push_back(control);
    for (const auto& [id, pointer] : devices->pointers)
        if (IsDown(pointer)) pressed.push_back(fmt::format("<Pointer>/{}", id));
    return pressed;
}

float Input::Value(std::string_view control) { return Find(devices->values, control); }
bool Input::WasPressed(std::string_view control) {
    return IsPressed(control) && Find(devices->before, control) < 0.5f;
}

// Queues a change of a control for the next frame. If a tap is already queued, a new tap replaces the queued
// tap, so that the game doesn't lag behind the player when frames are slow.
template <class Change>
static void Postpone(std::vector<Change>& waiting, const Change& present, const Change& change) {
    const auto begins = [&](size_t at, const Change& next) {
        return IsDown(next) && !IsDown(at > 0 ? waiting[at - 1] : present);
    };
    if (begins(waiting.size(), change)) {
        size_t earlier = 0;
        while (earlier < waiting.size() && !begins(earlier, waiting[earlier]))
            ++earlier;
        waiting.resize(earlier);
    }
    waiting.push_back(change);
}

void Input::Set(std::string_view control, float value) {
    std::string name(control);
    const bool turns = IsDown(value) != IsPressed(control);
    if (devices->waiting.contains(name) || (turns && devices->turned.contains(name)))
        return Postpone(devices->waiting[name], Value(name), value);
    if (turns) devices->turned.insert(name);
    devices->values[name] = value;
    size_t end = control.find('>');
    if (value >= 0.5f && end != std::string_view::npos) devices->last = control.substr(1, end - 1);
}

bool Input::HasGamepad() { return devices->gamepad; }

void Input::ConnectGamepad(bool connected, bool xbox) {
    devices->gamepad = connected;
    devices->values["<XInputController>"] = xbox;
    if (connected) return;
    const auto isOnGamepad = [](const auto& entry) { return entry.first.starts_with("<Gamepad>"); };
    std::erase_if(devices->waiting, isOnGamepad);
    for (auto& control : devices->values)
        if (isOnGamepad(control)) control.second = 0;
}

const std::string& Input::LastDevice() { return devices->last; }

void Input::SetPointer(const Pointer& pointer) {
    Pointer& known = devices->pointers[pointer.id];
    if (devices->waitingPointers.contains(pointer.id) || devices->turnedPointers.contains(pointer.id))
        return Postpone(devices->waitingPointers[pointer.id], known, pointer);
    if (pointer.pressed != known.pressed) devices->turnedPointers.insert(pointer.id);
    known = pointer;
    if (pointer.id != Pointer::mouse) devices->last = "Touchscreen";
}

void Input::RemovePointer(int id) {
    const auto waiting = devices->waitingPointers.find(id);
    Pointer pointer =
        waiting != devices->waitingPointers.end() ? waiting->second.back() : devices->pointers[id];
    pointer.id = id;
    pointer.pressed = false;
    SetPointer(pointer);
}

bool Input::PointerWentDown() { return devices->pointerWentDown; }
glm::vec2 Input::MousePosition() {
    auto mouse = devices->pointers.find(Pointer::mouse);
    return mouse == devices->pointers.end() ? glm::vec2(0) : mouse->second.position;
}

std::optional<glm::vec2> Input::PressedPoint() {
    for (auto& [id, pointer] : devices->pointers)
        if (pointer.pressed) return pointer.position;
    return {};
}

int Input::TouchCount() {
    return int(
        std::ranges::count_if(devices->pointers, [](auto& entry) { return entry.first != Pointer::mouse; }));
}

std::vector<glm::vec2> Input::Touches() {
    std::vector<glm::vec2> places;
    for (auto& [id, pointer] : devices->pointers)
        if (id != Pointer::mouse && pointer.pressed) places.push_back(pointer.position);
    return places;
}

void Input::TypeText(std::string_view text) {
    if (TextInput* field = TextInput::Focused()) field->Type(text);
}

glm::quat Input::Attitude() { return devices->attitude; }
void Input::SetAttitude(glm::quat attitude) { devices->attitude = attitude; }
bool Input::QuitRequested() { return devices->quit; }

}
