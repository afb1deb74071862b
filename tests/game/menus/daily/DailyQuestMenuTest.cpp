/*
 * Plays through the daily quest menu, from the list of groups to the difficulties, purchases,
 * skips and the quest itself, with a local server whose account the tests edit. DailyMenu opens
 * the menu directly and records whether it has closed and whether the back key got past it, while
 * the tests that begin in a field use FreeField and GoToTraining. Press, Answer and AskFor turn
 * clicks into requests, and CheckHoldings compares the results on both sides. A test that fixes
 * the game time has to release it at its end.
 */
#include "engine/input/Input.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/QuestRows.h"
#include "game/field/events/BattleReport.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/HudMenus.h"
#include "game/field/events/MenuEvent.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/DailyQuestBuyPopup.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/menus/daily/DailyQuestSkipPopup.h"
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/BackButton.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "game/world/ObjectManager.h"
#include "localserver/QuestProgress.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/FreeField.h"
#include "tests/support/MasterRows.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// These are ids of quests, whereas `trainings` is the id of the group that `training` belongs to.
// Records of used attempts are kept by group, so Tries takes the latter and Open the former.
constexpr int training = 30001, weekend = 30011, bout = 30051;
constexpr int trainings = 1;

void Press(Game& game, const CustomButton& button) {
    game.fingers.Click(button);
    game.StepFrames(3);
}
// Waits for a pop-up of exactly this type before clicking, so a different window makes the test
// fail. The second button agrees, the first declines.
template <class Popup> void Answer(Game& game, bool yes) {
    auto& popup = game.WaitForWindow<Popup>();
    Press(game, yes ? *popup._button2 : *popup._button1);
}
// Fetches the details through the difficulty page. Some tests call it as a statement of its own,
// to make sure that this page is showing at that point.
DailyQuestDifficultyDetails& Details(Game& game) { return *DailyDifficulties(game)._details; }

struct DailyMenu : Game {
    // Prepared during construction, so a test can change the account before it calls Open, which
    // refreshes the client.
    localserver::PlayerAccount& account = PrepareDailyQuests(*this);
    LoggedErrors errors;
    // Counts presses of the back key that arrive at the handler registered beneath the menu. It
    // should stay at 0 while the menu is open.
    int backs_below = 0;
    bool is_left = false;

    // Opens the menu on the page of the quest `last_quest`, as after playing that quest; 0 opens the list of
    // groups.
    void Open(int last_quest = 0) {
        Refresh(*this);
        // Registered before the menu opens, so that the menu's own handling of the back key lies
        // above it. The callbacks here capture `this`, so the DailyMenu object has to outlive the
        // menu.
        AndroidBackKeyManager::instance()->AddEvent([this] { ++backs_below; });
        auto parameter = std::make_shared<DailyQuestMenuSceneInitParameter>();
        parameter->_lastDairyQuestId = last_quest;
        MenuManager::instance()->Open(MenuScene::DailyQuest,
                                      {._onEndEvent = [this](MenuScene, const auto&) { is_left = true; }},
                                      parameter);
    }
    // Whether the menu plays its opening animation.
    static bool Comes() {
        const auto* menu = Find<DailyQuestMenuScene>();
        return menu && menu->_animationPlayer->isPlaying("In");
    }
    void PressBack() {
        PressKey(*this, "<Keyboard>/escape");
        StepFrames(1);
    }
    // Gives access to the server's record of attempts for a group, which must exist in the
    // account. tryCntDay counts the attempts used today, not those left: with three allowed per
    // day, a value of 1 leaves two and a value of 3 leaves none.
    localserver::DailyQuestUserInfo& Tries(int group) {
        return *std::ranges::find(account.info.dailyQuestUserInfo, group,
                                  &localserver::DailyQuestUserInfo::groupId);
    }
    // Checks that game and server agree on the player's gems and items.
    void CheckHoldings() {
        // Free and paid gems are compared separately, so an error in which kind is spent first is
        // noticed even if the total is right.
        const auto& gems = account.info.stone;
        CHECK(PlayerData().free_stone == gems.freeStone);
        CHECK(PlayerData().paid_stone == gems.paidStone);
        for (int item : {GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, GameDefine::ITEM_CHARACTER_EXP, 14000001})
            CHECK(SystemUtility::GetItemNum(item) == account.Count(item));
    }
};

}

TEST_CASE("the player can buy more attempts at a daily quest with gems") {
    DailyMenu menu;
    // Uses up the day's three attempts, which is why the start button is disabled below and the
    // player has to buy more.
    menu.Tries(trainings).tryCntDay = 3;
    menu.account.info.stone = {.paidStone = 100, .freeStone = 30};
    menu.Open(training);
    CHECK_FALSE(Details(menu)._decideButton->interactable);
    Press(menu, *Details(menu)._buybutton);
    auto& shop = menu.WaitForWindow<DailyQuestBuyPopup>();
    // The pop-up starts with one attempt at 50 gems, and free gems go first: 30 - 30 = 0, then 100
    // - 20 = 80 paid ones.
    CHECK(shop._freeGemCount.after->text == "0");
    CHECK(shop._paidGemCount.after->text == "80");
    Press(menu, *shop._countButtons->_addButton);
    CHECK(shop._button2->interactable);
    // A third try is too expensive: 20 gems are missing.
    Press(menu, *shop._countButtons->_addButton);
    CHECK_FALSE(shop._button2->interactable);
    CHECK(shop._paidGemCount.after->text == "-20");
    // Goes back from three attempts to two, which cost 100 of the 130 gems. All 30 free gems and
    // 70 paid ones are spent, so 30 paid gems remain.
    Press(menu, *shop._countButtons->_subButton);
    Press(menu, *shop._button2);
    auto& bought = menu.WaitForWindow<DailyQuestBuyResultPopup>();
    CHECK(bought._challengeCount.before->text == "0");
    CHECK(bought._challengeCount.after->text == "2");
    CHECK(bought._remainingCountLabel->text == "1");
    // Backspace closes the pop-up, as the gamepad's B button does.
    PressKey(menu, "<Keyboard>/backspace");
    CHECK(Details(menu)._clearRemainingCountLabel->text == "2");
    CHECK(Details(menu)._decideButton->interactable);
    CHECK(menu.account.info.stone.paidStone == 30);
    menu.CheckHoldings();
    CHECK(menu.errors.texts.empty());
}

TEST_CASE("nothing is bought if the date changes before the player pays for more attempts at a daily quest") {
    DailyMenu menu;
    menu.Tries(trainings).tryCntDay = 3;
    menu.account.info.stone = {.paidStone = 0, .freeStone = 100};
    // Begins an hour before midnight, so that the purchase can be prepared on one day and
    // confirmed on the next.
    SetFixedGameTime(FromJapanTime({2026, 12, 26, 23}));
    menu.Open(training);
    Press(menu, *Details(menu)._buybutton);
    const auto& question = menu.WaitForWindow<DailyQuestBuyPopup>();
    // Moves the day stored in the account back by one, so that the server, too, finds that a new
    // day has begun. The fixed time in the next line does this for the game.
    --menu.account.field.questDay;
    SetFixedGameTime(FromJapanTime({2026, 12, 27, 0}));
    Press(menu, *question._button2);
    // The new day restores all three attempts, so there is no reason left to buy. The click on the
    // second button must not spend the 100 gems.
    CHECK(menu.Until([&] { return Details(menu)._clearRemainingCountLabel->text == "3"; }));
    menu.CheckHoldings();
    CHECK(menu.account.info.stone.freeStone == 100);
    CHECK(menu.errors.texts.empty());
    // Releases the fixed time. It belongs to the whole program and would otherwise carry over into
    // the tests that run later.
    SetFixedGameTime({});
}

TEST_CASE("the player can use tickets to skip a daily quest that was won before") {
    DailyMenu menu;
    menu.Tries(trainings).tryCntDay = 1;
    // Chosen so that the skipped quests bring enough experience for the next rank and the rank-up
    // window appears as well.
    menu.account.info.userData.exp = 50;
    menu.Open(training);
    auto& count = *Details(menu)._skipCountButtons;
    // With a count of 0 there is nothing to skip, so the button is disabled until a number has
    // been chosen.
    CHECK_FALSE(Details(menu)._skipButton->interactable);
    // Two tries are left, so only two of the five tickets can be used.
    Press(menu, *count._maxButton);
    CHECK(count.GetValue() == 2);
    Press(menu, *Details(menu)._skipButton);
    Answer<DailyQuestSkipPopup>(menu, false);
    // Declining the question resets the count, so the maximum has to be chosen again before the
    // second attempt.
    CHECK(Details(menu)._skipCountButtons->GetValue() == 0);
    Press(menu, *Details(menu)._skipCountButtons->_maxButton);
    Press(menu, *Details(menu)._skipButton);
    const int books = SystemUtility::GetItemNum(14000001);
    Answer<DailyQuestSkipPopup>(menu, true);
    // The skipped quests gave enough experience for a new rank.
    CHECK(menu.WaitForWindow<SkipResultPopup>().IsActive());
    // The rank-up window opens above the result of the skip. It has to be closed, and to be gone,
    // before the result's own button can be clicked.
    Press(menu, *menu.WaitForWindow<PlayerRankUp>()._screenButton);
    REQUIRE(menu.Until([] { return !Game::Find<PlayerRankUp>(); }));
    menu.StepFrames(3);
    Press(menu, *menu.WaitForWindow<SkipResultPopup>()._button1);
    CHECK(PlayerData().user.exp == menu.account.info.userData.exp);
    CHECK(Details(menu)._clearRemainingCountLabel->text == "0");
    CHECK(SystemUtility::GetItemNum(14000001) > books);
    // Two of the five tickets were used, one for each attempt that was left, so three remain.
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET) == 3);
    menu.CheckHoldings();
    CHECK(menu.errors.texts.empty());
}

TEST_CASE("the result of a daily quest stays open when the player closes the rank-up window") {
    DailyMenu menu;
    menu.account.info.userData.exp = 99;
    // Opens the menu, skips the quest once and returns as soon as the result exists, before the
    // rank-up window. The test runs it twice, each time with 99 experience, so that one skip is
    // enough for a new rank.
    const auto skip = [&] {
        menu.Open(training);
        Press(menu, *Details(menu)._skipCountButtons->_addButton);
        Press(menu, *Details(menu)._skipButton);
        Answer<DailyQuestSkipPopup>(menu, true);
        REQUIRE(menu.Until([] { return Game::Find<SkipResultPopup>(); }));
    };
    // Press keys before the pop-up for the new rank opens, and while it closes. These presses must not close
    // the window with the result of the skipped quest.
    skip();
    // The reference becomes empty when the window is destroyed, so it can be tested safely after
    // the window has closed. The `rank` reference below is used in the same way.
    const Ref<SkipResultPopup> result = Game::Find<SkipResultPopup>();
    // Computed once while the button is reachable, so that the same spot can be clicked over and
    // over, whatever window lies on top.
    const glm::vec2 close = Fingers::MiddleOf(result->_button1->object());
    // Tries three ways of closing a window, by click, by Escape and by Enter, and tells whether
    // the result has survived them.
    const auto press_on = [&] {
        menu.fingers.Click(close);
        PressKey(menu, "<Keyboard>/escape");
        PressKey(menu, "<Keyboard>/enter");
        return result && !result->IsClosing();
    };
    while (!Game::Find<PlayerRankUp>())
        REQUIRE(press_on());
    const Ref<PlayerRankUp> rank = Game::Find<PlayerRankUp>();
    // After the storm of presses, the rank-up window must still open properly and close on a
    // single Enter.
    menu.WaitForWindow<PlayerRankUp>();
    PressKey(menu, "<Keyboard>/enter");
    while (rank)
        REQUIRE(press_on());
    // Goes on for a few rounds after the rank-up window is gone, since a late press could
    // otherwise hit the result at the moment it is uncovered.
    for (int i = 0; i < 5; ++i)
        REQUIRE(press_on());
    // Now that the result is on top again and has settled, Enter has to close it. This makes sure
    // that the window was not simply deaf to input.
    menu.WaitForWindow<SkipResultPopup>();
    PressKey(menu, "<Keyboard>/enter");
    CHECK(menu.Until([&] { return !result; }));
    Details(menu);

    menu.PressBack();
    DailyGroups(menu);
    menu.PressBack();
    REQUIRE(menu.Until([&] { return menu.is_left; }));
    // Sets the experience back on both sides. Changing the account alone would leave the client
    // with the value from the first skip until its next refresh.
    PlayerData().user.exp = menu.account.info.userData.exp = 99;
    skip();
    REQUIRE(menu.Until([] { return Game::Find<PlayerRankUp>(); }));
    // Leave for the title while the pop-up for the new rank is open. The input must not stay locked.
    SystemUtility::ToTitle();
    REQUIRE(menu.Until([] { return !Game::Find<DailyQuestMenuScene>(); }));
    menu.StepFrames(30);
    CHECK(menu.Until(&CustomButton::InputEnabled));
    CHECK(menu.errors.texts.empty());
}

TEST_CASE("a daily quest can be skipped only after the player has won the quest once") {
    DailyMenu menu;
    menu.account.Give(2, GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 20);
    menu.Open(bout);
    auto& details = Details(menu);
    CHECK(details._decideButton->interactable);
    // This quest has no daily limit, so the number of attempts left isn't shown at all.
    CHECK_FALSE(details._remainingRoot->IsActive());
    Press(menu, *details._skipCountButtons->_maxButton);
    // The account holds at least 20 tickets and attempts are unlimited, yet one request can skip
    // ten quests at most.
    CHECK(details.GetSkipCount() == 10);
    PressKey(menu, "<Keyboard>/downArrow");
    // The next difficulty hasn't been won yet. It can be played, but the count for skipping can't
    // be raised.
    CHECK(details._decideButton->interactable);
    CHECK_FALSE(details._skipCountButtons->_addButton->interactable);
}

// Makes the player send the request `path` from the page that shows the details of a difficulty level.
static void AskFor(Game& game, std::string_view path) {
    // Expects the difficulty page to be open and ends with the confirmation, without waiting for
    // the reply, so the caller can deal with a result, a refusal or a lost connection. A path
    // other than the two for buying and skipping starts the quest by way of the party screen.
    auto& details = Details(game);
    if (path == "/quest/daily/recover") {
        Press(game, *details._buybutton);
        Answer<DailyQuestBuyPopup>(game, true);
    } else if (path == "/quest/daily/skip") {
        Press(game, *details._skipCountButtons->_addButton);
        Press(game, *details._skipButton);
        Answer<DailyQuestSkipPopup>(game, true);
    } else {
        Press(game, *details._decideButton);
        REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
        game.StepFrames(60);
        Press(game, *Game::Find<PartyMenuScene>()->_dailyQuestStartButton);
        Answer<DailyQuestStartConfirmationPopup>(game, true);
    }
}

TEST_CASE("after a refused request, the daily quest menu shows how many attempts the player has left today") {
    // The three requests are refused for different reasons, so each one gets a fresh account and
    // menu.
    for (const char* path : {"/quest/daily/recover", "/quest/daily/skip", "/quest/daily/start"}) {
        CAPTURE(path);
        DailyMenu menu;
        menu.Tries(trainings).tryCntDay = 2;
        menu.Open(training);
        Details(menu);
        // Meanwhile the player has used the last try on another device.
        menu.Tries(trainings).tryCntDay = 3;
        // Having no attempts left is no reason to refuse a purchase, so here the gems are taken
        // away. The client still shows the old amount, which keeps the button of the pop-up
        // usable.
        if (path == std::string_view("/quest/daily/recover")) menu.account.info.stone = {};
        AskFor(menu, path);
        Press(menu, *menu.WaitForWindow<CommonWindow>()._button1);
        // Only a refused start leaves the player on the party screen. The back key is pressed in
        // each poll until that screen is gone, and for the other two requests the condition holds
        // at once.
        const auto has_left_party = [&] {
            if (Game::Find<PartyMenuScene>()) menu.PressBack();
            return !Game::Find<PartyMenuScene>();
        };
        CHECK(menu.Until(has_left_party));
        // The client last knew of one attempt left, since 3 - 2 = 1. Showing 0 proves that it has
        // fetched the current state after the refusal.
        CHECK(Details(menu)._clearRemainingCountLabel->text == "0");
        CHECK_FALSE(Details(menu)._decideButton->interactable);
        menu.CheckHoldings();
    }
}

TEST_CASE(
    "if the server's reply is lost, a repeated request of the daily quest menu takes effect only once") {
    DailyMenu menu;
    menu.Tries(trainings).tryCntDay = 2;
    menu.Open(training);
    for (const char* path : {"/quest/daily/recover", "/quest/daily/skip"}) {
        menu.server.api.InjectFault({.path = path, .cut = 10});
        AskFor(menu, path);
        // The server has carried out the request, but its reply didn't get through. The second
        // button sends it again, and the server must recognize the repetition.
        Press(menu, *menu.WaitForWindow<CommonWindow>()._button2);
        REQUIRE(menu.Until(
            [] { return Game::Find<DailyQuestBuyResultPopup>() || Game::Find<SkipResultPopup>(); }));
        // Both result windows can be found and closed through their common base type, so one line
        // serves for buying as well as skipping.
        Press(menu, *menu.WaitForWindow<CommonWindow>()._button1);
        Details(menu);
        menu.CheckHoldings();
    }
    // One purchase costs 50 gems, and a second would have taken more. The attempts used go from 2
    // to 1 through the purchase and back to 2 through the skip. If both requests had counted
    // twice, 2 - 2 + 2 would also give 2, so the gems have to be checked too.
    CHECK(menu.account.info.stone.freeStone == 20);
    CHECK(menu.Tries(trainings).tryCntDay == 2);
    menu.server.api.InjectFault({.path = "/quest/daily/start", .cut = 10});
    AskFor(menu, "/quest/daily/start");
    Press(menu, *menu.WaitForWindow<CommonWindow>()._button2);
    CHECK(menu.Until([] { return GameDataAccessor::instance()->game->quest_id == training; }));
}

TEST_CASE("the back key closes each page of the daily quest menu and never reaches the screen below") {
    DailyMenu menu;
    // Removes the mark that the tips were seen, so that this visit counts as the first and opens
    // them.
    std::erase(menu.account.info.tutorialFlagList, int(TipsType::DailyQuestMenu));
    menu.Open();
    REQUIRE(menu.Until([] { return Game::Find<DailyQuestMenuScene>(); }));
    // Resets the counter now that the menu exists. The next press comes while the menu is still
    // opening, and it must neither close the menu nor get past it, as the tips that follow show.
    menu.backs_below = 0;
    menu.PressBack();
    // The first visit shows tips, which the back key closes.
    menu.WaitForWindow<TipsWindow>();
    menu.PressBack();
    REQUIRE(menu.Until([] { return !Game::Find<TipsWindow>(); }));
    DailyGroups(menu);
    Press(menu, *Game::Find<DailyQuestListCellViewInfo>()->_button);
    Press(menu, *Details(menu)._skipCountButtons->_addButton);
    Press(menu, *Details(menu)._skipButton);
    menu.WaitForWindow<DailyQuestSkipPopup>();
    // Closes just the question about skipping. The difficulty page under it stays open and needs a
    // press of its own.
    menu.PressBack();
    Details(menu);
    menu.PressBack();
    DailyGroups(menu);
    // Presses of the back key while the menu closes must not reach the screen below.
    for (int i = 0; i < 200 && Game::Find<DailyQuestMenuScene>(); ++i)
        menu.PressBack();
    CHECK(menu.backs_below == 0);
    CHECK(menu.Until([&] { return menu.is_left; }));
    // The counterpart to the check above: with the menu gone, the same key must reach the screen
    // below again.
    menu.PressBack();
    CHECK(menu.backs_below > 0);
    CHECK(CustomButton::InputEnabled());
}

TEST_CASE("after a daily quest the daily quest menu opens at the list of difficulties") {
    DailyMenu menu;
    std::erase(menu.account.info.tutorialFlagList, int(TipsType::DailyQuestMenu));
    menu.Open(bout);
    // Waits for the opening animation to start, because the checks that follow concern what can be
    // seen during it.
    REQUIRE(menu.Until(&DailyMenu::Comes));
    const DailyQuestMenuScene& scene = *Game::Find<DailyQuestMenuScene>();
    const DailyQuestDifficultyList& page = *scene._dailyQuestDifficultyList;
    // Until the tips appear, the menu is still opening, and clicks on its buttons must do nothing.
    const glm::vec2 decide = Fingers::MiddleOf(page._details->_decideButton->object());
    while (!Game::Find<TipsWindow>()) {
        // The difficulty page has to be there from the first moment, fully opaque and with the
        // quest just played selected. The list of groups must not flash up before it.
        CHECK(page.IsActive());
        CHECK(page.object().Get<CanvasGroup>()->alpha == 1);
        CHECK(page.GetSelected()._masterData->dailyQuestId == bout);
        CHECK_FALSE(scene._dailyQuestList->IsActive());
        CHECK_FALSE(scene._backButton->IsActive());
        menu.fingers.Click(decide);
    }
    menu.WaitForWindow<TipsWindow>();
    menu.PressBack();
    REQUIRE(menu.Until([] { return !Game::Find<TipsWindow>(); }));
    menu.StepFrames(30);
    CHECK(DailyDifficulties(menu).GetSelected()._masterData->dailyQuestId == bout);
    // If one of the clicks on the start button during the opening had been accepted, the party
    // screen would have opened by now.
    CHECK_FALSE(Game::Find<PartyMenuScene>());
    menu.PressBack();
    DailyGroups(menu);
    // The buttons of the menu itself belong to the list of groups. They were hidden while the
    // difficulty page was shown and have to return with the list.
    CHECK(scene._backButton->IsActive());
    CHECK(scene._tipsButton->IsActive());
    // The cursor is still on the group whose difficulties were open before, so Enter opens them again.
    PressKey(menu, "<Keyboard>/enter");
    CHECK(DailyDifficulties(menu).GetSelected()._masterData->dailyQuestId == bout);
    PressKey(menu, "<Keyboard>/backspace");
    DailyGroups(menu);
    PressKey(menu, "<Keyboard>/backspace");
    CHECK(menu.Until([&] { return menu.is_left; }));
    CHECK(menu.errors.texts.empty());
}

TEST_CASE("the open daily quest menu shows the new day's quest groups when the date changes") {
    DailyMenu menu;
    menu.Tries(trainings).tryCntDay = 3;
    const auto at = [](int day, int clock) { SetFixedGameTime(FromJapanTime({2026, 12, day, clock})); };
    // Joins the first character of each group's name into one string, which makes contents and
    // order easy to compare. The length is 3 because such a character takes three bytes in UTF-8.
    const auto groups = [] {
        std::string shown;
        for (const auto& tile : FindAll<DailyQuestListCellViewInfo>())
            shown += tile->_nameLabel->text.substr(0, 3);
        return shown;
    };
    at(26, 23);
    // The dates in these tables are relative to the game's current day, so load them after setting the clock.
    UseMasterContent({"DailyQuestGroupMaster", "DailyQuestCampaignMaster"});
    menu.Open(training);
    CHECK(Details(menu)._clearRemainingCountLabel->text == "0");
    // The server's stored day has to move along with the game's clock in the next line, or it
    // would go on counting the three used attempts as today's.
    --menu.account.field.questDay;
    at(27, 0);
    // The training group is open on Sunday as well, so its page stays and just shows the new
    // number of attempts. Compare the Saturday group below, whose page has to give way.
    CHECK(menu.Until([&] { return Details(menu)._clearRemainingCountLabel->text == "3"; }));
    Press(menu, *DailyDifficulties(menu)._backButton->_button);
    DailyGroups(menu);
    CHECK(groups() == "道桜日気");
    // On Saturday, another group is open in place of the Sunday group.
    at(26, 12);
    menu.StepFrames(5);
    DailyGroups(menu);
    CHECK(groups() == "道週桜気");
    // Opens the second tile, the group that exists on Saturday but not on Sunday. When the date
    // changes, its page can't stay open, and the menu returns to the list of groups.
    Press(menu, *FindAll<DailyQuestListCellViewInfo>()[1]->_button);
    Details(menu);
    at(27, 0);
    menu.StepFrames(5);
    DailyGroups(menu);
    CHECK(groups() == "道桜日気");
    // The menu opens after a quest of Saturday's group, and must show Sunday's groups. Saturday's group
    // closes before the menu opens or, with `closes_meanwhile`, while the menu is opening.
    for (const bool closes_meanwhile : {false, true}) {
        CAPTURE(closes_meanwhile);
        menu.PressBack();
        // Reads the flag and clears it in one step, so that the second round of the loop waits for
        // its own closing and not for the earlier one.
        REQUIRE(menu.Until([&] { return std::exchange(menu.is_left, false); }));
        // Gives midnight on the 27th if the group is to be closed beforehand, and 23:00 on the
        // 26th if it is to close during the opening animation. The later call that sets midnight
        // changes nothing in the first case.
        at(closes_meanwhile ? 26 : 27, closes_meanwhile ? 23 : 0);
        menu.Open(weekend);
        REQUIRE(menu.Until(&DailyMenu::Comes));
        at(27, 0);
        DailyGroups(menu);
        CHECK(groups() == "道桜日気");
        // Goes back to Saturday for the next round and checks that the open list follows a change
        // of date in this direction too.
        at(26, 12);
        CHECK(menu.Until([&] { return groups() == "道週桜気"; }, 5));
        DailyGroups(menu);
    }
    CHECK(menu.errors.texts.empty());
    SetFixedGameTime({});
}

TEST_CASE("a daily quest can be started with the gamepad alone") {
    DailyMenu menu;
    Input::ConnectGamepad(true);
    menu.Open();
    // Waits before each press, so that the page opened by the previous one is ready to take input.
    const auto press = [&](const char* button) {
        menu.StepFrames(20);
        PressKey(menu, button);
    };
    DailyGroups(menu);
    press("<Gamepad>/buttonSouth");
    DailyDifficulties(menu);
    press("<Gamepad>/dpad/right");
    CHECK(Details(menu).GetSkipCount() == 1);
    // Moves on to the next difficulty, which has the id 30002, so the quest started below must be
    // this one and not 30001, where the cursor began.
    press("<Gamepad>/dpad/down");
    press("<Gamepad>/buttonSouth");
    REQUIRE(menu.Until([] { return Game::Find<PartyMenuScene>(); }));
    menu.StepFrames(60);
    press("<Gamepad>/buttonSouth");
    menu.WaitForWindow<DailyQuestStartConfirmationPopup>();
    press("<Gamepad>/buttonSouth");
    // Takes the server's lock for the moment of reading, since the server may be changing the list
    // of quests while it handles the request.
    CHECK(menu.Until([&] {
        const auto held = menu.server.api.LockCalls();
        return !menu.account.info.currentQuestList.empty();
    }));
    CHECK(menu.account.info.currentQuestList.at(0).questId == 30002);
    CHECK(menu.Until([] { return GameDataAccessor::instance()->game->quest_id == 30002; }));
}

// Starts the daily training from free mode.
static void GoToTraining(Game& game) {
    // Opens the menu by way of a field event, as the game does for a player who is walking about,
    // whereas DailyMenu::Open goes to the menu manager directly.
    MenuEvent::Create("to daily quest menu", MenuScene::DailyQuest);
    DailyGroups(game);
    Press(game, *Game::Find<DailyQuestListCellViewInfo>()->_button);
    AskFor(game, "/quest/daily/start");
}

TEST_CASE("when a daily quest ends, the player gets the reward and returns to the free field") {
    FreeField game(2);
    auto& account = PrepareDailyQuests(game);
    const int experience = account.Count(GameDefine::ITEM_CHARACTER_EXP);
    {
        // The account may be changed only while the server isn't handling a request. The braces
        // release the lock before the menu is used; if it were still held, the requests would get
        // no reply.
        const auto held = game.server.api.LockCalls();
        localserver::BeginQuest(account, 20003, QuestTypes::Sub);
    }
    GoToTraining(game);
    // The interface doesn't exist while a field is being loaded, so a missing one counts as not
    // being there yet.
    const auto is_in = [](int field) {
        const auto hud = PlayerUI::instance();
        return hud && hud->GetFieldID() == field;
    };
    CHECK(game.Until([&] { return is_in(3); }));
    // Called once per poll: it plays on, closes the result if there is one, and is satisfied when
    // the player is back in field 2 and the menu is open above it.
    const auto play = [&] {
        PlayQuest(game, training);
        if (auto* result = Game::Find<QuestResultPopup>()) game.fingers.Click(*result->_button);
        return is_in(2) && Game::Find<DailyQuestMenuScene>();
    };
    CHECK(game.Until(play, 120));
    // The menu plays its own music, so the field's music has stopped.
    game.StepFrames(60);
    CHECK(SoundManager::FieldMusic()->player.GetStatus() == SoundPlayer::Status::Stopped);
    CHECK(account.info.dailyQuestUserInfo.at(0).tryCntDay == 1);
    const BattleReport report = GetBattleReport(QuestTypes::Daily);
    CHECK(report.clear_time > 0);
    CHECK_FALSE(report.skill_use_statuses.empty());
    // The sub-quest begun before the daily quest must be the current one again, and the daily
    // quest must not remain in the list.
    REQUIRE(PlayerData().current_quest.size() == 1);
    CHECK(PlayerData().current_quest[0].questId == 20003);
    CHECK(account.Count(GameDefine::ITEM_CHARACTER_EXP) > experience);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_CHARACTER_EXP) ==
          account.Count(GameDefine::ITEM_CHARACTER_EXP));
    SetFixedGameTime({});
}

TEST_CASE("a daily quest continues after the player visits other menus") {
    FreeField game(2);
    auto& account = PrepareDailyQuests(game);
    UseMasterContent({"ARCharacterMaster", "GachaMaster", "GachaLineupMaster", "GachaTopMaster",
                      "GachaAppealMaster", "PointChangeLineupMaster", "StyleRarityMaster"});
    {
        const auto held = game.server.api.LockCalls();
        localserver::BeginQuest(account, 20003, QuestTypes::Sub);
    }
    // Remembered for the end of the test: the player has to come back to this place when the daily
    // quest is left.
    GoTo({3, 0, 4});
    GoToTraining(game);
    // Counts the opponents in the loaded field. After each return from another menu there must be
    // two again, which shows that the quest was restored and not merely the field.
    const auto opponents = [] {
        return ObjectManager::instance()
            ->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy)
            .size();
    };
    // Waits until the field of the daily quest has loaded, with its two opponents.
    const auto wait_for_quest = [&] {
        REQUIRE(game.Until([] { return PlayerUI::instance() && PlayerUI::instance()->GetFieldID() == 3; }));
        WaitForField(game);
        CHECK(game.Until([&] { return opponents() == 2; }, 10));
    };
    wait_for_quest();
    const auto open = [&]() -> HomeSubMenu& {
        OpenHudMenu(PlayerUI::MenuButtonID::Menu);
        auto& menu = game.WaitForWindow<HomeSubMenu>();
        game.StepFrames(20);
        return menu;
    };
    // The menu runs as a field event, so closing is complete only when no event is active any
    // longer. The next menu could not be opened reliably before that.
    const auto close = [&](HomeSubMenu& menu) {
        game.fingers.Click(*menu._closeButton);
        REQUIRE(game.Until([] { return !EventManager::instance()->CheckEvent(); }));
    };
    // Raise the skills' levels while the menu is open. After the daily quest, the party in the field must
    // have the new levels.
    auto& menu = open();
    // Changes the client's own data directly. The party that is fighting was built earlier, so the
    // new level should appear once the party is built again after the quest.
    for (auto& style : PlayerData().style)
        for (auto& skill : style.active_skill)
            skill.level = 7;
    close(menu);

    auto& pictures = open();
    // Moves the player while the menu is open, so that the position checked after the return is
    // one that differs from where the quest began.
    GoTo({2, 0, 1});
    game.fingers.Click(*pictures._stateButtons.at(HomeSubMenu::AugmentedReality));
    REQUIRE(game.Until([] { return Game::Find<CharacterSelectMenu>(); }));
    game.StepFrames(90);
    game.fingers.Click(*Game::Find<CharacterSelectMenu>()->_backButton->GetButton());
    REQUIRE(game.Until([&] { return pictures._topDisplay->interactable; }));
    close(pictures);
    wait_for_quest();
    CHECK(glm::distance(PlayersPlace(), glm::vec3(2, 0, 1)) < 1);

    open();
    // The second detour leaves the quest for the gacha menu. Its back button must lead into the
    // daily quest again and not to the free field.
    SystemUtility::ToGacha(4);
    REQUIRE(game.Until([] {
        const auto* gacha = Game::Find<GachaMenuScene>();
        return gacha && gacha->_backButton->GetButton()->IsUsable();
    }));
    game.StepFrames(60);
    game.fingers.Click(*Game::Find<GachaMenuScene>()->_backButton->GetButton());
    wait_for_quest();

    // During a daily quest this button asks a question, and agreeing to it ends the quest and
    // brings the player back to field 2.
    OpenHudMenu(PlayerUI::MenuButtonID::Information);
    Press(game, *game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(game.Until([] {
        const auto hud = PlayerUI::instance();
        return hud && hud->GetFieldID() == 2 && hud->GetPlayerTransform();
    }));
    // The place from before the quest counts here, not (2, 0, 1), where the player stood inside
    // the quest.
    CHECK(glm::distance(PlayersPlace(), glm::vec3(3, 0, 4)) < 1);
    CHECK(GameDataAccessor::instance()->game->party.at(0)->skills->at(0).level == 7);
    SetFixedGameTime({});
}

TEST_CASE("after a daily quest in the middle of a story quest, the player returns to the daily quest menu") {
    DailyMenu menu;
    PlayerData().version.SetDownloadedVersion(menu.server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent(
        {"FieldMaster", "QuestEventObjectMaster", "MainStoryQuestMaster", "FieldGenerateIdMaster"});
    // With a story quest under way there is no free field to return to, so the game has to go back
    // to the menu after the daily quest and keep quest 2001 as the current one.
    localserver::BeginQuest(menu.account, 2001, QuestTypes::Main);
    menu.Open(training);
    AskFor(menu, "/quest/daily/start");
    WaitForField(menu);
    const auto play = [&] {
        PlayQuest(menu, training);
        if (auto* result = Game::Find<QuestResultPopup>()) menu.fingers.Click(*result->_button);
        return Game::Find<DailyQuestDifficultyList>();
    };
    CHECK(menu.Until(play, 120));
    // One of the three attempts was used by the battle, so two are left.
    CHECK(Details(menu)._clearRemainingCountLabel->text == "2");
    CHECK(PlayerData().current_quest.at(0).questId == 2001);
    menu.CheckHoldings();
}

TEST_CASE("after the final page of daily quest groups, the arrow button opens the first page") {
    DailyMenu menu;
    std::string rows = "dailyQuestGroupId,nameId,startDate,endDate\n",
                quests = "dailyQuestId,dailyQuestGroupId\n";
    // Makes eight groups with one quest each, where group and quest share a number. A page holds
    // six tiles, so the second page starts with group 7.
    for (int group = 1; group <= 8; ++group) {
        rows += fmt::format("{0},DAILY_GROUP_{0},2026,2036\n", group);
        quests += fmt::format("{0},{0}\n", group);
    }
    SetMasterRows("DailyQuestGroupMaster", rows);
    SetMasterRows("DailyQuestMaster", quests);
    menu.Open();
    const auto& list = DailyGroups(menu);
    // The place of the first tile is the same on both pages. The same click therefore opens group
    // 1 or group 7, which tells the pages apart.
    const glm::vec2 first_tile = Fingers::MiddleOf(Game::Find<DailyQuestListCellViewInfo>()->object());
    const auto left = list._leftButton, right = list._rightButton;
    // After the player returns from a group, the list shows the page that contains this group.
    for (const auto& [arrows, group] :
         {std::pair(std::vector{right}, 7), {{}, 7}, {{left}, 1}, {{left}, 7}, {{right, right}, 7}}) {
        // The rounds build on each other. Right leads to page two with group 7, and no arrow shows
        // that the page was kept. Left leads to group 1, and left again wraps round to group 7.
        // Two steps to the right pass page one and end at group 7 once more.
        for (const auto& arrow : arrows) {
            Press(menu, *arrow);
            menu.StepFrames(60);
        }
        menu.fingers.Click(first_tile);
        CHECK(DailyDifficulties(menu).GetSelected()._masterData->dailyQuestGroupId == group);
        menu.PressBack();
        DailyGroups(menu);
        // On return, the cursor must also be on the tile of the group just visited, not merely on
        // the right page.
        CHECK(Fingers::MiddleOf(*list.object().GetInParents<PageCursor>()->Focused()) == first_tile);
    }
}
