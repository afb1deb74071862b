/*
 * Creates game-over events directly in a running field game and checks what follows: the main
 * state event that is sent, the quests that remain, and how long enemies overlook the player. The
 * quest number and type inside the event data select the outcome. GameOver clears `lastSentEvent`
 * before it creates the event, so a test can play on until a new value appears there. The first
 * test runs four cases in one game, so what one case leaves behind is the starting point of the
 * next.
 */
#include "game/battle/ui/GameOverEvent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/UIManager.h"
#include "tests/support/FieldGame.h"
#include "tests/support/Replies.h"

using namespace solvane;

namespace {

SceneManager::Scene CurrentScene() {
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
}

void GameOver(FieldGame& game, int quest, QuestTypes type) {
    // Without this reset, the value sent in an earlier case would end the next wait at once and be
    // compared with the wrong expectation.
    game.lastSentEvent = {};
    game.events.CreateEvent<GameOverEvent>(EventData("game over", quest, int(type), 1));
}

}

TEST_CASE("after a game over the player continues in the field or in a menu, depending on the quest") {
    FieldGame game;
    UseMasterContent({"QuestStepMaster", "DailyQuestMaster", "MainStoryQuestMaster"});
    constexpr int daily = 30001;
    auto& quests = PlayerData().current_quest;
    // Both quests are running at first. The daily one must be gone after the loop, while the sub
    // quest 7 must survive its own game over.
    quests = {{daily, int(QuestTypes::Daily), 1, 0}, {7, int(QuestTypes::Sub), 1, 0}};
    struct Case {
        const char* what;
        int quest;
        QuestTypes type;
        MainStateEvent sent;
    };
    for (auto [what, quest, type, sent] : {Case{"field", 0, QuestTypes::None, MainStateEvent::Next},
                                           {"sub quest", 7, QuestTypes::Sub, MainStateEvent::Next},
                                           {"arena", 0, QuestTypes::Arena, MainStateEvent::Menu},
                                           {"daily quest", daily, QuestTypes::Daily, MainStateEvent::Menu}}) {
        CAPTURE(what);
        BattleParameter& leader = *game.hud.battle_parameter();
        // An HP of 0 makes the later IsDead check meaningful, because the game over itself has to
        // revive the leader.
        leader.SetCurrentHp(0);
        // The game over also works while the screen is already being faded out.
        UIManager::instance()->FadeOut(0.3f);
        GameOver(game, quest, type);
        CHECK(game.PlayUntil([&] { return game.lastSentEvent != MainStateEvent::None; }));
        CHECK(game.lastSentEvent == sent);
        CHECK_FALSE(leader.IsDead());
        // Undo the fade before the next case, which starts its own fade-out.
        UIManager::instance()->FadeIn(0);
        game.Play(3);
    }
    REQUIRE(quests.size() == 1);
    CHECK(quests[0].questId == 7);
}

TEST_CASE("after giving up a field battle the player isn't noticed by enemies for a while") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    const auto is_seen = [&] { return game.battle.TargetNotice(game.Enemies(id).at(0)->GetOwner()); };
    GameOver(game, 0, QuestTypes::None);
    REQUIRE(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    game.Play(60);
    // Two waits on the same game: after 60 the player must still be unnoticed, and after 660 in
    // total the protection must have run out.
    CHECK_FALSE(is_seen());
    game.Play(600);
    CHECK(is_seen());
}

TEST_CASE("after a defeat in a story quest, the quest is reset and the player returns to the home screen") {
    FieldGame game;
    UseMasterContent({"QuestStepMaster", "MainStoryQuestMaster"});
    constexpr int quest = 1001;
    GameDataAccessor::instance()->game->quest_id = quest;
    // Set to true so that the last check shows that the successful restart clears it.
    GameDataAccessor::instance()->game->continued.valid = true;
    PlayerData().current_quest = {{quest, int(QuestTypes::Main), 3, 0},
                                  {30001, int(QuestTypes::Daily), 1, 0}};
    // If the server refuses the restart, a message says so and leads to the title.
    game.server.api.InjectFault({.path = "/quest/main/start", .code = "1002"});
    GameOver(game, quest, QuestTypes::Main);
    const auto told = WaitForPopup(game);
    REQUIRE(told);
    // A refused restart must leave the quest list as it was.
    CHECK(PlayerData().current_quest.size() == 2);
    told->Close();
    CHECK(game.Until([&] { return SceneManager::instance()->GetSceneHistories().size() == 3; }));

    // The fault isn't removed here, so this second attempt relies on it hitting one request only.
    GameOver(game, quest, QuestTypes::Main);
    CHECK(game.Until([] { return CurrentScene() == SceneManager::Scene::Home; }));
    REQUIRE(PlayerData().current_quest.size() == 1);
    CHECK(PlayerData().current_quest[0].step == 1);
    CHECK_FALSE(GameDataAccessor::instance()->game->continued.valid);
}
