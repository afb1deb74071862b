#pragma once

#include "game/menus/party/PartyMemberSelectCellData.h"

namespace solvane {

// The styles of the strongest party that can be formed of these.
std::vector<int> RecommendedMembers(std::vector<PartyMemberSelectCellData> styles);

}
