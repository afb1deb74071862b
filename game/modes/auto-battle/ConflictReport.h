#pragma once

#include "game/battle/pawn/BattleReportData.h"

namespace solvane {

struct ConflictParty;

// Returns what each member of a party did in the battle, in the order of `in_party.members`. Members who did
// nothing have zeros.
std::shared_ptr<BattleReportData> ReportOf(const ConflictParty& in_party, ObjectGroup in_group,
                                           const std::vector<BattleReportData>& in_reports);

}
