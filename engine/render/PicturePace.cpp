#include "engine/render/PicturePace.h"

#include "engine/core/Global.h"
#include "engine/render/Device.h"

namespace engine {

static Global<PicturePace> picturePace;

static constexpr PicturePace::Step steps[] = {{4, 1}, {1, 1}, {1, 0.75f}, {1, 0.5f}};

PicturePace& PicturePace::Get() { return *picturePace; }

const PicturePace::Step& PicturePace::Now() const { return steps[step_]; }

void PicturePace::Add(double load) {
    constexpr int look = 30, longest = 320;
    // Waiting for the screen fills a frame's time without making it late.
    constexpr double late = 1.15;
    load_ += load;
    if (++frames_ < look) return;
    const bool isLate = load_ / frames_ > late;
    frames_ = 0;
    load_ = 0;
    const int last = int(std::size(steps)) - 1 - std::clamp(Device::Quality(), 0, 2);
    if (isLate) {
        // What was too much just now is so for longer.
        if (std::exchange(tries_, false)) patience_ = std::min(2 * patience_, longest);
        step_ = std::min(step_ + 1, last);
        calm_ = 0;
    } else if (++calm_ >= patience_ && step_ > 0) {
        --step_;
        calm_ = 0;
        tries_ = true;
    }
}

}
