/*
 * Opens a film in the background, then shows its pictures by a clock that OnFrame advances while
 * the sound runs in a SoundPlayer of its own. One picture is decoded ahead: OnFrame holds it until
 * its time has come, shows it, and only then requests the next. Stop, SetFile and Open are tied
 * together by `status_` and `key_`, which decide whether a finished load is still wanted.
 */
#include "engine/audio/MoviePlayer.h"

#include "engine/core/CatchAndLog.h"

namespace engine {

// Shared with the background tasks, so it outlives a Stop or SetFile during their work. `decoded`
// is reused for each picture, so a film must have only one Decode running at a time.
struct MoviePlayer::Film {
    std::string key;
    std::unique_ptr<FilmDecoder> decoder;
    std::shared_ptr<const CueSheet> sound;
    DecodedPicture decoded;
};

void MoviePlayer::SetFile(std::string key) {
    Stop();
    key_ = std::move(key);
    film_ = nullptr;
    picture_ = nullptr;
}

void MoviePlayer::Prepare() {
    if (status_ == Status::Preparing || status_ == Status::Ready || status_ == Status::Playing) return;
    status_ = Status::Preparing;
    // Hide the Image component until Show gives it the first video frame.
    if (auto image = object().Get<Image>(); image && !picture_) image->SetEnabled(false);
    Open(key_).Forget();
}

Task<> MoviePlayer::Open(std::string key) {
    auto film = std::make_shared<Film>(Film{key, nullptr, nullptr, {}});
    try {
        co_await RunInBackground([film, read = Catalogue::FindReader(key), category = category] {
            std::string file = read();
            try {
                film->decoder = std::make_unique<FilmDecoder>(file);
            } catch (const Error& error) {
                throw Error("the film {}: {}", film->key, error.what());
            }
            try {
                film->sound = std::make_shared<const CueSheet>(film->key, category, DecodeSound(file));
            } catch (const Error&) {
                // A film without sound is played silently.
            }
        });
    } catch (const Error&) {
        if (key_ == key) status_ = Status::Error;
        throw;
    }
    // Drops the film if SetFile or Stop was called while it loaded.
    if (key_ != key || status_ != Status::Preparing) co_return;
    film_ = film;
    next_ = Decode(film, 0);
    status_ = Status::Ready;
    if (playWanted_) Play();
}

// Decodes the next video frame whose time is `from` or later. Earlier video frames are skipped, so that the
// film keeps up when the game is slow.
Task<std::shared_ptr<const MoviePlayer::DecodedPicture>> MoviePlayer::Decode(std::shared_ptr<Film> film,
                                                                             double from) {
    return RunInBackground([film, from] {
        DecodedPicture& decoded = film->decoded;
        decoded.pixels.size = film->decoder->Size();
        decoded.ended = !film->decoder->Next(decoded.pixels.bytes, decoded.seconds, from);
        if (decoded.ended) film->decoder->Rewind();
        // This pointer shares ownership of the whole film, so the picture stays valid as long as
        // the result is held.
        return std::shared_ptr<const DecodedPicture>(film, &decoded);
    });
}

void MoviePlayer::Play() {
    if (status_ == Status::Playing) return;
    // Open calls Play again once the film is ready, if this is still set.
    playWanted_ = true;
    if (status_ != Status::Ready) return Prepare();
    playWanted_ = false;
    status_ = Status::Playing;
    seconds_ = 0;
    paused_ = false;
    if (!film_->sound) return;
    sound_ = std::make_unique<SoundPlayer>();
    sound_->SetCue(film_->sound, film_->key);
    sound_->Start();
}

void MoviePlayer::Stop() {
    playWanted_ = false;
    status_ = Status::Stop;
    // Destroying the player cuts the sound off at once, as no fade is set.
    sound_ = nullptr;
    next_ = {};
}

void MoviePlayer::Pause(bool paused) {
    paused_ = paused;
    if (sound_) sound_->Pause(paused);
}

double MoviePlayer::FrameRate() const { return film_ ? film_->decoder->FrameRate() : 0; }
int64_t MoviePlayer::FrameCount() const { return film_ ? film_->decoder->FrameCount() : 0; }

void MoviePlayer::OnFrame() {
    if (status_ != Status::Playing || paused_) return;
    seconds_ += Time::UnscaledDelta();
    if (!next_.IsDone()) return;
    std::shared_ptr<const DecodedPicture> decoded = next_.Result();
    if (decoded->ended) {
        next_ = {};
        status_ = Status::PlayEnd;
        if (!loop) return;
        next_ = Decode(film_, 0);
        // With Ready, Play restarts the film that is already open; from PlayEnd it would load it
        // again.
        status_ = Status::Ready;
        Play();
        return;
    }
    if (decoded->seconds > seconds_) return;
    Show(decoded->pixels);
    // Continues from the clock, not from the picture just shown: at 25 pictures per second and a
    // clock of 1.10, those at 1.04 and 1.08 are skipped and 1.12 comes next.
    next_ = Decode(film_, seconds_);
}

void MoviePlayer::Show(const Pixels& pixels) {
    if (picture_)
        picture_->Update(pixels);
    else
        picture_ = std::make_shared<Picture>(pixels);
    if (auto image = object().Get<Image>()) {
        image->sprite.picture = picture_;
        image->SetEnabled(true);
    }
}

}
