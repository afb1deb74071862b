#pragma once

#include "engine/device/Steering.h"

namespace engine {

class Picture;

// What a camera of the phone sees; steered as "camera". The local stand-in sees a test picture.
class DeviceCamera {
public:
    struct Info {
        std::string name;
        bool front = false;
    };
    static const std::vector<Info>& All();
    static void SetAll(std::vector<Info> cameras);

    DeviceCamera(const Info& camera, glm::ivec2 size, int framesPerSecond);
    // None until the first picture has arrived; then the same one, with ever new contents.
    std::shared_ptr<const Picture> Frame();
    // How far the phone was turned, in degrees.
    float RotationAngle() const { return 0; }
    bool IsUpsideDown() const { return false; }

private:
    const glm::ivec2 size_;
    const double interval_;
    double next_;
    int frames_ = 0;
    std::shared_ptr<Picture> picture_;
};

}
