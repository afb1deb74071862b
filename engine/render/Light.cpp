/*
 * Keeps the enabled lights in the order in which they were enabled, and the render settings that
 * all cameras share.
 */
#include "engine/render/Light.h"

#include "engine/core/RunLocal.h"

namespace engine {

static RunLocal<std::vector<Light*>> lights;
static RunLocal<RenderSettings> renderSettings;

const std::vector<Light*>& Light::All() { return *lights; }
void Light::OnEnable() { lights->push_back(this); }
void Light::OnDisable() { std::erase(*lights, this); }

RenderSettings& RenderSettings::Get() { return *renderSettings; }

}
