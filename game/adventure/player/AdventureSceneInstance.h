#pragma once

namespace solvane::AdventureSceneInstance {

// The scene in which every story plays, beside the field's own. It comes anew for each.
Task<> LoadScene();
// Does nothing when there is none.
Task<> UnloadScene();

}
