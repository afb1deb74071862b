#pragma once

#include "engine/ui/Pointer.h"

namespace engine {

// The current state of keyboard, mouse, gamepad and touchscreen. Controls have paths such as
// "<Keyboard>/enter", "<Gamepad>/buttonSouth", "<Gamepad>/leftStick/up" and "<Mouse>/leftButton". The value
// of a button is 0 or 1, that of a stick or trigger lies in between. Tests use the setters to simulate
// devices.
class Input {
public:
    static float Value(std::string_view control);
    static bool IsPressed(std::string_view control) { return Value(control) >= 0.5f; }
    // The paths of all pressed controls, and of fingers as "<Pointer>/0".
    static std::vector<std::string> PressedControls();
    static bool IsAnyPressed() { return !PressedControls().empty(); }
    // Whether the control went down in this frame.
    static bool WasPressed(std::string_view control);
    static void Set(std::string_view control, float value);

    static bool HasGamepad();
    static void ConnectGamepad(bool connected, bool xbox = false);
    // The device that the player used last: "Keyboard", "Gamepad", "Mouse" or "Touchscreen".
    static const std::string& LastDevice();

    static void SetPointer(const Pointer& pointer);
    static void RemovePointer(int id);
    // Whether a finger or the left mouse button went down anywhere in this frame.
    static bool PointerWentDown();
    static glm::vec2 MousePosition();
    // The position at which a finger or the left mouse button is pressed. Empty if none is.
    static std::optional<glm::vec2> PressedPoint();
    static int TouchCount();
    // The positions of all fingers on the screen in pixels, in the order of the fingers' ids.
    static std::vector<glm::vec2> Touches();

    static void TypeText(std::string_view text);
    // The device's orientation; the identity without a gyroscope.
    static glm::quat Attitude();
    static void SetAttitude(glm::quat attitude);
    // Whether the player has closed the window.
    static bool QuitRequested();
};

}
