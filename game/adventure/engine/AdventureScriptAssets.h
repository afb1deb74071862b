#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane::AdventureScriptAssets {

// The blocks of a script in their order. Throws what there isn't.
Task<std::vector<BlockRef>> LoadBlocks(int script_id);
// What its blocks name by number, below the parent; none for a script that needs none.
Task<Ref<SceneObject>> LoadPreset(int script_id, Ref<SceneObject> parent);

}
