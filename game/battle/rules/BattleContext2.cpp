/*
 * Runs one battle on top of its rules: a controller starts, updates and ends them, while this code
 * keeps the shared data and stores the outcome in it. Parts of the data that a kind of battle may
 * lack are found by casts, and a null part switches its feature off. Init must come before Enter;
 * after that, Update turns a defeat or victory into the stored result. The component at the end
 * builds such a battle from its own object and hands it to BattleManager.
 */
#include "game/battle/rules/BattleContext2.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/field/main/PlayerUI.h"

namespace solvane::Battle::BattleContext {

// `data` is declared before the other members and so is initialised first. The casts must read
// `data`, because `in_data` has already been moved from.
BattleContext2::BattleContext2(Ref<BattleContextDataBase> in_data,
                               BattleContextController::Components in_context_comps)
    : data(std::move(in_data)), i_pause_data(data.As<IPauseData>()),
      i_battle_end_event(data.As<IBattleEndEvent>()), i_target_enemy_list(data.As<ITargetEnemyList>()),
      context_comp_controller(Make<BattleContextController>(std::move(in_context_comps))) {}

Task<> BattleContext2::Init() {
    // This call only resets the result: when a battle is repeated, `data` still contains the last result.
    BattleEnd(BattleResult::None);
    return context_comp_controller->Init(data);
}

Task<> BattleContext2::Enter() {
    const auto reference = data.As<ILastHitComponentReference>();
    last_hit_comp = reference ? reference->last_hit_ref : nullptr;
    return context_comp_controller->Enter();
}

void BattleContext2::Update(float in_delta_time) {
    // Once a result is stored, later frames skip this check. The party's death is tested first: if
    // the party and the last enemy fall in the same frame, the battle is lost.
    if (i_battle_end_event && GetBattleResult() == BattleResult::None)
        BattleEnd(BattleUtility::IsPartyDead() ? BattleResult::GameOver : context_comp_controller->Result());
    context_comp_controller->PlayableUpdate(in_delta_time);
}

void BattleContext2::BattleEnd(BattleResult is_battle_end) {
    if (i_battle_end_event) i_battle_end_event->result = is_battle_end;
}

void BattleContext2::Retry() {
    const auto components = context_comp_controller->Find<IBattleRetryComponent>();
    for (const auto& component : components)
        component->Retry();
    if (components.empty()) BattleManager::instance()->EndRetry();
}

// `in_dead_enemy` is skipped by address, even if it still counts as alive; null skips nobody. With
// targets A and B where B is dead, asking about A returns false, so A is the last enemy. A target
// list that exists but is empty also gives false, without falling back to the enemy group.
bool BattleContext2::LivesBesides(const BattleController* in_dead_enemy) const {
    const auto enemies =
        i_target_enemy_list
            ? i_target_enemy_list->target_list
            : ObjectManager::instance()->object_generator->GetCreateObjectController<EnemyController>(
                  data->battle_enemy_group_id);
    return std::ranges::any_of(enemies, [&](const auto& enemy) {
        return enemy && enemy.Get() != in_dead_enemy && BattleUtility::IsAlive(*enemy);
    });
}

bool BattleContext2::IsLastHitStop(EnemyType is_enemy_type) {
    return is_enemy_type == EnemyType::Boss || IsLastEnemy();
}

void BattleContext2::PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_acion) {
    if (!last_hit_comp) return in_end_acion(false);
    // Must be worked out before the next line moves `in_last_hit` away.
    const bool isLast = IsLastEnemy(*in_last_hit.dead_battle_controller);
    last_hit_comp->PlayLastHit(std::move(in_last_hit), isLast, std::move(in_end_acion));
}

Task<bool> BattleContext2::Pause(Callback<> in_close_action) {
    if (!i_pause_data || !i_pause_data->pause_action || i_pause_data->is_pause) co_return false;
    // Set before the menu opens, so a second Pause during `pause_action` returns false and can't
    // replace the stored close action.
    i_pause_data->is_pause = true;
    i_pause_data->pause_close_action = std::move(in_close_action);
    i_pause_data->pause_action();
    co_return true;
}

void BattleContext2::DebugBattleEnd(bool is_clear) {
    for (const auto& component : context_comp_controller->Find<IDebugBattleEndComponent>())
        component->ForceBattleEnd(is_clear);
}

void BattleContext2::PlayerDead() {
    BattleParameter* player = PlayerUI::instance()->battle_parameter();
    // A battle that can't be lost, such as training, has no IBattleEndEvent. Don't kill the player's
    // character there.
    if (i_battle_end_event && player) player->SetCurrentHp(0);
}

// Starting the battle

Own<BattleContext2> BattleContextComponent2::CreateBattleContext() {
    const auto holder = object().Get<IBattleContextDataComponent>();
    return holder ? CreateBattleContext(holder->GetBattleContextData()) : nullptr;
}

Own<BattleContext2> BattleContextComponent2::CreateBattleContext(Ref<BattleContextDataBase> in_context_data) {
    return Make<BattleContext2>(std::move(in_context_data), BattleContextController::ComponentsOf(object()));
}

bool BattleContextComponent2::StartBattle(Own<BattleContext2> in_context) {
    return BattleManager::instance()->StartBattle(std::move(in_context));
}

}
