/*
 * Looks up rows of the team struggle and union struggle tables, which are objects local to this
 * file. Simple queries name a column as a template argument and pass the wanted value, to `First`
 * for one row or to `All` for a list. The season by date and the grade by points or id are found
 * by testing a condition on the rows instead. The grade queries depend on the table's order, from
 * lowest to highest, because they take the first or last match without comparing the matches with
 * one another.
 */
#include "game/data/master/StruggleTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/StruggleRows.h"

namespace solvane {
namespace {

MasterTable<TeamStruggleMasterData> team_struggle_master("TeamStruggleMaster");
MasterTable<TeamStruggleGradeMasterData> team_struggle_grade_master("TeamStruggleGradeMaster");
MasterTable<TeamStruggleGradeResourceMasterData>
    team_struggle_resource_master("TeamStruggleGradeResourceMaster");
MasterTable<TeamStruggleRewardMasterData> team_struggle_reward_master("TeamStruggleRewardMaster");
MasterTable<TeamStruggleCharaMotionMasterData>
    team_struggle_chara_motion_master("TeamStruggleCharaMotionMaster");
MasterTable<UnionStruggleMasterData> union_struggle_master("UnionStruggleMaster");
MasterTable<UnionStruggleThemaPeriodMasterData>
    union_struggle_thmea_period_master("UnionStruggleThemaPeriodMaster");
MasterTable<UnionStruggleBonusStyleMasterData>
    union_struggle_bouns_style_master("UnionStruggleBonusStyleMaster");
MasterTable<UnionStruggleThemeResourceMasterData>
    union_struggle_theme_resource_master("UnionStruggleThemeResourceMaster");
MasterTable<UnionStruggleColorMasterData> union_struggle_color_master("UnionStruggleColorMaster");
MasterTable<UnionStruggleOpponentAdjustmentMasterData>
    union_struggle_opponent_adjustment_master("UnionStruggleOpponentAdjustmentMaster");

using Grade = TeamStruggleGradeMasterData;

// Gathers the matching rows and takes the last one, which is the highest grade because the table
// ascends. With `gradePoint` values of 0, 100 and 300 and a limit of 250, the first two rows match
// and the row with 100 is returned. Without a match there is no last row to take, so the result is
// null.
template <class Condition> MasterRow<Grade> LastGrade(Condition condition) {
    auto rows = team_struggle_grade_master.AllWhere(condition);
    return rows.empty() ? nullptr : rows.back();
}
}

MasterRow<TeamStruggleMasterData> StruggleTables::GetTeamStruggleMasterData(int in_key) const {
    return team_struggle_master.First<&TeamStruggleMasterData::seasonId>(in_key);
}

MasterRow<TeamStruggleGradeResourceMasterData>
StruggleTables::GetTeamStruggleGradeResourceMasterData(int in_key) const {
    return team_struggle_resource_master.First<&TeamStruggleGradeResourceMasterData::gradeId>(in_key);
}

// The key is a grade's id and not a `rewardId`, so the list can hold rows with different
// `rewardId` values.
MasterRows<TeamStruggleRewardMasterData> StruggleTables::GetTeamStruggleRewardMaster(int in_key) const {
    return team_struggle_reward_master.All<&TeamStruggleRewardMasterData::gradeId>(in_key);
}

MasterRow<UnionStruggleMasterData> StruggleTables::GetUnionStruggleMasterData(int in_thmem_id) const {
    return union_struggle_master.First<&UnionStruggleMasterData::themaId>(in_thmem_id);
}

MasterRows<UnionStruggleMasterData>
StruggleTables::GetUnionStruggleMasterDataByEventId(int in_event_id) const {
    return union_struggle_master.All<&UnionStruggleMasterData::eventId>(in_event_id);
}

MasterRows<UnionStruggleMasterData>
StruggleTables::GetUnionStruggleMasterGroupData(int in_event_id, int in_thmem_group_id) const {
    // The values must follow the order of the columns: event first, then group. Both are ints, so
    // a swap would compile and search for the wrong pair.
    return union_struggle_master
        .All<&UnionStruggleMasterData::eventId, &UnionStruggleMasterData::themaGroupId>(in_event_id,
                                                                                        in_thmem_group_id);
}

// Searches by the group alone and doesn't look at `eventId`. To get the rounds of one event, use
// GetUnionStruggleThemaPeriodMasterDatas.
MasterRow<UnionStruggleThemaPeriodMasterData>
StruggleTables::GetUnionStruggleThemaPeriodMasterData(int in_theme_group_id) const {
    return union_struggle_thmea_period_master.First<&UnionStruggleThemaPeriodMasterData::themaGroupId>(
        in_theme_group_id);
}

MasterRows<UnionStruggleThemaPeriodMasterData>
StruggleTables::GetUnionStruggleThemaPeriodMasterDatas(int in_event_id) const {
    return union_struggle_thmea_period_master.All<&UnionStruggleThemaPeriodMasterData::eventId>(in_event_id);
}

MasterRow<UnionStruggleBonusStyleMasterData>
StruggleTables::GetUnionStruggleBonusStyleMasterData(int in_theme_id) const {
    return union_struggle_bouns_style_master.First<&UnionStruggleBonusStyleMasterData::themaId>(in_theme_id);
}

MasterRow<UnionStruggleThemeResourceMasterData>
StruggleTables::GetUnionStruggleThemeResourceMasterData(int in_theme_id) const {
    return union_struggle_theme_resource_master.First<&UnionStruggleThemeResourceMasterData::themaId>(
        in_theme_id);
}

MasterRow<UnionStruggleColorMasterData>
StruggleTables::GetUnionStruggleColorMasterData(int in_theme_color_id) const {
    return union_struggle_color_master.First<&UnionStruggleColorMasterData::unionColorId>(in_theme_color_id);
}

MasterRows<UnionStruggleOpponentAdjustmentMasterData>
StruggleTables::GetUnionStruggleOpponentAdjustmentMasterData(int in_type) const {
    // Matches the type exactly. The effects with the value 4 aren't added to those of a
    // difficulty, so weakened opponents need a second query.
    return union_struggle_opponent_adjustment_master
        .All<&UnionStruggleOpponentAdjustmentMasterData::AdjustmentType>(in_type);
}

int64_t TeamStruggleMasterData::GetEndDateEpoch() const { return ReadEpoch(endDate); }

MasterRow<TeamStruggleMasterData>
StruggleTables::GetTeamStruggleMasterDataByDate(int64_t in_unix_time) const {
    // The time is converted once, when the lambda is made, and then compared with the rows.
    return team_struggle_master.FirstWhere(
        [now = JapanTime(in_unix_time)](const TeamStruggleMasterData& row) {
            // Either date can come back empty, so both are tested before they are dereferenced. A
            // row without two readable dates never counts as running.
            auto start = ReadDate(row.startDate), end = ReadDate(row.endDate);
            return start && end && IsWithin(*start, *end, now);
        });
}

MasterRow<Grade> StruggleTables::GetTeamStruggleGradeMasterData(int in_key) const {
    // Points below the lowest `gradePoint` match no row and give null.
    return LastGrade([&](const Grade& row) { return row.gradePoint <= in_key; });
}

MasterRow<Grade> StruggleTables::GetTeamStruggleGradeMasterDataByBasePoint(int in_key) const {
    // Rows whose `basePoint` is below 1 are left out, even though they would pass the second test.
    // With values of 0, 50 and 80, a key of 60 finds the row with 50, but a key of 30 finds
    // nothing.
    return LastGrade([&](const Grade& row) { return row.basePoint >= 1 && row.basePoint <= in_key; });
}

MasterRow<Grade> StruggleTables::GetTeamStruggleGradeMasterDataByGradeId(int in_key) const {
    // The first row that passes is the nearest grade only because the ids ascend with the table.
    // With ids 1, 2 and 5, a key of 3 gives grade 5, and a key of 6 gives no row.
    return team_struggle_grade_master.FirstWhere([&](const Grade& row) { return row.gradeId >= in_key; });
}

MasterRow<Grade> StruggleTables::GetTeamStruggleGradeMasterDataLeastGrade() const {
    // The lowest grade is simply the first row, so this too relies on the table's order.
    return team_struggle_grade_master.At(0);
}

std::vector<int> StruggleTables::GetTeamStruggleGradeListData() const {
    std::vector<int> grades;
    // The ids keep the table's order, from the lowest grade to the highest.
    for (const Grade& row : team_struggle_grade_master.data())
        grades.push_back(row.gradeId);
    return grades;
}

MasterRow<TeamStruggleCharaMotionMasterData>
StruggleTables::GetTeamStruggleCharaMotionMasterData(int in_key) const {
    auto own = team_struggle_chara_motion_master.First<&TeamStruggleCharaMotionMasterData::id>(in_key);
    // The result doesn't show whether the fallback was used. A caller that must know can compare
    // the row's `id` with `in_key`.
    return own ? own : team_struggle_chara_motion_master.At(0);
}

}
