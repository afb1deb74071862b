/*
 * Joins what the battle has recorded for one side with the list of that side's members. It works
 * on a copy of the recorded report, so `in_reports` stays unchanged, and replaces the rows with
 * new ones in the order of the party.
 */
#include "game/modes/auto-battle/ConflictReport.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/auto-battle/ConflictParty.h"

namespace solvane {

std::shared_ptr<BattleReportData> ReportOf(const ConflictParty& in_party, ObjectGroup in_group,
                                           const std::vector<BattleReportData>& in_reports) {
    const auto written = std::ranges::find(in_reports, in_group, &BattleReportData::object_group);
    // A side without a recorded report starts from an empty one.
    auto report =
        std::make_shared<BattleReportData>(written != in_reports.end() ? *written : BattleReportData());
    report->object_group = in_group;
    report->party_name = in_party.party_name;
    report->player_name = in_party.user_name;
    const BattleReportData::Characters rows = report->chara_report_data_list();
    BattleReportData::Characters ordered;
    for (const ConflictParty::Member& member : in_party.members) {
        // Members without a style have nothing to show and get no row.
        if (!member.style) continue;
        const int id = member.style->style_id;
        const auto row = std::ranges::find(rows, id, &BattleReportData::CharaReportData::style_id);
        auto& shown = ordered.emplace_back(
            row != rows.end() ? *row : BattleReportData::CharaReportData{.style_id = id});
        shown.style = member.style;
        shown.style_master = MasterDataAccessor::instance()->GetStyleMaster(id);
    }
    // Recorded rows whose style belongs to no member of the party drop out here.
    report->chara_report_data_list() = std::move(ordered);
    return report;
}

}
