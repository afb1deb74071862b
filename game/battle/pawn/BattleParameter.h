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

// The battle state of one character: what it brought, what it has left, and what its status effects make of
// its stats.
class BattleParameter final : public GameStyleParameter {
public:
    // The resistance of whoever can't be knocked back.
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
    // What status effects add to a value: a part of it, and an amount.
    struct Buff {
        float ratio = 0, flat = 0;
        bool operator==(const Buff&) const = default;
    };
    using EffectTypes = std::span<const StatusEffectType>;

    // Of the player's own style, with the stats that it has or with others. A style that no master table
    // knows is an error.
    explicit BattleParameter(GameStyleParameter in_param, std::string in_user_id = {});
    BattleParameter(GameStyleParameter in_param, const BattleStatus& in_status);
    // Of another player's.
    BattleParameter(GameStyleParameter in_param,
                    const NetworkPlayerObject::NetworkCharacterParameter& in_character_param);
    // Of an enemy; whoever creates it sets the master rows.
    explicit BattleParameter(const BattleStatus& in_status);
    BattleParameter(const BattleParameter&) = delete;
    BattleParameter& operator=(const BattleParameter&) = delete;

    // The player whose character it is.
    std::string nick_name, user_id;
    // HP that come back by themselves, up to here; 0 for none.
    int auto_recovery_hp = 0;
    int special_gauge = 0;
    // Team attacks left in this battle.
    int team_attack_count = 0;
    int fear_value = 0;
    float current_guard_gauge = 0;
    GuardStatusType guard_status_type{};
    bool is_guard = false;
    // Gauges left, with the current one; bosses have several.
    int current_hp_gauge = 1;
    // In the order in which they came. The battle component changes them.
    std::vector<std::shared_ptr<StatusEffect>> status_effects;
    // Those that the last UpdateStatus made of the equipment; they are among the others as well.
    std::vector<std::shared_ptr<StatusEffect>> extra_ability_status_effects;
    BattleStatus default_status, status;
    MasterRow<StyleMasterData> style_master_data;
    MasterRow<CharacterMasterData> character_master_data;
    MasterRow<AnotherCharacterMasterData> another_character_master_data;
    // What the gauges gain, by SkillType.
    std::map<int, int> special_gauge_charge_value_dic, team_attack_gauge_charge_value_dic;
    // Whenever HP were set, also to what they were.
    Callback<> hp_check__callback;
    float hate_factor_value = 0;

    int current_hp() const { return _current_hp; }
    void SetCurrentHp(int in_hp);
    int character_size() const;
    OccurCondition& occur_condition() { return _occur_condition; }
    const OccurCondition& occur_condition() const { return _occur_condition; }
    StatusEffectAddLimit& status_effect_add_limit() { return _status_effect_add_limit; }

    // With the player's present stats, with others, or with another player's.
    void UpdateStatus();
    void UpdateStatus(const BattleStatus& in_default_status);
    void UpdateStatus(const NetworkPlayerObject::NetworkCharacterParameter& in_param);
    // Full HP and guard, and no special gauge.
    void Reset();

    bool IsDead() const { return current_hp_gauge <= 1 && _current_hp < 1; }
    bool IsSwoon() const { return HasEffect(StatusEffectType::Swoon); }
    bool IsInjured() const { return HasEffect(StatusEffectType::Injured); }
    bool IsSuperArmor() const { return HasEffect(StatusEffectType::SuperArmor); }
    bool IsRevival() const;
    bool IsInvincible() const;
    // Of the HP without buffs, and with them; 0 for the dead.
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
    // By SkillType: None for a hit taken, Guard for one on the guard.
    int GetSpecialGaugeGain(int in_kind) const;
    int GetTeamAttackGaugeGain(int in_kind) const;

    // Stats with buffs. Percentages come as fractions.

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
    // Factors.
    float GetSpeedBuffValue() const;
    float GetEventDamageBuffValue() const;
    int GetSpecialGaugeGainBuffContainValue(int in_kind) const;
    int GetTeamAttackGaugeGainBuffContainValue(int in_kind) const { return GetTeamAttackGaugeGain(in_kind); }
    int GetResistKnockbackBuffContainValue() const;
    // The part that effects of these types add.
    float GetDamageBuffContainValue(EffectTypes in_buffs, EffectTypes in_debuffs) const;
    // What a reference effect takes its size from; 0 for what none does.
    float GetStatusBuffContainValue(ReferenceStatusType in_type) const;

    // What status effects change is summed up when they come and go, not whenever it is read.

    Buff GetParameterCalculation(ParameterCalculationType in_type) const;
    void CashParameterCalculation() const;
    // What effects of one type change.
    void CashParameterCalculation(StatusEffectType in_type) const;
    // As without effects, until one comes or goes.
    void ResetParameterCalculation();

private:
    void FindMasterData();
    void AddExtraAbilities();
    bool HasEffect(StatusEffectType type) const;
    Buff ParameterCalculation(EffectTypes buffs, EffectTypes debuffs, ReferenceStatusType influence) const;
    // Of a value in points, and of one in percent.
    float Raised(int value, ParameterCalculationType type) const;
    float RaisedPercentage(int value, ParameterCalculationType type) const;
    float GetStyleCorrection(ReferenceStatusType type) const;

    int _current_hp = 0;
    OccurCondition _occur_condition;
    StatusEffectAddLimit _status_effect_add_limit{*this};
    mutable std::map<ParameterCalculationType, Buff> status_effect_value_dic;
};

}
