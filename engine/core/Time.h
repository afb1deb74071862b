#pragma once

namespace engine {

// The loop's time: nothing but Advance moves it, so a test steps it by hand.
class Time {
public:
    // Seconds since the last frame and since the start, slowed down by the scale.
    static float Delta();
    static double Now();
    // The same in real time.
    static float UnscaledDelta();
    static double UnscaledNow();
    static int64_t Frame();

    static float Scale();
    static void SetScale(float scale);

    static void Advance(double seconds);
};

}
