#pragma once

#include "engine/ui/Label.h"

namespace engine {
class GpuTimer;
}

namespace solvane {

// All parts of a frame whose time the graphics device can measure.
class ProfilingSamplerGetter {
public:
    // Empty if the device can't measure times.
    std::vector<const GpuTimer*> allSampler;
    // Starts all timers that measure how long the GPU needs for a part of the frame.
    void Initialize();
    void Release();
};

// Shows the frame rate, the memory, and the time that parts of a frame take.
class VerificationStats final : public Behaviour {
public:
    Ref<Label> text_mesh;

protected:
    void OnStart() override { getter.Initialize(); }
    void OnFrame() override;
    void OnRemove() override { getter.Release(); }

private:
    ProfilingSamplerGetter getter;
};

}
