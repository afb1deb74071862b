/*
 * Gives a co-op boss a marker that exists only during the battle. BattleStart begins to load it,
 * and BattleEnd, Dead and the boss's destruction remove it. Loading takes time, so
 * CreateTargetIndicator checks the boss again before it stores the marker in
 * `target_indicator_object_data`.
 */
#include "game/multiplayer/core/MultiplayBossEnemyController.h"

#include "game/battle/ui/TargetIndicator.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

// Creates the HP bar. The bar stays hidden until the battle begins.
Task<> MultiplayBossEnemyController::CreateHpBar() {
    co_await BossOf::CreateHpBar();
    SetHpGaugeVisible(false);
}

void MultiplayBossEnemyController::BattleStart() {
    BossOf::BattleStart();
    CreateTargetIndicator().Forget();
}

void MultiplayBossEnemyController::BattleEnd(bool is_hp_heal) {
    BossOf::BattleEnd(is_hp_heal);
    DeleteTargetIndicator();
}

void MultiplayBossEnemyController::Dead() {
    BossOf::Dead();
    DeleteTargetIndicator();
}

void MultiplayBossEnemyController::DisappearedHp() {
    if (HasAuthority()) BossOf::DisappearedHp();
}

Task<> MultiplayBossEnemyController::CreateTargetIndicator() {
    const auto labels = WorldLabels();
    if (!labels || target_indicator_object_data) co_return;
    const auto made = co_await labels->CreateUI("Main/Battle/Event/TargetIndicator", {0, 0, 0});
    if (!made) co_return;
    // The boss may have died while the marker was loading.
    if (IsDestroyed() || !SearchEnable() || !IsBattle()) {
        // The marker isn't stored yet, so DeleteTargetIndicator couldn't find it. It has to be
        // deleted here.
        labels->deleteUI(made);
        co_return;
    }
    target_indicator_object_data = made;
    auto& indicator = made->created_object->GetRequired<TargetIndicator>();
    indicator.Init(PlayerCamera()->main_camera, TargetIndicator::IconType::Boss, true);
    indicator.SetTarget(GetBoneTransform(HumanBone::Spine));
}

void MultiplayBossEnemyController::DeleteTargetIndicator() {
    // Taking the reference out first lets this run repeatedly: BattleEnd, Dead and OnDestroyed may
    // all come here for the same marker, and only the first call deletes it.
    const auto shown = std::exchange(target_indicator_object_data, nullptr);
    if (const auto labels = WorldLabels(); shown && labels) labels->deleteUI(shown);
}

}
