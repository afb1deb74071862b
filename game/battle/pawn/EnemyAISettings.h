#pragma once

#include "engine/core/Fields.h"

// How enemies choose their attacks; the battle loads and holds it.
namespace solvane {

enum class AttackConditionType { None, AttackOrder, Guard, TargetSwoon, TargetDown, TargetAttack };
ENUM_NAMES(AttackConditionType, None, AttackOrder, Guard, TargetSwoon, TargetDown, TargetAttack)
enum class EnemyAttackActionType {
    Normal,
    SA,
    SACharge,
    SAChargeSecond,
    Grapple,
    Guard,
    Special,
    Trample,
    Gord,
    Wait,
    NormalCombo,
    Anger,
    HPGaugeChange,
    Max
};
ENUM_NAMES(EnemyAttackActionType, Normal, SA, SACharge, SAChargeSecond, Grapple, Guard, Special, Trample,
           Gord, Wait, NormalCombo, Anger, HPGaugeChange, Max)

struct EnemyAttackAction {
    AttackConditionType condition{};
    EnemyAttackActionType action_type{};
    // Of the sequence in which it may be chosen.
    int step = 1;
    int weight = 0;
    FIELDS(EnemyAttackAction, condition, action_type, step, weight)
};

struct EnemyAttackActionGroup {
    AttackConditionType condition{};
    int weight = 0;
    std::vector<EnemyAttackAction> action;
    FIELDS(EnemyAttackActionGroup, condition, weight, action)
};

struct EnemyAttackActionData {
    std::string memo;
    int id = 0;
    std::vector<EnemyAttackActionGroup> attack_action_group;
    FIELDS(EnemyAttackActionData, memo, id, attack_action_group)
};

struct EnemActionSetting {
    std::vector<AttackConditionType> check_attack_condition_list;
    EnemyAttackActionData default_attack_action;
    // By enemy, and by the spawn slot of a group.
    std::vector<EnemyAttackActionData> attack_action_data, group_action_data;
    FIELDS(EnemActionSetting, check_attack_condition_list, default_attack_action, attack_action_data,
           group_action_data)

    const EnemyAttackActionData& GetAttackActionList(int in_generate_id, int enemy_id) const;
};

}
