/*
 * Moves the player on after a defeat, along a path that Init picks. A main quest with a valid step
 * goes to QuestRetry, which changes the scene itself. A daily quest is first reported to the
 * server by ConnectStart while the screen is covered, and the remaining cases need only the cover.
 * On these last two paths, Proc waits until fade_out and connect_fin are both set, and then
 * destroys the event and returns the next state. QuestRetry sets neither flag, so Proc keeps
 * returning None there.
 */
#include "game/battle/ui/GameOverEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/EventManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

// Clears both flags, since `continued` has a validity of its own. Both ways to retry a main quest
// call this before they set the next scene.
static void InvalidatePlay() {
    GameParameters& game = *GameDataAccessor::instance()->game;
    game.valid = game.continued.valid = false;
}

void GameOverEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    const auto step =
        MasterDataAccessor::instance()->GetQuestStepMaster(in_event_data->quest_id, in_event_data->step);
    const auto type = QuestTypes(in_event_data->quest_type);
    // Without a step, only an arena battle keeps its type. Otherwise m_quest_type stays at its
    // default, and no request is sent.
    if (step || type == QuestTypes::Arena) m_quest_type = type;
    // Detach this event from the quest. Otherwise DestroyEvent would also remove the quest's other events.
    auto own_data = std::make_shared<EventData>(*in_event_data);
    own_data->quest_id = 0;
    EventBase::Init(std::move(own_data));

    if (step && type == QuestTypes::Main && step->questId > 0) return QuestRetry().Forget();
    Cover().Forget();
    if (step && type == QuestTypes::Daily)
        ConnectStart(step->questId).Forget();
    else
        connect_fin = true;
}

// Sets the flag only after the cover has finished, so that Proc can't change the state while the
// field is still visible.
Task<> GameOverEvent::Cover() {
    co_await UIManager::instance()->Cover();
    fade_out = true;
}

MainStateEvent GameOverEvent::Proc() {
    if (!fade_out || !connect_fin) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    const bool leaves = m_quest_type == QuestTypes::Daily || m_quest_type == QuestTypes::Arena;
    if (leaves) return MainStateEvent::Menu;
    // The next field must rebuild the party: dead members have lost the effects of their equipment, and the
    // player may have changed the party.
    GameDataAccessor::instance()->game->valid = false;
    // The player returns to the place of the defeat, near the same enemies. They don't attack for 10 seconds.
    BattleManager::instance()->Spare(10);
    return MainStateEvent::Next;
}

// Doesn't depend on the type of quest: the controller index goes back to 0, and each party member
// is reset.
void GameOverEvent::Exit() {
    EventBase::Exit();
    const auto data = GameDataAccessor::instance();
    data->temp->player_controller_index = 0;
    for (const auto& member : data->game->party)
        member->Reset();
}

Task<> GameOverEvent::ConnectStart(int in_quest_id) {
    auto api = std::make_shared<ClientAPI::QuestRetireAPI>();
    api->SetRequestParam(in_quest_id, int(QuestTypes::Daily));
    co_await ClientAPIManager::instance()->SendRequired(this, api);
    // The reply isn't read, so the local list is updated here. This removes all daily quests, not
    // only `in_quest_id`. connect_fin follows last, so that Proc can't leave before the list is
    // updated.
    std::erase_if(GameDataAccessor::instance()->system->current_quest,
                  [](const auto& quest) { return quest.questType == int(QuestTypes::Daily); });
    connect_fin = true;
}

Task<> GameOverEvent::QuestRetry() {
    const auto data = GameDataAccessor::instance();
    // With the debug flag, the quest restarts without a request to the server.
    if (data->game->debug_quest_check_flag) co_return DebugQuestRetry();
    auto api = std::make_shared<ClientAPI::StartMainStoryQuestAPI>();
    api->SetRequestParam(data->game->quest_id);
    co_await ClientAPIManager::instance()->SendRequired(this, api);
    RemoveData();
    // Cleared before the save, while `game->valid` stays as it is until ConnectCallBack.
    data->game->continued.valid = false;
    SetCurrentQuests(*api->response());
    SaveDataManager::instance()->Save();
    ConnectCallBack();
}

void GameOverEvent::SetCurrentQuests(const ClientAPI::ResponceStartMainStoryQuest& in_reply) {
    QuestUtility::SetCurrentQuests(in_reply.currentQuestDatas);
    for (const auto& quest : in_reply.currentQuestDatas)
        if (QuestTypes(quest.questType) == QuestTypes::Main)
            QuestUtility::UpdateSubQuest(quest.questId, quest.step);
}

void GameOverEvent::DebugQuestRetry() {
    const auto data = GameDataAccessor::instance();
    RemoveData();
    InvalidatePlay();
    auto& current = data->system->current_quest;
    // Removing the old entries first leaves exactly one main quest in the list after the new one
    // is added.
    std::erase_if(current, [](const auto& quest) { return quest.questType == int(QuestTypes::Main); });
    current.emplace_back(data->game->quest_id, int(QuestTypes::Main), 1, 0);
    SoundManager::instance()->Stop();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

void GameOverEvent::RemoveData() {
    SoundManager::instance()->StopCRI(true, 1);
    AndroidBackKeyManager::instance()->RemoveAll();
}

void GameOverEvent::ConnectCallBack() {
    RemoveData();
    InvalidatePlay();
    SoundManager::instance()->Stop();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

}
