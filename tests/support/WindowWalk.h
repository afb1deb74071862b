#pragma once

#include "engine/ui/Controls.h"
#include "tests/support/Game.h"

// Uses whatever is open with the keyboard alone or with the gamepad alone, and leaves it.
class WindowWalk {
public:
    WindowWalk(Game& game, bool gamepad);

    static size_t OpenThings();
    // Reaches whatever a mouse could click, without doing it.
    void UseEverything();
    // By the buttons that mostly lead out.
    void Leave();

private:
    // A button as gamepad and keyboard have it.
    using Key = std::pair<const char*, const char*>;
    struct Used {
        std::string name;
        engine::Ref<engine::Control> control;
        // A button's listeners, while it only counts.
        engine::Ref<engine::Button> button;
        engine::Event<> clicked;
        float state = 0;
        bool reached = false;
    };

    void Wait();
    void Press(Key key);
    void Reach(Used& used);
    // Whoever presses Decide must see what that does.
    static void LookForFrame();
    // From row to row, and along each and back.
    void Sweep(Key way, int columns, std::vector<Key> actions);
    void Seek(const engine::Control& control);
    void FindControls();

    Game& game_;
    const bool gamepad_;
    std::vector<Used> controls_;
    int events_ = 0;
    // Since the last key was pressed.
    const Used* clicked_ = nullptr;
};
