#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class GachaItem;
class GachaTopView;
class UseItemInfo;
}

// Parts of the menus that show gachas.
namespace solvane::parts {

// A gacha's video and image, which fill the parent, and a panel with the name of the featured character
// style.
GachaTopView& GachaPicture(ui::Parent parent);
// The player's tickets and gems, in the upper right corner.
UseItemInfo& GachaHoldings(ui::Parent screen);

}
