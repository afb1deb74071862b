/*
 * Closes a finished quest or battle with the server, shows what the player got and sends the main
 * scene to the menu. `Create` passes the quest type on, `Run` controls the whole order, and `End`
 * picks the report for that type. The reports differ in their requests, but they all fill a
 * RewardList, from which `Run` feeds the popup. They also share the global game data: they take
 * their request values from it, and `Run` compares the player's exp before and after the report.
 */
#include "game/field/events/QuestResultEvent.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/BattleReport.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/net/api/StatusCode.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

Task<MainStateEvent> QuestResultEvent::Create(QuestTypes in_type) {
    return EventManager::instance()
        ->CreateEvent<QuestResultEvent>(EventData("quest result", 0, int(in_type)))
        ->run;
}

Task<MainStateEvent> QuestResultEvent::Run() {
    const auto game = GameDataAccessor::instance();
    // Read this before `End`, because the daily and arena reports refresh the player's data. With
    // 100 exp before and 150 after, `exp` becomes {100, 150}.
    const int exp_before = game->system->user.exp;
    const auto type = QuestTypes(event_data->quest_type);
    const RewardList rewards = co_await End(type);
    const ExpGain exp = {exp_before, game->system->user.exp};
    MainUtility::UpdateParty();
    // Entries of other types stay. For a daily quest, `EndDailyQuest` has already passed on the
    // server's new list of current quests.
    std::erase_if(game->system->current_quest, [](const CurrentQuestParameter& quest) {
        return quest.questType == int(QuestTypes::Event) || quest.questType == int(QuestTypes::Arena);
    });
    // During this quest `save_valid` is false, which blocks saving the player's place. The flag itself is
    // saved too. In the saved game this quest has ended, so save the flag as true.
    const bool is_kept = std::exchange(game->game->save_valid, true);
    SaveDataManager::instance()->Save();
    game->game->save_valid = is_kept;
    // The player has the rewards already, so an error while showing them is ignored.
    const Task<> seen = type == QuestTypes::Event
                            ? ShowEventBattle(rewards.event_battle)
                            : QuestResultPopup::Show({rewards.first_reward, rewards.reward});
    // Waiting for IsDone doesn't throw the task's error, but `co_await seen` would. Then `Run`
    // would fail, `TaskEvent::Proc` would return None, and the player would stay in the field of a
    // finished quest.
    co_await Until([seen] { return seen.IsDone(); });
    // `EndEventBattle` doesn't refresh the player's data, so there is no gain of exp to celebrate
    // here.
    if (type == QuestTypes::Event) co_return MainStateEvent::Menu;
    const Task<> celebrated = PlayerRankUp::Celebrate(exp, PlayerUI::instance()->resultParent);
    co_await Until([celebrated] { return celebrated.IsDone(); });
    co_return MainStateEvent::Menu;
}

// Any type other than Daily and Arena is reported as an event battle.
Task<QuestResultEvent::RewardList> QuestResultEvent::End(QuestTypes type) {
    switch (type) {
    case QuestTypes::Daily:
        return EndDailyQuest();
    case QuestTypes::Arena:
        return EndArena();
    default:
        return EndEventBattle();
    }
}

// The server identifies the battle by a GenerateId, so this searches the rows of the quest's start
// field for the first one with this quest. If the rows have the QuestIds 7, 9 and 9, quest 9 uses
// the second row. An unknown quest or a field without a matching row gives empty rewards and sends
// nothing, and `EndDailyQuest` still continues.
Task<ClientAPI::IoItemResult> QuestResultEvent::EndBattle(int quest_id) {
    const auto master = MasterDataAccessor::instance();
    const auto quest = master->GetDailyQuestMaster(quest_id);
    if (!quest) {
        log::Error("DailyQuestMasterに{0}が存在しません デイリークエストで発生した場合はDailyQuestMaster,"
                   "それ以外で発生している場合はフィールドに配置しているEventが適切が確認してください。",
                   quest_id);
        co_return {};
    }
    for (const auto& slot : master->GetFieldGenerateIdMaster(quest->questStartFieldId)) {
        if (slot->QuestId != quest_id) continue;
        auto api = std::make_shared<ClientAPI::BattleEndAPI>();
        api->SetRequestParam(slot->GenerateId);
        co_await ClientAPIManager::instance()->SendRequired(this, api);
        co_return api->response()->reward;
    }
    co_return {};
}

Task<QuestResultEvent::RewardList> QuestResultEvent::EndDailyQuest() {
    const ClientAPI::IoItemResult battle = co_await EndBattle(GameDataAccessor::instance()->game->quest_id);
    auto api = std::make_shared<ClientAPI::EndDailyQuestAPI>();
    const BattleReport report = GetBattleReport(QuestTypes::Daily);
    api->SetRequestParam(1, report.clear_time, report.damage, report.skill_use_statuses);
    co_await ClientAPIManager::instance()->SendRequired(this, api);
    QuestUtility::SetCurrentQuests(api->response()->currentQuestDatas);
    RewardList rewards = {api->response()->firstReward, api->response()->questReward};
    // The popup gets only two lists, so the battle's rewards join those of the quest.
    rewards.reward.Add(battle);
    co_await Refresh(ClientAPI::GetUserInfoAPI::Quest);
    co_return rewards;
}

Task<QuestResultEvent::RewardList> QuestResultEvent::EndArena() {
    auto api = std::make_shared<ClientAPI::ArenaEndBattleAPI>();
    api->SetRequestParam(GameDataAccessor::instance()->temp->arena_use_dia);
    co_await ClientAPIManager::instance()->SendRequired(this, api);
    // The arena has no first reward. Enemy drops and the battle's own reward are shown as one
    // list.
    RewardList rewards = {{}, api->response()->enemyDrop};
    rewards.reward.Add(api->response()->reward);
    co_await Refresh(ClientAPI::GetUserInfoAPI::Arena);
    co_return rewards;
}

Task<QuestResultEvent::RewardList> QuestResultEvent::EndEventBattle() {
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    auto api = std::make_shared<ClientAPI::EventBattleEndBattleAPI>();
    api->SetRequestParam(temp.battle_event_data[0], temp.battle_event_data[1],
                         temp.battle_event_enemy_kill_list);
    // Unlike SendRequired in the other reports, this request hands its error back, so that the
    // code below can decide what to do with it.
    const auto answer = co_await ClientAPIManager::instance()->SendRequest(api);
    // Stop if this event was destroyed during the wait or if the error takes the player to the
    // title screen. Other errors continue below.
    if (IsDestroyed() || (answer.error && LeadsToTitle(*answer.error))) throw Cancelled();
    // Count the kills and empty the list in one step, even after a failed request, so that they
    // don't count again in the next event battle. With 12 entries, `defeated` is 12.
    const int defeated = int(std::exchange(temp.battle_event_enemy_kill_list, {}).size());
    // The request has failed. The battle is over all the same, so continue without a result.
    if (!answer) co_return RewardList();
    co_return RewardList{.event_battle = EventQuestResultPopup::InitData{temp.battle_event_data[1], defeated,
                                                                         *api->response()}};
}

Task<> QuestResultEvent::ShowEventBattle(std::optional<EventQuestResultPopup::InitData> result) {
    // Without a result there is nothing to show, and `Run` goes straight on to the menu.
    if (!result) co_return;
    const auto popup = co_await CreatePopup<EventQuestResultPopup>(
        EventQuestResultPopup::address, PlayerUI::instance()->resultParent, *result);
    popup->Open();
    // The reference becomes null when the popup is gone, which ends the wait.
    co_await Until([popup] { return !popup; });
}

Task<> QuestResultEvent::Refresh(int what) {
    auto api = std::make_shared<ClientAPI::GetUserInfoAPI>();
    api->SetRequestUserData(what);
    co_await ClientAPIManager::instance()->SendRequired(this, api);
}
}
