#pragma once

namespace solvane {

// Stores when the player last got new opponents. After 10 minutes the player gets new ones automatically, and
// can ask for them earlier, but at most once a minute. The time is saved on this device, in local time.
class OpponentDraws {
public:
    static void Store();
    // Call this when a battle begins. Clears the time at which the player last got new opponents. Without
    // this time, the player gets new opponents after the battle.
    static void Forget();
    static bool IsKnown();
    static bool IsDue();
    // Seconds until the player can ask for new opponents; 0 if that is possible now.
    static int SecondsToWait();

private:
    static std::optional<double> SecondsSince();
};

}
