#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class Camera;
}

namespace solvane {
class CameraController;
}

// What every scene with world objects in it has.
namespace solvane::parts {

// The registry with its spawner, the battle's data and the templates of all kinds of objects.
void AddWorld(Scene& scene);
// What moves a character and all that makes it one, without a model.
void PawnLook(SceneObject& root);
// Lets a camera follow the player.
CameraController& CameraRig(SceneObject& root, Camera& main_camera);
// The same with a camera of its own, as fields are seen and heard.
CameraController& PlayersEye(Scene& scene);

}
