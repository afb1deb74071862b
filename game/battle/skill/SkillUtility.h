#pragma once

namespace solvane {

class BattleComponent;
class BattleController;
class StatusEffect;
enum class ObjectGroup;

namespace skill {

enum class SkillEffectCondition : int;

namespace SkillUtility {

using Group = std::vector<Ref<BattleController>>;

// Of the class that its type asks for.
std::shared_ptr<StatusEffect> CreateStatusEffect(const StatusEffect& in_status_effect);

// Conditions on how many there are of a group, how they are, and who they are beside the owner. False for all
// other conditions.
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, const Group& in_group,
                                 int in_condition_value);
bool IsGroupSkillEffectCondition(SkillEffectCondition in_check_condition,
                                 const Ref<BattleComponent>& in_owner, ObjectGroup in_object_group,
                                 int in_condition_value);

}
}
}
