/*
 * Turns a character's passive abilities into status effects and gives out copies of them when
 * their conditions hold. Init() builds the base effects, Check() queues those with a met condition
 * and a possible target, and Assignment() gives copies of the queued ones and empties the queue.
 * Allies' events and the owner's death bypass this queue and give their effects directly. Given
 * effects that must not outlive the owner or this skill are remembered, and ended later by setting
 * their `remove_flag`.
 */
#include "game/battle/skill/PassiveSkill.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"

namespace solvane::skill {

void PassiveSkill::Init(PawnObject& in_owner, std::vector<GameAbilityParmeter> in_skill_parameter_list) {
    skill_parameter_list = std::move(in_skill_parameter_list);
    // Read the member here, because the parameter has been moved from. The id is that of the first
    // ability, or 0 without abilities.
    SetOwner(in_owner, skill_parameter_list.empty() ? 0 : skill_parameter_list.front().skill_id);
    RefreshBaseStatusEffectDic();
    add_owner_dead_status_effect = true;
}

void PassiveSkill::RefreshBaseStatusEffectDic() {
    base_status_effect_dic = CreateEffects([](const SkillEffectMasterData&) { return true; });
}

std::vector<PassiveSkill::Effect>
PassiveSkill::CreateEffects(FunctionRef<bool(const SkillEffectMasterData&)> isWanted) const {
    std::vector<Effect> effects;
    // A row for which no effect can be created is left out, so the result can be shorter than the
    // number of wanted rows.
    for (const GameAbilityParmeter& ability : skill_parameter_list)
        for (auto row : ability.skill_effect_master_data)
            if (isWanted(*row))
                if (auto effect = SkillUtility::CreateStatusEffect(&controller(), row, ability.level,
                                                                   StatusEffect::Ability))
                    effects.push_back(std::move(effect));
    return effects;
}

void PassiveSkill::OnDestroyed() {
    for (const Effect& effect : removal_status_effect_list)
        effect->remove_flag = true;
}

// Checking conditions and giving effects

void PassiveSkill::Check() {
    // Start afresh, so that two checks without an Assignment() between them don't queue an effect
    // twice.
    add_status_effect_list.clear();
    for (const Effect& effect : base_status_effect_dic)
        if (IsConditionMet(*effect) && HasTarget(*effect)) add_status_effect_list.push_back(effect);
}

bool PassiveSkill::IsConditionMet(const StatusEffect& effect) const {
    using enum SkillEffectCondition;
    const auto condition = SkillEffectCondition(effect.master_data->condition);
    const int value = effect.master_data->condition_value;
    // The HP conditions compare this share with an HP ratio, while the group conditions take the
    // raw `value`. The cast keeps the fraction: with a PERCENTAGE of 100, a value of 30 would give
    // 0.3.
    const float ratio = float(value) / StatusEffect::PERCENTAGE;
    const Ref<BattleComponent>& component = owner_state_machine->battle_compoment;
    // Outside a battle, effects of the type Battle are held back; the others are checked at any
    // time.
    if (!is_battle && effect.master_data->occurType == int(SkillEffectOccurType::Battle)) return false;
    switch (condition) {
    // These conditions are events. SkillEffectConditionNotice() applies the effects with these conditions
    // when the event happens, so Check() must skip them.
    case AllyEnemyDead:
    case AllyAdvantageAttack:
        return false;
    case OwnerHPThresholdOrLess:
        return component->GetBattleParameter()->GetHpRatioBuffContainValue() <= ratio;
    case OwnerHPThresholdOrMore:
        return component->GetBattleParameter()->GetHpRatioBuffContainValue() >= ratio;
    case AttackHitEnemyHPThresholdOrMore:
        return controller().IsHitEnemyHPRatioOrMore(ratio);
    case AttackHitEnemyHPThresholdOrLess:
        return controller().IsHitEnemyHPRatioOrLess(ratio);
    case BattleEnemyThresholdOrMore:
    case BattleEnemyThresholdOrLess:
        return SkillUtility::IsGroupSkillEffectCondition(
            condition, component,
            Battle::BattleUtility::GetEnemyObjectGroupType(owner_state_machine->owner_object_group), value);
    case AllyHPThresholdOrLess:
    case AllyStyleType:
    case AllyNotStyleType:
        return SkillUtility::IsGroupSkillEffectCondition(condition, component,
                                                         owner_state_machine->ally_group_list, value);
    default:
        return controller().GetOccurConditionDataForAbility(condition) >= 1;
    }
}

// Whether any character can receive the effect now. Always false for some values of SkillTarget, such as
// Enemy: effects with these targets are applied only by OwnerDead() and SkillEffectConditionNotice().
bool PassiveSkill::HasTarget(const StatusEffect& effect) const {
    constexpr float half = 0.5f;
    const auto anyAlly = [this](auto holds) {
        return std::ranges::any_of(
            owner_state_machine->ally_group_list, [&](const Ref<BattleController>& ally) {
                // Empty entries and allies without parameters are skipped, so a list with nobody
                // else in it has no target.
                const BattleParameter* parameter = ally ? ally->GetBattleParameter() : nullptr;
                return parameter && holds(parameter->GetHpRatioBuffContainValue());
            });
    };
    switch (SkillTarget(effect.master_data->target)) {
    case SkillTarget::Owner:
    case SkillTarget::AllyGroup:
    case SkillTarget::AllBoss:
        return true;
    case SkillTarget::AllyHPHalfUnder:
        return anyAlly([](float ratio) { return ratio <= half; });
    case SkillTarget::AllyHPHalfUp:
        return anyAlly([](float ratio) { return ratio >= half; });
    default:
        return false;
    }
}

void PassiveSkill::Assignment() {
    if (add_status_effect_list.empty()) return;
    // The exchange empties the queue, so a second Assignment() before the next Check() gives
    // nothing.
    Remember(Give(std::exchange(add_status_effect_list, {}), controller().hit_controller));
}

std::vector<PassiveSkill::Effect> PassiveSkill::Give(const std::vector<Effect>& effects,
                                                     const Ref<BattleController>& target) {
    std::vector<Effect> given;
    for (const Effect& effect : effects) {
        // Copy first, because the id is changed below. Changing the base effect would lengthen its
        // id each time: with the id "a" and a `unique_id` of "_2", the second call would give
        // "a_2_2" instead of "a_2".
        Effect copy = SkillUtility::CreateStatusEffect(*effect);
        // Effects without an id keep none. Otherwise all of them would share the bare `unique_id`.
        if (!copy->skill_guid.empty()) copy->skill_guid += unique_id;
        given.push_back(std::move(copy));
    }
    return SkillUtility::AddStatusEffect(&controller(), given, target, -1);
}

void PassiveSkill::Remember(const std::vector<Effect>& given) {
    std::ranges::copy_if(given, std::back_inserter(removal_status_effect_list), [](const Effect& effect) {
        // Effects of other types, such as Battle, aren't remembered, so neither OwnerDead() nor
        // OnDestroyed() ends them.
        const auto type = SkillEffectOccurType(effect->master_data->occurType);
        return type == SkillEffectOccurType::Matching || type == SkillEffectOccurType::Occurring;
    });
}

// Applying effects after an ally's action or the owner's death

void PassiveSkill::SkillEffectConditionNotice(const Ref<BattleController>& in_notice_controller,
                                              SkillEffectCondition in_condition) {
    // Create new effects each time, because their strength depends on the owner's current values.
    const auto effects = CreateEffects(
        [in_condition](const SkillEffectMasterData& row) { return row.condition == int(in_condition); });
    // Don't use `Give`, because it adds `unique_id` to the effects' ids. If several allies react to the same
    // event, their effects must have the same id, so that the effect counts only once.
    Remember(SkillUtility::AddStatusEffect(&controller(), effects, in_notice_controller->hit_controller, -1));
}

void PassiveSkill::OwnerDead() {
    // This part runs on every call, so effects remembered since an earlier call end too.
    for (const Effect& effect : std::exchange(removal_status_effect_list, {}))
        effect->remove_flag = true;
    // Clearing the flag here makes later calls stop at this line, until Init() sets it again.
    if (!std::exchange(add_owner_dead_status_effect, false)) return;
    std::vector<Effect> effects;
    std::ranges::copy_if(base_status_effect_dic, std::back_inserter(effects), [](const Effect& effect) {
        return effect->master_data->timing == int(SkillEffectTiming::OwnerDead);
    });
    // The result isn't passed to Remember(), so this skill doesn't end the death effects. They
    // were chosen by their timing alone, without IsConditionMet() or HasTarget().
    if (!effects.empty()) Give(effects, nullptr);
}

}
