/*
 * Loads and plays the sound of a battle animation; LoadSE returns at once if no sheet is named or
 * it is already loaded, so it can be awaited repeatedly.
 */
#include "game/battle/flow/BattleAnimation.h"

#include "engine/audio/CueSheet.h"
#include "game/core/SoundManager.h"

namespace solvane {

Task<> BattleAnimation::LoadSE() {
    if (cue_sheet.empty() || (loaded_sheet && loaded_sheet->IsLoaded())) co_return;
    loaded_sheet = co_await LoadAsset<CueSheet>(cue_sheet).WhenLoaded();
    co_await loaded_sheet->Load();
}

void BattleAnimation::PlaySE() const {
    const auto sound = SoundManager::instance();
    if (sound && !cue_sheet.empty() && !cue_name.empty()) sound->PlayCRI(cue_name, cue_sheet, false);
}

}
