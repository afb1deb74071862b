#pragma once

#include "engine/render/Camera.h"

namespace engine {
class ClearSight;
}

namespace solvane {

// The camera of the field, through which a story is seen. Whatever the story changes of it is changed back in
// the end.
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
    // Stories are placed so that no thing is in the way. People of the field may come.
    const Ref<ClearSight> sight;
    const uint32_t fading;
    const bool postProcessing;
};

}
