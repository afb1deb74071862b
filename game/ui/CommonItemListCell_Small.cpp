#include "game/ui/CommonItemListCell_Small.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void CommonItemListCell_Small::UpdateData(const CustomScrollItem& item) {
    auto& data = dynamic_cast<const CommonItemListScrollItemData&>(*item);
    auto type = ItemType(data.item_data.itemType);
    int id = data.item_data.itemId;
    auto texts = LocalizeManager::instance();
    object().SetActive(true);
    if (_cell_button) _cell_button->SetEnabled(false);
    itemName->text = SetName(type, id, *texts);
    num->text = "×" + texts->ToStringInteger(data.item_data.itemNum);
    num->object().SetActive(data.cell_num_enable);
    if (!item_icon) return;
    item_icon->SetData(id, type, 0, false);
    item_icon->SetNumTextEnable(data.item_icon_num_enable);
}

std::string CommonItemListCell_Small::SetName(ItemType type, int id, LocalizeManager& texts) {
    auto master = MasterDataAccessor::instance();
    auto name = [&](const char* table, const std::string& key) {
        std::string text = texts.GetLocalizedString(table, key);
        return text.empty() ? key : text;
    };
    // What this version of the tables doesn't know has no name.
    switch (type) {
    case ItemType::Piece: {
        auto piece = master->GetPieceMaster(id);
        return piece ? name("PieceName", piece->name_id) : "";
    }
    case ItemType::Title: {
        auto title = master->GetHonourMasterData(id);
        return title ? name("HonourName", title->name_id) : "";
    }
    case ItemType::Style: {
        auto style = master->GetStyleMaster(id);
        return style ? name("StyleName", style->name) : "";
    }
    case ItemType::Equip: {
        auto equip = master->GetEquipMaster(id);
        return equip ? name("Equip_Name", equip->nameId) : "";
    }
    default: {
        auto other = master->GetItemMaster(id);
        return other ? name("ItemName", other->name_id) : "";
    }
    }
}

}
