#include "engine/device/DeviceCamera.h"

#include "engine/core/Global.h"
#include "engine/core/Time.h"
#include "engine/render/Picture.h"

namespace engine {

static Global<std::vector<DeviceCamera::Info>> deviceCameras([] {
    return std::vector<DeviceCamera::Info>{{"Back", false}, {"Front", true}};
});

const std::vector<DeviceCamera::Info>& DeviceCamera::All() { return *deviceCameras; }
void DeviceCamera::SetAll(std::vector<Info> cameras) { *deviceCameras = std::move(cameras); }

DeviceCamera::DeviceCamera(const Info&, glm::ivec2 size, int framesPerSecond)
    : size_(glm::max(size / 4, 1)), interval_(1.0 / framesPerSecond), next_(Time::UnscaledNow() + 0.1) {}

std::shared_ptr<const Picture> DeviceCamera::Frame() {
    if (Time::UnscaledNow() < next_ || Steering::Of("camera") != Outcome::Succeed) return picture_;
    next_ = Time::UnscaledNow() + interval_;
    ++frames_;
    // Stripes that wander.
    Pixels pixels{size_, std::vector<uint8_t>(size_t(size_.x * size_.y) * 4)};
    for (int y = 0; y < size_.y; ++y)
        for (int x = 0; x < size_.x; ++x) {
            uint8_t* pixel = &pixels.bytes[size_t(y * size_.x + x) * 4];
            bool bright = (x + y + frames_) / 24 % 2;
            pixel[0] = uint8_t(bright ? 90 : 60);
            pixel[1] = uint8_t(90 + 100 * y / size_.y);
            pixel[2] = uint8_t(bright ? 190 : 150);
            pixel[3] = 255;
        }
    if (picture_)
        picture_->Update(pixels);
    else
        picture_ = std::make_shared<Picture>(pixels);
    return picture_;
}

}
