/*
 * Tests which event rows EventTables returns for a given moment or score, then checks the stages
 * and references in the game's own event tables. The dates in the tables are in Japanese time,
 * while the tests pass Unix milliseconds built from UTC, nine hours behind. The schedule test
 * walks the clock across each limit by single seconds to fix which limits are inclusive. The tests
 * for ranks and bonuses use unsorted rows, with rows of other groups or events between them.
 */
#include "game/data/master/EventTables.h"
#include "engine/core/DateTime.h"
#include "game/data/master/EventRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("events open and close exactly at their scheduled times, in Japanese time") {
    // In UTC, row 1 opens at midnight on 1 May, closes at midnight on 2 May and stays visible
    // until midnight on 3 May. Row 2 has no open date and counts as open from the start. Row 3 has
    // no close date: it is expected among the closed events even before its open date, and not
    // among the open ones.
    SetMasterRows("EventQuestScheduleMaster",
                  "eventquestscheduleid,eventquestid,eventquesttype,opendate,closedate,publicclosedate\n"
                  "1,7,BattleEvent,2026-05-01 09:00:00,2026-05-02 09:00:00,2026-05-03 09:00:00\n"
                  "2,8,MulitiCoop,,2026-05-01 08:59:59,2026-05-02 09:00:00\n"
                  "3,7,BattleEvent,2026-05-02 09:00:01,,2026-05-03 09:00:00\n");
    EventTables tables;
    // Joins the ids into one text, so a single comparison checks which rows were found and in
    // which order. This stays unambiguous while the ids have one digit.
    auto ids = [](const MasterRows<EventQuestScheduleMasterData>& rows) {
        std::string found;
        for (auto row : rows)
            found += std::to_string(row->eventQuestScheduleId);
        return found;
    };
    // The texts hold the expected row ids, and an empty text means that no row is expected. For
    // battle events, battles includes those that have closed but are still shown, and openBattles
    // leaves them out. In ofSeven, 0 stands for no row.
    struct Case {
        const char* name;
        DateTime time;
        const char *open, *closed, *shown, *battles, *openBattles;
        int ofSeven;
    };
    // Limits include their own second. At midnight on 2 May, row 1 is expected among the open and
    // the closed events alike, and row 2 is still shown because its public close date is that very
    // second. One second later row 1 is closed and row 2 has gone.
    for (const Case& c : {
             Case{"before", {2026, 4, 30, 23, 59, 59}, "2", "23", "2", "", "", 0},
             {"opens at midnight UTC", {2026, 5, 1}, "1", "23", "12", "1", "1", 1},
             {"last second of play", {2026, 5, 2}, "1", "123", "12", "1", "1", 1},
             {"only shown", {2026, 5, 2, 0, 0, 1}, "", "13", "13", "13", "", 1},
             {"gone", {2026, 5, 3, 0, 0, 1}, "", "", "", "", "", 0},
         }) {
        CAPTURE(c.name);
        int64_t now = c.time.UnixMilliseconds();
        CHECK(ids(tables.GetOpenEventQuestScheduleMasterDatas(now)) == c.open);
        CHECK(ids(tables.GetCloseEventQuestScheduleMasterDatas(now)) == c.closed);
        CHECK(ids(tables.GetEventQuestScheduleMasterDatas(now)) == c.shown);
        CHECK(ids(tables.GetEventQuestScheduleMasterDatas(EventQuestType::BattleEvent, now, true)) ==
              c.battles);
        CHECK(ids(tables.GetEventQuestScheduleMasterDatas(EventQuestType::BattleEvent, now, false)) ==
              c.openBattles);
        // Event 7 has two schedule rows. While both are shown, the first in the table is expected,
        // which is row 1.
        auto row = tables.GetEventQuestScheduleMasterData(7, now);
        CHECK((row ? row->eventQuestScheduleId : 0) == c.ofSeven);
    }
}

TEST_CASE("a player rises to the next event rank when the player's points reach the current rank's limit") {
    // The point of a rank is the score at which the player leaves it, so group 1 goes from rank 1
    // to rank 2 at 100 and to rank 3 at 200. The row of group 2 has to be ignored.
    SetMasterRows("MarathonEventEvaluationMaster",
                  "evaluationgroupid,evaluationtypeid,point\n1,3,300\n1,1,100\n2,9,1\n1,2,200\n");
    EventTables tables;
    // With 0 points the result is a row with the id -1 and not null. At 99 the rank is still 1,
    // and at 100 it is 2. The highest rank has no successor, so 300 and 1000 both stay at 3.
    for (auto [points, rank] : {std::pair(0, -1), {50, 1}, {99, 1}, {100, 2}, {250, 3}, {300, 3}, {1000, 3}})
        CHECK_MESSAGE(tables.GetMarathonEventEvaluationMasterDataFromPoint(1, points)->evaluationTypeId ==
                          rank,
                      points);
    // Null is returned just for a group without rows, whatever the score.
    CHECK_FALSE(tables.GetMarathonEventEvaluationMasterDataFromPoint(3, 50));
    CHECK(tables.GetMarathonEventEvaluationMasterDatas(1).at(0)->evaluationTypeId == 3);
}

TEST_CASE(
    "the event bonus of a character style begins at the scheduled time, and grows with each awakening") {
    // Five rows belong to event 7, but at the tested moment, 09:00:00 in Japan, only 1, 2 and 5
    // are in effect. Row 3 has no open date and is left out, and row 4 begins one second later.
    SetMasterRows("EventSpecialEffectMaster", "eventspecialeffectid,eventquestid,type,targetid,effectvalue,"
                                              "effectvalue1,effectvalue5,opendate\n"
                                              "1,7,102,5,0,0,0,2026-05-01 09:00:00\n"
                                              "2,7,101,5,10,20,60,2026-05-01 09:00:00\n"
                                              "3,7,101,5,0,0,0,\n"
                                              "4,7,101,5,0,0,0,2026-05-01 09:00:01\n"
                                              "5,7,102,5,0,0,0,2026-04-01 00:00:00\n"
                                              "6,8,101,5,0,0,0,2026-04-01 00:00:00\n");
    EventTables tables;
    CHECK(tables.GetEventSpecialEffectMasterDatas(7).size() == 5);
    // The rows in effect are returned in groups. Rows 1 and 5 share type 102 and form the first
    // group, in table order, and row 2 with type 101 forms the second.
    auto groups = tables.GetEventSpecialEffectMasterDatasList(7, DateTime(2026, 5, 1).UnixMilliseconds());
    REQUIRE(groups.size() == 2);
    REQUIRE(groups[0].size() == 2);
    CHECK(groups[0][1]->eventSpecialEffectId == 5);
    REQUIRE(groups[1].size() == 1);
    auto bonus = groups[1][0];
    // The argument is the number of awakenings. A value of -1 gives the plain effectvalue, 1 gives
    // effectvalue1, and 7 is above the last column and gives effectvalue5.
    CHECK(bonus->GetValue(-1) == 10);
    CHECK(bonus->GetValue(1) == 20);
    CHECK(bonus->GetValue(7) == 60);
}

TEST_CASE("every stage of an event has enemies, ranks and an affordable stamina cost") {
    UseMasterContent({"BattleEventMaster", "BattleEventQuestMaster", "MarathonEventEvaluationMaster",
                      "EventEnemyPointMaster", "EventStaminaMaster"});
    EventTables tables;
    for (const std::string& id : MasterColumn("BattleEventMaster.battleEventId")) {
        auto event = tables.GetBattleEventMasterData(std::stoi(id));
        // This is the full stamina of the event. A stage that costs more could not be started even
        // with full stamina.
        int most = tables.GetEventStaminaMasterData(event->staminaGroupId)->staminaMax;
        auto stages = tables.GetBattleEventQuestMasterDatas(event->battleEventId);
        CHECK(!stages.empty());
        for (auto stage : stages) {
            CAPTURE(stage->battleQuestId);
            CHECK(stage->consumeStamina <= most);
            CHECK(!tables.GetEventEnemyPointMasterDatas(stage->eventEnemyPointGroupId).empty());
            // The ranks from S (the best) to E. For all ranks except S, `point` is the score at which the
            // next better rank begins.
            auto ranks = tables.GetMarathonEventEvaluationMasterDatas(stage->evaluationGroupId);
            REQUIRE(ranks.size() == 6);
            // The limits have to fall strictly from the best rank to the worst. With two equal
            // limits, one of the ranks could not be reached by any score.
            for (size_t i = 1; i < ranks.size(); ++i)
                CHECK(ranks[i]->point < ranks[i - 1]->point);
            // The rank that a stage requires for skipping has to exist in the stage's own
            // evaluation group.
            CHECK(tables.GetMarathonEventEvaluationMasterDataFromEevaluationt(stage->evaluationGroupId,
                                                                              stage->skipEvaluation));
        }
    }
}

TEST_CASE("the tables for events refer only to existing rows and texts") {
    // Several entries name more than one target because their column holds ids of different kinds:
    // targetId can be a style or a piece of equipment, and eventQuestId can belong to a battle
    // event, a union event or a co-op group. The last pair turns an earlier one around, so each
    // schedule also needs a banner that leads to it.
    CheckMasterReferences({
        {"EventQuestScheduleMaster.eventQuestId", "BattleEventMaster.battleEventId",
         "UnionStruggleMaster.eventId", "MultiCoopQuestGroupMaster.multiCoopQuestGroupId"},
        {"EventQuestScheduleMaster.challengeGroupId", "ChallengeGroupMaster.challengeGroupId"},
        {"BattleEventMaster.itemId", "ItemMaster.itemId"},
        {"BattleEventMaster.tipsGroupId", "TipsMaster.tipsGroupId"},
        {"BattleEventMaster.name", "texts/MarathonEvent"},
        {"BattleEventQuestMaster.battleEventId", "BattleEventMaster.battleEventId"},
        {"BattleEventQuestMaster.name", "texts/MarathonEvent"},
        {"BattleEventQuestMaster.explanation", "texts/MarathonEvent"},
        {"BattleEventQuestMaster.startConditionQuestId", "BattleEventQuestMaster.battleQuestId"},
        {"BattleEventQuestMaster.questStartFieldId", "FieldMaster.id"},
        {"BattleEventQuestMaster.difficulty", "DifficultyTypeMaster.difficultyType"},
        {"BattleEventQuestMaster.skipConsumeItemId", "ItemMaster.itemId"},
        {"EventEnemyPointMaster.enemyId", "EnemyDataMaster.enemyId"},
        {"MarathonEventAdditionalTimeMaster.marathonEventAreaId", "BattleEventQuestMaster.battleQuestId"},
        {"MarathonEventEvaluationMaster.rareDropRewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"MarathonEventEvaluationMaster.dropRewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"MultiCoopQuestGroupMaster.staminaGroupId", "EventStaminaMaster.staminaGroupId"},
        {"EventStaminaMaster.staminaItemId", "ItemMaster.itemId"},
        {"EventSpecialEffectMaster.eventQuestId", "BattleEventQuestMaster.battleQuestId",
         "UnionStruggleMaster.eventId", "MultiCoopQuestGroupMaster.multiCoopQuestGroupId"},
        {"EventSpecialEffectMaster.targetId", "StyleMaster.styleId", "EquipMaster.equipId"},
        {"EventSpecialEffectMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"BannerMaster.transitionValue", "EventQuestScheduleMaster.eventQuestScheduleId",
         "GachaMaster.gachaId", "BirthdayAdvMaster.birthdayAdvId"},
        {"EventQuestScheduleMaster.eventQuestScheduleId", "BannerMaster.transitionValue"},
    });
}
