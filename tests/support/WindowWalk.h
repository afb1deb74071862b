#pragma once

#include "engine/ui/Controls.h"
#include "tests/support/Game.h"

// Tests whether the open window or menu can be used and closed with only the keyboard or only the gamepad.
class WindowWalk {
public:
    WindowWalk(Game& game, bool gamepad);

    static size_t CountOpenWindows();
    // Checks that every control that a mouse could click can also be reached with the gamepad or the
    // keyboard. Meanwhile buttons only count clicks, without their usual effect.
    void UseEverything();
    // Closes all windows, using only Cancel, Decide and the directions.
    void Leave();

private:
    // An input: the gamepad's button, and the key that does the same.
    using Key = std::pair<const char*, const char*>;
    struct Used {
        std::string name;
        engine::Ref<engine::Control> control;
        // The button and its own listeners. UseEverything replaces the listeners by one that counts clicks,
        // and Leave restores them.
        engine::Ref<engine::Button> button;
        engine::Event<> clicked;
        float state = 0;
        bool reached = false;
    };

    void Wait();
    void Press(Key key);
    void Reach(Used& used);
    // Checks that the cursor, a border around the selected control, is on the screen.
    static void CheckCursor();
    // Moves the focus from row to row in the direction `way`, and along each row and back. Presses the
    // `actions` at every control.
    void Sweep(Key way, int columns, std::vector<Key> actions);
    void Seek(const engine::Control& control);
    void FindControls();

    Game& game_;
    const bool gamepad_;
    std::vector<Used> controls_;
    int events_ = 0;
    // The button that the latest call of `Press` has activated, or null.
    const Used* activated_ = nullptr;
};
