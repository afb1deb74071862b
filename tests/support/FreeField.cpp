/*
 * Starts the game directly in a field: it prepares a new player's data and the content, then
 * requests the main scene and waits until the field is there.
 */
#include "tests/support/FreeField.h"

#include "game/core/SceneManager.h"
#include "game/data/GameClock.h"
#include "game/data/TempParameters.h"
#include "game/ui/TipsType.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace engine;
using namespace solvane;

FreeField::FreeField(int field_id, EngineOptions options) : Game(std::move(options)) {
    NewPlayer(*this);
    PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "ChallengeMaster", "QuestStepMaster", "MainStoryQuestMaster",
                      "SubQuestMaster", "QuestEventObjectMaster", "BackgroundNpcGroupMaster", "Map2DMaster",
                      "MapJumpMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    // Entered as already completed, like the tutorials that a player has seen.
    PlayerData().tutorial.push_back(int(TipsType::TutorialFreeModeUI));
    PlayerData().current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    // A fixed clock keeps whatever depends on the time equal from run to run.
    SetFixedGameTime(FromJapanTime({2026, 6, 1}));
    const auto data = GameDataAccessor::instance();
    // The quest and field ids have to be in place before the scene is requested below.
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = field_id;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    WaitForField(*this);
}
