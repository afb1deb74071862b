#pragma once

#include "game/battle/pawn/BattleReportData.h"

namespace solvane {

struct ConflictParty;

// What everybody of a party did in the battle, in the order of his team; nothing for who did nothing.
std::shared_ptr<BattleReportData> ReportOf(const ConflictParty& in_party, ObjectGroup in_group,
                                           const std::vector<BattleReportData>& in_reports);

}
