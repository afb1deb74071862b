#include "game/world/LookAtTarget.h"

#include "engine/animation/Animator.h"

namespace solvane {

void LookAtTarget::OnStart() {
    // If this object is a bone, such as the head, it must keep its position in the skeleton.
    if (object().GetInParents<Animator>()) return;
    transform().SetLocalPosition({0, 0, 0});
    transform().SetLocalRotation({1, 0, 0, 0});
}

}
