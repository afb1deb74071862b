#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct TeamStruggleCharaMotionMasterData;
struct TeamStruggleGradeMasterData;
struct TeamStruggleGradeResourceMasterData;
struct TeamStruggleMasterData;
struct TeamStruggleRewardMasterData;
struct UnionStruggleBonusStyleMasterData;
struct UnionStruggleColorMasterData;
struct UnionStruggleMasterData;
struct UnionStruggleOpponentAdjustmentMasterData;
struct UnionStruggleThemaPeriodMasterData;
struct UnionStruggleThemeResourceMasterData;

// Queries on the team struggle and the union struggle; a part of MasterDataAccessor.
class StruggleTables {
public:
    MasterRow<TeamStruggleMasterData> GetTeamStruggleMasterData(int in_key) const;
    MasterRow<TeamStruggleGradeResourceMasterData> GetTeamStruggleGradeResourceMasterData(int in_key) const;
    MasterRows<TeamStruggleRewardMasterData> GetTeamStruggleRewardMaster(int in_key) const;
    MasterRow<UnionStruggleMasterData> GetUnionStruggleMasterData(int in_thmem_id) const;
    MasterRows<UnionStruggleMasterData> GetUnionStruggleMasterDataByEventId(int in_event_id) const;
    MasterRows<UnionStruggleMasterData> GetUnionStruggleMasterGroupData(int in_event_id,
                                                                        int in_thmem_group_id) const;
    MasterRow<UnionStruggleThemaPeriodMasterData>
    GetUnionStruggleThemaPeriodMasterData(int in_theme_group_id) const;
    MasterRows<UnionStruggleThemaPeriodMasterData>
    GetUnionStruggleThemaPeriodMasterDatas(int in_event_id) const;
    MasterRow<UnionStruggleBonusStyleMasterData> GetUnionStruggleBonusStyleMasterData(int in_theme_id) const;
    MasterRow<UnionStruggleThemeResourceMasterData>
    GetUnionStruggleThemeResourceMasterData(int in_theme_id) const;
    MasterRow<UnionStruggleColorMasterData> GetUnionStruggleColorMasterData(int in_theme_color_id) const;
    MasterRows<UnionStruggleOpponentAdjustmentMasterData>
    GetUnionStruggleOpponentAdjustmentMasterData(int in_type) const;
    // The season that runs at `in_unix_time` (server time).
    MasterRow<TeamStruggleMasterData> GetTeamStruggleMasterDataByDate(int64_t in_unix_time) const;
    // The highest grade for which `in_key` points are enough. The first function compares them with
    // `gradePoint`, the second with `basePoint`.
    MasterRow<TeamStruggleGradeMasterData> GetTeamStruggleGradeMasterData(int in_key) const;
    MasterRow<TeamStruggleGradeMasterData> GetTeamStruggleGradeMasterDataByBasePoint(int in_key) const;
    // The grade with the id `in_key`, or else the next higher grade.
    MasterRow<TeamStruggleGradeMasterData> GetTeamStruggleGradeMasterDataByGradeId(int in_key) const;
    MasterRow<TeamStruggleGradeMasterData> GetTeamStruggleGradeMasterDataLeastGrade() const;
    std::vector<int> GetTeamStruggleGradeListData() const;
    // Returns the first row in the table if the character has no row.
    MasterRow<TeamStruggleCharaMotionMasterData> GetTeamStruggleCharaMotionMasterData(int in_key) const;
};

}
