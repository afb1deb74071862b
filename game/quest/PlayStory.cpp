#include "game/quest/PlayStory.h"

#include "engine/core/Ranges.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/StatusCode.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/TimeUtility.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

static Task<bool> Begin(int quest_id) {
    // The developer tools can play the story without the server.
    if (GameDataAccessor::instance()->game->debug_quest_check_flag)
        co_return QuestUtility::UpdateValidStatus(quest_id, QuestTypes::Main);
    auto api = std::make_shared<ClientAPI::StartMainStoryQuestAPI>();
    api->SetRequestParam(quest_id);
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return false;
    const auto& reply = *api->response();
    QuestUtility::SetCurrentQuests(reply.currentQuestDatas);
    QuestUtility::UpdateQuestStatus(quest_id, QuestTypes::Main, QuestStatusType::InProgress);
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    temp.field_move_parameter = {.enemyDatas = reply.enemyDatas, .fieldObjects = reply.fieldObjects};
    temp.is_before_connect_field_move = true;
    SaveDataManager::instance()->Save();
    co_return true;
}

// Covers the screen. Throws Cancelled if the player leaves for the title meanwhile.
static Task<> Darken() {
    const int visit = SceneManager::instance()->TitleVisit();
    co_await UIManager::instance()->Cover();
    if (visit != SceneManager::instance()->TitleVisit()) throw Cancelled();
}

static void EnterField(int quest_id, bool is_kept) {
    const auto data = GameDataAccessor::instance();
    // The player starts with the first member of the party, even if another member was controlled before.
    data->temp->player_controller_index = 0;
    GameParameters& game = *data->game;
    game.quest_id = quest_id;
    game.valid = false;
    game.save_valid = is_kept;
    // If the game doesn't save this quest's progress, begin at the start of the quest, not at the position
    // that an earlier quest has saved.
    if (!is_kept) game.continued.valid = false;
    SoundManager::instance()->Stop();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

static std::shared_ptr<ClientAPI::GetUserInfoAPI> AskForQuests(ClientAPI::EndpointTraits traits) {
    auto info = std::make_shared<ClientAPI::GetUserInfoAPI>(traits);
    info->SetRequestUserData(ClientAPI::GetUserInfoAPI::Quest);
    return info;
}

// If the server is busy, repeats the request after growing pauses, before the player sees an error.
Task<> FetchQuests() {
    const auto client = ClientAPI::ClientAPIManager::instance();
    for (const float pause : {0.5f, 1.0f, 2.0f}) {
        const auto answer = co_await client->SendRequest(AskForQuests({.errorPopup = false}));
        if (answer) co_return;
        if (answer.playerInformed) throw Cancelled();
        if (ClientAPI::LeadsToTitle(*answer.error)) break;
        co_await Delay(pause);
    }
    co_await client->SendRequired(client, AskForQuests({}));
}

Task<bool> BeginDailyQuest(int in_quest_id) {
    const auto data = GameDataAccessor::instance();
    const auto reply =
        co_await Change<ClientAPI::StartDailyQuestAPI>(in_quest_id, data->system->user.party_index);
    if (!reply) co_return false;
    QuestUtility::SetCurrentQuests(reply->currentQuestDatas);
    co_await FetchQuests();
    co_await Darken();
    TempParameters& temp = *data->temp;
    temp.field_move_parameter.fieldObjects = reply->fieldObjects;
    temp.field_move_parameter.enemyDatas = reply->enemyDatas;
    temp.is_before_connect_field_move = true;
    const auto is_daily = [](const auto& entry) { return std::get<QuestTypes>(entry) == QuestTypes::Daily; };
    std::erase_if(temp.battle_report_list, is_daily);
    std::erase_if(temp.quest_timer_count_list, is_daily);
    temp.quest_timer_count_list.emplace_back(QuestTypes::Daily, 0.0f);
    EnterField(in_quest_id, false);
    co_return true;
}

// Makes this quest the only current one.
static void SetCurrentQuest(int quest_id, QuestTypes type) {
    GameDataAccessor::instance()->system->current_quest = {{quest_id, int(type), 1, 0}};
}

Task<bool> BeginEventBattle(int in_event_id, int in_quest_id) {
    if (!co_await Change<ClientAPI::EventBattleStartBattleAPI>(in_event_id, in_quest_id)) co_return false;
    SetCurrentQuest(in_quest_id, QuestTypes::Event);
    co_await FetchQuests();
    co_await Darken();
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    // Enter the field without its usual enemies and objects, to make room for the event's battle.
    // `is_before_connect_field_move` keeps the game from asking the server for them.
    temp.field_move_parameter = {};
    temp.is_before_connect_field_move = true;
    temp.battle_event_data = {in_event_id, in_quest_id, 0};
    EnterField(in_quest_id, false);
    co_return true;
}

Task<bool> BeginArenaBattle(std::string in_ticket_id, bool in_use_stone) {
    if (!co_await Change<ClientAPI::ArenaStartBattleAPI>(in_ticket_id, in_use_stone)) co_return false;
    co_await Darken();
    SetCurrentQuest(0, QuestTypes::Arena);
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    temp.is_before_connect_field_move = true;
    temp.arena_ticket_id = in_ticket_id;
    temp.arena_use_dia = in_use_stone;
    constexpr int arena = 1035;
    temp.map_start_parameter.field_id = arena;
    EnterField(0, false);
    co_return true;
}

Task<bool> PlayStory(int in_quest_id) {
    const auto data = GameDataAccessor::instance();
    const bool is_begun = Contains(data->system->current_quest, in_quest_id, &CurrentQuestParameter::questId);
    if (!is_begun && !co_await Begin(in_quest_id)) co_return false;
    // Copy the saved position now: the current field may overwrite the position while the screen darkens. The
    // copy is only valid if the quest's current step takes place in the field of the saved position.
    ContinuedGameData place = data->game->continued;
    const auto& quests = data->system->current_quest;
    const auto quest = std::ranges::find(quests, in_quest_id, &CurrentQuestParameter::questId);
    const auto step = quest == quests.end()
                          ? nullptr
                          : MasterDataAccessor::instance()->GetQuestStepMaster(in_quest_id, quest->step);
    place.valid =
        place.valid && is_begun && place.quest_id == in_quest_id && step && place.field_id == step->fieldId;
    co_await Darken();
    data->game->continued = place;
    EnterField(in_quest_id, true);
    co_return true;
}

void PrepareFreeMode() {
    const auto data = GameDataAccessor::instance();
    data->CurrentQuestClearWithFreeMode();
    GameParameters& game = *data->game;
    game.valid = game.continued.valid = game.continued_freemode.valid = false;
    game.quest_id = data->temp->player_controller_index = 0;
    const auto start = MasterDataAccessor::instance()->GetOpenFreemodeStartingMaster();
    if (!start) log::Warning("FreeModeStartingMasterDataが取得出来なかった.");
    constexpr int default_field = 1;
    data->temp->map_start_parameter.field_id = start ? start->field_id : default_field;
    data->temp->map_start_parameter.start_index = start ? start->start_index : 0;
    // Determines which people appear in the field.
    data->temp->freemode_npc_random_seed = int(SystemUtility::GetUnixTime() % 1000);
}

}
