/*
 * Drives the home screen's content panel, its list of events and the advertisement reward with
 * simulated clicks and keys. The fixture PlacedHome keeps the HomeScene on an inactive object and
 * fills in just the fields that a test needs, so the windows run without the rest of the home
 * screen. Master rows, player data and the login time are set before OpenContent, because the
 * panel decides what to show when it opens. The panel is built on the first call and reused later,
 * so references to it stay valid while a test closes and reopens it.
 */
#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "engine/ui/Build.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/menus/home/ADMovieReward.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeAdRewardState.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/LoadingUI.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

using Content = HomeContentListButtonCell::Content;

// For tests of the home screen's windows. The HomeScene itself is inactive.
struct PlacedHome {
    // Members are initialized in the order of declaration, so the game exists before the scene
    // opens, and the scene before its canvas. Keep this order.
    Game game;
    LoggedErrors errors;
    engine::Scene& scene = engine::Scene::Open("Home");
    Canvas& screen = ui::Screen(scene, "Screen", 5);
    HomeScene* home = nullptr;

    PlacedHome() {
        NewPlayer(game);
        const int64_t evening = FromJapanTime({2026, 12, 24, 18});
        GoToTime(game, evening);
        // The login time starts at the same moment as the game's clock. Some tests later move this
        // value alone to change the date that the panel sees.
        PlayerData().res_login_utc_time = evening;
        UseMasterContent({"EventQuestScheduleMaster", "BannerMaster", "TeamStruggleMaster",
                          "DailyQuestCampaignMaster", "MultiCoopQuestGroupMaster"});
        SceneObject& away = scene.Add("Away");
        // Deactivated before the HomeScene is added, so the component is never on an active
        // object.
        away.SetActive(false);
        home = &away.Add<HomeScene>();
        // The test's canvas is the only one in the list. Tests read its Enabled() to tell whether
        // a menu hides the home screen.
        home->_canvasList = {&screen};
    }
    // Builds and initializes the panel once, before it first opens. Later calls reopen the same
    // instance.
    HomeContentMenu& OpenContent() {
        if (!home->_homeContentMenu) {
            SceneObject& made = AuthoredTemplate::Find("Home/ContentMenu")->Instantiate(screen.object());
            home->_homeContentMenu = &made.GetRequired<HomeContentMenu>();
            home->_homeContentMenu->Initialize(home);
        }
        home->_homeContentMenu->Open();
        return game.WaitForWindow<HomeContentMenu>();
    }
    void PressBack() {
        PressKey(game, "<Keyboard>/escape");
        game.StepFrames(1);
    }
    // Polls for the toast and looks it up each time, because it may not exist yet. Returns false
    // if the text doesn't appear in time.
    bool Says(std::string_view text) {
        return game.Until([&] { return Game::Find<Toast>() && Game::Find<Toast>()->_label->text == text; });
    }
};

// Content values count from 1 and cells from 0, so value 1 is cell 0. A value of 0 would wrap
// around to a huge index.
CustomButton& EntryOf(HomeContentMenu& menu, Content content) {
    return *menu._content_list_button_cell_list.at(size_t(content) - 1)->_content_badge_button;
}

}

TEST_CASE("the player can open an event's menu from the list of events, and return to the list") {
    PlacedHome at;
    UseMasterContent({"BattleEventMaster", "BattleEventQuestMaster", "EventStaminaMaster", "ItemMaster",
                      "MarathonEventEvaluationMaster"});
    constexpr int explained = 210021;
    PlayerData().tutorial.push_back(explained);
    auto& menu = at.OpenContent();
    at.game.fingers.Click(EntryOf(menu, Content::MultiPlay));
    for (int round = 0; round < 2; ++round) {
        // In the loop's second pass, the pop-up is open again, because the player has left the event's menu.
        auto& events = at.game.WaitForWindow<ContentEventSelectPopup>();
        at.game.fingers.Click(
            *events._scroll_rect->content->object().GetInChildren<ContentEventSelectBannerItem>());
        // The back key, pressed while the event's menu opens, must not close the panel that the menu covers.
        at.PressBack();
        // The canvas is disabled once the event's menu covers the home screen. Reaching this point
        // shows that the early back key didn't stop the menu from opening.
        REQUIRE(at.game.Until([&] { return !at.screen.Enabled(); }));
        // Presses the key again on each poll, because a single press could come before the menu
        // accepts input.
        const auto leaves = [&] {
            at.PressBack();
            return !Game::Find<EventMarathonMenuScene>();
        };
        REQUIRE(at.game.Until(leaves));
        at.game.WaitForWindow<ContentEventSelectPopup>();
        CHECK(at.screen.Enabled());
        CHECK(menu.IsActive());
    }
    at.game.fingers.Click(*at.game.WaitForWindow<ContentEventSelectPopup>()._okButton);
    REQUIRE(at.game.Until([] { return !Game::Find<ContentEventSelectPopup>(); }));
    at.game.StepFrames(10);
    // The panel has control again, under the key "cotent", so the next back key closes the panel.
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData()->GetKey() == "cotent");
    at.PressBack();
    CHECK(at.game.Until([&] { return !menu.IsActive(); }));
    CHECK(at.errors.texts.empty());
}

TEST_CASE("closing the home screen's content panel doesn't reopen the list of events") {
    PlacedHome at;
    auto& menu = at.OpenContent();
    menu.Close();
    // Set between the call of Close and the moment when the panel is inactive. The pop-up must not
    // react to the flag during this time.
    GameDataAccessor::instance()->temp->home_content_open = true;
    REQUIRE(at.game.Until([&] { return !menu.IsActive(); }));
    at.game.StepFrames(2);
    CHECK_FALSE(menu.content_event_select_popup->object().ActiveSelf());
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData() == nullptr);
    // A new opening must not act on the flag that was set during the closing either.
    at.OpenContent();
    at.game.StepFrames(10);
    CHECK_FALSE(Game::Find<ContentEventSelectPopup>());
}

TEST_CASE("the list of events keeps the scroll position until an event begins or ends") {
    PlacedHome at;
    std::string events =
        "eventQuestScheduleId,eventQuestId,eventQuestType,openDate,closeDate,publicCloseDate\n";
    // All twelve events are open at the fixture's time, 24 December, 18:00. Event 12 closes on 25
    // December at 12:00 and the others on 28 December, so moving the time by one day removes
    // exactly one event.
    for (int id = 1; id <= 12; ++id)
        events +=
            fmt::format("{0},{0},BattleEvent,2026-12-01 12:00:00,2026-12-{1} 12:00:00,2026-12-31 12:00:00\n",
                        id, id == 12 ? 25 : 28);
    SetMasterRows("EventQuestScheduleMaster", events);
    auto& menu = at.OpenContent();
    const auto open = [&]() -> ContentEventSelectPopup& {
        at.game.fingers.Click(EntryOf(menu, Content::MultiPlay));
        auto& popup = at.game.WaitForWindow<ContentEventSelectPopup>();
        // Any key switches from touch to the keyboard.
        PressKey(at.game, "<Keyboard>/leftShift");
        at.game.StepFrames(60);
        return popup;
    };
    const auto leave = [&] {
        PressKey(at.game, "<Keyboard>/backspace");
        REQUIRE(at.game.Until([] { return !Game::Find<ContentEventSelectPopup>(); }));
        at.game.StepFrames(10);
    };
    // This reference is used after the later calls of open() too, which works because the menu
    // keeps one pop-up and shows it again.
    auto& popup = open();
    for (int i = 0; i < 4; ++i)
        PressKey(at.game, "<Keyboard>/downArrow");
    at.game.StepFrames(60);
    const float offset = popup._scroll_rect->Offset().y;
    // The later check compares the focused object itself, so the cursor must return to the same
    // banner and not just to a similar place.
    const Ref<SceneObject> focused =
        const_cast<SceneObject*>(popup.object().GetRequired<PageCursor>().Focused());
    // Without this, the check after reopening would also pass for a list that had never scrolled.
    REQUIRE(offset > 0);
    leave();
    open();
    CHECK(popup._scroll_rect->Offset().y == offset);
    CHECK(popup.object().GetRequired<PageCursor>().Focused() == focused.Get());
    leave();
    // One day later, event 12 is over. The list has changed, so the old offset no longer applies
    // and the list starts at the top.
    PlayerData().res_login_utc_time = FromJapanTime({2026, 12, 25, 18});
    open();
    CHECK(popup._scroll_rect->Offset().y == 0);
    leave();
}

TEST_CASE("after a team battle, the home screen opens the preparation page for the next team battle") {
    PlacedHome at;
    UseAllMasterContent();
    // The player has already logged in today.
    PlayerData().last_login_time = PlayerData().res_login_utc_time;
    GameDataAccessor::instance()->temp->is_team_conflict = true;
    auto& menu = at.OpenContent();
    // The page must exist, be active and have finished its work, because the test sends the back
    // key right afterwards.
    const auto prepares = [] {
        const auto* season = Game::Find<EventTeamConflictMenu>();
        return season && season->_battlePrepare->IsActive() && !season->_battlePrepare->IsBusy();
    };
    REQUIRE(at.game.Until(prepares));
    // The flag is used up by the opening. If it stayed set, the next opening would lead to the
    // team battle again.
    CHECK_FALSE(GameDataAccessor::instance()->temp->is_team_conflict);
    const auto leaves = [&] {
        at.PressBack();
        return !Game::Find<EventTeamConflictMenu>();
    };
    REQUIRE(at.game.Until(leaves));
    at.game.StepFrames(10);
    at.game.fingers.Click(*menu._back_button->GetButton());
    CHECK(at.game.Until([&] { return !menu.IsActive(); }));
}

TEST_CASE("after a menu closes, the home screen stays hidden until the characters have loaded") {
    PlacedHome at;
    PrepareDailyQuests(at.game);
    PlayerData().tutorial = {int(TipsType::TutorialDailyQuestOpen), int(TipsType::TutorialDailyQuestEnd),
                             int(TipsType::DailyQuestMenu)};
    SaveDataManager::instance()->Load();
    auto& menu = at.OpenContent();
    bool is_ready = false;
    // Stands for a slow loading of the characters. A coroutine lambda reads its captures through
    // the lambda object, so this object and is_ready must both stay alive until the delay is over.
    menu._updateModel = [&is_ready]() -> Task<> {
        co_await Delay(1);
        is_ready = true;
    };
    at.game.fingers.Click(EntryOf(menu, Content::DailyQuest));
    DailyGroups(at.game);
    at.game.fingers.Click(*Game::Find<DailyQuestMenuScene>()->_backButton->GetButton());
    REQUIRE(at.game.Until([&] { return !Game::Find<DailyQuestMenuScene>() && at.screen.Enabled(); }));
    const auto ui = UIManager::instance();
    // Once neither the fade nor the loading display covers the screen, the player can see the home
    // screen. The one-second load must be finished by then, which the next check verifies.
    REQUIRE(at.game.Until(
        [&] { return ui->GetFadeState() == Fade::State::Idle && !ui->SystemUI()->_loadUICtrl->IsShown(); }));
    CHECK(is_ready);
    at.game.StepFrames(2);
    CHECK(EntryOf(menu, Content::DailyQuest).IsUsable());
}

TEST_CASE("after a daily quest, opening the home's content panel also opens the daily quest menu") {
    PlacedHome at;
    PrepareDailyQuests(at.game);
    Refresh(at.game);
    // TutorialDailyQuestEnd is missing from the list, so opening the panel starts this tutorial
    // and its mask appears. Following it to the daily quests must complete it.
    PlayerData().tutorial = {int(TipsType::TutorialDailyQuestOpen), int(TipsType::DailyQuestMenu)};
    SaveDataManager::instance()->Load();
    auto& menu = at.OpenContent();
    REQUIRE(at.game.Until([] { return Game::Find<TutorialMask>(); }));
    at.game.StepFrames(30);
    // The cast to a reference throws if the entry isn't a BadgeButton, so the test can't go on
    // with a null pointer.
    auto& daily = dynamic_cast<BadgeButton&>(EntryOf(menu, Content::DailyQuest));
    CHECK(daily._badges.front()->IsActive());
    at.game.fingers.Click(daily);
    DailyGroups(at.game);
    // Mark all daily quests as seen.
    for (const auto& quest : PlayerData().quest_status)
        GameDataAccessor::instance()->badge->info->daily_quest.AddConfirmed(quest.questId);
    CHECK_FALSE(Game::Find<TutorialMask>());
    CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialDailyQuestEnd));
    at.game.fingers.Click(*Game::Find<DailyQuestMenuScene>()->_backButton->GetButton());
    REQUIRE(at.game.Until([] { return !Game::Find<DailyQuestMenuScene>(); }));
    at.game.StepFrames(30);
    // All quests were confirmed while the menu was open, so the panel must have refreshed the
    // badge on return.
    CHECK_FALSE(daily._badges.front()->IsActive());
    at.PressBack();
    REQUIRE(at.game.Until([&] { return !menu.IsActive(); }));

    // Looks like a return from quest 30001. The panel must go on to the list of difficulties and
    // reset the field to 0, or each later opening would do the same.
    at.home->_lastDairyQuestId = 30001;
    at.OpenContent();
    DailyDifficulties(at.game);
    CHECK(at.home->_lastDairyQuestId == 0);
    CHECK(at.errors.texts.empty());
}

TEST_CASE("the content panel shows an event only during the event's period in Japan time") {
    PlacedHome at;
    const auto open_at = [&](DateTime time) -> HomeContentMenu& {
        PlayerData().res_login_utc_time = FromJapanTime(time);
        // Taken together with the login time, so that no time seems to have passed since the login
        // and the panel sees exactly the requested time.
        PlayerData().res_login_app_real_time = Time::UnscaledNow();
        // An open panel has to close completely first, because the entries are checked against the
        // time on opening.
        if (at.home->_homeContentMenu) {
            at.home->_homeContentMenu->Close();
            REQUIRE(at.game.Until([&] { return !at.home->_homeContentMenu->IsActive(); }));
        }
        return at.OpenContent();
    };
    // The checks lie one minute before and after openDate, and one minute after publicCloseDate,
    // which is two days later than closeDate.
    SetMasterRows("EventQuestScheduleMaster",
                  "eventQuestScheduleId,eventQuestId,eventQuestType,openDate,closeDate,publicCloseDate\n"
                  "1,1,BattleEvent,2026-05-01 12:00:00,2026-05-10 12:00:00,2026-05-12 12:00:00\n");
    // The season ends on 8 May at 05:00. On 7 May, 24 hours and 1 minute are left at 04:59, which
    // shows 1 day, but only 23:59 hours at 05:01, which shows 0. After the end, the label is
    // hidden.
    SetMasterRows("TeamStruggleMaster",
                  "seasonId,startDate,endDate\n1,2026-05-01 00:00:00,2026-05-08 05:00:00\n");
    const auto event = [](HomeContentMenu& menu) { return EntryOf(menu, Content::MultiPlay).IsActive(); };
    // Returns an empty text if the time limit is hidden, whatever the label still contains.
    const auto days = [](HomeContentMenu& menu) {
        const auto& cell = menu._content_list_button_cell_list.at(1);
        return cell->_time_limit_base->ActiveSelf() ? cell->_time_limit_label->text : "";
    };
    CHECK_FALSE(event(open_at({2026, 5, 1, 11, 59})));
    CHECK(event(open_at({2026, 5, 1, 12, 1})));
    CHECK(days(open_at({2026, 5, 7, 4, 59})) == "残り<color=#FFCB4E>1</color>日");
    CHECK(days(open_at({2026, 5, 7, 5, 1})) == "残り<color=#FFCB4E>0</color>日");
    CHECK(days(open_at({2026, 5, 8, 5, 1})).empty());
    CHECK_FALSE(event(open_at({2026, 5, 12, 12, 1})));
}

TEST_CASE("only advertisements that are watched to the end are rewarded") {
    PlacedHome at;
    Game& game = at.game;
    SceneObject& button = AuthoredTemplate::Find("Home/AdReward")->Instantiate(at.screen.object());
    at.home->_adReward = &button.GetRequired<HomeAdReward>();
    at.home->_adReward->SetOwner(at.home);
    at.home->_adMovieReward = &button.GetRequired<ADMovieReward>();
    at.home->_safe_area_adjuster = &ui::Area(at.screen, "Safe").object().Add<SafeAreaAdjuster>();
    at.home->_adReward->SetAdRewardCount(3);
    // The server keeps its own count of the remaining views, which the test compares with what the
    // home screen shows.
    auto& account = game.server.accounts.All().back();
    account.info.watchLimit = 3;
    const auto sound = SoundManager::instance();
    // Half volume differs from both silence and full volume, so the checks can tell whether the
    // old value was restored.
    sound->SetCategoryVolume(SoundManager::VolumeCategory::Bgm, 0.5f);

    // Plays one attempt with the given results of loading and watching. If `pays` is true, it also
    // confirms the window that announces the reward.
    const auto watch = [&](Outcome load, Outcome play, bool pays) {
        ServiceStubs::Set("ad.load", load);
        // Keeps the advertisement running, so that the test can check the muted music before it
        // sets the real outcome below.
        ServiceStubs::Set("ad.watch", Outcome::NeverAnswer);
        StateMachine<HomeScene> machine(*at.home);
        machine.SetStartState<HomeAdRewardState>();
        machine.Update();
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        game.StepFrames(40);
        if (load == Outcome::Succeed) CHECK(sound->GetCategoryVolume(SoundManager::VolumeCategory::Bgm) == 0);
        ServiceStubs::Set("ad.watch", play);
        if (pays) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        game.StepFrames(40);
        CHECK_FALSE(Game::Find<CommonWindow>());
        // The music must return after each outcome, including a failed load and a cancelled view.
        CHECK(sound->GetCategoryVolume(SoundManager::VolumeCategory::Bgm) == 0.5f);
    };
    watch(Outcome::Fail, Outcome::Succeed, false);
    watch(Outcome::Succeed, Outcome::Cancel, false);
    CHECK(account.info.watchLimit == 3);
    watch(Outcome::Succeed, Outcome::Succeed, true);
    CHECK(at.home->_adReward->count_text->text == "動画でもらう(2/3)");

    // With no views left, a press shows only the message that the day's limit is reached.
    at.home->_adReward->SetAdRewardCount(0);
    at.home->_adReward->pushEvent();
    CHECK(at.Says("本日の視聴回数の上限に達しました"));
}
