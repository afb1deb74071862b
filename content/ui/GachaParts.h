#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class GachaItem;
class GachaTopView;
class UseItemInfo;
}

// Parts of the menus that show gachas.
namespace solvane::parts {

// A gacha's film and picture, which cover the parent, and a plate about the style that the gacha features.
GachaTopView& GachaPicture(ui::Parent parent);
// The player's tickets and gems, in the upper right corner.
UseItemInfo& GachaHoldings(ui::Parent screen);

}
