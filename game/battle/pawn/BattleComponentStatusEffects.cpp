#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/pawn/StatusEffectAddLimit.h"
#include "game/data/master/SkillRows.h"
#include "game/platform/BattlePower.h"

namespace solvane {

using Effect = std::shared_ptr<StatusEffect>;

static bool ShowsIcon(const StatusEffect& effect) {
    return effect.IsDirectType(StatusEffect::DirectType::Icon);
}

bool BattleComponent::AddStatusEffect(float in_probability, Effect in_status_effect_data, bool in_send) {
    using Result = StatusEffectAddLimit::AddCheckResult;
    if (!battle_parameter || battle_parameter->IsDead()) return false;
    if (float(Random::Below(100)) > in_probability) return false;
    const Result result = battle_parameter->status_effect_add_limit().AddCheck(*in_status_effect_data);
    if (result == Result::Not) return false;
    if (in_status_effect_data->status_effect_type == StatusEffectType::Swoon) {
        // Only who has been frightened enough swoons.
        if (battle_parameter->GetResistRearBuffContainValue() >= float(battle_parameter->fear_value))
            return false;
        battle_parameter->fear_value = 0;
    }
    in_status_effect_data->owner = this;
    if (result == Result::Add) {
        Add(in_status_effect_data, in_send);
    } else {
        for (const Effect& effect : battle_parameter->status_effects)
            if (!effect->remove_flag && effect->IsSkillGuidIdentical(in_status_effect_data->skill_guid))
                effect->time = in_status_effect_data->time;
    }
    controller->AddStatusEffect(in_status_effect_data->status_effect_type,
                                in_status_effect_data->master_data->effectValue,
                                in_status_effect_data->direct_type);
    return true;
}

void BattleComponent::Add(const Effect& effect, bool send) {
    constexpr int perBattle = 3;
    if (effect->master_data->numType == perBattle)
        battle_parameter->status_effect_add_limit().AddBattleLimitCount(effect->skill_guid);
    battle_parameter->status_effects.push_back(effect);
    battle_parameter->CashParameterCalculation(effect->status_effect_type);
    controller->CashBuffDirectionLevel();
    if (SystemUtility::IsAddStatusEffectTypeHPGain(effect->status_effect_type)) {
        const float gain = effect->fixed_effect ? effect->param : effect->param * float(battle_parameter->GetHp());
        battle_parameter->SetCurrentHp(std::clamp(battle_parameter->current_hp() + int(std::round(gain)), 1,
                                                  battle_parameter->GetMaxHpBuffContainValue()));
    }
    if (send && ShowsIcon(*effect)) controller->SendStatusEffect(*effect);
}

void BattleComponent::DeleteStatusEffect(const Effect& in_status_effect_data, bool in_send) {
    if (!battle_parameter || !in_status_effect_data) return;
    const Effect effect = in_status_effect_data;
    if (std::erase(battle_parameter->status_effects, effect) == 0) return;
    battle_parameter->CashParameterCalculation(effect->status_effect_type);
    if (!battle_parameter->IsDead() && SystemUtility::IsAddStatusEffectTypeHPGain(effect->status_effect_type))
        battle_parameter->SetCurrentHp(
            std::clamp(battle_parameter->current_hp(), 1, battle_parameter->GetMaxHpBuffContainValue()));
    if (in_send && ShowsIcon(*effect)) controller->SendDeleteStatusEffect(effect->skill_guid, effect->base_type);
    controller->CashBuffDirectionLevel();
    controller->DeleteStatusEffect(effect->status_effect_type, effect->master_data->effectValue,
                                   ShowsIcon(*effect));
}

void BattleComponent::DeleteStatusEffect(const std::string& in_guid, bool) {
    const auto& effects = battle_parameter->status_effects;
    auto found = std::ranges::find_if(
        effects, [&](auto& effect) { return !effect->remove_flag && effect->IsSkillGuidIdentical(in_guid); });
    if (found != effects.end()) (*found)->remove_flag = true;
}

void BattleComponent::DeleteStatusEffect(int in_base_type, bool) {
    for (const Effect& effect : battle_parameter->status_effects)
        if (effect->base_type == in_base_type) effect->remove_flag = true;
}

void BattleComponent::DeleteSwoonStatusEffect() {
    for (const Effect& effect : battle_parameter->status_effects)
        if (effect->status_effect_type == StatusEffectType::Swoon) effect->remove_flag = true;
}

// The newest first; they may end each other, and their owner.
void BattleComponent::StatusEffectUpdate(float in_delta_time) {
    const std::vector<Effect> effects = battle_parameter->status_effects;
    for (const Effect& effect : std::views::reverse(effects)) {
        if (!battle_parameter) return;
        if (effect->time_limit) effect->time = std::max(0.0f, effect->time - in_delta_time);
        if (effect->remove_flag)
            DeleteStatusEffect(effect);
        else
            effect->Update(in_delta_time);
    }
}

}
