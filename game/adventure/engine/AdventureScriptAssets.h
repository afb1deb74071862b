#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane::AdventureScriptAssets {

// The blocks of a script in their order. Throws what there isn't.
Task<std::vector<BlockRef>> LoadBlocks(int script_id);
// Of what its blocks name by number; empty for a script that goes on among those of the last one.
std::string PresetKey(int script_id);
// Below the parent.
Task<Ref<SceneObject>> LoadPreset(std::string key, Ref<SceneObject> parent);

}
