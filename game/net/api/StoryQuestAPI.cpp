/*
 * Handles the start and the completed steps of story quests. A successful start clears the battle
 * records in the temporary data and reports the quest to the attribution service. The update
 * requests then send the results of the fight, and their replies bring rewards and character
 * experience, which are stored locally. Main quests also send and reward battle challenges; sub
 * quests don't.
 */
#include "game/net/api/StoryQuestAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SVAttribution.h"
#include "game/quest/QuestUtility.h"

namespace solvane::ClientAPI {

// Sends an event only for quests that have one in the list. A missing service or list is logged
// and ends only the report, as the caller has already set up the quest data.
static void ReportStoryProgress(int questId) {
    auto service = SVAttribution::instance();
    if (!service || !service->settings.event_list) return log::Error("the attribution event list is missing");
    auto events = service->GetEvents(AttributionEvent::Mission);
    // The list is held in a variable because the iterator found here points into it.
    auto event = std::ranges::find(events, questId, &SVAttributionEvent::param);
    if (event != events.end()) service->trackEvent(event->token);
}

void StartMainStoryQuestAPI::Success(const ResponceStartMainStoryQuest&) {
    QuestUtility::ResetBattleChallengeParameter();
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    // Assigning a new list drops every earlier entry, so the quest begins with a single main quest
    // entry at 0. The timer list below is replaced in the same way.
    temp.battle_report_list = {{QuestTypes::Main, 0, {}}};
    temp.quest_timer_count_list = {{QuestTypes::Main, 0.0f}};
    ReportStoryProgress(requestParam().questId);
}

void UpdateMainStoryQuestAPI::SetRequestParam(int64_t in_clear_time, int64_t in_damage,
                                              std::vector<SkillUseStatus> in_skill_use_status,
                                              const BattleChallengeParameter& in_battle_challenge) {
    // Each challenge value is copied into the request by hand, so a new one in
    // BattleChallengeParameter isn't sent until it is added here too.
    RequestUpdateMainStoryQuest& request = ClientAPIBase::SetRequestParam();
    request.clearTime = in_clear_time;
    request.damage = in_damage;
    request.skillUseStatusList = std::move(in_skill_use_status);
    request.deadMember = in_battle_challenge.deadMember;
    request.coopSkill = in_battle_challenge.coopSkill;
    request.totalHp = in_battle_challenge.totalHp;
    request.finishSpSkill = in_battle_challenge.finishSpSkill;
    request.finishCharacterId = in_battle_challenge.finishCharacterId;
    request.guard = in_battle_challenge.guard;
}

// A template because the main and sub quest replies are separate types. Both must offer
// firstReward, questReward and characterExpList under these names.
template <class Reply> static void TakeStepRewards(const Reply& reply) {
    SystemUtility::AddReward(reply.firstReward);
    SystemUtility::AddReward(reply.questReward);
    SystemUtility::SetCharacterExp(reply.characterExpList);
}

// Challenge rewards come on top of the step's rewards, one for each entry; an empty list adds
// nothing.
void UpdateMainStoryQuestAPI::Success(const ResponceUpdateMainStoryQuest& reply) {
    TakeStepRewards(reply);
    for (const BattleChallengeReward& challenge : reply.battleChallengeRewardList)
        SystemUtility::AddReward(challenge.reward);
}

void UpdateSubQuestAPI::SetRequestParam(int64_t in_clear_time, int64_t in_damage,
                                        std::vector<SkillUseStatus> in_skill_use_status) {
    // Takes no challenge values, unlike the request for main quests.
    RequestUpdateSubQuest& request = ClientAPIBase::SetRequestParam();
    request.clearTime = in_clear_time;
    request.damage = in_damage;
    request.skillUseStatusList = std::move(in_skill_use_status);
}

void UpdateSubQuestAPI::Success(const ResponceUpdateSubQuest& reply) { TakeStepRewards(reply); }

void SetQuestParamAPI::SetRequestParam(int in_quest_type, int in_quest_param) {
    RequestSetQuestParam& request = ClientAPIBase::SetRequestParam();
    request.questType = in_quest_type;
    request.questParam = in_quest_param;
}

}
