/*
 * Plays through the story quest menu as a player would, with simulated touch, wheel, keyboard and
 * gamepad input against a local server account. A test builds a Reader with a chosen amount of
 * story progress, opens the menu, and uses AwaitPage to wait until a page accepts input. The pages
 * lead from chapters to episodes to scenes, and the menu may open directly on a later one. Results
 * are read from the menu and the client's game data, and in places also from the server's account.
 * Tests that edit the account after building the Reader call Refresh again before they open the
 * menu.
 */
#include "engine/input/Input.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/menus/quest/QuestMenuClearRewardPopup.h"
#include "game/menus/quest/QuestMenuPages.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMask.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

using Page = QuestMenuScene::StateEvent;

// A player who has cleared the story up to `last_quest`, and opens the story menu.
struct Reader : Game {
    // Edits through this reference change the server's record of the player. The client's own copy
    // is reached with PlayerData().
    localserver::PlayerAccount& player = NewPlayer(*this);
    // Counts how often the menu reported its end. Closing the menu raises it, but leaving for a
    // story scene doesn't, so a test can tell the two ways out apart.
    int ends = 0;

    // Quests are cleared in order up to last_quest, the next one is in progress, and later ones
    // get no status. Reader(1002) clears 1001 and 1002, sets 1003 to InProgress and stops, so 2001
    // to 2003 have no entry. Reader(2003) clears all six and leaves none in progress.
    explicit Reader(int last_quest) {
        UseMasterContent({"MainStoryGroupMaster", "MainStoryQuestMaster", "BattleChallengeGroupMaster",
                          "QuestFirstRewardMaster", "QuestRewardGroupMaster", "QuestRewardTableMaster",
                          "PlayerRankMaster", "ItemMaster", "GachaMaster"});
        player.info.questStatusList.clear();
        for (int quest : {1001, 1002, 1003, 2001, 2002, 2003}) {
            const bool is_cleared = quest <= last_quest;
            localserver::SetQuestStatus(player, quest, QuestTypes::Main,
                                        is_cleared ? QuestStatusType::Clear : QuestStatusType::InProgress);
            if (!is_cleared) break;
        }
        player.info.currentQuestList.clear();
        CompleteTutorials(player);
        player.info.tutorialFlagList.push_back(int(TipsType::MainStoryMenu));
        Refresh(*this);
    }
    static QuestMenuScene& Menu() { return *Find<QuestMenuScene>(); }
    // With the default of 0 the menu gets no parameter and picks its opening page from the
    // player's progress. With a quest id it opens as it does on the return from that quest. The
    // returned reference holds only while the scene exists, so tests search for the scene again
    // once it may have closed.
    QuestMenuScene& OpenMenu(int come_from = 0) {
        auto quest = std::make_shared<QuestMenuSceneInitParameter>();
        quest->questId = come_from;
        // The callback captures this Reader, so the Reader must outlive the menu.
        MenuManager::instance()->Open(MenuScene::Quest,
                                      {._onEndEvent = [this](MenuScene, const auto&) { ++ends; }},
                                      come_from ? quest : nullptr);
        REQUIRE(Until([] { return Find<QuestMenuScene>(); }));
        return Menu();
    }
    // Waits until the player can choose on this page.
    void AwaitPage(Page page) {
        // The state alone isn't enough, because it can already name the page while the pages or
        // the buttons still refuse input. The menu is looked up again on each try, so a scene that
        // doesn't exist yet just counts as not ready.
        const bool is_there = Until(
            [&] {
                const auto* menu = Find<QuestMenuScene>();
                return menu && menu->_from_state == page && menu->_pages->interactable &&
                       CustomButton::InputEnabled();
            },
            20);
        REQUIRE(is_there);
    }
    void Click(const Behaviour& part) {
        fingers.Click(part);
        StepFrames(2);
    }
    // The index must belong to a cell that is on screen: GetCellView gives null for a cell that
    // was scrolled out of view, and the result is dereferenced here.
    void ClickCell(const CustomScrollView& list, int index) { Click(*list.GetCellView(index)->_cell_button); }
    // Holds the key for two frames and then releases it for two, so that calling this twice with
    // the same key gives two separate presses.
    void Press(const char* key) {
        for (bool pressed : {true, false}) {
            Input::Set(key, pressed);
            StepFrames(2);
        }
    }
    // Returns 0 if the focused item isn't a story scene, so a comparison with a real quest id
    // fails instead of crashing.
    static int FocusedQuest() {
        const auto& list = *Menu().freeSceneScrollView;
        const auto scene =
            std::dynamic_pointer_cast<FreeSceneData>(list.GetCellItemData(list.GetFocusIndex()));
        return scene ? scene->questId : 0;
    }
};

}

// The first pass goes back with the button, tries out the chapter page and then walks down to the
// scenes again. The second pass repeats the way back with the escape key and leaves the loop on
// the chapter page, from where one more press closes the menu.
TEST_CASE("the player can browse the story menu by touch, mouse wheel and keyboard") {
    Reader game(1002);
    LoggedErrors errors;
    game.OpenMenu();
    game.AwaitPage(Page::SelectScene);
    CHECK(Reader::FocusedQuest() == 1003);
    // Goes back from page to page and home, first with the button and then with the back key.
    for (const bool is_touched : {true, false}) {
        const auto back = [&] {
            is_touched ? game.Click(*Reader::Menu()._back_button->_button) : game.Press("<Keyboard>/escape");
        };
        back();
        game.AwaitPage(Page::SelectQuest);
        back();
        game.AwaitPage(Page::SelectChapter);
        // Stays on the chapter page in the second pass, because the key presses after the loop
        // must start from there.
        if (!is_touched) break;
        auto& menu = Reader::Menu();
        // The next chapter can be looked at, but not opened yet.
        game.Click(*menu._right_slide_button);
        game.StepFrames(30);
        CHECK(menu._chapter_scroll_view->GetFocusIndex() == 1);
        // Reads the text on a chapter that can't be opened. The chapter at index 1 exists but
        // hasn't been reached, while index 2 stands for one that isn't released, so the two texts
        // differ.
        const auto hint = [&](int chapter) {
            const auto* cell = menu._chapter_scroll_view->GetCellView(chapter);
            return dynamic_cast<const MainQuestScrollViewCell&>(*cell)._closedHint->text;
        };
        const auto texts = LocalizeManager::instance();
        CHECK(hint(1) == texts->GetLocalizedString("MainStoryMenu", "CHAPTER_CLOSED"));
        CHECK(hint(2) == texts->GetLocalizedString("Menu", "TO_BE_CONTINUE"));
        // The key acts on the chapter in focus, which is the closed one at index 1. The page must
        // still be the chapter page after ten frames.
        game.Press("<Keyboard>/enter");
        game.StepFrames(10);
        CHECK(menu._from_state == Page::SelectChapter);
        game.Click(*menu._left_slide_button);
        game.StepFrames(30);
        CHECK(menu._chapter_scroll_view->GetFocusIndex() == 0);
        CHECK_FALSE(menu._left_slide_button->IsActive());
        // A flick also turns to the next or previous chapter.
        for (const float to : {300, 900}) {
            // Dragging left from 600 to 300 brings in the next chapter, index 1. Dragging right
            // from 600 to 900 returns to index 0.
            game.fingers.Drag({600, 400}, {to, 400});
            game.StepFrames(30);
            CHECK(menu._chapter_scroll_view->GetFocusIndex() == (to < 600 ? 1 : 0));
        }
        // The wheel and quick flicks also turn to other chapters, and always stop with a chapter in the
        // middle.
        const auto rests_on = [&](int chapter) {
            // Gives the list 30 frames to settle, then compares the middle of the cell with the
            // middle of the list, with a tolerance of less than 2. A chapter without a cell on
            // screen counts as not resting there.
            game.StepFrames(30);
            const auto* cell = menu._chapter_scroll_view->GetCellView(chapter);
            const float middle = Fingers::MiddleOf(menu._chapter_scroll_view->object()).x;
            return cell && std::abs(Fingers::MiddleOf(cell->object()).x - middle) < 2;
        };
        for (const float turn : {-1.0f, 1.0f}) {
            // A turn of -1 moves on to chapter 1 and a turn of 1 moves back to chapter 0. The
            // pointer has to be over the list.
            Input::SetPointer({0, {600, 400}, false, turn});
            CHECK(rests_on(turn < 0 ? 1 : 0));
        }
        for (const float to : {300, 900}) {
            for (int i = 0; i < 2; ++i) {
                // The second flick follows after three frames, well before the 30 that a turn is
                // given elsewhere. Both must count: two flicks to the left lead from index 0 to 2,
                // and two to the right lead back to 0.
                game.fingers.Drag({600, 400}, {to, 400});
                game.StepFrames(3);
            }
            CHECK(rests_on(to < 600 ? 2 : 0));
        }
        // The first chapter stays in the middle when the window gets another width.
        for (const float width : {-700, 0}) {
            Rect::Of(menu._chapter_scroll_view->object())->size.x = width;
            CHECK(rests_on(0));
        }
        game.ClickCell(*menu._chapter_scroll_view, 0);
        game.AwaitPage(Page::SelectQuest);
        // Episodes are listed with the newest first, so index 1 is the older, cleared episode. Its
        // scene list opens with the focus on 1002 and not on 1003, the quest in progress.
        game.ClickCell(*menu._episode_scroll_view, 1);
        game.AwaitPage(Page::SelectScene);
        CHECK(Reader::FocusedQuest() == 1002);
    }
    game.Press("<Keyboard>/escape");
    // A second press of the back key changes nothing.
    game.Press("<Keyboard>/escape");
    // The count must be exactly 1, so a second escape that ended the menu twice would show up
    // here.
    REQUIRE(game.Until([&] { return game.ends == 1; }));
    CHECK_FALSE(Game::Find<QuestMenuScene>());
    CHECK(errors.texts.empty());
}

TEST_CASE("the story menu asks for confirmation before a story scene starts") {
    Reader game(1002);
    Input::ConnectGamepad(true);
    game.OpenMenu(1001);
    game.AwaitPage(Page::SelectScene);
    // The menu was opened as if coming from 1001, and it puts the focus on the quest that follows.
    CHECK(Reader::FocusedQuest() == 1002);
    // After the last quest in the list, the cursor wraps to the first quest.
    game.Press("<Gamepad>/dpad/down");
    // The newest scene comes first, so 1002 is at the top and 1001 below it. The first press moves
    // down to 1001, and the second wraps round to 1002.
    CHECK(Reader::FocusedQuest() == 1001);
    game.Press("<Gamepad>/dpad/down");
    CHECK(Reader::FocusedQuest() == 1002);
    // Opens the confirmation window for the focused scene and presses one button in it. It doesn't
    // wait for the outcome, so the caller must do that.
    const auto answer = [&](const char* button) {
        game.Press("<Gamepad>/buttonSouth");
        game.WaitForWindow<MainQuestSelectWindow>();
        game.Press(button);
    };
    answer("<Gamepad>/buttonEast");
    game.AwaitPage(Page::SelectScene);
    CHECK(QuestUtility::GetCurrentMainQuest() == 0);

    // The code is the server's error code and has nothing to do with quest 1002. The fault affects
    // one request, so the later attempt in this test succeeds.
    game.server.api.InjectFault({.path = "/quest/main/start", .code = "1002"});
    answer("<Gamepad>/buttonSouth");
    game.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.AwaitPage(Page::SelectScene);
    // A failed start must leave the player on the same scene, ready to try again.
    CHECK(Reader::FocusedQuest() == 1002);

    answer("<Gamepad>/buttonSouth");
    // Cancel does nothing once the request to start was sent.
    game.Press("<Gamepad>/buttonEast");
    REQUIRE(game.Until([] { return !Game::Find<QuestMenuScene>(); }));
    CHECK(GameDataAccessor::instance()->game->quest_id == 1002);
    CHECK(game.player.info.currentQuestList.at(0).questId == 1002);
    // The menu is gone because a scene started, which must not be reported as the end of the menu.
    CHECK(game.ends == 0);
}

TEST_CASE("an interrupted story quest continues at the step where the player stopped") {
    Reader game(1001);
    // Quest 1002 is recorded at step 2. The step is checked afterwards on the client and on the
    // server, since a start from the beginning would lose it on either side.
    game.player.info.currentQuestList = {{1002, int(QuestTypes::Main), 2, 0}};
    Refresh(game);
    auto& menu = game.OpenMenu();
    game.AwaitPage(Page::SelectScene);
    // Index 0 is the newest scene, which here is the interrupted quest 1002.
    game.ClickCell(*menu.freeSceneScrollView, 0);
    game.Click(*game.WaitForWindow<MainQuestSelectWindow>()._ok_button);
    REQUIRE(game.Until([] { return !Game::Find<QuestMenuScene>(); }));
    CHECK(QuestUtility::GetStep(1002) == 2);
    CHECK(game.player.info.currentQuestList.at(0).step == 2);
}

TEST_CASE("before a story battle, the party menu's back button returns to the description of the battle") {
    Reader game(1002);
    auto& menu = game.OpenMenu();
    game.AwaitPage(Page::SelectScene);
    game.ClickCell(*menu.freeSceneScrollView, 0);
    game.Click(*game.WaitForWindow<QuestMenuBattleInfoPopup>()._cancelButton);
    game.AwaitPage(Page::SelectScene);
    game.ClickCell(*menu.freeSceneScrollView, 0);
    // Waits for the battle description, confirms it and returns the party menu that follows. The
    // second call below therefore also proves that the back button led to the description again,
    // because the wait would fail otherwise.
    const auto party = [&]() -> PartyMenuScene& {
        game.Click(*game.WaitForWindow<QuestMenuBattleInfoPopup>()._okButton);
        REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
        // Lets the party menu finish opening before one of its buttons is clicked.
        game.StepFrames(30);
        return *Game::Find<PartyMenuScene>();
    };
    game.Click(*party()._backButton->_button);
    game.Click(*party()._dailyQuestStartButton);
    REQUIRE(game.Until([] { return !Game::Find<QuestMenuScene>(); }));
    CHECK(GameDataAccessor::instance()->game->quest_id == 1003);
}

TEST_CASE("before a story battle, all its challenges and rewards are visible without scrolling") {
    Reader game(1002);
    auto& menu = game.OpenMenu();
    game.AwaitPage(Page::SelectScene);
    game.ClickCell(*menu.freeSceneScrollView, 0);
    auto& popup = game.WaitForWindow<QuestMenuBattleInfoPopup>();
    for (const int quest : {1003, 2001, 2002, 2003}) {
        CAPTURE(quest);
        const auto scene = std::make_shared<FreeSceneData>();
        scene->questId = quest;
        // Fills the open pop-up with another battle, so there is no need to unlock and open each
        // quest in the menu.
        popup.Setup(scene);
        game.StepFrames(2);
        // The lower limit makes the next check meaningful, because an empty list would also have
        // nothing to scroll.
        CHECK(popup._scroll->_scroller->NumberOfCells() >= 10);
        CHECK(popup._scroll->_scroller->ScrollSize() == 0);
    }
}

TEST_CASE("after each story quest, the story menu shows the quest's rewards") {
    // A finished quest, the page expected once its rewards are closed, and the tutorial flag that
    // its reward contains.
    struct Return {
        int quest;
        Page page;
        TipsType opened;
    };
    for (const auto& [quest, page, opened] : {Return{1002, Page::SelectScene, TipsType::DropItem},
                                              {2003, Page::SelectChapter, TipsType::DropItem},
                                              // After this quest, a tutorial begins on the home screen, so
                                              // the quest menu closes.
                                              {1001, Page::Close, TipsType::TutorialStyleUpgradeEnd}}) {
        CAPTURE(quest);
        Reader game(quest);
        MainStoryResultParameter result = {{0, 120}, ClientAPI::IoItemResult()};
        const ClientAPI::InsItemData flag = {.itemType = int(ItemType::TutorialFlag), .itemId = int(opened)};
        // The flag is in the list twice on purpose. Neither copy may get an icon, so icon 1 stays
        // hidden beside the 100 stones at icon 0, and the player must own the flag once in the
        // end.
        result.reward->addItemList = {
            {.itemType = int(ItemType::Stone), .itemId = 2, .itemNum = 100}, flag, flag};
        GameDataAccessor::instance()->temp->main_story_result_parameter = result;
        game.OpenMenu(quest);
        auto& popup = game.WaitForWindow<QuestMenuClearRewardPopup>();
        CHECK(popup._itemIcons.at(0)->IsActive());
        CHECK_FALSE(popup._itemIcons.at(1)->IsActive());
        // The reward also brings a new rank. The pop-up's button does nothing until the message about the
        // rank is closed.
        const Ref<PlayerRankUp> rank = &game.WaitForWindow<PlayerRankUp>();
        game.Click(*popup._button);
        CHECK(popup.IsActive());
        game.Until([&] {
            if (rank) game.Press("<Keyboard>/escape");
            return !rank;
        });
        game.StepFrames(5);
        game.Click(*popup._button);
        if (page == Page::Close)
            CHECK(game.Until([&] { return game.ends == 1; }));
        else
            game.AwaitPage(page);
        // After the story's last quest, the menu selects the last open chapter, and not the unreleased one
        // beside it.
        if (page == Page::SelectChapter) CHECK(Reader::Menu()._chapter_scroll_view->GetFocusIndex() == 1);
        // The stored result must be used up, or the same rewards could appear the next time the
        // menu opens.
        CHECK_FALSE(GameDataAccessor::instance()->temp->main_story_result_parameter.reward);
        CHECK(std::ranges::count(PlayerData().tutorial, int(opened)) == 1);
    }
}

TEST_CASE("the story tutorial continues until the player starts the next story scene") {
    Reader game(1001);
    // Replaces the flags of the completed tutorials with a single one, so the story tutorial still
    // has to run.
    game.player.info.tutorialFlagList = {int(TipsType::MainStoryMenu)};
    Refresh(game);
    auto& menu = game.OpenMenu(1001);
    // The first pass cancels the confirmation, after which the mask must come back with the same
    // restrictions. The second pass confirms and starts the scene.
    for (const bool is_wanted : {false, true}) {
        REQUIRE(game.Until([] { return Game::Find<TutorialMask>(); }));
        game.StepFrames(5);
        // The tutorial allows only the first scene in the list. The back key and a click on another scene
        // must do nothing.
        game.Press("<Keyboard>/escape");
        game.ClickCell(*menu.freeSceneScrollView, 1);
        // Leaves time for a wrongly accepted input to change the page or open the window before
        // both are checked.
        game.StepFrames(20);
        REQUIRE(menu._from_state == Page::SelectScene);
        CHECK_FALSE(menu._main_quest_select_window->IsActive());
        game.ClickCell(*menu.freeSceneScrollView, 0);
        auto& window = game.WaitForWindow<MainQuestSelectWindow>();
        game.Click(is_wanted ? *window._ok_button : *window._cancel_button);
    }
    REQUIRE(game.Until([] { return !Game::Find<QuestMenuScene>(); }));
    CHECK(GameDataAccessor::instance()->game->quest_id == 1002);
}

TEST_CASE("the story menu shows the player's progress in each chapter and episode") {
    Reader game(1002);
    SetMasterRows("MainStoryQuestMaster",
                  "mainStoryQuestId,mainStoryGroupId,mainEpisodeId,episodeName,nameId,startConditionQuestId,"
                  "isLastStory,needLevel\n"
                  "1001,1,1,EPISODE_NAME_1_1,PROLOGUE,0,0,1\n1002,1,1,EPISODE_NAME_1_1,CHAPTER_NAME_2,"
                  "1001,0,1\n1003,1,2,,CHAPTER_NAME_99,1002,0,30\n1004,1,2,EPISODE_NAME_1_2,"
                  "CHAPTER_NAME_3,1003,0,1\n2001,2,1,EPISODE_NAME_2_1,CHAPTER_NAME_4,1004,0,1\n");
    // One rank below the needLevel of quest 1003, the first quest of the second episode.
    PlayerData().user.rank = 29;
    game.OpenMenu();
    // The next episode is locked until rank 30. So the menu opens at the list of episodes, and not at an
    // episode's scenes.
    game.AwaitPage(Page::SelectQuest);
    auto& menu = Reader::Menu();
    // The rows above name only chapters 1 and 2. The third entry shows that a chapter without
    // quests is listed too, as Unopened.
    REQUIRE(menu._item_list.size() == 3);
    std::vector<QuestStatusType> chapters, episodes;
    for (const auto& chapter : menu._item_list)
        chapters.push_back(chapter->_status_type);
    for (const auto& episode : menu._item_list[0]->quest_cell_data_list)
        episodes.push_back(episode->_status_type);
    using enum QuestStatusType;
    CHECK(chapters == std::vector{InProgress, Unopened, Unopened});
    // The newest episode comes first, so InProgress belongs to episode 2 and Clear to episode 1.
    CHECK(episodes == std::vector{InProgress, Clear});
    CHECK(menu._item_list[2]->_id == 3);
    // If the text tables lack an episode's title or number, the menu shows the key of the missing text.
    const auto& named = menu._item_list[0]->quest_cell_data_list;
    // The 99 comes from the row of quest 1003, which has an empty episodeName and the nameId
    // CHAPTER_NAME_99. Episode 1 starts with the nameId PROLOGUE, which holds no number, so its
    // number text stays empty.
    CHECK(named[0]->_title_text == "EPISODE_NAME_99");
    CHECK(named[0]->_episode_number_text == "MAIN_QUEST_99");
    CHECK(named[1]->_title_text ==
          LocalizeManager::instance()->GetLocalizedString("MainStoryEpisodeName", "EPISODE_NAME_1_1"));
    CHECK(named[1]->_episode_number_text.empty());
    // Index 0 is the episode locked by rank: the click brings up a message, and closing it leaves
    // the player on the list of episodes.
    game.ClickCell(*menu._episode_scroll_view, 0);
    game.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.AwaitPage(Page::SelectQuest);
    game.ClickCell(*menu._episode_scroll_view, 1);
    game.AwaitPage(Page::SelectScene);
}

TEST_CASE("the story menu ignores key presses while the story tutorial opens") {
    // The key goes down on even frames and up on odd ones. Starting at 0 or at 1 shifts this
    // rhythm by a frame, so between the two runs a press falls on each frame before the tutorial
    // mask appears.
    for (const char* key : {"<Keyboard>/0", "<Keyboard>/escape"})
        for (const int first : {0, 1}) {
            CAPTURE(key);
            CAPTURE(first);
            Reader game(1001);
            game.player.info.tutorialFlagList = {int(TipsType::MainStoryMenu)};
            Refresh(game);
            const auto& menu = game.OpenMenu(1001);
            for (int frame = first; !Game::Find<TutorialMask>(); ++frame) {
                Input::Set(key, frame % 2 == 0);
                game.StepFrames(1);
            }
            Input::Set(key, 0);
            game.StepFrames(30);
            CHECK(menu._from_state == Page::SelectScene);
            CHECK_FALSE(Game::Find<TipsWindow>());
        }
}

TEST_CASE("the selected story scene stays selected when the player scrolls the list of scenes") {
    Reader game(1002);
    std::string rows = "mainStoryQuestId,mainStoryGroupId,mainEpisodeId\n";
    for (int quest = 1001; quest <= 1012; ++quest) {
        // Puts twelve cleared scenes into one episode, more than fit on screen at once. With
        // nothing left in progress, the menu opens on the chapter page.
        rows += fmt::format("{},1,1\n", quest);
        localserver::SetQuestStatus(game.player, quest, QuestTypes::Main, QuestStatusType::Clear);
    }
    SetMasterRows("MainStoryQuestMaster", rows);
    Refresh(game);
    game.OpenMenu();
    for (const Page page : {Page::SelectChapter, Page::SelectQuest}) {
        game.AwaitPage(page);
        game.Press("<Keyboard>/enter");
    }
    game.AwaitPage(Page::SelectScene);
    const CustomScrollView& scenes = *Reader::Menu().freeSceneScrollView;
    scenes.scroller->SetScrollPosition(scenes.scroller->ScrollSize());
    game.StepFrames(2);
    // Confirms that the selected first scene has really left the screen. Enter must still act on
    // it, and must bring its cell back into view.
    REQUIRE_FALSE(scenes.GetCellView(0));
    game.Press("<Keyboard>/enter");
    CHECK(game.Until([] { return Game::Find<MainQuestSelectWindow>(); }));
    CHECK(scenes.GetCellView(0));
}
