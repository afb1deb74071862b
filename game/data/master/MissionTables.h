/*
 * Offers read-only lookups without owning any rows: the class has no data members, and its const
 * methods read tables defined in the source file. The return type tells what to expect: TableRows
 * is a whole table, MasterRow a single row that can be null, and MasterRows a list that can be
 * empty. Callers therefore test a single row before they use it.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

// Declaring the row types is enough for the signatures below and spares users of this header the
// definitions. Code that reads a row's fields has to include MissionRows.h itself.
struct AchievementMasterData;
struct BannerMasterData;
struct BattleChallengeGroupMasterData;
struct ChallengeConditionsMasterData;
struct ChallengeGroupMasterData;
struct ChallengeMasterData;
struct ChallengeRewardMasterData;
struct FunctionReleaseConditionMasterData;
struct LeaderboardMasterData;
struct LoginBonusMasterData;
struct LoginBonusScheduleMasterData;
struct MissionMasterData;
struct SerialCodeCondRewardMasterData;
struct SerialCodeMasterData;
struct SerialCodeRewardMasterData;
struct TermsVersionMasterData;
struct TopicsMasterData;
// An enum can be declared ahead like this only with a fixed underlying type, and that type must be
// the same as in the definition. Changing one means changing the other.
enum class FunctionReleaseType : uint8_t;

// Queries on missions, login bonuses, serial codes, banners and other notices; a part of MasterDataAccessor.
class MissionTables {
public:
    TableRows<ChallengeGroupMasterData> GetChallengeGroupMaster() const;
    MasterRow<ChallengeGroupMasterData> GetChallengeGroupMasterData(int in_challenge_group_id) const;
    TableRows<ChallengeMasterData> GetChallengeMaster() const;
    MasterRow<ChallengeMasterData> GetChallengeMasterData(int in_challenge_id) const;
    // Takes the id of a challenge group.
    MasterRows<ChallengeMasterData> GetChallengeMasterDataList(int mission_group_id) const;
    TableRows<ChallengeConditionsMasterData> GetChallengeConditionsMaster() const;
    TableRows<ChallengeRewardMasterData> GetChallengeRewardMaster() const;
    MasterRows<ChallengeRewardMasterData> GetChallengeRewardMasterDataList(int in_challenge_id) const;
    MasterRow<LoginBonusMasterData> GetLoginBonusMaster(int in_key) const;
    MasterRows<LoginBonusScheduleMasterData> GetLoginBonusScheduleMasterDataList(int in_key) const;
    MasterRow<SerialCodeMasterData> GetSerialCodeMasterData(int in_reward_id) const;
    MasterRow<SerialCodeRewardMasterData> GetSerialCodeRewardMasterData(int in_reward_id) const;
    MasterRow<SerialCodeCondRewardMasterData> GetSerialCodeCondRewardMasterData(int in_reward_id) const;
    MasterRow<AchievementMasterData> GetAchievementMasterData(int in_mission_id) const;
    TableRows<AchievementMasterData> GetAchievementMasterDatas() const;
    MasterRow<LeaderboardMasterData> GetLeaderboardMasterData(int in_mission_id) const;
    TableRows<LeaderboardMasterData> GetLeaderboardMasterDatas() const;
    // Finds a banner by the event it leads to, whether or not the banner is currently shown.
    MasterRow<BannerMasterData> GetEventBannerMaster(int in_transition_value) const;
    MasterRow<FunctionReleaseConditionMasterData>
    GetFunctionReleaseConditionMaster(FunctionReleaseType in_function_release_type) const;
    MasterRows<MissionMasterData> GetMissionMasterDataList(int mission_group_id) const;
    // Sorted by `challengeIndex`.
    MasterRows<BattleChallengeGroupMasterData> GetBattleChallengeGroupMasterDatas(int in_group_id) const;
    // The banners that are shown at `in_current_time` (server time).
    MasterRows<BannerMasterData> GetOpenBannerMasters(int64_t in_current_time) const;
    // The same rows as GetOpenBannerMasters, limited to one event quest. Empty if that quest has
    // no banner open at the given time.
    MasterRows<BannerMasterData> GetOpenBannerMastersFromEventQuestId(int in_event_quest_id,
                                                                      int64_t in_current_time) const;
    // Together with GetTopicsMasterData, this lets a caller walk through the topics by position,
    // starting from 0.
    int GetTopicsMasterCount() const;
    MasterRow<TopicsMasterData> GetTopicsMasterData(int in_num) const;
    // Null if the table is empty.
    MasterRow<TermsVersionMasterData> GetTermsVersionMasterData() const;
};

}
