#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane::AdventureScriptAssets {

// Loads the blocks of a script in play order. Throws if the script or a block doesn't exist.
Task<std::vector<BlockPtr>> LoadBlocks(int script_id);
// Returns the asset key of the script's preset: a template with all characters and objects that the script
// needs. Empty if the script uses the preset of the previous script.
std::string PresetKey(int script_id);
// Creates the preset with this asset key as a child of `parent`, and returns the preset's root object.
Task<Ref<SceneObject>> LoadPreset(std::string key, Ref<SceneObject> parent);

}
