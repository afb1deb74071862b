/*
 * Fills the purchase question with the item's picture and texts, and turns button clicks and the
 * Decide and Cancel inputs into an answer of Ok or Cancel.
 */
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"

#include "game/input/ControllerData.h"

namespace solvane {

void FieldShopPurchaseCheckPopup::OnCreate() {
    SetAnswer(ok_button, Choice::Ok);
    SetAnswer(cancel_button, Choice::Cancel);
    // A click beside the question declines the purchase, just as the cancel button does.
    SetAnswer(background_button, Choice::Cancel);
}

void FieldShopPurchaseCheckPopup::Initialize(const FieldShopPurchaseCheckPopupData& data) {
    // The caller must pass an item; this dereferences the pointer without testing it.
    const FieldShopScrollItemData& item = *data.item_data;
    efect_icon->sprite = item.effect_image;
    purchase_label->text = item.Name();
    efect_label->text = FieldShopItemInfo::Text(FieldShopItemInfo::FIELD_SHOP_ITEM_INFO_TEXT, item.name_id);
}

void FieldShopPurchaseCheckPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::FieldShop_Popup, "FieldShop_Popup");
    _controllerData->SetUICommonButton(Type::Decide, ok_button, &ok_button->object());
    _controllerData->SetUICommonButton(Type::Cancel, cancel_button, &cancel_button->object());
    _controllerData->SetFinished();
}

}
