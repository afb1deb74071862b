#pragma once

#include "engine/audio/SoundPlayer.h"

namespace solvane {

// Plays cues at a position in the world. Create the component by instantiating the asset "Sound3DComponent".
class Sound3DComponent final : public Behaviour {
public:
    // Set by the object's template in content/. If null, nothing is played.
    Ref<SoundSource> audio_source;

    // Plays a cue. Does nothing unless the sheet is loaded and has the cue.
    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name, float in_pitch,
              float in_volume, bool in_loop);
    // Plays a cue without checking whether the sheet is loaded and has the cue. Selector and label choose one
    // of the cue's sounds, which the cue lists as "selector/label".
    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
              const std::string& in_selector, const std::string& in_label, float in_pitch, float in_volume,
              bool in_loop);
    // Moves the object, from which the sounds come. Sounds that started before the first call have no
    // position: they are equally loud everywhere.
    void SetPos(glm::vec3 in_pos);
    // Stops the sound. It fades out if AttachFader was called before, and otherwise ends at once.
    void Stop(int in_fade_out_milliseconds);
    void Pause();
    void UnPause();
    bool IsPlay() const;
    // Whether this cue is playing. Works only for cues that `Play` started without a selector.
    bool IsPlay(const std::shared_ptr<const CueSheet>& in_acb, const std::string& in_cue_name) const;
    void AttachFader();

private:
    void Start(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name, float in_pitch,
               float in_volume, bool in_loop);

    std::shared_ptr<const CueSheet> play_acb;
    std::string cue_name;
    bool is_attach_fader = false;
};

}
