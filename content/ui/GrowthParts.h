#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuProfilePanel;
class StyleUpgradeCapUnlockCell;
class StyleUpgradeItemIcons;
class StyleUpgradeMoneyChangeList;
class StyleUpgradeStatusAddItemCellCanvas;
}

// Parts of the menus that upgrade characters and their styles.
namespace solvane::parts {

// A line with the player's money, now and after the upgrade.
StyleUpgradeMoneyChangeList& MoneyLine(ui::Parent parent);
// The needed items side by side, each with the number owned and the number needed below it, and a line on
// where to find missing items.
StyleUpgradeItemIcons& NeededItems(ui::Parent parent);
StyleUpgradeCapUnlockCell& AwakeningStars(ui::Parent parent, float size);
// Adds a row to `rows` for each value of a style's status, such as HP. `height` is the height of one row.
StyleUpgradeStatusAddItemCellCanvas& StyleStatus(LayoutGroup& rows, float height);
// The style's rarity and name, and below them the character's name, in the screen's lower left corner.
std::tuple<Image*, Label*, Label*> StyleNames(ui::Parent screen, float width);
// Adds a heading for a group of skills to the list. Add the skills to the returned object.
SceneObject& SkillGroup(const ScrollView& list, const char* key);
// A character's profile, on a card that covers its parent.
CharacterUpgradeMenuProfilePanel& CharacterProfile(ui::Parent place);

}
