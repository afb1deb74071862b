#include "engine/render/Light.h"

#include "engine/core/Global.h"

namespace engine {

static Global<std::vector<Light*>> lights;
static Global<RenderSettings> renderSettings;

const std::vector<Light*>& Light::All() { return *lights; }
void Light::OnEnable() { lights->push_back(this); }
void Light::OnDisable() { std::erase(*lights, this); }

RenderSettings& RenderSettings::Get() { return *renderSettings; }

}
