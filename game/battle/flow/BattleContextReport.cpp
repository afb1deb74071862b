/*
 * Turns the player's entry in the battle report into the figures that achievements and challenges
 * ask for. Both CheckAchievementCall and CheckBattleChallenge start from PlayerReport, and do
 * nothing while there is no such entry. ResetMainStoryBattleReport works on the records that are
 * kept across battles, not on this battle's report.
 */
#include "engine/core/Ranges.h"
#include "game/battle/flow/BattleContext.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/world/ObjectManager.h"

// The reports that a BattleContext makes at its end, for achievements and challenges.
namespace solvane {

// The pointer leads into `battle_report_data_list`, so it is valid only until that list is changed
// or replaced.
const BattleReportData* BattleContext::PlayerReport() const {
    if (!battle_report_data_list) return nullptr;
    auto report =
        std::ranges::find(*battle_report_data_list, ObjectGroup::Player, &BattleReportData::object_group);
    return report != battle_report_data_list->end() ? &*report : nullptr;
}

void BattleContext::CheckAchievementCall() {
    const BattleReportData* report = PlayerReport();
    if (!report) return;
    int64_t total = 0;
    for (const auto& [style, damage] : report->damage->entries)
        total += damage;
    std::vector<std::pair<int, std::vector<SkillType>>> used;
    for (const auto& [style, skills] : report->skill_damage->entries) {
        // This reference stays valid through the inner loop, because `used` grows only at the next
        // style.
        std::vector<SkillType>& kinds = used.emplace_back(style, std::vector<SkillType>()).second;
        for (const auto& skill : skills)
            if (!Contains(kinds, SkillType(skill.skill_type))) kinds.push_back(SkillType(skill.skill_type));
    }
    // The event is cleared before it is called, so a second call of this function reports nothing.
    if (auto told = std::exchange(CheckAchievementEvent, nullptr)) told(total, used);
}

void BattleContext::CheckBattleChallenge() {
    const BattleReportData* report = PlayerReport();
    if (!report) return;
    float hp = 0, max_hp = 0;
    BattleChallengeParameter& challenge = GameDataAccessor::instance()->temp->battle_challenge_parameter;
    challenge.deadMember = 0;
    for (const auto& member : game->party) {
        hp += float(member->current_hp());
        max_hp += float(member->GetMaxHpBuffContainValue());
        challenge.deadMember += member->IsDead();
    }
    // Rounded down, so 100 means full HP: 1999 of 2000 is 99.95 and gives 99. A party without any
    // maximum HP gives 0 instead of a division by zero.
    challenge.totalHp = max_hp > 0 ? int(std::floor(hp * 100 / max_hp)) : 0;
    challenge.coopSkill = report->use_team_attack;
    challenge.finishSpSkill = report->is_finish_sp_skill;
    challenge.finishCharacterId = report->finish_attack_character_id;
    challenge.guard = report->use_guard;
}

// Called when a battle is retried. In the main story, resets the recorded damage, skills and time.
void BattleContext::ResetMainStoryBattleReport() {
    const auto data = GameDataAccessor::instance();
    const bool isMainStory = std::ranges::any_of(data->system->current_quest, [&](const auto& quest) {
        return quest.questId == game->quest_id && QuestTypes(quest.questType) == QuestTypes::Main;
    });
    // Other quests keep their records.
    if (!isMainStory) return;
    auto& reports = data->temp->battle_report_list;
    std::erase_if(reports,
                  [](const auto& report) { return std::get<QuestTypes>(report) == QuestTypes::Main; });
    // The old entries are replaced by one empty entry, so the list holds exactly one for the main
    // story afterwards.
    reports.emplace_back(QuestTypes::Main, 0, std::vector<std::pair<int, std::vector<SkillType>>>());
    auto& times = data->temp->quest_timer_count_list;
    std::erase_if(times, [](const auto& time) { return time.first == QuestTypes::Main; });
    times.emplace_back(QuestTypes::Main, 0.0f);
}

}
