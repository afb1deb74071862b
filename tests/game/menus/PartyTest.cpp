/*
 * Opens the party menu for main quest 1002 and leaves it in three ways: with the back button, with
 * a start that the server refuses, and with one that succeeds. Quest 1001 is cleared beforehand,
 * and a side quest at step 2 shows that other progress is left alone.
 */
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("the party starts the quest that it was formed for, or the player is where he was") {
    Game game;
    localserver::PlayerAccount& player = NewPlayer(game);
    localserver::SetQuestStatus(player, 1001, QuestTypes::Main, QuestStatusType::Clear);
    player.info.currentQuestList = {{20001, int(QuestTypes::Sub), 2, 0}};
    Refresh(game);
    int ends = 0;
    // Each call builds new parameters and counts the end event in `ends`.
    const auto open = [&] {
        auto quest = std::make_shared<PartyMenuSceneInitParameter>();
        quest->sceneType = PartyMenuScene::SceneType::MainStory;
        quest->value1 = 1002;
        MenuManager::instance()->Open(MenuScene::Party,
                                      {._onEndEvent = [&](MenuScene, const auto&) { ++ends; }}, quest);
        REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
        game.Frames(30);
        return Game::Find<PartyMenuScene>();
    };
    game.fingers.Click(*open()->_backButton->_button);
    REQUIRE(game.Until([&] { return ends == 1; }));

    auto* menu = open();
    // Here "1002" is the error code of the answer, not the quest.
    game.server.api.Make({.path = "/quest/main/start", .code = "1002"});
    game.fingers.Click(*menu->_dailyQuestStartButton);
    game.fingers.Click(*game.Opened<CommonWindow>()._button1);
    game.Frames(30);
    // After the refusal the same menu must still be there, ready for a second try.
    REQUIRE(Game::Find<PartyMenuScene>() == menu);
    CHECK(QuestUtility::GetCurrentMainQuest() == 0);

    game.fingers.Click(*menu->_dailyQuestStartButton);
    REQUIRE(game.Until([] { return !Game::Find<PartyMenuScene>(); }));
    CHECK(GameDataAccessor::instance()->game->quest_id == 1002);
    CHECK(QuestUtility::GetStep(1002) == 1);
    // Other quests go on where they are.
    CHECK(QuestUtility::GetStep(20001) == 2);
    // Starting a quest doesn't raise the end event, so the count stays at 1.
    CHECK(ends == 1);
}
