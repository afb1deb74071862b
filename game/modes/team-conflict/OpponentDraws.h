#pragma once

namespace solvane {

// Stores when the player's opponents were drawn last. New ones are due after 10 minutes, and the player can
// draw them by hand once a minute. The time is saved on this device, in local time.
class OpponentDraws {
public:
    static void Store();
    // Clears the stored time when a battle begins, so that new opponents are drawn after it.
    static void Forget();
    static bool IsKnown();
    static bool IsDue();
    // Seconds until the player can draw by hand; 0 if that is possible now.
    static int SecondsToWait();

private:
    static std::optional<double> SecondsSince();
};

}
