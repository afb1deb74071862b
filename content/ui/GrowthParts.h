#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuProfilePanel;
class StyleUpgradeCapUnlockCell;
class StyleUpgradeItemIcons;
class StyleUpgradeMoneyChangeList;
class StyleUpgradeStatusAddItemCellCanvas;
}

// What the menus in which characters and styles grow have in common.
namespace solvane::parts {

// In one line: the money that the player has, and what is left of it.
StyleUpgradeMoneyChangeList& MoneyLine(ui::Parent parent);
// Side by side, each with its numbers below, and where to find what is missing.
StyleUpgradeItemIcons& NeededItems(ui::Parent parent);
StyleUpgradeCapUnlockCell& AwakeningStars(ui::Parent parent, float size);
// Its rows, each so high, go into the column.
StyleUpgradeStatusAddItemCellCanvas& StyleStatus(LayoutGroup& rows, float height);
// In the screen's lower left corner, whose style is shown: its rarity and name above his own.
std::tuple<Image*, Label*, Label*> StyleNames(ui::Parent screen, float width);
// A heading in the list, below which skills are put.
SceneObject& SkillGroup(const ScrollView& list, const char* key);
// Who a character is, on a card that covers its parent.
CharacterUpgradeMenuProfilePanel& CharacterProfile(ui::Parent place);

}
