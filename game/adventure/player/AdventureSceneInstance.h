#pragma once

namespace solvane::AdventureSceneInstance {

// Loads the scene in which every story plays, in addition to that of the field. Replaces the last story's
// scene.
Task<> LoadScene();
// Does nothing if the scene isn't loaded.
Task<> UnloadScene();

}
