/*
 * Fills one row with an item's name, count and optional icon. The count can be hidden separately
 * in the row and on the icon.
 */
#include "game/ui/CommonItemListCell_Small.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

void CommonItemListCell_Small::UpdateData(const CustomScrollItem& item) {
    // The list must hold CommonItemListScrollItemData: casting a reference to any other type
    // throws std::bad_cast.
    auto& data = dynamic_cast<const CommonItemListScrollItemData&>(*item);
    auto type = ItemType(data.item_data.itemType);
    int id = data.item_data.itemId;
    auto texts = LocalizeManager::instance();
    object().SetActive(true);
    if (_cell_button) _cell_button->SetEnabled(false);
    itemName->text = SetName(type, id);
    num->text = "×" + texts->ToStringInteger(data.item_data.itemNum);
    num->object().SetActive(data.cell_num_enable);
    // Everything below concerns the icon, so a row without one is already complete here.
    if (!item_icon) return;
    item_icon->SetData(id, type, 0, false);
    item_icon->SetNumTextEnable(data.item_icon_num_enable);
}

std::string CommonItemListCell_Small::SetName(ItemType type, int id) {
    return SystemUtility::GetItemNameOrKey(id, type);
}

}
