#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/data/SkillEffectKinds.h"
#include "game/data/StatusEffectData.h"

namespace solvane {

enum class ObjectGroup;
enum class ReferenceStatusType : int;
struct SkillEffectMasterDataBase;

// A buff, a debuff or something that happens once to a character. The character's battle component adds it,
// steps it, and deletes it in the step after it was flagged.
class StatusEffect {
public:
    using EnemyType = EnemyController::EnemyType;
    // What master tables write for 1.
    static constexpr float PERCENTAGE = 10000;
    // How it shows.
    using DirectType = StatusEffectDirectData::DirectType;
    // Where it comes from.
    enum BaseType { None, Skill, Ability, Equipment, FieldBuff, ChainBuff, ChainBoost };
    // An effect that stands in no master table.
    struct Values {
        StatusEffectType type{};
        float param = 0;
        // Without a word on it, as effects of this type are.
        std::optional<bool> fixed_effect;
        bool time_limit = false;
        // Seconds.
        int time = 0;
        int id = 0;
        // Of what has the effect; gives it an identity.
        std::optional<int64_t> instance_id;
        int level = 0;
        // Of the reference effect, where it is one.
        int effect_value = 0;
        std::optional<skill::SkillEffectOccurType> occur_type;
        skill::SkillEffectTiming timing = skill::SkillEffectTiming::Always;
        skill::SkillTarget target = skill::SkillTarget::Owner;
        skill::SkillEffectCondition condition = skill::SkillEffectCondition::Always;
        bool cancelable = false;
        BaseType base_type = None;
    };

    StatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level,
                 BaseType in_base_type = None);
    explicit StatusEffect(const Values& in_values);
    StatusEffect(const StatusEffect&) = default;
    virtual ~StatusEffect() = default;
    // Another of the class that its type asks for, which no character has yet.
    std::shared_ptr<StatusEffect> Copy() const;

    StatusEffectType status_effect_type{};
    // A part of the value it changes, or an amount when it is fixed.
    float param = 0;
    bool fixed_effect = false;
    // Seconds left, which count down only with a time limit.
    float time = 0;
    // That the other games of a co-op battle give it still.
    float told_time = 0;
    bool time_limit = true;
    bool remove_flag = false;
    // Ends with the battle.
    bool is_battle_only = false;
    bool cancelable = true;
    int level = 0;
    MasterRow<SkillEffectMasterDataBase> master_data;
    Ref<BattleComponent> owner;
    // What must hold as long as it stays, and the bound of that, in units of PERCENTAGE.
    skill::SkillEffectCondition occur_check_type = skill::SkillEffectCondition::Always;
    int occur_check_value = 0;
    // Tells effects of the same source; empty for one that has none.
    std::string skill_guid;
    BaseType base_type = None;
    int direct_type = DirectType::Icon | DirectType::Effect | DirectType::RimLight;

    void AddDirectType(int in_flags) { direct_type |= in_flags; }
    void DelDirectType(int in_flags) { direct_type &= ~in_flags; }
    void SetDirectType(int in_flags) { direct_type = in_flags; }
    bool IsDirectType(int in_flags) const { return (direct_type & in_flags) == in_flags; }
    bool IsSkillGuidIdentical(std::string_view in_guid) const {
        return !in_guid.empty() && skill_guid == in_guid;
    }
    // Effects that refer to a value change only that one; all others are asked for by their type.
    bool IsInfluence(ReferenceStatusType in_type) const;

    // Who gave it, and how much of a show it is; 0 when others are asked for.
    void SetDirectionCheckType(ObjectGroup in_group, EnemyType in_enemy_type);
    ObjectGroup GetObjectGroup() const { return object_group; }
    EnemyType GetEnemyType() const { return enemy_type; }
    int GetBuffBuffDirectionLevel(ObjectGroup in_group, EnemyType in_enemy_type) const;
    int GetBuffBuffDirectionLevel(EnemyType in_enemy_type) const;
    int GetBuffBuffDirectionLevel(ObjectGroup in_group) const;

    virtual void Update(float in_delta_time);
    // To the other games of a co-op battle. The rest happens in each, as all count the chain.
    bool IsTold() const {
        return IsDirectType(DirectType::Icon) && base_type != ChainBuff && base_type != ChainBoost;
    }
    // Ends it as every game does by itself. Of all other ends they are told.
    void RunOut() { remove_flag = has_run_out = true; }
    bool HasRunOut() const { return has_run_out; }

protected:
    // The value of its master row at its level, in the row's unit.
    int EffectValue() const;

private:
    StatusEffect(StatusEffectType type, MasterRow<SkillEffectMasterDataBase> row, int in_level,
                 BaseType in_base_type);
    void SetOccurCheckType();
    bool OccurCheck() const;

    // Of effects that refer to a value.
    std::optional<ReferenceStatusType> influence_status;
    EnemyType enemy_type{};
    ObjectGroup object_group{};
    int direction_level = 0;
    bool has_run_out = false;
};

}
