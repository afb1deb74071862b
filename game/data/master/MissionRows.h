#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

enum class ItemType : int;
NAMED_ENUM(TransitionType, None, Gacha, Event, Help, Url, BirthdayAdv, Info)
NAMED_ENUM(LoginBonusLayoutType, None, Horizontal, Grid, Normal)
NAMED_ENUM(LoginBonusPickupType, None, Normal, Pickup, Special)
enum class BattleChallengeConditionType {
    None,
    NoDamage,
    DeathNum,
    QuestClear,
    UseCombatSkill,
    TotalHP,
    FinishSPSkill,
    FinishCharacter,
    UseCharacter,
    NoGuard
};

// A group of missions.
struct ChallengeGroupMasterData {
    int challengeGroupId = 0;
    std::string nameId;
    // The tab of the mission menu: 1 daily, 2 main, 3 event, 4 title missions.
    int challengeType = 0;
    std::string bannerImageId, openDate, closeDate;

    // When the group opens and closes, in milliseconds since 1970.
    int64_t GetOpenDateEpoch() const;
    int64_t GetCloseDateEpoch() const;
    FIELDS(ChallengeGroupMasterData, challengeGroupId, nameId, challengeType, bannerImageId, openDate,
           closeDate)
};

// A mission. In the names of tables and columns, missions are called challenges.
struct ChallengeMasterData {
    int challengeId = 0;
    std::string nameId;
    int challengeGroupId = 0, openConditionsId = 0, conditionsRequiredNum = 0, displayOrder = 0;
    // 1 for a mission of free mode.
    int isTown = 0;
    FIELDS(ChallengeMasterData, challengeId, nameId, challengeGroupId, openConditionsId,
           conditionsRequiredNum, displayOrder, isTown)
};

// A condition that the player must fulfil to clear a mission.
struct ChallengeConditionsMasterData {
    int challengeConditionsId = 0, challengeId = 0, conditionsType = 0, conditionsNum = 0;
    int conditionsCharacterId = 0, conditionsCharacterStyleId = 0;
    FIELDS(ChallengeConditionsMasterData, challengeConditionsId, challengeId, conditionsType, conditionsNum,
           conditionsCharacterId, conditionsCharacterStyleId)
};

// A reward of the mission `challengeId`.
struct ChallengeRewardMasterData {
    int challengeRewardId = 0, challengeId = 0, itemId = 0;
    int itemType = 0;
    int itemNum = 0;
    FIELDS(ChallengeRewardMasterData, challengeRewardId, challengeId, itemId, itemType, itemNum)
};

// A battle challenge (extra goal) of main story quests. A quest refers to its group of challenges by
// `battleChallengeGropupId`.
struct BattleChallengeGroupMasterData {
    int battleChallengeGropupId = 0, challengeIndex = 0, conditionType = 0, conditionValue = 0;
    int itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(BattleChallengeGroupMasterData, battleChallengeGropupId, challengeIndex, conditionType,
           conditionValue, itemType, itemId, itemNum)
};

struct LoginBonusMasterData {
    int login_bonus_id = 0, login_bonus_schedule_id = 0;
    std::string name_id, background_id;
    LoginBonusLayoutType layout_type{};
    DateTime open_date, close_date;
    bool is_loop = false;
    int display_priority = 0, comeback_days = 0;
    FIELDS(LoginBonusMasterData, login_bonus_id, login_bonus_schedule_id, name_id, background_id, layout_type,
           open_date, close_date, is_loop, display_priority, comeback_days)
};

// The reward after a number of login days, in a login bonus schedule.
struct LoginBonusScheduleMasterData {
    int login_bonus_schedule_id = 0, login_days = 0;
    LoginBonusPickupType pickup_type{};
    ItemType item_type{};
    int item_id = 0, item_num = 0;
    FIELDS(LoginBonusScheduleMasterData, login_bonus_schedule_id, login_days, pickup_type, item_type, item_id,
           item_num)
};

// A serial-code campaign.
struct SerialCodeMasterData {
    int serial_code_id = 0, serial_code_reward_id = 0;
    std::string open_date, close_date;
    FIELDS(SerialCodeMasterData, serial_code_id, serial_code_reward_id, open_date, close_date)
};

// An item in a set of rewards for a serial code.
struct SerialCodeRewardMasterData {
    int serial_code_reward_id = 0, reward_index = 0, item_type = 0, item_id = 0, item_num = 0;
    FIELDS(SerialCodeRewardMasterData, serial_code_reward_id, reward_index, item_type, item_id, item_num)
};

// A set of rewards that a serial-code campaign gives.
struct SerialCodeCondRewardMasterData {
    int serial_code_reward_id = 0, serial_code_id = 0;
    FIELDS(SerialCodeCondRewardMasterData, serial_code_reward_id, serial_code_id)
};

// The platform's achievement that is reported when a mission is cleared.
struct AchievementMasterData {
    std::string achievement_id;
    int percent = 0, mission_id = 0;
    FIELDS(AchievementMasterData, achievement_id, percent, mission_id)
};

// A banner on the home screen.
struct BannerMasterData {
    int banner_id = 0;
    std::string banner_image_id;
    TransitionType transition_type{};
    int transition_value = 0;
    std::string transition_url;
    int priority = 0;
    std::string type_text_id, name_id;
    DateTime open_date, close_date;
    int eventQuestId = 0;
    FIELDS(BannerMasterData, banner_id, banner_image_id, transition_type, transition_value, transition_url,
           priority, type_text_id, name_id, open_date, close_date, eventQuestId)
};

// A tip shown while loading.
struct TopicsMasterData {
    int id = 0;
    std::string titleKey, bodyKey;
    FIELDS(TopicsMasterData, id, titleKey, bodyKey)
};

// The versions of the terms of service and the privacy policy. The table has exactly one row.
struct TermsVersionMasterData {
    int temsVersion = 0, policyVersion = 0;
    FIELDS(TermsVersionMasterData, temsVersion, policyVersion)
};

// The quest that unlocks a feature of the game.
struct FunctionReleaseConditionMasterData {
    int function_release_condition_id = 0;
    uint8_t function_release_type = 0;
    int quest_id = 0;
    FIELDS(FunctionReleaseConditionMasterData, function_release_condition_id, function_release_type, quest_id)
};

struct LeaderboardMasterData : AchievementMasterData {
    DERIVED_FIELDS(LeaderboardMasterData, AchievementMasterData)
};

// Unused: no master table has rows of this type.
struct RewardMasterData {
    int reward_id = 0, reward_group_id = 0, reward_item_id = 0, reward_item_num = 0;
    FIELDS(RewardMasterData, reward_id, reward_group_id, reward_item_id, reward_item_num)
};

// A group of an older kind of missions. The game shows the missions in ChallengeMasterData instead.
struct MissionGroupMasterData {
    int missionGroupId = 0;
    std::string nameId;
    int missionType = 0;
    std::string openDate, closeDate;
    FIELDS(MissionGroupMasterData, missionGroupId, nameId, missionType, openDate, closeDate)
};

struct MissionMasterData {
    int missionId = 0;
    std::string nameId;
    int missionGroupId = 0, openConditionsId = 0, conditionsRequiredNum = 0, displayOrder = 0;
    FIELDS(MissionMasterData, missionId, nameId, missionGroupId, openConditionsId, conditionsRequiredNum,
           displayOrder)
};

struct MissionConditionsMasterData {
    int missionConditionsId = 0, missionId = 0, conditionsType = 0, conditionsNum = 0;
    int conditionsCharacterId = 0, conditionsCharacterStyleId = 0;
    FIELDS(MissionConditionsMasterData, missionConditionsId, missionId, conditionsType, conditionsNum,
           conditionsCharacterId, conditionsCharacterStyleId)
};

struct MissionRewardMasterData {
    int missionRewardId = 0, missionId = 0, itemId = 0, itemType = 0, itemNum = 0;
    FIELDS(MissionRewardMasterData, missionRewardId, missionId, itemId, itemType, itemNum)
};

}
