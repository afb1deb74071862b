#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class GachaItem;
class GachaTopView;
class UseItemInfo;
}

// What shows gachas.
namespace solvane::parts {

// A gacha's film and picture, over the whole parent, with the plate of the style that it is about.
GachaTopView& GachaPicture(ui::Parent parent);
// What the player can draw for, in the upper right corner.
UseItemInfo& GachaHoldings(ui::Parent screen);

}
