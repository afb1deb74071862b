#pragma once

namespace engine {

// Draws less on the screen when frames come late, step by step, and tries more again after a while. The
// device's quality says how far it may go, unless nobody could play then.
class PicturePace {
public:
    struct Step {
        // At most so many to smooth edges, and so much of the size.
        int samples = 4;
        float scale = 1;
    };
    static PicturePace& Get();

    const Step& Now() const;
    // A frame took that part of the time that it has.
    void Add(double load);

private:
    void Judge(bool late, bool far_too_late);

    int step_ = 0;
    // In this look: frames and how many of them were late, and how long it has lasted, in frames' times.
    int frames_ = 0, late_ = 0, farTooLate_ = 0;
    double time_ = 0;
    // In looks of half a second: since when all is well, and until more is tried.
    int calm_ = 0, patience_ = 10;
    bool tries_ = false;
};

}
