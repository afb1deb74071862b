/*
 * Plays the marker's animations, each with its sound.
 */
#include "game/battle/ui/LockOnMarker.h"

#include "game/core/SoundManager.h"

namespace solvane {

static void PlayMarkerSound(const std::string& sheet, const std::string& cue) {
    if (auto sound = SoundManager::instance(); sound && !sheet.empty() && !cue.empty())
        sound->PlayCRI(cue, sheet, false);
}

void LockOnMarker::StartLookOn() {
    // A repeated call while "In" is still playing is ignored, so neither the animation nor the
    // sound starts again.
    if (!simple_anim_player || simple_anim_player->isPlaying("In")) return;
    simple_anim_player->Play("In");
    PlayMarkerSound(start_lock_on_se_addressable_name, start_lock_on_se_cue_name);
}

void LockOnMarker::EndLookOn() {
    if (!simple_anim_player) return;
    simple_anim_player->Play("Out");
    PlayMarkerSound(end_lock_on_se_addressable_name, end_lock_on_se_cue_name);
}

}
