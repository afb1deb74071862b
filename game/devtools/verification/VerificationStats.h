#pragma once

#include "engine/ui/Label.h"

namespace engine {
class Probe;
}

namespace solvane {

// All parts of the pictures whose time the graphics device can tell.
class ProfilingSamplerGetter {
public:
    // None on a device that can't.
    std::vector<const Probe*> allSampler;
    // They are recorded from then on.
    void Initialize();
    void Release();
};

// Shows how quick the pictures come, and what memory there is.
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
