#include "engine/device/DeviceCamera.h"

#include "engine/assets/Catalogue.h"
#include "engine/async/Async.h"
#include "engine/audio/Decoder.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/files/Settings.h"
#include "engine/render/Picture.h"

namespace engine {

static RunLocal<std::vector<DeviceCamera::Info>> deviceCameras([] {
    return std::vector<DeviceCamera::Info>{{"Back", false}, {"Front", true}};
});

const std::vector<DeviceCamera::Info>& DeviceCamera::All() { return *deviceCameras; }
void DeviceCamera::SetAll(std::vector<Info> cameras) { *deviceCameras = std::move(cameras); }

struct CameraSettings {
    // The asset key of the film that the simulated camera shows. If empty, it shows a test picture.
    std::string film;
    FIELDS(CameraSettings, film)
};

struct DeviceCamera::Sight {
    const std::string film = LoadSettings<CameraSettings>("camera").film;
    std::unique_ptr<FilmDecoder> decoder;
    Pixels pixels;
    bool isReading = false;
    int frames = 0;
    std::shared_ptr<Picture> picture;

    void Show() {
        if (picture)
            picture->Update(pixels);
        else
            picture = std::make_shared<Picture>(pixels);
    }
};

DeviceCamera::DeviceCamera(const Info&, glm::ivec2 size, int framesPerSecond)
    : size_(glm::max(size / 4, 1)), interval_(1.0 / framesPerSecond),
      nextPictureTime_(Time::UnscaledNow() + 0.1), sight_(std::make_shared<Sight>()) {}

std::shared_ptr<const Picture> DeviceCamera::Frame() {
    if (Time::UnscaledNow() < nextPictureTime_ || sight_->isReading ||
        ServiceStubs::Of("camera") != Outcome::Succeed)
        return sight_->picture;
    if (sight_->decoder) interval_ = 1 / sight_->decoder->FrameRate();
    nextPictureTime_ = Time::UnscaledNow() + interval_;
    if (sight_->film.empty())
        Paint(*sight_, size_);
    else
        WatchFilm(sight_).Forget();
    return sight_->picture;
}

// Shows the next video frame of the film that simulates the camera. After its end, the film begins again.
Task<> DeviceCamera::WatchFilm(std::shared_ptr<Sight> sight) {
    // If reading the film fails, `isReading` stays set, so that Frame() doesn't try the broken film again.
    sight->isReading = true;
    co_await RunInBackground([sight, read = sight->decoder ? nullptr : Catalogue::FindReader(sight->film)] {
        if (read) sight->decoder = std::make_unique<FilmDecoder>(read());
        double seconds = 0;
        sight->pixels.size = sight->decoder->Size();
        if (sight->decoder->Next(sight->pixels.bytes, seconds)) return;
        sight->decoder->Rewind();
        sight->decoder->Next(sight->pixels.bytes, seconds);
    });
    sight->Show();
    sight->isReading = false;
}

// Draws a test picture with moving stripes.
void DeviceCamera::Paint(Sight& sight, glm::ivec2 size) {
    ++sight.frames;
    sight.pixels = {size, std::vector<uint8_t>(size_t(size.x * size.y) * 4)};
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            uint8_t* pixel = &sight.pixels.bytes[size_t(y * size.x + x) * 4];
            bool bright = (x + y + sight.frames) / 24 % 2;
            pixel[0] = uint8_t(bright ? 90 : 60);
            pixel[1] = uint8_t(90 + 100 * y / size.y);
            pixel[2] = uint8_t(bright ? 190 : 150);
            pixel[3] = 255;
        }
    sight.Show();
}

}
