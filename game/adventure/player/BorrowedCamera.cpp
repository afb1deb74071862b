#include "game/adventure/player/BorrowedCamera.h"

#include "engine/cameras/ClearSight.h"

namespace solvane {

BorrowedCamera::BorrowedCamera(Camera& in_camera)
    : camera(&in_camera), viewport(in_camera.viewport), target(in_camera.target),
      clearance(in_camera.clearance), sight(in_camera.object().Get<ClearSight>()),
      postProcessing(in_camera.postProcessing) {
    // Close-ups are meant to be close.
    in_camera.clearance = 0;
    if (sight) sight->SetEnabled(false);
}

BorrowedCamera::~BorrowedCamera() {
    if (!camera) return;
    camera->viewport = viewport;
    camera->target = target;
    camera->clearance = clearance;
    if (sight) sight->SetEnabled(true);
    camera->postProcessing = postProcessing;
}

}
