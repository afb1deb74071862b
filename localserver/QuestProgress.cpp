/*
 * Keeps track of a player's quests and of what the player meets in the fields. BeginDay renews
 * whatever depends on the date, and BeginQuest, NextStep and EndQuest maintain `currentQuestList`,
 * whose quest steps decide which enemies and objects ShowField adds to a reply. MarkRemoved
 * records what the player has defeated or collected: places of the field itself go to `field.away`
 * with a time of return, places of a quest to `field.paidPlaces` until the step or the quest ends.
 * The remaining functions derive ranks and levels from experience and train the party.
 */
#include "localserver/QuestProgress.h"

#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/platform/GameDefine.h"
#include "localserver/Missions.h"

namespace localserver {
namespace {

using namespace solvane;

// In milliseconds. The rest of enemies is a twelfth of it: 3,600,000 / 12 = 300,000, which is five
// minutes.
constexpr int64_t hour = 60 * 60 * 1000;
// Milliseconds until defeated enemies return, unless they appear once a day.
constexpr int64_t enemyRest = hour / 12;
// The EventType of spawn points with enemies. ShowField treats all other types as objects.
constexpr int enemySlot = 1;
// The number up to which BeginDay refills the points, not a number that it adds.
constexpr int arenaPointsADay = 100;
// The tutorial flag that opens the daily quests. It is the reward of a story quest.
constexpr int dailyQuestsOpened = 213001;

// The next day begins at the game's reset hour, not at midnight.
int64_t NextDay(int64_t now) { return BeginOfDay(DayOf(now) + 1); }

const FieldGenerateIdMasterData* SlotRow(GameServer& server, int generateId) {
    return server.Find<&FieldGenerateIdMasterData::GenerateId>("FieldGenerateIdMaster", generateId);
}

// Both columns have to match, so this goes through the rows itself. Null means that the quest has
// no such step, which NextStep takes as the quest's end.
template <class Row> const Row* RowOfStep(GameServer& server, const char* table, int questId, int step) {
    for (auto& row : server.Rows<Row>(table))
        if (row.questId == questId && row.step == step) return &row;
    return nullptr;
}
const QuestStepMasterData* StepRow(GameServer& server, int questId, int step) {
    return RowOfStep<QuestStepMasterData>(server, "QuestStepMaster", questId, step);
}

// Whether the player speaks to a character in this step. Stories that the player only watches don't count.
bool IsTalk(GameServer& server, const CurrentQuestData& quest) {
    auto* event =
        RowOfStep<QuestEventObjectData>(server, "QuestEventObjectMaster", quest.questId, quest.step);
    return event && event->textKey == "TALK";
}

// Whether a removed enemy or object has returned to the field. If its time of return is further ahead than
// the server ever sets it, the clock was set back. The object then counts as returned, too.
bool HasReappeared(const IoOnceFieldGenerateIdData& object, int64_t now) {
    // The larger limit is needed shortly before a day ends: an enemy defeated two minutes before
    // the reset returns three minutes after it, which is later than NextDay. If the clock is set
    // back by several days, `nextAt` exceeds both limits, and the object is back at once instead
    // of days later.
    return object.nextAt <= now || object.nextAt > std::max(NextDay(now), now + enemyRest);
}

// Looks only at `away`. Places of a quest are recorded in `paidPlaces`, so they never count as
// removed here.
bool IsRemoved(const PlayerAccount& player, int generateId, int64_t now) {
    return std::ranges::any_of(player.field.away, [&](auto& object) {
        return object.generateId == generateId && !HasReappeared(object, now);
    });
}

}

// Removes a quest from `paidPlaces`, so that the quest's enemies and objects give rewards again. Called when
// the quest or a step of the quest ends.
static void ForgetPlaces(PlayerAccount& player, int questId) {
    // The key of an entry is the spawn point, and the value is the quest to which it belongs.
    std::erase_if(player.field.paidPlaces, [questId](auto& place) { return place.second == questId; });
}

// Builds the list anew from the master table instead of resetting counters, so groups that were
// added or dropped are also taken over. Fields that aren't named here start with their defaults.
static void RenewTries(GameServer& server, PlayerAccount& player) {
    player.info.dailyQuestUserInfo.clear();
    for (auto& group : server.Rows<DailyQuestGroupMasterData>("DailyQuestGroupMaster"))
        player.info.dailyQuestUserInfo.push_back({.groupId = group.dailyQuestGroupId,
                                                  .tryMaxCnt = group.maxClearCount,
                                                  .recoverMaxCnt = group.clearLimitRecoverNum});
}

// Replaces the daily quests that the player hasn't cleared yet with the daily quests that are available now.
static void OfferDailyQuests(GameServer& server, PlayerAccount& player, int64_t now) {
    std::erase_if(player.info.questStatusList, [](auto& quest) {
        return quest.questType == int(QuestTypes::Daily) && quest.status == int(QuestStatusType::Unopened);
    });
    // The old offers are gone by now, so a player without the flag has no unopened daily quests.
    if (std::ranges::count(player.info.tutorialFlagList, dailyQuestsOpened) == 0) return;
    for (auto& quest : server.Rows<DailyQuestMasterData>("DailyQuestMaster")) {
        auto* group = server.Find<&DailyQuestGroupMasterData::dailyQuestGroupId>("DailyQuestGroupMaster",
                                                                                 quest.dailyQuestGroupId);
        // 0 means that no other quest has to be cleared first.
        const int before = quest.startConditionQuestId;
        if (group && group->IsOpen(JapanTime(now)) && (before == 0 || IsCleared(player, before)))
            SetQuestStatus(player, quest.dailyQuestId, QuestTypes::Daily, QuestStatusType::Unopened);
    }
}

// The offers are renewed on every call, because a group can open or a required quest can be
// cleared in the middle of a day. The tries and the other daily values have separate day numbers,
// as their days begin at different reset times.
void BeginDay(GameServer& server, PlayerAccount& player, int64_t now) {
    OfferDailyQuests(server, player, now);
    int64_t questDay = DayOf(now, GameDefine::DAILY_QUEST_RESET_TIME);
    // `exchange` stores the new day and returns the old one, so the tries are renewed only on the
    // first call of a day.
    if (std::exchange(player.field.questDay, questDay) != questDay) {
        RenewTries(server, player);
        player.field.hasNewTries = true;
    }
    int64_t today = DayOf(now);
    if (std::exchange(player.field.day, today) == today) return;
    player.info.dailyCreateTicket = false;
    // Fills up to the limit: a player with 30 points gets 70, and one with 100 or more gets none.
    // Days without a login don't add up.
    for (auto [type, id] :
         {std::pair(ItemType::ArenaReputationPoint, GameDefine::ARENA_REPUTATION_POINT_ITEM_ID),
          std::pair(ItemType::ArenaRetryPoint, GameDefine::ARENA_RETRY_POINT_ITEM_ID)})
        player.Give(int(type), id, std::max(arenaPointsADay - player.Count(id), 0));
}

// A quest that isn't in the list counts as not cleared.
bool IsCleared(const PlayerAccount& player, int questId) {
    return std::ranges::any_of(player.info.questStatusList, [&](auto& quest) {
        return quest.questId == questId && quest.status == int(QuestStatusType::Clear);
    });
}

void SetQuestStatus(PlayerAccount& player, int questId, QuestTypes type, QuestStatusType status) {
    auto& all = player.info.questStatusList;
    auto known = std::ranges::find(all, questId, &IoQuestStatus::questId);
    // `type` matters only for a quest that is new to the list. A known quest keeps its type.
    if (known == all.end()) known = all.insert(all.end(), {questId, int(type), 0});
    // ContinueStory sets InProgress for every quest whose predecessor is cleared, even for quests
    // that are cleared themselves. Without the maximum, those would open again. This relies on the
    // numeric order of QuestStatusType.
    known->status = std::max(known->status, int(status));
}

// Suppose that quest A led to the end marker E, and a new quest N now stands between them. If A is
// cleared, N is opened, and E is removed because N isn't cleared. Once N is cleared, a later call
// opens E again.
void ContinueStory(GameServer& server, PlayerAccount& player) {
    for (const auto& quest : server.Rows<MainStoryQuestMasterData>("MainStoryQuestMaster")) {
        const int id = quest.mainStoryQuestId, before = quest.startConditionQuestId;
        if (before != 0 && IsCleared(player, before))
            SetQuestStatus(player, id, QuestTypes::Main, QuestStatusType::InProgress);
        else if (before != 0 && !StepRow(server, id, 1)) {
            // A quest without steps only marks the end of the story. The player may have reached this end
            // before new quests were added, so remove the quest until the player has cleared the new quests.
            std::erase_if(player.info.questStatusList, [id](auto& status) { return status.questId == id; });
            std::erase_if(player.info.currentQuestList,
                          [id](auto& current) { return current.questId == id; });
            // The waiting story would otherwise still name the removed quest.
            if (player.field.waitingStory.questId == id) player.field.waitingStory = {};
        }
    }
}

// Ending the old quest first keeps at most one quest of each type in the list. CurrentQuest relies
// on this, as it returns the first match.
void BeginQuest(PlayerAccount& player, int questId, QuestTypes type) {
    EndQuest(player, type);
    // The main quest comes first in the list.
    auto& all = player.info.currentQuestList;
    all.insert(type == QuestTypes::Main ? all.begin() : all.end(), {questId, int(type), 1, 0});
}

// Does nothing if there is no quest of this type. The quest's entry in `questStatusList` stays as
// it is, so the caller has to record a clear.
void EndQuest(PlayerAccount& player, QuestTypes type) {
    std::erase_if(player.info.currentQuestList, [&](auto& quest) {
        if (quest.questType != int(type)) return false;
        // This has to happen before the entry is removed, while the quest's id is still known.
        ForgetPlaces(player, quest.questId);
        return true;
    });
}

// The reference points into `currentQuestList`. Don't use it after BeginQuest or EndQuest, which
// add and remove entries.
CurrentQuestData& CurrentQuest(PlayerAccount& player, QuestTypes type) {
    auto& all = player.info.currentQuestList;
    auto found = std::ranges::find(all, int(type), &CurrentQuestData::questType);
    if (found == all.end()) throw Refusal{"1002", "the player has not started the quest"};
    return *found;
}

bool NextStep(GameServer& server, PlayerAccount& player, QuestTypes type, ApiResponseStructBase& reply) {
    CurrentQuestData& quest = CurrentQuest(player, type);
    // Must come before the step is advanced, because IsTalk looks at the step that is ending.
    if (IsTalk(server, quest)) Achieve(server, player, reply, MissionCondition::Talk);
    ForgetPlaces(player, quest.questId);
    // The increment changes the stored quest. After step 3 of 3, the step becomes 4, no row is
    // found, and the quest ends. `quest` is invalid from then on.
    if (StepRow(server, quest.questId, ++quest.step)) return true;
    EndQuest(player, type);
    return false;
}

std::vector<CurrentQuestDataAPI> QuestsOf(const PlayerAccount& player) {
    std::vector<CurrentQuestDataAPI> quests;
    for (auto& quest : player.info.currentQuestList)
        quests.push_back({quest.questId, quest.questType, quest.step, quest.questParam});
    return quests;
}

// A spawn point with QuestId 0 belongs to the field and is always included. Any other appears only
// while the player is at exactly its quest and step, so `currentQuestDatas` must be filled before
// the loop.
void ShowField(GameServer& server, const PlayerAccount& player, int fieldId, FieldStateReply& reply) {
    reply.currentQuestDatas = QuestsOf(player);
    for (auto slot : server.FindAll<&FieldGenerateIdMasterData::FieldId>("FieldGenerateIdMaster", fieldId)) {
        bool isThere = slot->QuestId == 0 || std::ranges::any_of(reply.currentQuestDatas, [&](auto& quest) {
                           return quest.questId == slot->QuestId && quest.step == slot->StepId;
                       });
        if (!isThere) continue;
        // Removed enemies and objects stay in the reply and are only flagged. Places of a quest
        // always get 0 here, even when their reward was paid.
        int isEnd = IsRemoved(player, slot->GenerateId, reply.timestamp);
        if (slot->EventType == enemySlot) {
            reply.enemyDatas.push_back(
                {slot->GenerateId, EnemiesAt(server, slot->GenerateId, reply.timestamp).enemies, isEnd});
            continue;
        }
        // One object can hold several items, one for each row of its group.
        FieldObjectDataAPI& object = reply.fieldObjects.emplace_back();
        object.generateId = slot->GenerateId;
        object.isEnd = isEnd;
        for (auto row : server.FindAll<&DinamicFieldObjectMasterData::DinamicId>("DinamicFieldObjectMaster",
                                                                                 slot->DinamicGroupId))
            object.itemDatas.push_back({row->ItemType, row->ItemId, row->ItemNum});
    }
}

void ShowQuest(GameServer& server, const PlayerAccount& player, int questId, FieldStateReply& reply) {
    reply.currentQuestDatas = QuestsOf(player);
    // ShowField assigns `currentQuestDatas` anew, so this loop must not continue after the call.
    // That is why it returns at once.
    for (auto& quest : reply.currentQuestDatas)
        if (auto* row = quest.questId == questId ? StepRow(server, questId, quest.step) : nullptr)
            return ShowField(server, player, row->fieldId, reply);
}

// The choice depends only on the day and the spawn point, and nothing is stored. Therefore a later
// call on the same day finds the enemies that ShowField has shown.
FieldEnemies EnemiesAt(GameServer& server, int generateId, int64_t now) {
    auto* slot = SlotRow(server, generateId);
    if (!slot || slot->EventType != enemySlot)
        throw Refusal{"1002", fmt::format("there are no enemies at the spawn point {}", generateId)};
    auto groups = server.FindAll<&DinamicEnemyGroupMasterData::DinamicGroupId>("DinamicEnemyGroupMaster",
                                                                               slot->DinamicGroupId);
    FieldEnemies found{.fieldId = slot->FieldId};
    // A number from 0 to 99 that replaces a random draw. On day 12, spawn point 3 gets (444 + 51)
    // % 100 = 95. With two groups of probability 60 and 40, 95 - 60 = 35 passes over the first,
    // and 35 - 40 = -5 selects the second.
    int64_t chance = (DayOf(now) * 37 + generateId * 17) % 100;
    for (auto group : groups) {
        chance -= group->Probability;
        // The last group is taken even if the probabilities add up to less than 100, so a spawn
        // point that has groups always gets one.
        if (chance >= 0 && group != groups.back()) continue;
        found.rewardGroupId = group->FieldRewardTableId;
        // An enemy is listed once for each copy: a MaxCount of 3 adds its id three times, and 0
        // still adds it once.
        for (auto row :
             server.FindAll<&DinamicEnemyMasterData::DinamicId>("DinamicEnemyMaster", group->DinamicId))
            found.enemies.insert(found.enemies.end(), size_t(std::max(row->MaxCount, 1)), row->EnemyId);
        break;
    }
    return found;
}

bool MarkRemoved(GameServer& server, PlayerAccount& player, int generateId, int64_t now) {
    auto* slot = SlotRow(server, generateId);
    // An unknown spawn point also returns false, so the caller gives no rewards for it.
    if (!slot || IsRemoved(player, generateId, now)) return false;
    auto& away = player.field.away;
    // Dropping returned objects keeps the list short, and prevents a second entry for a spawn
    // point that is removed again.
    std::erase_if(away, [&](auto& object) { return HasReappeared(object, now); });
    if (slot->QuestId == 0) {
        away.push_back({generateId, slot->onceDaily ? NextDay(now) : now + enemyRest});
        return true;
    }
    // During a quest's current step, the quest's enemies and objects come back. The player can defeat or
    // collect them again, but gets the rewards only once.
    return player.field.paidPlaces.emplace(generateId, slot->QuestId).second;
}

// Works on a copy, so the player's own list keeps its outdated entries until the next MarkRemoved.
// Places of a quest are not included.
std::vector<IoOnceFieldGenerateIdData> RemovedObjects(const PlayerAccount& player, int64_t now) {
    auto away = player.field.away;
    std::erase_if(away, [&](auto& object) { return HasReappeared(object, now); });
    return away;
}

// The last row that fits wins, so the rows must be in ascending order. If ranks 1 to 3 need 0, 100
// and 300, then 150 gives rank 2, and exactly 300 gives rank 3. Without a fitting row, the result
// is 0.
int PlayerRank(GameServer& server, const PlayerAccount& player) {
    int rank = 0;
    for (const PlayerRankMasterData& row : server.Rows<PlayerRankMasterData>("PlayerRankMaster"))
        if (row.need_experience <= player.info.userData.exp) rank = row.rank;
    return rank;
}

// Works like PlayerRank and needs ascending rows, too.
int CharacterLevel(GameServer& server, int64_t exp) {
    int level = 0;
    for (const CharacterLevelMasterData& row : server.Rows<CharacterLevelMasterData>("CharacterLevelMaster"))
        if (row.exp <= exp) level = row.level;
    return level;
}

// The pointers lead into `characterList`, so they are invalid once a character is added or
// removed. The result is empty if the current party doesn't exist, and members whose character the
// player doesn't have are left out.
std::vector<UserInfo::CharacterData*> PartyCharacters(GameServer& server, PlayerAccount& player) {
    std::vector<UserInfo::CharacterData*> characters;
    auto& parties = player.info.partyList;
    auto party = std::ranges::find(parties, player.info.currentPartyNum, &UserInfo::PartyData::partyNum);
    if (party == parties.end()) return characters;
    for (auto& member : party->detailList) {
        int id = server.CharacterOfStyle(member.styleId);
        for (auto& character : player.info.characterList)
            if (character.characterId == id) characters.push_back(&character);
    }
    return characters;
}

// Every character gets the full `exp`, not a share of it.
std::vector<CharacterExp> Train(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
                                int exp) {
    std::vector<CharacterExp> learned;
    for (UserInfo::CharacterData* character : PartyCharacters(server, player)) {
        character->exp += exp;
        learned.push_back({character->characterId, int(character->exp), exp});
        // Reports the level after the gain, even if it hasn't changed.
        Achieve(server, player, reply, MissionCondition::CharacterLevel, 1,
                CharacterLevel(server, character->exp));
    }
    return learned;
}

}
