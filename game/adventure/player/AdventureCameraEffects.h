#pragma once

#include "engine/render/Effects.h"
#include "game/adventure/engine/ScriptCameraInfo.h"

namespace solvane {

// Gives the profile the effects that a record wants, and takes those away that it doesn't. Others stay.
void ExecutePostEffect(const ScriptCameraInfo::CameraEffect& effects, EffectsProfile& profile);

}
