/*
 * Runs the complete home screen against the local server and checks what the player sees, which
 * menu is open and where the cursor is. A typical test changes the account on the server, calls
 * Refresh so that the client learns of it, calls MarkHomeVisited to skip the bonuses and notices
 * of the day's first visit, and then EnterHome. WaitUntilUsable comes before the first input and
 * again after each return from a menu, because a visible screen may still ignore input. Ways back
 * press a key repeatedly, but only while something is open.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/MenuSceneBase.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/TimeUtility.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"
#include "game/ui/WebViewPopup.h"
#include "localserver/QuestProgress.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

// Presses the back key until nothing is open on the home screen. Returns the control that is then focused.
static const SceneObject* LeaveByKeys(HomePlayer& at) {
    // The home screen must already exist here, because the result of Find is dereferenced at once.
    const HomeScene& home = *Game::Find<HomeScene>();
    REQUIRE(at.game.Until([&] {
        // No key is sent when the home screen is idle, because another press would open the
        // question about returning to the title.
        if (!home.IsIdle()) PressKey(at.game, "<Keyboard>/backspace");
        return home.IsIdle();
    }));
    REQUIRE(at.WaitUntilUsable(home));
    return home._uiSimpleAnimationPlayer->object().GetRequired<PageCursor>().Focused();
}

TEST_CASE("login bonuses and notices appear only when the home screen opens for the first time each day") {
    HomePlayer at;
    // Both passes share one player, so the second visit falls on the same day and must go straight
    // to the usable home screen.
    for (bool is_first : {true, false}) {
        CAPTURE(is_first);
        HomeScene& home = at.EnterHome();
        if (is_first) {
            // The bonuses come before the notices, so they have to be skipped first.
            at.SkipBonuses();
            at.game.fingers.Click(*at.game.WaitForWindow<InfoCheckWindow>()._button);
        }
        CHECK(at.WaitUntilUsable(home));
        CHECK(SoundManager::instance()->audio_middleware->GetPlayingInfo().cueName == "sv_bgm_home");
        CHECK_FALSE(Game::Find<InfoCheckWindow>());
        CHECK(home._banners->_bannerList->IsActive());
    }
}

TEST_CASE("news is marked as new until the player has read it") {
    HomePlayer at;
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    const auto& mark = home._badges->info->_badges.at(0);
    CHECK(at.game.Until([&] { return mark->IsActive(); }));
    at.game.fingers.Click(*home._infoButton);
    auto& window = at.game.WaitForWindow<InfoCheckWindow>();
    // Waits for the text of the page, so that the window isn't closed before there was any news to
    // read.
    REQUIRE(at.game.Until([&] { return window._webView->page->text != ""; }));
    at.game.fingers.Click(*window._button);
    REQUIRE(at.WaitUntilUsable(home));
    // The condition is never true, so this just lets two seconds pass. A mark that came back late
    // would then be noticed.
    at.game.Until([] { return false; }, 2);
    CHECK_FALSE(mark->IsActive());
}

TEST_CASE("a new player's first friend request and greeting are marked on the home screen") {
    HomePlayer at;
    at.MarkHomeVisited();
    const HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    // The mark on the side menu's button says only that something waits inside. The friend entry
    // in the menu must show a mark too.
    CHECK(at.game.Until([&] { return home._badges->subMenu->_badges.at(0)->IsActive(); }, 5));
    at.game.fingers.Click(*home._subMenuButton);
    const auto& menu = at.game.WaitForWindow<HomeSubMenu>();
    CHECK(at.game.Until([&] { return menu._friendButton->_badges.at(0)->IsActive(); }, 5));
}

TEST_CASE("after a quest, the home screen reopens the menu from which the player started the quest") {
    using Leave = void (*)(HomePlayer& at);
    // The first two places are remembered in different fields of the client, temp and game. The
    // third is a state of the account, so it is changed on the server and needs a Refresh.
    const std::tuple<const char*, Leave, MenuScene> places[] = {
        {"a quest of the story", [](HomePlayer& at) { at.temp.quest_id = 1001; }, MenuScene::Quest},
        {"a quest of the day", [](HomePlayer&) { GameDataAccessor::instance()->game->quest_id = 30001; },
         MenuScene::DailyQuest},
        {"the tutorials", [](HomePlayer& at) { at.player.info.tutorialFlagList.clear(), Refresh(at.game); },
         MenuScene::Quest}};
    for (const auto& [name, leave, menu] : places) {
        CAPTURE(name);
        // Created anew for each place, so no flag or open menu carries over from the one before.
        HomePlayer at;
        at.MarkHomeVisited();
        // Must come before EnterHome, because the home screen decides while it opens which menu to
        // reopen.
        leave(at);
        at.EnterHome();
        CHECK(at.game.Until([menu = menu] { return MenuManager::instance()->IsEnableMenuScene(menu); }));
        // The remembered quest must be used up, or the next visit to the home screen would open
        // the menu again.
        CHECK(at.temp.quest_id == 0);
        // The menu must accept input after it has opened.
        CHECK(at.game.Until([] { return Game::Find<BackButton>() && CustomButton::InputEnabled(); }, 10));
    }
}

TEST_CASE("the side characters on the home screen move when they are tapped") {
    HomePlayer at;
    at.MarkHomeVisited();
    REQUIRE(at.WaitUntilUsable(at.EnterHome()));
    // How far the character's hand moves within two seconds.
    const auto way = [&](const CharacterViewSub& view) {
        const SceneObject& hand = *view._character_root->Find("jnt_hand_r");
        const glm::vec3 before = hand.transform.Position();
        // Keeps the greatest distance and not the last one, because a motion can bring the hand
        // back to where it began.
        float farthest = 0;
        for (int i = 0; i < 20; ++i) {
            at.game.engine.Step(0.1);
            farthest = std::max(farthest, glm::distance(before, hand.transform.Position()));
        }
        return farthest;
    };
    for (const auto& view : Game::Find<HomeCharacterAction>()->_sub_character_list) {
        // Waits for two seconds in which the hand stays within 0.05 of its place, so a motion that
        // is already running isn't taken for the answer to the tap. After the tap, the hand must
        // move more than twice as far as this limit.
        while (way(*view) > 0.05f) {
        }
        at.game.fingers.Click(*view->_button);
        CHECK(way(*view) > 0.1f);
    }
}

TEST_CASE("the home screen opens even if the server sends a party or style that doesn't exist") {
    HomePlayer at;
    at.MarkHomeVisited();
    // Both values are changed on the server and reach the client through Refresh, like any other
    // reply.
    at.player.info.currentPartyNum = 99;
    at.player.info.partyList.at(0).detailList.at(0).styleId = 999999;
    Refresh(at.game);
    CHECK(at.WaitUntilUsable(at.EnterHome()));
}

TEST_CASE("returning from an event that no longer exists doesn't block the home screen") {
    HomePlayer at;
    at.MarkHomeVisited();
    // No event has this id. The home screen still opens the content panel, as after a real event,
    // but has no event to go on to.
    at.temp.event_marathon_quest_schedule_id = 99;
    HomeScene& home = at.EnterHome();
    at.game.WaitForWindow<HomeContentMenu>();
    // A loading display that stayed would cover the panel and block the way back.
    CHECK(at.game.Until([] { return !UIManager::instance()->SystemUI()->_loadUICtrl->IsShown(); }, 5));
    PressKey(at.game, "<Keyboard>/escape");
    CHECK(at.WaitUntilUsable(home));
}

TEST_CASE("with the debug flag for quest checks, the home's story button starts the current story quest") {
    HomePlayer at;
    // Makes 1002 the current story quest on the server, so the button has a quest to start.
    localserver::BeginQuest(at.player, 1002, QuestTypes::Main);
    // Until this tutorial is done, the story button can belong to the tutorial for the free mode,
    // as a test below shows.
    at.player.info.tutorialFlagList.push_back(int(TipsType::TutorialFreeModeEnd));
    Refresh(at.game);
    at.MarkHomeVisited();
    GameDataAccessor::instance()->game->debug_quest_check_flag = true;
    const HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    at.game.fingers.Click(*home._storyContinuationButton);
    CHECK(at.game.Until([] { return GameDataAccessor::instance()->game->quest_id == 1002; }));
    CHECK(QuestUtility::GetCurrentMainQuest() == 1002);
}

TEST_CASE("the back key leads from the co-op lobby to the home screen's list of events") {
    HomePlayer at;
    at.MarkHomeVisited();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MULTI_COOP);
    REQUIRE(at.game.Until([] { return Scene::FindOpen("Assets/Scenes/MultiCoop"); }));
    // An open scene doesn't accept input at once. The single back key below would be lost if it
    // came too early.
    REQUIRE(at.game.Until([] { return Game::Find<BackButton>() && CustomButton::InputEnabled(); }));
    at.game.StepFrames(30);
    // Each of the three presses leads back one level: from the lobby to the list of events, from
    // there to the content panel, and then to the bare home screen.
    PressKey(at.game, "<Keyboard>/escape");
    auto& events = at.game.WaitForWindow<ContentEventSelectPopup>();
    PressKey(at.game, "<Keyboard>/escape");
    REQUIRE(at.game.Until([&] { return !events.IsActive(); }));
    PressKey(at.game, "<Keyboard>/escape");
    // The lobby was a scene of its own, so the home screen is looked up only now.
    CHECK(at.WaitUntilUsable(*Game::Find<HomeScene>()));
}

TEST_CASE("a player who keeps pressing keys doesn't leave the home screen for the title by accident") {
    HomePlayer at;
    at.MarkHomeVisited();
    REQUIRE(at.WaitUntilUsable(at.EnterHome()));
    // Opens the question whether to return to the title. The Enter keys that follow immediately
    // must not answer it.
    PressKey(at.game, "<Keyboard>/escape");
    for (int press = 0; press < 20; ++press) {
        PressKey(at.game, "<Keyboard>/enter");
        at.game.StepFrames(6);
    }
    // After twenty hasty presses, both the home screen and the question must still be there.
    REQUIRE(Game::Find<HomeScene>());
    const auto& question = at.game.WaitForWindow<CommonWindow>();
    CHECK(question._titleLabel->text == "タイトルへ戻る");
    // This further press must count, so the question may ignore the key only for a while and not
    // for good.
    PressKey(at.game, "<Keyboard>/enter");
    CHECK(at.game.Until([] { return !Game::Find<HomeScene>(); }));
}

TEST_CASE("the home screen works again after the player closes a menu or window") {
    HomePlayer at;
    at.MarkHomeVisited();
    // Set before EnterHome, because the request is sent while the home screen opens. With a cut of
    // 0, nothing of the reply arrives.
    at.game.server.api.InjectFault({.path = "/gacha/list", .cut = 0});
    HomeScene& home = at.EnterHome();
    // The reply to the request for gachas was lost, and the player retries.
    at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(at.WaitUntilUsable(home));

    for (const auto& button : {home._presentButton, home._shopButton}) {
        at.game.fingers.Click(*button);
        REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
        CHECK(at.game.Until([&] {
            // Checks for the menu before each press. An Escape on the bare home screen would open
            // the question about the title and make the next check fail.
            if (Game::Find<MenuSceneBase>()) PressKey(at.game, "<Keyboard>/escape");
            return !Game::Find<MenuSceneBase>();
        }));
        CHECK(at.WaitUntilUsable(home));
    }
    at.game.fingers.Click(*home._subMenuButton);
    at.game.WaitForWindow<HomeSubMenu>();
    PressKey(at.game, "<Keyboard>/escape");
    CHECK(at.WaitUntilUsable(home));
    at.game.fingers.Click(*home._contentButton);
    at.game.WaitForWindow<HomeContentMenu>();
    PressKey(at.game, "<Keyboard>/escape");
    CHECK(at.WaitUntilUsable(home));

    PressKey(at.game, "<Keyboard>/escape");
    // The first button declines, and the home screen must work as before. The second button in the
    // next round confirms and leaves for the title.
    at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button1);
    CHECK(at.WaitUntilUsable(home));
    PressKey(at.game, "<Keyboard>/escape");
    at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button2);
    CHECK(at.game.Until([] { return !Game::Find<HomeScene>(); }));
}

TEST_CASE("each visit to the home screen starts one new tutorial at most") {
    HomePlayer at;
    auto& tutorials = at.player.info.tutorialFlagList;
    // TutorialDailyQuestEnd isn't in this list, so the first visit starts the tutorial for the
    // daily quests. The others are listed to keep them from starting instead.
    for (auto known :
         {TipsType::TutorialDailyQuestOpen, TipsType::TutorialArenaEnd, TipsType::TutorialFreeModeUI})
        tutorials.push_back(int(known));
    Refresh(at.game);
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    const auto isTutorial = [] { return bool(Game::Find<TutorialMask>()); };
    REQUIRE(at.game.Until(isTutorial));
    at.game.StepFrames(30);
    // The tutorial leads through the content button and then through entry 0, the daily quests, so
    // the test follows it with real clicks.
    at.game.fingers.Click(*home._contentButton);
    const auto& entries = at.game.WaitForWindow<HomeContentMenu>()._content_list_button_cell_list;
    at.game.StepFrames(30);
    at.game.fingers.Click(*entries.at(0)->_content_badge_button);
    DailyGroups(at.game);
    CHECK(home._freeModeLockAnimationPlayer->IsActive());
    // Finishing this tutorial unlocks the free mode. It is set on the server while the panel is
    // open, so the home screen learns of it only on the way back.
    tutorials.push_back(int(TipsType::TutorialStyleUpgradeEnd));
    Refresh(at.game);
    REQUIRE(at.game.Until([&] {
        PressKey(at.game, "<Keyboard>/escape");
        return !Game::Find<HomeContentMenu>();
    }));
    REQUIRE(at.WaitUntilUsable(home));
    // The free mode was unlocked meanwhile, which a toast announces.
    CHECK(at.game.Until([] { return Game::Find<Toast>(); }));
    // The free mode would now be ready for its own tutorial, but this visit already had one, so no
    // mask may appear within a second.
    CHECK_FALSE(at.game.Until(isTutorial, 1));
    CHECK_FALSE(home._freeModeLockAnimationPlayer->IsActive());
    // The tutorial for the free mode isn't lost: the story button still completes it.
    at.game.fingers.Click(*home._storyContinuationButton);
    CHECK(at.game.Until(
        [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialFreeModeEnd); }));
}

TEST_CASE("the keyboard can move the cursor to every control on the home screen") {
    HomePlayer at;
    for (const TipsType tutorial : {TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd})
        at.player.info.tutorialFlagList.push_back(int(tutorial));
    Refresh(at.game);
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    // The first key press switches from touch to the keyboard and so brings up the cursor.
    PressKey(at.game, "<Keyboard>/upArrow");
    // A Ref becomes empty when its object is destroyed. The end of the test uses this to notice
    // that the home screen was replaced.
    const Ref cursor = &home._uiSimpleAnimationPlayer->object().GetRequired<PageCursor>();
    // MoveFocusTo picks the next direction, and the lambda turns it into a key, such as "up" into
    // upArrow. This helper works only for the home screen's cursor, so other pages call
    // MoveFocusTo with their own.
    const auto lead_to = [&](const CustomButton& goal) {
        return MoveFocusTo(cursor, goal.object(), [&](std::string_view way) {
            PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
        });
    };
    // The carousel doesn't change its banner while the cursor is on it.
    BannerList& banners = *home._banners->_bannerList;
    const int banner = banners.GetIndex();
    REQUIRE(
        lead_to(*dynamic_cast<BannerListCellView&>(*banners._scroller->GetCellViewAt(banner)).GetButton()));
    // Waits through 480 frames, in which the carousel must keep the banner that the cursor is on.
    at.game.StepFrames(60 * 8);
    CHECK(banners.GetIndex() == banner);
    // The R and J keys turn the banner carousel that has the cursor, or the first carousel if neither has it.
    BannerList& eventBanners = *home._banners->_eventBannerList;
    // Tells whether a key changed the carousel's banner. The 30 frames give the turn time to reach
    // the new index.
    const auto turns = [&](const char* key, const BannerList& list) {
        const int before = list.GetIndex();
        PressKey(at.game, key);
        at.game.StepFrames(30);
        return list.GetIndex() != before;
    };
    CHECK(turns("<Keyboard>/r", banners));
    // Looked up only now, because the second carousel went on turning while the cursor was
    // elsewhere.
    const auto* event = eventBanners._scroller->GetCellViewAt(eventBanners.GetIndex());
    REQUIRE(lead_to(*dynamic_cast<const BannerListCellView&>(*event).GetButton()));
    CHECK(turns("<Keyboard>/r", eventBanners));
    CHECK(turns("<Keyboard>/j", eventBanners));

    // Neither carousel has the cursor here, so the key must turn the first one.
    REQUIRE(lead_to(*home._missionButton));
    CHECK(turns("<Keyboard>/j", banners));
    // The cursor can also leave the mission button while the carousel below it changes its banner.
    REQUIRE(at.game.Until([&] { return eventBanners._carouselScroller->IsTurning(); }));
    PressKey(at.game, "<Keyboard>/rightArrow");
    // Compares positions on the screen: the cursor must end to the right of the carousel's middle,
    // whichever control that is.
    CHECK(Fingers::MiddleOf(*cursor->Focused()).x > Fingers::MiddleOf(eventBanners.object()).x);

    // On phones, the home screen also has a button for advertisements, which the cursor must reach. The count
    // 3 shows this button, and -1 hides the button.
    home._adReward->SetAdRewardCount(3);
    REQUIRE(lead_to(*home._adRewardButton));
    REQUIRE(lead_to(*home._questListButton));
    // Hides the button again, because it would change which controls lie next to each other in the
    // checks below.
    home._adReward->SetAdRewardCount(-1);
    // The first carousel lies between the buttons and the display of gems.
    const CustomButton& gems = *home._playerStatus->_moneyAndGemInfo->GetButton();
    // The cursor is still on the quest list button. Going up from there and down from the gems
    // must both end in the first carousel.
    PressKey(at.game, "<Keyboard>/upArrow");
    CHECK(cursor->Focused()->GetInParents<BannerList>() == &banners);
    REQUIRE(lead_to(gems));
    PressKey(at.game, "<Keyboard>/downArrow");
    CHECK(cursor->Focused()->GetInParents<BannerList>() == &banners);
    // Without banners, no control lies straight above the party button, and none to the left of the gems. The
    // cursor must still move to a control nearby, and not across the whole screen.
    home._banners->UpdateBannerList(0, {});
    REQUIRE(lead_to(*home._partyUpgradeButton));
    PressKey(at.game, "<Keyboard>/upArrow");
    CHECK(cursor->Focused() == &gems.object());
    REQUIRE(lead_to(gems));
    PressKey(at.game, "<Keyboard>/leftArrow");
    CHECK(cursor->Focused() == &home._infoButton->object());

    // Each page has a PageCursor of its own, so the cursor is read from the page that is open.
    const auto framed_on = [](const Behaviour& page) {
        return page.object().GetRequired<PageCursor>().Focused();
    };
    PressKey(at.game, "<Keyboard>/u");
    const auto& menu = at.game.WaitForWindow<HomeSubMenu>();
    at.game.StepFrames(60);
    CHECK(framed_on(menu) == &menu._stateButtons.at(HomeSubMenu::Inventory)->object());
    PressKey(at.game, "<Keyboard>/enter");
    REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
    CHECK(at.game.Until([&] {
        if (Game::Find<MenuSceneBase>()) PressKey(at.game, "<Keyboard>/backspace");
        return !Game::Find<MenuSceneBase>();
    }));
    // The menu was visible all along, but it takes input again only when its display is
    // interactable.
    REQUIRE(at.game.Until([&] { return menu._topDisplay->interactable; }));
    at.game.StepFrames(60);
    CHECK(framed_on(menu) == &menu._stateButtons.at(HomeSubMenu::Inventory)->object());
    // Closing the windows for the account link must return the cursor to the menu entry that opened them.
    const CustomButton& link = *menu._stateButtons.at(HomeSubMenu::DataAndAccountLink);
    REQUIRE(MoveFocusTo(&menu.object().GetRequired<PageCursor>(), link.object(), [&](std::string_view way) {
        PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
    }));
    // The two Enter presses open the windows for the account link one after the other, and the two
    // Backspace presses close them. The 90 frames let each step finish before the next key.
    for (const char* key : {"enter", "enter", "backspace", "backspace"}) {
        PressKey(at.game, fmt::format("<Keyboard>/{}", key).c_str());
        at.game.StepFrames(90);
    }
    CHECK(framed_on(menu) == &link.object());
    PressKey(at.game, "<Keyboard>/backspace");
    REQUIRE(at.WaitUntilUsable(home));

    REQUIRE(lead_to(*home._contentButton));
    PressKey(at.game, "<Keyboard>/enter");
    const auto& contents = at.game.WaitForWindow<HomeContentMenu>();
    const CustomButton& events = *contents._content_list_button_cell_list.at(3)->_content_badge_button;
    at.game.StepFrames(60);
    REQUIRE(
        MoveFocusTo(&contents.object().GetRequired<PageCursor>(), events.object(), [&](std::string_view way) {
            PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
        }));
    // Only entry 0 of the first row is unlocked, so the cursor moves there.
    PressKey(at.game, "<Keyboard>/downArrow");
    // The entry straight below can't be used while it is locked, so the cursor has to pick the
    // nearest one that can.
    CHECK(framed_on(contents) ==
          &contents._content_list_button_cell_list.at(0)->_content_badge_button->object());
    // Returns to the entry for events, which the loop below opens with Enter.
    PressKey(at.game, "<Keyboard>/upArrow");
    // The second visit shows that closing the pop-up leaves both cursors in a state from which it
    // can open again.
    for (int visit = 1; visit <= 2; ++visit) {
        PressKey(at.game, "<Keyboard>/enter");
        const auto& choice = at.game.WaitForWindow<ContentEventSelectPopup>();
        at.game.StepFrames(60);
        // The cursor must start on a banner and not on the button that closes the pop-up.
        CHECK(framed_on(choice)->GetInParents<ContentEventSelectBannerItem>());
        const auto press = [&](std::string_view way) {
            PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
        };
        const SceneObject* first = framed_on(choice);
        // Going up from the first focused banner must reach another banner and not leave the list,
        // and going down must lead back to the same one.
        press("up");
        CHECK(framed_on(choice) != first);
        CHECK(framed_on(choice)->GetInParents<ContentEventSelectBannerItem>());
        press("down");
        CHECK(framed_on(choice) == first);
        // Backspace presses the button below the banners, which closes the pop-up.
        PressKey(at.game, "<Keyboard>/backspace");
        REQUIRE(at.game.Until([] { return !Game::Find<ContentEventSelectPopup>(); }));
        at.game.StepFrames(60);
        CHECK(framed_on(contents) == &events.object());
    }
    const CustomButton& daily = *contents._content_list_button_cell_list.at(0)->_content_badge_button;
    REQUIRE(
        MoveFocusTo(&contents.object().GetRequired<PageCursor>(), daily.object(), [&](std::string_view way) {
            PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
        }));
    PressKey(at.game, "<Keyboard>/enter");
    REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
    CHECK(at.game.Until([&] {
        if (Game::Find<MenuSceneBase>()) PressKey(at.game, "<Keyboard>/backspace");
        return !Game::Find<MenuSceneBase>();
    }));
    at.game.StepFrames(60);
    // The cursor must return to the entry that opened the menu, first here in the panel and then,
    // one level up, on the home screen's content button.
    CHECK(framed_on(contents) == &daily.object());
    PressKey(at.game, "<Keyboard>/backspace");
    REQUIRE(at.WaitUntilUsable(home));
    CHECK(cursor->Focused() == &home._contentButton->object());

    REQUIRE(lead_to(*home._shopButton));
    PressKey(at.game, "<Keyboard>/enter");
    REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
    CHECK(at.game.Until([&] {
        if (Game::Find<MenuSceneBase>()) PressKey(at.game, "<Keyboard>/backspace");
        return !Game::Find<MenuSceneBase>();
    }));
    REQUIRE(at.WaitUntilUsable(home));
    CHECK(cursor->Focused() == &home._shopButton->object());

    // The gacha menu replaces the home screen. The next home screen must have the cursor on the gacha button.
    REQUIRE(lead_to(*home._gachaButton));
    PressKey(at.game, "<Keyboard>/enter");
    at.game.WaitForWindow<CommonWindow>();
    PressKey(at.game, "<Keyboard>/enter");
    // Waits until the old cursor is gone as well. HomeScene alone would not be enough, because the
    // old home screen could still be found before it is replaced.
    REQUIRE(at.game.Until([&] { return !cursor && Game::Find<HomeScene>(); }));
    // From here on, home and the controls taken from it belong to the old screen, so only the new
    // reference may be used.
    HomeScene& again = *Game::Find<HomeScene>();
    REQUIRE(at.WaitUntilUsable(again));
    CHECK(again._uiSimpleAnimationPlayer->object().GetRequired<PageCursor>().Focused() ==
          &again._gachaButton->object());
}

TEST_CASE("with a gamepad, the cursor stays in the open group of party buttons until the group is closed") {
    HomePlayer at;
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    Pad pad(at.game);
    at.game.StepFrames(5);
    const SceneObject& group = home._partyUpgradeMenuAnimationPlayer->object();
    // Searches the cursors of all pages and returns the first focused control, or null if there is
    // none. The test can thus notice a cursor that has moved to another page.
    const auto focused = []() -> const SceneObject* {
        for (const auto& cursor : FindAll<PageCursor>())
            if (cursor->Focused()) return cursor->Focused();
        return nullptr;
    };
    // The second pass shows that closing the group leaves it ready to open again.
    for (int visit = 1; visit <= 2; ++visit) {
        pad.Use(home._partyUpgradeButton->object());
        at.game.StepFrames(30);
        REQUIRE(focused() == &home._memberButton->object());
        // The open group of buttons replaces these banners.
        CHECK_FALSE(home._banners->_bannerList->IsActive());
        // Collects the distinct controls, so the test can tell a cursor that visits the whole
        // group from one that is stuck on a single button.
        std::set<const SceneObject*> reached;
        // The path pushes against the edges on purpose, for example with four presses down in a
        // row. After each press, the focused control must still be a direct child of the group.
        for (const char* way : {"left", "right", "up", "down", "down", "down", "down", "left", "right"}) {
            pad.Press(fmt::format("dpad/{}", way));
            reached.insert(focused());
            CHECK(focused()->Parent() == &group);
        }
        CHECK(reached.size() == 4);
        // This button must have no effect while the group is open, so the home screen stays idle.
        pad.Press("buttonNorth");
        CHECK(home.IsIdle());
        pad.Press("buttonEast");
        REQUIRE(at.game.Until([&] { return !group.ActiveSelf(); }));
        REQUIRE(at.WaitUntilUsable(home));
        // The button that had the cursor is hidden with the group, so the cursor has to return to
        // the one that opened it.
        CHECK(focused() == &home._partyUpgradeButton->object());
        CHECK(home._banners->_bannerList->IsActive());
    }
    pad.Use(home._partyUpgradeButton->object());
    at.game.StepFrames(30);
    pad.Use(home._styleButton->object());
    REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
    REQUIRE(at.game.Until([&] {
        if (Game::Find<MenuSceneBase>()) pad.Press("buttonEast");
        return !Game::Find<MenuSceneBase>();
    }));
    REQUIRE(at.WaitUntilUsable(home));
    // Leaving through a menu must close the group too, and not only the button for going back.
    CHECK_FALSE(group.ActiveSelf());
    CHECK(focused() == &home._partyUpgradeButton->object());
}

TEST_CASE("closing a page of the home screen's side menu returns the cursor to the page's entry") {
    HomePlayer at;
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    at.game.fingers.Click(*home._subMenuButton);
    auto& menu = at.game.WaitForWindow<HomeSubMenu>();
    const Ref cursor = &menu.object().GetRequired<PageCursor>();
    // All three must hold: the side menu takes input, buttons work in general, and the controller
    // data are those of the side menu and not of a page above it.
    const auto is_back = [&] {
        const auto screen = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
        return menu._topDisplay->interactable && CustomButton::InputEnabled() &&
               screen->GetKey() == "SubMenu";
    };
    using enum HomeSubMenu::StateEvent;
    const std::pair<const char*, Ref<CustomButton>> entries[] = {
        {"a menu", menu._stateButtons.at(Option)},
        {"the guide", menu._stateButtons.at(UserGuide)},
        {"the link", menu._stateButtons.at(DataAndAccountLink)},
        {"a code", menu._stateButtons.at(SerialCode)},
        {"the gems", menu._stateButtons.at(GemShop)},
        {"a site", menu._officialSiteButton}};
    for (const bool has_mouse : {true, false})
        for (const auto& [name, button] : entries) {
            CAPTURE(has_mouse);
            CAPTURE(name);
            // The control that must have the cursor after the page closes. This is normally the
            // entry that was used.
            const SceneObject* goes_on_at = &button->object();
            if (has_mouse) {
                at.game.fingers.Click(*button);
            } else if (button == menu._stateButtons.at(GemShop)) {
                // The M key opens the gem shop without moving the cursor, so the cursor must stay
                // on the control that it was on before.
                goes_on_at = cursor->Focused();
                PressKey(at.game, "<Keyboard>/m");
            } else {
                REQUIRE(MoveFocusTo(cursor, button->object(), [&](std::string_view way) {
                    PressKey(at.game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
                }));
                PressKey(at.game, "<Keyboard>/enter");
            }
            // The page must first take over. Otherwise is_back would still be true, and the loop
            // below would end before anything had opened.
            REQUIRE(at.game.Until([&] { return !is_back(); }, 5));
            at.game.StepFrames(60);
            REQUIRE(at.game.Until([&] {
                // Escape is sent only while a page is open, because one press too many would close
                // the side menu itself.
                if (!is_back()) PressKey(at.game, "<Keyboard>/escape");
                at.game.StepFrames(30);
                return is_back();
            }));
            CHECK(cursor->Focused() == goes_on_at);
        }
}

TEST_CASE("notices hidden for a day reappear on the next day, even if the home screen stays open") {
    HomePlayer at;
    // The time is given in Japan time. A new day begins between 3:58 and 4:01, the two times that
    // this test uses.
    const auto it_is = [&](int hour, int minute) {
        GoToTime(at.game, FromJapanTime(DateTime(2026, 12, 26, hour, minute)));
    };
    const auto look_at_presents = [&](const HomeScene& home) {
        at.game.fingers.Click(*home._presentButton);
        REQUIRE(at.game.Until([] { return Game::Find<MenuSceneBase>(); }));
        REQUIRE(at.game.Until([&] {
            if (Game::Find<MenuSceneBase>()) PressKey(at.game, "<Keyboard>/escape");
            return !Game::Find<MenuSceneBase>();
        }));
    };
    it_is(3, 58);
    at.MarkHomeVisited();
    // With these two values, the home screen must open without notices at 3:58. The change of day
    // must then bring them back.
    at.temp.home_info_view = false;
    PlayerData().is_view_info = true;
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    it_is(4, 1);
    // The home screen stays open the whole time, so it is the return from a menu that makes it
    // notice the new day.
    look_at_presents(home);
    at.SkipBonuses();
    at.game.fingers.Click(*at.game.WaitForWindow<InfoCheckWindow>()._button);
    REQUIRE(at.WaitUntilUsable(home));
    // A second return on the same day must bring neither bonuses nor notices, so the home screen
    // is usable at once.
    look_at_presents(home);
    CHECK(at.WaitUntilUsable(home));
}

TEST_CASE("a new day that begins during play brings the next login bonus") {
    HomePlayer at;
    const auto it_is = [&](int hour, int minute) {
        const DateTime time(2026, 12, 26, hour, minute);
        GoToTime(at.game, FromJapanTime(time));
    };
    // Opens the daily quests, closes them again, and returns the number of tries that were left.
    const auto tries_left = [&](const HomeScene& home) {
        at.game.StepFrames(30);
        at.game.fingers.Click(*home._contentButton);
        const auto& entries = at.game.WaitForWindow<HomeContentMenu>()._content_list_button_cell_list;
        at.game.fingers.Click(*entries.at(0)->_content_badge_button);
        DailyGroups(at.game);
        const int left = PlayerData().daily_quest.at(0).remaining_num;
        const auto leaves = [&] {
            PressKey(at.game, "<Keyboard>/escape");
            return !Game::Find<HomeContentMenu>();
        };
        REQUIRE(at.game.Until(leaves));
        return left;
    };
    for (auto tutorial : {TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd})
        at.player.info.tutorialFlagList.push_back(int(tutorial));
    it_is(3, 58);
    Refresh(at.game);
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    {
        // Holds back the server's calls until the end of the block, so no request reads the
        // account while it changes.
        const auto held = at.game.server.api.LockCalls();
        // Uses up the day's tries, so the menu shows 0 until they are renewed.
        at.player.info.dailyQuestUserInfo.at(0).tryCntDay = 3;
    }
    CHECK(tries_left(home) == 0);
    CHECK(at.WaitUntilUsable(home));
    CHECK(at.player.rewards.bonusDays.at(1) == 1);
    // After 4:00, the login bonus moves on to its second day, but the daily quests aren't renewed
    // yet, so 0 tries are left.
    it_is(4, 1);
    CHECK(tries_left(home) == 0);
    at.SkipBonuses();
    CHECK(at.WaitUntilUsable(home));
    CHECK(at.player.rewards.bonusDays.at(1) == 2);
    // By 12:01, the tries are back at 3. No further bonus comes, so the home screen must be usable
    // without skipping one.
    it_is(12, 1);
    CHECK(tries_left(home) == 3);
    CHECK(at.WaitUntilUsable(home));
    CHECK(CustomButton::InputEnabled());
}

TEST_CASE("after a visit to the gacha menu, the inventory reopens with the same item selected") {
    constexpr int ticket = 13000001;
    HomePlayer at;
    // A second item puts another entry before the ticket. If the ticket were first, the reopened
    // inventory could select it by default and the test would prove nothing.
    at.player.Give(int(ItemType::Amulet), 8000001, 1);
    at.player.Give(int(ItemType::GachaTicket), ticket, 1);
    Refresh(at.game);
    at.MarkHomeVisited();
    HomeScene& home = at.EnterHome();
    REQUIRE(at.WaitUntilUsable(home));
    at.game.fingers.Click(*home._subMenuButton);
    at.game.fingers.Click(*at.game.WaitForWindow<HomeSubMenu>()._stateButtons.at(HomeSubMenu::Inventory));
    // Finds the inventory anew on each call, because it is closed and reopened during the test.
    // Waiting for an icon makes sure that the list is filled.
    const auto bag = [&]() -> InventoryMenuScene& {
        REQUIRE(at.game.Until([] { return Game::Find<InventoryItemIconCell>(); }));
        at.game.StepFrames(60);
        return *Game::Find<InventoryMenuScene>();
    };
    const auto& items = bag()._list->Items();
    const auto place = std::ranges::find(items, ticket, [](auto& item) { return item.possession.item_id; });
    REQUIRE(place > items.begin());
    // The cell is found by the ticket's place in the list, for example cell 1 if one item comes
    // before it.
    at.game.fingers.Click(*bag()._list->CellAt(int(place - items.begin()))->_button);
    at.game.fingers.Click(*bag()._use_button);
    at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button1);
    // Here bag() waits for the reopened inventory, whose current item must again be the ticket.
    CHECK(bag()._list->Current()->possession.item_id == ticket);
    // The inventory was opened from the side menu, so closing everything must lead back to the
    // button of this menu.
    CHECK(LeaveByKeys(at) == &Game::Find<HomeScene>()->_subMenuButton->object());
}

TEST_CASE("after the player leaves the daily quest menu, the cursor is on the home screen's content button") {
    HomePlayer at;
    at.MarkHomeVisited();
    // Makes the home screen open the daily quest menu by itself, as after a quest, so the player
    // never presses the content button.
    GameDataAccessor::instance()->game->quest_id = 30001;
    at.EnterHome();
    REQUIRE(at.game.Until([] { return MenuManager::instance()->IsEnableMenuScene(MenuScene::DailyQuest); }));
    // The cursor must still end on the button through which the menu is normally reached, and not
    // on the first control of the page.
    CHECK(LeaveByKeys(at) == &Game::Find<HomeScene>()->_contentButton->object());
}
