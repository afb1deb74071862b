#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleResultPopup.h"
#include "game/core/SceneManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/world/StaticObjectGenerator.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// Goes to the quest's next place, answers every question with yes, and wins every battle.
static void PlayOn(Game& game) {
    const auto battle = BattleManager::instance();
    const auto hud = PlayerUI::instance();
    // Battle manager and HUD are missing while the game changes from the field to the home.
    if (!battle || !hud) return game.StepFrames(10);
    const auto player = hud->GetPlayerController();
    const auto* place = Game::Find<QuestEventObject>();
    if (player && place && !battle->IsBattle() && !EventManager::instance()->CheckEvent())
        player->GetOwner()->SetPos(place->transform().Position());
    GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattleState();
    for (bool pressed : {true, false}) {
        Input::Set("<Keyboard>/enter", pressed);
        game.StepFrames(10);
    }
}

// Whether the field has the character who offers an arena ticket that a friend has shared.
static bool SeesSharer() {
    const auto* sharer = Game::Find<ArenaShareMenuObject>();
    return sharer && sharer->object().GetInChildren<StaticObjectGenerator>()->Generated_Object();
}

TEST_CASE("the player can complete a quest and return to the home screen") {
    for (auto [quest, type] :
         {std::pair(1001, QuestTypes::Main), {2001, QuestTypes::Main}, {30001, QuestTypes::Daily}}) {
        CAPTURE(quest);
        Game game;
        auto& account = NewPlayer(game);
        CompleteTutorials(account);
        PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                          "AdventureScriptMaster", "ItemMaster", "DailyQuestMaster", "FieldGenerateIdMaster",
                          "BattleChallengeGroupMaster", "PlayerRankMaster"});
        localserver::BeginQuest(account, quest, type);
        localserver::SetQuestStatus(account, quest, type, QuestStatusType::InProgress);
        Refresh(game);
        GameDataAccessor::instance()->game->quest_id = quest;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        WaitForField(game);
        const auto is_home = [] {
            return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
                   SceneManager::Scene::Home;
        };
        bool has_seen_sharer = false;
        // The music is heard while the results are shown, also if the quest has ended with a story.
        bool has_results = false, has_music = false;
        for (int i = 0; i < 1000 && !is_home(); ++i) {
            PlayOn(game);
            has_seen_sharer |= SeesSharer();
            if (!Game::Find<BattleResultPopup>()) continue;
            has_results = true;
            has_music |= Contains(PlayingSounds(), std::string("sv_bgm_field"));
        }
        CHECK(is_home());
        CHECK(has_seen_sharer);
        CHECK(has_music == has_results);
        CHECK(localserver::IsCleared(account, quest));
    }
}
