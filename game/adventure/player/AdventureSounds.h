#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/tracks/SoundClips.h"

namespace solvane {

// What the sequences of a story let sound, each cue once.
class AdventureSounds final : public StoryPart {
public:
    // A cue that sounds already goes on, and belongs to this clip from now on. Otherwise it begins, unless
    // nobody hears the clip.
    void Play(AdvSoundClip& clip, bool is_heard);
    // These do nothing when its cue belongs to another one by now.
    void SetVolume(const AdvSoundClip& clip, float volume);
    void Stop(const AdvSoundClip& clip);

    // All music that sounds now, to its end.
    void FadeMusic(float seconds);

    void PlayableUpdate(float in_delta_time) override;
    // They go on in the next script.
    void EndScript() override {}
    void End() override {
        playBack.clear();
        fading.clear();
    }

private:
    struct SoundHandleInfo {
        Ref<AdvSoundClip> clip;
        std::unique_ptr<SoundPlayer> source;
        bool is_music = false;
    };
    // Gets quieter by that much in a second.
    struct Fading {
        std::unique_ptr<SoundPlayer> source;
        float speed;
    };
    SoundHandleInfo* Find(const AdvSoundClip& clip);

    // By the names of their cues.
    std::map<std::string, SoundHandleInfo> playBack;
    std::vector<Fading> fading;
};

}
