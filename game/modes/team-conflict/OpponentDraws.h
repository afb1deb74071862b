#pragma once

namespace solvane {

// When the player's opponents were drawn last; others are due after some minutes, and by hand he can draw
// them once a minute. It is kept on the device, in its own time.
class OpponentDraws {
public:
    static void Store();
    // Until the next draw, for instance since a battle has begun.
    static void Forget();
    static bool IsKnown();
    static bool IsDue();
    // Until he can draw some by hand; 0 once he can.
    static int SecondsToWait();

private:
    static std::optional<double> SecondsSince();
};

}
