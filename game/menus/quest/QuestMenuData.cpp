/*
 * Turns the story's master data and the player's quest statuses into the items that the menu's
 * lists show. Chapters builds the chapters with their episodes nested inside, and Scenes builds
 * the scenes of one episode when they are asked for. A quest without a status entry counts as not
 * reached, and this decides which episodes and scenes are listed. Texts are looked up while the
 * items are built, so the string tables must be loaded before Chapters is called. LoadBanners then
 * fetches the pictures whose paths the items already hold.
 */
#include "game/menus/quest/QuestMenuData.h"

#include "engine/core/Numbers.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/ui/ShowPicture.h"

namespace solvane {
namespace {

constexpr const char* lockedBanner = "quest/banners/Quest_Banner_P00_Lock";

const QuestStatusParameter* StatusOf(int quest_id) {
    return GameDataAccessor::instance()->GetQuestStatusParameter(quest_id);
}

bool IsCleared(int quest_id) {
    const auto* status = StatusOf(quest_id);
    return status && status->status == int(QuestStatusType::Clear);
}

std::string Text(const char* table, const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString(table, key);
}

// Sets the episode's title and number. Names such as CHAPTER_NAME_7 contain the number; episodes with other
// names have none.
void SetTexts(QuestMenuEpisodeScrollItemData& episode, const MainStoryQuestMasterData& quest) {
    // "CHAPTER_NAME_7" leaves "7", so the number is 7 and the key below is "MAIN_QUEST_7". 0
    // stands for no number, and the episode then gets no number text.
    constexpr std::string_view form = "CHAPTER_NAME_";
    std::string_view name = quest.nameId;
    if (name.starts_with(form)) name.remove_prefix(form.size());
    int number = 0;
    ReadNumber(name, number);
    episode._title_text = Text("MainStoryEpisodeName", quest.episodeName);
    if (episode._title_text.empty())
        episode._title_text = number == 0 ? quest.nameId : fmt::format("EPISODE_NAME_{}", number);
    if (number == 0) return;
    const std::string key = fmt::format("MAIN_QUEST_{}", number);
    const std::string text = Text("MainStoryQuestNumber", key);
    episode._episode_number_text = text.empty() ? key : text;
}

QuestMenuData::Episode EpisodeOf(const MainStoryQuestMasterData& first) {
    auto episode = std::make_shared<QuestMenuEpisodeScrollItemData>();
    episode->_id = first.mainEpisodeId;
    episode->_group_id = first.mainStoryGroupId;
    SetTexts(*episode, first);
    episode->texture_path =
        fmt::format("quest/banners/Quest_Banner_P{:02}_E{:02}", first.mainStoryGroupId, first.mainEpisodeId);
    episode->_need_level = first.needLevel;
    const auto quests =
        MasterDataAccessor::instance()->GetMainQuestIds(first.mainStoryGroupId, first.mainEpisodeId);
    // One quest that is not cleared, or not reached yet, keeps the whole episode in progress.
    episode->_status_type =
        std::ranges::all_of(quests, &IsCleared) ? QuestStatusType::Clear : QuestStatusType::InProgress;
    return episode;
}

QuestMenuData::Chapter ChapterOf(const MainStoryGroupMasterData& group) {
    const auto master = MasterDataAccessor::instance();
    auto chapter = std::make_shared<MainQuestScrollItemData>();
    chapter->_id = group.mainStoryGroupId;
    chapter->_title_text = Text("MainStoryGroup", group.nameId);
    auto& episodes = chapter->quest_cell_data_list;
    // The ids are looked up as quests. Each one stands for an episode, which is listed once that
    // quest has a status entry.
    for (int quest_id : master->GetMainEpisodeIds(group.mainStoryGroupId)) {
        const auto quest = master->GetMainQuestMaster(quest_id);
        if (quest && StatusOf(quest_id) && quest->isLastStory == 0) episodes.push_back(EpisodeOf(*quest));
    }
    std::ranges::stable_sort(episodes, std::greater(), [](const auto& episode) { return episode->_id; });
    chapter->texture_path = episodes.empty()
                                ? lockedBanner
                                : fmt::format("quest/banners/Quest_Banner_P{:02}_on", group.mainStoryGroupId);
    // An empty chapter must leave here, because all_of is true for an empty list and would mark
    // the chapter as cleared.
    if (episodes.empty()) return chapter;
    const bool is_cleared = std::ranges::all_of(
        episodes, [](const auto& episode) { return episode->_status_type == QuestStatusType::Clear; });
    chapter->_status_type = is_cleared ? QuestStatusType::Clear : QuestStatusType::InProgress;
    // Unlike _status_type, this ignores quests that have no status yet. If two of three quests are
    // cleared and the third isn't reached, _status_type is InProgress but is_cleared is true.
    chapter->is_cleared = std::ranges::none_of(master->GetMainQuestMaster(), [&](const auto& quest) {
        return quest.mainStoryGroupId == group.mainStoryGroupId && quest.isLastStory == 0 &&
               StatusOf(quest.mainStoryQuestId) && !IsCleared(quest.mainStoryQuestId);
    });
    return chapter;
}

// Takes the pointer by value, so that the coroutine keeps the item alive until its picture has
// arrived.
template <class Item> Task<> LoadBanner(std::shared_ptr<Item> item) {
    item->_texture = co_await TryPicture(item->texture_path);
}

}

std::vector<QuestMenuData::Chapter> QuestMenuData::Chapters() {
    std::vector<Chapter> chapters;
    for (const MainStoryGroupMasterData& group : MasterDataAccessor::instance()->GetMainStoryGroupMaster())
        chapters.push_back(ChapterOf(group));
    // This entry also guarantees that the list is never empty, on which ChapterInProgress relies.
    // After a last id of 5 it gets the id 6.
    auto next = std::make_shared<MainQuestScrollItemData>();
    next->_id = chapters.empty() ? 1 : chapters.back()->_id + 1;
    next->texture_path = lockedBanner;
    next->is_to_come = true;
    chapters.push_back(std::move(next));
    return chapters;
}

std::vector<std::shared_ptr<FreeSceneData>>
QuestMenuData::Scenes(const QuestMenuEpisodeScrollItemData& episode) {
    std::vector<std::shared_ptr<FreeSceneData>> scenes;
    for (const auto& quest : MasterDataAccessor::instance()->GetMainStoryQuestMasterDatasFromMainEpisodeId(
             episode._group_id, episode._id)) {
        const auto* status = StatusOf(quest->mainStoryQuestId);
        // Stops at the first quest that isn't reached, rather than skipping it, so that step
        // counts without gaps.
        if (!status) break;
        auto scene = std::make_shared<FreeSceneData>();
        scene->questId = quest->mainStoryQuestId;
        scene->mainEpisodeId = episode._id;
        scene->step = int(scenes.size()) + 1;
        scene->banner = LoadAsset<Picture>(fmt::format("{}_C{:02}", episode.texture_path, scene->step));
        scene->statusType = QuestStatusType(status->status);
        scene->battleChallengeStatusList = status->battleChallengeStatusList;
        scene->battle = !scene->battleChallengeStatusList.empty();
        scene->isBoss = quest->isBoss;
        scene->needLevel = quest->needLevel;
        scenes.push_back(std::move(scene));
    }
    // Sorted only now, because step follows the order of the master data. Quests 11 and 12 get
    // steps 1 and 2, and the list then shows 12 before 11.
    std::ranges::stable_sort(scenes, std::greater(), [](const auto& scene) { return scene->questId; });
    return scenes;
}

Task<> QuestMenuData::LoadBanners(std::vector<Chapter> chapters) {
    std::vector<Task<>> loads;
    for (const Chapter& chapter : chapters) {
        loads.push_back(LoadBanner(chapter));
        for (const Episode& episode : chapter->quest_cell_data_list)
            loads.push_back(LoadBanner(episode));
    }
    co_await WhenAll(loads);
}

}
