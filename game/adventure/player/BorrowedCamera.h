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
    // Stories place their people themselves.
    const Ref<ClearSight> sight;
    const bool postProcessing;
};

}
