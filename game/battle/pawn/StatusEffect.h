#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/data/SkillEffectKinds.h"
#include "game/data/StatusEffectData.h"

namespace solvane {

enum class ObjectGroup;
enum class ReferenceStatusType : int;
struct SkillEffectMasterDataBase;

// A buff, a debuff or a single event such as a heal. The character's BattleComponent adds it, updates it in
// every frame, and deletes it in the frame after `remove_flag` was set.
class StatusEffect {
public:
    using EnemyType = EnemyController::EnemyType;
    // Master tables store ratios multiplied by PERCENTAGE.
    static constexpr float PERCENTAGE = 10000;
    // The ways to display an effect, such as an icon or a text. `direct_type` combines these flags.
    using DirectType = StatusEffectDirectData::DirectType;
    // The source of the effect.
    enum BaseType { None, Skill, Ability, Equipment, FieldBuff, ChainBuff, ChainBoost };
    // Values of an effect that is in no master table.
    struct Values {
        StatusEffectType type{};
        float param = 0;
        // Empty for the default of the effect's type.
        std::optional<bool> fixed_effect;
        bool time_limit = false;
        // Seconds.
        int time = 0;
        int id = 0;
        // Id of the item that gives the effect. `skill_guid` is made from this id.
        std::optional<int64_t> instance_id;
        int level = 0;
        // Only for the types ReferenceGain and ReferenceFall: the id of a row in ReferenceEffectMasterData,
        // which says which stat the effect changes.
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
    // Makes a copy without an owner. `status_effect_type` determines the class of the copy.
    std::shared_ptr<StatusEffect> Copy() const;

    StatusEffectType status_effect_type{};
    // A ratio of the value that the effect changes, or an amount if `fixed_effect` is set.
    float param = 0;
    bool fixed_effect = false;
    // Seconds left. They count down only if `time_limit` is set.
    float time = 0;
    // Seconds left, as far as the other clients of a co-op battle know.
    float replicated_time = 0;
    bool time_limit = true;
    bool remove_flag = false;
    // Whether the effect ends with the battle.
    bool is_battle_only = false;
    bool cancelable = true;
    int level = 0;
    MasterRow<SkillEffectMasterDataBase> master_data;
    Ref<BattleComponent> owner;
    // The effect ends when this condition no longer holds.
    skill::SkillEffectCondition occur_check_type = skill::SkillEffectCondition::Always;
    // The condition's threshold. In conditions on the owner's HP, the unit is 1/10000 of the maximum HP.
    int occur_check_value = 0;
    // Identifies the source of the effect: effects from the same source have the same guid. Empty if the
    // source has no id.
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
    // Whether the effect may change the value `in_type`. Always true, except for reference effects, which
    // change only the value that they refer to.
    bool IsInfluence(ReferenceStatusType in_type) const;

    // Stores who gave the effect: the character's side and EnemyType. GetBuffBuffDirectionLevel returns 0 for
    // any other side or type.
    void SetDirectionCheckType(ObjectGroup in_group, EnemyType in_enemy_type);
    ObjectGroup GetObjectGroup() const { return object_group; }
    EnemyType GetEnemyType() const { return enemy_type; }
    // Return how strongly to show the effect. Return 0 if the character that gave the effect isn't on the
    // side `in_group`, or isn't of the type `in_enemy_type`.
    int GetBuffBuffDirectionLevel(ObjectGroup in_group, EnemyType in_enemy_type) const;
    int GetBuffBuffDirectionLevel(EnemyType in_enemy_type) const;
    int GetBuffBuffDirectionLevel(ObjectGroup in_group) const;

    virtual void Update(float in_delta_time);
    // Whether the effect is sent to the other clients of a co-op battle. Effects without an icon aren't sent.
    // Effects of chains aren't sent either, because every client counts the chains by itself.
    bool IsReplicated() const {
        return IsDirectType(DirectType::Icon) && base_type != ChainBuff && base_type != ChainBoost;
    }
    // Ends the effect without telling the other clients, because the effect runs out there by itself.
    void RunOut() { remove_flag = has_run_out = true; }
    bool HasRunOut() const { return has_run_out; }

protected:
    // The effect's value at its level, as an integer in which PERCENTAGE stands for 1.
    int EffectValue() const;

private:
    StatusEffect(StatusEffectType type, MasterRow<SkillEffectMasterDataBase> row, int in_level,
                 BaseType in_base_type);
    void SetOccurCheckType();
    bool OccurCheck() const;

    // For the types ReferenceGain and ReferenceFall, the character's value that the effect changes; empty for
    // others.
    std::optional<ReferenceStatusType> influence_status;
    EnemyType enemy_type{};
    ObjectGroup object_group{};
    int direction_level = 0;
    bool has_run_out = false;
};

}
