#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/tracks/SoundClips.h"

namespace solvane {

// Plays the sounds of a story's sequences. A cue doesn't play twice at the same time, except while its
// earlier sound is fading out (see FadeMusic).
class AdventureSounds final : public StoryPart {
public:
    // Plays the clip's cue. If the cue is already playing, the sound continues and belongs to this clip from
    // now on. Otherwise the cue only starts if `may_start` is true.
    void Play(AdvSoundClip& clip, bool may_start);
    // If a later clip has played the same cue, the sound belongs to the later clip. SetVolume and Stop then
    // do nothing for the earlier clip.
    void SetVolume(const AdvSoundClip& clip, float volume);
    void Stop(const AdvSoundClip& clip);

    // Fades out all music that is playing now.
    void FadeMusic(float seconds);

    void PlayableUpdate(float in_delta_time) override;
    // Does nothing, so that the sounds continue in the next script.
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
    // Music that is fading out. `speed` is the volume that it loses per second.
    struct Fading {
        std::unique_ptr<SoundPlayer> source;
        float speed;
    };
    SoundHandleInfo* Find(const AdvSoundClip& clip);

    // The keys are the names of the cues.
    std::map<std::string, SoundHandleInfo> playBack;
    std::vector<Fading> fading;
};

}
