#pragma once

#include "engine/render/Light.h"

namespace solvane {

// Another sun, for as long as this is there.
class DemoChangeLighting final : public Behaviour {
public:
    // Set by the template.
    Ref<Light> _Light;

protected:
    void OnCreate() override { _tmpLight = std::exchange(RenderSettings::Get().sun, _Light); }
    // Unless somebody has changed it since.
    void OnRemove() override {
        if (RenderSettings::Get().sun == _Light) RenderSettings::Get().sun = _tmpLight;
    }

private:
    Ref<Light> _tmpLight;
};

}
