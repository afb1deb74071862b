#pragma once

#include "engine/audio/SoundPlayer.h"

namespace solvane {

// Plays one cue after the other from where its object stands.
class Sound3DComponent final : public Behaviour {
public:
    Ref<SoundSource> audio_source;

    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name, float in_pitch,
              float in_volume, bool in_loop);
    // With a selector's label, and without a look at what is there.
    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
              const std::string& in_selector, const std::string& in_label, float in_pitch, float in_volume,
              bool in_loop);
    void SetPos(glm::vec3 in_pos);
    void Stop(int in_fade_out_milliseconds);
    void Pause();
    void UnPause();
    bool IsPlay() const;
    bool IsPlay(const std::shared_ptr<const CueSheet>& in_acb, const std::string& in_cue_name) const;
    void AttachFader();

private:
    std::shared_ptr<const CueSheet> play_acb;
    std::string cue_name;
    bool is_attach_fader = false;
};

}
