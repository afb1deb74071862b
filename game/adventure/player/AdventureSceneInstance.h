#pragma once

namespace solvane::AdventureSceneInstance {

// Loads a new copy of the story scene, in addition to the field's scene. Unloads the previous story's copy
// first.
Task<> LoadScene();
// Does nothing if the scene isn't loaded.
Task<> UnloadScene();

}
