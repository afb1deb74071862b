#pragma once

namespace engine {

// The time of the engine's loop. Only Advance changes it, so tests can step it by hand.
class Time {
public:
    // Seconds since the last frame and since the start, multiplied by the time scale.
    static float Delta();
    static double Now();
    // The same times without the time scale.
    static float UnscaledDelta();
    static double UnscaledNow();

    // The number of frames since the start.
    static int64_t Frame();

    static float Scale();
    static void SetScale(float scale);

    static void Advance(double seconds);
};

}
