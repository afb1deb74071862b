#pragma once

#include "engine/ui/Label.h"

namespace engine {
class GpuTimer;
}

namespace solvane {

// Lists all GPU timers, and switches them on and off. Each timer measures how long the GPU needs for one part
// of a frame.
class ProfilingSamplerGetter {
public:
    // Empty if the device can't measure times.
    std::vector<const GpuTimer*> allSampler;
    // Fills `allSampler`, and starts the timers.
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
