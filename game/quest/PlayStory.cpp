#include "game/quest/PlayStory.h"

#include "engine/core/Ranges.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/net/api/UserInfoAPI.h"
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

static void EnterField(int quest_id, bool is_kept) {
    GameParameters& game = *GameDataAccessor::instance()->game;
    game.quest_id = quest_id;
    game.valid = game.continued.valid = false;
    game.save_valid = is_kept;
    SoundManager::instance()->Stop();
    // Nobody sets out twice. The new scene switches them on.
    UIManager::instance()->SetButtonEnabled(false);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

Task<bool> BeginDailyQuest(int in_quest_id) {
    const auto data = GameDataAccessor::instance();
    const auto client = ClientAPI::ClientAPIManager::instance();
    auto api = std::make_shared<ClientAPI::StartDailyQuestAPI>();
    api->SetRequestParam(in_quest_id, data->system->user.party_index);
    if (!co_await client->Ask(api)) {
        // The player sees something that is no longer so.
        auto info = std::make_shared<ClientAPI::GetUserInfoAPI>();
        info->SetRequestUserData(ClientAPI::GetUserInfoAPI::Quest);
        co_await client->Ask(info);
        co_return false;
    }
    const auto& reply = *api->response();
    QuestUtility::SetCurrentQuests(reply.currentQuestDatas);
    TempParameters& temp = *data->temp;
    temp.field_move_parameter.fieldObjects = reply.fieldObjects;
    temp.field_move_parameter.enemyDatas = reply.enemyDatas;
    temp.is_before_connect_field_move = true;
    const auto is_daily = [](const auto& entry) { return std::get<QuestTypes>(entry) == QuestTypes::Daily; };
    std::erase_if(temp.battle_report_list, is_daily);
    std::erase_if(temp.quest_timer_count_list, is_daily);
    temp.quest_timer_count_list.emplace_back(QuestTypes::Daily, 0.0f);
    // Who leaves it begins anew.
    EnterField(in_quest_id, false);
    co_return true;
}

Task<bool> PlayStory(int in_quest_id) {
    const auto data = GameDataAccessor::instance();
    const bool is_begun = Contains(data->system->current_quest, in_quest_id, &CurrentQuestParameter::questId);
    if (!is_begun && !co_await Begin(in_quest_id)) co_return false;
    EnterField(in_quest_id, true);
    co_return true;
}

}
