#include "game/adventure/player/DemoCharacterEyesInfo.h"

#include "engine/scene/SceneObject.h"

namespace solvane {

void DemoCharacterEyesInfo::OnCreate() {
    for (const auto& eye : {eyeL, eyeR})
        if (eye) ObjectEyes.push_back({eye, eye->transform.LocalPosition()});
}

void DemoCharacterEyesInfo::OnLateFrame() {
    for (const ObjectEye& eye : ObjectEyes)
        if (eye.EyeNode) eye.EyeNode->transform.SetLocalPosition(eye.DefautlPos + MoveVector);
}

}
