/*
 * Moves players through main and sub quests. Starting a quest makes it the current one of its
 * type, and each update goes on to the next step until none is left; then the rewards, the
 * experience, the status and the missions follow. A main quest also has its challenges judged in
 * its last battle, and its completion opens the quest that depends on it. An unfinished story that
 * is interrupted by an older quest waits in `player.field.waitingStory` and comes back when the
 * older quest ends.
 */
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/net/api/StoryQuestAPI.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// Main and sub quests give the same experience, at every completion.
constexpr int questExp = 100;

// The meaning of `conditionValue` depends on the type: the most deaths allowed, the least HP or a
// character's id. With `DeathNum` and the value 1, a battle with 0 or 1 deaths passes and one with
// 2 fails. `NoDamage` ignores the value and asks for a `totalHp` of at least 100. Types without a
// case here are never met.
bool IsMet(GameServer& server, PlayerAccount& player, const BattleChallengeGroupMasterData& challenge,
           const RequestUpdateMainStoryQuest& battle) {
    int value = challenge.conditionValue;
    switch (BattleChallengeConditionType(challenge.conditionType)) {
    case BattleChallengeConditionType::NoDamage:
        return battle.totalHp >= 100;
    case BattleChallengeConditionType::DeathNum:
        return battle.deadMember <= value;
    case BattleChallengeConditionType::QuestClear:
        // Challenges are judged only when the last battle is reported, so nothing else has to be
        // checked.
        return true;
    case BattleChallengeConditionType::UseCombatSkill:
        return battle.coopSkill;
    case BattleChallengeConditionType::TotalHP:
        return battle.totalHp >= value;
    case BattleChallengeConditionType::FinishSPSkill:
        return battle.finishSpSkill;
    case BattleChallengeConditionType::FinishCharacter:
        return battle.finishCharacterId == value;
    // The characters come from the party that the server knows, while the other conditions use
    // what the client reports about the battle.
    case BattleChallengeConditionType::UseCharacter:
        return std::ranges::any_of(PartyCharacters(server, player),
                                   [&](auto* character) { return character->characterId == value; });
    case BattleChallengeConditionType::NoGuard:
        return !battle.guard;
    default:
        return false;
    }
}

// Whether no battle follows in the quest. Other steps may follow, such as a conversation.
bool IsLastBattle(GameServer& server, const CurrentQuestData& quest) {
    // If steps 2 and 4 are battles and step 3 is a conversation, the result is false at step 2 and
    // true at step 4. Whether the current step is itself a battle is for the caller to check.
    for (auto step : server.FindAll<&QuestStepMasterData::questId>("QuestStepMaster", quest.questId))
        if (step->step > quest.step && step->eventType == QuestEventType::Battle) return false;
    return true;
}

// Checks which of the quest's challenges the player has completed in the quest's last battle. Each gives its
// reward once.
void JudgeBattle(GameServer& server, PlayerAccount& player, const MainStoryQuestMasterData& quest,
                 const RequestUpdateMainStoryQuest& battle, ResponceUpdateMainStoryQuest& reply) {
    auto challenges = server.FindAll<&BattleChallengeGroupMasterData::battleChallengeGropupId>(
        "BattleChallengeGroupMaster", quest.battleChallengeGropupId);
    // Quests without challenges get no entry in the player's list.
    if (challenges.empty()) return;
    auto& all = player.info.battleChallengeStatusList;
    auto known = std::ranges::find(all, quest.mainStoryQuestId, &ClientAPI::BattleChallengeStatus::questId);
    if (known == all.end()) known = all.insert(all.end(), {quest.mainStoryQuestId, {}});
    // The states are matched to the challenges by position. New places are filled with 0, which
    // means not completed, so challenges can be added at the end of a group without losing the old
    // states.
    known->statusList.resize(challenges.size());
    // The reply starts as a copy and then differs on purpose: a challenge completed just now is
    // `FirstClear` in the reply but `Clear` in the account. If the first of three was completed
    // before and the second is met now, the reply holds `Clear`, `FirstClear`, 0 and the account
    // `Clear`, `Clear`, 0.
    reply.battleChallengeList = known->statusList;
    for (size_t i = 0; i < challenges.size(); ++i) {
        const BattleChallengeGroupMasterData& challenge = *challenges[i];
        // A state other than 0 means that the reward was already given.
        if (known->statusList[i] != 0 || !IsMet(server, player, challenge, battle)) continue;
        known->statusList[i] = uint8_t(solvane::BattleChallengeStatus::Clear);
        reply.battleChallengeList[i] = uint8_t(solvane::BattleChallengeStatus::FirstClear);
        reply.battleChallengeRewardList.push_back(
            {challenge.challengeIndex,
             GiveRewards(server, player, {{challenge.itemType, challenge.itemId, challenge.itemNum}})});
    }
}

// Gives the rewards for completing a main or sub quest.
template <class Quest, class Reply> void CompleteQuest(GameServer& server, PlayerAccount& player, int questId,
                                                       QuestTypes type, const Quest& quest, Reply& reply) {
    // This must be asked before the status is set to `Clear` below, or the first reward would
    // never be given. The rewards of `rewardGroupId` are rolled at every completion.
    if (!IsCleared(player, questId))
        reply.firstReward = GiveRewards(server, player, FirstRewards(server, quest.firstRewardId));
    reply.questReward = GiveRewards(server, player, RollRewards(server, quest.rewardGroupId));
    reply.characterExpList = Train(server, player, reply, questExp);
    SetQuestStatus(player, questId, type, QuestStatusType::Clear);
    Achieve(server, player, reply, MissionCondition::Quest);
}

// Starts a main quest. If the player repeats an old quest, the story in progress is interrupted, and later
// continues at the same step. Starting the current quest again restarts it from the first step.
void BeginStory(PlayerAccount& player, int questId) {
    auto& all = player.info.currentQuestList;
    const auto current = std::ranges::find(all, int(QuestTypes::Main), &CurrentQuestData::questType);
    CurrentQuestData& waiting = player.field.waitingStory;
    // Only an unfinished quest is put on hold. Suppose quest 7 is at step 3 and the player repeats
    // the finished quest 2, then 4: the first start saves quest 7, and the second leaves it there
    // because quest 2 is already cleared.
    if (current != all.end() && current->questId != questId && !IsCleared(player, current->questId)) {
        waiting = *current;
        all.erase(current);
    }
    BeginQuest(player, questId, QuestTypes::Main);
    // `BeginQuest` has set up the quest from its beginning. If it is the one on hold, the saved
    // state replaces that, so quest 7 goes on at step 3, and nothing is on hold any more.
    if (waiting.questId == questId) CurrentQuest(player, QuestTypes::Main) = std::exchange(waiting, {});
}

// Returns to the story in progress after an old quest was repeated.
void GoOnWithWaitingStory(PlayerAccount& player) {
    // The id 0 means that no story is on hold.
    if (const int questId = player.field.waitingStory.questId) BeginStory(player, questId);
}

// Both conditions are checked before `BeginStory`, so a refused start leaves the current quest and
// the one on hold as they were. A `startConditionQuestId` of 0 means that no other quest has to be
// completed first.
void StartMainQuest(GameServer& server, PlayerAccount& player, int questId,
                    ResponceStartMainStoryQuest& reply) {
    auto* quest = server.Find<&MainStoryQuestMasterData::mainStoryQuestId>("MainStoryQuestMaster", questId);
    if (!quest || (quest->startConditionQuestId != 0 && !IsCleared(player, quest->startConditionQuestId)))
        throw Refusal{"1002", fmt::format("the main quest {} is not open", questId)};
    if (PlayerRank(server, player) < quest->needLevel)
        throw Refusal{
            "1002", fmt::format("the main quest {} requires the player rank {}", questId, quest->needLevel)};
    BeginStory(player, questId);
    SetQuestStatus(player, questId, QuestTypes::Main, QuestStatusType::InProgress);
    ShowQuest(server, player, questId, reply);
}

void UpdateMainQuest(GameServer& server, PlayerAccount& player, const RequestUpdateMainStoryQuest& battle,
                     ResponceUpdateMainStoryQuest& reply) {
    // A copy is needed, because `NextStep` and `GoOnWithWaitingStory` change the current quest
    // while the code below still asks for the old step and id.
    const CurrentQuestData current = CurrentQuest(player, QuestTypes::Main);
    int questId = current.questId;
    auto* quest = server.Find<&MainStoryQuestMasterData::mainStoryQuestId>("MainStoryQuestMaster", questId);
    if (!quest) throw Refusal{"99990", fmt::format("there is no main quest {}", questId)};
    // The battle belongs to the step that is ending, so it is judged before `NextStep` moves on.
    for (auto step : server.FindAll<&QuestStepMasterData::questId>("QuestStepMaster", questId))
        if (step->step == current.step && step->eventType == QuestEventType::Battle &&
            IsLastBattle(server, current))
            JudgeBattle(server, player, *quest, battle, reply);
    if (!NextStep(server, player, QuestTypes::Main, reply)) {
        // Read before `CompleteQuest` marks the quest as cleared; afterwards every completion
        // would look like a repetition.
        const bool is_first = !IsCleared(player, questId);
        CompleteQuest(server, player, questId, QuestTypes::Main, *quest, reply);
        // The missions ask for different stories, so repeating one doesn't count.
        if (is_first) Achieve(server, player, reply, MissionCondition::StoryQuest, 1, questId);
        if (auto* next = server.Find<&MainStoryQuestMasterData::startConditionQuestId>("MainStoryQuestMaster",
                                                                                       questId)) {
            SetQuestStatus(player, next->mainStoryQuestId, QuestTypes::Main, QuestStatusType::InProgress);
            // The next quest has no steps if its story isn't written yet. Begin such a quest here, so that
            // its sub quests become available.
            if (server.FindAll<&QuestStepMasterData::questId>("QuestStepMaster", next->mainStoryQuestId)
                    .empty())
                BeginQuest(player, next->mainStoryQuestId, QuestTypes::Main);
        }
        // By now the repeated quest is cleared, so `BeginStory` doesn't put it on hold in its
        // turn.
        GoOnWithWaitingStory(player);
    }
    // Shows the quest that was updated, even if another one has become current.
    ShowQuest(server, player, questId, reply);
}

// Both sub quest handlers look up the row here, so an unknown id ends in a refusal and callers get
// a valid row.
const SubQuestMasterData& SubQuest(GameServer& server, int questId) {
    auto* quest = server.Find<&SubQuestMasterData::subQuestId>("SubQuestMaster", questId);
    if (!quest) throw Refusal{"1002", fmt::format("there is no sub quest {}", questId)};
    return *quest;
}

const RequestHandlers storyQuestHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestStartMainStoryQuest, ResponceStartMainStoryQuest>(
        "/quest/main/start", [&server](PlayerAccount& player, auto& request, auto& reply) {
            StartMainQuest(server, player, request.questId, reply);
        });
    server.AddPlayerHandler("/quest/main/update", &UpdateMainQuest);
    server.AddPlayerHandler<RequestStartSubQuest, ResponceStartSubQuest>(
        "/quest/sub/start", [&server](PlayerAccount& player, auto& request, auto& reply) {
            // A `maxOrderCount` of 0 allows any number of completions. With 3, the fourth start
            // after three completions is refused. Starts aren't counted: the counter rises only
            // when the update handler finishes the quest.
            const int most = SubQuest(server, request.questId).maxOrderCount;
            if (most > 0 && player.field.subQuests[request.questId] >= most)
                throw Refusal{"1002", fmt::format("the sub quest {} is over", request.questId)};
            BeginQuest(player, request.questId, QuestTypes::Sub);
            SetQuestStatus(player, request.questId, QuestTypes::Sub, QuestStatusType::InProgress);
            ShowQuest(server, player, request.questId, reply);
        });
    server.AddPlayerHandler<RequestUpdateSubQuest, ResponceUpdateSubQuest>(
        "/quest/sub/update", [&server](PlayerAccount& player, auto&, auto& reply) {
            // The id is taken before `NextStep` changes the current quest, since the counter, the
            // rewards and the reply need it.
            int questId = CurrentQuest(player, QuestTypes::Sub).questId;
            if (!NextStep(server, player, QuestTypes::Sub, reply)) {
                ++player.field.subQuests[questId];
                CompleteQuest(server, player, questId, QuestTypes::Sub, SubQuest(server, questId), reply);
            }
            ShowQuest(server, player, questId, reply);
        });
    server.AddPlayerHandler<RequestSetQuestParam, ResponceSetQuestParam>(
        "/quest/setQuestParam", [](PlayerAccount& player, auto& request, auto& reply) {
            CurrentQuest(player, QuestTypes(request.questType)).questParam = request.questParam;
            reply.currentQuestDatas = QuestsOf(player);
        });
});

}
}
