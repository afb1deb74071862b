/*
 * Plays one cue at a time through the SoundPlayer of `audio_source`. Both forms of Play end in
 * Start, which sets up the player and starts it, but only the form without a selector remembers
 * its sheet and cue name. IsPlay with arguments compares against that memory, and Stop clears it.
 */
#include "game/world/Sound3DComponent.h"

namespace solvane {

void Sound3DComponent::Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
                            float in_pitch, float in_volume, bool in_loop) {
    // The order matters: the sheet is tested for null before it is asked anything. A refused call
    // changes nothing, so an earlier cue plays on and stays remembered.
    if (!audio_source || !in_acb || !in_acb->IsLoaded() || !in_acb->Find(in_cue_name)) return;
    // Copied here, because the pointer is moved away below.
    play_acb = in_acb;
    cue_name = in_cue_name;
    Start(std::move(in_acb), in_cue_name, in_pitch, in_volume, in_loop);
}

void Sound3DComponent::Play(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
                            const std::string& in_selector, const std::string& in_label, float in_pitch,
                            float in_volume, bool in_loop) {
    if (!audio_source) return;
    // Selector "a" and label "b" become "a/b". This is set before Start, so that it applies to the
    // sound being started.
    audio_source->player.SetSelector(in_selector + "/" + in_label);
    Start(std::move(in_acb), in_cue_name, in_pitch, in_volume, in_loop);
}

// Uses `audio_source` unchecked, so callers must test it first. The settings come before the
// player starts, so that the sound has them from its beginning.
void Sound3DComponent::Start(std::shared_ptr<const CueSheet> in_acb, const std::string& in_cue_name,
                             float in_pitch, float in_volume, bool in_loop) {
    SoundPlayer& player = audio_source->player;
    player.SetLoop(in_loop);
    player.SetPitch(in_pitch);
    player.SetVolume(in_volume);
    player.SetCue(std::move(in_acb), in_cue_name);
    player.Start();
}

void Sound3DComponent::SetPos(glm::vec3 in_pos) {
    transform().SetPosition(in_pos);
    if (audio_source) audio_source->SetPositioned(true);
}

void Sound3DComponent::Stop(int in_fade_out_milliseconds) {
    // Forgotten even without a source. From here on, IsPlay no longer reports this cue, even while
    // it fades out.
    play_acb = nullptr;
    cue_name.clear();
    if (!audio_source) return;
    if (is_attach_fader) audio_source->player.SetFade(0, in_fade_out_milliseconds);
    audio_source->player.Stop();
}

void Sound3DComponent::Pause() {
    if (audio_source) audio_source->player.Pause(true);
}

void Sound3DComponent::UnPause() {
    if (audio_source) audio_source->player.Pause(false);
}

bool Sound3DComponent::IsPlay() const {
    if (!audio_source) return false;
    const SoundPlayer::Status status = audio_source->player.GetStatus();
    // Preparing counts as playing, so that a caller who asks right after Play doesn't take the
    // sound for finished.
    return status == SoundPlayer::Status::Preparing || status == SoundPlayer::Status::Playing;
}

bool Sound3DComponent::IsPlay(const std::shared_ptr<const CueSheet>& in_acb,
                              const std::string& in_cue_name) const {
    return play_acb == in_acb && cue_name == in_cue_name && IsPlay();
}

// Both fades are 0 until Stop sets the length of the fade-out. Without a source the flag stays
// false, so the call has to be repeated once there is one.
void Sound3DComponent::AttachFader() {
    if (!audio_source) return;
    audio_source->player.SetFade(0, 0);
    is_attach_fader = true;
}

}
