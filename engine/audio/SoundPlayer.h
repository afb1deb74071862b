#pragma once

#include "engine/audio/CueSheet.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// The position of a sound in the world. Several SoundPlayers can share it.
struct SoundPlace {
    // Follows `object` if that is set. After the object was destroyed, the last position stays.
    mutable glm::vec3 position = {0, 0, 0};
    Ref<SceneObject> object = nullptr;
    // In metres: full volume up to `nearest`, silence beyond `farthest`.
    float nearest = 2;
    float farthest = 40;

    const glm::vec3& Position() const;
};

// Plays cues, also several at the same time. Each sound that is being played is called a voice. When a
// SoundPlayer is destroyed, only voices that are fading out continue.
class SoundPlayer {
public:
    enum class Status : uint8_t { Stopped, Preparing, Playing, Ended, Error };

    SoundPlayer();
    ~SoundPlayer();
    SoundPlayer(const SoundPlayer&) = delete;

    void SetCue(std::shared_ptr<const CueSheet> sheet, std::string_view name);
    void SetCue(std::shared_ptr<const CueSheet> sheet, int id);
    void ClearCue() { sheet_ = nullptr, cue_ = nullptr; }
    const std::shared_ptr<const CueSheet>& Sheet() const { return sheet_; }
    const CueData* Cue() const { return cue_; }
    // Overrides CueData::loop.
    void SetLoop(bool loop) { loop_ = loop; }
    void SetVolume(float volume) { volume_ = volume; }
    float Volume() const { return volume_; }
    // Changes the pitch, in hundredths of a semitone. 0 leaves the sound as it is.
    void SetPitch(float pitch) { pitch_ = pitch; }
    void SetFade(int inMilliseconds, int outMilliseconds) {
        fadeIn_ = inMilliseconds, fadeOut_ = outMilliseconds;
    }
    // Applies only to sounds that are started afterwards.
    void SetPlace(std::shared_ptr<const SoundPlace> place) { place_ = std::move(place); }
    // Chooses a file from CueData::selectors, for sounds that are started afterwards.
    void SetSelector(std::string label) { selector_ = std::move(label); }

    // Starts the cue as soon as its sheet's sounds have loaded.
    void Start();
    // Fades the sounds out as set with SetFade, or stops them at once.
    void Stop(bool atOnce = false);
    void Pause(bool paused);
    Status GetStatus() const;
    // The sound that was started last, and how many of its samples have been played. Used for lip-sync.
    std::pair<std::shared_ptr<const Pcm>, int64_t> PlaybackPosition() const;

private:
    friend class SoundMixer;
    struct Voice;
    std::shared_ptr<const CueSheet> sheet_;
    const CueData* cue_ = nullptr;
    std::shared_ptr<const SoundPlace> place_;
    std::string selector_;
    std::optional<bool> loop_;
    float volume_ = 1;
    float pitch_ = 0;
    int fadeIn_ = 0;
    int fadeOut_ = 0;
    Status lastStatus_ = Status::Stopped;
    std::vector<std::shared_ptr<Voice>> voices_;
};

// A SoundPlayer on a scene object. The sound is equally loud everywhere until SetPositioned is called.
class SoundSource final : public Behaviour {
public:
    SoundPlayer player;
    // Whether the sound comes from the object's position.
    void SetPositioned(bool positioned);

protected:
    void OnDisable() override { player.Stop(); }
};

// Sounds in the world are heard from the position of this behaviour's object. Add it to the main camera.
class SoundListener final : public Behaviour {
protected:
    void OnLateFrame() override;
};

class Sound {
public:
    // The volume of all sounds of a category, from 0 to 1.
    static float CategoryVolume(const std::string& category);
    static void SetCategoryVolume(const std::string& category, float volume);
    static void SetListener(glm::vec3 position, glm::quat rotation);
    // For tests: the loudness of the last frame's sound, as a root mean square from 0 to 1. Always 0 while
    // the game uses a sound device.
    static float Loudness();
};

}
