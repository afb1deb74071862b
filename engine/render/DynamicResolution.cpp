#include "engine/render/DynamicResolution.h"

#include "engine/core/RunLocal.h"
#include "engine/render/GraphicsDevice.h"

namespace engine {

static RunLocal<DynamicResolution> dynamicResolution;

static constexpr DynamicResolution::Step steps[] = {{4, 1}, {1, 1}, {1, 0.75f}, {1, 0.5f}};
static constexpr int smallest = int(std::size(steps)) - 1;

DynamicResolution& DynamicResolution::Get() { return *dynamicResolution; }

const DynamicResolution::Step& DynamicResolution::CurrentStep() const { return steps[step_]; }

void DynamicResolution::Add(double load) {
    // Measure several frames, as loading can delay single ones. After the switch to a higher resolution,
    // measure fewer frames, so that a failed try ends soon.
    const int fewest = tries_ ? 4 : 8;
    constexpr double look = 30;
    // `load` is the frame's duration divided by the frame budget. Even fast frames have a load of about 1,
    // because the duration includes the wait for vsync.
    constexpr double late = 1.15, farTooLate = 2.2;
    ++frames_;
    lateFrames_ += load > late;
    farTooLateFrames_ += load > farTooLate;
    time_ += std::max(load, 1.0);
    if (frames_ < fewest || time_ < look) return;
    Judge(2 * lateFrames_ > frames_, 2 * farTooLateFrames_ > frames_);
    frames_ = lateFrames_ = farTooLateFrames_ = 0;
    time_ = 0;
}

void DynamicResolution::Judge(bool late, bool far_too_late) {
    const int last = smallest - std::clamp(GraphicsDevice::Quality(), 0, 2);
    if (late) {
        if (std::exchange(tries_, false)) {
            // The higher resolution was too much. Return to the previous step, and wait longer before the
            // next try.
            ++step_;
            patience_ = std::min(4 * patience_, 320);
        } else if (far_too_late)
            step_ = step_ < last ? last : smallest;
        else if (step_ < last)
            ++step_;
        calmMeasurements_ = 0;
    } else if (++calmMeasurements_ >= patience_ && step_ > 0) {
        --step_;
        calmMeasurements_ = 0;
        tries_ = true;
    }
}

}
