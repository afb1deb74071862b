/*
 * Fills the cells of the shop's list and the description of one item from the same
 * FieldShopScrollItemData, with `name_id` as the key into both text tables.
 */
#include "game/field/shop/FieldShopItems.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

std::string FieldShopScrollItemData::Name() const {
    return FieldShopItemInfo::Text(FieldShopItemInfo::FIELD_SHOP_ITEM_NAME, name_id);
}

void FieldShopScrollViewCell::UpdateData(const CustomScrollItem& item) {
    // This cast throws std::bad_cast for another type of item, so the list must hold only
    // FieldShopScrollItemData.
    const auto& data = dynamic_cast<const FieldShopScrollItemData&>(*item);
    icon_image->sprite = data.effect_image;
    name_text->text = data.Name();
    price_text->text = std::to_string(data.price);
    sold_out_image->SetActive(data.is_sold_out);
}

std::string FieldShopItemInfo::Text(const char* table, const std::string& key) {
    return LocalizeManager::OneLine(LocalizeManager::instance()->GetLocalizedString(table, key));
}

void FieldShopItemInfo::Show(const FieldShopScrollItemData& item) {
    name_text->text = item.Name();
    info_text->text = Text(FIELD_SHOP_ITEM_INFO_TEXT, item.name_id);
    // Without a limit only `limit` is hidden; both numbers are still written.
    limit->SetActive(item.limit_type != 0);
    limit_num_text->text = std::to_string(item.limit_num);
    remain_count_text->text = std::to_string(item.remain_count);
}

}
