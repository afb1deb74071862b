/*
 * Keeps one shared set of tables and answers lookups on them. A query hands out a table's full
 * contents with data(), takes one row by key with First or by position with At, or gathers
 * matching rows with All or AllWhere. The methods store nothing between calls, so a result depends
 * on the arguments and on what the tables hold at that moment. The open-banner queries also take
 * the current time from the caller, and the one for an event quest narrows the result of the
 * general one.
 */
#include "game/data/master/MissionTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/MissionRows.h"

namespace solvane {
namespace {

// These objects sit in an unnamed namespace, so code in other source files can't name them and has
// to go through the methods of MissionTables. There is one instance of each for the whole program,
// shared by all MissionTables objects.
MasterTable<ChallengeGroupMasterData> challenge_group_master("ChallengeGroupMaster");
MasterTable<ChallengeMasterData> challenge_master("ChallengeMaster");
MasterTable<ChallengeConditionsMasterData> challenge_conditions_master("ChallengeConditionsMaster");
MasterTable<ChallengeRewardMasterData> challenge_reward_master("ChallengeRewardMaster");
MasterTable<BattleChallengeGroupMasterData> battle_challenge_group("BattleChallengeGroupMaster");
MasterTable<LoginBonusMasterData> login_bonus_master("LoginBonusMaster");
MasterTable<LoginBonusScheduleMasterData> login_bonus_schedule_master("LoginBonusScheduleMaster");
MasterTable<SerialCodeMasterData> serial_code_master("SerialCodeMaster");
MasterTable<SerialCodeRewardMasterData> serial_code_reward_master("SerialCodeRewardMaster");
MasterTable<SerialCodeCondRewardMasterData> serial_code_cond_reward_master("SerialCodeCondRewardMaster");
MasterTable<AchievementMasterData> achievement("AchievementMaster");
MasterTable<LeaderboardMasterData> leaderboard("LeaderboardMaster");
MasterTable<BannerMasterData> banner("BannerMaster");
MasterTable<TopicsMasterData> topics_master("TopicsMaster");
MasterTable<TermsVersionMasterData> terms_version_master("TermsVersionMaster");
MasterTable<FunctionReleaseConditionMasterData> function_release_condition("FunctionReleaseConditionMaster");
MasterTable<MissionGroupMasterData> mission_group_master("MissionGroupMaster");
MasterTable<MissionMasterData> mission_master("MissionMaster");
MasterTable<MissionConditionsMasterData> mission_conditions_master("MissionConditionsMaster");
MasterTable<MissionRewardMasterData> mission_reward_master("MissionRewardMaster");

}

TableRows<ChallengeGroupMasterData> MissionTables::GetChallengeGroupMaster() const {
    return challenge_group_master.data();
}

MasterRow<ChallengeGroupMasterData>
MissionTables::GetChallengeGroupMasterData(int in_challenge_group_id) const {
    return challenge_group_master.First<&ChallengeGroupMasterData::challengeGroupId>(in_challenge_group_id);
}

TableRows<ChallengeMasterData> MissionTables::GetChallengeMaster() const { return challenge_master.data(); }

MasterRow<ChallengeMasterData> MissionTables::GetChallengeMasterData(int in_challenge_id) const {
    return challenge_master.First<&ChallengeMasterData::challengeId>(in_challenge_id);
}

// The argument is compared with `challengeGroupId`, so callers pass the id of a challenge group,
// despite the parameter's name. GetMissionMasterDataList has a parameter of the same name but
// matches `missionGroupId` in a different table, so the two ids aren't interchangeable.
MasterRows<ChallengeMasterData> MissionTables::GetChallengeMasterDataList(int mission_group_id) const {
    return challenge_master.All<&ChallengeMasterData::challengeGroupId>(mission_group_id);
}

TableRows<ChallengeConditionsMasterData> MissionTables::GetChallengeConditionsMaster() const {
    return challenge_conditions_master.data();
}

TableRows<ChallengeRewardMasterData> MissionTables::GetChallengeRewardMaster() const {
    return challenge_reward_master.data();
}

MasterRows<ChallengeRewardMasterData>
MissionTables::GetChallengeRewardMasterDataList(int in_challenge_id) const {
    return challenge_reward_master.All<&ChallengeRewardMasterData::challengeId>(in_challenge_id);
}

// Returns a single row, unlike GetChallengeMaster, which has a similar name but returns the whole
// table.
MasterRow<LoginBonusMasterData> MissionTables::GetLoginBonusMaster(int in_key) const {
    return login_bonus_master.First<&LoginBonusMasterData::login_bonus_id>(in_key);
}

MasterRows<LoginBonusScheduleMasterData>
MissionTables::GetLoginBonusScheduleMasterDataList(int in_key) const {
    return login_bonus_schedule_master.All<&LoginBonusScheduleMasterData::login_bonus_schedule_id>(in_key);
}

// The key is the id of the reward, not the code that a player enters. The same id can be passed to
// the next two methods, which search their own tables independently: a match here doesn't imply a
// match there.
MasterRow<SerialCodeMasterData> MissionTables::GetSerialCodeMasterData(int in_reward_id) const {
    return serial_code_master.First<&SerialCodeMasterData::serial_code_reward_id>(in_reward_id);
}

MasterRow<SerialCodeRewardMasterData> MissionTables::GetSerialCodeRewardMasterData(int in_reward_id) const {
    return serial_code_reward_master.First<&SerialCodeRewardMasterData::serial_code_reward_id>(in_reward_id);
}

MasterRow<SerialCodeCondRewardMasterData>
MissionTables::GetSerialCodeCondRewardMasterData(int in_reward_id) const {
    return serial_code_cond_reward_master.First<&SerialCodeCondRewardMasterData::serial_code_reward_id>(
        in_reward_id);
}

MasterRow<AchievementMasterData> MissionTables::GetAchievementMasterData(int in_mission_id) const {
    return achievement.First<&AchievementMasterData::mission_id>(in_mission_id);
}

TableRows<AchievementMasterData> MissionTables::GetAchievementMasterDatas() const {
    return achievement.data();
}

MasterRow<LeaderboardMasterData> MissionTables::GetLeaderboardMasterData(int in_mission_id) const {
    return leaderboard.First<&LeaderboardMasterData::mission_id>(in_mission_id);
}

TableRows<LeaderboardMasterData> MissionTables::GetLeaderboardMasterDatas() const {
    return leaderboard.data();
}

// Both columns have to match, and the values are given in the same order as the columns. For the
// argument 7, a row with the value 7 but another transition type is passed over. The banner's
// period isn't checked, so the row may be one that GetOpenBannerMasters would leave out.
MasterRow<BannerMasterData> MissionTables::GetEventBannerMaster(int in_transition_value) const {
    return banner.First<&BannerMasterData::transition_type, &BannerMasterData::transition_value>(
        TransitionType::Event, in_transition_value);
}

MasterRow<FunctionReleaseConditionMasterData>
MissionTables::GetFunctionReleaseConditionMaster(FunctionReleaseType in_function_release_type) const {
    return function_release_condition.First<&FunctionReleaseConditionMasterData::function_release_type>(
        in_function_release_type);
}

MasterRows<MissionMasterData> MissionTables::GetMissionMasterDataList(int mission_group_id) const {
    return mission_master.All<&MissionMasterData::missionGroupId>(mission_group_id);
}

int64_t ChallengeGroupMasterData::GetOpenDateEpoch() const {
    // A group whose open date can't be parsed never opens.
    return ReadEpoch(openDate, std::numeric_limits<int64_t>::max());
}
// Passes no fallback, unlike GetOpenDateEpoch, so the result for an unreadable close date is up to
// ReadEpoch.
int64_t ChallengeGroupMasterData::GetCloseDateEpoch() const { return ReadEpoch(closeDate); }

MasterRows<BattleChallengeGroupMasterData>
MissionTables::GetBattleChallengeGroupMasterDatas(int in_group_id) const {
    auto rows =
        battle_challenge_group.All<&BattleChallengeGroupMasterData::battleChallengeGropupId>(in_group_id);
    // Callers rely on this order, which the header promises. Rows with the indexes 3, 1 and 2 in
    // the table come back as 1, 2, 3.
    rows.SortBy<&BattleChallengeGroupMasterData::challengeIndex>();
    return rows;
}

MasterRows<BannerMasterData> MissionTables::GetOpenBannerMasters(int64_t in_current_time) const {
    // The dates in the rows are compared as Japanese local time, so the caller's time is converted
    // first. Doing this once, before the search, also means that one moment decides for the whole
    // list.
    DateTime now = JapanTime(in_current_time);
    return banner.AllWhere(
        [&](const BannerMasterData& row) { return IsWithin(row.open_date, row.close_date, now); });
}

MasterRows<BannerMasterData>
MissionTables::GetOpenBannerMastersFromEventQuestId(int in_event_quest_id, int64_t in_current_time) const {
    auto rows = GetOpenBannerMasters(in_current_time);
    // Runs after the check of the period, so a row must pass both tests. The comparison is exact:
    // a banner whose `eventQuestId` is 0 isn't treated as belonging to every quest, and is kept
    // only if the caller asks for 0.
    rows.EraseIf([&](auto& row) { return row.eventQuestId != in_event_quest_id; });
    return rows;
}

int MissionTables::GetTopicsMasterCount() const { return int(topics_master.data().size()); }
// `in_num` is a position in the table, not an id. It runs from 0 to GetTopicsMasterCount() - 1, so
// with 5 topics the last one is number 4. A negative number turns into a huge index in the
// conversion to size_t and so lies beyond the end.
MasterRow<TopicsMasterData> MissionTables::GetTopicsMasterData(int in_num) const {
    return topics_master.At(size_t(in_num));
}

MasterRow<TermsVersionMasterData> MissionTables::GetTermsVersionMasterData() const {
    // The error is only logged, and the method goes on. With two rows it logs and returns the
    // first; with no rows it logs too, and the result is null.
    if (terms_version_master.data().size() != 1)
        log::Error("TermsVersionMaster ⇒ このマスターは複数レコード設定しないようにして下さい.");
    return terms_version_master.At(0);
}

}
