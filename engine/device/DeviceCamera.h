#pragma once

#include "engine/device/Steering.h"

namespace engine {

class Picture;

// What a camera of the phone sees; steered as "camera": whatever doesn't succeed gives no picture. The local
// stand-in sees the film of a place that content/settings/camera.json names, or else a test picture.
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
    struct Sight;
    static Task<> WatchFilm(std::shared_ptr<Sight> sight);
    static void Paint(Sight& sight, glm::ivec2 size);

    const glm::ivec2 size_;
    double interval_;
    double next_;
    // The film may still be read when the camera has gone.
    const std::shared_ptr<Sight> sight_;
};

}
