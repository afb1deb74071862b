/*
 * Turns a finished quest step into server reports and applies the replies to the game data.
 * ConnectQuestUpdate picks the path by quest type: a main step goes through UpdateMain and
 * ReportMain, a sub quest through StartSub on step 1 and then UpdateSub, and daily, event and
 * arena quests go to QuestResultEvent. A reply must be applied before Current() is asked, because
 * a quest counts as ended once it is missing from `current_quest`. `earned` outlives the
 * QuestCompletion objects and gathers a main quest's rewards across its steps and, through the
 * story file, across restarts.
 */
#include "game/field/events/QuestCompletion.h"

#include "engine/core/Error.h"
#include "game/data/BadgeInfo.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/BattleReport.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/NoticeEvents.h"
#include "game/field/events/PlayerRankUpEvent.h"
#include "game/field/events/QuestClearEvent.h"
#include "game/field/events/QuestResultEvent.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

// The rewards that the steps of the current main story quest have brought so far. They are saved, as the game
// may be closed between two steps.
struct EarnedByStory {
    int64_t player_id = 0;
    int quest_id = 0;
    ClientAPI::ResponceUpdateMainStoryQuest all;
    FIELDS(EarnedByStory, player_id, quest_id, all)
};
static RunLocal<std::optional<EarnedByStory>> earned;
// Loads the story file on the first call and then uses the copy in memory. Code that reads
// `earned` directly has to call this first.
static EarnedByStory& EarnedSoFar() {
    if (!*earned) *earned = SaveDataAccesser::Load<EarnedByStory>(SaveDataManager::instance()->StoryFile());
    return **earned;
}

const ClientAPI::ResponceUpdateMainStoryQuest& QuestCompletion::EarnedRewards() { return EarnedSoFar().all; }

static void Earn(const ClientAPI::ResponceUpdateMainStoryQuest& reply) {
    ClientAPI::ResponceUpdateMainStoryQuest& all = EarnedSoFar().all;
    all.firstReward.Add(reply.firstReward);
    all.questReward.Add(reply.questReward);
    std::ranges::copy(reply.battleChallengeRewardList, std::back_inserter(all.battleChallengeRewardList));
    // Challenge results are merged position by position and keep the higher value, so a later step
    // can't lower an earlier result. Stored {1, 0} and a reply of {0, 2, 1} become {1, 2, 1}; the
    // resize first fills the missing third place with zero.
    all.battleChallengeList.resize(
        std::max(all.battleChallengeList.size(), reply.battleChallengeList.size()));
    for (size_t i = 0; i < reply.battleChallengeList.size(); ++i)
        all.battleChallengeList[i] = std::max(all.battleChallengeList[i], reply.battleChallengeList[i]);
    try {
        SaveDataAccesser::Save(SaveDataManager::instance()->StoryFile(), **earned);
    } catch (const Error& error) {
        // The story continues, and its next step saves all rewards again.
        log::Warning("the rewards of the story could not be saved: {}", error.what());
    }
}

Task<QuestCompletion::StoryResult>
QuestCompletion::ConnectQuestUpdate(std::shared_ptr<const ClientAPI::ResponseBattleEndData> in_battle) {
    const bool is_local = GameDataAccessor::instance()->game->debug_quest_check_flag;
    const auto type = QuestTypes(data.quest_type);
    switch (type) {
    case QuestTypes::Main:
        // A different player or quest starts an empty record, and so does step 1, so that a quest
        // begun again doesn't keep its earlier rewards. The comparison also makes sure that
        // `earned` is loaded before the battle's reward is added below.
        if (const int64_t player = GameDataAccessor::instance()->system->user.player_id;
            std::pair(EarnedSoFar().player_id, EarnedSoFar().quest_id) != std::pair(player, data.quest_id) ||
            data.step == 1)
            *earned = {player, data.quest_id, {}};
        if (in_battle) (*earned)->all.questReward.Add(in_battle->reward);
        [[fallthrough]];
    case QuestTypes::Sub:
        if (data.quest_id == 0) break;
        if (is_local)
            QuestUpdate();
        else if (type == QuestTypes::Main)
            co_return co_await UpdateMain(std::move(in_battle));
        else if (data.step == 1)
            co_await StartSub();
        else
            co_await UpdateSub();
        break;
    case QuestTypes::Daily:
    case QuestTypes::Event:
    case QuestTypes::Arena:
        co_await QuestResultEvent::Create(type);
        break;
    default:
        break;
    }
    co_return nullptr;
}

// Main story

Task<QuestCompletion::StoryResult>
QuestCompletion::UpdateMain(std::shared_ptr<const ClientAPI::ResponseBattleEndData> battle) {
    // Reports the finished step, then goes on while the quest's new step is a tutorial that the
    // player knows. `result` keeps just the last of these replies; the rewards of the earlier ones
    // remain in `earned`.
    auto result = std::make_shared<ClientAPI::ResponceUpdateMainStoryQuest>();
    ExpGain exp = {GameDataAccessor::instance()->system->user.exp};
    do
        *result = *co_await ReportMain();
    while (IsSkipTutorialQuest());
    if (battle) {
        // Start from the experience before the battle, so that the gain covers battle and steps
        // together. With 100 before the battle, 150 after it and 180 in the last reply, `exp` runs
        // from 100 to 180.
        exp.before = battle->playerExp.before;
        result->questReward.Add(battle->reward);
    }
    exp.after = result->playerExp.after;
    result->playerExp = exp;
    MainUtility::UpdateParty();
    if (!SaveHere()) SaveDataManager::instance()->Save();
    // The quest has ended. No rank-up event is created here, because the experience gain travels
    // in `result`, from which the caller can show it.
    if (!Current()) {
        GameDataAccessor::instance()->game->quest_id = 0;
        co_return result;
    }
    // The quest's next step begins only after the celebration.
    const Task<> celebrated = PlayerRankUpEvent::Create(exp);
    co_await Until([celebrated] { return celebrated.IsDone(); });
    co_return nullptr;
}

Task<QuestCompletion::StoryResult> QuestCompletion::ReportMain() {
    const BattleReport report = GetBattleReport(QuestTypes::Main);
    auto api = std::make_shared<ClientAPI::UpdateMainStoryQuestAPI>();
    api->SetRequestParam(report.clear_time, report.damage, report.skill_use_statuses,
                         GameDataAccessor::instance()->temp->battle_challenge_parameter);
    co_await ClientAPIManager::instance()->SendRequired(asker, api);
    // The reply has to be applied before this returns: both loops that call ReportMain next ask
    // IsSkipTutorialQuest, which reads the step from the updated `current_quest`.
    ApplyMainReply(*api->response());
    co_return std::make_shared<const ClientAPI::ResponceUpdateMainStoryQuest>(*api->response());
}

Task<QuestCompletion::StoryResult> QuestCompletion::ReportKnownTutorials() {
    StoryResult last;
    while (IsSkipTutorialQuest())
        last = co_await ReportMain();
    co_return Current() ? nullptr : last;
}

void QuestCompletion::ApplyMainReply(const ClientAPI::ResponceUpdateMainStoryQuest& reply) const {
    const auto game = GameDataAccessor::instance();
    // The finished step's values have gone out with the report. They are reset here because the
    // next tutorial step may be reported at once.
    QuestUtility::ResetBattleChallengeParameter();
    game->SetCurrentQuestDatas(reply.currentQuestDatas, data.quest_id);
    game->SetBattleChallengeStatus(reply.battleChallengeList, data.quest_id);
    ShowField(reply);
    Earn(reply);
}

bool QuestCompletion::IsSkipTutorialQuest() const {
    const CurrentQuestParameter* quest = Current();
    const auto row =
        quest ? MasterDataAccessor::instance()->GetQuestEventMaster(quest->questId, quest->step) : nullptr;
    return row && QuestEventObject::IsKnown(QuestEventObject::TutorialEventType(row->tutorialType));
}

bool QuestCompletion::SaveHere() const {
    const auto hud = PlayerUI::instance();
    // A field id of 0 means that the step leads to no other field. With the player in field 3, ids
    // 0 and 3 save the current place, and id 5 saves the start of field 5.
    if (data.field_id == 0 || data.field_id == hud->GetFieldID()) return hud->TemporarySave();
    return hud->TemporarySaveNextField(data.field_id);
}

// Sub quests

static void Notify(const char* name, int quest_id, QuestNotice::QuestNoticeType type) {
    if (!MainUtility::IsMulti())
        EventManager::instance()->CreateEvent<QuestNoticeEvent>(EventData(name))->ShowNotice(quest_id, type);
}

// Starts the sub quest and completes its first step, which the player has done by accepting the quest.
Task<> QuestCompletion::StartSub() {
    auto api = std::make_shared<ClientAPI::StartSubQuestAPI>();
    api->SetRequestParam(data.quest_id);
    co_await ClientAPIManager::instance()->SendRequired(asker, api);
    QuestUtility::UpdateCurrentQuests(api->response()->currentQuestDatas);
    ShowField(*api->response());
    // The home screen marks the quest list as new while it has quests that the player hasn't seen.
    if (auto& seen = GameDataAccessor::instance()->badge->info) seen->quest_list.AddConfirmed(data.quest_id);
    // Remove the timer and the battle statistics of the previous sub quest, and start a new timer.
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    const auto is_sub = [](const auto& entry) { return std::get<QuestTypes>(entry) == QuestTypes::Sub; };
    std::erase_if(temp.battle_report_list, is_sub);
    std::erase_if(temp.quest_timer_count_list, is_sub);
    temp.quest_timer_count_list.emplace_back(QuestTypes::Sub, 0.0f);
    // The start notice is created first, as UpdateSub may already create the clear notice if the
    // quest has just one step.
    Notify("quest notice start", data.quest_id, QuestNotice::QuestNoticeType::Start);
    co_await UpdateSub();
}

Task<> QuestCompletion::UpdateSub() {
    const BattleReport report = GetBattleReport(QuestTypes::Sub);
    auto api = std::make_shared<ClientAPI::UpdateSubQuestAPI>();
    api->SetRequestParam(report.clear_time, report.damage, report.skill_use_statuses);
    co_await ClientAPIManager::instance()->SendRequired(asker, api);
    const ClientAPI::ResponceUpdateSubQuest& reply = *api->response();
    QuestUtility::UpdateCurrentQuests(reply.currentQuestDatas);
    ShowField(reply);
    MainUtility::UpdateParty();
    // The celebration runs while the request below is under way; the wait for it at the end keeps
    // the caller from going on too early.
    const Task<> celebrated = PlayerRankUpEvent::Create(reply.playerExp);

    // Fetch all data of the player's quests again, as more than this quest may have changed.
    const auto game = GameDataAccessor::instance();
    const bool is_free = game->IsFreeMode();
    auto info = std::make_shared<ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(ClientAPI::GetUserInfoAPI::Quest);
    co_await ClientAPIManager::instance()->SendRequired(asker, info);
    if (is_free) game->CurrentQuestClearWithFreeMode();
    // Judge the end by the newly fetched quests, and set the Clear status before Save so that the
    // saved data contains it.
    if (!Current()) EndSub(reply);
    SaveDataManager::instance()->Save();
    co_await Until([celebrated] { return celebrated.IsDone(); });
}

void QuestCompletion::EndSub(const ClientAPI::ResponceUpdateSubQuest& reply) const {
    QuestUtility::UpdateQuestStatus(data.quest_id, QuestTypes::Sub, QuestStatusType::Clear);
    // Joins both rewards of the last reply into one list; an empty list creates no event. Unlike
    // in a main quest, rewards of earlier steps aren't included.
    auto rewards = reply.firstReward.addItemList;
    std::ranges::copy(reply.questReward.addItemList, std::back_inserter(rewards));
    if (!rewards.empty())
        EventManager::instance()->CreateEvent<QuestClearEvent>(EventData("quest clear"))->rewards =
            std::move(rewards);
    Notify("quest notice clear", data.quest_id, QuestNotice::QuestNoticeType::Clear);
}

// Quest progress without the server, for developers

void QuestCompletion::QuestUpdate() const {
    log::Warning("クエスト確認用のデバッグ機能がONになっています。");
    const auto type = QuestTypes(data.quest_type);
    if (type == QuestTypes::Sub && data.step == 1) QuestUtility::UpdateValidStatus(data.quest_id, type);
    const CurrentQuestParameter* quest = QuestUtility::AddStep(data.quest_id, type);
    if (!quest) return log::Error("指定されたクエストがプレイデータに登録されていない。");
    // No master row for the new step means that the finished one was the last: with steps 1 to 3
    // in the master data, a quest that AddStep takes to step 4 has ended.
    if (!MasterDataAccessor::instance()->GetQuestStepMaster(quest->questId, quest->step)) {
        // `quest` may point to the entry removed here, so the lines below use `data` instead.
        std::erase_if(GameDataAccessor::instance()->system->current_quest,
                      [&](const auto& other) { return other.questId == data.quest_id; });
        QuestUtility::UpdateQuestStatus(data.quest_id, type, QuestStatusType::Clear);
        if (type == QuestTypes::Main) BeginNextStory();
    }
    SaveDataManager::instance()->Save();
}

void QuestCompletion::BeginNextStory() const {
    const int next = QuestUtility::GetNextMainQuest(data.quest_id);
    GameDataAccessor::instance()->game->quest_id = next;
    QuestUtility::UpdateValidStatus(next, QuestTypes::Main);
    QuestUtility::UpdateQuestStatus(next, QuestTypes::Main, QuestStatusType::InProgress);
}

// For all types of quests

const CurrentQuestParameter* QuestCompletion::Current() const {
    // Compares the type as well, so a quest of another type with the same id doesn't match. The
    // pointer leads into `current_quest`, so don't keep it across a reply that changes this list.
    for (const CurrentQuestParameter& quest : GameDataAccessor::instance()->system->current_quest)
        if (quest.questId == data.quest_id && quest.questType == data.quest_type) return &quest;
    return nullptr;
}

void QuestCompletion::ShowField(const ClientAPI::FieldStateReply& reply) {
    FieldMoveParameter& field = GameDataAccessor::instance()->temp->field_move_parameter;
    field.enemyDatas = reply.enemyDatas;
    field.fieldObjects = reply.fieldObjects;
}

}
