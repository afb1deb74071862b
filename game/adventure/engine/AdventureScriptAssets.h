#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane::AdventureScriptAssets {

// Loads the blocks of a script in play order. Throws if the script or a block doesn't exist.
Task<std::vector<BlockPtr>> LoadBlocks(int script_id);
// The asset key of the preset with the script's characters and objects. Empty if the script uses the preset
// of the previous script.
std::string PresetKey(int script_id);
// Creates the preset's objects as children of `parent`.
Task<Ref<SceneObject>> LoadPreset(std::string key, Ref<SceneObject> parent);

}
