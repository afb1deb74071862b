#include "game/adventure/player/BorrowedCamera.h"

namespace solvane {

BorrowedCamera::BorrowedCamera(Camera& in_camera)
    : camera(&in_camera), viewport(in_camera.viewport), target(in_camera.target),
      clearance(in_camera.clearance), postProcessing(in_camera.postProcessing) {
    // Close-ups are meant to be close.
    in_camera.clearance = 0;
}

BorrowedCamera::~BorrowedCamera() {
    if (!camera) return;
    camera->viewport = viewport;
    camera->target = target;
    camera->clearance = clearance;
    camera->postProcessing = postProcessing;
}

}
