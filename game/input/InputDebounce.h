#pragma once

namespace solvane {

// Waits until the player stops pressing buttons, so that presses meant for something else, such as a fight,
// don't hit a button that has just appeared. Call IsOver in every frame.
class InputDebounce {
public:
    // `Limited` waits 3 seconds at most. `Unlimited` waits as long as the player goes on pressing buttons,
    // but ignores a control that has been held for 3 seconds: it may be stuck, or a thumb may rest on it.
    enum class Patience : uint8_t { Limited, Unlimited };
    explicit InputDebounce(Patience patience = Patience::Limited);
    bool IsOver();
    // Whether presses have made the wait longer than usual.
    bool IsProlonged() const;

private:
    // The pause that the player must make.
    static constexpr double pauseSeconds = 0.6;
    Patience patience_;
    double startTime_;
    // The last time at which a control was pressed that wasn't ignored.
    double lastPressTime_;
    // The controls that are pressed now, and since when.
    std::map<std::string, double> pressedSince_;
};

}
