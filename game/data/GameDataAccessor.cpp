/*
 * Creates the blocks that hold the player's state, looks up records in them and updates them after
 * quests. Lookups by id search the vectors of `system` from the front and hand out pointers into
 * them, so such a pointer lasts only until its vector is changed. Quest replies enter through
 * SetCurrentQuestDatas, which works on both the current quests and the list of quest statuses.
 * GameDataInitialize must have run before the lookups, as they dereference these blocks unchecked;
 * OnCreate calls it.
 */
#include "game/data/GameDataAccessor.h"

#include "engine/device/LocalDevice.h"
#include "engine/render/GraphicsDevice.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SystemUtility.h"
#include "game/quest/QuestUtility.h"

namespace solvane {
namespace {

// The first record whose member has the value; null if there is none.
template <class Record, class Member, class Value>
Record* FindBy(std::vector<Record>& records, Member member, const Value& value) {
    auto found = std::ranges::find(records, value, member);
    return found == records.end() ? nullptr : &*found;
}

bool IsFreeModeQuest(const CurrentQuestParameter& quest) {
    return quest.questType == int(QuestTypes::Sub) || quest.questType == int(QuestTypes::Free);
}

}

void GameDataAccessor::OnCreate() {
    SingletonBehaviour::OnCreate();
    glm::ivec2 size = GraphicsDevice::Size();
    screen_size = {size.x, size.y};
    GameDataInitialize();
}

void GameDataAccessor::OnStart() { SetQuality(4000); }

// Replaces the four blocks by new objects instead of clearing them. Code that kept a shared
// pointer to an old block goes on seeing the old data, so fetch the blocks from the accessor each
// time.
void GameDataAccessor::GameDataInitialize() {
    system = std::make_shared<SystemParameters>();
    game = std::make_shared<GameParameters>();
    temp = std::make_shared<TempParameters>();
    badge = std::make_shared<BadgeParameters>();
    // Gives both filters their full length at once, so that each index below the maximum is valid.
    temp->style_filter.resize(GameDefine::STYTLE_FILTER_MAX);
    temp->equip_filter.resize(GameDefine::EQUIP_FILTER_MAX);
}

// Selects the lowest graphics quality if the device has at most `memoryMegabytes` of memory.
void GameDataAccessor::SetQuality(int memoryMegabytes) {
    int memory = LocalDevice::GetInfo().memoryMegabytes;
    log::Info("メモリ容量:{0}MB", memory);
    // The limit itself counts as low: with a limit of 4000, a device with 4000 MB goes on to
    // quality 0, while one with 4001 MB returns here before the save data is touched.
    if (memory > memoryMegabytes) return;
    auto save = SaveDataManager::instance();
    if (save && save->IsExistsSaveData()) save->Load();
    SystemUtility::SetQuality(0);
}

// Ids below 1 give null without a search.
StyleParameter* GameDataAccessor::GetStyleParameter(int styleId) {
    return styleId < 1 ? nullptr : FindBy(system->style, &StyleParameter::style_id, styleId);
}

CharacterParameter* GameDataAccessor::GetCharacterParameter(int characterId) {
    return characterId < 1 ? nullptr
                           : FindBy(system->character, &CharacterParameter::character_id, characterId);
}

// Goes from the style to its character variant and from there to the character. The result is null
// if the style has no row, the variant has no row, or the player lacks the character.
CharacterParameter* GameDataAccessor::GetCharacterParameter(const MasterRow<StyleMasterData>& style) {
    auto variant =
        style ? MasterDataAccessor::instance()->GetAnotherCharacterMaster(style->another_character_id())
              : nullptr;
    return variant ? GetCharacterParameter(variant->character_id) : nullptr;
}

EquipParameter* GameDataAccessor::GetEquipParameter(int64_t instanceId) {
    return instanceId < 1 ? nullptr : FindBy(system->equipments, &EquipParameter::instance_id, instanceId);
}

const StyleParameter& GameDataAccessor::RequireStyle(int styleId) {
    if (const StyleParameter* style = GetStyleParameter(styleId)) return *style;
    throw Error("the player has no style {}", styleId);
}

const CharacterParameter& GameDataAccessor::RequireCharacter(int characterId) {
    if (const CharacterParameter* character = GetCharacterParameter(characterId)) return *character;
    throw Error("the player has no character {}", characterId);
}

// Returns a copy, so changing the result leaves the stored bonus as it is. A type without an entry
// gives a default bonus.
StyleLevelBonusParameter GameDataAccessor::GetStyleLevelBonusParameter(int styleType) const {
    auto found = system->style_level_bonus.find(styleType);
    return found == system->style_level_bonus.end() ? StyleLevelBonusParameter() : found->second;
}

void GameDataAccessor::CalcStyleLevelBonusParameters() {
    auto master = MasterDataAccessor::instance();
    auto& bonuses = system->style_level_bonus;
    // Resets each type before the levels are summed; otherwise a second call would add the same
    // styles again.
    for (int type = int(StyleType::None) + 1; type < int(StyleType::Max); ++type) {
        bonuses[type].style_type = uint8_t(type);
        bonuses[type].Reset();
    }
    // Adds up the levels of the owned styles by type: two styles of one type at levels 10 and 25
    // contribute 35. Styles without a master row are left out.
    for (const StyleParameter& owned : system->style)
        if (auto style = master->GetStyleMaster(owned.style_id))
            bonuses[style->style_type].level += uint32_t(owned.level);
    // Needs the finished sums, because the row is chosen by the total level of the type. Without a
    // matching row, SetData is not called for that type.
    for (auto& [type, bonus] : bonuses)
        if (auto row = master->GetMasteryBonusMaster(type, bonus.level)) bonus.SetData(&*row);
}

bool GameDataAccessor::IsFunctionRelease(FunctionReleaseType type) const {
    return std::ranges::find(system->function_release_types, type) != system->function_release_types.end();
}

// Checks for the type first, so repeated calls add no duplicates.
void GameDataAccessor::AddFunctionRelease(FunctionReleaseType type) {
    if (type != FunctionReleaseType::None && type != FunctionReleaseType::Max && !IsFunctionRelease(type))
        system->function_release_types.push_back(type);
}

bool GameDataAccessor::IsEndTutorial(int tipsId) const {
    return std::ranges::find(system->tutorial, tipsId) != system->tutorial.end();
}

// Drops main and event quests alike; only sub and free quests stay.
void GameDataAccessor::CurrentQuestClearWithFreeMode() {
    std::erase_if(system->current_quest, [](auto& quest) { return !IsFreeModeQuest(quest); });
}

// An empty list of current quests also counts as free mode, provided that `quest_id` is 0.
bool GameDataAccessor::IsFreeMode() const {
    return game->quest_id == 0 && std::ranges::all_of(system->current_quest, IsFreeModeQuest);
}

ClientAPI::ArenaTicketInfo* GameDataAccessor::GetArenaTicketInfo(const std::string& ticketId) {
    return FindBy(system->arena_ticket_infos, &ClientAPI::ArenaTicketInfo::ticketId, ticketId);
}

ClientAPI::ArenaTicketInfo* GameDataAccessor::GetShareArenaTicketInfo() {
    return FindBy(system->arena_ticket_infos, &ClientAPI::ArenaTicketInfo::share, true);
}

QuestStatusParameter* GameDataAccessor::GetQuestStatusParameter(int questId) {
    return FindBy(system->quest_status, &QuestStatusParameter::questId, questId);
}

void GameDataAccessor::SetCurrentQuestDatas(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests,
                                            int questId) {
    auto& current = system->current_quest;
    // Copies the event quests before SetCurrentQuests works on the list, so that they can be
    // appended at the end.
    std::vector<CurrentQuestParameter> events;
    std::ranges::copy_if(current, std::back_inserter(events),
                         [](auto& quest) { return quest.questType == int(QuestTypes::Event); });
    QuestUtility::SetCurrentQuests(quests);

    QuestStatusParameter* status = GetQuestStatusParameter(questId);
    // The quest is over if the player has a status for it but it is no longer among the current
    // quests. This must be tested after SetCurrentQuests, which brings in the new list. A quest
    // without a status is never treated as over.
    bool over = status && !FindBy(current, &CurrentQuestParameter::questId, questId);
    if (over && status->status != int(QuestStatusType::Clear)) {
        status->status = int(QuestStatusType::Clear);
        auto master = MasterDataAccessor::instance();
        // Opens the following quest only if it has no status yet, so progress already recorded for
        // it is kept.
        auto next = master->GetReleaseMainQuestMasterData(questId);
        if (next && !GetQuestStatusParameter(next->mainStoryQuestId)) {
            size_t challenges =
                master->GetBattleChallengeGroupMasterDatas(next->battleChallengeGropupId).size();
            // Each challenge of the new quest starts with status 0: three challenges give three
            // zeros. Adding to the vector may move its records, so `status` must not be used after
            // this.
            system->quest_status.emplace_back(next->mainStoryQuestId, int(QuestTypes::Main),
                                              int(QuestStatusType::InProgress),
                                              std::vector<uint8_t>(challenges));
        }
    }
    std::ranges::copy(events, std::back_inserter(current));
}

// Turns FirstClear into Clear before storing it. The stored list keeps its length: if five
// statuses arrive for three challenges, the last two are ignored, and if two arrive, the third
// keeps its old value.
void GameDataAccessor::SetBattleChallengeStatus(const std::vector<uint8_t>& statuses, int questId) {
    QuestStatusParameter* quest = GetQuestStatusParameter(questId);
    if (!quest || quest->questType != int(QuestTypes::Main)) return;
    auto& stored = quest->battleChallengeStatusList;
    for (size_t i = 0; i < std::min(statuses.size(), stored.size()); ++i)
        stored[i] = statuses[i] == uint8_t(BattleChallengeStatus::FirstClear)
                        ? uint8_t(BattleChallengeStatus::Clear)
                        : statuses[i];
}

// Adds to whatever the caller's table already holds; a type that is not in it yet starts at 0.
// Values of 100 and 50 for Hp thus give 150.
void GameDataAccessor::AddBonusTypeStatus(BonusType type, uint32_t value,
                                          std::map<BonusType, uint32_t>& table) const {
    if (type != BonusType::None && type != BonusType::Max) table[type] += value;
}

}
