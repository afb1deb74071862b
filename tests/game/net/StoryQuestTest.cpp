/*
 * Sends story and sub quest requests from the game client to a local server in the same process,
 * and checks what both sides hold afterwards. A quest begins with one start request and then takes
 * one update for each step, until the reply no longer lists it. Results are read from the reply,
 * from the client's data behind GameDataAccessor and PlayerData, and from the server's account
 * that NewPlayer returns. Several tests write to the account directly to skip earlier parts of the
 * story. The client sees such changes only after a request or a Refresh.
 */
#include "engine/device/ServiceStubs.h"
#include "game/net/api/MissionAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/platform/SVAttribution.h"
#include "game/quest/PlayStory.h"
#include "localserver/QuestProgress.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Returns a reference, so that a test can put leftovers of earlier play into the client's
// temporary data and then see whether a request has cleared them.
TempParameters& StoryTemp() { return *GameDataAccessor::instance()->temp; }

// Collects the tracking events from the notes of the service stubs, in their order. The prefix
// "attribution " has 12 characters, so the note "attribution quest_1001" becomes "quest_1001".
std::vector<std::string> Reported() {
    std::vector<std::string> reported;
    for (auto& note : ServiceStubs::Notes())
        if (note.starts_with("attribution ")) reported.push_back(note.substr(12));
    return reported;
}

// Whether the player can accept the sub quest.
bool IsOffered(int sub_quest) {
    // The list also holds sub quests with other states, so finding the id alone isn't enough.
    constexpr int offered = 1;
    return std::ranges::any_of(PlayerData().subquest_actived_list, [&](const SubQuestParameter& quest) {
        return quest.sub_quest_id == sub_quest && quest.status_type == offered;
    });
}

// Builds the request that takes the current story quest one step further. Without an argument, the
// battle has the default values of BattleChallengeParameter, where deadMember is 3 and guard is
// false.
auto Update(const BattleChallengeParameter& battle = {}) {
    return NewRequest<UpdateMainStoryQuestAPI>(60, 1000, std::vector<SkillUseStatus>{{1001, 2}}, battle);
}

}

TEST_CASE("a player who completes all steps of a story quest gets the rewards and the next story quest") {
    Game game;
    auto& player = NewPlayer(game);
    int gems = player.info.stone.freeStone;
    // Quest 1002 must be refused while 1001 isn't cleared. The refused start must not send a
    // tracking event either.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<StartMainStoryQuestAPI>(1002), ""));
    CHECK(Reported().empty());

    // These are leftovers of earlier quests. The start of 1001 must replace both reports with a
    // single new one whose second value is 0, drop the Daily timer, set the Main timer from 4 to 0
    // and put deadMember back to 3.
    StoryTemp().battle_report_list = {{QuestTypes::Sub, 7, {}}, {QuestTypes::Main, 9, {{1, {}}}}};
    StoryTemp().quest_timer_count_list = {{QuestTypes::Daily, 3.0f}, {QuestTypes::Main, 4.0f}};
    StoryTemp().battle_challenge_parameter.deadMember = 0;
    auto start = Call(game, NewRequest<StartMainStoryQuestAPI>(1001));
    REQUIRE(start);
    REQUIRE(start->currentQuestDatas.size() == 1);
    CHECK(start->currentQuestDatas[0].step == 1);
    CHECK(start->enemyDatas.size() == 2);
    CHECK_FALSE(start->fieldObjects.empty());
    CHECK(Reported() == std::vector<std::string>{"quest_1001"});
    CHECK(StoryTemp().battle_challenge_parameter.deadMember == 3);
    REQUIRE(StoryTemp().battle_report_list.size() == 1);
    CHECK(std::get<1>(StoryTemp().battle_report_list[0]) == 0);
    CHECK(StoryTemp().quest_timer_count_list == std::vector{std::pair(QuestTypes::Main, 0.0f)});

    // Quest 1001 has four steps. The start gives step 1, the next three updates lead to step 4,
    // and the fourth update ends the quest.
    REQUIRE(Call(game, Update()));
    REQUIRE(Call(game, Update()));
    // The last step has enemies of its own.
    CHECK(Call(game, Update())->enemyDatas.size() == 3);
    constexpr int talk = 100051;
    // Scenes that begin without the player talking to a character don't count as talks.
    CHECK(MissionProgress(player, talk) == 0);
    auto end = Call(game, Update());
    REQUIRE(end);
    // An empty list means that no quest is running: the next quest doesn't start by itself. That
    // is why a further update must fail below.
    CHECK(end->currentQuestDatas.empty());
    CHECK(end->firstReward.addItemList.at(0).itemNum == 100);
    CHECK(end->questReward.addItemList.size() == 2);
    CHECK(end->characterExpList.size() == 3);
    CHECK(player.info.stone.freeStone == gems + 100);
    CHECK_FALSE(CallWithRawReply(game, Update(), ""));

    Refresh(game, GetUserInfoAPI::Quest);
    auto& quests = GameDataAccessor::instance()->system->quest_status;
    // Quest 1002 is already InProgress in the status list, although the player hasn't started it
    // yet. The status list and the list of current quests are therefore separate things.
    REQUIRE(quests.size() == 2);
    CHECK(quests[0].status == int(QuestStatusType::Clear));
    CHECK(quests[1].questId == 1002);
    CHECK(quests[1].status == int(QuestStatusType::InProgress));

    REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(1002)));
    CHECK(Reported().size() == 1);

    // Writes the timers as text, such as "type:seconds ", so that the whole list can be compared
    // at once, including its order and its length.
    auto timers = [] {
        std::string text;
        for (auto& [type, seconds] : StoryTemp().quest_timer_count_list)
            text += fmt::format("{}:{} ", int(type), seconds);
        return text;
    };
    // The Daily timer makes a reset visible. A successful start leaves only the Main timer with 0,
    // so the last function checks for that and then puts the Daily timer back for the next reply.
    StoryTemp().quest_timer_count_list = {{QuestTypes::Daily, 3.0f}};
    CheckMalformedReplies(
        game, ToJson(*start), [] { return NewRequest<StartMainStoryQuestAPI>(1001); }, timers,
        [&] {
            CHECK(timers() == fmt::format("{}:0 ", int(QuestTypes::Main)));
            StoryTemp().quest_timer_count_list = {{QuestTypes::Daily, 3.0f}};
        });
}

TEST_CASE("a player who had finished the story continues with a quest that was added later") {
    Game game;
    auto& player = NewPlayer(game);
    // The player has cleared 2001. The id 2099 stood for what came after it while 2002 didn't
    // exist yet.
    constexpr int last = 2001, written = 2002, end = 2099, main = int(QuestTypes::Main);
    player.info.questStatusList = {{last, main, int(QuestStatusType::Clear)},
                                   {end, main, int(QuestStatusType::InProgress)}};
    player.info.currentQuestList = {{end, main, 1, 0}};
    localserver::ContinueStory(game.server, player);
    // ContinueStory must remove the current entry for 2099 and put 2002 in its place in the status
    // list. The list keeps its two entries, and 2002 must then be a quest that the server lets the
    // player start.
    CHECK(player.info.currentQuestList.empty());
    REQUIRE(player.info.questStatusList.size() == 2);
    CHECK(player.info.questStatusList.at(1).questId == written);
    CHECK(Call(game, NewRequest<StartMainStoryQuestAPI>(written)));
}

TEST_CASE("replaying an old scene keeps the progress of the current story quest") {
    Game game;
    auto& player = NewPlayer(game);
    // Starts a quest and returns its entry as a copy. It also requires that the reply lists a
    // single story quest, so a replay must hide the interrupted quest instead of standing next to
    // it.
    const auto start = [&](int quest) {
        const auto reply = Call(game, NewRequest<StartMainStoryQuestAPI>(quest));
        REQUIRE(reply);
        REQUIRE(reply->currentQuestDatas.size() == 1);
        return reply->currentQuestDatas[0];
    };
    // With 1001 cleared, the player can start 1002 and can also replay 1001. The update and the
    // parameter 5 then give 1002 progress that differs from a fresh start.
    player.info.questStatusList = {{1001, int(QuestTypes::Main), int(QuestStatusType::Clear)}};
    start(1002);
    REQUIRE(Call(game, Update()));
    REQUIRE(Call(game, NewRequest<SetQuestParamAPI>(int(QuestTypes::Main), 5)));
    UseMasterContent({"MainStoryQuestMaster"});
    // Sub quest 501 is available from step 2 to step 9 of quest 1002. If the client took the
    // replayed quest 1001 at step 1 as the position in the story, 501 would disappear from the
    // list.
    SetMasterRows("SubQuestMaster", "subQuestId,limitedQuestIdMin,limitedStepIdMin,limitedQuestIdMax,"
                                    "limitedStepIdMax\n501,1002,2,1002,9\n");
    Refresh(game, GetUserInfoAPI::Quest);
    // This is a reference to the client's list, so the checks in the loop see the result of each
    // Refresh.
    const auto& beside = GameDataAccessor::instance()->system->subquest_actived_list;
    REQUIRE(beside.size() == 1);
    // The second start happens while the replay is already running. It must not store the replay's
    // own progress over the saved progress of 1002.
    for (int times = 0; times < 2; ++times) {
        CHECK(start(1001).step == 1);
        Refresh(game, GetUserInfoAPI::Quest);
        CHECK(beside.size() == 1);
    }
    const auto again = start(1002);
    CHECK(again.step == 2);
    CHECK(again.questParam == 5);
    // Replay quest 1001 to its end. Quest 1002 must then continue with the step and the parameter that it had
    // before the replay.
    start(1001);
    std::vector<CurrentQuestDataAPI> current;
    // The update that ends the replay already returns the entry of 1002, so the loop stops at the
    // change of the quest id. The size is tested first because current[0] needs an entry.
    do
        current = Call(game, Update())->currentQuestDatas;
    while (current.size() == 1 && current[0].questId == 1001);
    REQUIRE(current.size() == 1);
    CHECK(current[0].questId == 1002);
    CHECK(current[0].step == 2);
    CHECK(current[0].questParam == 5);
    // Starting the current quest again, as after a lost battle, begins with its first step.
    CHECK(start(1002).step == 1);
}

TEST_CASE("repeating a story quest doesn't count for the missions that ask for several story quests") {
    Game game;
    auto& player = NewPlayer(game);
    // Plays one quest to its end. The loop compares the quest id because the end of a replay can
    // bring back another quest, which must not be advanced.
    const auto play = [&](int quest) {
        auto current = Call(game, NewRequest<StartMainStoryQuestAPI>(quest))->currentQuestDatas;
        while (!current.empty() && current[0].questId == quest)
            current = Call(game, Update())->currentQuestDatas;
    };
    constexpr int one_quest = 100101, three_quests = 100103;
    play(1001);
    // The mission for three quests opens when the reward of the first mission is collected.
    REQUIRE(Call(game, NewRequest<MissionGetAPI>(std::vector{one_quest})));
    // The first play of 1001 counts although the mission opened only afterwards, which gives 1.
    // The repeat adds nothing, and 1002 then makes it 2. If repeats counted, the numbers would be
    // 2 and 3.
    play(1001);
    CHECK(MissionProgress(player, three_quests) == 1);
    play(1002);
    CHECK(MissionProgress(player, three_quests) == 2);
}

TEST_CASE(
    "sub quests stay available if the game is restarted while the player replays an earlier story scene") {
    // The folder outlives the first Game, so the second one finds the saved accounts there. The
    // inner block ends the first Game before the second one starts.
    KeptFolder folder;
    constexpr int from_third_step = 20004;
    {
        Game game({.dataFolder = folder.path});
        auto& player = NewPlayer(game);
        UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster", "QuestStepMaster"});
        for (const int known : {1001, 1002, 1003})
            localserver::SetQuestStatus(player, known, QuestTypes::Main, QuestStatusType::Clear);
        localserver::SetQuestStatus(player, 2001, QuestTypes::Main, QuestStatusType::InProgress);
        // The player is at step 3 of quest 2001, the first step at which sub quest 20004 is
        // offered.
        player.info.currentQuestList = {{2001, int(QuestTypes::Main), 3, 0}};
        Refresh(game);
        REQUIRE(IsOffered(from_third_step));
        REQUIRE(game.Run(PlayStory(1001)));
        // Holds the lock on the server's calls until the end of the block, so that no call changes
        // the accounts while they are being saved.
        const auto held = game.server.api.LockCalls();
        game.server.accounts.Save();
    }
    const auto later = ComeBack(folder);
    // After the restart, the current quest is still the replayed 1001. The offer must therefore
    // come from the saved position in 2001.
    REQUIRE(PlayerData().current_quest.at(0).questId == 1001);
    CHECK(IsOffered(from_third_step));
}

TEST_CASE("sub quests can still be accepted between two story quests") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster"});
    localserver::SetQuestStatus(player, 1003, QuestTypes::Main, QuestStatusType::Clear);
    // A server may send an unknown quest id to say that no story quest has begun.
    player.info.currentQuestList = {{9999, int(QuestTypes::Main), 1, 0}};
    Refresh(game, GetUserInfoAPI::Quest);
    // The client must leave out the unknown quest and judge the sub quests by the cleared quest
    // 1003.
    CHECK(PlayerData().current_quest.empty());
    CHECK(IsOffered(20001));
}

TEST_CASE("the challenges of a quest's battle are evaluated, and each is rewarded once") {
    Game game;
    auto& player = NewPlayer(game);
    player.info.questStatusList = {{1002, int(QuestTypes::Main), int(QuestStatusType::Clear)}};
    // Quest 1003 has its battle at the second step. The first update must not evaluate challenges,
    // and the second one carries the result of the battle.
    auto fight = [&](const BattleChallengeParameter& battle) {
        REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(1003)));
        CHECK(Call(game, Update())->battleChallengeList.empty());
        return Call(game, Update(battle));
    };
    auto fresh = Update();
    CHECK(fresh->requestParam().deadMember == 3);
    CHECK_FALSE(fresh->requestParam().guard);
    // A bare request has guard set to true. The API must therefore overwrite it with the value of
    // the battle, or each update would claim a guard.
    CHECK(RequestUpdateMainStoryQuest().guard);

    // In the list, 2 marks a challenge met for the first time, 1 one that was met earlier, and 0
    // one that isn't met. The second battle turns {2, 0, 0} into {1, 2, 2}, so it brings two
    // rewards and not three.
    auto first = fight({});
    CHECK(first->battleChallengeList == std::vector<uint8_t>{2, 0, 0});
    CHECK(first->battleChallengeRewardList.size() == 1);
    auto second = fight({.deadMember = 0, .finishCharacterId = 1});
    CHECK(second->battleChallengeList == std::vector<uint8_t>{1, 2, 2});
    CHECK(second->battleChallengeRewardList.size() == 2);
}

TEST_CASE("in a quest with two battles, only the last battle counts for the quest's challenges") {
    Game game;
    auto& player = NewPlayer(game);
    player.info.questStatusList = {{2002, int(QuestTypes::Main), int(QuestStatusType::Clear)}};
    constexpr int last_battle = 6;
    // Each update carries this perfect result, so an earlier battle would show up in the reply if
    // the server evaluated it. The first five updates must return empty lists, and the sixth
    // evaluates all three challenges.
    const BattleChallengeParameter perfect = {.deadMember = 0, .totalHp = 100};
    // The second time is a replay of the cleared quest.
    for (const uint8_t expected : {2, 1}) {
        REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(2003)));
        for (int step = 1; step < last_battle; ++step) {
            const auto reply = Call(game, Update(perfect));
            CHECK(reply->battleChallengeList.empty());
            CHECK(reply->battleChallengeRewardList.empty());
        }
        CHECK(Call(game, Update(perfect))->battleChallengeList == std::vector<uint8_t>(3, expected));
        // One more update ends the quest, so that the second round starts it from the beginning.
        REQUIRE(Call(game, Update()));
    }
}

TEST_CASE("the player can complete a sub quest while a story quest is in progress") {
    Game game;
    auto& player = NewPlayer(game);
    REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(1001)));
    auto start = Call(game, NewRequest<StartSubQuestAPI>(20001));
    REQUIRE(start);
    // The story quest comes first in the list and the sub quest second, so the checks below read
    // index 1.
    CHECK(start->currentQuestDatas.size() == 2);
    auto visited = Call(game, NewRequest<SetQuestParamAPI>(int(QuestTypes::Sub), 5));
    REQUIRE(visited);
    CHECK(visited->currentQuestDatas.at(1).questParam == 5);
    auto update = [&] {
        return Call(game, NewRequest<UpdateSubQuestAPI>(0, 0, std::vector<SkillUseStatus>{}));
    };
    // The sub quest has three steps. Two updates keep the parameter 5, and the third one ends the
    // quest and leaves only the story quest.
    for (int step = 1; step < 3; ++step)
        CHECK(update()->currentQuestDatas.at(1).questParam == 5);
    auto end = update();
    REQUIRE(end);
    CHECK(end->currentQuestDatas.size() == 1);
    constexpr int talks = 100051;
    CHECK(MissionProgress(player, talks) == 2);
    // The expected number of rewards is the number of table rows with the id 20001, so the test
    // still holds if the table gets more rewards.
    const auto rewards = MasterColumn("QuestFirstRewardMaster.firstRewardId");
    CHECK(std::ranges::count(rewards, "20001") == int(end->firstReward.addItemList.size()));
    // The sub quest is over, so there is no entry left whose parameter could be set.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<SetQuestParamAPI>(int(QuestTypes::Sub), 1), ""));
}

TEST_CASE("the first chapter has enough sub quests to complete the 'talk with characters' mission") {
    Game game;
    auto& player = NewPlayer(game);
    for (const int known : {1001, 1002, 1003})
        localserver::SetQuestStatus(player, known, QuestTypes::Main, QuestStatusType::Clear);
    localserver::ContinueStory(game.server, player);
    UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster"});
    Refresh(game);
    constexpr int offered = 1, more_talks = 100053;
    // This is a copy, because the replies in the loop can change the client's list while it is
    // being read.
    const auto quests = PlayerData().subquest_actived_list;
    for (const SubQuestParameter& quest : quests) {
        if (quest.status_type != offered) continue;
        REQUIRE(Call(game, NewRequest<StartSubQuestAPI>(quest.sub_quest_id)));
        // The loop waits for an empty list, so it needs a player without a running story quest.
        // The position between two quests that ContinueStory leaves here provides that.
        while (!player.info.currentQuestList.empty())
            REQUIRE(Call(game, NewRequest<UpdateSubQuestAPI>(0, 0, std::vector<SkillUseStatus>{})));
    }
    const auto& missions = player.rewards.missions;
    const auto asked = std::ranges::find(missions, more_talks, &MissionData::challengeId);
    REQUIRE(asked != missions.end());
    CHECK(asked->clearStatus == 1);
}

TEST_CASE("if several tokens are configured for a tracking event, only the first token is sent") {
    Game game;
    auto service = SVAttribution::instance();
    REQUIRE(service);
    service->settings.event_list = {{{"", AttributionEvent::NameInput, "a"},
                                     {"", AttributionEvent::NameInput, "b"},
                                     {"", AttributionEvent::Download, ""}}};
    // GetEvents returns both tokens, while trackEvent sends only "a". Neither the Download event
    // nor the payment adds a report.
    CHECK(service->GetEvents(AttributionEvent::NameInput).size() == 2);
    service->trackEvent(AttributionEvent::NameInput);
    service->trackEvent(AttributionEvent::Download);
    service->trackBillingEvent(120, "JPY");
    CHECK(Reported() == std::vector<std::string>{"a"});

    // Without the list of events the game logs an error, but the quest starts.
    service->settings.event_list = {};
    NewPlayer(game);
    LoggedErrors errors;
    REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(1001)));
    CHECK(errors.texts.size() == 1);
}
