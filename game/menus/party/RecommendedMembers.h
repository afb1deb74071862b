#pragma once

#include "game/menus/party/PartyMemberSelectCellData.h"

namespace solvane {

// Returns the styles of the strongest party that can be formed from `styles`.
std::vector<int> RecommendedMembers(std::vector<PartyMemberSelectCellData> styles);

}
