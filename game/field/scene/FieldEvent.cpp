/*
 * Starts a field's sounds, each in a task of its own once its cue sheet has loaded.
 */
#include "game/field/scene/FieldEvent.h"

#include "engine/assets/Assets.h"

namespace solvane {

// `sound` is a copy, since the field's object may be removed while the sheet loads.
static Task<> Play(FieldEvent::FieldSound sound) {
    const auto sheet = co_await LoadAsset<CueSheet>(sound.acb_address).WhenLoaded();
    if (!sound.source) co_return;
    SoundPlayer& player = sound.source->player;
    if (player.GetStatus() == SoundPlayer::Status::Playing) co_return;
    player.SetCue(sheet, sound.cue_name);
    player.Start();
}

void FieldEvent::PlaySounds() const {
    for (const FieldSound& sound : field_sound_list)
        Play(sound).Forget();
}

}
