#pragma once

#include "game/battle/pawn/StatusEffect.h"

// Status effects that need a class of their own. Most of them do something by themselves, such as damaging or
// healing a character. An effect that acts only once ends as soon as it has acted.
namespace solvane {

// Causes damage at regular intervals, but never kills.
class InjuredStatusEffect final : public StatusEffect {
public:
    InjuredStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level,
                        int in_attack, float in_interval, BaseType in_skill_type);
    InjuredStatusEffect(const Values& in_values, float in_interval)
        : StatusEffect(in_values), interval(in_interval) {}
    explicit InjuredStatusEffect(const StatusEffect& in_status_effect) : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;

private:
    int Damage() const;

    // Seconds between two hits, and seconds since the last hit.
    float interval = 1;
    float timeElapsed = 0;
    // Attack value of the character that gave the effect.
    int attaack_param = 0;
    // Calculated in the first Update; 0 before.
    int damage = 0;
};

class SkillCoolTimeStatusEffect final : public StatusEffect {
public:
    using StatusEffect::StatusEffect;
    explicit SkillCoolTimeStatusEffect(const StatusEffect& in_status_effect)
        : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;
};

// Heals by a percentage of the attack value of the character that gave the effect.
class HPHeelStatusEffect final : public StatusEffect {
public:
    HPHeelStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level,
                       int in_attack);
    HPHeelStatusEffect(const Values& in_values, int in_attack);
    explicit HPHeelStatusEffect(const StatusEffect& in_status_effect) : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;
};

class SpecialSkillGaugeUpStatusEffect final : public StatusEffect {
public:
    using StatusEffect::StatusEffect;
    explicit SpecialSkillGaugeUpStatusEffect(const StatusEffect& in_status_effect)
        : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;
};

// Effect of an item that was used in the field. Ends when the item's duration is over.
class FieldBuffItemStatusEffect final : public StatusEffect {
public:
    explicit FieldBuffItemStatusEffect(const Values& in_values);
    explicit FieldBuffItemStatusEffect(const StatusEffect& in_status_effect)
        : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;
};

// Changes a stat. The amount is a percentage of a stat of the character that caused the effect.
class ReferenceStatusEffect final : public StatusEffect {
public:
    ReferenceStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level,
                          float in_status_param);
    ReferenceStatusEffect(const Values& in_values, float in_status_param);
    explicit ReferenceStatusEffect(const StatusEffect& in_status_effect) : StatusEffect(in_status_effect) {}
};

// Heals by a percentage of the maximum HP of the character that has the effect.
class TargetMaxHpHealStatusEffect final : public StatusEffect {
public:
    TargetMaxHpHealStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level);
    explicit TargetMaxHpHealStatusEffect(const Values& in_values) : StatusEffect(in_values) {}
    explicit TargetMaxHpHealStatusEffect(const StatusEffect& in_status_effect)
        : StatusEffect(in_status_effect) {}

    void Update(float in_delta_time) override;
};

}
