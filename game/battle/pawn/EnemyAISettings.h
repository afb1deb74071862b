#pragma once

#include "engine/core/Reflection.h"

// How enemies choose their attacks and act in groups. BattleDataAssessor loads these settings.
namespace solvane {

NAMED_ENUM(AttackConditionType, None, AttackOrder, Guard, TargetSwoon, TargetDown, TargetAttack)
NAMED_ENUM(EnemyAttackActionType, Normal, SA, SACharge, SAChargeSecond, Grapple, Guard, Special, Trample,
           Gord, Wait, NormalCombo, Anger, HPGaugeChange, Max)

struct EnemyAttackAction {
    AttackConditionType condition{};
    EnemyAttackActionType action_type{};
    // A combo begins with one action of step 1, which is drawn by weight. Then the actions with a higher step
    // follow, in the order in which they are listed. The combo ends early if one of them isn't possible.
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
    // Ids of other enemies with the same attacks.
    std::vector<int> alike;
    std::vector<EnemyAttackActionGroup> attack_action_group;
    FIELDS(EnemyAttackActionData, memo, id, alike, attack_action_group)
};

struct EnemActionSetting {
    std::vector<AttackConditionType> check_attack_condition_list;
    EnemyAttackActionData default_attack_action;
    // `attack_action_data` has the attacks of single enemies, by enemy id. `group_action_data` has the
    // attacks of enemy groups, by generate id: the server lists enemies in groups, each with a generate id.
    std::vector<EnemyAttackActionData> attack_action_data, group_action_data;
    FIELDS(EnemActionSetting, check_attack_condition_list, default_attack_action, attack_action_data,
           group_action_data)

    const EnemyAttackActionData& GetAttackActionList(int in_generate_id, int enemy_id) const;
};

// Which enemies of a group are chosen as the attackers.
NAMED_ENUM(EnemyAttackCharaLotteryType, NearestEnemy, NearestEnemyExceptFront, Boss, PriorityBossEnemy,
           PriorityMidBossEnemy, PriorityBossAndMidBossEnemy, Random)

struct EnemyGroupAIAttackCharaLottery {
    EnemyAttackCharaLotteryType type{};
    int weight = 0;
    // Maximum number of enemies that attack at once.
    int max_attacker = 1;
    FIELDS(EnemyGroupAIAttackCharaLottery, type, weight, max_attacker)
};

struct EnemyMovePointRange {
    glm::vec3 min = {0, 0, 0}, max = {0, 0, 0};
    FIELDS(EnemyMovePointRange, min, max)
};
struct EnemyMovePointData {
    // The EnemyGroupAI chooses a random waiting point in each of these ranges.
    std::vector<EnemyMovePointRange> data;
    FIELDS(EnemyMovePointData, data)
};

// The direction in which the AI moves a fighter, relative to the direction in which the fighter faces.
NAMED_ENUM(DirectionType, None, Forward, Back, Right, Left)

struct EnemyMoveDirectionLottery {
    DirectionType type{};
    int weight = 0;
    FIELDS(EnemyMoveDirectionLottery, type, weight)
};

struct EnemyGroupAISettingData {
    std::string memo;
    int generate_id = 0;
    // Ids of other groups with the same settings.
    std::vector<int> alike;
    // Seconds from the end of an attack to the next attack order, and seconds after which an unfinished
    // attack order is cancelled.
    float attack_interval_min = 0, attack_interval_max = 0;
    float attack_order_cancel_time = 5;
    std::vector<EnemyGroupAIAttackCharaLottery> chara_lotter = {{}};
    EnemyMovePointData move_point_data;
    std::vector<EnemyMoveDirectionLottery> direction_lotter;
    float move_wait_time_min = 1, move_wait_time_max = 2;
    float target_distance_min = 1, target_distance_max = 1;
    FIELDS(EnemyGroupAISettingData, memo, generate_id, alike, attack_interval_min, attack_interval_max,
           attack_order_cancel_time, chara_lotter, move_point_data, direction_lotter, move_wait_time_min,
           move_wait_time_max, target_distance_min, target_distance_max)
};

NAMED_ENUM(GoadType, Not_Goad, Goad)
NAMED_ENUM(GoadCharaType, Not_Attacker, Attacker)

// Settings for taunts: how often an enemy of a group taunts, and which enemy is chosen.
struct GoadData {
    // One outcome of the random choice whether an enemy taunts (`Goad`) or not (`Not_Goad`).
    struct GoadLottery {
        GoadType type{};
        int weight = 0;
        FIELDS(GoadLottery, type, weight)
    };
    // One outcome of the random choice of the enemy that taunts: an attacking enemy or another enemy.
    struct GoadCharaLottery {
        GoadCharaType chara_type{};
        int weight = 0;
        FIELDS(GoadCharaLottery, chara_type, weight)
    };
    float cool_time = 60;
    std::vector<GoadLottery> goad_lottery_list;
    std::vector<GoadCharaLottery> goad_chara_lottery_list;
    FIELDS(GoadData, cool_time, goad_lottery_list, goad_chara_lottery_list)
};

struct EnemyGroupAISetting {
    EnemyGroupAISettingData default_data;
    GoadData goad_data;
    std::vector<EnemyGroupAISettingData> data;
    FIELDS(EnemyGroupAISetting, default_data, goad_data, data)

    // Returns the settings of the enemy group `generate_id`. For a group without settings, returns the
    // default settings if `is_default_data` is true, and otherwise nothing.
    std::optional<EnemyGroupAISettingData> GetSettingData(int generate_id, bool is_default_data) const;
};

struct EnemyGroupAIData {
    int generate_id = 0;
    // Key of the template that contains the group's EnemyGroupAI.
    std::string asset_key;
    FIELDS(EnemyGroupAIData, generate_id, asset_key)
};

struct EnemyGroupAIListData {
    EnemyGroupAIData default_Data;
    std::vector<EnemyGroupAIData> data;
    FIELDS(EnemyGroupAIListData, default_Data, data)

    const EnemyGroupAIData& GetEnemyGroupAIData(int in_generate_id) const;
};

}
