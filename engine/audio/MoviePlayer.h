#pragma once

#include "engine/audio/SoundPlayer.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Plays a film with its sound. The pictures appear in the Image on this behaviour's object.
class MoviePlayer final : public Behaviour {
public:
    enum class Status : uint8_t { Stop, Preparing, Ready, Playing, PlayEnd, Error };

    bool loop = false;
    std::string category = "Volume_BGM";

    // Selects the film for the next Play, and stops the film that is playing.
    void SetFile(std::string key);
    void Prepare();
    void Play();
    void Stop();
    void Pause(bool paused);
    Status GetStatus() const { return status_; }
    double FrameRate() const;
    int64_t FrameCount() const;
    double Seconds() const { return seconds_; }

protected:
    void OnFrame() override;
    void OnDisable() override { Stop(); }

private:
    struct Film;
    struct DecodedPicture {
        Pixels pixels;
        double seconds = 0;
        bool ended = false;
    };
    Task<> Open(std::string key);
    // Decodes the next picture. It overwrites the previous one in `film`.
    static Task<std::shared_ptr<const DecodedPicture>> Decode(std::shared_ptr<Film> film, double from);
    void Show(const Pixels& pixels);

    std::string key_;
    std::shared_ptr<Film> film_;
    std::shared_ptr<Picture> picture_;
    Task<std::shared_ptr<const DecodedPicture>> next_;
    std::unique_ptr<SoundPlayer> sound_;
    Status status_ = Status::Stop;
    bool playWanted_ = false;
    bool paused_ = false;
    double seconds_ = 0;
};

}
