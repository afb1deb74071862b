/*
 * Opens five menus in turn and presses the back key 4 to 40 frames later, so that the press falls
 * at different points of the opening. Tutorials and tips are marked as done first, since their
 * windows would take the key.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/ui/TipsType.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("if the player presses the back key while a menu is opening, a later press still closes the menu") {
    Game game;
    auto& player = NewPlayer(game);
    PrepareDailyQuests(game);
    UseMasterContent({"MainStoryGroupMaster", "MainStoryQuestMaster"});
    CompleteTutorials(player);
    for (const TipsType tips : {TipsType::MainStoryMenu, TipsType::QuestListMenu, TipsType::DailyQuestMenu})
        player.info.tutorialFlagList.push_back(int(tips));
    Refresh(game);
    for (const MenuScene menu :
         {MenuScene::Party, MenuScene::Option, MenuScene::Quest, MenuScene::QuestList, MenuScene::DailyQuest})
        for (const int frames : {4, 9, 14, 19, 24, 40}) {
            CAPTURE(int(menu));
            CAPTURE(frames);
            bool is_over = false;
            MenuManager::instance()->Open(menu, {._onEndEvent = [&](auto...) { is_over = true; }});
            game.StepFrames(frames);
            // Presses again on each try and allows 30 frames for closing. An early press may be
            // ignored, but it must not block the later ones.
            const auto leaves = [&] {
                PressKey(game, "<Keyboard>/escape");
                game.StepFrames(30);
                return is_over;
            };
            REQUIRE(game.Until(leaves, 10));
        }
}
