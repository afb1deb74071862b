#include "game/battle/skill/SkillUtility.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/data/master/CharacterRows.h"

namespace solvane::skill {

using SkillUtility::Group;

std::shared_ptr<StatusEffect> SkillUtility::CreateStatusEffect(const StatusEffect& in_status_effect) {
    return in_status_effect.Copy();
}

static int StyleTypeOf(const BattleParameter& parameter) {
    return parameter.style_master_data ? parameter.style_master_data->style_type : 0;
}

// Of those who have one.
static std::vector<std::shared_ptr<BattleParameter>> ParametersOf(const Group& group,
                                                                  const Ref<BattleComponent>& but = nullptr) {
    std::vector<std::shared_ptr<BattleParameter>> parameters;
    for (const auto& controller : group) {
        const Ref<BattleComponent> fighter = controller ? controller->battle_component : nullptr;
        if (fighter && fighter != but && fighter->GetBattleParameter())
            parameters.push_back(fighter->GetBattleParameter());
    }
    return parameters;
}

bool SkillUtility::IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                               const Ref<BattleComponent>& in_owner, const Group& in_group,
                                               int in_condition_value) {
    // The only bound that counts in millionths.
    constexpr float whole = 1000000;
    const auto others = ParametersOf(in_group, in_owner);
    const auto living = [&] {
        return std::ranges::count_if(ParametersOf(in_group), [](const auto& one) { return !one->IsDead(); });
    };
    const auto hasOwnersStyle = [&](const auto& one) {
        return StyleTypeOf(*one) == StyleTypeOf(*in_owner->GetBattleParameter());
    };
    switch (in_check_condition) {
    case SkillEffectCondition::BattleEnemyThresholdOrMore:
        return living() >= in_condition_value;
    case SkillEffectCondition::BattleEnemyThresholdOrLess:
        return living() <= in_condition_value;
    case SkillEffectCondition::AllyHPThresholdOrLess:
        return std::ranges::any_of(
            others, [&](const auto& one) { return one->GetHpRatio() <= float(in_condition_value) / whole; });
    case SkillEffectCondition::AllyStyleType:
        return std::ranges::any_of(others, hasOwnersStyle);
    case SkillEffectCondition::AllyNotStyleType:
        return !in_group.empty() && std::ranges::none_of(others, hasOwnersStyle);
    default:
        return false;
    }
}

bool SkillUtility::IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                               const Ref<BattleComponent>& in_owner,
                                               ObjectGroup in_object_group, int in_condition_value) {
    auto battle = BattleManager::instance();
    return IsGroupSkillEffectCondition(in_check_condition, in_owner,
                                       battle ? battle->GetGroupControllerList(in_object_group) : Group(),
                                       in_condition_value);
}

}
