#include "game/adventure/player/BorrowedCamera.h"

#include "engine/cameras/OccluderFader.h"

namespace solvane {

BorrowedCamera::BorrowedCamera(Camera& in_camera)
    : camera(&in_camera), viewport(in_camera.viewport), target(in_camera.target),
      clearance(in_camera.clearance), fader(in_camera.object().Get<OccluderFader>()),
      fader_layers(fader ? fader->layers : 0), postProcessing(in_camera.postProcessing) {
    // In the field, objects close to the camera fade out, but close-ups in stories must show them.
    in_camera.clearance = 0;
    if (fader) fader->layers = 0;
}

BorrowedCamera::~BorrowedCamera() {
    if (!camera) return;
    camera->viewport = viewport;
    camera->target = target;
    camera->clearance = clearance;
    if (fader) fader->layers = fader_layers;
    camera->postProcessing = postProcessing;
}

}
