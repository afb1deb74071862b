#pragma once

#include "engine/render/Camera.h"

namespace engine {
class OccluderFader;
}

namespace solvane {

// Lets a story use the field's camera. The destructor restores the settings that the story may have changed.
class BorrowedCamera {
public:
    explicit BorrowedCamera(Camera& in_camera);
    ~BorrowedCamera();
    BorrowedCamera(const BorrowedCamera&) = delete;

private:
    const Ref<Camera> camera;
    const glm::vec4 viewport;
    const std::shared_ptr<Picture> target;
    const float clearance;
    // Fades objects in front of the camera, on the layers `fader->layers`. During a story, `layers` is 0,
    // because close-ups must show these objects. `fader_layers` keeps the value from before the story.
    const Ref<OccluderFader> fader;
    const uint32_t fader_layers;
    const bool postProcessing;
};

}
