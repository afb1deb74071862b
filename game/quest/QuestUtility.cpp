/*
 * Keeps the player's quest progress in the shared `SystemParameters` and answers questions about
 * quests from master data. `current_quest` holds what is being played, `quest_status` what has
 * been reached, and `subquest_actived_list` which sub quests are available. The position in the
 * main story, as one number, decides that availability: `UpdateSubQuest` adjusts the list when the
 * story moves, and `CrateSubquestActivedList` rebuilds it. The rebuild reads the other two lists,
 * so they must be up to date before it runs.
 */
#include "game/quest/QuestUtility.h"

#include "engine/core/Ranges.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"

namespace solvane {
namespace {

// The values of `SubQuestParameter::status_type`. `Accepted` means that the sub quest is being
// played, and it takes precedence over the other two. `Offered` means that the story is inside the
// sub quest's window, and `Closed` that it is outside or that the sub quest is used up.
enum SubQuestState { Accepted, Offered, Closed };

SystemParameters& Progress() { return *GameDataAccessor::instance()->system; }

// The result points into `current_quest`. Don't keep it across calls that add or remove entries
// there, such as `UpdateValidStatus` or `SetCurrentQuests`.
CurrentQuestParameter* FindCurrent(int questId, QuestTypes type) {
    for (CurrentQuestParameter& quest : Progress().current_quest)
        if (quest.questId == questId && quest.questType == int(type)) return &quest;
    return nullptr;
}

// Skips entries with id 0, because the callers use 0 for "no quest".
const CurrentQuestParameter* FirstCurrentOf(QuestTypes type) {
    for (const CurrentQuestParameter& quest : Progress().current_quest)
        if (quest.questType == int(type) && quest.questId != 0) return &quest;
    return nullptr;
}

SubQuestParameter* FindSubQuest(int questId) {
    auto& list = Progress().subquest_actived_list;
    auto found = std::ranges::find(list, questId, &SubQuestParameter::sub_quest_id);
    return found == list.end() ? nullptr : &*found;
}

// Both ends of the window use the same scale as the story's position, so they can be compared
// directly. The order is right as long as step numbers stay below 100.
int64_t WindowBegin(const SubQuestMasterData& row) {
    return QuestUtility::CreateSubQuestLimitId(row.limitedQuestIdMin, row.limitedStepIdMin);
}
int64_t WindowEnd(const SubQuestMasterData& row) {
    return QuestUtility::CreateSubQuestLimitId(row.limitedQuestIdMax, row.limitedStepIdMax);
}
// A quest without a status entry counts as not cleared.
bool IsCleared(int questId) {
    const auto* status = GameDataAccessor::instance()->GetQuestStatusParameter(questId);
    return status && status->status == int(QuestStatusType::Clear);
}
// Only a limit of exactly 1 ends a sub quest after its clear. With any other `maxOrderCount`, a
// cleared sub quest can be offered again.
bool IsUsedUp(const SubQuestMasterData& row) { return row.maxOrderCount == 1 && IsCleared(row.subQuestId); }
// Both ends belong to the window. If it runs from quest 3, step 2 to quest 5, step 1, the limits
// are 302 and 501: the sub quest is offered at 304 and at 501, but not at 502.
bool IsOffered(const SubQuestMasterData& row, int64_t point) {
    return !IsUsedUp(row) && WindowBegin(row) <= point && point <= WindowEnd(row);
}

// The quest and step that the main story has reached, even if the player now repeats an old quest or plays
// none.
struct StoryPoint {
    int questId = 0, step = 1;
};
// Tries three sources in order: the main quest being played unless it is cleared already, then a
// main quest in progress at its first step, and last the end of the newest cleared quest. In the
// last case, step 99 places the story behind that quest's steps but before the next quest: after
// quest 10 the point is 1099, and quest 11 begins at 1101.
StoryPoint FindStoryPoint() {
    const CurrentQuestParameter* main = FirstCurrentOf(QuestTypes::Main);
    if (main && !IsCleared(main->questId)) return {main->questId, main->step};
    if (const int next = QuestUtility::GetLatestMainQuest()) return {next};
    constexpr int afterAll = 99;
    return {QuestUtility::GetLatestClearedMainQuest(), afterAll};
}

}

// Searches by id alone, whatever the type of the quest.
int QuestUtility::GetStep(int questId) {
    auto& quests = Progress().current_quest;
    auto found = std::ranges::find(quests, questId, &CurrentQuestParameter::questId);
    return found == quests.end() ? 1 : found->step;
}

// An entry that exists is returned with its step unchanged. Otherwise the new entry replaces all
// others of its type and starts at step 1, while quests of other types stay. An invalid id is
// rejected before anything is removed.
CurrentQuestParameter* QuestUtility::UpdateValidStatus(int questId, QuestTypes type) {
    if (auto* current = FindCurrent(questId, type)) return current;
    if (questId < 1) return nullptr;
    auto& quests = Progress().current_quest;
    std::erase_if(quests, [&](auto& quest) { return quest.questType == int(type); });
    return &quests.emplace_back(questId, int(type), 1, 0);
}

QuestStatusParameter* QuestUtility::UpdateQuestStatus(int questId, QuestTypes type, QuestStatusType status) {
    if (questId < 1) return nullptr;
    if (auto* known = GameDataAccessor::instance()->GetQuestStatusParameter(questId)) {
        // Relies on `QuestStatusType` having larger numbers for later states. This lets
        // `UpdateSubQuest` pass `Unopened` without undoing progress.
        known->status = std::max(known->status, int(status));
        return known;
    }
    return &Progress().quest_status.emplace_back(questId, int(type), int(status),
                                                 CreateBattleChallengeStatusList(questId, type));
}

// Gives one zero for each challenge in the quest's challenge group. Other types, and main quests
// without a master row, get an empty list.
std::vector<uint8_t> QuestUtility::CreateBattleChallengeStatusList(int questId, QuestTypes type) {
    auto master = MasterDataAccessor::instance();
    auto row = type == QuestTypes::Main ? master->GetMainQuestMaster(questId) : nullptr;
    return std::vector<uint8_t>(
        row ? master->GetBattleChallengeGroupMasterDatas(row->battleChallengeGropupId).size() : 0);
}

CurrentQuestParameter* QuestUtility::AddStep(int questId, QuestTypes type) {
    // `UpdateStep` does the rest, including the check for the end of the quest.
    if (auto* current = FindCurrent(questId, type)) return UpdateStep(questId, type, current->step + 1);
    log::Warning("AddStep warning:quest id[{}]がまだ登録されていない.", questId);
    return nullptr;
}

CurrentQuestParameter* QuestUtility::UpdateStep(int questId, QuestTypes type, int step) {
    CurrentQuestParameter* current = FindCurrent(questId, type);
    if (!current) {
        log::Warning("UpdateStep warning:quest id[{}]がまだ登録されていない.", questId);
        return nullptr;
    }
    // The step is stored even if master data has no such step. In a quest with steps 1 to 3,
    // `AddStep` at step 3 stores 4, finds no row and goes on to the status. The quest stays in
    // `current_quest` afterwards, which is why `FindStoryPoint` also checks whether it is cleared.
    current->step = step;
    bool goesOn = bool(MasterDataAccessor::instance()->GetQuestStepMaster(questId, step));
    // Quests of other types never get their status changed here, even after their last step.
    if (goesOn || (type != QuestTypes::Main && type != QuestTypes::Sub)) return current;
    for (QuestStatusParameter& status : Progress().quest_status)
        if (status.questId == questId && status.questType == int(type)) {
            status.status = int(QuestStatusType::Clear);
            return current;
        }
    Progress().quest_status.emplace_back(questId, int(type), int(QuestStatusType::InProgress),
                                         CreateBattleChallengeStatusList(questId, type));
    return current;
}

// The order of the master table decides what comes next, not the size of the ids. Both an unknown
// quest and the last one give 0.
int QuestUtility::GetNextMainQuest(int questId) {
    auto quests = MasterDataAccessor::instance()->GetMainQuestMaster();
    auto found = std::ranges::find(quests, questId, &MainStoryQuestMasterData::mainStoryQuestId);
    return found == quests.end() || std::next(found) == quests.end() ? 0 : std::next(found)->mainStoryQuestId;
}

int QuestUtility::GetCurrentMainQuest() {
    const CurrentQuestParameter* current = FirstCurrentOf(QuestTypes::Main);
    return current ? current->questId : 0;
}

// Takes the first match in the order of the master table, so if several main quests are in
// progress, the earliest row wins.
int QuestUtility::GetLatestMainQuest() {
    for (const MainStoryQuestMasterData& row : MasterDataAccessor::instance()->GetMainQuestMaster())
        if (auto* state = GetQuestState(row.mainStoryQuestId);
            state && state->status == int(QuestStatusType::InProgress))
            return row.mainStoryQuestId;
    return 0;
}

// Here the largest id counts as the latest, regardless of the order of the entries.
int QuestUtility::GetLatestClearedMainQuest() {
    int latest = 0;
    for (const QuestStatusParameter& quest : Progress().quest_status)
        if (quest.questType == int(QuestTypes::Main) && quest.status == int(QuestStatusType::Clear))
            latest = std::max(latest, quest.questId);
    return latest;
}

// Considers main quests only, although `quest_status` also holds sub quests.
QuestStatusParameter* QuestUtility::GetQuestState(int questId) {
    for (QuestStatusParameter& status : Progress().quest_status)
        if (status.questId == questId && status.questType == int(QuestTypes::Main)) return &status;
    return nullptr;
}

// The id comes from `GameParameters`, the type from `current_quest`. The result is `None` if no
// quest is set, or if the set quest isn't in the list.
QuestTypes QuestUtility::GetCurrentQuestType() {
    int questId = GameDataAccessor::instance()->game->quest_id;
    if (questId == 0) return QuestTypes::None;
    auto& quests = Progress().current_quest;
    auto found = std::ranges::find(quests, questId, &CurrentQuestParameter::questId);
    return found == quests.end() ? QuestTypes::None : QuestTypes(found->questType);
}

// Works in three passes: renew the entries of all sub quests on offer, end those that are over,
// then correct the states. The last pass depends on the first two.
void QuestUtility::UpdateSubQuest(int mainQuestId, int step) {
    auto master = MasterDataAccessor::instance();
    // Repeating an old quest doesn't change the sub quests.
    if (!master->GetMainQuestMaster(mainQuestId) || IsCleared(mainQuestId)) return;
    int64_t point = CreateSubQuestLimitId(mainQuestId, step);
    auto& list = Progress().subquest_actived_list;
    for (const SubQuestMasterData& row : master->GetSubQuestMaster()) {
        if (!IsOffered(row, point)) continue;
        // Even a sub quest that is being played is entered as `Offered` for now. The last pass
        // makes it `Accepted` again.
        SubQuestParameter entry{row.subQuestId, Offered, 0};
        if (SubQuestParameter* known = FindSubQuest(row.subQuestId)) {
            // Must be read before the old entry is erased, or the count would be lost and `known`
            // would no longer point to an entry.
            entry.order_count = known->order_count;
            std::erase_if(list, [&](auto& old) { return old.sub_quest_id == row.subQuestId; });
        } else {
            UpdateQuestStatus(row.subQuestId, QuestTypes::Sub, QuestStatusType::Unopened);
        }
        list.push_back(entry);
    }
    // End only sub quests that the main story has left behind. A lost battle can set the story back to a
    // point before a sub quest's start; such a sub quest continues.
    std::erase_if(Progress().current_quest, [&](const CurrentQuestParameter& quest) {
        // Main quests and other types have no sub quest row, so they stay.
        const auto row = master->GetSubQuestMaster(quest.questId);
        return row && point > WindowEnd(*row);
    });
    // Runs after the removal above, so a sub quest that has just ended is no longer current and
    // becomes `Closed`. An entry without a master row keeps its state unless it is being played.
    for (SubQuestParameter& entry : list) {
        auto row = master->GetSubQuestMaster(entry.sub_quest_id);
        if (FindCurrent(entry.sub_quest_id, QuestTypes::Sub))
            entry.status_type = Accepted;
        else if (!row)
            log::Warning("登録されていないサブクエストです。quest_id:{}", entry.sub_quest_id);
        else if (!IsOffered(*row, point))
            entry.status_type = Closed;
    }
    if (auto save = SaveDataManager::instance()) save->Save();
}

void QuestUtility::SetCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests) {
    // The id that the server sends between two quests.
    constexpr int no_quest = 9999;
    // The reply replaces the whole list. If it is empty or holds only placeholders, no quest is
    // current afterwards.
    Progress().current_quest.clear();
    for (const ClientAPI::CurrentQuestDataAPI& quest : quests)
        if (quest.questId != 0 && quest.questId != no_quest)
            Progress().current_quest.emplace_back(quest.questId, quest.questType, quest.step,
                                                  quest.questParam);
}

void QuestUtility::UpdateCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests) {
    const auto data = GameDataAccessor::instance();
    // Read the mode before the list changes, so that the new quests can't affect the answer.
    const bool isFree = data->IsFreeMode();
    SetCurrentQuests(quests);
    if (isFree) data->CurrentQuestClearWithFreeMode();
}

void QuestUtility::CrateSubquestActivedList() {
    auto& list = Progress().subquest_actived_list;
    auto rows = MasterDataAccessor::instance()->GetSubQuestMaster();
    // Empties the list but keeps its old content for the last part of the rebuild. `FindSubQuest`
    // searches the new list from here on.
    const auto before = std::exchange(list, {});
    const StoryPoint story = FindStoryPoint();
    const int64_t point = CreateSubQuestLimitId(story.questId, story.step);
    for (const QuestStatusParameter& status : Progress().quest_status) {
        if (status.questType != int(QuestTypes::Main) || status.status != int(QuestStatusType::Clear))
            continue;
        // First come the sub quests that start in a cleared main quest. They are listed even if
        // their window has passed, but then as `Closed`.
        for (const SubQuestMasterData& row : rows)
            if (row.limitedQuestIdMin == status.questId)
                list.push_back({row.subQuestId, IsOffered(row, point) ? Offered : Closed, 0});
    }
    // If the story's quest is cleared, the loop above has already handled its sub quests.
    if (!IsCleared(story.questId))
        for (const SubQuestMasterData& row : rows) {
            // A sub quest that the story hasn't reached is left out, not closed. At point 703, one
            // that begins at 705 is missing from the list. At 709, one with the window 705 to 707
            // is listed as `Closed`.
            if (row.limitedQuestIdMin != story.questId || point < WindowBegin(row)) continue;
            int state = IsOffered(row, point) ? Offered : Closed;
            if (SubQuestParameter* entry = FindSubQuest(row.subQuestId))
                entry->status_type = state;
            else
                list.push_back({row.subQuestId, state, 0});
        }
    // While the player repeats a cleared quest, keep the newest main quest's sub quests from the previous
    // list (`before`). The code above can't find all of them, because the server doesn't send the player's
    // step in the newest main quest during that time.
    if (IsCleared(GetCurrentMainQuest()))
        for (const SubQuestParameter& entry : before) {
            const auto row = MasterDataAccessor::instance()->GetSubQuestMaster(entry.sub_quest_id);
            if (!row || row->limitedQuestIdMin != story.questId || FindSubQuest(row->subQuestId)) continue;
            // An entry that was `Accepted` becomes `Offered` here. If the sub quest is still being
            // played, the next block restores its state.
            const bool isOver = entry.status_type == Closed || IsUsedUp(*row);
            list.push_back({row->subQuestId, isOver ? Closed : Offered, 0});
        }
    // Comes after all other states are set, so that the sub quest being played is `Accepted` even
    // outside its window or without an entry so far.
    if (const CurrentQuestParameter* sub = FirstCurrentOf(QuestTypes::Sub)) {
        if (SubQuestParameter* entry = FindSubQuest(sub->questId))
            entry->status_type = Accepted;
        else
            list.push_back({sub->questId, Accepted, 0});
    }
    std::ranges::stable_sort(list, {}, &SubQuestParameter::sub_quest_id);
}

bool QuestUtility::IsExistQuest(int questId) {
    auto master = MasterDataAccessor::instance();
    return master->GetMainQuestMaster(questId) || master->GetSubQuestMaster(questId) ||
           master->GetDailyQuestMaster(questId) || master->GetMultiCoopQuestMasterData(questId);
}

// The first table that knows the id decides. The arena has no table here, so an unknown id counts
// as an arena quest while any arena entry is current. `BeginArenaBattle` adds such an entry with
// id 0.
QuestTypes QuestUtility::GetQuestType(int questId) {
    auto master = MasterDataAccessor::instance();
    if (master->GetMainQuestMaster(questId)) return QuestTypes::Main;
    if (master->GetSubQuestMaster(questId)) return QuestTypes::Sub;
    if (master->GetDailyQuestMaster(questId)) return QuestTypes::Daily;
    if (master->GetBattleEventQuestMasterData(questId)) return QuestTypes::Event;
    if (master->GetMultiCoopQuestMasterData(questId)) return QuestTypes::Multi;
    if (std::ranges::find(Progress().current_quest, int(QuestTypes::Arena),
                          &CurrentQuestParameter::questType) != Progress().current_quest.end())
        return QuestTypes::Arena;
    log::Warning("クエストの種類不明 in_quest_id={}", questId);
    return QuestTypes::None;
}

std::string QuestUtility::GetQuestTableName(int questId) {
    QuestTypes type = GetQuestType(questId);
    // Sub and daily quests have their names in the same table as main quests. Other types get an
    // empty name and a warning.
    if (type == QuestTypes::Main || type == QuestTypes::Sub || type == QuestTypes::Daily)
        return "MainStoryQuestName";
    log::Warning("QuestUtility::GetQuestTableNameで扱っていないタイプです:{}", int(type));
    return "";
}

std::string QuestUtility::GetQuestNameId(int questId) {
    auto master = MasterDataAccessor::instance();
    if (auto row = master->GetMainQuestMaster(questId)) return row->nameId;
    if (auto row = master->GetSubQuestMaster(questId)) return row->nameId;
    if (auto row = master->GetDailyQuestMaster(questId)) return row->nameId;
    log::Warning("クエストの名前不明 in_quest_id={}", questId);
    return "";
}

std::string QuestUtility::GetQuestExplanation(int questId) {
    auto master = MasterDataAccessor::instance();
    if (auto row = master->GetMainQuestMaster(questId)) return row->explanation;
    if (auto row = master->GetSubQuestMaster(questId)) return row->explanation;
    if (auto row = master->GetDailyQuestMaster(questId)) return row->explanation;
    log::Warning("クエストの詳細不明 in_quest_id={}", questId);
    return "";
}

QuestUtility::RewardIds QuestUtility::GetQuestRewardId(int questId) {
    auto master = MasterDataAccessor::instance();
    if (auto row = master->GetMainQuestMaster(questId)) return {row->firstRewardId, row->rewardGroupId};
    if (auto row = master->GetSubQuestMaster(questId)) return {row->firstRewardId, row->rewardGroupId};
    // Daily quests give their group twice, so `GetQuestRewardData` can read `group` for all three
    // types.
    if (auto row = master->GetDailyQuestMaster(questId))
        return {row->firstRewardId, row->rewardGroupId, row->rewardGroupId};
    log::Warning("クエストの報酬不明 in_quest_id={}", questId);
    return {};
}

std::pair<std::vector<ItemData>, std::vector<ItemData>> QuestUtility::GetQuestRewardData(int questId,
                                                                                         QuestTypes type) {
    auto master = MasterDataAccessor::instance();
    std::vector<ItemData> first, always;
    // Other types skip `GetQuestRewardId`, which would log a warning for them. Their ids stay 0.
    bool hasRewards = type == QuestTypes::Main || type == QuestTypes::Sub || type == QuestTypes::Daily;
    RewardIds ids = hasRewards ? GetQuestRewardId(questId) : RewardIds();
    auto reward = [](auto& row) { return ItemData{row->itemType, row->itemId, row->itemNum}; };
    for (auto row : master->GetQuestFirstRewardMasterData(ids.first))
        first.push_back(reward(row));
    // The group leads to the reward table through its first row only. Without a group, `always`
    // stays empty.
    if (auto group = master->GetQuestRewardGroupMasterData(ids.group); !group.empty())
        for (auto row : master->GetQuestRewardTableMasterData(group.front()->rewardId))
            always.push_back(reward(row));
    return {first, always};
}

// Only main quests have a limit here. Any other id gives 0.
int QuestUtility::GetQuestBattleTimeLimit(int questId) {
    auto row = MasterDataAccessor::instance()->GetMainQuestMaster(questId);
    return row ? row->time : 0;
}

void QuestUtility::ResetBattleChallengeParameter() {
    GameDataAccessor::instance()->temp->battle_challenge_parameter = {};
}

// There is one report for each quest type. `BeginDailyQuest` removes the daily one, so a new daily
// quest starts counting from zero.
void QuestUtility::AddBattleReport(QuestTypes type, int64_t damage,
                                   const std::vector<std::pair<int, std::vector<SkillType>>>& skills) {
    auto& reports = GameDataAccessor::instance()->temp->battle_report_list;
    const auto found =
        std::ranges::find(reports, type, [](const auto& report) { return std::get<QuestTypes>(report); });
    if (found == reports.end()) {
        reports.emplace_back(type, damage, skills);
        return;
    }
    // These names refer to the stored report, so the changes below reach the list. If it holds 500
    // damage and skill A for a style, adding 300 with skills A and B gives 800 and the skills A
    // and B.
    auto& [known_type, total, styles] = *found;
    total += damage;
    for (const auto& [style, used] : skills) {
        const auto known = std::ranges::find(styles, style, [](const auto& entry) { return entry.first; });
        if (known == styles.end()) {
            styles.emplace_back(style, used);
            continue;
        }
        // Each kind of skill is added once, however often the style has used it.
        for (SkillType skill : used)
            if (!Contains(known->second, skill)) known->second.push_back(skill);
    }
}

}
