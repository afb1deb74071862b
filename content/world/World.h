#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class Camera;
}

namespace solvane {
class CameraController;
}

// The parts that all scenes with characters and other world objects have in common.
namespace solvane::parts {

// Adds the ObjectManager with the templates for all kinds of objects, and the BattleManager with its data.
void AddWorld(Scene& scene);
// Adds the components that every character needs, such as PawnObject, BattleComponent and the colliders.
void AddPawnComponents(SceneObject& root);
// Adds the rig with which a camera follows the player.
CameraController& CameraRig(SceneObject& root, Camera& main_camera);
// Adds a new camera with its rig. The camera also hears the sounds of the field.
CameraController& PlayersEye(Scene& scene);

}
