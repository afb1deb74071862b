/*
 * Checks how StruggleTables finds grades, seasons, motions and unions, first with small
 * handwritten tables whose borders are easy to trace, then with the game's own content. Seasons
 * depend on time, so those tests work with Japan's time zone, and one of them also moves the
 * game's clock. The last test holds the references between the tables against the rows and texts
 * that exist.
 */
#include "game/data/master/StruggleTables.h"
#include "game/data/GameClock.h"
#include "game/data/master/StruggleRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a team's grade can be looked up by the team's grade points or by the team's base points") {
    SetMasterRows("TeamStruggleGradeMaster", "gradeid,gradepoint,basepoint\n10,0,0\n20,100,50\n30,300,200\n");
    StruggleTables tables;
    // Turns a missing row into 0, which is no grade's id here, so a 0 in the cases below means
    // that no row was found.
    auto id = [](const MasterRow<TeamStruggleGradeMasterData>& row) { return row ? row->gradeId : 0; };
    struct Case {
        int points, grade, byBase;
    };
    // The row with the highest threshold that the points reach wins. With 50 points, grade 20 is
    // still out of reach by grade points (100) but reached by base points (50). With -1, even the
    // lowest threshold of 0 is missed.
    for (auto [points, grade, byBase] : {Case{-1, 0, 0},
                                         {0, 10, 0},
                                         {49, 10, 0},
                                         {50, 10, 20},
                                         {99, 10, 20},
                                         {100, 20, 20},
                                         {1000, 30, 30}}) {
        CAPTURE(points);
        CHECK(id(tables.GetTeamStruggleGradeMasterData(points)) == grade);
        CHECK(id(tables.GetTeamStruggleGradeMasterDataByBasePoint(points)) == byBase);
    }
    // The id needn't exist: the lookup gives the next grade at or above it, so 15 leads to 20.
    // Above the last grade there is nothing to find.
    CHECK(id(tables.GetTeamStruggleGradeMasterDataByGradeId(15)) == 20);
    CHECK(id(tables.GetTeamStruggleGradeMasterDataByGradeId(30)) == 30);
    CHECK(id(tables.GetTeamStruggleGradeMasterDataByGradeId(31)) == 0);
    CHECK(id(tables.GetTeamStruggleGradeMasterDataLeastGrade()) == 10);
}

TEST_CASE("a season of the team conflict begins and ends at the scheduled times in Japan's time zone") {
    // The first season ends in month 13, which is no date. It must not match, although it starts
    // before the moments asked for below.
    SetMasterRows("TeamStruggleMaster", "seasonid,startdate,enddate\n"
                                        "1,2026-01-01 09:00:00,2026-13-01 09:00:00\n"
                                        "2,2026-05-01 09:00:00,2026-06-01 09:00:00\n"
                                        "3,2026-06-01 09:00:00,2026-07-01 09:00:00\n");
    StruggleTables tables;
    // 09:00 in Japan is midnight in UTC, so the plain dates here are the same moments as the
    // table's dates.
    int64_t start = DateTime(2026, 5, 1).UnixMilliseconds(), end = DateTime(2026, 6, 1).UnixMilliseconds();
    CHECK_FALSE(tables.GetTeamStruggleMasterDataByDate(start - 1));
    CHECK(tables.GetTeamStruggleMasterDataByDate(start)->seasonId == 2);
    // A season includes its start but not its end. The last millisecond still belongs to season 2,
    // and the next one to season 3, so two seasons never overlap at the border.
    CHECK(tables.GetTeamStruggleMasterDataByDate(end - 1)->seasonId == 2);
    CHECK(tables.GetTeamStruggleMasterDataByDate(end)->seasonId == 3);
    CHECK(tables.GetTeamStruggleMasterData(2)->GetEndDateEpoch() == end);
}

TEST_CASE("a new season of the team conflict begins at most six hours after the previous season's end") {
    for (int month = 0; month < 24; ++month) {
        // Walks through two years: month 13, for example, gives 15 February 2028.
        const DateTime day(2027 + month / 12, month % 12 + 1, 15);
        CAPTURE(day.Format());
        // Each round sets the clock before it loads the table and creates new StruggleTables, so
        // no month is answered with what an earlier round left behind.
        SetFixedGameTime(FromJapanTime(day));
        UseMasterContent({"TeamStruggleMaster"});
        const StruggleTables tables;
        const auto season = tables.GetTeamStruggleMasterDataByDate(FromJapanTime(day));
        REQUIRE(season);
        const DateTime end = JapanTime(season->GetEndDateEpoch());
        // The season found on the 15th must run for at least 13 more days, so until the 28th or
        // later.
        CHECK(end >= day.AddDays(13));
        // Six hours after the end, the next season must already have begun, and it must name this
        // one as its predecessor.
        const auto next = tables.GetTeamStruggleMasterDataByDate(FromJapanTime(end.AddHours(6)));
        REQUIRE(next);
        CHECK(next->lastSeasonId == season->seasonId);
        CHECK(ReadDate(next->startDate)->Hour() == 4);
    }
    // The fixed time is shared by the whole program. Without this line it would stay set for the
    // tests that follow.
    SetFixedGameTime({});
}

TEST_CASE("characters without motions for the team conflict use the first row of the motion table") {
    StruggleTables tables;
    SetMasterRows("TeamStruggleCharaMotionMaster", "id\n101\n201\n");
    CHECK(tables.GetTeamStruggleCharaMotionMasterData(201)->id == 201);
    // The fallback is the first row in the table's order. A table without rows has none to offer,
    // so the last lookup gives null.
    CHECK(tables.GetTeamStruggleCharaMotionMasterData(999)->id == 101);
    SetMasterRows("TeamStruggleCharaMotionMaster", "id\n");
    CHECK_FALSE(tables.GetTeamStruggleCharaMotionMasterData(201));
}

TEST_CASE("every union contest offers a choice of two or three unions") {
    UseMasterContent({"UnionStruggleMaster", "UnionStruggleThemaPeriodMaster"});
    StruggleTables tables;
    for (auto period : tables.GetUnionStruggleThemaPeriodMasterDatas(4000003)) {
        CAPTURE(period->themaGroupId);
        // The dates must be readable and strictly in this order, so no phase may have a length of
        // zero.
        CHECK(*ReadDate(period->intervalDate) < *ReadDate(period->openDate));
        CHECK(*ReadDate(period->openDate) < *ReadDate(period->closeDate));
        // One row stands for one union, so the number of rows in the group is the number of
        // choices.
        size_t teams = tables.GetUnionStruggleMasterGroupData(4000003, period->themaGroupId).size();
        CHECK(teams >= 2);
        CHECK(teams <= 3);
    }
}

TEST_CASE("the tables for team conflicts and union contests refer only to existing rows and texts") {
    // A column may appear with several targets, as eventId does. Its values must then exist in
    // each of them.
    CheckMasterReferences({
        {"TeamStruggleGradeMaster.gradeId", "TeamStruggleGradeResourceMaster.gradeId"},
        {"TeamStruggleGradeResourceMaster.gradeName", "texts/TeamStruggleSystem"},
        {"TeamStruggleGradeResourceMaster.rankName", "texts/TeamStruggleSystem"},
        {"TeamStruggleRewardMaster.gradeId", "TeamStruggleGradeMaster.gradeId"},
        {"TeamStruggleRewardMaster.itemId", "ItemMaster.itemId"},
        {"TeamStruggleCharaMotionMaster.id", "AnotherCharacterMaster.anotherCharacterId"},
        {"UnionStruggleMaster.eventId", "ItemMaster.itemId"},
        {"UnionStruggleMaster.eventId", "EventQuestScheduleMaster.eventQuestId"},
        {"UnionStruggleMaster.themaGroupId", "UnionStruggleThemaPeriodMaster.themaGroupId"},
        {"UnionStruggleMaster.titleId", "HonourMaster.titleId"},
        {"UnionStruggleMaster.themaId", "UnionStruggleBonusStyleMaster.themaId"},
        {"UnionStruggleMaster.themaId", "UnionStruggleThemeResourceMaster.themaId"},
        {"UnionStruggleBonusStyleMaster.styleId", "StyleMaster.styleId"},
        {"UnionStruggleThemeResourceMaster.themeName", "texts/UnionStruggleThemeName"},
        {"UnionStruggleThemeResourceMaster.themeText", "texts/UnionStruggleThemeText"},
        {"UnionStruggleThemeResourceMaster.unionColorId", "UnionStruggleColorMaster.unionColorId"},
        {"UnionStruggleOpponentAdjustmentMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
    });
}
