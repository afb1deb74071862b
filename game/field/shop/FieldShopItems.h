#pragma once

#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CustomRichText.h"

// The list of goods in a field's shop, and the description of the selected one.
namespace solvane {

struct FieldShopScrollItemData final : CustomScrollItemData {
    int shop_item_id = 0;
    // The item's key in the text tables of names and descriptions.
    std::string name_id;
    int price = 0;
    // `limit_num` is how often the player may buy the item until the shop is refilled, and `remain_count` is
    // how many of these purchases are left. There is no limit if `limit_type` is 0.
    int limit_type = 0, limit_num = 0, remain_count = 0;
    // Icon for the item's type of effect.
    Sprite effect_image;
    bool is_sold_out = false;

    std::string Name() const;
};

class FieldShopScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<CustomRichText> name_text, price_text;
    Ref<Image> icon_image;
    Ref<SceneObject> sold_out_image, select_button_image;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override { select_button_image->SetActive(focused); }
};

class FieldShopScrollView final : public ChoiceScrollView {};

// Describes the selected item.
class FieldShopItemInfo final : public Behaviour {
public:
    static constexpr const char *FIELD_SHOP_ITEM_NAME = "FieldShopItemName",
                                *FIELD_SHOP_ITEM_INFO_TEXT = "FieldShopItemInfoText";

    Ref<CustomRichText> info_text, name_text, limit_num_text, remain_count_text;
    Ref<SceneObject> limit;

    void Show(const FieldShopScrollItemData& item);
    // The text without line breaks.
    static std::string Text(const char* table, const std::string& key);
};

}
