#include "engine/core/Random.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/data/master/SkillRows.h"
#include "game/platform/BattlePower.h"

namespace solvane {

using EffectPointer = std::shared_ptr<StatusEffect>;

// Sets the HP after a status effect has changed the maximum: at least to 1, and at most to the new maximum.
static void SetHpInBounds(BattleParameter& parameter, int64_t hp) {
    parameter.SetCurrentHp(
        int(std::clamp<int64_t>(hp, 1, std::max(1, parameter.GetMaxHpBuffContainValue()))));
}

bool BattleComponent::AddStatusEffect(float in_probability, EffectPointer in_status_effect_data,
                                      bool in_send) {
    using Result = StatusEffectAddLimit::AddCheckResult;
    const EffectPointer& effect = in_status_effect_data;
    if (!battle_parameter || battle_parameter->IsDead() || float(Random::Below(100)) > in_probability)
        return false;
    const Result result = battle_parameter->status_effect_add_limit().AddCheck(*effect);
    if (result == Result::Not || !PassesSwoonCheck(*effect)) return false;
    effect->owner = this;
    int shown = effect->direct_type;
    if (result == Result::Add) {
        AppendStatusEffect(effect, in_send);
    } else {
        RenewStatusEffect(*battle_parameter->status_effect_add_limit().FindSame(*effect), *effect, in_send);
        // Don't add a second icon for this effect: icons are counted, and only one will be removed later.
        shown &= ~StatusEffect::DirectType::Icon;
    }
    controller->AddStatusEffect(effect->status_effect_type, effect->master_data->effectValue, shown);
    return true;
}

// Returns false if the character resists a swoon, because its fear doesn't exceed its resistance. If the
// character swoons, resets its fear to 0.
bool BattleComponent::PassesSwoonCheck(const StatusEffect& effect) {
    if (effect.status_effect_type != StatusEffectType::Swoon) return true;
    if (battle_parameter->GetResistRearBuffContainValue() >= float(battle_parameter->fear_value))
        return false;
    battle_parameter->fear_value = 0;
    return true;
}

void BattleComponent::AppendStatusEffect(const EffectPointer& effect, bool send) {
    BattleParameter& parameter = *battle_parameter;
    if (effect->master_data->numType == int(skill::SkillEffectAddType::BattleLimit))
        parameter.status_effect_add_limit().AddBattleLimitCount(effect->skill_guid);
    parameter.status_effects.push_back(effect);
    effect->replicated_time = effect->time;
    parameter.CashParameterCalculation(effect->status_effect_type);
    controller->CashBuffDirectionLevel();
    if (SystemUtility::IsAddStatusEffectTypeHPGain(effect->status_effect_type)) {
        const float gain = effect->fixed_effect ? effect->param : effect->param * float(parameter.GetHp());
        SetHpInBounds(parameter, parameter.current_hp() + std::llround(gain));
    }
    if (send && effect->IsReplicated()) controller->SendStatusEffect(*effect);
}

// Restarts the time of an effect. Some effects are renewed all the time, so the new time is sent to the other
// clients only if it is noticeably longer than the time that was sent last.
void BattleComponent::RenewStatusEffect(StatusEffect& held, const StatusEffect& renewed, bool send) {
    constexpr float noticeable = 1;
    held.time = renewed.time;
    if (send && held.time <= held.replicated_time + noticeable) return;
    held.replicated_time = held.time;
    if (send && held.IsReplicated()) controller->SendStatusEffect(held);
}

void BattleComponent::DeleteStatusEffect(EffectPointer in_status_effect_data, bool in_send) {
    const EffectPointer& effect = in_status_effect_data;
    if (!battle_parameter || !effect || std::erase(battle_parameter->status_effects, effect) == 0) return;
    battle_parameter->CashParameterCalculation(effect->status_effect_type);
    if (!battle_parameter->IsDead() && SystemUtility::IsAddStatusEffectTypeHPGain(effect->status_effect_type))
        SetHpInBounds(*battle_parameter, battle_parameter->current_hp());
    const bool hasIcon = effect->IsDirectType(StatusEffect::DirectType::Icon);
    if (in_send && effect->IsReplicated())
        controller->SendDeleteStatusEffect(effect->skill_guid, effect->base_type);
    controller->CashBuffDirectionLevel();
    controller->DeleteStatusEffect(effect->status_effect_type, effect->master_data->effectValue, hasIcon);
}

void BattleComponent::DeleteStatusEffect(const std::string& in_guid, bool) {
    for (const EffectPointer& effect : battle_parameter->status_effects) {
        // Skip an effect that is already being removed: a newer effect with the same guid may follow.
        if (effect->remove_flag || !effect->IsSkillGuidIdentical(in_guid)) continue;
        effect->remove_flag = true;
        return;
    }
}

void BattleComponent::DeleteStatusEffect(int in_type, bool) {
    for (const EffectPointer& effect : battle_parameter->status_effects)
        if (effect->base_type == in_type) effect->remove_flag = true;
}

void BattleComponent::DeleteSwoonStatusEffect() {
    for (const EffectPointer& effect : battle_parameter->status_effects)
        if (effect->status_effect_type == StatusEffectType::Swoon) effect->remove_flag = true;
}

// Updates the newest effect first. Loops over a copy of the list, because an update may remove other effects,
// or even the character.
void BattleComponent::StatusEffectUpdate(float in_delta_time) {
    const auto& held = battle_parameter->status_effects;
    const std::vector<EffectPointer> effects(held.rbegin(), held.rend());
    for (const EffectPointer& effect : effects) {
        if (!battle_parameter) return;
        if (effect->time_limit) effect->time = std::max(0.0f, effect->time - in_delta_time);
        effect->replicated_time -= in_delta_time;
        if (effect->remove_flag)
            DeleteStatusEffect(effect, !effect->HasRunOut());
        else
            effect->Update(in_delta_time);
    }
}

}
