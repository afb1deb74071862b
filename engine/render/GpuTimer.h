#pragma once

namespace engine {

// Measures how long the graphics device takes for one part of a picture. Define the timer beside the code for
// that part. It costs no time unless SetRecording has switched it on:
//
//     const GpuTimer shadows("Shadows");
//     void DrawShadows() { const auto measured = shadows.Measure(); … }
class GpuTimer {
public:
    explicit GpuTimer(const char* name);
    GpuTimer(const GpuTimer&) = delete;

    const char* const name;
    void SetRecording(bool recording) const;
    bool IsRecording() const;
    // The number of measurements, and the result of the last one.
    int SampleCount() const;
    double Milliseconds() const;

    static const std::vector<const GpuTimer*>& All();
    // Whether the graphics device can measure times.
    static bool CanRecord();

    // Measures the GPU's time for the commands that are issued while this object exists.
    class Measured {
    public:
        explicit Measured(const GpuTimer* timer);
        Measured(const Measured&) = delete;
        ~Measured();

    private:
        const GpuTimer* timer_;
        unsigned begin_ = 0;
    };
    Measured Measure() const { return Measured(IsRecording() ? this : nullptr); }

private:
    const size_t index_;
};

// Counts drawn objects and draw calls. BatcherProfiler shows the counts to developers and resets them.
struct DrawStats {
    int things = 0, calls = 0;
    // Whether equal objects are drawn by a single call.
    bool usesBatching = true;
    static DrawStats& Get();
};

}
