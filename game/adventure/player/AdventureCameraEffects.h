#pragma once

#include "engine/render/Effects.h"
#include "game/adventure/engine/ScriptCameraInfo.h"

namespace solvane {

// Adds the effects that a record enables to the profile, and removes those that it disables. Others stay.
void ExecutePostEffect(const ScriptCameraInfo::CameraEffect& effects, EffectsProfile& profile);

}
