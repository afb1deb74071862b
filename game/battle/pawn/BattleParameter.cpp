/*
 * Works out what a fighter's stats are worth once status effects are counted. The constructors
 * that take a style load its master data, then set the stats and add the equipment's abilities as
 * status effects, and finally fill the HP. The table `sources` says which effect types change
 * which stat. From it, the bonuses are summed into the cache `status_effect_value_dic`, which the
 * getters read through GetParameterCalculation. Code that changes `status_effects` must therefore
 * call CashParameterCalculation afterwards, or the getters keep returning the old bonuses.
 */
#include "game/battle/pawn/BattleParameter.h"

#include "engine/core/Numbers.h"
#include "game/battle/pawn/OccurCondition.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/pawn/StatusEffectAddLimit.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/ReferenceStatusType.h"
#include "game/data/SystemParameters.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

using Type = BattleParameter::ParameterCalculationType;
using Buff = BattleParameter::Buff;
using Reference = ReferenceStatusType;

// Sets the HP directly, so `hp_check__callback` isn't called. No equipment is read and no master
// data is looked up.
BattleParameter::BattleParameter(const BattleStatus& in_status)
    : default_status(in_status), status(in_status), _current_hp(in_status.hp) {}

BattleParameter::BattleParameter(GameStyleParameter in_param, std::string in_user_id)
    : GameStyleParameter(std::move(in_param)), user_id(std::move(in_user_id)) {
    // This order matters in the constructors below too. UpdateStatus reads the style's master
    // data, and Reset needs the final stats and the equipment's effects to know the maximum HP.
    FindMasterData();
    UpdateStatus();
    Reset();
}

BattleParameter::BattleParameter(GameStyleParameter in_param, const BattleStatus& in_status)
    : GameStyleParameter(std::move(in_param)) {
    FindMasterData();
    UpdateStatus(in_status);
    Reset();
}

BattleParameter::BattleParameter(GameStyleParameter in_param,
                                 const NetworkPlayerObject::NetworkCharacterParameter& in_character_param)
    : GameStyleParameter(std::move(in_param)), nick_name(in_character_param.user_name),
      user_id(in_character_param.user_id) {
    FindMasterData();
    UpdateStatus(in_character_param);
    Reset();
}

void BattleParameter::FindMasterData() {
    auto master = MasterDataAccessor::instance();
    style_master_data = master->GetStyleMaster(style_id);
    character_master_data = master->GetCharacterMaster(style_master_data);
    // Must come before the lines below, which read the style's row without checking it.
    if (!character_master_data)
        throw Error("the style {} or its character is not in the master data", style_id);
    another_character_master_data =
        master->GetAnotherCharacterMaster(style_master_data->another_character_id());
    hate_factor_value = float(style_master_data->hate);
}

void BattleParameter::SetCurrentHp(int in_hp) {
    // The HP are stored as given, without limiting them to 0 or the maximum. They are stored
    // before the callback runs, so that it sees the new value.
    _current_hp = in_hp;
    hp_check__callback();
}

int BattleParameter::character_size() const { return another_character_master_data->size; }

void BattleParameter::UpdateStatus() {
    UpdateStatus(SystemUtility::CreateBattleStatus(*character_master_data, *style_master_data, equipments));
}

void BattleParameter::UpdateStatus(const NetworkPlayerObject::NetworkCharacterParameter& in_param) {
    auto master = MasterDataAccessor::instance();
    // Looks up the style named in the network data and not `style_master_data`, so the stats
    // follow what the other player sent. The abilities added afterwards still come from this
    // object's own `equipments`.
    auto style = master->GetStyleMaster(in_param.style_id);
    auto character = master->GetCharacterMaster(style);
    if (!character)
        throw Error("the player {} has the unknown style {}", in_param.user_id, in_param.style_id);
    UpdateStatus(NetworkUtility::CreateBattleStatus(NetworkUtility::CreateCharacterParameter(in_param),
                                                    NetworkUtility::CreateStyleParam(in_param), *character,
                                                    *style));
}

void BattleParameter::UpdateStatus(const BattleStatus& in_default_status) {
    // Overwrites both copies, so changes made to `status` since the last update are lost.
    default_status = status = in_default_status;
    AddExtraAbilities();
}

void BattleParameter::AddExtraAbilities() {
    // Empties only this list. Effects from an earlier call remain in `status_effects`, which is
    // why the loop checks what is already held.
    extra_ability_status_effects.clear();
    for (const GameEquipParameter& piece : equipments) {
        // A piece whose extra abilities don't suit the style's type adds none of them.
        if (!piece.IsExtraAbilityConStyle(style_master_data->style_type)) continue;
        for (const GameExtraAbilityParameter& ability : piece.extra_ability_parameters) {
            // A fixed ability keeps its number as an amount, and others are divided by PERCENTAGE
            // to become a ratio. ParameterCalculation later adds the two kinds to separate sums.
            const float value = float(ability.param);
            auto effect = std::make_shared<StatusEffect>(
                StatusEffect::Values{.type = ability.effect_type(),
                                     .param = ability.fixed_effect ? value : value / StatusEffect::PERCENTAGE,
                                     .fixed_effect = ability.fixed_effect,
                                     .id = ability.id(),
                                     .instance_id = ability.ins_id});
            // Keeps a repeated UpdateStatus from adding the same ability again. New effects join
            // `status_effects` only after the loop, so abilities found in the same call aren't
            // compared with each other.
            const bool isHeld = std::ranges::any_of(status_effects, [&](const auto& held) {
                return held->IsSkillGuidIdentical(effect->skill_guid);
            });
            if (!isHeld) extra_ability_status_effects.push_back(std::move(effect));
        }
    }
    status_effects.insert(status_effects.end(), extra_ability_status_effects.begin(),
                          extra_ability_status_effects.end());
    // The cached sums don't include the new effects yet.
    if (!extra_ability_status_effects.empty()) CashParameterCalculation();
}

void BattleParameter::Reset() {
    // The maximum includes buffs, so an equipment ability that raises maximum HP also raises the
    // starting HP.
    SetCurrentHp(GetMaxHpBuffContainValue());
    special_gauge = 0;
    current_guard_gauge = float(status.max_guard_gauge);
}

// Status effects, HP and gauges

bool BattleParameter::HasEffect(StatusEffectType type) const {
    return std::ranges::any_of(status_effects, [type](const auto& effect) {
        // An effect that is flagged for removal can still be in the list, but no longer counts
        // here.
        return !effect->remove_flag && effect->status_effect_type == type;
    });
}

// Only the flat sum is tested, so an effect that isn't fixed doesn't grant a revival. IsInvincible
// accepts either kind.
bool BattleParameter::IsRevival() const { return GetParameterCalculation(Type::CAN_REVIVAL).flat > 0; }

bool BattleParameter::IsInvincible() const {
    const Buff buff = GetParameterCalculation(Type::Invincible);
    return buff.ratio > 0 || buff.flat > 0;
}

// Converts before dividing, so 30 of 120 gives 0.25 instead of the 0 of an integer division. A
// maximum of 0 or less gives 0.
static float PartOf(int value, int whole) { return whole > 0 ? float(value) / float(whole) : 0; }

// The maximum here leaves out buffs, so the result can exceed 1. With 1000 HP and a buff of 50
// percent, Reset sets 1500 HP, and this returns 1.5. The check for death also keeps HP below 0 on
// the last gauge from giving a negative ratio.
float BattleParameter::GetHpRatio() const { return IsDead() ? 0 : PartOf(_current_hp, status.hp); }

float BattleParameter::GetHpRatioBuffContainValue() const {
    return IsDead() ? 0 : PartOf(_current_hp, GetMaxHpBuffContainValue());
}

float BattleParameter::GetSpecialGaugeRatio() const { return PartOf(special_gauge, GetMaxSpecialGauge()); }

int BattleParameter::GetMaxSpecialGauge() const {
    // Without a character row the maximum is 0, which GetSpecialGaugeRatio turns into a ratio of
    // 0.
    return character_master_data ? character_master_data->sp_gauge : 0;
}

static int GainOf(const std::map<int, int>& gains, int kind) {
    // A kind without an entry gains nothing. The lookup uses `find` because `[]` would insert an
    // entry, which a const map doesn't allow.
    auto gain = gains.find(kind);
    return gain == gains.end() ? 0 : gain->second;
}

int BattleParameter::GetSpecialGaugeGain(int in_kind) const {
    return GainOf(special_gauge_charge_value_dic, in_kind);
}

int BattleParameter::GetTeamAttackGaugeGain(int in_kind) const {
    return GainOf(team_attack_gauge_charge_value_dic, in_kind);
}

// Stats with buffs

float BattleParameter::WithBuffs(int value, Type type) const {
    const Buff buff = GetParameterCalculation(type);
    // The ratio applies to the base value only, and the fixed amount comes on top: 1000 with a
    // ratio of 0.5 and 50 flat gives 1550. If the base value is 0, only the fixed amount has an
    // effect.
    return buff.flat + (buff.ratio + 1) * float(value);
}

float BattleParameter::FractionWithBuffs(int percentage, Type type) const {
    const Buff buff = GetParameterCalculation(type);
    // Here the ratio is added, not multiplied. A stat of 25 percent with a ratio of 0.5 becomes
    // 0.75, where multiplying would give 0.375. A flat bonus counts as a fraction too, so 1 means
    // 100 percentage points.
    return buff.flat + (buff.ratio + float(percentage) / 100);
}

int BattleParameter::GetMaxHpBuffContainValue() const {
    // Rounds to the nearest whole number, with halves away from zero, so 1000.5 becomes 1001. The
    // wide result of `llround` is then narrowed to int.
    return SaturatingCast<int>(std::llround(double(WithBuffs(status.hp, Type::MAXHP))));
}
float BattleParameter::GetAttackBuffContainValue() const { return WithBuffs(status.atk, Type::ATK); }
float BattleParameter::GetDefBuffContainValue() const { return WithBuffs(status.def, Type::DEF); }
float BattleParameter::GetSkillBuffContainValue() const { return WithBuffs(status.skill, Type::SKILL); }
float BattleParameter::GetResistInjuredBuffContainValue() const {
    return WithBuffs(status.resist_injured, Type::RES_INJURED);
}
float BattleParameter::GetResistRearBuffContainValue() const {
    return WithBuffs(status.resist_fear, Type::RES_REAR);
}
float BattleParameter::GetMaxGuardGaugeBuffContainValue() const {
    return WithBuffs(status.max_guard_gauge, Type::MAX_GUARD_GAUGE);
}
float BattleParameter::GetGuardGaugeCostBuffContainValue() const {
    return WithBuffs(status.guard_gauge_cust, Type::GUARD_GAUGE_COST);
}
float BattleParameter::GetStepGuardGaugeCostBuffContainValue() const {
    return WithBuffs(status.step_guard_gauge_cost, Type::STEP_GUARD_GAUGE_COST);
}
float BattleParameter::GetGuardResetHealBuffContainValue() const {
    return WithBuffs(status.guard_reset_heal, Type::GUARD_RESET_HEAL);
}
float BattleParameter::GetGuardReleaseHealBuffContainValue() const {
    return WithBuffs(status.guard_release_heal, Type::GUARD_RELEASE_HEAL);
}

float BattleParameter::GetCriticalRatioBuffContainValue() const {
    return FractionWithBuffs(status.cri, Type::CRI);
}
float BattleParameter::GetCriticalBuffContainValue() const {
    return FractionWithBuffs(status.cri_damage, Type::CRI_DAMAGE);
}
float BattleParameter::GetResistCriticalBuffContainValue() const {
    return FractionWithBuffs(status.resist_cri_damage, Type::RES_CRITICAL);
}
float BattleParameter::GetGuardBuffContainValue() const {
    return FractionWithBuffs(status.guard, Type::GUARD);
}
float BattleParameter::GetGuardPenetrationRatioBuffContainValue() const {
    return FractionWithBuffs(status.guard_penetration, Type::GUARD_PEN);
}
float BattleParameter::GetDefPenetrationBuffContainValue() const {
    return FractionWithBuffs(status.def_penetration, Type::DEF_PEN);
}
float BattleParameter::GetResistSkillBuffContainValue() const {
    return FractionWithBuffs(status.resist_skill, Type::RES_SKILL);
}

// There is no base stat to multiply, so the ratio alone makes the factor: 0.25 gives 1.25. Flat
// bonuses are ignored, here and for event damage.
float BattleParameter::GetSpeedBuffValue() const { return GetParameterCalculation(Type::SPD).ratio + 1; }
float BattleParameter::GetEventDamageBuffValue() const {
    return GetParameterCalculation(Type::EVENT_DAMAGE).ratio + 1;
}

int BattleParameter::GetSpecialGaugeGainBuffContainValue(int in_kind) const {
    // The ratio is rounded up and added as points, not as a share of the gain. A gain of 5 with a
    // ratio of 2.5 gives 8. Rounding up turns -1.5 into -1. The sum is made in 64 bits so that it
    // can't overflow an int.
    const float more = std::ceil(GetParameterCalculation(Type::SPECIAL_GAUGE).ratio);
    return SaturatingCast<int>(GetSpecialGaugeGain(in_kind) + int64_t(more));
}

int BattleParameter::GetResistKnockbackBuffContainValue() const {
    // The constant replaces the stat and isn't added to it.
    return IsSuperArmor() ? SuperArmor : status.resist_knockback;
}

float BattleParameter::GetDamageBuffContainValue(EffectTypes in_buffs, EffectTypes in_debuffs) const {
    // Summed anew at each call, because the caller chooses the effect types and the cache holds
    // sums only for the stats in `sources`. Fixed amounts are left out of the result.
    return ParameterCalculation(in_buffs, in_debuffs, ReferenceStatusType::None).ratio;
}

float BattleParameter::GetStatusBuffContainValue(ReferenceStatusType in_type) const {
    // The units differ by type: HP and ATK come back in points, CRI and GUARD as fractions, and
    // SPD as a multiplier. A caller has to know which one it asked for.
    switch (in_type) {
    case Reference::HP:
        return float(GetMaxHpBuffContainValue());
    case Reference::ATK:
        return GetAttackBuffContainValue();
    case Reference::DEF:
        return GetDefBuffContainValue();
    case Reference::CRI:
        return GetCriticalRatioBuffContainValue();
    case Reference::CRI_DAMAGE:
        return GetCriticalBuffContainValue();
    case Reference::GUARD:
        return GetGuardBuffContainValue();
    case Reference::SKILL:
        return GetSkillBuffContainValue();
    case Reference::SPECIAL_GAUGE:
        return float(GetSpecialGaugeGainBuffContainValue(0));
    case Reference::SPD:
        return GetSpeedBuffValue();
    default:
        return GetStyleCorrection(in_type);
    }
}

// How much the style raises a stat at the style's current level; 0 for stats that styles don't raise. For
// types that end in _CORRECTION, this is a percentage.
float BattleParameter::GetStyleCorrection(ReferenceStatusType type) const {
    using Row = StyleMasterData;
    // Names the two columns of the style's row that hold the ends of a correction's range. Member
    // pointers let one lookup serve the whole table, whichever style is in use.
    struct Correction {
        Reference type;
        int Row::*min, Row::*max;
    };
    // The columns for GUARD_CORRECTION and PIERCING_GUARD differ only by `rev` in their names, so
    // they are easy to confuse.
    static constexpr Correction corrections[] = {
        {Reference::HP_CORRECTION, &Row::min_rev_hp, &Row::max_rev_hp},
        {Reference::ATK_CORRECTION, &Row::min_rev_atk, &Row::max_rev_atk},
        {Reference::DEF_CORRECTION, &Row::min_rev_def, &Row::max_rev_def},
        {Reference::CRI_CORRECTION, &Row::min_rev_critical, &Row::max_rev_critical},
        {Reference::CRI_DAMAGE_CORRECTION, &Row::min_rev_critical_damage, &Row::max_rev_critical_damage},
        {Reference::GUARD_CORRECTION, &Row::min_rev_guarding_power, &Row::max_rev_guarding_power},
        {Reference::SKILL_CORRECTION, &Row::min_rev_skill, &Row::max_rev_skill},
        {Reference::RST_INJURED, &Row::min_rst_injured, &Row::max_rst_injured},
        {Reference::RST_FEAR, &Row::min_rst_fear, &Row::max_rst_fear},
        {Reference::RST_CRI_DAMAGE, &Row::min_rst_critical, &Row::max_rst_critical},
        {Reference::RST_SKILL, &Row::min_rst_skill, &Row::max_rst_skill},
        {Reference::PIERCING_DEF, &Row::min_piercing_def, &Row::max_piercing_def},
        {Reference::PIERCING_GUARD, &Row::min_guarding_power, &Row::max_guarding_power}};
    auto found = std::ranges::find(corrections, type, &Correction::type);
    // This also covers types that neither the switch above nor this table knows, such as
    // MAX_GUARD_GAUGE, for which GetStatusBuffContainValue returns 0.
    if (found == std::end(corrections)) return 0;
    const Row& style = *style_master_data;
    // The maximum level depends on the style's rarity, so two styles with the same level and range
    // can get different corrections.
    return float(SystemUtility::CalcLevelRatio(style_level, SystemUtility::GetStyleMaxLevel(style.rarity),
                                               style.*found->min, style.*found->max));
}

// Sums of status effects

namespace {

using Effects = BattleParameter::EffectTypes;

// The rows of `sources` only view these arrays and don't copy them, so the arrays must exist as
// long as the table does. That is why they stand here and not inside the rows.
constexpr std::array eventDamage = {StatusEffectType::EventDamageGain};
constexpr std::array canRevival = {StatusEffectType::CanRevival};
constexpr std::array invincible = {StatusEffectType::Invincible};

// The types of status effects that raise (`gains`) and lower (`falls`) one stat of a fighter.
struct Sources {
    Type stat;
    Effects gains, falls;
    // The ReferenceStatusType that stands for `stat`. Effects of the types ReferenceGain and ReferenceFall
    // use this value to say which stat they change.
    Reference reference_type = Reference::None;

    // Tells whether a bonus has to be recalculated when an effect of this type comes or goes.
    bool Contains(StatusEffectType effect) const { return Has(gains, effect) || Has(falls, effect); }
    static bool Has(Effects types, StatusEffectType type) {
        return std::ranges::find(types, type) != types.end();
    }
};

using namespace GameDefine;
// A stat needs exactly one row, because its sum is stored under the stat and a second row would
// overwrite the first. DAMAGE has no row, so GetParameterCalculation returns an empty bonus for
// it. Damage bonuses come from GetDamageBuffContainValue instead.
constexpr Sources sources[] = {
    {Type::MAXHP, CHECK_MAX_HP_GAIN_LIST, CHECK_MAX_HP_FALL_LIST, Reference::HP},
    {Type::ATK, CHECK_ATTACK_GAIN_LIST, CHECK_ATTACK_FALL_LIST, Reference::ATK},
    {Type::DEF, CHECK_DEFENSE_GAIN_LIST, CHECK_DEFENSE_FALL_LIST, Reference::DEF},
    {Type::CRI, CHECK_CRI_GAIN_LIST, CHECK_CRI_FALL_LIST, Reference::CRI},
    {Type::CRI_DAMAGE, CHECK_CRI_DAMAGE_GAIN_LIST, CHECK_CRI_DAMAGE_FALL_LIST, Reference::CRI_DAMAGE},
    {Type::GUARD, CHECK_GUARD_GAIN_LIST, CHECK_GUARD_FALL_LIST, Reference::GUARD},
    {Type::GUARD_PEN, CHECK_PEN_GUARD_GAIN_LIST, CHECK_PEN_GUARD_FALL_LIST, Reference::PIERCING_GUARD},
    {Type::DEF_PEN, CHECK_PEN_DEF_GAIN_LIST, CHECK_PEN_DEF_FALL_LIST, Reference::PIERCING_DEF},
    {Type::SKILL, CHECK_SKILL_GAIN_LIST, CHECK_SKILL_FALL_LIST, Reference::SKILL},
    {Type::RES_SKILL, CHECK_RES_SKILL_GAIN_LIST, CHECK_RES_SKILL_FALL_LIST, Reference::RST_SKILL},
    {Type::SPECIAL_GAUGE, CHECK_SP_GAUGE_GAIN_LIST, CHECK_SP_GAUGE_FALL_LIST, Reference::SPECIAL_GAUGE},
    {Type::SPD, CHECK_SPD_GAIN_LIST, CHECK_SPD_FALL_LIST, Reference::SPD},
    // Only the effect types ReferenceGain and ReferenceFall change the next three resistances, so all three
    // rows use the same lists.
    {Type::RES_INJURED, CHECK_RST_INJURED_GAIN_LIST, CHECK_RST_INJURED_FALL_LIST, Reference::RST_INJURED},
    {Type::RES_REAR, CHECK_RST_INJURED_GAIN_LIST, CHECK_RST_INJURED_FALL_LIST, Reference::RST_FEAR},
    {Type::RES_CRITICAL, CHECK_RST_INJURED_GAIN_LIST, CHECK_RST_INJURED_FALL_LIST, Reference::RST_CRI_DAMAGE},
    {Type::MAX_GUARD_GAUGE, CHECK_MAX_GUARD_GAUGE_GAIN_LIST, CHECK_MAX_GUARD_GAUGEL_FALL_LIST,
     Reference::MAX_GUARD_GAUGE},
    {Type::GUARD_GAUGE_COST, CHECK_GUARD_GAUGE_COST_GAIN_LIST, CHECK_GUARD_GAUGE_COST_FALL_LIST,
     Reference::GUARD_GAUGE_COST},
    {Type::GUARD_RESET_HEAL, CHECK_GUARD_RESET_HEAL_GAIN_LIST, CHECK_GUARD_RESET_HEAL_FALL_LIST,
     Reference::GUARD_RESET_HEAL},
    {Type::GUARD_RELEASE_HEAL, CHECK_GUARD_RELEASE_HEAL_GAIN_LIST, CHECK_GUARD_RELEASE_HEAL_FALL_LIST,
     Reference::GUARD_RELEASE_HEAL},
    // The stats below have no ReferenceStatusType, so no effect of the type ReferenceGain or ReferenceFall
    // changes them.
    {Type::STEP_GUARD_GAUGE_COST, CHECK_STEP_GUARD_GAUGE_COST_GAIN_LIST,
     CHECK_STEP_GUARD_GAUGE_COST_FALL_LIST},
    {Type::EVENT_DAMAGE, eventDamage, {}},
    {Type::CAN_REVIVAL, canRevival, {}},
    {Type::Invincible, invincible, {}}};

}

Buff BattleParameter::ParameterCalculation(EffectTypes buffs, EffectTypes debuffs,
                                           ReferenceStatusType influence) const {
    Buff sum;
    for (const auto& effect : status_effects) {
        // Skips effects that don't apply to the stat in question. The effect types alone can't
        // decide this, since ReferenceGain and ReferenceFall serve many stats.
        if (!effect->IsInfluence(influence)) continue;
        // Picks the sum that this effect changes. Gains of 0.5 and 0.25, a fall of 0.25 and a
        // fixed gain of 30 give a ratio of 0.5 and 30 flat. Effects add up and don't multiply each
        // other.
        float& value = effect->fixed_effect ? sum.flat : sum.ratio;
        if (Sources::Has(buffs, effect->status_effect_type)) value += effect->param;
        if (Sources::Has(debuffs, effect->status_effect_type)) value -= effect->param;
    }
    return sum;
}

Buff BattleParameter::GetParameterCalculation(Type in_type) const {
    // Fills the cache at the first read, which is possible in a const method because the map is
    // mutable. Later reads don't notice changes to `status_effects`.
    if (status_effect_value_dic.empty()) CashParameterCalculation();
    auto buff = status_effect_value_dic.find(in_type);
    return buff == status_effect_value_dic.end() ? Buff() : buff->second;
}

void BattleParameter::CashParameterCalculation() const {
    // Replaces the old sums instead of adding to them, so repeated calls give the same result.
    for (const Sources& source : sources)
        status_effect_value_dic[source.stat] =
            ParameterCalculation(source.gains, source.falls, source.reference_type);
}

void BattleParameter::CashParameterCalculation(StatusEffectType in_type) const {
    // Goes through the whole table, because one effect type can change several stats. The three
    // resistances that share their lists are recalculated together, for example.
    for (const Sources& source : sources)
        if (source.Contains(in_type))
            status_effect_value_dic[source.stat] =
                ParameterCalculation(source.gains, source.falls, source.reference_type);
}

void BattleParameter::ResetParameterCalculation() {
    // Sets the values to 0 but keeps the entries. Clearing the map would make the next
    // GetParameterCalculation fill it again from the status effects, which would undo the reset.
    for (auto& [type, buff] : status_effect_value_dic)
        buff = {};
}

}
