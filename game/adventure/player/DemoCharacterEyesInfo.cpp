/*
 * Records where both eyes are, and then writes each eye's MoveVector to its node in every late
 * frame.
 */
#include "game/adventure/player/DemoCharacterEyesInfo.h"

namespace solvane {

void DemoCharacterEyesInfo::UpdateData() {
    ObjectEyes.clear();
    if (!eyeL || !eyeR) return;
    // MoveVector starts at the current position, so the eyes stay in place until something changes
    // it.
    for (const auto& eye : {eyeL, eyeR})
        ObjectEyes.push_back({eye, eye->transform.LocalPosition(), eye->transform.LocalPosition()});
}

void DemoCharacterEyesInfo::OnLateFrame() {
    for (const ObjectEye& eye : ObjectEyes)
        if (eye.EyeNode) eye.EyeNode->transform.SetLocalPosition(eye.MoveVector);
}

}
