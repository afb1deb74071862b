/*
 * Checks everything that brings the player rewards: login bonuses, gift codes, advertisements,
 * missions, presents and sales. Real requests change the account on the local server, and the
 * tests compare the reply, that account and the game's copy of the missions and items. Where the
 * server wouldn't produce the case in question, a test changes the account or the server's clock,
 * or passes the game an invented reply through CallWithReply. ShowMissions turns the game's
 * mission lists into one text, which the tests for mission lists and malformed replies compare.
 */
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/MissionAPI.h"
#include "game/net/api/PresentAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayLogger.h"
#include "localserver/Missions.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;
using localserver::MissionCondition;

namespace {

// The game's copy of the missions. The server's own list is in `player.rewards.missions`.
ChallengeParameter& Missions() { return PlayerData().challenge_parameter; }

// Ends each mission with a space: a mission 3 that is cleared and rewarded becomes "3cr ", and an
// empty list becomes an empty text.
std::string Show(const ChallengeParameter::List& missions) {
    std::string text;
    for (auto& [id, state] : missions)
        text += fmt::format("{}{}{} ", id, state.clearStatus ? "c" : "", state.receiveStatus ? "r" : "");
    return text;
}

// All missions as text: main, daily, title and event missions. `c` marks those that are cleared, `r` those
// whose reward was received.
std::string ShowMissions() {
    std::string text = fmt::format("{}| {}| {}|", Show(Missions().mainChallengeList),
                                   Show(Missions().dailyChallengeList), Show(Missions().titleChallengeList));
    // Each group appears even if it has no missions, so an empty group 8 adds " 8: ".
    for (auto& [group, missions] : Missions().eventChallengeList)
        text += fmt::format(" {}: {}", group, Show(missions));
    return text;
}

}

TEST_CASE("the first login of a day brings login bonuses as presents, and further logins bring none") {
    Game game;
    NewPlayer(game);
    auto first = Call(game, NewRequest<LoginBonusAPI>());
    REQUIRE(first);
    CHECK(first->newDay);
    // The game takes over the time from every login reply, also from the later one that brings no
    // bonus.
    CHECK(PlayerData().res_login_utc_time == first->timestamp);
    REQUIRE_FALSE(first->loginBonusRewardList.empty());
    CHECK(first->loginBonusRewardList[0].loginDays == 1);
    // A bonus can consist of several rewards, and each reward arrives as a present of its own. The
    // badge must show the sum.
    size_t presents = 0;
    for (auto& bonus : first->loginBonusRewardList)
        presents += bonus.rewardList.size();

    auto again = Call(game, NewRequest<LoginBonusAPI>());
    REQUIRE(again);
    CHECK_FALSE(again->newDay);
    CHECK(again->loginBonusRewardList.empty());
    CHECK(PlayerData().res_login_utc_time == again->timestamp);
    CHECK(Call(game, NewRequest<BadgeAPI>())->present == int(presents));

    CheckMalformedReplies(
        game, ToJson(*again), [] { return NewRequest<LoginBonusAPI>(); },
        [] { return std::to_string(PlayerData().res_login_utc_time); },
        [] {
            // A malformed reply may leave an odd login time behind. These calls have no result to
            // check: they only have to cope with that time.
            PlayerData().GetNowTime();
            JapanNow();
        });
}

TEST_CASE("the player can't claim gift codes and other bonuses more often than allowed") {
    Game game;
    NewPlayer(game);
    REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
    // Makes a new request for every try, so that a second use of a code isn't taken for a repeat
    // of the first.
    auto use = [&](const char* code) {
        auto api = NewRequest<SerialCodeAPI>();
        api->SetRequestParamData(code);
        return Call(game, api)->statusCode;
    };
    CHECK(use("GREATA") == 0);
    // A code works once per player, and it must be typed in the right case: in small letters it is
    // unknown.
    CHECK(use("GREATA") == 12003);
    CHECK(use("greata") == 12001);
    CHECK(use("GREATC") == 12004);
    // The fifth wrong code in a row starts a pause (12002). During the pause, the server refuses even the
    // valid code GREATB (12005).
    for (int wrong = 0; wrong < 4; ++wrong)
        CHECK(use("GREAT") == 12001);
    // The four tries in the loop and this one make five. The wrong "greata" doesn't count, since
    // GREATC came in between.
    CHECK(use("GREAT") == 12002);
    CHECK(use("GREATB") == 12005);
    // Moves the server's clock one hour ahead, after which the pause is over and the refused code
    // is still unused.
    game.server.api.clockOffset = 3600000;
    CHECK(use("GREATB") == 0);

    auto birthday = NewRequest<BirthdayEventAPI>(90031);
    CHECK(birthday->requestParam().birthdayAdvId == "90031");
    CHECK(Call(game, birthday)->rewardList.size() == 2);
    // A second request for the same birthday isn't an error, it just brings nothing.
    CHECK(Call(game, NewRequest<BirthdayEventAPI>(90031))->rewardList.empty());

    // If the reply is lost and the game repeats the request, the reward is given only once.
    game.server.api.InjectFault({.path = "/user/getAdvertisementReward", .cut = 10});
    std::optional<int> left;
    // Call isn't used here because the request can't finish by itself: the lost reply opens a
    // window, and its second button sends the request again.
    ClientAPIManager::instance()->Request(
        std::make_shared<GetAdvertisementRewardAPI>(),
        [&](const ResponceGetAdvertisementRewardData& reply) { left = reply.watchLimit; });
    game.fingers.Click(*WaitForPopup(game)->GetButton2());
    REQUIRE(game.Until([&] { return left.has_value(); }));
    // Three rewards are allowed, so two are left. If the repeated request had counted as well,
    // only one would be left.
    CHECK(*left == 2);

    for (int left = 1; left >= 0; --left) {
        auto reply = Call(game, NewRequest<GetAdvertisementRewardAPI>());
        REQUIRE(reply);
        CHECK(reply->watchLimit == left);
        CHECK(reply->rewardItem.addItemList.size() == 1);
    }
    // After the lost reply and the two requests in the loop, all three rewards are used up.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<GetAdvertisementRewardAPI>(), ""));
}

TEST_CASE("rewards that exceed the item limit become presents") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster"});
    REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
    const int most = SystemUtility::GetItemNumLimit(GameDefine::ITEM_FREE_GEM);
    // There is room for four more gems. The reward is ten, so four are added and six go to the
    // present box.
    player.info.stone.freeStone = most - 4;
    Refresh(game);
    // Removes the login bonuses, so that the first present is the one checked below.
    player.rewards.presents.clear();
    const auto paid = Call(game, NewRequest<GetAdvertisementRewardAPI>());
    REQUIRE(paid);
    CHECK(paid->rewardItem.addItemList.at(0).itemNum == 4);
    CHECK(paid->rewardItem.presentList.at(0).itemNum == 6);
    CHECK(player.rewards.presents.at(0).item.itemNum == 6);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM) == most);
}

TEST_CASE("the home's badges show free gacha draws and gacha tickets as long as there are any") {
    Game game;
    auto& player = NewPlayer(game);
    constexpr int ticket = 13000001, free_gacha = 7;
    // Both flags change between the two passes. With 0 there is no ticket and the free draws are
    // unused, and with 1 there is a ticket and ten draws have used up the free ones.
    for (const int count : {0, 1}) {
        player.Give(int(ItemType::GachaTicket), ticket, count);
        player.purchases.gachas[free_gacha].draws = 10 * count;
        const auto badge = Call(game, NewRequest<BadgeAPI>());
        CHECK(badge->gachaMark == (count > 0));
        CHECK(badge->gachaFree == (count == 0));
    }
}

TEST_CASE("a mission list from the server replaces the known missions only in the requested categories") {
    Game game;
    NewPlayer(game);
    ResponceMissionListData reply;
    // Mission 1 appears twice, and the expected "1c" shows that the first entry counts.
    reply.mainChallengeList = {{.challengeId = 1, .clearStatus = 1}, {.challengeId = 1}};
    // Only a `clearStatus` of 1 means cleared, so mission 2 appears without a "c".
    reply.dailyChallengeList = {{.challengeId = 2, .clearStatus = 2}, {.challengeId = 20}};
    reply.titleChallengeList = {{.challengeId = 3, .clearStatus = 1, .receiveStatus = 1}};
    // Group 8 has no missions but still has to appear in the table.
    reply.eventChallengeList = {{7, {{.challengeId = 4}}}, {8, {}}};
    // The reply also reports that the player has just cleared mission 20.
    reply.challengeList = {20};
    struct Row {
        // The missions to request: 0 for all, 1 daily, 2 main, 3 event, 4 title.
        int type;
        // The expected result of ShowMissions after the request.
        const char* tables;
        // The expected `timestamp` of the missions. It stays 0 until a request for all missions. After that,
        // requests for the daily missions change it, too.
        int64_t timestamp;
    };
    // The rows build on each other: each request fills in its category and leaves the others as
    // the previous rows made them.
    const Row rows[] = {
        {1, "| 2 20c | |", 0},
        {2, "1c | 2 20c | |", 0},
        {3, "1c | 2 20c | | 7: 4  8: ", 0},
        {4, "1c | 2 20c | 3cr | 7: 4  8: ", 0},
        {0, "1c | 2 20c | 3cr | 7: 4  8: ", 105},
        {1, "1c | 2 20c | 3cr | 7: 4  8: ", 106},
        {4, "1c | 2 20c | 3cr | 7: 4  8: ", 106},
    };
    // Raised before each request, so the fifth row sends 105 and the sixth 106. The last one sends
    // 107, but a request for title missions leaves the stored 106 alone.
    reply.timestamp = 100;
    for (const Row& row : rows) {
        CAPTURE(reply.timestamp);
        ++reply.timestamp;
        CallWithReply(game, NewRequest<MissionListAPI>(row.type), reply);
        CHECK(ShowMissions() == row.tables);
        CHECK(Missions().timestamp == row.timestamp);
    }
    // An empty reply to a request for all missions empties every category.
    CallWithReply(game, NewRequest<MissionListAPI>(0), {});
    CHECK(ShowMissions() == "| | |");
}

TEST_CASE("missions are cleared by playing, rewarded once, and followed by new missions") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ChallengeMaster", "ChallengeGroupMaster", "ChallengeRewardMaster"});
    REQUIRE(Call(game, NewRequest<MissionListAPI>(0)));
    REQUIRE(Missions().dailyChallengeList.contains(100201));
    // This mission opens only when the reward of mission 100001 is collected, which happens below.
    CHECK_FALSE(Missions().mainChallengeList.contains(100002));
    CHECK_FALSE(Missions().eventChallengeList.empty());
    // The event of mission group 7 has ended.
    CHECK_FALSE(Missions().eventChallengeList.contains(7));

    REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
    // The game learns from the login's reply that the mission is cleared, without asking for the
    // list again.
    CHECK(Missions().dailyChallengeList[100201].clearStatus);
    CHECK(Missions().IsReceive());
    // Stands in for the reply to a finished quest. Achieve works directly on the server's account
    // and enters the cleared missions here, so the game isn't told.
    ApiResponseStructBase later{.timestamp = Missions().timestamp};
    Achieve(game.server, player, later, MissionCondition::StoryQuest, 1, 1001);
    CHECK(std::ranges::find(later.challengeList, 100001) != later.challengeList.end());

    auto reply = Call(game, NewRequest<MissionGetAPI>(std::vector<int>{100001, 100201}));
    REQUIRE(reply);
    CHECK(reply->rewardList.addItemList.size() == 2);
    const auto rewards = MasterDataAccessor::instance()->GetChallengeRewardMasterDataList(100001);
    // The log counts by reward id, so the reward must have been entered exactly once.
    CHECK(PlayLogger::instance()->GetLog(std::to_string(rewards.at(0)->challengeRewardId)) == 1);
    CHECK(Missions().mainChallengeList[100001].receiveStatus);
    CHECK(Missions().dailyChallengeList[100201].receiveStatus);
    CHECK(Missions().mainChallengeList.contains(100002));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<MissionGetAPI>(std::vector<int>{100201}), ""));

    // The earlier reply for two missions is the pattern here. Whatever the damaged versions
    // contain, mission 100001 must stay marked as rewarded.
    CheckMalformedReplies(
        game, ToJson(*reply), [] { return NewRequest<MissionGetAPI>(std::vector<int>{100001}); },
        ShowMissions, [] { CHECK(Missions().mainChallengeList[100001].receiveStatus); });

    // When a mission is repeated, its reward can be collected again.
    ResponceMissionGetData repeated;
    // The request alone would mark the mission as rewarded. Its entry among the new missions has
    // to win, and that entry says nothing of a reward received.
    repeated.newChallengeList = {{.challengeId = 100201}};
    CallWithReply(game, NewRequest<MissionGetAPI>(std::vector<int>{100201}), repeated);
    CHECK_FALSE(Missions().dailyChallengeList[100201].receiveStatus);
}

TEST_CASE("a new mission counts story quests that were finished before it opened") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ChallengeMaster", "ChallengeGroupMaster"});
    REQUIRE(Call(game, NewRequest<MissionListAPI>(0)));
    ApiResponseStructBase later{.timestamp = Missions().timestamp};
    for (int story : {1001, 1002}) {
        // Achieve only advances missions that exist already. A later mission has to find the
        // finished quests in this list, so both must be kept up to date.
        player.info.questStatusList.push_back({story, int(QuestTypes::Main), int(QuestStatusType::Clear)});
        Achieve(game.server, player, later, MissionCondition::StoryQuest, 1, story);
    }
    // Collecting the rewards of these missions opens two more: one for story quest 1002, and one for three
    // finished story quests.
    REQUIRE(Call(game, NewRequest<MissionGetAPI>(std::vector<int>{100001, 100101})));
    // Quest 1002 was finished before, so this mission is cleared from the moment it opens.
    CHECK(Missions().mainChallengeList.at(100002).clearStatus);
    const auto& missions = player.rewards.missions;
    // Two of the three required quests are done. The progress is read from the server's account.
    CHECK(std::ranges::find(missions, 100103, &MissionData::challengeId)->progress == 2);
}

TEST_CASE("taking a picture in AR mode completes only the mission for AR pictures") {
    Game game;
    NewPlayer(game);
    REQUIRE(Call(game, NewRequest<MissionListAPI>(0)));
    auto report = NewRequest<MissionReportAPI>();
    // Both flags are set on purpose: the one for AR must win, so mission 100207 stays open.
    report->SetRequestParamGallery(true);
    report->SetRequestParamAR(true);
    REQUIRE(Call(game, report));
    CHECK(Missions().dailyChallengeList.at(100206).clearStatus);
    CHECK_FALSE(Missions().dailyChallengeList.at(100207).clearStatus);
}

TEST_CASE("collected presents move from the present box to the history") {
    Game game;
    auto& player = NewPlayer(game);
    using localserver::PresentSource;
    // The presents get the ids 1, 2 and 3 in the order in which they are sent. The first number of
    // each is the item type: gems, money and a character style.
    player.rewards.Send({5, GameDefine::ITEM_FREE_GEM, 50}, PresentSource::Apology);
    player.rewards.Send({12, GameDefine::ITEM_MONEY, 2000000000}, PresentSource::Apology);
    player.rewards.Send({101, 4001, 1}, PresentSource::Apology);
    // The positions count from 0 and the end may lie beyond the last present, so 1 to 5 returns
    // two of the three. `presentCount` is still the total.
    auto list = Call(game, NewRequest<PresentListAPI>(1, 5));
    REQUIRE(list);
    CHECK(list->presentCount == 3);
    REQUIRE(list->items.size() == 2);
    CHECK(list->items[0].item.itemId == GameDefine::ITEM_MONEY);

    auto reply = Call(game, NewRequest<PresentGetAPI>(std::vector<int64_t>{1, 2, 3}));
    REQUIRE(reply);
    CHECK(reply->presentList == std::vector<int64_t>{1, 3});
    // Two billion in money is more than the player can hold. The present isn't split but stays in
    // the box, which is why one is left at the end.
    CHECK(reply->limitList == std::vector<int64_t>{2});
    // The player receives gems, the style 4001, and pieces for awakening this style. These pieces also have
    // the id 4001.
    REQUIRE(reply->itemList.size() == 3);
    // The list gives new totals, not the amounts received: 3000 gems from the start and 50 from
    // the present.
    CHECK(reply->itemList[0].itemNum == 3050);
    CHECK(reply->itemList[2].itemNum == player.Count(4001));
    // Style 4001 belongs to character 4, whom the player didn't have yet.
    CHECK(reply->newCharacterIdList == std::vector<int>{4});
    CHECK(Call(game, NewRequest<PresentLogAPI>(0, 99))->presentCount == 2);
    CHECK(Call(game, NewRequest<PresentListAPI>(0, 99))->presentCount == 1);
}

TEST_CASE("an empty present box gives an empty list for every requested range of presents") {
    Game game;
    NewPlayer(game);
    // The ranges include reversed and negative ones. For the last, the number of positions is too
    // large for an int, so the server can't simply subtract the ends.
    for (auto [first, last] : {std::pair(0, 99), {0, 0}, {-5, -9}, {7, 3}, {INT_MIN, INT_MAX}}) {
        CAPTURE(first);
        auto list = Call(game, NewRequest<PresentListAPI>(first, last));
        auto log = Call(game, NewRequest<PresentLogAPI>(first, last));
        // doctest can't take apart an expression with `&&`, so the inner parentheses turn it into
        // a single value.
        REQUIRE((list && log));
        CHECK((list->items.empty() && log->items.empty()));
    }
}

TEST_CASE("if the connection fails while presents are received, a message without a retry button appears") {
    Game game;
    NewPlayer(game);
    // The title of the window comes from this table, so it has to be loaded before the window
    // opens.
    Task<> texts = LocalizeManager::instance()->LoadStringTableAsync("PresentMenu");
    REQUIRE(game.Until([&] { return texts.IsDone(); }));
    game.server.api.InjectFault({.path = "/present/get", .cut = 3});
    auto api = NewRequest<PresentGetAPI>(std::vector<int64_t>{1});
    std::optional<int> pressed;
    // Has to be set before Send, since the failure is reported through it.
    api->SetFailedCallback([&](int button) { pressed = button; });
    ClientAPIManager::instance()->Send(api, {});
    Ref<CommonWindow> window = WaitForPopup(game);
    CHECK(window->_titleLabel->text == "受取結果");
    CHECK_FALSE(window->GetButton1()->object().ActiveSelf());
    game.fingers.Click(*window->GetButton2());
    REQUIRE(game.Until([&] { return pressed.has_value(); }));
    // The callback counts the buttons from 0, so the second one reports 1.
    CHECK(*pressed == 1);
    // The game must not repeat the request on its own either.
    CHECK(game.server.api.CountRequests("/present/get") == 1);
}

TEST_CASE("the player can sell items, but not more than the account holds") {
    Game game;
    auto& player = NewPlayer(game);
    player.Give(int(ItemType::SkillAbilityUpgrade), 14000001, 5);
    auto sell = [](int count) {
        RequestItemSaleData request;
        request.saleItemList = {
            {.itemType = int(ItemType::SkillAbilityUpgrade), .itemId = 14000001, .itemNum = count}};
        return NewRequest<ItemSaleAPI>(request);
    };
    int money = player.info.currency;
    auto reply = Call(game, sell(3));
    REQUIRE(reply);
    // The reply gives the number left after the sale: 5 - 3 = 2.
    CHECK(reply->saleResultList.at(0).itemNum == 2);
    CHECK(reply->currencry.itemNum > money);
    // Three is one more than the player still has. Zero and negative numbers must be refused too,
    // or a sale of -5 could add items. Each refusal leaves both items and money as they were.
    for (int count : {3, 0, -5}) {
        CAPTURE(count);
        CHECK_FALSE(CallWithRawReply(game, sell(count), ""));
        CHECK(player.Count(14000001) == 2);
        CHECK(player.info.currency == reply->currencry.itemNum);
    }
}

TEST_CASE("money from a sale goes to the present box if the player can't hold more money") {
    Game game;
    auto& player = NewPlayer(game);
    constexpr int most = 999'999'999;
    player.Give(int(ItemType::SkillAbilityUpgrade), 14000001, 1);
    // There is room for just one more, so the price of the item doesn't fit completely.
    player.info.currency = most - 1;
    // The size check below must count only the present that the sale creates.
    player.rewards.presents.clear();
    RequestItemSaleData request;
    request.saleItemList = {
        {.itemType = int(ItemType::SkillAbilityUpgrade), .itemId = 14000001, .itemNum = 1}};
    const auto reply = Call(game, NewRequest<ItemSaleAPI>(request));
    REQUIRE(reply);
    CHECK(reply->currencry.itemNum == most);
    REQUIRE(player.rewards.presents.size() == 1);
    CHECK(player.rewards.presents[0].item.itemId == GameDefine::ITEM_MONEY);
    CHECK(player.rewards.presents[0].item.itemNum > 0);
}

TEST_CASE("an unreadable mission list leaves the missions unchanged") {
    Game game;
    NewPlayer(game);
    ResponceMissionListData list;
    // No real reply is used as the pattern here, so the test itself fills in the code and the
    // server's current versions.
    list.code = "0";
    list.masterVersion = game.server.Master().version;
    list.resourceVersion = game.server.api.resourceVersion;
    list.mainChallengeList = {{.challengeId = 100001, .clearStatus = 1}};
    list.eventChallengeList = {{.challengeGroupId = 4, .challengeList = {{.challengeId = 100301}}}};
    // ShowMissions serves twice: its text must stay the same, and as the final check it walks
    // through all lists once more, with its result ignored.
    CheckMalformedReplies(
        game, ToJson(list), [] { return NewRequest<MissionListAPI>(0); }, ShowMissions, &ShowMissions);
}
