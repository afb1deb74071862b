#pragma once

#include "engine/render/Light.h"
#include "engine/scene/Scene.h"

namespace solvane {

// Replaces the sun for as long as this object exists.
class DemoChangeLighting final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Light> _Light;

protected:
    void OnCreate() override { _tmpLight = std::exchange(RenderSettings::Get().sun, _Light); }
    void OnRemove() override {
        if (RenderSettings::Get().sun == _Light) RenderSettings::Get().sun = _tmpLight;
        // Another DemoChangeLighting may have replaced this light. That component would later restore this
        // light, which is gone by then. Let it restore the light that was there before this one.
        for (const auto& other : FindAll<DemoChangeLighting>(true))
            if (other->_tmpLight == _Light) other->_tmpLight = _tmpLight;
    }

private:
    Ref<Light> _tmpLight;
};

}
