#pragma once

#include "game/battle/pawn/OccurCondition.h"
#include "game/battle/pawn/StatusEffectAddLimit.h"
#include "game/data/GameStyleParameter.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

class StatusEffect;
enum class ReferenceStatusType : int;
struct AnotherCharacterMasterData;
struct CharacterMasterData;
struct StyleMasterData;

// The battle state of one character: its stats, its current HP and gauges, and its status effects with their
// influence on the stats.
class BattleParameter final : public GameStyleParameter {
public:
    // The knockback resistance of a character that can't be knocked back.
    static constexpr int SuperArmor = 1000;
    enum class GuardStatusType { None, Guard, Break, Reset };
    enum class ParameterType { Resist_Knockback };
    enum class ParameterCalculationType {
        MAXHP = 1,
        ATK,
        DEF,
        CRI,
        CRI_DAMAGE,
        RES_CRITICAL,
        GUARD,
        GUARD_PEN,
        DEF_PEN,
        SKILL,
        RES_SKILL,
        DAMAGE,
        SPECIAL_GAUGE,
        SPD,
        RES_INJURED,
        RES_REAR,
        MAX_GUARD_GAUGE,
        GUARD_GAUGE_COST,
        GUARD_RESET_HEAL,
        GUARD_RELEASE_HEAL,
        STEP_GUARD_GAUGE_COST,
        EVENT_DAMAGE,
        CAN_REVIVAL,
        Invincible
    };
    // The bonus that status effects add to a value: a ratio of the value, and a fixed amount.
    struct Buff {
        float ratio = 0, flat = 0;
        bool operator==(const Buff&) const = default;
    };
    using EffectTypes = std::span<const StatusEffectType>;

    // Constructors with a GameStyleParameter throw if the style is not in the master data.

    // For a character of the player, with the stats of the player's own style.
    explicit BattleParameter(GameStyleParameter in_param, std::string in_user_id = {});
    // For an opponent in a team conflict, with the stats `in_status`.
    BattleParameter(GameStyleParameter in_param, const BattleStatus& in_status);
    // For a member of a co-op party, including the player's own character.
    BattleParameter(GameStyleParameter in_param,
                    const NetworkPlayerObject::NetworkCharacterParameter& in_character_param);
    // For an enemy. The caller must then set `style_master_data`, `character_master_data` and
    // `another_character_master_data`.
    explicit BattleParameter(const BattleStatus& in_status);
    BattleParameter(const BattleParameter&) = delete;
    BattleParameter& operator=(const BattleParameter&) = delete;

    // The player to whom the character belongs.
    std::string nick_name, user_id;
    // HP up to which the character recovers by itself; 0 for no recovery.
    int auto_recovery_hp = 0;
    int special_gauge = 0;
    // Team attacks left in this battle.
    int team_attack_count = 0;
    int fear_value = 0;
    float current_guard_gauge = 0;
    GuardStatusType guard_status_type{};
    bool is_guard = false;
    // HP gauges left, including the current one. Bosses have several.
    int current_hp_gauge = 1;
    // In the order in which they were added.
    std::vector<std::shared_ptr<StatusEffect>> status_effects;
    // The effects that the last UpdateStatus created from the equipment. `status_effects` has them too.
    std::vector<std::shared_ptr<StatusEffect>> extra_ability_status_effects;
    BattleStatus default_status, status;
    MasterRow<StyleMasterData> style_master_data;
    MasterRow<CharacterMasterData> character_master_data;
    MasterRow<AnotherCharacterMasterData> another_character_master_data;
    // Points that the gauges gain, by SkillType.
    std::map<int, int> special_gauge_charge_value_dic, team_attack_gauge_charge_value_dic;
    // Called whenever HP are set, even to the same value.
    Callback<> hp_check__callback;
    float hate_factor_value = 0;

    int current_hp() const { return _current_hp; }
    void SetCurrentHp(int in_hp);
    int character_size() const;
    OccurCondition& occur_condition() { return _occur_condition; }
    const OccurCondition& occur_condition() const { return _occur_condition; }
    StatusEffectAddLimit& status_effect_add_limit() { return _status_effect_add_limit; }

    // Set the stats. Without an argument, they are calculated from the player's own style and equipment.
    void UpdateStatus();
    void UpdateStatus(const BattleStatus& in_default_status);
    void UpdateStatus(const NetworkPlayerObject::NetworkCharacterParameter& in_param);
    // Restores the HP and the guard gauge, and empties the special gauge.
    void Reset();

    bool IsDead() const { return current_hp_gauge <= 1 && _current_hp < 1; }
    bool IsSwoon() const { return HasEffect(StatusEffectType::Swoon); }
    bool IsInjured() const { return HasEffect(StatusEffectType::Injured); }
    bool IsSuperArmor() const { return HasEffect(StatusEffectType::SuperArmor); }
    bool IsRevival() const;
    bool IsInvincible() const;
    // The current HP divided by the maximum HP. Only the second function includes buffs in the maximum. Both
    // return 0 if the character is dead.
    float GetHpRatio() const;
    float GetHpRatioBuffContainValue() const;
    float GetSpecialGaugeRatio() const;

    // Stats without buffs

    int GetHp() const { return status.hp; }
    int GetAtk() const { return status.atk; }
    int GetDef() const { return status.def; }
    int GetResistKnockback() const { return status.resist_knockback; }
    int GetCritical() const { return status.cri_damage; }
    int GetCriticalRatio() const { return status.cri; }
    int GetResistCritical() const { return status.resist_cri_damage; }
    int GetGuard() const { return status.guard; }
    int GetGuardPenetration() const { return status.guard_penetration; }
    int GetDefPenetration() const { return status.def_penetration; }
    int GetSkillValue() const { return status.skill; }
    int GetResistSkill() const { return status.resist_skill; }
    int GetResistFear() const { return status.resist_fear; }
    int GetGuardBackAngle() const { return status.guard_back_angle; }
    int GetMaxGuardGauge() const { return status.max_guard_gauge; }
    int GetGuardGaugeCost() const { return status.guard_gauge_cust; }
    int GetStepGuardGaugeCost() const { return status.step_guard_gauge_cost; }
    int GetGuardResetHeal() const { return status.guard_reset_heal; }
    int GetGuardReleaseHeal() const { return status.guard_release_heal; }
    float GetResistInjured() const { return float(status.resist_injured); }
    int GetMaxSpecialGauge() const;
    // How much a gauge rises after a hit. `in_kind` is the SkillType with which this fighter has hit an
    // opponent, None if this fighter was hit, or Guard if this fighter has blocked a hit.
    int GetSpecialGaugeGain(int in_kind) const;
    int GetTeamAttackGaugeGain(int in_kind) const;

    // Stats with buffs. Percentages are returned as fractions, except by GetResistInjuredBuffContainValue.

    int GetMaxHpBuffContainValue() const;
    float GetAttackBuffContainValue() const;
    float GetDefBuffContainValue() const;
    float GetSkillBuffContainValue() const;
    float GetResistInjuredBuffContainValue() const;
    float GetResistRearBuffContainValue() const;
    float GetMaxGuardGaugeBuffContainValue() const;
    float GetGuardGaugeCostBuffContainValue() const;
    float GetStepGuardGaugeCostBuffContainValue() const;
    float GetGuardResetHealBuffContainValue() const;
    float GetGuardReleaseHealBuffContainValue() const;
    float GetCriticalRatioBuffContainValue() const;
    float GetCriticalBuffContainValue() const;
    float GetResistCriticalBuffContainValue() const;
    float GetGuardBuffContainValue() const;
    float GetGuardPenetrationRatioBuffContainValue() const;
    float GetDefPenetrationBuffContainValue() const;
    float GetResistSkillBuffContainValue() const;
    // Multipliers, which are 1 without buffs.
    float GetSpeedBuffValue() const;
    float GetEventDamageBuffValue() const;
    // How much a gauge rises after a hit. See GetSpecialGaugeGain for `in_kind`.
    int GetSpecialGaugeGainBuffContainValue(int in_kind) const;
    int GetTeamAttackGaugeGainBuffContainValue(int in_kind) const { return GetTeamAttackGaugeGain(in_kind); }
    // Returns `SuperArmor` if the character can't be knocked back.
    int GetResistKnockbackBuffContainValue() const;
    // Sum of the ratios of effects with the types `in_buffs`, minus those with the types `in_debuffs`.
    float GetDamageBuffContainValue(EffectTypes in_buffs, EffectTypes in_debuffs) const;
    // Returns the stat `in_type`, from which a ReferenceStatusEffect calculates its strength.
    float GetStatusBuffContainValue(ReferenceStatusType in_type) const;

    // The bonus that status effects add to each stat is cached. It is calculated when an effect is added or
    // removed.

    Buff GetParameterCalculation(ParameterCalculationType in_type) const;
    void CashParameterCalculation() const;
    // Recalculates only the bonuses that depend on effects of this type.
    void CashParameterCalculation(StatusEffectType in_type) const;
    // Sets the cached bonuses of all stats to 0, until CashParameterCalculation calculates them again.
    void ResetParameterCalculation();

private:
    void FindMasterData();
    void AddExtraAbilities();
    bool HasEffect(StatusEffectType type) const;
    Buff ParameterCalculation(EffectTypes buffs, EffectTypes debuffs, ReferenceStatusType influence) const;
    // Return a stat with its buffs. `WithBuffs` is for stats in points. `FractionWithBuffs` is for stats in
    // percent, and returns 0.5 for 50 percent.
    float WithBuffs(int value, ParameterCalculationType type) const;
    float FractionWithBuffs(int percentage, ParameterCalculationType type) const;
    float GetStyleCorrection(ReferenceStatusType type) const;

    int _current_hp = 0;
    OccurCondition _occur_condition;
    StatusEffectAddLimit _status_effect_add_limit{*this};
    mutable std::map<ParameterCalculationType, Buff> status_effect_value_dic;
};

}
