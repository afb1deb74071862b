#pragma once

#include "engine/audio/SoundPlayer.h"

namespace solvane {

// Plays one cue after the other from a place in the world. Users make it from the template
// "Sound3DComponent".
class Sound3DComponent final : public Behaviour {
public:
    // Set by the template; without one nothing is heard.
    Ref<SoundSource> audio_source;

    // Does nothing unless the sheet is loaded and has the cue.
    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name, float in_pitch,
              float in_volume, bool in_loop);
    // Without a look at what is there. A cue names its sounds for selectors as "selector/label".
    void Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
              const std::string& in_selector, const std::string& in_label, float in_pitch, float in_volume,
              bool in_loop);
    // What is played from then on is heard from here, wherever the object goes.
    void SetPos(glm::vec3 in_pos);
    // The fade-out counts only with a fader.
    void Stop(int in_fade_out_milliseconds);
    void Pause();
    void UnPause();
    bool IsPlay() const;
    // Whether it plays this cue; what a selector chose is not remembered.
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
