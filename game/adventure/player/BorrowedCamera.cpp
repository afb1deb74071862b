#include "game/adventure/player/BorrowedCamera.h"

#include "engine/cameras/ClearSight.h"

namespace solvane {

BorrowedCamera::BorrowedCamera(Camera& in_camera)
    : camera(&in_camera), viewport(in_camera.viewport), target(in_camera.target),
      clearance(in_camera.clearance), sight(in_camera.object().Get<ClearSight>()),
      fading(sight ? sight->layers : 0), postProcessing(in_camera.postProcessing) {
    // Near objects dissolve in the field, but close-ups in stories must show them.
    in_camera.clearance = 0;
    if (sight) sight->layers = 0;
}

BorrowedCamera::~BorrowedCamera() {
    if (!camera) return;
    camera->viewport = viewport;
    camera->target = target;
    camera->clearance = clearance;
    if (sight) sight->layers = fading;
    camera->postProcessing = postProcessing;
}

}
