#include "game/quest/PlayStory.h"

#include "engine/core/Ranges.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

static Task<bool> Begin(int quest_id) {
    auto api = std::make_shared<ClientAPI::StartMainStoryQuestAPI>();
    api->SetRequestParam(quest_id);
    if (!co_await ClientAPI::ClientAPIManager::instance()->Ask(api)) co_return false;
    const auto& reply = *api->response();
    QuestUtility::SetCurrentQuests(reply.currentQuestDatas);
    QuestUtility::UpdateQuestStatus(quest_id, QuestTypes::Main, QuestStatusType::InProgress);
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    temp.field_move_parameter = {.enemyDatas = reply.enemyDatas, .fieldObjects = reply.fieldObjects};
    temp.is_before_connect_field_move = true;
    SaveDataManager::instance()->Save();
    co_return true;
}

Task<bool> PlayStory(int in_quest_id) {
    const auto data = GameDataAccessor::instance();
    const bool is_begun = Contains(data->system->current_quest, in_quest_id, &CurrentQuestParameter::questId);
    if (!is_begun && !co_await Begin(in_quest_id)) co_return false;
    GameParameters& game = *data->game;
    game.quest_id = in_quest_id;
    game.valid = game.continued.valid = false;
    game.save_valid = true;
    SoundManager::instance()->Stop();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    co_return true;
}

}
