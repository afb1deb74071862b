/*
 * Plays through the union battles: choosing a union, the top page, the interval before a contest,
 * preparing a battle, buying stamina and the news after a contest. UnionPlayer creates the
 * account, Join optionally writes a running season into it, and OpenUnion then opens the menu,
 * which shows what the account holds at that moment. Changes to the season therefore belong
 * between Join and OpenUnion. From there, exhibits use Press and wait for windows in the order in
 * which the game brings them up.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/modes/union/UnionDecisiveBattleWindows.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

constexpr int event = 4000003, explained = 210013;

// Returns the local server's account itself, not a copy, so that Join and the exhibits can go on
// changing it. The player does not belong to a union yet.
localserver::PlayerAccount& UnionPlayer(Gallery& gallery) {
    // Load the tables for today, because the previous exhibit may have used another day.
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    UseAllMasterContent();
    auto& player = NewPlayer(gallery.game);
    CompleteTutorials(player);
    player.info.stone = {.paidStone = 200, .freeStone = 90};
    for (const int style : {1002, 2002, 3001, 4001})
        player.Give(int(ItemType::Style), style, 1);
    player.Give(int(ItemType::Event), event, 1234);
    Refresh(gallery.game);
    return player;
}

// Makes the player a member of the union `theme` in the contest `group`, with scores from earlier battles.
void Join(localserver::PlayerAccount& player, int group, int theme) {
    // Replaces the whole season, so single values such as stamina have to be changed after this
    // call. The day is today, which means no news is waiting; the union-news exhibit sets an
    // earlier day to get it.
    player.unionSeason = {.themaGroupId = group,
                          .themaId = theme,
                          .tutorialView = true,
                          .stamina = 9,
                          .staminaRecoverCount = 8,
                          .day = localserver::DayOf(localserver::NowMilliseconds()),
                          .beforeThemaPoint = 4200,
                          .scores = {{1, 999}, {2, 12'345'678}, {3, 123'456'789}, {4, 98'765'432}},
                          .beaten = {910000001},
                          .past = {{1, 1, 5200}}};
}

UnionDecisiveBattleMenu& OpenUnion(Gallery& gallery) {
    MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                  std::make_shared<UnionDecisiveBattleMenuInitParameter>());
    // Besides the menu and its teams, this waits for the fade and for open requests to finish. A
    // press during either could be lost, or a picture could show a half-built page.
    REQUIRE(gallery.game.Until([] {
        const auto* menu = Game::Find<UnionDecisiveBattleMenu>();
        return menu && !menu->Info().partyDataList.empty() && CustomButton::InputEnabled() &&
               UIManager::instance()->GetFadeState() == Fade::State::Idle &&
               !ClientAPI::ClientAPIManager::instance()->isRequestExist();
    }));
    gallery.game.StepFrames(60);
    return *Game::Find<UnionDecisiveBattleMenu>();
}

// Presses a control and gives the page time to react. The frames are a fixed number, so where the
// length of a change varies, callers add a wait of their own.
void Press(Gallery& gallery, const Behaviour& control, int frames = 60) {
    gallery.game.fingers.Click(control);
    gallery.game.StepFrames(frames);
}

}

static const Exhibit choosing("union-choice", [](Gallery& gallery) {
    UnionPlayer(gallery);
    // Counts the explanation as already seen. The other exhibits get this from Join, which cannot
    // be used here because the player has yet to choose a union.
    PlayerData().tutorial.push_back(explained);
    auto& menu = OpenUnion(gallery);
    gallery.Take("tips");
    // The window is optional at this point, so it is closed only if it is there.
    if (auto* tips = Game::Find<TipsWindow>()) tips->Close();
    gallery.game.StepFrames(60);
    gallery.Take("unions");
    // The second union is picked, which only raises the question; OK then confirms it and brings
    // the window of the joined union.
    Press(gallery, *menu._selectTeamMenu->_teamDatas.at(1)->_themeButton);
    gallery.Take("question");
    Press(gallery, *menu._selectTeamMenu->_OkButton);
    gallery.game.WaitForWindow<UnionDecisiveBattleDetermine>();
    gallery.Take("joined");
});

static const Exhibit unionTop("union-top", [](Gallery& gallery) {
    Join(UnionPlayer(gallery), 2, 4);
    auto& menu = OpenUnion(gallery);
    gallery.Take("opponents");
    // The page opens on tab 0, the opponents, and the tabs are then selected directly by index
    // instead of being pressed.
    menu._topMenu->_tabBer->Select(1);
    gallery.game.StepFrames(30);
    gallery.Take("situation");
    menu._topMenu->_tabBer->Select(2);
    gallery.game.StepFrames(30);
    gallery.Take("members");
    Press(gallery, *menu._staminaAndGem->_staminaButton);
    gallery.game.WaitForWindow<StaminaPurchasePopup>();
    gallery.Take("stamina");
    // This button leaves the popup without buying, while the union-stamina exhibit presses
    // _button2 to buy.
    Press(gallery, *gallery.game.WaitForWindow<StaminaPurchasePopup>()._button1);
    Press(gallery, *menu._topMenu->_resultButton);
    gallery.Take("results");
    menu._resultMenu->_scroll->MoveCursor(2);
    gallery.game.StepFrames(30);
    gallery.Take("to-come");
});

// The menu of the union battles, one hour before the battles begin.
static const Exhibit unionInterval("union-interval", [](Gallery& gallery) {
    auto& player = UnionPlayer(gallery);
    UseMasterContent({"UnionStruggleThemaPeriodMaster"});
    Join(player, 3, 6);
    const auto contest = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(3);
    // Puts the server's clock back to 0 offset when the exhibit is left, also by an exception, so
    // that later exhibits run at the real time again. It holds a reference, so writing to
    // later.clockOffset moves the server's clock itself.
    struct Later {
        int64_t& clockOffset;
        ~Later() { clockOffset = 0; }
    } later{gallery.game.server.api.clockOffset};
    // Offset = opening time - one hour - now, in milliseconds. With an opening at 10,000,000 and
    // now at 4,000,000, it is 10,000,000 - 3,600,000 - 4,000,000 = 2,400,000; the server then
    // reads 6,400,000, one hour before the opening.
    later.clockOffset = ReadEpoch(contest->openDate) - 60 * 60 * 1000 - localserver::NowMilliseconds();
    OpenUnion(gallery);
    gallery.Take("");
});

static const Exhibit unionBattle("union-battle", [](Gallery& gallery) {
    Join(UnionPlayer(gallery), 2, 4);
    auto& menu = OpenUnion(gallery);
    Press(gallery, *menu._topMenu->_teamStruggleButton);
    gallery.Take("preparation");
    Press(gallery, *menu._prepareMenu->_selectMemberButton);
    gallery.Take("members");
    // The member selection covers the preparation page, so it has to be left before an opponent
    // can be pressed.
    Press(gallery, *menu._prepareMenu->_selectMenu->_selectMemberMenu->_backButton->_button);
    Press(gallery, *menu._prepareMenu->_scroller->CellAt(0)->_button);
    const auto& final_page = *menu._prepareMenu->_finalMenu;
    // The final page builds up in steps, and the versus part becoming active is the one to wait
    // for.
    REQUIRE(gallery.game.Until([&] { return final_page._vs->IsActive(); }));
    gallery.game.StepFrames(60);
    gallery.Take("versus");
});

static const Exhibit unionStamina("union-stamina", [](Gallery& gallery) {
    auto& player = UnionPlayer(gallery);
    Join(player, 2, 4);
    // Lowers the 9 that Join has written, so that there is room to buy stamina.
    player.unionSeason.stamina = 3;
    Press(gallery, *OpenUnion(gallery)._staminaAndGem->_staminaButton);
    const auto& question = gallery.game.WaitForWindow<StaminaPurchasePopup>();
    // Raises the amount before the picture, so that the question no longer shows its starting
    // value.
    Press(gallery, *question._countChangeButtons->_addButton);
    gallery.Take("question");
    Press(gallery, *question._button2);
    gallery.game.WaitForWindow<UnionStaminaResultPopup>();
    gallery.game.StepFrames(30);
    gallery.Take("result");
});

static const Exhibit unionNews("union-news", [](Gallery& gallery) {
    auto& player = UnionPlayer(gallery);
    Join(player, 1, 1);
    // Join's entry begins with 1, 1, the same contest and union as joined here. It is removed so
    // that this contest does not already count as past when the news is due.
    player.unionSeason.past.clear();
    // Overwrites the 12,345,678 from Join under key 2; key 1 keeps its 999.
    player.unionSeason.scores[2] = 90000;
    const auto contest = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(1);
    // Sets the last recorded day to the one before the contest closes: if it closes on day 500,
    // this is 499. Opened later than that, the menu has both the day's reward and the contest's
    // end to report.
    player.unionSeason.day = localserver::DayOf(ReadEpoch(contest->closeDate)) - 1;
    OpenUnion(gallery);
    auto& day = gallery.game.WaitForWindow<UnionDecisiveBattleReceiveReward>();
    gallery.Take("day");
    Press(gallery, *day._screenButton);
    auto& end = gallery.game.WaitForWindow<UnionDecisiveBattleResultAnnouncement>();
    // Short enough to catch the announcement while it is still counting; the label awaited next
    // marks the end of the count.
    gallery.game.StepFrames(60);
    gallery.Take("counting");
    REQUIRE(gallery.game.Until([&] { return end._screenButtonLabel->IsActive(); }));
    gallery.Take("winner");
    Press(gallery, *end._screenButton);
    // The same label is awaited again for the next page. This relies on the press having hidden it
    // within its 60 frames, as the wait would otherwise end at once.
    REQUIRE(gallery.game.Until([&] { return end._screenButtonLabel->IsActive(); }));
    gallery.Take("cards");
    Press(gallery, *end._screenButton);
    gallery.game.WaitForWindow<UnionDecisiveBattleResultReward>();
    gallery.game.StepFrames(30);
    gallery.Take("title");
});
