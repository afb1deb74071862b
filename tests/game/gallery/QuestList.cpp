/*
 * Shows the three tabs of the quest list for a player with accepted, completed and open quests.
 * The player data is written directly, without an account, and has to be complete before the menu
 * opens. At the end the menu is closed, and the exhibit waits until it is gone.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit questList("quest-list", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "FieldMaster", "MainStoryQuestMaster", "SubQuestMaster",
                      "QuestStepMaster", "QuestFirstRewardMaster", "QuestRewardGroupMaster",
                      "QuestRewardTableMaster"});
    SystemParameters& player = PlayerData();
    // Marks the tutorial of this menu as seen, so that it doesn't cover the list.
    player.tutorial.push_back(int(TipsType::QuestListMenu));
    // Quests 1003 and 20003 are current here and in progress below, so the two lists agree.
    player.current_quest = {{1003, int(QuestTypes::Main), 1, 0}, {20003, int(QuestTypes::Sub), 2, 0}};
    player.quest_status = {{1003, int(QuestTypes::Main), int(QuestStatusType::InProgress), {}},
                           {20003, int(QuestTypes::Sub), int(QuestStatusType::InProgress), {}},
                           {20002, int(QuestTypes::Sub), int(QuestStatusType::Clear), {}}};
    player.subquest_actived_list = {{20001, 1, 0}, {20002, 1, 0}};
    MenuManager::instance()->Open(MenuScene::QuestList);
    const auto menu = [] { return Game::Find<QuestListMenuScene>(); };
    // The tabs come later than the scene, and Select needs them, so wait for all three.
    REQUIRE(gallery.game.Until([&] { return menu() && menu()->_tab_bar->GetTabCount() == 3; }));
    gallery.Take("accepted");
    menu()->_tab_bar->Select(int(ContractType::Possible));
    gallery.Take("possible");
    menu()->_tab_bar->Select(int(ContractType::Impossible));
    gallery.Take("expired");
    menu()->Close();
    gallery.game.Until([&] { return !menu(); });
});
