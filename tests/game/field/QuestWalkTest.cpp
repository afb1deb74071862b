#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/core/SceneManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Somebody in a field who is at this step of the story.
struct QuestPlayer : Game {
    localserver::PlayerAccount& account;

    QuestPlayer(int quest_id, int step, int field_id) : account(NewPlayer(*this)) {
        PlayerData().version.HoldResources(server.api.resourceVersion);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                          "SubQuestMaster", "AdventureScriptMaster"});
        account.info.currentQuestList = {{quest_id, int(QuestTypes::Main), step, 0}};
        PlayerData().current_quest = {{quest_id, int(QuestTypes::Main), step, 0}};
        GameParameters& play = *GameDataAccessor::instance()->game;
        play.quest_id = quest_id;
        play.continued.valid = true;
        play.continued.field_id = field_id;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    }
    void Press(const char* key) {
        Input::Set(key, 1);
        Frames(3);
        Input::Set(key, 0);
    }
};

}

TEST_CASE("a player walks up to somebody in the town, talks to her, and takes on her quest") {
    QuestPlayer game(1003, 1, 1);
    WaitForField(game);
    const auto hud = PlayerUI::instance();
    const auto is_offered = [&] { return hud->buttons->attack_button_text->text == "話す"; };
    const glm::vec3 way[] = {{0, 0, 30}, {10, 0, 45}};
    RunUntil(game, [&] { return std::optional(way[PlayersPlace().z > 28]); }, is_offered);
    game.Press("<Keyboard>/enter");
    game.fingers.Click(*game.Opened<CommonWindow>()._button2);
    const auto events = EventManager::instance();
    REQUIRE(game.Until([&] { return events->SearchEvent("quest"); }));
    CHECK(events->SearchEvent("quest")->quest_id == 20001);
}

TEST_CASE("under the cherry trees the first quest tells its story, and goes on") {
    QuestPlayer game(1001, 1, 1);
    WaitForField(game);
    const auto is_told = [] {
        const auto story = AdventureManager::instance();
        return story && story->IsUpdate();
    };
    const glm::vec3 way[] = {{0, 0, 32}, {-24, 0, 29}};
    bool is_square = false;
    RunUntil(
        game, [&] { return std::optional(way[is_square = is_square || PlayersPlace().z > 30]); }, is_told);
    CHECK(AdventureManager::instance()->masterId == 90001);
    REQUIRE(game.Until([&] {
        const auto* choice = Game::Find<AdventureSelectButton>();
        game.fingers.Click(choice ? Fingers::MiddleOf(choice->object()) : glm::vec2(20, 300));
        return PlayerData().current_quest.at(0).step == 2;
    }));
    WaitForField(game);
}

TEST_CASE("a lesson that was learned but not reported doesn't hold up the quest") {
    QuestPlayer game(1001, 2, 1);
    PlayerData().tutorial = {int(TipsType::TutorialMove)};
    WaitForField(game);
    CHECK(game.server.api.CountAsked("/quest/main/update") == 1);
    CHECK(PlayerData().current_quest.at(0).step == 3);
}
