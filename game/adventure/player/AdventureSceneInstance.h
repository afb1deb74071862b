#pragma once

namespace solvane::AdventureSceneInstance {

// Loads the scene in which every story plays, in addition to the field's scene. Unloads the scene of the
// previous story first.
Task<> LoadScene();
// Does nothing if the scene isn't loaded.
Task<> UnloadScene();

}
