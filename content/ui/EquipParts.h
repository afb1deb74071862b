#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class CurrentEquipList;
class EquipMenuSelectEquipBaseInfo;
class EquipMenuSelectEquipInfo;
class EquippedStyleIcon;
class SortFilterButtons;
}

// Parts of the menus that show equipment: lists on the left, and beside them a column about one piece.
namespace solvane::parts {

inline constexpr float equip_margin = 64, equip_side = 600, equip_gap = 40;

template <class T> T& EquipPart(ui::Parent parent, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(parent.object).GetRequired<T>();
}
// EquipCaption adds a caption, and EquipButton a button with a KeyGuideImage. `key` is the text's key in the
// table "Menu". If a button's `key` is null, the menu sets the text.
Label& EquipCaption(ui::Parent parent, const char* key, float height = 36);
CustomButton& EquipButton(ui::Parent parent, const char* key, glm::vec2 size,
                          ui::ButtonKind kind = ui::ButtonKind::Plain);

// Adds a character's equipment slots. `memorySlots` receives the group of slots for memory souls. With
// `explain`, each slot has a button that shows the details of the equipment in the slot.
CurrentEquipList& EquipSlots(ui::Parent parent, bool explain = false,
                             Ref<SceneObject>* memorySlots = nullptr);
// A panel about one piece of equipment. Without a piece, it shows the text `none_key` of the table.
EquipMenuSelectEquipInfo& EquipInfo(LayoutGroup& side, const char* table = "Menu",
                                    const char* none_key = "EQUIP_EMPTY");

// Adds the name of a piece of equipment, and below the name the rarity, level, limit breaks and extra
// ability's level.
void EquipWords(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info);
// The picture of a memory soul, with the soul's levels on the picture. With `has_stars`, stars show the
// soul's limit breaks.
void MemoryCard(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, glm::vec2 size, bool has_stars = true);
// The badges of event bonuses in the upper right corner, `aside` units away from the right edge.
void EquipBonuses(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, float aside = 12);
// Equipment is either a soul or a memory soul. Adds the upper part of a panel for each of the two kinds, and
// returns the part for souls first.
std::pair<EquipMenuSelectEquipBaseInfo&, EquipMenuSelectEquipBaseInfo&> EquipHeads(LayoutGroup& rows);
// Adds a label to `rows` for each extra ability that a piece of equipment can have.
std::vector<Ref<Label>> AbilityLines(LayoutGroup& rows);

// Places a list of equipment on its page. `empty` is the key of the text that an empty list shows.
void PlaceEquips(ItemListBase& list, const char* empty);
template <class Item> ItemList<Item>& Equips(ui::Parent parent, const char* name, const char* cell,
                                             int columns, const char* empty = "EQUIP_EMPTY") {
    auto& list = Items<Item>(parent, name, cell, columns);
    PlaceEquips(list, empty);
    return list;
}
SortFilterButtons& EquipOrder(ui::Parent parent);

// Equipment is either a soul or a memory soul. In lists, a soul's cell is a row, and a memory soul's cell is
// a card. EquipCellLook adds the background and the button of both, and the other functions add the contents.
void EquipCellLook(ItemCellBase& cell, glm::vec2 size);
void EquipRowLook(SceneObject& root, Ref<EquipMenuSelectEquipBaseInfo>& info, Ref<EquippedStyleIcon>& worn);
void EquipCardLook(SceneObject& root, Ref<EquipMenuSelectEquipBaseInfo>& info, Ref<EquippedStyleIcon>& worn,
                   bool has_stars);
inline constexpr glm::vec2 equip_row = {1100, 112}, equip_card = {356, 220};
template <class Cell> Cell& EquipCell(SceneObject& root, bool is_memory, bool has_stars = true) {
    Cell& cell = root.Add<Cell>();
    EquipCellLook(cell, is_memory ? equip_card : equip_row);
    if (is_memory)
        EquipCardLook(root, cell._info, cell._equippedStyleIcon, has_stars);
    else
        EquipRowLook(root, cell._info, cell._equippedStyleIcon);
    return cell;
}
// Adds the frame that marks the chosen piece.
void EquipMark(ItemCellBase& cell);

}
