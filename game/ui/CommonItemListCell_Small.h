#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/CustomScrollView.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

struct CommonItemListScrollItemData final : CustomScrollItemData {
    explicit CommonItemListScrollItemData(ItemData item, bool iconCount = true, bool cellCount = true)
        : item_data(item), item_icon_num_enable(iconCount), cell_num_enable(cellCount) {}

    ItemData item_data;
    // Whether the icon and the cell show the count.
    bool item_icon_num_enable;
    bool cell_num_enable;
};

// A row in a list that shows an item with its name and count. It can't be pressed.
class CommonItemListCell_Small final : public CustomScrollViewCell {
public:
    // May be null.
    Ref<ItemIcon> item_icon;
    Ref<Label> itemName, num;

    void UpdateData(const CustomScrollItem& item) override;
    static std::string SetName(ItemType type, int itemId);
};

}
