/*
 * Gives an enemy several HP gauges in succession, each able to bring its own status, skills and
 * ability, and shows the boss's buffs as an aura. The data for the later gauges are loaded in
 * advance into a queue. DisappearedHp starts a change, HPGaugeChangeAction enters its state, and
 * HPGaugeChangeEnd returns the boss to the fight. In between, DequeueNextEnemyData must come
 * before ChangeStatus and ChangeSkillList, and ChangeStatus before ChangeSkillList, because the
 * latter uses up next_enemy_data. The aura is independent of this: CashBuffDirectionLevel sums the
 * buff levels and Action updates the effect.
 */
#include "game/battle/control/BossController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/PassiveSkill.h"
#include "game/battle/ui/MultipleGauge.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/platform/BattlePower.h"

namespace solvane {

using Order = EnemyController::OrderType;

// While the boss switches to its next HP gauge, HpChange replaces each of these orders.
static constexpr EnemyController::OverrideOrderData hp_change_override_order_data[] = {
    {Order::Move, Order::HpChange},
    {Order::TargetMove, Order::HpChange},
    {Order::Direction, Order::HpChange},
    {Order::Attack, Order::HpChange},
    {Order::Anger, Order::HpChange}};

template <class Enemy> BossOf<Enemy>::BossOf() = default;
template <class Enemy> BossOf<Enemy>::~BossOf() = default;

template <class Enemy> void BossOf<Enemy>::StateMachineTransitionInitialize() {
    Enemy::StateMachineTransitionInitialize();
    using Machine = BattlePawnActionStateMachine;
    const auto change = Machine::Class<EnemyHPGaugeChangeActionState>(),
               idle = Machine::Class<PawnIdleActionState>();
    // The change can begin only from standing, walking or running. During an attack or a hit
    // reaction the event finds no transition.
    for (const auto& from :
         {idle, Machine::Class<PawnWalkActionState>(), Machine::Class<PawnRunActionState>()})
        state_machine->AddTransition(from, change, int(ActionStateEventId::HPGaugeChange));
    state_machine->AddTransition(change, idle, int(ActionStateEventId::Idle));
}

template <class Enemy> Task<> BossOf<Enemy>::CreateHpBar() {
    co_await MakeHpBar("Main/Battle/EnemyBossHP", 0.15f);
    // The boss may have been removed while its HP bar loaded.
    if (!GetBattleParameter()) co_return;
    GetBattleParameter()->current_hp_gauge = max_hp_gauge;
    multiple_gauge = hp_bar.template As<MultipleGauge>();
    if (multiple_gauge) multiple_gauge->SetGaugeCount(max_hp_gauge);
    // The callback clears itself after use, so it hides the gauge once. It tests the gauge again,
    // because it runs later.
    dead_hp_memory_hide = {this, [this] {
                               if (multiple_gauge) multiple_gauge->HideGauge();
                               dead_hp_memory_hide = nullptr;
                           }};
    co_await CreateStatusEffectIconList();
}

// Changing to the next HP gauge, with another status and other skills

template <class Enemy>
Task<> BossOf<Enemy>::CreateNextEnemyData(MasterRows<EnemyStatusMasterData> in_status_list) {
    // The order of the rows is the order of the gauges. An entry enters the queue only after its
    // skills and ability have loaded, so the queue never holds a half-filled one.
    for (auto row : in_status_list) {
        auto data = std::make_shared<NextEnemyData>();
        data->status = SystemUtility::GetEnemyStatus(*row, 1);
        co_await CreateSkill(data, row->enemy_skill_set_id);
        co_await CreateAbility(data, row->enemy_skill_set_id);
        next_enemy_data_que.push_back(std::move(data));
    }
}

template <class Enemy>
Task<> BossOf<Enemy>::CreateSkill(std::shared_ptr<NextEnemyData> data, int skill_set_id) {
    std::vector<Ref<skill::ActiveSkill>> made;
    int normal_attacks = 0;
    for (auto row : MasterDataAccessor::instance()->GetEnemyActiveSkillSetMaster(skill_set_id)) {
        GameSkillParameter parameter(row->skillId);
        if (!parameter.skill_master_data) continue;
        // Normal attacks are numbered in the order of the rows, and other skills don't use up a
        // number: normal, guard, normal gives the indices 0 and 1 to the two normal attacks. Rows
        // without master data are skipped before the count.
        if (parameter.skill_master_data->skill_type == int(SkillType::Normal))
            parameter.index = normal_attacks++;
        const auto skills = co_await state_machine->CreateActiveSkillList(std::move(parameter));
        for (auto& skill : *skills) {
            // The reference must be taken before the next line moves the skill away.
            made.push_back(skill);
            data->skill_list.push_back(std::move(skill));
        }
    }
    co_await BattlePawnActionStateMachine::LoadSkillAssets(std::move(made));
}

template <class Enemy>
Task<> BossOf<Enemy>::CreateAbility(std::shared_ptr<NextEnemyData> data, int skill_set_id) {
    for (auto row : MasterDataAccessor::instance()->GetEnemyPassiveSkillSetMaster(skill_set_id))
        data->ability_skills.emplace_back(row->skillId, 1);
    // Without passive skills the ability stays empty, which ChangeSkillList takes as a sign to
    // keep the present one.
    if (!data->ability_skills.empty())
        data->ability = co_await state_machine->CreateAbility(data->ability_skills);
}

// While next_enemy_data is set, a change is already under way, and a second call must not start
// another.
template <class Enemy> void BossOf<Enemy>::DisappearedHp() {
    if (next_enemy_data) return;
    battle_component->override_max_damage = 0;
    // Ignore hits while the boss changes to its next HP gauge. Hits would interrupt the change.
    battle_component->system_invincible_flag = true;
    for (const EnemyController::OverrideOrderData& data : hp_change_override_order_data)
        AddOverrideOrder(data);
    SetOrder(Order::HpChange);
}

// If the present state doesn't accept the event, nothing else happens and the order stays, so the
// call can be repeated later. After a success the order becomes NoAction, which the override list
// doesn't turn back into HpChange.
template <class Enemy> void BossOf<Enemy>::HPGaugeChangeAction() {
    if (!SendEvent(ActionStateEventId::HPGaugeChange)) return;
    PushActionButton(EnemyAttackActionType::HPGaugeChange);
    SetOrder(Order::NoAction);
}

// With an empty queue next_enemy_data stays as it is, and if it is null, ChangeStatus and
// ChangeSkillList do nothing.
template <class Enemy> void BossOf<Enemy>::DequeueNextEnemyData() {
    if (next_enemy_data_que.empty()) return;
    next_enemy_data = std::move(next_enemy_data_que.front());
    next_enemy_data_que.pop_front();
}

template <class Enemy> void BossOf<Enemy>::ChangeStatus() {
    if (next_enemy_data) GetBattleParameter()->UpdateStatus(next_enemy_data->status);
}

template <class Enemy> void BossOf<Enemy>::FallGauge(int in_max_hp) {
    if (multiple_gauge) multiple_gauge->FallGauge(float(in_max_hp));
}

// Undoes what DisappearedHp set. The overrides must go before the last line, or TargetMove would
// become HpChange again.
template <class Enemy> void BossOf<Enemy>::HPGaugeChangeEnd() {
    battle_component->override_max_damage = -1;
    for (const EnemyController::OverrideOrderData& data : hp_change_override_order_data)
        RemoveOverrideOrder(data);
    EndOrder();
    // If the loss of the gauge enrages the boss, it stays invincible for now, and AngerAction
    // later decides about the flag. Without authority the anger check isn't made at all.
    if (this->HasAuthority() && battle_component->AngerCheck(Battle::AngerCheck::CheckType::HPGaugeLost))
        AddAngerOverrideOrder();
    else
        battle_component->system_invincible_flag = false;
    SetOrder(Order::TargetMove);
}

template <class Enemy> void BossOf<Enemy>::ChangeSkillList() {
    // Emptying next_enemy_data allows DisappearedHp to start the change to the following gauge. It
    // also makes a second call harmless.
    const auto next = std::exchange(next_enemy_data, nullptr);
    if (!next) return;
    BattleParameter& parameter = *GetBattleParameter();
    if (!next->skill_list.empty()) {
        // The parameters are collected before SetActiveSkill receives the list, since the list is
        // moved away there. If the gauge brings no skills, the old ones stay.
        parameter.skills->clear();
        for (auto& skill : next->skill_list)
            parameter.skills->push_back(skill->skill_parameter());
        // The boss keeps its taunt when its next HP gauge brings new skills.
        if (auto* taunt = state_machine->goad_skill()) parameter.skills->push_back(taunt->skill_parameter());
        // SetActiveSkill deletes the ability. Keep the current ability, in case the boss gets no new one for
        // its next HP gauge.
        Own<skill::PassiveSkill> ability = std::move(state_machine->ability);
        state_machine->SetActiveSkill(std::move(next->skill_list));
        state_machine->ability = std::move(ability);
        if (auto* special = state_machine->special_attack_skill()) special->skip_not_play_cut = true;
        // Fill the guard gauge, because the new guard skill can't be used while the gauge is empty.
        parameter.current_guard_gauge = parameter.GetMaxGuardGaugeBuffContainValue();
    }
    // Without a new ability the list of ability skills stays too, so that the list and the active
    // ability agree.
    if (!next->ability) return;
    *parameter.ability_skills = next->ability_skills;
    state_machine->SetAbility(std::move(next->ability));
}

template <class Enemy> void BossOf<Enemy>::AngerAction() {
    // If the rage begins while the HP gauge is empty, the boss must stay invincible until its next gauge
    // begins.
    if (this->StartAnger()) battle_component->system_invincible_flag = GetBattleParameter()->current_hp() < 1;
}

// The aura that shows a boss's buffs

template <class Enemy> void BossOf<Enemy>::Action(float in_delta_time) {
    Enemy::Action(in_delta_time);
    BuffEffectDirection();
}

// Counts afresh each time and leaves out effects that are marked for removal. The aura itself
// changes only at the next Action.
template <class Enemy> void BossOf<Enemy>::CashBuffDirectionLevel() {
    cash_buff_direction_level = 0;
    for (const auto& effect : GetBattleParameter()->status_effects)
        if (!effect->remove_flag)
            cash_buff_direction_level +=
                effect->GetBuffBuffDirectionLevel(EnemyController::EnemyType::MidBoss);
}

// Acts only when the level has changed, so the search doesn't run in every frame.
template <class Enemy> void BossOf<Enemy>::BuffEffectDirection() {
    if (!battle_component || cash_buff_direction_level == current_level) return;
    current_level = cash_buff_direction_level;
    std::string effect;
    int nearest = std::numeric_limits<int>::max();
    if (current_level != 0) {
        for (const auto& [level, name] : MasterDataAccessor::instance()->GetBossBuffEffectDirectionDic()) {
            // Chooses the entry whose level is nearest. With entries for 1, 5 and 10, level 4
            // takes the one for 5. At equal distance the entry met first stays. Level 0 skips the
            // search and selects no aura.
            if (std::abs(level - current_level) >= nearest) continue;
            nearest = std::abs(level - current_level);
            effect = name;
        }
    }
    // Two levels can share one aura, which then goes on without a restart.
    if (effect == current_effect) return;
    battle_component->ParticleHide(current_effect);
    current_effect = effect;
    if (SceneObject* body = GetBoneTransform(HumanBone::Spine))
        battle_component->PlayParticle(effect, *body, -1);
}

// The member functions are defined only in this source file, so the boss has to be instantiated
// here for each enemy class that uses it.
template class BossOf<EnemyController>;
template class BossOf<MultiplayEnemyController>;

}
