/*
 * These tests call QuestUtility and then check what it leaves in the shared game data: the current
 * quests, the list of sub quests with their state, and the stored status of a quest. The Story
 * fixture fills the master tables with a few rows, so that an expected value can be traced back to
 * its row. UpdateSubQuest gets the story position as arguments and changes the existing list,
 * while CrateSubquestActivedList builds the list anew from the stored data. Several cases write
 * the current quests or the list directly, to start from a given position.
 */
#include "game/quest/QuestUtility.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// Main quest 11 follows main quest 10. Sub quest 501 is offered during steps 2 to 5 of main quest 10.
struct Story : GameState {
    Story() {
        // Quest 10 refers to challenge group 7, to first reward 1 and to reward group 2. The tests
        // below follow these ids into the other tables.
        SetMasterRows("MainStoryQuestMaster", "mainStoryQuestId,battleChallengeGropupId,nameId,firstRewardId,"
                                              "rewardGroupId,time\n10,7,TEN,1,2,90\n11,0,ELEVEN,0,0,0\n");
        // Both ends of a range are a pair of quest and step. The range of 502 spans steps 1 to 99
        // of quest 10, so 502 stays offered at the steps where 501 is not.
        SetMasterRows("SubQuestMaster",
                      "subQuestId,limitedQuestIdMin,limitedStepIdMin,limitedQuestIdMax,limitedStepIdMax\n"
                      "501,10,2,10,5\n502,10,1,10,99\n");
        SetMasterRows("DailyQuestMaster", "dailyQuestId,nameId\n30,DAILY\n");
        // The number of rows decides when a quest ends: quest 10 needs two calls of AddStep, while
        // 501 and 30 need one.
        SetMasterRows("QuestStepMaster", "questId,step\n10,1\n10,2\n501,1\n30,1\n");
        // The row of group 8 belongs to no quest here. It would show up as a third challenge of
        // quest 10 if the rows weren't filtered by group.
        SetMasterRows("BattleChallengeGroupMaster",
                      "battleChallengeGropupId,challengeIndex\n7,1\n7,2\n8,1\n");
    }
    // The result points into the list itself, so don't keep it across a call that changes or
    // rebuilds the list.
    const SubQuestParameter* SubQuest(int id) {
        auto& list = System().subquest_actived_list;
        auto found = std::ranges::find(list, id, &SubQuestParameter::sub_quest_id);
        return found == list.end() ? nullptr : &*found;
    }
    // A missing sub quest gives -1, because 0 already means accepted.
    int SubQuestState(int id) { return SubQuest(id) ? SubQuest(id)->status_type : -1; }
    int Status(int id) {
        auto status = GameDataAccessor::instance()->GetQuestStatusParameter(id);
        return status ? status->status : 0;
    }
};

// These are values of status_type in the list of sub quests. They are separate from
// QuestStatusType, which Status is compared with.
constexpr int accepted = 0, offered = 1, closed = 2;

}

TEST_CASE("a quest advances from step to step until it is cleared") {
    Story story;
    CHECK(QuestUtility::GetStep(10) == 1);
    // A quest that hasn't been made current can't advance, although GetStep already reports step 1
    // for it.
    CHECK(!QuestUtility::AddStep(10, QuestTypes::Main));
    CHECK(!QuestUtility::UpdateValidStatus(0, QuestTypes::Main));

    QuestUtility::UpdateValidStatus(10, QuestTypes::Main);
    QuestUtility::UpdateValidStatus(501, QuestTypes::Sub);
    auto status = QuestUtility::UpdateQuestStatus(10, QuestTypes::Main, QuestStatusType::InProgress);
    // The list gets one zero for each of the two rows of challenge group 7.
    CHECK(status->battleChallengeStatusList == std::vector<uint8_t>{0, 0});
    CHECK(QuestUtility::AddStep(10, QuestTypes::Main)->step == 2);
    // A second call for the current quest keeps its step.
    CHECK(QuestUtility::UpdateValidStatus(10, QuestTypes::Main)->step == 2);
    CHECK(story.Status(10) == int(QuestStatusType::InProgress));
    CHECK(QuestUtility::AddStep(10, QuestTypes::Main)->step == 3);
    // Step 3 lies behind the last row of quest 10, which is step 2, and so the quest counts as
    // cleared.
    CHECK(story.Status(10) == int(QuestStatusType::Clear));
    // A cleared quest must not fall back to a lower status, so this call has no effect on the
    // stored one.
    QuestUtility::UpdateQuestStatus(10, QuestTypes::Main, QuestStatusType::Unopened);
    CHECK(story.Status(10) == int(QuestStatusType::Clear));
    // If a quest has no status yet, completing its last step sets the status to in progress, not to cleared.
    QuestUtility::AddStep(501, QuestTypes::Sub);
    CHECK(story.Status(501) == int(QuestStatusType::InProgress));

    // A new current quest replaces the previous one of the same type.
    QuestUtility::UpdateValidStatus(QuestUtility::GetNextMainQuest(10), QuestTypes::Main);
    CHECK(QuestUtility::GetCurrentMainQuest() == 11);
    // Quest 11 has taken the place of quest 10, and sub quest 501 is still in the list, as it has
    // another type.
    CHECK(story.System().current_quest.size() == 2);
    // No main quest follows 11 in the table, and 0 stands for that. UpdateValidStatus returns
    // nothing for this id, as checked at the start.
    CHECK(QuestUtility::GetNextMainQuest(11) == 0);
    QuestUtility::UpdateValidStatus(30, QuestTypes::Daily);
    QuestUtility::AddStep(30, QuestTypes::Daily);
    // Finishing the only step of a daily quest leaves its status at 0, unlike that of sub quest
    // 501 above.
    CHECK(story.Status(30) == 0);
}

TEST_CASE("a sub quest is offered only during a certain part of the main story") {
    Story story;
    struct {
        // The columns are the story step, the state of 501 after UpdateSubQuest, and its state
        // after the rebuild. Steps 2 and 5 are the ends of the range and still belong to it. At
        // step 1 the update closes the existing entry, whereas the rebuild drops it. At step 6
        // both leave it closed.
        int step, updated, rebuilt;
    } cases[] = {{1, closed, -1}, {2, offered, offered}, {5, offered, offered}, {6, closed, closed}};
    for (auto& c : cases) {
        CAPTURE(c.step);
        // The order count of 3 must survive the update, which shows that the entry is changed in
        // place and not created again.
        story.System().subquest_actived_list = {{501, offered, 3}, {502, offered, 0}};
        QuestUtility::UpdateSubQuest(10, c.step);
        CHECK(story.SubQuestState(501) == c.updated);
        CHECK(story.SubQuest(501)->order_count == 3);

        // The rebuild takes no arguments, so the story position has to be in the current quests
        // before the call.
        story.System().current_quest = {{10, int(QuestTypes::Main), c.step, 0}};
        QuestUtility::CrateSubquestActivedList();
        CHECK(story.SubQuestState(501) == c.rebuilt);
        CHECK(story.SubQuestState(502) == offered);
    }
}

TEST_CASE("an accepted sub quest is closed when the main story has advanced too far for the sub quest") {
    Story story;
    QuestUtility::UpdateSubQuest(10, 2);
    // Offering 501 for the first time also creates its status, which is Unopened until the player
    // accepts it.
    CHECK(story.Status(501) == int(QuestStatusType::Unopened));
    QuestUtility::UpdateValidStatus(501, QuestTypes::Sub);
    QuestUtility::UpdateSubQuest(10, 5);
    CHECK(story.SubQuestState(501) == accepted);
    // Quest 99 isn't in the master data, and such a position must leave accepted sub quests alone.
    QuestUtility::UpdateSubQuest(99, 1);
    CHECK(story.SubQuestState(501) == accepted);
    QuestUtility::UpdateSubQuest(10, 6);
    CHECK(story.SubQuestState(501) == closed);
    // Closing 501 also removes it from the current quests. No main quest was made current in this
    // test, so nothing remains.
    CHECK(story.System().current_quest.empty());
}

TEST_CASE("accepted sub quests remain accepted while an earlier story scene is replayed") {
    Story story;
    // These rows replace those of the fixture. Now 501 belongs to steps 2 to 9 of quest 11, and
    // 502 to everything from the start of quest 10 to step 99 of quest 11.
    SetMasterRows("SubQuestMaster",
                  "subQuestId,maxOrderCount,limitedQuestIdMin,limitedStepIdMin,"
                  "limitedQuestIdMax,limitedStepIdMax\n501,0,11,2,11,9\n502,1,10,1,11,99\n");
    QuestUtility::UpdateSubQuest(11, 2);
    QuestUtility::UpdateValidStatus(501, QuestTypes::Sub);
    // Step 1 is before the range of 501. A sub quest that is merely offered would be closed here,
    // but an accepted one has to stay.
    QuestUtility::UpdateSubQuest(11, 1);
    // Quest 10 is stored as cleared before its first step is reported again, which makes this
    // position a replay.
    QuestUtility::UpdateQuestStatus(10, QuestTypes::Main, QuestStatusType::Clear);
    QuestUtility::UpdateSubQuest(10, 1);
    CHECK(story.SubQuestState(501) == accepted);
    CHECK(story.System().current_quest.size() == 1);
    CHECK(story.SubQuestState(502) == offered);

    QuestUtility::UpdateQuestStatus(11, QuestTypes::Main, QuestStatusType::InProgress);
    QuestUtility::CrateSubquestActivedList();
    CHECK(story.SubQuestState(501) == accepted);
    CHECK(story.SubQuestState(502) == offered);
    QuestUtility::UpdateQuestStatus(502, QuestTypes::Sub, QuestStatusType::Clear);
    QuestUtility::CrateSubquestActivedList();
    // After being cleared once, 502 has reached its maxOrderCount of 1. The rebuild keeps it in
    // the list as closed, although the story position is still in its range.
    CHECK(story.SubQuestState(502) == closed);
}

TEST_CASE(
    "while an earlier scene is replayed, the sub quests that the story has unlocked are still offered") {
    Story story;
    // The two sub quests differ by one step: 501 starts at step 2 of quest 11 and 502 at step 3.
    // The story gets to step 2, so it unlocks only 501.
    SetMasterRows("SubQuestMaster", "subQuestId,maxOrderCount,limitedQuestIdMin,limitedStepIdMin,"
                                    "limitedQuestIdMax,limitedStepIdMax\n501,1,11,2,11,9\n502,1,11,3,11,9\n");
    QuestUtility::UpdateQuestStatus(10, QuestTypes::Main, QuestStatusType::Clear);
    QuestUtility::UpdateQuestStatus(11, QuestTypes::Main, QuestStatusType::InProgress);
    QuestUtility::UpdateSubQuest(11, 2);
    // The current quest now lies before both ranges, although the story had already reached step 2
    // of quest 11.
    story.System().current_quest = {{10, int(QuestTypes::Main), 1, 0}};
    // The second pass starts from the list that the first one built, and must come to the same
    // result.
    for (int fetched = 0; fetched < 2; ++fetched) {
        QuestUtility::CrateSubquestActivedList();
        CHECK(story.SubQuestState(501) == offered);
        CHECK(story.SubQuestState(502) == -1);
    }
    // A sub quest that was cleared meanwhile can't be accepted again.
    QuestUtility::UpdateQuestStatus(501, QuestTypes::Sub, QuestStatusType::Clear);
    QuestUtility::CrateSubquestActivedList();
    CHECK(story.SubQuestState(501) == closed);
    // At the first step of the story quest, the sub quest isn't offered yet.
    story.System().current_quest = {{11, int(QuestTypes::Main), 1, 0}};
    QuestUtility::CrateSubquestActivedList();
    CHECK(story.SubQuestState(501) == -1);
}

TEST_CASE("a quest's type, name and rewards come from its master table") {
    Story story;
    // The row with id 9 belongs to another reward and must not appear among the rewards of quest
    // 10.
    SetMasterRows("QuestFirstRewardMaster", "firstRewardId,itemId,itemNum\n1,2,30\n1,3010001,5\n9,2,1\n");
    SetMasterRows("QuestRewardGroupMaster", "rewardGroupId,index,rewardId\n2,1,21\n2,2,22\n");
    SetMasterRows("QuestRewardTableMaster", "rewardId,itemId,itemNum\n22,2,1\n21,12000001,100\n");
    CHECK(QuestUtility::GetQuestType(10) == QuestTypes::Main);
    CHECK(QuestUtility::GetQuestType(501) == QuestTypes::Sub);
    CHECK(QuestUtility::GetQuestType(30) == QuestTypes::Daily);
    // Daily quests have their names in the same text table as the main story.
    CHECK(QuestUtility::GetQuestTableName(30) == "MainStoryQuestName");
    CHECK(QuestUtility::GetQuestNameId(30) == "DAILY");
    CHECK(QuestUtility::GetQuestBattleTimeLimit(10) == 90);
    CHECK(QuestUtility::GetQuestType(999) == QuestTypes::None);
    // Arena battles have no quests in the master data, so an unknown quest id counts as an arena quest while
    // an arena battle is current.
    QuestUtility::UpdateValidStatus(501, QuestTypes::Arena);
    CHECK(QuestUtility::GetQuestType(999) == QuestTypes::Arena);

    auto [first, always] = QuestUtility::GetQuestRewardData(10, QuestTypes::Main);
    REQUIRE(first.size() == 2);
    CHECK(first[1].itemId == 3010001);
    CHECK(first[1].itemNum == 5);
    // Group 2 leads to rewards 21 and 22, but only 21 with its 100 items is returned. The row of
    // 22 holds item 2, which is left out here, while the first rewards keep both of their rows.
    REQUIRE(always.size() == 1);
    CHECK(always[0].itemNum == 100);
}
