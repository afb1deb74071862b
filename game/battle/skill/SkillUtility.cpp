/*
 * Turns master rows into status effects and gives them to fighters. The creating functions choose
 * the effect's class from its type, and the list versions first check each row's condition, which
 * also decides how often the effect is made. AddStatusEffect then finds the targets of each effect
 * and gives every one of them its own copy, subject to add limits, network authority and
 * probability. Healing done on the way is added up and reported as hate. The remaining functions
 * calculate hate and test conditions on groups, and the condition checks here feed back into the
 * creation of lists.
 */
#include "game/battle/skill/SkillUtility.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/ActingStatusEffects.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/HateController.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/ReferenceStatusType.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane::skill {

using SkillUtility::Effect;
using SkillUtility::Effects;
using SkillUtility::Group;

// Creating status effects

// The strength of some effects depends on a value of their giver, such as attack. Returns this value, or
// nothing if `reference` is in no master table.
static std::optional<float> ReferredValue(const BattleParameter* giver, int reference) {
    auto row = MasterDataAccessor::instance()->GetReferenceEffectMaster(reference);
    if (!row) return {};
    // A missing giver yields 0 and not nothing, so the effect is still created. Only an unknown
    // reference prevents it.
    return giver ? giver->GetStatusBuffContainValue(ReferenceStatusType(row->referenceStatus)) : 0;
}

Effect SkillUtility::CreateStatusEffect(const BattleController* in_owner, const EffectRow& in_master,
                                        int in_skill_level, StatusEffect::BaseType in_skill_type) {
    // Reduces the controller to the two things the next overload needs: its battle values and its
    // interval for injury damage. Without an owner these are null and 1.
    return CreateStatusEffect(in_owner ? in_owner->GetBattleParameter() : nullptr, in_master, in_skill_level,
                              in_skill_type,
                              in_owner ? in_owner->GetBattleActionData()->Injured_Damage_Interval : 1);
}

// Chooses the class from the row's effect id. Kinds that depend on the giver take its value now,
// at creation, and get 0 if there is no giver. The result is null only for a reference effect
// whose reference is unknown, so callers must check it before use.
Effect SkillUtility::CreateStatusEffect(const BattleParameter* in_owner, const EffectRow& in_master,
                                        int in_skill_level, StatusEffect::BaseType in_skill_type,
                                        float in_injured_interval) {
    using enum StatusEffectType;
    switch (StatusEffectType(in_master->statusEffectId)) {
    case SkillCoolTimeGain:
    case SkillCoolTimeFall:
        return std::make_shared<SkillCoolTimeStatusEffect>(in_master, in_skill_level);
    case HPHealAttackRatio:
        return std::make_shared<HPHeelStatusEffect>(in_master, in_skill_level,
                                                    in_owner ? in_owner->GetAtk() : 0);
    case SpecialSkillGaugeUp:
        return std::make_shared<SpecialSkillGaugeUpStatusEffect>(in_master, in_skill_level);
    case Injured:
        return std::make_shared<InjuredStatusEffect>(
            in_master, in_skill_level, in_owner ? int(in_owner->GetAttackBuffContainValue()) : 0,
            in_injured_interval, in_skill_type);
    case ReferenceGain:
    case ReferenceFall: {
        // For these two kinds the row's `effectValue` isn't a strength but the id of the reference
        // row that names the giver's value.
        const auto value = ReferredValue(in_owner, in_master->effectValue);
        return value ? std::make_shared<ReferenceStatusEffect>(in_master, in_skill_level, *value) : nullptr;
    }
    case TargetMaxHpHeal:
        return std::make_shared<TargetMaxHpHealStatusEffect>(in_master, in_skill_level);
    default:
        return std::make_shared<StatusEffect>(in_master, in_skill_level, in_skill_type);
    }
}

// Makes the effect of an equipment ability. The level, together with the maximum level, picks a
// value between the row's minimum and maximum. A missing row gives null.
Effect SkillUtility::CreateStatusEffect(const MasterRow<ExtraAbilityMasterData>& in_master,
                                        int in_skill_level) {
    if (!in_master) return nullptr;
    const int value = SystemUtility::CalcRatio(in_skill_level, GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL,
                                               in_master->minValue, in_master->maxValue);
    auto kind = MasterDataAccessor::instance()->GetStatusEffectMaster(in_master->effectType);
    // A fixed effect keeps the value as it is, while the others store it as a ratio: 500 stays 500
    // or becomes 0.05. A type without a row of its own counts as not fixed.
    const bool isFixed = kind && kind->fixed_effect != 0;
    return std::make_shared<StatusEffect>(
        StatusEffect::Values{.type = StatusEffectType(in_master->effectType),
                             .param = isFixed ? float(value) : float(value) / StatusEffect::PERCENTAGE,
                             .fixed_effect = isFixed,
                             .id = in_master->extraAbilityId,
                             .cancelable = true});
}

// Finds the master row for an id, with `in_base_type` deciding which table is searched. The
// controller serves as the giver, except for equipment, whose effects don't depend on one. The
// result is null if no table has the id.
Effect SkillUtility::CreateStatusEffect(const BattleController& in_battle_contoroller, int in_id,
                                        int in_level, StatusEffect::BaseType in_base_type) {
    auto master = MasterDataAccessor::instance();
    if (in_base_type == StatusEffect::Equipment)
        return CreateStatusEffect(master->GetExtraAbilityMaster(in_id), in_level);
    // This comparison relies on the order of the enum: base types after Equipment can't be created
    // from an id alone.
    if (in_base_type > StatusEffect::Equipment) return nullptr;
    auto row = in_base_type == StatusEffect::Ability ? master->GetAbilityEffectGroupMasterFromId(in_id)
                                                     : master->GetSkillEffectMasterDatFromId(in_id);
    // Some ability effects have no base type, so look for `in_id` among the ability effects too. No skill
    // effect has the same id.
    if (!row && in_base_type == StatusEffect::None) row = master->GetAbilityEffectGroupMasterFromId(in_id);
    return row ? CreateStatusEffect(&in_battle_contoroller, row, in_level, in_base_type) : nullptr;
}

// Creates an effect from values that the caller has filled in, for tables whose rows aren't effect
// rows. `in_values` supplies the type, timing and base type, while its `param` and `effect_value`
// are overwritten here. As in the overload for master rows, an unknown reference gives null.
Effect SkillUtility::CreateStatusEffect(const BattleParameter* in_owner, std::string in_guid,
                                        StatusEffect::Values in_values, int in_reference_value,
                                        int in_effect_value) {
    using enum StatusEffectType;
    // `in_effect_value` is in hundredths of a percent. Some types below need percent, the others a ratio.
    const float percents = float(in_effect_value) / 100;
    // The ratio is the default, and the cases that need percent replace it before they construct
    // the effect. An `in_effect_value` of 2500 gives a `param` of 0.25 here, or 25 in those cases.
    in_values.param = float(in_effect_value) / StatusEffect::PERCENTAGE;
    in_values.effect_value = in_reference_value;
    Effect effect;
    switch (in_values.type) {
    case SkillCoolTimeGain:
    case SkillCoolTimeFall:
        effect = std::make_shared<SkillCoolTimeStatusEffect>(in_values);
        break;
    case HPHealAttackRatio:
        in_values.param = percents;
        effect = std::make_shared<HPHeelStatusEffect>(in_values, in_owner ? in_owner->GetAtk() : 0);
        break;
    case SpecialSkillGaugeUp:
        effect = std::make_shared<SpecialSkillGaugeUpStatusEffect>(in_values);
        break;
    case ReferenceGain:
    case ReferenceFall: {
        const auto value = ReferredValue(in_owner, in_reference_value);
        if (!value) return nullptr;
        in_values.param = percents;
        effect = std::make_shared<ReferenceStatusEffect>(in_values, *value);
        break;
    }
    case TargetMaxHpHeal:
        in_values.param = percents;
        effect = std::make_shared<TargetMaxHpHealStatusEffect>(in_values);
        break;
    default:
        effect = std::make_shared<StatusEffect>(in_values);
    }
    // Only effects with a guid go through the add limit check in GiveTo, so this is what makes an
    // effect subject to that limit.
    effect->skill_guid = std::move(in_guid);
    return effect;
}

Effect SkillUtility::CreateStatusEffect(const StatusEffect& in_status_effect) {
    return in_status_effect.Copy();
}

// Needs neither a giver nor a master row, as its values are constant.
Effect SkillUtility::CreateCanRevivalStatusEffect() {
    return std::make_shared<StatusEffect>(StatusEffect::Values{.type = StatusEffectType::CanRevival,
                                                               .param = 1,
                                                               .fixed_effect = true,
                                                               .level = 1,
                                                               .occur_type = SkillEffectOccurType::Matching,
                                                               .timing = SkillEffectTiming::None});
}

// How many times to apply an effect that has this condition; 0 if the condition doesn't hold.
static int CountOf(const BattleController& owner, SkillEffectCondition condition, int value) {
    using enum SkillEffectCondition;
    // The HP conditions compare against this ratio, so a `value` of 3000 means 30 percent. The
    // conditions that count fighters or compare styles use the plain `value` instead.
    const float ratio = float(value) / StatusEffect::PERCENTAGE;
    // The owner must have battle values and a pawn, because both are dereferenced before the
    // condition is looked at.
    const BattleParameter& parameter = *owner.GetBattleParameter();
    const ObjectGroup side = Battle::BattleUtility::GetObjectGroupType(owner.GetOwner()->object().tag);
    const auto holdsFor = [&](ObjectGroup group, int bound) {
        return SkillUtility::IsGroupSkillEffectCondition(condition, owner.battle_component, group, bound);
    };
    // Conditions that are either true or false convert to 1 or 0. The default case returns the
    // number recorded for the condition, which can apply an effect several times.
    switch (condition) {
    case OwnerHPThresholdOrLess:
        return parameter.GetHpRatioBuffContainValue() <= ratio;
    case OwnerHPThresholdOrMore:
        return parameter.GetHpRatioBuffContainValue() >= ratio;
    case BattleEnemyThresholdOrMore:
    case BattleEnemyThresholdOrLess:
        return holdsFor(Battle::BattleUtility::GetEnemyObjectGroupType(side), value);
    // For example, 3000 in the row becomes 300000, which IsGroupSkillEffectCondition divides by
    // 1000000 to get 0.3.
    case AllyHPThresholdOrLess:
        // `value` is in ten-thousandths, but IsGroupSkillEffectCondition needs millionths for this condition.
        return holdsFor(side, value * 100);
    case AllyStyleType:
    case AllyNotStyleType: {
        // Dead allies are removed first, so their style neither fulfils AllyStyleType nor blocks
        // AllyNotStyleType.
        Group living = BattleManager::instance()->GetGroupControllerList(side);
        std::erase_if(living, [](const auto& ally) {
            return !ally || !ally->GetBattleParameter() || ally->GetBattleParameter()->IsDead();
        });
        return SkillUtility::IsGroupSkillEffectCondition(condition, owner.battle_component, living, value);
    }
    case AttackHitEnemyHPThresholdOrMore:
        return owner.IsHitEnemyHPRatioOrMore(ratio);
    case AttackHitEnemyHPThresholdOrLess:
        return owner.IsHitEnemyHPRatioOrLess(ratio);
    default:
        return owner.GetOccurConditionData(condition);
    }
}

// Creates the effects of a skill whose conditions hold at this moment. They aren't given to anyone
// yet: that takes a call to AddStatusEffect.
Effects SkillUtility::CreateStatusEffectList(const BattleController& in_owner,
                                             const MasterRows<SkillEffectMasterData>& in_master_list,
                                             int in_skill_level) {
    Effects effects;
    for (auto row : in_master_list) {
        // Effects that are meant for battle are dropped while the owner isn't fighting, before
        // their condition is evaluated.
        if (row->occurType == int(SkillEffectOccurType::Battle) && !in_owner.IsBattle()) continue;
        const int count = CountOf(in_owner, SkillEffectCondition(row->condition), row->condition_value);
        // Each repetition is an effect object of its own: a count of 3 puts three into the list.
        // Effects that can't be created are left out.
        for (int i = 0; i < count; ++i)
            if (Effect effect = CreateStatusEffect(&in_owner, row, in_skill_level, StatusEffect::Skill))
                effects.push_back(std::move(effect));
    }
    return effects;
}

// Shared by both chain tables, whose rows have the same columns but different types. The giver may
// be null, and its battle values are then null too.
template <class Row> static Effects MakeChainEffects(const BattleController* giver,
                                                     const MasterRows<Row>& rows, const std::string& guid,
                                                     StatusEffect::BaseType base_type) {
    Effects effects;
    for (auto row : rows) {
        // `occurTime` is in tenths of a second and the division drops the remainder, so 155
        // becomes 15. A value of zero or less means that the effect has no time limit.
        const int seconds = row->occurTime / 10;
        // The guid combines the caller's guid, the effect id and the kind of chain, so a buff and
        // a boost with the same effect don't share one. Two rows of one list with the same effect
        // id do.
        Effect effect = SkillUtility::CreateStatusEffect(
            giver ? giver->GetBattleParameter() : nullptr,
            fmt::format("{}_{}_{}", guid, row->statusEffectId,
                        base_type == StatusEffect::ChainBuff ? "ChainBuff" : "ChainBoost"),
            {.type = StatusEffectType(row->statusEffectId),
             .time_limit = row->occurTime > 0,
             .time = seconds,
             .level = 1,
             .occur_type = SkillEffectOccurType::Battle,
             .base_type = base_type},
            row->referenceValue, row->effectValue);
        if (!effect) continue;
        // The effect was built from values, so the display type of the row has to be added to its
        // master data. It is changed on a copy that is then wrapped as a new row. DirectTypeOf
        // reads it from there when the effect is given.
        SkillEffectMasterDataBase shown = *effect->master_data;
        shown.directType = row->directType;
        effect->master_data = SkillUtility::EffectRow(shown);
        effects.push_back(std::move(effect));
    }
    return effects;
}

// Any base type other than ChainBuff is marked as a boost in the guid, so callers have to pass the
// type that fits the table.
Effects SkillUtility::CreateStatusEffectList(const BattleController* in_owner,
                                             const MasterRows<ChainBuffMasterData>& in_master_list,
                                             const std::string& in_guid,
                                             StatusEffect::BaseType in_base_type) {
    return MakeChainEffects(in_owner, in_master_list, in_guid, in_base_type);
}

Effects SkillUtility::CreateStatusEffectList(const BattleController* in_owner,
                                             const MasterRows<ChainBoostBuffMasterData>& in_master_list,
                                             const std::string& in_guid,
                                             StatusEffect::BaseType in_base_type) {
    return MakeChainEffects(in_owner, in_master_list, in_guid, in_base_type);
}

// Giving status effects

// The characters that an effect reaches.
static Group TargetsOf(const StatusEffect& effect, ObjectGroup group, const Ref<BattleController>& owner,
                       const Ref<BattleController>& single) {
    constexpr float half = 0.5f;
    const auto listOf = [](ObjectGroup side) {
        return BattleManager::instance()->GetGroupControllerList(side);
    };
    // Also removes empty entries and allies without battle values, so `holds` can use its argument
    // freely. The lists returned without this filter may contain null, which GiveTo skips.
    const auto alliesWhose = [&](auto holds) {
        Group allies = listOf(group);
        std::erase_if(allies, [&](const auto& ally) {
            return !ally || !ally->GetBattleParameter() || !holds(*ally->GetBattleParameter());
        });
        return allies;
    };
    switch (SkillTarget(effect.master_data->target)) {
    case SkillTarget::Enemy:
        return {single};
    case SkillTarget::Owner:
        return {owner};
    case SkillTarget::AllyGroup:
        return listOf(group);
    case SkillTarget::AllyHPLowest: {
        // Without this filter, a dead ally with no HP left would be chosen as the lowest.
        const Group living = alliesWhose([](const BattleParameter& ally) { return !ally.IsDead(); });
        // Compares HP points and not ratios: an ally with 200 of 200 is chosen before one with 300
        // of 10000. On a tie the first in the list wins, and if nobody is alive there is no
        // target.
        auto lowest = std::ranges::min_element(
            living, {}, [](const auto& ally) { return ally->GetBattleParameter()->current_hp(); });
        return lowest != living.end() ? Group{*lowest} : Group();
    }
    // An ally at exactly half of its HP matches both this target and AllyHPHalfUp.
    case SkillTarget::AllyHPHalfUnder:
        return alliesWhose(
            [](const BattleParameter& ally) { return ally.GetHpRatioBuffContainValue() <= half; });
    case SkillTarget::AllyHPHalfUp:
        return alliesWhose(
            [](const BattleParameter& ally) { return ally.GetHpRatioBuffContainValue() >= half; });
    // Reaches the whole group, but only if the owner has recorded the death of an enemy. Without
    // an owner it reaches nobody.
    case SkillTarget::AllyEnemyDead:
        return owner && owner->GetOccurConditionData(SkillEffectCondition::OwnerEnemyDead) >= 1
                   ? listOf(group)
                   : Group();
    case SkillTarget::AllEnemy:
        // Enemies are meant relative to `group`: if an enemy is the giver, these are the fighters
        // on the player's side.
        return listOf(Battle::BattleUtility::GetEnemyObjectGroupType(group));
    case SkillTarget::AllBoss: {
        const auto bosses = Battle::BattleUtility::GetBossEnemyController(false);
        return Group(bosses.begin(), bosses.end());
    }
    default:
        return {};
    }
}

// How the effect is displayed. A value in the effect's master row takes precedence.
static int DirectTypeOf(const StatusEffect& effect, int hidden_occur_type) {
    if (effect.master_data->directType >= 1) return effect.master_data->directType;
    // The effect still works with this display type. Only its display is suppressed, because its
    // occur type is the one the caller wants hidden.
    if (effect.master_data->occurType == hidden_occur_type) return StatusEffect::DirectType::None;
    return effect.direct_type | StatusEffect::DirectType::Icon;
}

// In co-op battles, most effects are sent to the other clients, so only one client may give them. That is the
// client that controls the giver or, if an enemy hits a player's character, the client that controls that
// character.
static bool IsGivenHere(const BattleController& giver, const BattleController& fighter) {
    // Both casts are needed: an enemy that gives an effect to another enemy is handled by the
    // client that controls the giver.
    const bool is_struck =
        dynamic_cast<const EnemyController*>(&giver) && !dynamic_cast<const EnemyController*>(&fighter);
    return (is_struck ? fighter : giver).HasAuthority();
}

// Gives one fighter its own copy of the effect and returns whether that succeeded. `added`
// receives the copy only if the limit check reports a new effect, so true doesn't mean that the
// list has grown.
static bool GiveTo(const Ref<BattleController>& fighter, const Ref<BattleController>& giver,
                   const StatusEffect& effect, int hidden_occur_type, Effects& added) {
    using Result = StatusEffectAddLimit::AddCheckResult;
    BattleParameter* parameter = fighter ? fighter->GetBattleParameter() : nullptr;
    if (!parameter) return false;
    // Effects without a guid skip the limit check. As TimeReset they are given normally, but they
    // don't appear in `added`.
    const Result result =
        effect.skill_guid.empty() ? Result::TimeReset : parameter->status_effect_add_limit().AddCheck(effect);
    if (result == Result::Not) return false;
    // The copy comes before any change, because the same effect object is given to several
    // fighters.
    Effect copy = effect.Copy();
    copy->SetDirectType(DirectTypeOf(effect, hidden_occur_type));
    // Effects that aren't replicated are given on each client, and so are those without a giver,
    // since there is nobody whose authority could be asked.
    if (giver && copy->IsReplicated() && !IsGivenHere(*giver, *fighter)) return false;
    // The probability decides here, so a failed roll leaves `added` untouched and causes no hate
    // for healing.
    if (!fighter->AddStatusEffect(float(effect.master_data->probability), copy, true)) return false;
    if (result == Result::Add) added.push_back(std::move(copy));
    return true;
}

// Gives each effect in the list to all its targets and returns the copies that were newly added.
// The effects passed in are templates, although their direction check is set here. `in_owner` may
// be null: targets are then still found through the group, but no hate is sent and no condition is
// recorded.
Effects SkillUtility::AddStatusEffect(ObjectGroup in_owner_group, const Ref<BattleController>& in_owner,
                                      const Effects& in_add_status_effect_list,
                                      const Ref<BattleController>& in_single_enemy_target,
                                      int in_not_visible_occur_type) {
    using EnemyType = EnemyController::EnemyType;
    Effects added;
    float healed = 0;
    auto enemy = dynamic_cast<const EnemyController*>(in_owner.Get());
    for (const Effect& effect : in_add_status_effect_list) {
        // Must happen before the effect is given, so that the copies carry the setting.
        if (in_owner)
            effect->SetDirectionCheckType(in_owner_group, enemy ? enemy->GetEnemyType() : EnemyType::Normal);
        const bool isHeal = IsStatusEffectHeal(effect->status_effect_type);
        const auto target = SkillTarget(effect->master_data->target);
        // Healing for other targets, such as the ally with the lowest HP, is given normally but
        // causes no hate.
        const bool countsForHate = target == SkillTarget::Owner || target == SkillTarget::AllyGroup;
        for (const auto& fighter : TargetsOf(*effect, in_owner_group, in_owner, in_single_enemy_target)) {
            // GiveTo has to stand first in this condition, since it must run for effects that
            // don't heal as well.
            if (!GiveTo(fighter, in_owner, *effect, in_not_visible_occur_type, added) || !isHeal) continue;
            // Counts once for each fighter reached: a `param` of 12.5 given to three allies adds
            // up to 37.5, which is sent as 38 below.
            if (countsForHate) healed += effect->param;
            // Healing oneself doesn't count as having healed an ally.
            if (in_owner && fighter != in_owner)
                in_owner->SetOccurConditionData(SkillEffectCondition::AllyHPHeel, 1);
        }
    }
    // Sent once for the whole list, so the rounding up happens on the sum and not on every single
    // heal.
    if (in_owner && healed > 0) in_owner->SendHateActionFormHeal(int(std::ceil(healed)));
    return added;
}

// Takes the group from the tag of the owner's object, so unlike in the overload above, the owner
// must not be null here.
Effects SkillUtility::AddStatusEffect(const Ref<BattleController>& in_owner,
                                      const Effects& in_add_status_effect_list,
                                      const Ref<BattleController>& in_single_enemy_target,
                                      int in_not_visible_occur_type) {
    return AddStatusEffect(Battle::BattleUtility::GetObjectGroupType(in_owner->GetOwner()->object().tag),
                           in_owner, in_add_status_effect_list, in_single_enemy_target,
                           in_not_visible_occur_type);
}

void SkillUtility::AddStatusEffect(
    ObjectGroup in_owner_group, const MasterRows<TeamAttackSkillEffectGroupMasterData>& in_master_data_list) {
    // The typed null selects the overload that takes battle values. A plain nullptr would fit the
    // one for controllers just as well, and the call would be ambiguous.
    const BattleParameter* nobody = nullptr;
    Effects effects;
    for (auto row : in_master_data_list)
        if (Effect effect = CreateStatusEffect(nobody, row, 1, StatusEffect::None)) effects.push_back(effect);
    // A team attack has no single giver, so its effects can reach groups, but rows that target the
    // owner or a single enemy reach nobody.
    AddStatusEffect(in_owner_group, nullptr, effects, nullptr, -1);
}

Effects SkillUtility::CreateFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list) {
    Effects effects;
    for (const FieldBuffItem& item : in_field_buff_item_list) {
        const auto row = MasterDataAccessor::instance()->GetFieldBuffItemMasterData(item.item_id);
        // Skips items without a master row and those that have run out. An item whose limit equals
        // the current time has already run out.
        if (row && item.effect_limit > GameNowMilliseconds())
            effects.push_back(std::make_shared<FieldBuffItemStatusEffect>(
                StatusEffect::Values{.type = StatusEffectType(row->effectType1),
                                     .param = float(row->effectValue1),
                                     .fixed_effect = true,
                                     .id = row->itemId}));
    }
    return effects;
}

// Creates the effects once and gives each party member a separate copy, so that no two fighters
// share an effect object. The 100 stands where GiveTo passes a row's probability.
void SkillUtility::AddFieldBuffStatusEffect(const std::vector<FieldBuffItem>& in_field_buff_item_list) {
    const Group party = BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player);
    for (const Effect& effect : CreateFieldBuffStatusEffect(in_field_buff_item_list))
        for (const auto& member : party)
            if (member) member->AddStatusEffect(100, effect->Copy(), true);
}

// Decides which effects count as healing in AddStatusEffect, and so which ones cause hate.
bool SkillUtility::IsStatusEffectHeal(StatusEffectType in_status_effect_type) {
    return in_status_effect_type == StatusEffectType::HPHealAttackRatio ||
           in_status_effect_type == StatusEffectType::TargetMaxHpHeal;
}

bool SkillUtility::IsBuffType(StatusEffectType in_status_effect_type) {
    auto kind = MasterDataAccessor::instance()->GetStatusEffectMaster(int(in_status_effect_type));
    // A type that is missing from the master table isn't a buff.
    return kind && kind->effect_flag == 1;
}

bool SkillUtility::CheckPlayBuffVoice(StatusEffectType in_status_effect) {
    return IsBuffType(in_status_effect);
}

// Hate

float SkillUtility::GetHateValue(const BattleController& in_hate_pawn_controller, float in_param) {
    constexpr float part = 0.1f;
    // The sign is dropped, so damage and healing of the same size weigh the same. For example, a
    // parameter of -200 with a hate factor of 1.5 gives 200 * 0.1 * 1.5 = 30.
    return std::abs(in_param) * part * in_hate_pawn_controller.hate_factor_value();
}

void SkillUtility::AddAtionHateValue(Battle::HateController& hate_controller,
                                     BattleController& in_hate_pawn_controller, float in_param) {
    const BattleParameter* parameter = in_hate_pawn_controller.GetBattleParameter();
    if (!parameter) return;
    const float hate = GetHateValue(in_hate_pawn_controller, in_param);
    // If AddActionHate reports that it couldn't add the amount, the fighter is entered with this
    // amount as its first hate, so nothing is lost.
    if (!hate_controller.AddActionHate(parameter->user_id, hate))
        hate_controller.AddData(parameter->user_id, &in_hate_pawn_controller, hate);
}

// Uses the same formula as AddAtionHateValue, so the same parameter takes away what it added, as
// long as the fighter's hate factor hasn't changed. It never adds an entry for a fighter.
void SkillUtility::DecreaseActionHate(Battle::HateController& hate_controller,
                                      const BattleController& in_hate_pawn_controller, float in_param) {
    if (const BattleParameter* parameter = in_hate_pawn_controller.GetBattleParameter())
        hate_controller.DecreaseActionHate(parameter->user_id,
                                           GetHateValue(in_hate_pawn_controller, in_param));
}

// Conditions under which a skill's effects apply

static int StyleTypeOf(const BattleParameter& parameter) {
    // Fighters without a style share the value 0, so two of them count as having the same style.
    return parameter.style_master_data ? parameter.style_master_data->style_type : 0;
}

// The battle values of a group's members, without the member `but`.
static std::vector<std::shared_ptr<BattleParameter>> ParametersOf(const Group& group,
                                                                  const Ref<BattleComponent>& but) {
    std::vector<std::shared_ptr<BattleParameter>> parameters;
    for (const auto& controller : group) {
        const Ref<BattleComponent> fighter = controller ? controller->battle_component : nullptr;
        // Drops empty entries too, so callers can dereference every pointer in the result. If
        // `but` is null, nobody is excluded.
        if (fighter && fighter != but && fighter->GetBattleParameter())
            parameters.push_back(fighter->GetBattleParameter());
    }
    return parameters;
}

bool SkillUtility::IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                               const Ref<BattleComponent>& in_owner, const Group& in_group,
                                               int in_condition_value) {
    // For AllyHPThresholdOrLess, `in_condition_value` is in millionths of the full HP.
    constexpr float full_hp = 1000000;
    // Used by the ally conditions, where the owner must not fulfil the condition itself. The enemy
    // conditions count `in_group` directly.
    const auto others = ParametersOf(in_group, in_owner);
    // The group of enemies also contains those who stand elsewhere in the field, outside the battle.
    const auto fighting = [&] {
        return std::ranges::count_if(in_group, [](const auto& one) {
            return one && one->IsBattle() && Battle::BattleUtility::IsAlive(*one);
        });
    };
    // Needs an owner with battle values, but it is only called if there is at least one other
    // member to compare with.
    const auto hasOwnersStyle = [&](const auto& one) {
        return StyleTypeOf(*one) == StyleTypeOf(*in_owner->GetBattleParameter());
    };
    switch (in_check_condition) {
    case SkillEffectCondition::BattleEnemyThresholdOrMore:
        return fighting() >= in_condition_value;
    // Also holds if no enemy is fighting at all, provided the bound is zero or more.
    case SkillEffectCondition::BattleEnemyThresholdOrLess:
        return fighting() <= in_condition_value;
    case SkillEffectCondition::AllyHPThresholdOrLess:
        // One ally at or below the bound is enough.
        return std::ranges::any_of(others, [&](const auto& one) {
            return one->GetHpRatio() <= float(in_condition_value) / full_hp;
        });
    case SkillEffectCondition::AllyStyleType:
        return std::ranges::any_of(others, hasOwnersStyle);
    case SkillEffectCondition::AllyNotStyleType:
        // An owner who is the only member fulfils this, since there is nobody with the same style.
        // An empty group doesn't, although none_of alone would be true for it.
        return !in_group.empty() && std::ranges::none_of(others, hasOwnersStyle);
    default:
        return false;
    }
}

bool SkillUtility::IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                               const Ref<BattleComponent>& in_owner,
                                               ObjectGroup in_object_group, int in_condition_value) {
    auto battle = BattleManager::instance();
    // Without a battle the group is empty: the ally conditions then fail, and the enemy conditions
    // compare their bound with a count of 0.
    return IsGroupSkillEffectCondition(in_check_condition, in_owner,
                                       battle ? battle->GetGroupControllerList(in_object_group) : Group(),
                                       in_condition_value);
}

}
