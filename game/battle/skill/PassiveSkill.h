#pragma once

#include "engine/core/FunctionRef.h"
#include "game/battle/skill/SkillBase.h"
#include "game/data/GameAbilityParmeter.h"

namespace solvane {

class StatusEffect;

namespace skill {

enum class SkillEffectCondition : int;

// All passive abilities of a character. Their conditions are checked in one frame, and their effects are
// given in the next.
class PassiveSkill final : public SkillBase {
public:
    std::vector<GameAbilityParmeter> skill_parameter_list;

    void Init(PawnObject& in_owner, std::vector<GameAbilityParmeter> in_skill_parameter_list);
    void BattleStart() override { is_battle = true; }
    void BattleEnd() override { is_battle = false; }
    // Finds the effects whose conditions hold.
    void Check();
    // Applies the effects that `Check` has found to their targets.
    void Assignment();

    // Called when another character of the same side has met a condition, such as defeating an enemy.
    void SkillEffectConditionNotice(const Ref<BattleController>& in_notice_controller,
                                    SkillEffectCondition in_condition);
    // Ends the effects that last only while the owner lives, and applies the effects that the owner's death
    // triggers.
    void OwnerDead();
    void RefreshBaseStatusEffectDic();
    // Makes the ids of this character's effects unique, because enemies of the same kind have the same
    // abilities.
    void SetAbilityUniqueID(std::string in_unique_id) { unique_id = std::move(in_unique_id); }

protected:
    void OnDestroyed() override;

private:
    using Effect = std::shared_ptr<StatusEffect>;
    bool IsConditionMet(const StatusEffect& effect) const;
    bool HasTarget(const StatusEffect& effect) const;
    std::vector<Effect> CreateEffects(FunctionRef<bool(const SkillEffectMasterData&)> isWanted) const;
    std::vector<Effect> Give(const std::vector<Effect>& effects, const Ref<BattleController>& target);
    void Remember(const std::vector<Effect>& given);

    // The effects of all abilities in `skill_parameter_list`. Characters get copies of these effects.
    std::vector<Effect> base_status_effect_dic;
    std::vector<Effect> add_status_effect_list;
    // The effects that this skill has given, and that must end when the owner dies or when this skill is
    // destroyed.
    std::vector<Effect> removal_status_effect_list;
    std::string unique_id;
    bool is_battle = false;
    // True until the effects for the owner's death have been given. These effects are given only once.
    bool add_owner_dead_status_effect = true;
};

}
}
