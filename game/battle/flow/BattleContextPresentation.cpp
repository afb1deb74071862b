/*
 * Runs the ambient sound of a battle and decides what happens when an enemy dies. The ambient
 * sound comes either from a flat player or from a 3D source placed at the battle area, and
 * StopEnvironmenSound ends both kinds. PlayLastHit stages the blow only for a boss or the last
 * enemy, and reports through its callback whether the battle is won.
 */
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/SceneContexts.h"
#include "game/field/main/CameraController.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/Sound3DComponent.h"

// How a BattleContext plays ambient sounds and presents the last hit of a battle.
namespace solvane {

Task<> BattleContext::PlayEnvironmenSound() {
    if (!environmen_sound_context) co_return;
    const auto context = environmen_sound_context;
    const auto sheet = co_await context->GetAcbAsset();
    // The battle may have ended while the sheet was loading. A looping sound started now could
    // outlast it.
    if (!sheet || is_over) co_return;
    if (!context->Is3DSound()) {
        atom_ex_player.SetLoop(true);
        atom_ex_player.SetCue(sheet, context->cue_name);
        atom_ex_player.Start();
        co_return;
    }
    auto source =
        co_await SystemUtility::InstantiateAssetObject<Sound3DComponent>("Sound3DComponent", nullptr);
    if (!source) co_return;
    // The field doesn't refer to the new source yet, so StopEnvironmenSound couldn't remove it.
    if (is_over) {
        SceneObject::Remove(&source->object());
        co_return;
    }
    environment_3d_sound = source;
    source->SetPos(setup.battle_area_data.battle_area_pos);
    source->Play(sheet, context->cue_name, 0, 1, true);
}

void BattleContext::StopEnvironmenSound() {
    atom_ex_player.Stop();
    if (auto source = std::exchange(environment_3d_sound, nullptr)) SceneObject::Remove(&source->object());
}

bool BattleContext::IsLastHitStop(EnemyType in_enemy_type) {
    BattleManager::instance()->CameraRigParameterChange(CurrentEnemyCount());
    return in_enemy_type == EnemyType::Boss || IsLastEnemy();
}

void BattleContext::PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) {
    ShowLastHit(std::move(in_last_hit), std::move(in_end_action)).Forget();
}

// `end_action` gets true only for the last enemy. If a boss dies while two others live, the blow
// is staged but the result is false.
Task<> BattleContext::ShowLastHit(LastHit last_hit, Callback<bool> end_action) {
    const auto battle = BattleManager::instance();
    if (battle->not_last_hit_stop) co_return end_action(false);
    const bool isLast = IsLastEnemy(*last_hit.dead_battle_controller);
    battle->CameraRigParameterChange(CurrentEnemyCount());
    if (last_hit.enemy_type != EnemyType::Boss && !isLast) co_return end_action(false);
    const Ref<LastHitDirection> direction = battle->last_hit_direction;
    // A last hit is already being staged, so this one reports its result without a second staging.
    if (direction->is_last_hit_direction) co_return end_action(isLast);
    co_await direction->Stage(last_hit, {this, [this, isLast] {
                                             if (isLast && !IsGameOver()) CreateBattleClearAnim({});
                                         }});
    end_action(isLast);
}

}
