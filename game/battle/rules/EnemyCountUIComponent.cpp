/*
 * Copies the size of the shared target list to a counter widget at each update. Init takes the
 * widget from the shared data, or finds or creates one and stores it there.
 */
#include "game/battle/rules/EnemyCountUIComponent.h"

#include "game/battle/rules/BattleWidgets.h"
#include "game/battle/ui/EnemyCountUI.h"

namespace solvane::Battle::BattleContext {

Task<> EnemyCountUIComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    const auto count = in_context_data.As<IEnemyCountUI>();
    targets = in_context_data.As<ITargetEnemyList>();
    if (!ParticipateIf(count && targets)) co_return;
    if (!count->enemy_count_ui)
        count->enemy_count_ui =
            co_await FindBattleWidget<EnemyCountUI>(in_context_data, count->enemy_count_ui_addressable_name);
    enemy_count_ui = count->enemy_count_ui;
    if (ParticipateIf(bool(enemy_count_ui))) PlayableUpdate(0);
}

void EnemyCountUIComponent::PlayableUpdate(float) {
    // Counts entries, not living enemies, so the number falls when an enemy leaves the list, not
    // at its death.
    enemy_count_ui->enemy_count = int(targets->target_list.size());
    enemy_count_ui->CountTextUpdate();
}

// Resets the count but not the text, so the last number stays visible.
Task<> EnemyCountUIComponent::Exit() {
    enemy_count_ui->enemy_count = 0;
    co_return;
}

void EnemyCountUIComponent::OnRemove() {
    if (enemy_count_ui) SceneObject::Remove(&enemy_count_ui->object());
}

}
