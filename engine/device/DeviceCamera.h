#pragma once

#include "engine/device/ServiceStubs.h"

namespace engine {

class Picture;

// The picture of one of the phone's cameras. The camera is simulated: new pictures arrive only while the
// outcome of "camera" in ServiceStubs is Succeed. The simulated camera shows the film that
// content/settings/camera.json names, or else a test picture.
class DeviceCamera {
public:
    struct Info {
        std::string name;
        bool front = false;
    };
    static const std::vector<Info>& All();
    static void SetAll(std::vector<Info> cameras);

    DeviceCamera(const Info& camera, glm::ivec2 size, int framesPerSecond);
    // Null until the first picture has arrived. From then on, the same object is returned, and its contents
    // change.
    std::shared_ptr<const Picture> Frame();
    // How far the camera's picture is turned from upright, in degrees. The simulated camera's picture is
    // always upright.
    float RotationAngle() const { return 0; }
    bool IsUpsideDown() const { return false; }

private:
    struct Sight;
    static Task<> WatchFilm(std::shared_ptr<Sight> sight);
    static void Paint(Sight& sight, glm::ivec2 size);

    const glm::ivec2 size_;
    double interval_;
    double nextPictureTime_;
    // The film that the simulated camera shows. Shared with the worker thread, which may still read the film
    // after the camera is destroyed.
    const std::shared_ptr<Sight> sight_;
};

}
