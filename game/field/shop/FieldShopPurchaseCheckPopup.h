#pragma once

#include "game/field/shop/FieldShopItems.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct FieldShopPurchaseCheckPopupData : WindowInitDataBase {
    std::shared_ptr<const FieldShopScrollItemData> item_data;
};

// Asks whether the player really wants to buy this item.
class FieldShopPurchaseCheckPopup final
    : public WindowBase<FieldShopPurchaseCheckPopupData, PopupTransition> {
public:
    // Set by the object's template in content/.
    Ref<Image> efect_icon;
    Ref<CustomRichText> purchase_label, efect_label;
    Ref<CustomButton> background_button, ok_button, cancel_button;

    void Initialize(const FieldShopPurchaseCheckPopupData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
