#pragma once

#include "game/battle/skill/SkillBase.h"
#include "game/data/GameAbilityParmeter.h"

namespace solvane {

class StatusEffect;

namespace skill {

enum class SkillEffectCondition : int;

// All passive abilities of a character. They look for their conditions in one frame, and give their effects
// in the next.
class PassiveSkill final : public SkillBase {
public:
    std::vector<GameAbilityParmeter> skill_parameter_list;

    void Init(PawnObject& in_owner, std::vector<GameAbilityParmeter> in_skill_parameter_list);
    void BattleStart() override { is_battle = true; }
    void BattleEnd() override { is_battle = false; }
    // Finds out whose conditions hold.
    void Check();
    // Gives the effects of those.
    void Assignment();

    // Somebody of the same side reports what he did.
    void SkillEffectConditionNotice(const Ref<BattleController>& in_notice_controller,
                                    SkillEffectCondition in_condition);
    // Takes back what lasts only with the owner, and gives what comes with his death.
    void OwnerDead();
    void RefreshBaseStatusEffectDic();
    // Tells the effects of enemies of one kind apart.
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

    // One for each row, as it is given.
    std::vector<Effect> base_status_effect_dic;
    std::vector<Effect> add_status_effect_list;
    // Those that end with the owner.
    std::vector<Effect> removal_status_effect_list;
    std::string unique_id;
    bool is_battle = false;
    // Once for each set of abilities.
    bool add_owner_dead_status_effect = true;
};

}
}
