/*
 * Shows the quest menu at different points of the story: its lists of chapters, episodes and
 * scenes, the windows before a story scene and a battle, the reward popup and the tutorial.
 * ShownQuestMenu prepares the progress in its constructor, Open shows the menu, Click presses a
 * part and waits, and the destructor leaves the menu and clears the progress. Quest status and
 * tutorials are shared player data, so one such object should be finished before the next begins.
 */
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"
#include "game/menus/quest/QuestMenuClearRewardPopup.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// The quest menu of a player who has completed the story up to and including `last_quest`.
class ShownQuestMenu {
public:
    ShownQuestMenu(Gallery& gallery, int last_quest, std::vector<TipsType> known) : gallery_(gallery) {
        // Keeps an existing player and makes a new one only if there is no party yet.
        if (PlayerData().party.empty()) NewPlayer(gallery.game);
        UseMasterContent({"MainStoryGroupMaster", "MainStoryQuestMaster", "BattleChallengeGroupMaster",
                          "QuestFirstRewardMaster", "QuestRewardGroupMaster", "QuestRewardTableMaster",
                          "ItemMaster", "PlayerRankMaster"});
        PlayerData().tutorial = {int(TipsType::MainStoryMenu)};
        for (TipsType tutorial : known)
            PlayerData().tutorial.push_back(int(tutorial));
        PlayerData().quest_status.clear();
        // Marks quests as cleared up to `last_quest` and the next one as in progress, then stops.
        // For 1003, the first three are cleared, 2001 is in progress, and 2002 and 2003 get no
        // status. For 2003, all six are cleared and none is in progress.
        for (int quest : {1001, 1002, 1003, 2001, 2002, 2003}) {
            const bool is_cleared = quest <= last_quest;
            QuestUtility::UpdateQuestStatus(
                quest, QuestTypes::Main, is_cleared ? QuestStatusType::Clear : QuestStatusType::InProgress);
            if (!is_cleared) break;
        }
    }
    ~ShownQuestMenu() {
        // The menu may already be closed, so go back only if it is still there. The data is
        // cleared after the menu is gone, so that the menu doesn't lose it while open.
        if (Game::Find<QuestMenuScene>()) MenuManager::instance()->GoBackScene();
        gallery_.game.Until([] { return !Game::Find<QuestMenuScene>(); });
        PlayerData().tutorial.clear();
        PlayerData().quest_status.clear();
    }
    QuestMenuScene& Open() {
        MenuManager::instance()->Open(MenuScene::Quest);
        REQUIRE(gallery_.game.Until([] { return Game::Find<QuestMenuScene>(); }));
        Wait();
        return *Game::Find<QuestMenuScene>();
    }
    void Click(const Behaviour& part) {
        gallery_.game.fingers.Click(part);
        Wait();
    }

private:
    // Takes 12 large steps of 0.1, so 1.2 in total, to let the menu finish its changes before the
    // next picture or press.
    void Wait() {
        for (int i = 0; i < 12; ++i)
            gallery_.game.engine.Step(0.1);
    }
    Gallery& gallery_;
};

}

static const Exhibit questMenu("quest-menu", [](Gallery& gallery) {
    ShownQuestMenu shown(gallery, 1003, {TipsType::TutorialEnd});
    auto& menu = shown.Open();
    gallery.Take("scenes");
    // The menu opens at the list of scenes, so going back once leads to the episodes and twice to
    // the chapters.
    shown.Click(*menu._back_button->_button);
    gallery.Take("episodes");
    shown.Click(*menu._back_button->_button);
    gallery.Take("chapters");
    shown.Click(*menu._left_slide_button);
    shown.Click(*menu._chapter_scroll_view->GetCellView(0)->_cell_button);
    shown.Click(*menu._episode_scroll_view->GetCellView(1)->_cell_button);
    gallery.Take("story");
    shown.Click(*menu.freeSceneScrollView->GetCellView(0)->_cell_button);
    gallery.Take("question");
    shown.Click(*menu._main_quest_select_window->_cancel_button);
    shown.Click(*menu._back_button->_button);
    // Going back from the scenes leads to the episodes, where the first one is chosen now. Its
    // first scene opens the battle window, while that of the second episode opened the question.
    shown.Click(*menu._episode_scroll_view->GetCellView(0)->_cell_button);
    shown.Click(*menu.freeSceneScrollView->GetCellView(0)->_cell_button);
    gallery.Take("battle");
    shown.Click(*gallery.game.WaitForWindow<QuestMenuBattleInfoPopup>()._cancelButton);
});

static const Exhibit questReward("quest-menu-reward", [](Gallery& gallery) {
    ShownQuestMenu shown(gallery, 1002, {TipsType::TutorialEnd});
    // `reward` needs a value here, because the next line fills the list inside it.
    MainStoryResultParameter result = {{}, ClientAPI::IoItemResult()};
    result.reward->addItemList = {{.itemType = int(ItemType::Stone), .itemId = 2, .itemNum = 100},
                                  {.itemType = 13, .itemId = 13000001, .itemNum = 1}};
    // The menu shows the reward popup because of this result, so it must be set before Open. It is
    // emptied at the end, otherwise the next quest menu would find it too.
    GameDataAccessor::instance()->temp->main_story_result_parameter = result;
    shown.Open();
    gallery.game.WaitForWindow<QuestMenuClearRewardPopup>();
    gallery.Take("");
    GameDataAccessor::instance()->temp->main_story_result_parameter = {};
});

// Quest 1001 is cleared, so 1002 is the one in progress when the menu opens.
static const Exhibit questTutorial("quest-menu-tutorial", [](Gallery& gallery) {
    // The tutorial can't be left, so the test that presses every button gets the menu without the tutorial.
    ShownQuestMenu shown(gallery, 1001,
                         gallery.visit ? std::vector{TipsType::TutorialEnd} : std::vector<TipsType>());
    shown.Open();
    gallery.Take("");
});
