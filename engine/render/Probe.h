#pragma once

namespace engine {

// Measures how long the graphics device works on one part of the pictures. It stands beside that part's code,
// and costs nothing until somebody records it:
//
//     const Probe shadows("Shadows");
//     void DrawShadows() { const auto measured = shadows.Measure(); … }
class Probe {
public:
    explicit Probe(const char* name);
    Probe(const Probe&) = delete;

    const char* const name;
    void SetRecording(bool recording) const;
    bool IsRecording() const;
    // How often it was measured, and how many milliseconds the last time took.
    int SampleCount() const;
    double Milliseconds() const;

    static const std::vector<const Probe*>& All();
    // Whether the device can tell.
    static bool CanRecord();

    // Until the part's end.
    class Measured {
    public:
        explicit Measured(const Probe* probe);
        Measured(const Measured&) = delete;
        ~Measured();

    private:
        const Probe* probe_;
        unsigned begin_ = 0;
    };
    Measured Measure() const { return Measured(IsRecording() ? this : nullptr); }

private:
    const size_t index_;
};

// How things were drawn since somebody last looked.
struct DrawingCount {
    int things = 0, calls = 0;
    // Whether like things are drawn by one call.
    bool batches = true;
    static DrawingCount& Get();
};

}
