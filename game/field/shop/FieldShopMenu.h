#pragma once

#include "game/net/api/ShopAPI.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class EffectIcon;
class FieldShopItemInfo;
class FieldShopPurchaseCheckPopup;
class FieldShopScrollView;
class ScrollControllerSetting;
struct FieldShopScrollItemData;

struct FieldShopMenuInitializeData : WindowInitDataBase {
    int shop_type_id = 0;
    // Called after the menu has closed, or if there is nothing to show.
    Callback<> end_event;
};

// Sells food that strengthens the party for a while. The effects begin when the player leaves the shop.
class FieldShopMenu final : public WindowBase<FieldShopMenuInitializeData, PopupTransition> {
public:
    static constexpr const char *address = "Main/FieldShop/FieldShopTop", *SOUND_SHEET = "Sound/shop";

    // Set by the object's template in content/.
    Ref<FieldShopScrollView> field_shop_scroll_view;
    Ref<CustomButton> back_button, purchase_button;
    // The player's money now, and after the purchase.
    Ref<CustomRichText> money_num_old, money_num_will;
    Ref<FieldShopItemInfo> field_shop_item_info;
    Ref<FieldShopPurchaseCheckPopup> field_shop_purchase_check_popup;
    // One for each kind of effect.
    std::vector<Ref<EffectIcon>> active_effect_icon_list;

    // Requests the goods from the server, then opens the menu.
    void Initialize(const FieldShopMenuInitializeData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    Task<> ListConnectStart(int shop_type_id);
    void UpdateFieldShopList();
    std::shared_ptr<FieldShopScrollItemData> Describe(const Shop::ShopData& data) const;
    std::shared_ptr<const FieldShopScrollItemData> ChosenItem() const;
    void UpdateFocusEvent();
    // Updates the icons of the active effects. `effect_buff_num` contains the types of effect that were just
    // bought; their icons shine.
    void UpdateActiveEffect(const std::vector<int>& effect_buff_num);

    Task<> Purchase();
    // Returns whether the item was bought.
    Task<bool> PurchaseConnectStart(int shop_item_id);
    void ApiResult(int shop_item_id, const ClientAPI::ResponsePurchaseData& reply);

    Callback<> end_event;
    std::vector<Shop::ShopData> shop_list;
    // Null before OnController.
    std::shared_ptr<ScrollControllerSetting> cursor;
    bool has_bought = false;
};

}
