/*
 * Tests the player's state that GameDataAccessor holds: quests in progress, level bonuses for
 * style types, and missions. Each test creates a Game first and then works on the shared system
 * parameters behind the accessor. The quest and bonus updates run twice with the same input,
 * because a repeated update must leave the same state and not add to it.
 */
#include "game/data/GameDataAccessor.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a completed main quest is replaced by the next main quest") {
    Game game;
    UseMasterContent({"MainStoryQuestMaster", "BattleChallengeGroupMaster"});
    auto data = GameDataAccessor::instance();
    SystemParameters& system = *data->system;
    const int main = int(QuestTypes::Main), event = int(QuestTypes::Event), sub = int(QuestTypes::Sub);
    system.current_quest = {{1002, main, 3, 0}, {7, event, 1, 0}, {8, sub, 1, 0}};
    system.quest_status = {{1002, main, int(QuestStatusType::InProgress), {0, 0, 0}}};

    // The quest is still among the current ones, so it stays in progress.
    data->SetCurrentQuestDatas({{.questId = 1002, .questType = main}, {.questId = 0}}, 1002);
    CHECK(data->GetQuestStatusParameter(1002)->status == int(QuestStatusType::InProgress));
    // The quest has three challenge slots, so the fourth value is dropped. The 2 is stored as 1,
    // since the list records just whether a challenge is done.
    data->SetBattleChallengeStatus({2, 1, 0, 1}, 1002);
    CHECK(data->GetQuestStatusParameter(1002)->battleChallengeStatusList == std::vector<uint8_t>{1, 1, 0});

    for (int again = 0; again < 2; ++again) {
        // The new list no longer contains quest 1002, so the quest becomes Clear, and 1003 gets a
        // status entry of its own with three challenge slots. The event quest is kept although the
        // call doesn't mention it, while the sub quest is dropped. On the second round nothing may
        // be added to either list.
        data->SetCurrentQuestDatas({{.questId = 1003, .questType = main, .questParam = -1}}, 1002);
        REQUIRE(system.current_quest.size() == 2);
        CHECK(system.current_quest[0].questParam == -1);
        CHECK(system.current_quest[1].questType == event);
        REQUIRE(system.quest_status.size() == 2);
        CHECK(system.quest_status[0].status == int(QuestStatusType::Clear));
        CHECK(system.quest_status[1].questId == 1003);
        CHECK(system.quest_status[1].battleChallengeStatusList.size() == 3);
    }
    CHECK_FALSE(data->IsFreeMode());
    data->CurrentQuestClearWithFreeMode();
    CHECK(data->IsFreeMode());
}

TEST_CASE("the levels of all character styles of a type are added up to calculate the type's bonus") {
    Game game;
    SetMasterRows("StyleMaster", "styleId,styleType\n1,1\n2,1\n3,3\n");
    // A row applies once the summed level reaches needLevel, and the highest row reached counts
    // alone: at 50 the bonus is 5, not 1 + 5.
    SetMasterRows("MasteryBonusMaster", "styleType,needLevel,hpBonus\n1,0,1\n1,50,5\n1,60,6\n3,0,2\n");
    auto data = GameDataAccessor::instance();
    // Style 99 has no row in StyleMaster, so its level counts for no type. Styles 1 and 2 share
    // type 1, which gives 25 + 25 = 50.
    for (int id : {1, 2, 3, 99}) {
        data->system->style.emplace_back(id, 0);
        data->system->style.back().level = 25;
    }
    // Each calculation has to start again from zero. If the second one added to the first, type 1
    // would reach level 100 and a bonus of 6.
    for (int again = 0; again < 2; ++again) {
        data->CalcStyleLevelBonusParameters();
        CHECK(data->GetStyleLevelBonusParameter(1).level == 50);
        CHECK(data->GetStyleLevelBonusParameter(1).hp == 5);
        CHECK(data->GetStyleLevelBonusParameter(2).hp == 0);
        CHECK(data->GetStyleLevelBonusParameter(3).hp == 2);
    }
}

TEST_CASE("missions are sorted into lists of daily missions, main missions and event missions") {
    Game game;
    // Mission 4 belongs to group 99, which has no row and therefore no type, so the mission ends
    // up in none of the lists.
    SetMasterRows("ChallengeMaster", "challengeId,challengeGroupId\n1,10\n2,20\n3,30\n4,99\n");
    SetMasterRows("ChallengeGroupMaster", "challengeGroupId,challengeType\n10,1\n20,2\n30,3\n");
    ChallengeParameter& missions = GameDataAccessor::instance()->system->challenge_parameter;
    missions.AddData({{.challengeId = 1}, {.challengeId = 2}, {.challengeId = 3}, {.challengeId = 4}});
    CHECK(missions.dailyChallengeList.size() == 1);
    CHECK(missions.mainChallengeList.size() == 1);
    CHECK(missions.eventChallengeList.at(30).size() == 1);
    CHECK_FALSE(missions.IsReceive());
    missions.Clear({3, 4});
    // IsReceive is true while a cleared mission still has a reward to collect. Missions 3 and 4
    // are cleared, but collecting 3 is enough to make it false, because 4 is in no list.
    CHECK(missions.IsReceive());
    missions.Receive({3});
    CHECK_FALSE(missions.IsReceive());
    // This mission's id is in two lists. Clear looks at the daily missions first, and Receive at the main
    // ones.
    missions.mainChallengeList[1] = {};
    missions.Clear({1});
    missions.Receive({1});
    CHECK(missions.dailyChallengeList[1].clearStatus);
    CHECK_FALSE(missions.dailyChallengeList[1].receiveStatus);
    CHECK(missions.mainChallengeList[1].receiveStatus);
}
