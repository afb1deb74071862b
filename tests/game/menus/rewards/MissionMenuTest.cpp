/*
 * Checks the mission menu against a local server: claiming rewards, expiry, events and tab badges.
 * A test first changes the player's account with Do or directly, and then calls Open, which
 * refreshes the game and waits for the list. Afterwards it compares what the menu shows and what
 * the game holds with the server's account. Game time stands still during a test unless the test
 * moves it, so a mission can't expire by chance.
 */
#include "engine/audio/PlayingSounds.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/ServerBadges.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemReceiptPopup.h"
#include "localserver/Missions.h"
#include "tests/support/Player.h"

using namespace solvane;
using localserver::MissionCondition;

namespace {

struct MissionBoard : Game {
    MissionBoard() : player(NewPlayer(*this)) {
        UseMasterContent({"ItemMaster", "ChallengeMaster", "ChallengeGroupMaster", "ChallengeRewardMaster"});
        SetFixedGameTime(localserver::NowMilliseconds());
    }
    // The fixed time isn't part of the Game object, so it has to be lifted here or it would carry
    // over into later tests.
    ~MissionBoard() { SetFixedGameTime({}); }
    // The progress goes into the server's account. The reply is a throwaway, so the game doesn't
    // learn of the progress from it, and Do belongs before Open.
    void Do(MissionCondition condition, int count = 1, int which = 0) {
        ClientAPI::ApiResponseStructBase reply{.timestamp = localserver::NowMilliseconds()};
        localserver::Achieve(server, player, reply, condition, count, which);
    }
    MissionMenuScene& Open(MissionMenuScene::MissionType type = MissionMenuScene::MissionType::Daily) {
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::Mission, {},
                                      std::make_shared<MissionMenuSceneInitParameter>(type));
        // The tab for limited missions starts with a list of events, which has its own type of
        // cell. Either type shows that the list is filled.
        REQUIRE(Until(
            [] { return Find<MissionListScrollViewCell>() || Find<EventMissionListScrollViewCell>(); }));
        StepFrames(40);
        return *Find<MissionMenuScene>();
    }
    // The scene is gone afterwards, so `menu` and references into it must not be used any more.
    void Leave(MissionMenuScene& menu) {
        fingers.Click(*menu._backButton->_button);
        CHECK(Until([] { return !Find<MissionMenuScene>(); }));
    }
    static bool HasBadge(MissionMenuScene& menu, int tab) {
        return menu.tab_bar->GetTabCell(tab)->GetButton()->_badges.at(0)->IsActive();
    }
    localserver::PlayerAccount& player;
};

}

TEST_CASE("the player receives each mission reward only once") {
    MissionBoard game;
    // Two different conditions are met, so that there is more than one reward to claim one by one.
    game.Do(MissionCondition::EnemiesBeaten, 10);
    game.Do(MissionCondition::Quest, 3);
    MissionMenuScene& menu = game.Open();
    // A reference to the menu's own list, so the checks at the end see the rows as they are after
    // the claim.
    const auto& rows = menu.mission_list->Items();
    REQUIRE(rows.at(0).IsReceivable());
    CHECK(MissionBoard::HasBadge(menu, 0));
    const auto gems = [] { return SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM); };
    const auto money = [] { return SystemUtility::GetItemNum(GameDefine::ITEM_MONEY); };
    const int gems_before = gems(), money_before = money();

    bool is_paid = true;
    SUBCASE("the player claims the rewards one by one") {
        // Both rounds click row 0, so a claimed mission has to make way for the next one that can
        // be claimed.
        for (int i = 0; i < 2; ++i) {
            game.fingers.Click(*menu.mission_list->CellAt(0)->_button);
            // A count of 1 also rules out that the sound plays twice for one click.
            CHECK(std::ranges::count(PlayingSounds(), std::string("se_sys_menu_decide_01")) == 1);
            game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
            REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
            game.StepFrames(10);
        }
    }
    SUBCASE("the player presses the Claim All button twice") {
        // The second press must not lead to a second claim. Just one receipt is closed below, and
        // the menu must then become idle.
        game.fingers.Click(*menu.mission_menu_button);
        game.fingers.Click(*menu.mission_menu_button);
        game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    }
    SUBCASE("the server's reply is lost, and the player retries") {
        // The server carries out the claim, but nothing of its reply arrives. The retry therefore
        // asks for rewards that have already been paid.
        game.server.api.InjectFault({.path = "/challenge/get", .cut = 0});
        game.fingers.Click(*menu.mission_menu_button);
        // Send the request again.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    }
    SUBCASE("the server refuses the request, and the player receives no reward") {
        game.server.api.InjectFault({.path = "/challenge/get", .code = "1002"});
        game.fingers.Click(*menu.mission_menu_button);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        game.StepFrames(30);
        is_paid = false;
    }
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The game's holdings must equal the server's. A reward counted twice on one side, or shown
    // but not paid, would make them differ.
    CHECK(gems() == game.player.Count(GameDefine::ITEM_FREE_GEM));
    CHECK(money() == game.player.Count(GameDefine::ITEM_MONEY));
    // The sum is compared, because it doesn't matter here which of the two a mission pays.
    if (is_paid) CHECK(gems() + money() > gems_before + money_before);
    // After a refusal the reward can still be claimed and the badge stays. After a payment, both
    // are gone.
    CHECK(rows.at(0).IsReceivable() != is_paid);
    CHECK(MissionBoard::HasBadge(menu, 0) != is_paid);
    game.StepFrames(10);
    game.Leave(menu);
}

TEST_CASE("claiming all mission rewards includes follow-up missions that the player has already completed") {
    MissionBoard game;
    for (const int quest : {1001, 1002, 1003})
        game.player.info.questStatusList.push_back(
            {quest, int(QuestTypes::Main), int(QuestStatusType::Clear)});
    MissionMenuScene& menu = game.Open(MissionMenuScene::MissionType::Main);
    // A single press has to collect the whole chain: the missions checked below must all be marked
    // as received after it.
    game.fingers.Click(*menu.mission_menu_button);
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    for (const int mission : {100001, 100002, 100003}) {
        const auto found =
            std::ranges::find(game.player.rewards.missions, mission, &ClientAPI::MissionData::challengeId);
        REQUIRE(found != game.player.rewards.missions.end());
        CHECK(found->receiveStatus == 1);
    }
    CHECK_FALSE(menu.mission_menu_button->interactable);
    game.Leave(menu);
}

TEST_CASE("rewards of missions that expire while the mission menu is open are sent as presents") {
    MissionBoard game;
    game.Do(MissionCondition::EnemiesBeaten, 10);
    // Empties the box, so that the count of 1 at the end can only come from the expired missions.
    game.player.rewards.presents.clear();
    MissionMenuScene& menu = game.Open();
    REQUIRE(menu.mission_menu_button->interactable);
    const auto* cell = game.Find<MissionListScrollViewCell>();
    REQUIRE(cell->_button->interactable);
    // The time is set to exactly the closing time, not past it, so a mission already counts as
    // expired at that moment.
    SetFixedGameTime(menu.mission_list->Items().at(0).close_time);
    game.StepFrames(2);
    CHECK_FALSE(menu.mission_menu_button->interactable);
    CHECK_FALSE(MissionBoard::HasBadge(menu, 0));
    game.Leave(menu);

    // Date the missions back by a day, as if the next day had begun.
    game.player.rewards.missionDay -= 1;
    // Request the missions before the menu opens. In the game, the home screen does this.
    game.Run(MissionBadgeInfo::ConnectMissionListAPI(0));
    game.Open();
    // On the new day the game reports the rewards that were moved to the present box.
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    CHECK(game.player.rewards.presents.size() == 1);
    // The progress of the day before must not carry over into the new day.
    CHECK(MissionProgress(game.player, 100204) == 0);
}

TEST_CASE("the back button leads from an event's missions to the list of events, and then out of the menu") {
    MissionBoard game;
    MissionMenuScene& menu = game.Open(MissionMenuScene::MissionType::Limited);
    game.fingers.Click(*menu.event_mission_list->CellAt(0)->_button);
    CHECK(std::ranges::count(PlayingSounds(), std::string("se_sys_menu_decide_01")) == 1);
    game.StepFrames(20);
    CHECK(menu.event_name->text != "");
    CHECK(game.Find<MissionListScrollViewCell>());
    // The tabs are hidden while one event's missions are shown, so the back button is the way to
    // the list of events.
    CHECK_FALSE(menu.tab_bar->IsActive());
    // This first press only returns to the list of events. The press in Leave then closes the
    // menu.
    game.fingers.Click(*menu._backButton->_button);
    game.StepFrames(20);
    CHECK(game.Find<EventMissionListScrollViewCell>());
    game.Leave(menu);
}

TEST_CASE("the mission menu's event tab has a badge only for events in the game's data tables") {
    MissionBoard game;
    game.Do(MissionCondition::UnionWin);
    bool is_known = true;
    // Empty on purpose: this run keeps the tables from the constructor.
    SUBCASE("the data tables contain the event, and the tab has a badge") {}
    SUBCASE("the data tables lack the event, and the tab has no badge") {
        // Leaves only group 1 in the table. The player's progress in the event still exists on the
        // server, but its group is now missing from the game's tables.
        SetMasterRows("ChallengeGroupMaster",
                      "challengeGroupId,nameId,challengeType,openDate,closeDate\n"
                      "1,MISSION_GROUP_1,1,2020-01-01 00:00:00,2099-12-31 23:59:59\n");
        is_known = false;
    }
    CHECK(MissionBoard::HasBadge(game.Open(), 3) == is_known);
}
