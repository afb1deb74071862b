#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// A season of the team struggle.
struct TeamStruggleMasterData {
    int seasonId = 0, lastSeasonId = 0, battleRewardId = 0, rewardId = 0;
    std::string startDate, endDate;

    // When the season ends, in milliseconds since 1970.
    int64_t GetEndDateEpoch() const;
    FIELDS(TeamStruggleMasterData, seasonId, lastSeasonId, battleRewardId, rewardId, startDate, endDate)
};

// A grade that players reach in the team struggle. The table goes from the lowest grade to the highest.
struct TeamStruggleGradeMasterData {
    int gradeId = 0, gradePoint = 0, basePoint = 0;
    FIELDS(TeamStruggleGradeMasterData, gradeId, gradePoint, basePoint)
};

struct TeamStruggleGradeResourceMasterData {
    int gradeId = 0;
    std::string gradeName, rankName, image_addressable_name;
    FIELDS(TeamStruggleGradeResourceMasterData, gradeId, gradeName, rankName, image_addressable_name)
};

// An item that players get for their grade in a team struggle.
struct TeamStruggleRewardMasterData {
    int rewardId = 0, gradeId = 0, rewardIndex = 0, itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(TeamStruggleRewardMasterData, rewardId, gradeId, rewardIndex, itemType, itemId, itemNum)
};

// A character's motions and faces on the versus and result screens of team and union battles.
struct TeamStruggleCharaMotionMasterData {
    int id = 0;
    std::string motion_name, startMotionName, win_motion_name, lose_motion_name, draw_motion_name;
    int facialId = 0, startFacialId = 0, winFacialId = 0, loseFacialId = 0, drawFacialId = 0;
    FIELDS(TeamStruggleCharaMotionMasterData, id, motion_name, startMotionName, win_motion_name,
           lose_motion_name, draw_motion_name, facialId, startFacialId, winFacialId, loseFacialId,
           drawFacialId)
};

// A theme is a side in a union event. Each player chooses a theme, and then competes with the players of the
// other themes.
struct UnionStruggleMasterData {
    int themaId = 0, eventId = 0, themaGroupId = 0, titleId = 0;
    FIELDS(UnionStruggleMasterData, themaId, eventId, themaGroupId, titleId)
};

// A round of a union event: the group of themes (sides) among which players choose, and the period in which
// the themes compete.
struct UnionStruggleThemaPeriodMasterData {
    int eventId = 0, themaGroupId = 0;
    std::string intervalDate, openDate, closeDate;
    FIELDS(UnionStruggleThemaPeriodMasterData, eventId, themaGroupId, intervalDate, openDate, closeDate)
};

// A theme's bonus character style. The damage that players deal with this character style has a ranking of
// its own.
struct UnionStruggleBonusStyleMasterData {
    int themaId = 0, styleId = 0;
    FIELDS(UnionStruggleBonusStyleMasterData, themaId, styleId)
};

// The texts and pictures of a theme, and its set of colours.
struct UnionStruggleThemeResourceMasterData {
    int themaId = 0;
    std::string themeName, themeText, smallImageAddressableName, largeImageAddressableName;
    std::string sDChatacterAddressableName;
    int unionColorId = 0;
    FIELDS(UnionStruggleThemeResourceMasterData, themaId, themeName, themeText, smallImageAddressableName,
           largeImageAddressableName, sDChatacterAddressableName, unionColorId)
};

// The pictures of a union (background, flag, gauges) in one colour.
struct UnionStruggleColorMasterData {
    int unionColorId = 0;
    std::string unionBGAddressableName, unionFlagAddressableName, unionBarGaugeAddressableName;
    std::string unionRoundGaugeAddressableName, unionNameColorAddressableName;
    FIELDS(UnionStruggleColorMasterData, unionColorId, unionBGAddressableName, unionFlagAddressableName,
           unionBarGaugeAddressableName, unionRoundGaugeAddressableName, unionNameColorAddressableName)
};

// A status effect added to the opponent of a union battle.
struct UnionStruggleOpponentAdjustmentMasterData {
    // The difficulty at which opponents get this effect. Weakened opponents also get the effects with the
    // value 4, at every difficulty.
    int AdjustmentType = 0;
    int statusEffectId = 0, effectValue = 0;
    FIELDS(UnionStruggleOpponentAdjustmentMasterData, AdjustmentType, statusEffectId, effectValue)
};

}
