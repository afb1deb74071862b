#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class CurrentEquipList;
class EquipMenuSelectEquipBaseInfo;
class EquipMenuSelectEquipInfo;
class EquippedStyleIcon;
class SortFilterButtons;
}

// What menus show of pieces of equipment, and where: lists on the left, and beside them a column about one.
namespace solvane::parts {

inline constexpr float equip_margin = 64, equip_side = 600, equip_gap = 40;

template <class T> T& EquipPart(ui::Parent parent, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(parent.object).Need<T>();
}
// Both with a text of the table "Menu". The button's leaves room for the picture of a gamepad's button;
// without a key the menu writes it.
Label& EquipCaption(ui::Parent parent, const char* key, float height = 36);
CustomButton& EquipButton(ui::Parent parent, const char* key, glm::vec2 size,
                          ui::ButtonKind kind = ui::ButtonKind::Plain);

// The slots of whoever is dressed, those for memory souls in a part of their own. They can have buttons that
// tell more of what is in them.
CurrentEquipList& EquipSlots(ui::Parent parent, bool explain = false,
                             Ref<SceneObject>* memorySlots = nullptr);
// A panel about one piece, with a text for none.
EquipMenuSelectEquipInfo& EquipInfo(LayoutGroup& side, const char* table = "Menu",
                                    const char* none_key = "EQUIP_EMPTY");

// Its name, and below it how far it has come.
void EquipWords(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info);
// A memory soul's picture, with all that is to be said of it on it. The stars are its broken limits.
void MemoryCard(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, glm::vec2 size, bool has_stars = true);
// What an event adds, in the upper right corner or beside what stands there.
void EquipBonuses(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, float aside = 12);
// What a panel about a piece begins with: the first for a soul, the second for a memory.
std::pair<EquipMenuSelectEquipBaseInfo&, EquipMenuSelectEquipBaseInfo&> EquipHeads(LayoutGroup& rows);
// A line for each of its extra abilities.
std::vector<Ref<Label>> AbilityLines(LayoutGroup& rows);

// A list of pieces, with the buttons that sort and filter it.
void PlaceEquips(ItemListBase& list, const char* empty);
template <class Item> ItemList<Item>& Equips(ui::Parent parent, const char* name, const char* cell,
                                             int columns, const char* empty = "EQUIP_EMPTY") {
    auto& list = Items<Item>(parent, name, cell, columns);
    PlaceEquips(list, empty);
    return list;
}
SortFilterButtons& EquipOrder(ui::Parent parent);

// Their cells: a row for a soul, and a card for a memory.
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
// Around the one that the player has chosen.
void EquipMark(ItemCellBase& cell);

}
