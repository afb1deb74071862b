/*
 * Decides whether a character may receive another status effect from a source it already has
 * effects from. AddCheck picks the rule from the effect's master row: it either looks at the
 * effects held now or at the count kept for the battle. It changes nothing itself, so the caller
 * must act on the result and call AddBattleLimitCount for effects under a battle limit.
 */
#include "game/battle/pawn/StatusEffectAddLimit.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/data/master/SkillRows.h"

namespace solvane {

// Returns a predicate that matches effects with the same `skill_guid` as `wanted`. Effects that are being
// removed never match, and neither do effects without a `skill_guid`.
static auto IsSameAs(const StatusEffect& wanted) {
    // The predicate keeps a reference to `wanted`, so it must not outlive that effect.
    return [&wanted](const std::shared_ptr<StatusEffect>& held) {
        return !held->remove_flag && held->IsSkillGuidIdentical(wanted.skill_guid);
    };
}

std::shared_ptr<StatusEffect> StatusEffectAddLimit::FindSame(const StatusEffect& in_effect) const {
    auto same = std::ranges::find_if(owner.status_effects, IsSameAs(in_effect));
    return same == owner.status_effects.end() ? nullptr : *same;
}

StatusEffectAddLimit::AddCheckResult
StatusEffectAddLimit::AddCheck(const StatusEffect& in_add_effect_data) const {
    const int most = in_add_effect_data.master_data->numTypeValue;
    const auto upTo = [most](ptrdiff_t count) {
        // With a limit of 3, counts of 0 to 2 allow another effect, and 3 refuses it.
        return count < most ? AddCheckResult::Add : AddCheckResult::Not;
    };
    switch (skill::SkillEffectAddType(in_add_effect_data.master_data->numType)) {
    case skill::SkillEffectAddType::None:
    case skill::SkillEffectAddType::OneOff:
    case skill::SkillEffectAddType::NoLimit: {
        const auto same = FindSame(in_add_effect_data);
        if (!same) return AddCheckResult::Add;
        // An effect without a time limit has no time to restart, so a second one is refused.
        return same->time_limit ? AddCheckResult::TimeReset : AddCheckResult::Not;
    }
    case skill::SkillEffectAddType::AdditionLimit:
        return upTo(std::ranges::count_if(owner.status_effects, IsSameAs(in_add_effect_data)));
    case skill::SkillEffectAddType::BattleLimit: {
        // This count doesn't fall when an effect ends; only ResetBattleLimitCount clears it.
        auto added = battle_limit.find(in_add_effect_data.skill_guid);
        return added == battle_limit.end() ? AddCheckResult::Add : upTo(added->second);
    }
    }
    return AddCheckResult::Add;
}

}
