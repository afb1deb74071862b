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
    // During a story this doesn't fade objects, as the story is placed so that none is in the way. It still
    // fades people of the field.
    const Ref<OccluderFader> fader;
    const uint32_t fading;
    const bool postProcessing;
};

}
