/*
 * Checks the lookups of QuestTables on small tables written for the purpose, and then the game's
 * own quest content. The first tests set a few rows and compare which quests, daily groups and
 * campaigns come back, in which order, and what happens at the exact second where a period starts
 * or ends. The story test walks from quest to quest by asking which quest the finished one
 * releases. The last test compares id columns of the tables with one another and with the texts.
 */
#include "game/data/master/QuestTables.h"
#include "engine/core/Ranges.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a chapter lists the first quest of each episode, in story order") {
    // Quests 11, 12 and 15 share chapter 1 and episode 1, and 11 has two rows. The id list drops
    // the repeated 11, while GetMainQuestDatas returns all four rows. Quest 13 belongs to chapter
    // 2 and must stay out of these results.
    SetMasterRows("MainStoryQuestMaster", "mainstoryquestid,mainstorygroupid,mainepisodeid\n"
                                          "11,1,1\n12,1,1\n13,2,1\n14,1,2\n15,1,1\n11,1,1\n16,1,3\n");
    QuestTables tables;
    CHECK(tables.GetMainEpisodeIds(1) == std::vector{11, 14, 16});
    CHECK(tables.GetMainQuestIds(1, 1) == std::vector{11, 12, 15});
    CHECK(tables.GetMainQuestDatas(1, 1).size() == 4);
}

TEST_CASE("daily quests are open only on their weekday and between their start and end times") {
    SetMasterRows("DailyQuestGroupMaster", "dailyquestgroupid,dayofweek,startdate,enddate\n"
                                           "1,0,2026-05-03 10:00:00,2026-05-10 10:00:00\n"
                                           "2,7,2026-01-01 00:00:00,2027-01-01 00:00:00\n"
                                           "3,1,2026-01-01 00:00:00,2027-01-01 00:00:00\n");
    QuestTables tables;
    // Joins the ids in the order in which the groups are returned, so "12" means group 1 followed
    // by group 2.
    auto open = [&](DateTime now) {
        std::string groups;
        for (auto group : tables.GetOpenDailyQuestGroupMaster(now))
            groups += std::to_string(group->dailyQuestGroupId);
        return groups;
    };
    // 3 May 2026 is a Sunday. Group 2 is open only on Sundays, group 3 only on Mondays, and group 1 on every
    // day from 3 May, 10:00, to 10 May, 10:00.
    CHECK(open({2026, 5, 3, 9, 59, 59}) == "2");
    CHECK(open({2026, 5, 3, 10}) == "12");
    CHECK(open({2026, 5, 4}) == "13");
    // The end time itself still counts as open, and one second later the group is closed. 10 May
    // is a Sunday again, so group 2 is open in both checks.
    CHECK(open({2026, 5, 10, 10}) == "12");
    CHECK(open({2026, 5, 10, 10, 0, 1}) == "2");

    SetMasterRows("DailyQuestMaster", "dailyquestid,dailyquestgroupid,difficultytype\n1,1,3\n2,1,1\n3,2,0\n"
                                      "4,1,1\n");
    std::string order;
    // Difficulty decides the order: quests 2 and 4 have 1, and quest 1 has 3, so it comes last.
    // Quest 3 belongs to group 2.
    for (auto quest : tables.GetDailyQuestMasters(1))
        order += std::to_string(quest->dailyQuestId);
    CHECK(order == "241");
}

TEST_CASE("daily campaigns start and end by Japan time, and campaigns with invalid dates are ignored") {
    // Campaign 1 has no readable dates. If it counted as running without limits, the first check
    // below would fail.
    SetMasterRows("DailyQuestCampaignMaster", "campaignid,opendate,closedate\n1,soon,later\n"
                                              "2,2026-05-03 10:00:00,2026-05-04 10:00:00\n");
    QuestTables tables;
    auto runs = [&](DateTime japan) { return tables.IsDailyCampaign(FromJapanTime(japan)); };
    CHECK(!runs({2026, 5, 3, 9, 59, 59}));
    CHECK(runs({2026, 5, 3, 10}));
    CHECK(runs({2026, 5, 4, 10}));
    CHECK(!runs({2026, 5, 4, 10, 0, 1}));
}

TEST_CASE("the story can be played from its first quest to its last") {
    UseMasterContent({"MainStoryQuestMaster", "QuestStepMaster", "QuestEventObjectMaster",
                      "QuestRewardGroupMaster", "QuestRewardTableMaster", "QuestFirstRewardMaster"});
    QuestTables tables;
    int played = 0;
    auto quest = tables.GetNewGameMainQuestMaster();
    for (; quest && !quest->isLastStory;
         quest = tables.GetReleaseMainQuestMasterData(quest->mainStoryQuestId)) {
        CAPTURE(quest->mainStoryQuestId);
        // Ends the walk if quests release one another in a circle. The limit allows 99 quests
        // before the last one, so a longer story needs a higher number.
        REQUIRE(++played < 100);
        int field = quest->questStartFieldId;
        for (int step = 1; step <= quest->maxStep; ++step) {
            CAPTURE(step);
            auto event = tables.GetQuestEventMaster(quest->mainStoryQuestId, step);
            // Each step ends in the field in which the next one begins.
            CHECK(tables.GetQuestStepMaster(quest->mainStoryQuestId, step)->fieldId == field);
            // A nextFieldId of 0 means that the step leaves the player in the same field.
            if (event->nextFieldId != 0) field = event->nextFieldId;
        }
        auto groups = tables.GetQuestRewardGroupMasterData(quest->rewardGroupId);
        // REQUIRE stops the test here, because the next line reads groups[0].
        REQUIRE(!groups.empty());
        CHECK(!tables.GetQuestRewardTableMasterData(groups[0]->rewardId).empty());
        CHECK(!tables.GetQuestFirstRewardMasterData(quest->firstRewardId).empty());
    }
    // The loop also ends when a quest releases no successor. Then quest is null, and the story
    // breaks off before its last quest.
    CHECK(quest);
    // The last quest isn't counted, hence the 1. A lower count means that some quest can't be
    // reached from the first one.
    CHECK(played == int(tables.GetMainQuestMaster().size()) - 1);
}

TEST_CASE("the tables for quests refer only to existing rows and texts") {
    // An entry names a column and then the places where its values may be found. The items of a
    // reward table can be items, equipment or pieces, so that entry has three.
    CheckMasterReferences({
        {"MainStoryGroupMaster.nameId", "texts/MainStoryGroup"},
        {"MainStoryQuestMaster.mainStoryGroupId", "MainStoryGroupMaster.mainStoryGroupId"},
        {"MainStoryQuestMaster.episodeName", "texts/MainStoryEpisodeName"},
        {"MainStoryQuestMaster.nameId", "texts/MainStoryQuestName"},
        {"MainStoryQuestMaster.nameId", "texts/MainStoryQuestNumber"},
        {"MainStoryQuestMaster.explanation", "texts/MainQuestExplanation"},
        {"MainStoryQuestMaster.questRestrictionId", "QuestRestrictionMaster.questRestrictionId"},
        {"QuestStepMaster.fieldId", "FieldMaster.id"},
        {"QuestStepMaster.explanation", "texts/QuestStepExplanation"},
        {"QuestEventObjectMaster.questId", "QuestStepMaster.questId"},
        {"QuestEventObjectMaster.nextFieldId", "FieldMaster.id"},
        {"QuestEventObjectMaster.eventId", "AdventureScriptMaster.id"},
        {"SubQuestMaster.subQuestId", "QuestStepMaster.questId"},
        {"SubQuestMaster.nameId", "texts/SubQuestName"},
        {"SubQuestMaster.explanation", "texts/SubQuestExplanation"},
        {"SubQuestMaster.firstRewardId", "QuestFirstRewardMaster.firstRewardId"},
        {"SubQuestMaster.rewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"SubQuestMaster.limitedQuestIdMin", "MainStoryQuestMaster.mainStoryQuestId"},
        {"QuestRewardGroupMaster.rewardId", "QuestRewardTableMaster.rewardId"},
        {"QuestRewardTableMaster.itemId", "ItemMaster.itemId", "EquipMaster.equipId", "PieceMaster.pieceId"},
        {"DailyQuestGroupMaster.nameId", "texts/DailyQuestGroup"},
        {"DailyQuestGroupMaster.nameId", "texts/DailyQuestGroupExplanation"},
        {"DailyQuestMaster.dailyQuestId", "QuestStepMaster.questId"},
        {"DailyQuestMaster.dailyQuestGroupId", "DailyQuestGroupMaster.dailyQuestGroupId"},
        {"DailyQuestMaster.nameId", "texts/DailyQuestExplanation"},
        {"DailyQuestMaster.firstRewardId", "QuestFirstRewardMaster.firstRewardId"},
        {"DailyQuestMaster.rewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"DailyQuestMaster.startConditionQuestId", "DailyQuestMaster.dailyQuestId"},
        {"DailyQuestMaster.difficultyType", "DifficultyTypeMaster.difficultyType"},
        {"DailyQuestMaster.questStartFieldId", "FieldMaster.id"},
    });
    // The ids of everything that a reward can contain.
    auto items = MasterColumn("ItemMaster.itemId");
    for (const char* others :
         {"EquipMaster.equipId", "PieceMaster.pieceId", "CharacterCostumeMaster.costumeId"})
        std::ranges::copy(MasterColumn(others), std::back_inserter(items));
    // Both columns come from the same table, so index i means the same row in each. The type
    // decides what the id refers to, which the list of column references above can't express.
    const auto types = MasterColumn("QuestFirstRewardMaster.itemType");
    const auto rewards = MasterColumn("QuestFirstRewardMaster.itemId");
    std::set<std::string> costumes;
    for (size_t i = 0; i < rewards.size(); ++i) {
        // A reward that unlocks a tutorial has the tutorial's id instead of an item's.
        CHECK_MESSAGE(
            (types[i] == std::to_string(int(ItemType::TutorialFlag)) || Contains(items, rewards[i])),
            "there is no item ", rewards[i]);
        if (types[i] == std::to_string(int(ItemType::Costume)))
            CHECK_MESSAGE(costumes.insert(rewards[i]).second, "two quests promise the costume ", rewards[i]);
    }
}
