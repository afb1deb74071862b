/*
 * Plays a marathon event over its whole life: before the opening, on the first day, days later, at
 * its end and after its shop has closed. `Festival` reads those dates from the master content and
 * moves the clocks of the game and the server, and its helpers find the way from the home screen
 * to the stages, the party and the battle. Most checks compare what the menus show with the items
 * counted by the game and by the server. Some tests talk to the server directly to spend stamina
 * quickly, while others delay, refuse or lose a reply to see how the menu recovers.
 */
#include "engine/core/Ranges.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/modes/marathon/EventMarathonAreaInfo.h"
#include "game/modes/marathon/EventMarathonCommonInfo.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/modes/marathon/EventMarathonSkipPopup.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/net/api/ShopAPI.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/BannerList.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/ItemReceiptPopup.h"
#include "game/ui/Toast.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/MasterRows.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

constexpr int festival = 1, schedule = 1, firstStage = 40001;
// Items that the tests count with `Held`. Points pay for the event's shop, each battle or skip
// costs 10 stamina, and a skip also uses up a ticket.
constexpr int points = 4000001, stamina = 1000002, skipTicket = 29000001;

// A home player in a game with the full master content. The clock isn't moved on construction, so
// a test calls `ItIs` first to choose a day of the event, and then `Open`.
struct Festival : HomePlayer {
    Festival() {
        UseAllMasterContent();
        constexpr int explained = 210021;
        // Marks the event's explanation as already seen, so that it doesn't lie over the menu when
        // the menu opens.
        player.info.tutorialFlagList.push_back(explained);
        // The dates come from the master content, so the tests move along if the event's schedule
        // is changed.
        const auto run = MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(schedule);
        opens = *ReadDate(run->openDate);
        closes = *ReadDate(run->closeDate);
        shuts = *ReadDate(run->publicCloseDate);
    }
    // The event's period, and the end of its shop, which stays open longer.
    DateTime opens, closes, shuts;
    // Goes to a moment given in Japanese time, like the dates in the master content. The login
    // time must be moved with the clock, and the refresh then loads the player's data for the new
    // day.
    void ItIs(DateTime time) {
        GoToTime(game, FromJapanTime(time));
        PlayerData().SetResLoginUtcTime(FromJapanTime(time));
        Refresh(game);
    }
    // This and the next two helpers don't check for null, so they may be used only while the event
    // menu is open.
    static EventMarathonMenuScene& Menu() { return *Game::Find<EventMarathonMenuScene>(); }
    static EventMarathonStageInfo& Stages() { return *Menu()._eventMarathonStageInfo; }
    static EventMarathonAreaListCellView& Cell(int index) {
        return *Stages()._eventMarathonAreaList->CellAt(index)->object().Get<EventMarathonAreaListCellView>();
    }
    // Tells whether the player could really press something. The menu must exist before `Stages`
    // is called, and the stages must have been loaded. Then the menu may not be busy or covered,
    // and input has to be enabled.
    static bool IsOpen() {
        const auto* menu = Game::Find<EventMarathonMenuScene>();
        return menu && !Stages()._eventMarathonAreaList->Items().empty() && !menu->IsBusy() &&
               InteractivityOf(menu->object()) == Interactivity::Usable &&
               menu->_canvasList.at(0)->Enabled() && CustomButton::InputEnabled();
    }
    // Call this after each step that loads or closes something over the event menu. It waits until
    // the menu can be used, and then until its requests are done.
    void Settle() {
        REQUIRE(game.Until([&] {
            // Close the rank-up screen, which appears if the player's rank has just risen.
            if (const auto* rank = Game::Find<PlayerRankUp>(); rank && !rank->IsOpening())
                Click(*rank->_screenButton);
            return IsOpen();
        }));
        // The frames come before the wait, so that the last request has time to begin. Otherwise
        // the queue could look empty just before it starts.
        game.StepFrames(30);
        // Wait for the menu's last request, which loads the event's banners.
        REQUIRE(game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); }));
        game.StepFrames(10);
    }
    // Opens the event menu directly, unless the home screen is there. In that case it goes through
    // the home screen's buttons, as a player would.
    void Open() {
        if (!Game::Find<HomeScene>())
            MenuManager::instance()->Open(MenuScene::EventMarathon, {},
                                          std::make_shared<EventMarathonMenuSceneInitParameter>(schedule));
        REQUIRE(game.Until([&] {
            // Each pass makes at most one step towards the event, and none while input is
            // disabled.
            if (Game::Find<HomeScene>() && CustomButton::InputEnabled()) GoOnFromHome();
            return Game::Find<EventMarathonMenuScene>();
        }));
        Settle();
    }
    // Looks at the topmost window first: the list of events, then the contents menu, then the home
    // screen. The lower ones still exist below the upper ones, so another order would press a
    // covered button.
    void GoOnFromHome() {
        if (const auto* events = Game::Find<ContentEventSelectPopup>()) {
            for (const auto& event : events->object().GetAllInChildren<ContentEventSelectBannerItem>())
                if (event->_nameLabel->text == "桜町祭り") return Click(*event->_button);
        } else if (const auto* contents = Game::Find<HomeContentMenu>()) {
            Click(*contents->_content_list_button_cell_list.at(3)->_content_badge_button);
        } else if (const auto* home = Game::Find<HomeScene>(); home->IsIdle()) {
            Click(*home->_contentButton);
        }
    }
    // Starts the first stage through the party menu.
    void SetOut() {
        Click(*Cell(0)._button);
        // The page of the stage has to be loaded before its start button can be pressed.
        Settle();
        Click(*Menu()._eventMarathonAreaInfo->_startButton);
        REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
        game.StepFrames(60);
        Click(*Game::Find<PartyMenuScene>()->_dailyQuestStartButton);
        // Loading a battle takes longer than opening a menu, so this wait has a higher limit.
        REQUIRE(game.Until([] { return Game::Find<EventQuestBattleUI>(); }, 120));
    }
    // Starts the first stage, and ends it with 40 beaten enemies.
    void Fight() {
        SetOut();
        // The list holds the id of each beaten enemy, here 40 times the same one. Taking 1,000
        // seconds off the timer then ends the battle.
        temp.battle_event_enemy_kill_list.assign(40, 501);
        Game::Find<EventQuestBattleUI>()->timer_ui->SetAdditionalTimerCount(-1000);
    }
    void Leave() {
        game.fingers.Click(*Menu()._backButton->_button);
        REQUIRE(game.Until([] { return !Game::Find<EventMarathonMenuScene>(); }));
    }
    void Click(const Behaviour& control) { game.fingers.Click(control); }
    // Waits for a toast with exactly this text, and returns false if none appears in time.
    bool Says(std::string_view text) {
        return game.Until([&] { return Game::Find<Toast>() && Game::Find<Toast>()->_label->text == text; });
    }
    // How many of an item the player has, which must be the same in the game and on the server.
    int Held(int item) const {
        CHECK(SystemUtility::GetItemNum(item) == player.Count(item));
        return player.Count(item);
    }
    // Starts a battle by a request alone, without the party menu or a battle scene. It costs the
    // same 10 stamina, so nine calls bring a full 100 down to 10.
    bool Begins() { return bool(Call(game, NewRequest<EventBattleStartBattleAPI>(festival, firstStage))); }
};

}

TEST_CASE("a marathon event can be played from the first day to the final day") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddSeconds(-10));
    // Ten seconds before the opening, the server must not accept a battle.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EventBattleStartBattleAPI>(festival, firstStage), ""));

    // On the event's first day, only the first stage is open. Its battle starts from the party menu.
    at.ItIs(at.opens.AddSeconds(1));
    // With the home screen entered first, `Open` takes the way through the list of events.
    at.MarkHomeVisited();
    at.EnterHome();
    at.Open();
    REQUIRE(at.Stages()._eventMarathonAreaList->Items().size() == 3);
    CHECK(at.Held(stamina) == 100);
    CHECK_FALSE(at.Cell(0)._lock.root->IsActive());
    CHECK(at.Cell(1)._lock.root->IsActive());
    CHECK_FALSE(at.Cell(1)._facts->IsActive());
    // 100 points unlock the next stage, 99 don't.
    CHECK(at.Cell(1)._lock.lockLabel->text == "評価C（100pt）以上で解放");
    // `points` hides the item id of the same name here. The area is a copy, so changing its best
    // result doesn't touch the list on the screen.
    for (const auto& [points, is_open] : {std::pair(99, false), {100, true}}) {
        EventMarathonArea area = at.Stages()._eventMarathonAreaList->Items().at(0);
        area.maxPoint = points;
        CHECK((area.Rank() >= 2) == is_open);
    }
    // Pressing a locked stage must not open its page.
    at.Click(*at.Cell(1)._button);
    game.StepFrames(10);
    CHECK_FALSE(at.Menu()._eventMarathonAreaInfo->IsActive());
    at.Fight();
    CHECK(at.Held(stamina) == 90);
    // The pop-up exists before it can be closed, so this also waits for its close button and for
    // input.
    REQUIRE(game.Until(
        [] {
            const auto* result = Game::Find<EventQuestResultPopup>();
            return result && result->_closeButton->IsActive() && CustomButton::InputEnabled();
        },
        120));
    const int won = at.Held(points);
    // 40 enemies are worth at least 400 points. The item count may be higher than the stage's own
    // result, which is exactly 400 below.
    CHECK(won >= 400);
    at.Click(*Game::Find<EventQuestResultPopup>()->_closeButton);

    // On return home, the event's menu opens again, and the next stage is unlocked.
    REQUIRE(game.Until([] { return Game::Find<EventMarathonMenuScene>(); }, 120));
    at.Settle();
    CHECK(at.Cell(0)._maxPointCountLabel->text == "400pt");
    CHECK(at.Cell(0)._playTicket.icon->Enabled());
    CHECK_FALSE(at.Cell(1)._lock.root->IsActive());
    CHECK(at.Cell(1)._facts->IsActive());
    // The button beside the stage is for skipping it. 400 points aren't enough for that, while the
    // 640 set further below are.
    CHECK_FALSE(at.Cell(0)._sideButton->IsActive());

    // The battle has completed a mission, so the mission button has a badge.
    CHECK(at.Stages()._missionButton->_badges.at(0)->IsActive());
    at.Click(*at.Stages()._missionButton);
    REQUIRE(game.Until([] { return Game::Find<EventMissionListScrollViewCell>(); }));
    game.StepFrames(60);
    at.Click(*Game::Find<EventMissionListScrollViewCell>()->_button);
    game.StepFrames(30);
    at.Click(*Game::Find<MissionMenuScene>()->mission_menu_button);
    at.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([] { return !Game::Find<MissionMenuScene>()->IsBusy(); }));
    // The mission's reward is 20 points, and it must arrive both in the game and on the server.
    CHECK(at.Held(points) == won + 20);
    // Called until the missions are closed. It presses the back button whenever input is enabled,
    // so a press that comes too early is simply repeated.
    const auto leaves_missions = [&] {
        if (const auto* menu = Game::Find<MissionMenuScene>(); menu && CustomButton::InputEnabled())
            at.Click(*menu->_backButton->_button);
        return !Game::Find<MissionMenuScene>();
    };
    REQUIRE(game.Until(leaves_missions));
    at.Settle();
    CHECK_FALSE(at.Stages()._missionButton->_badges.at(0)->IsActive());

    // Days later the player has enough points in the stage to skip it.
    at.Leave();
    at.ItIs(at.opens.AddHours(11 * 24));
    // Writes the stage's result straight into the server's data, which saves playing the stage
    // again.
    at.player.field.stagePoints[firstStage] = 640;
    constexpr int ticketOffer = 70052, price = 1000, saved = 8000;
    at.player.Give(int(ItemType::Event), points, saved);
    Refresh(game);
    // Buys two skip tickets for 1,000 points each. One will be used, and one must be left.
    REQUIRE(Call(game, NewRequest<ShopPurchaseDataAPI>(ticketOffer, 2)));
    at.Open();
    CHECK(at.Held(stamina) == 100);
    // Cancelling the question doesn't load the menu's data again.
    const size_t asked = game.server.api.CountRequests("/event/battle/getInfo");
    at.Click(*at.Cell(0)._sideButton);
    at.Click(*game.WaitForWindow<EventMarathonSkipPopup>()._button1);
    at.Settle();
    CHECK(game.server.api.CountRequests("/event/battle/getInfo") == asked);
    // The cursor goes from the stage to the button beside it.
    REQUIRE(game.Until([&] {
        PressKey(game, "<Keyboard>/rightArrow");
        game.StepFrames(3);
        const SceneObject* frame = at.Cell(0)._sideButton->cursor();
        return frame && frame->IsActive();
    }));
    PressKey(game, "<Keyboard>/enter");
    at.Click(*game.WaitForWindow<EventMarathonSkipPopup>()._button2);
    // The skip raises the player's rank, and the rank-up screen lies over the result. It has to be
    // closed first.
    at.Click(*game.WaitForWindow<PlayerRankUp>()._screenButton);
    // The skip has cost stamina, so the menu's header must show when the stamina recovers.
    const auto& header = *at.Menu()._eventMarathonCommonInfo->_eventMarathonTicketInfo;
    CHECK(header._recoverTimeUI->canvas_group->alpha == 1);
    REQUIRE(game.Until([] { return !Game::Find<PlayerRankUp>(); }));
    game.StepFrames(3);
    at.Click(*game.WaitForWindow<SkipResultPopup>()._button1);
    at.Settle();
    CHECK(at.Held(stamina) == 90);
    CHECK(at.Held(skipTicket) == 1);
    // With 400 points won, this is 400 + 20 + 8,000 - 2,000 + 640 = 7,060. It is a lower limit,
    // like the check after the battle.
    CHECK(at.Held(points) >= won + 20 + saved - 2 * price + 640);

    // The event ends while its menu is open. A battle that began before the event's end is still rewarded.
    at.Leave();
    at.ItIs(at.closes.AddSeconds(-30));
    at.Open();
    // Begins a battle 30 seconds before the end. It is finished by the request below, when the
    // event is already over.
    CHECK(at.Begins());
    CHECK(at.Stages()._eventMarathonAreaList->IsActive());
    at.ItIs(at.closes.AddSeconds(30));
    game.StepFrames(2);
    // The menu must notice the end by itself, without being opened again.
    CHECK_FALSE(at.Stages()._eventMarathonAreaList->IsActive());
    const int before = at.Held(points);
    REQUIRE(Call(game, NewRequest<EventBattleEndBattleAPI>(festival, firstStage, std::vector<int>(10, 501))));
    CHECK(at.Held(points) > before);

    // Opens the event's shop, and returns whether the shop sells the event's special item.
    const auto sells_special = [&] {
        at.Click(*at.Stages()._shopButton);
        REQUIRE(game.Until([] {
            const auto* shop = Game::Find<ShopMenuScene>();
            return shop && !shop->_list->Items().empty() && !shop->IsBusy();
        }));
        game.StepFrames(60);
        auto& shop = *Game::Find<ShopMenuScene>();
        constexpr int special = 70023;
        // Looks for the item in the shop's data, not among the visible cells, so it is found
        // without scrolling.
        const bool is_there = std::ranges::count(shop._list->Items(), special, [](const ShopGoods& goods) {
                                  return goods.data.shopItemId;
                              }) > 0;
        at.Click(*shop._backButton->_button);
        REQUIRE(game.Until([] { return !Game::Find<ShopMenuScene>(); }));
        at.Settle();
        return is_there;
    };
    // The event is over, but its shop is still open, and points can still be spent there.
    CHECK(sells_special());
    REQUIRE(Call(game, NewRequest<ShopPurchaseDataAPI>(70023, 1)));
    CHECK(at.Held(points) < before);
    // After the end of the event's shop (`shuts`), the special item is no longer sold.
    at.ItIs(at.shuts.AddSeconds(2));
    CHECK_FALSE(sells_special());
    // A lookup by event and time must find no schedule any more.
    CHECK(MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(festival, GameNowMilliseconds()) ==
          nullptr);
}

TEST_CASE("when an event's banners finish loading, an open pop-up keeps the keyboard focus") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddHours(21));
    MenuManager::instance()->Open(MenuScene::EventMarathon, {},
                                  std::make_shared<EventMarathonMenuSceneInitParameter>(schedule));
    // Wait for the request for missions (/challenge/list). Then hold back the reply to the next request, the
    // one for banners.
    REQUIRE(game.Until([&] { return game.server.api.CountRequests("/challenge/list") == 1; }));
    // While this lock is held, the server answers nothing, so the request for the banners stays
    // open.
    auto held = game.server.api.LockCalls();
    // `Settle` can't be used here, as it would wait for the very request that is being held back.
    REQUIRE(game.Until(&Festival::IsOpen));
    at.Click(*at.Menu()._eventMarathonCommonInfo->_eventMarathonTicketInfo->_staminaButton);
    const auto& offer = game.WaitForWindow<EventMarathonStaminaRecoverPopup>();
    // If the request were already done, the banners would have loaded before the pop-up, and the
    // test would prove nothing.
    REQUIRE(ClientAPIManager::instance()->isRequestExist());
    held.unlock();
    REQUIRE(game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); }));
    game.StepFrames(60);
    CHECK(offer.IsActive());
    // Two presses, since the first key press may only show the cursor. If the banners had taken
    // the focus, neither would close the pop-up.
    for (int press = 0; press < 2; ++press) {
        PressKey(game, "<Keyboard>/backspace");
        game.StepFrames(10);
    }
    CHECK(game.Until([] { return !Game::Find<EventMarathonStaminaRecoverPopup>(); }, 3));
}

TEST_CASE("if a banner's page can't be opened, the event menu can still be used") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddHours(21));
    // Replaces the banners with a single one for this event, whose page can't be opened.
    SetMasterRows("BannerMaster",
                  "bannerId,bannerImageId,transitionType,transitionUrl,openDate,closeDate,eventQuestId\n"
                  "1,Banner,Url,file:///festival,2026-01-01 00:00:00,2036-01-01 00:00:00,1\n");
    at.Open();
    const auto& banners = *at.Stages()._eventBannerListCtrl->_bannerList;
    at.Click(*banners.object().GetInChildren<BannerListCellView>()->GetButton());
    at.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.Until(&Festival::IsOpen));

    // A gamepad button does the same as a tap on the banner, until the event ends and the banner disappears.
    Input::ConnectGamepad(true);
    for (const bool is_over : {false, true}) {
        CAPTURE(is_over);
        if (is_over) at.ItIs(at.closes.AddSeconds(30));
        game.StepFrames(10);
        PressKey(game, "<Gamepad>/buttonWest");
        // While the event runs, the window must appear, and after the end it must not. Comparing
        // with `!=` covers both: true against false, then false against true.
        CHECK(game.Until([] { return Game::Find<CommonWindow>(); }, 2) != is_over);
        if (!is_over) at.Click(*game.WaitForWindow<CommonWindow>()._button2);
        REQUIRE(game.Until(&Festival::IsOpen));
    }
}

TEST_CASE("the event menu ignores the back key while the event's stages load") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddHours(21));
    at.Open();
    at.Click(*at.Cell(0)._button);
    at.Settle();
    at.Click(*at.Menu()._eventMarathonAreaInfo->_startButton);
    REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
    game.StepFrames(60);
    constexpr auto stages = "/event/battle/getInfo";
    // The stages were already loaded once, so the test waits for the count to rise above this
    // value.
    const size_t asked = game.server.api.CountRequests(stages);
    // The delay keeps the menu loading long enough for the key press to fall into that time.
    game.server.api.InjectFault({.path = stages, .delay = 0.3});
    at.Click(*Game::Find<PartyMenuScene>()->_backButton->_button);
    REQUIRE(game.Until([&] { return game.server.api.CountRequests(stages) > asked; }));
    PressKey(game, "<Keyboard>/backspace");
    // Reading the menu's state also shows that the menu still exists and wasn't closed by the key.
    CHECK(at.Menu().IsBusy());
    CHECK(game.Until([&] { return at.Stages().IsActive() && !at.Menu().IsBusy(); }));
    // The cursor is on the stage whose page was open.
    game.StepFrames(10);
    const SceneObject* focused = at.Menu().object().GetRequired<PageCursor>().Focused();
    CHECK(focused == &at.Cell(0).object());
}

TEST_CASE("if the server refuses the result of an event battle, the player gets no points") {
    Festival at;
    at.ItIs(at.opens.AddSeconds(1));
    at.MarkHomeVisited();
    at.EnterHome();
    at.Open();
    const int before = at.Held(points);
    // The start of the battle isn't affected, only the report of its result.
    at.game.server.api.InjectFault({.path = "/event/battle/endBattle", .code = "1002"});
    at.Fight();
    at.Click(*at.game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.game.Until([] { return Game::Find<EventMarathonMenuScene>(); }, 120));
    at.Settle();
    CHECK(at.Held(points) == before);
    // The 10 stamina were spent when the battle began, and a refused result doesn't give them
    // back.
    CHECK(at.Held(stamina) == 90);
    // The beaten enemies must be forgotten, or they would be counted in the next battle as well.
    CHECK(at.temp.battle_event_enemy_kill_list.empty());
}

TEST_CASE("the game and the server store the same event stamina after the player buys stamina") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddHours(21));
    // A recovery costs 50 gems, so these 60 pay for one but not for two.
    at.player.info.stone = {.paidStone = 0, .freeStone = 60};
    Refresh(game);
    at.Open();
    CHECK(at.Held(stamina) == 100);
    // Looks up the display each time, because the menu is closed and opened again during the test.
    const auto tickets = [&] { return at.Menu()._eventMarathonCommonInfo->_eventMarathonTicketInfo; };
    const auto offer = [&]() -> EventMarathonStaminaRecoverPopup& {
        at.Click(*tickets()->_staminaButton);
        return game.WaitForWindow<EventMarathonStaminaRecoverPopup>();
    };
    const auto closes = [&](const CommonWindow& popup) {
        at.Click(*popup._button1);
        at.Settle();
    };

    // At full stamina, no recovery is sold.
    auto& full = offer();
    at.Click(*full._button2);
    CHECK(at.Says("これ以上回復できません"));
    CHECK(full.IsActive());
    closes(full);
    // The game itself must see that the stamina is full, and not ask the server.
    CHECK(game.server.api.CountRequests("/event/battle/recover") == 0);

    // Use up most of the stamina.
    for (int i = 0; i < 9; ++i)
        REQUIRE(at.Begins());
    at.Leave();
    // The player didn't open the event's menu from the home screen's list of events, so the home screen must
    // not open that list now.
    CHECK_FALSE(at.temp.home_content_open);
    at.Open();
    CHECK(at.Held(stamina) == 10);
    // Stamina also recovers while the game is suspended, here for 11 minutes.
    game.server.api.clockOffset += 11 * 60 * 1000;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + 11 * 60 * 1000);
    game.StepFrames(2);
    // This reads the game's own count. `Held` would also demand that the server's stored count has
    // already changed at this moment.
    CHECK(SystemUtility::GetItemNum(stamina) == 12);
    CHECK(tickets()->_staminaCountLabel->text == "12/100");

    int refused = 0;
    // doctest runs the whole test again for each subcase, so the purchase below follows in all
    // three situations. The first one is empty and stands for the plain case.
    SUBCASE("the purchase succeeds") {}
    SUBCASE("the server refuses the first purchase of stamina") {
        game.server.api.InjectFault({.path = "/event/battle/recover", .code = "1002"});
        at.Click(*offer()._button2);
        closes(game.WaitForWindow<CommonWindow>());
        CHECK(at.Held(stamina) == 12);
        // After a refusal, the purchase below needs at least one request more.
        refused = 1;
    }
    SUBCASE("the server's reply is lost, and the player retries") {
        game.server.api.InjectFault({.path = "/event/battle/recover", .cut = 0});
    }
    auto& question = offer();
    CHECK(question._stamina.before->text == "12/100");
    // A recovery adds 50 to the current value: 12 becomes 62.
    CHECK(question._stamina.after->text == "62/100");
    at.Click(*question._button2);
    // If the reply was lost, a window offers to try again.
    const Ref<CommonWindow> asked = &question;
    Ref<CommonWindow> answer;
    // The question is itself a `CommonWindow`, so it is left out of the search. The first other
    // window that has finished opening is either the news or the offer to try again.
    REQUIRE(game.Until([&] {
        for (const auto& window : FindAll<CommonWindow>())
            if (window != asked && !window->IsOpening()) answer = window;
        return bool(answer);
    }));
    // Anything but the stamina pop-up is the offer to try again, and its second button repeats the
    // request.
    if (!answer.As<EventMarathonStaminaPopup>()) at.Click(*answer->_button2);
    const auto& news = game.WaitForWindow<EventMarathonStaminaPopup>();
    CHECK(news._titleLabel->text == "参加札");
    CHECK(news._bodyLabel->text == "参加札が回復しました。");
    closes(news);
    CHECK(at.Held(stamina) == 62);
    // 60 - 50 = 10, also after a lost reply and a second request. The player may not pay twice or
    // get the stamina twice.
    CHECK(SystemUtility::GetGemNumPaidAndFree() == 10);
    CHECK(game.server.api.CountRequests("/event/battle/recover") >= 1 + refused);

    // Now there are too few gems for another recovery.
    auto& poor = offer();
    at.Click(*poor._button2);
    CHECK(at.Says("ダイヤが足りません"));
    closes(poor);

    // A day later the stamina is full.
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    game.server.api.clockOffset += day;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + day);
    game.StepFrames(2);
    // A day would bring far more than the missing 38, so this shows that recovery stops at 100.
    CHECK(SystemUtility::GetItemNum(stamina) == 100);
    at.Leave();
    at.Open();
    // The menu has been loaded again, so now the server's count must be full as well.
    CHECK(at.Held(stamina) == 100);
}

TEST_CASE("an event's stamina can't be bought after the event has ended") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.closes.AddSeconds(-30));
    at.player.info.stone = {.paidStone = 0, .freeStone = 60};
    Refresh(game);
    // The stamina has to be below its maximum, or the purchase would be refused for that reason
    // and not because of the event's end.
    for (int i = 0; i < 9; ++i)
        REQUIRE(at.Begins());
    at.Open();
    const auto& button = *at.Menu()._eventMarathonCommonInfo->_eventMarathonTicketInfo->_staminaButton;
    at.Click(button);
    const auto& offer = game.WaitForWindow<EventMarathonStaminaRecoverPopup>();
    // The event ends while the question is still open, so the answer comes too late.
    at.ItIs(at.closes.AddSeconds(30));
    at.Click(*offer._button2);
    const auto& news = game.WaitForWindow<CommonWindow>();
    CHECK(news._bodyLabel->text == "このイベントは終了しました。");
    at.Click(*news._button1);
    at.Settle();
    at.Click(button);
    // Once the game knows that the event is over, the button gives a toast and doesn't ask the
    // question again.
    CHECK(at.Says("このイベントは終了しました。"));
    CHECK_FALSE(Game::Find<EventMarathonStaminaRecoverPopup>());
    CHECK(at.player.info.stone.freeStone == 60);
}

TEST_CASE("in an event battle, a character style gives the bonuses that the event menu shows") {
    Festival at;
    at.ItIs(at.opens.AddHours(21));
    auto& info = at.player.info;
    constexpr int favoured = 1002;
    // The party has a single style without a bonus, so the first battle gives the plain number of
    // points.
    info.partyList.at(0).detailList = {{.partyIndex = 0, .styleId = 1001}};
    info.styleList.push_back({.styleId = favoured});
    Refresh(at.game);
    at.Open();
    // Fights a battle by requests alone, with ten beaten enemies, and returns the points from the
    // server's reply.
    const auto earn = [&] {
        REQUIRE(at.Begins());
        return Call(at.game,
                    NewRequest<EventBattleEndBattleAPI>(festival, firstStage, std::vector<int>(10, 501)))
            ->point.itemNum;
    };
    const int plain = earn();
    for (int awakening : {0, 5}) {
        CAPTURE(awakening);
        info.styleList.back().awakening = awakening;
        info.partyList.at(0).detailList.at(0).styleId = favoured;
        Refresh(at.game);
        at.Click(*at.Menu()._eventMarathonCommonInfo->_eventBonusButton);
        auto& bonuses = at.game.WaitForWindow<EventBonusListPopup>();
        const auto& badges = bonuses._list->CellAt(0)->object().Get<EventBonusIconCell>()->_eventBonusBadges;
        // `stoi` stops after the digits, so a sign behind the number does no harm. The first badge
        // is for points, the second for damage.
        const int points = std::stoi(badges.at(0)->_bonusNumLabel->text),
                  blows = std::stoi(badges.at(1)->_bonusNumLabel->text);
        CHECK(points == (awakening == 0 ? 50 : 100));
        // The first key press only shows the cursor, which starts on the first bonus.
        PressKey(at.game, "<Keyboard>/enter");
        CHECK(bonuses.object().GetRequired<PageCursor>().Focused() == &bonuses._list->CellAt(0)->object());
        at.Click(*bonuses._button1);
        at.Settle();
        // The bonus is a percentage in whole numbers. If the plain battle gives 100 points, a
        // badge of 50 makes 150 and a badge of 100 makes 200.
        CHECK(earn() == plain + plain * points / 100);
        // The real battle leaves the event menu, which the next pass would still need, so it is
        // fought only in the last pass.
        if (awakening == 0) continue;
        at.SetOut();
        const auto& fighter = *GameDataAccessor::instance()->game->party.front();
        CHECK(at.game.Until([&] { return fighter.GetEventDamageBuffValue() > 1; }));
        // The badge's percentage becomes a factor: 20 would be 1.2. The wait comes first, since
        // the factor is 1 until the bonus has been applied.
        CHECK(fighter.GetEventDamageBuffValue() == doctest::Approx(1 + blows / 100.0));
    }
}

TEST_CASE("event enemies that appear together are at separate places") {
    Festival at;
    at.ItIs(at.opens.AddHours(21));
    at.Open();
    // Sets how many enemies appear at the same time. The first group must have exactly this size.
    GameDataAccessor::instance()->system->event_marathon_parameter.appearingEnemyCount = 8;
    // These enemies are left over from the last visit to the town. They must not appear in the event.
    constexpr int gang = 1001;
    at.temp.field_move_parameter.enemyDatas = {{gang, {501, 501}}};
    at.SetOut();
    // Shared by the calls of `arrivals`, so an enemy from the first group isn't counted again in
    // the second.
    std::vector<Ref<EnemyController>> known;
    // Waits for at least `count` new enemies, and returns the positions at which they appear.
    const auto arrivals = [&](size_t count) {
        std::vector<glm::vec3> places;
        CHECK(at.game.Until([&] {
            for (const auto& enemy :
                 ObjectManager::instance()->GetObjectControllerGroup<EnemyController>(ObjectGroup::Enemy)) {
                // An enemy without parameters isn't ready yet. It is skipped without being
                // remembered, so a later frame can still count it.
                if (!enemy->GetBattleParameter() || Contains(known, enemy)) continue;
                known.push_back(enemy);
                places.push_back(enemy->GetOwner()->transform().Position());
            }
            return places.size() >= count;
        }));
        return places;
    };
    // A group of 8 is followed by one of 5. The wait accepts more enemies than expected, so the
    // exact number is checked afterwards.
    for (const size_t count : {8, 5}) {
        const auto places = arrivals(count);
        CHECK(places.size() == count);
        // Compares each pair once. Two enemies must be more than one unit apart.
        for (size_t i = 0; i < places.size(); ++i)
            for (size_t j = 0; j < i; ++j)
                CHECK(glm::distance(places[i], places[j]) > 1);
        CHECK(at.game.Until([] { return BattleManager::instance()->IsBattleState(); }));
        // Nothing may have been created for the group left over from the town.
        CHECK(ObjectManager::instance()->object_generator->GetCreatedObject(gang).empty());
        PlayQuest(at.game, 0);
    }
}

TEST_CASE("event stamina recovers no faster with two open event menus than with one") {
    Festival at;
    Game& game = at.game;
    at.ItIs(at.opens.AddHours(21));
    for (int i = 0; i < 9; ++i)
        REQUIRE(at.Begins());
    at.Open();
    // Open a second event menu over the first. A player can do so from the inventory, which the event's
    // missions may open.
    MenuManager::instance()->Open(MenuScene::EventMarathon, {},
                                  std::make_shared<EventMarathonMenuSceneInitParameter>(schedule));
    // `Menu` gives a single menu, so the two are counted with `FindAll`.
    const auto menus = [] { return FindAll<EventMarathonMenuScene>(); };
    REQUIRE(game.Until([&] { return menus().size() == 2; }));
    game.StepFrames(120);
    REQUIRE(game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); }));
    // Both menus have finished loading, and the start value of 10 is the same in the game and on
    // the server.
    CHECK(at.Held(stamina) == 10);
    constexpr int64_t minutes = 11 * 60 * 1000;
    game.server.api.clockOffset += minutes;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + minutes);
    game.StepFrames(2);
    // 11 minutes bring 2 points. If each menu added them for itself, the count would be 14.
    CHECK(SystemUtility::GetItemNum(stamina) == 12);
}
