#include "tests/support/FreeField.h"

#include "game/core/SceneManager.h"
#include "game/data/TempParameters.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace engine;
using namespace solvane;

void WaitForField(Game& game) {
    const auto is_there = [] {
        const auto hud = PlayerUI::instance();
        return hud && hud->visibility->IsWaiting() && !hud->visibility->is_dont_fade_ui;
    };
    if (!game.Until(is_there)) throw Error("the field did not come");
    game.Frames(10);
}

FreeField::FreeField(int field_id, EngineOptions options) : Game(std::move(options)) {
    NewPlayer(*this);
    PlayerData().version.HoldResources(server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "MainStoryQuestMaster", "SubQuestMaster",
                      "QuestEventObjectMaster", "BackgroundNpcGroupMaster", "BackgroundNpcMaster",
                      "BackgroundNpcCharacterMaster", "FreeNpcGroupMaster", "FreeNpcMaster",
                      "FreeNpcSeamlessGroupMaster", "FreeNpcSeamlessMessageMaster",
                      "FreeNpcSpecifiedStyleMaster"});
    PlayerData().current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = field_id;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    WaitForField(*this);
}
