#include "game/field/events/BattleReport.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"

namespace solvane {

BattleReport GetBattleReport(QuestTypes in_type) {
    const TempParameters& temp = *GameDataAccessor::instance()->temp;
    BattleReport report;
    for (const auto& [type, seconds] : temp.quest_timer_count_list)
        if (type == in_type) {
            report.clear_time = int64_t(seconds);
            break;
        }
    const auto battle = std::ranges::find(temp.battle_report_list, in_type,
                                          [](const auto& entry) { return std::get<QuestTypes>(entry); });
    if (battle == temp.battle_report_list.end()) return report;
    report.damage = std::get<int64_t>(*battle);
    // For each style, the server expects the kinds of skill that neither this style nor an earlier one has
    // used. So `unused` isn't reset for each style.
    enum { NoSkill = 1, NoSpecial = 2 };
    int unused = NoSkill | NoSpecial;
    for (const auto& [style, skills] : std::get<2>(*battle)) {
        for (SkillType skill : skills) {
            if (skill == SkillType::SA || skill == SkillType::Grapple) unused &= ~NoSkill;
            if (skill == SkillType::Special) unused &= ~NoSpecial;
        }
        report.skill_use_statuses.push_back({style, unused});
    }
    return report;
}

}
