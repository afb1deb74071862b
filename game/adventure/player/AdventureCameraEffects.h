#pragma once

#include "engine/render/Effects.h"
#include "game/adventure/engine/ScriptCameraInfo.h"

namespace solvane {

// Adds the effects that `effects` enables to the profile, and removes those that it disables. The profile's
// other effects stay.
void ExecutePostEffect(const ScriptCameraInfo::CameraEffect& effects, EffectsProfile& profile);

}
