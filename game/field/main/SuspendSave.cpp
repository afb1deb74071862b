/*
 * Notes in the shared game data where the game continues, with separate entries for the story and
 * for free mode. The two story methods also call SaveDataManager to save, while the free mode
 * method only updates its entry.
 */
#include "game/field/main/SuspendSave.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

bool SuspendSave::TemporarySave() const {
    log::Info("{}を中断データとして保存", hud->GetFieldID());
    GameParameters& game = *GameDataAccessor::instance()->game;
    const SceneObject* player = hud->GetPlayerTransform();
    if (!game.save_valid || !player) return false;
    NoteHere(game.continued);
    const auto save = SaveDataManager::instance();
    if (save) save->Save();
    // The result tells only that there was a manager to call, not that writing succeeded.
    return bool(save);
}

void SuspendSave::TemporarySaveFreemode() const {
    log::Info("{}を中断データとして保存", hud->GetFieldID());
    ContinuedGameData& place = GameDataAccessor::instance()->game->continued_freemode;
    place.valid = true;
    if (hud->GetPlayerTransform()) NoteHere(place);
}

bool SuspendSave::TemporarySaveNextField(int in_next_field_id) const {
    log::Info("{}を中断データとして保存(次のフィールド)", hud->GetFieldID());
    GameParameters& game = *GameDataAccessor::instance()->game;
    if (!game.save_valid) return false;
    game.continued.field_id = in_next_field_id;
    // The stored position and rotation still belong to an earlier place, so this flag marks that
    // they don't apply to the next field.
    game.continued.is_need_pos = true;
    const auto save = SaveDataManager::instance();
    if (save) save->Save();
    return bool(save);
}

// Needs a player character, so both callers check for one first.
void SuspendSave::NoteHere(ContinuedGameData& place) const {
    const Transform& player = hud->GetPlayerTransform()->transform;
    place.field_id = hud->GetFieldID();
    place.player_position = player.Position();
    place.player_rotation = player.Rotation();
    place.is_need_pos = false;
    place.quest_id = GameDataAccessor::instance()->game->quest_id;
}

bool SuspendSave::CheckSafeField(int in_field_id) {
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(in_field_id);
    // A field without a master row counts as not resumable.
    return field && !field->eventFlag;
}

}
