#pragma once

#include "engine/audio/CueSheet.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Where a sound is in the world; shared by the players that follow it.
struct SoundPlace {
    // Moves with the object, if there is one, and stays where that was last.
    mutable glm::vec3 position = {0, 0, 0};
    Ref<SceneObject> object = nullptr;
    // Full volume up to the first distance, nothing beyond the second.
    float nearest = 2;
    float farthest = 40;

    const glm::vec3& Position() const;
};

// Plays cues, one over the other, with common settings. Its voices end with it, but those that fade out go on
// until they are silent.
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
    // Over what the cue itself says.
    void SetLoop(bool loop) { loop_ = loop; }
    void SetVolume(float volume) { volume_ = volume; }
    float Volume() const { return volume_; }
    // In hundredths of a semitone; 0 leaves the sound as it is.
    void SetPitch(float pitch) { pitch_ = pitch; }
    void SetFade(int inMilliseconds, int outMilliseconds) {
        fadeIn_ = inMilliseconds, fadeOut_ = outMilliseconds;
    }
    // For what starts from now on, as is the selector.
    void SetPlace(std::shared_ptr<const SoundPlace> place) { place_ = std::move(place); }
    void SetSelector(std::string label) { selector_ = std::move(label); }

    // Starts the cue once its sheet's sounds are there.
    void Start();
    // With the fade-out, unless it is to be silent at once.
    void Stop(bool atOnce = false);
    void Pause(bool paused);
    Status GetStatus() const;
    // The newest voice's sound and how far it has played; for lip-sync.
    std::pair<std::shared_ptr<const Pcm>, int64_t> Position() const;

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
    Status last_ = Status::Stopped;
    std::vector<std::shared_ptr<Voice>> voices_;
};

// A player on a scene object; heard from everywhere until it is positioned.
class SoundSource final : public Behaviour {
public:
    SoundPlayer player;
    // Heard from where the object stands.
    void SetPositioned(bool positioned);

protected:
    void OnDisable() override { player.Stop(); }
};

// The ears of the world; belongs on the main camera.
class SoundListener final : public Behaviour {
protected:
    void OnLateFrame() override;
};

class Sound {
public:
    // From 0 to 1, by the category's name.
    static float CategoryVolume(const std::string& category);
    static void SetCategoryVolume(const std::string& category, float volume);
    static void SetListener(glm::vec3 position, glm::quat rotation);
    // Without a sound card: the loudness (root mean square, 0 to 1) of what the last frame would have played.
    static float Loudness();
};

}
