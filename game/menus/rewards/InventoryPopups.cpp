/*
 * Provides the two windows of an item sale: one asks for the amount, the other reports the
 * outcome. The first recalculates the price and the money as the count changes. The second
 * compares amounts noted before the sale with the current holdings, so it must be created after
 * the sale has been applied.
 */
#include "game/menus/rewards/InventoryPopups.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void InventoryItemSalePopup::Initialize(const InventoryItem& item) {
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetMenuName("SALE_TITLE");
    window._button2Parameter._key = "SALE";
    window._key_guide_type = KeyGuideType::ItemSalePopup;
    // Calls the overload of CommonWindow, chosen by the argument's type. The using declaration in
    // the class keeps it visible beside this one.
    Initialize(window);
    _item_icon->SetData(&item.possession, false);
    _item_name_text->text = SystemUtility::GetItemName(item.possession.item_id, item.Type());
    const int price = item.sale_price;
    _sale_price_text->text = LocalizeManager::instance()->GetLocalizedString("Menu", "SALE_PRICE", {price});
    _count_buttons->SetOnChangeValue({this, [this, price](int count) { ShowCount(count, price); }});
    _count_buttons->Initialize(0, 0, item.possession.count);
}

void InventoryItemSalePopup::ShowCount(int count, int price) {
    _sale_count_text->text = std::to_string(count);
    _total_sale_price_text->text = std::to_string(price * count);
    // The second argument is the amount taken away, so a gain is negative: 3 items at 50 each pass
    // -150.
    _money.Show(SystemUtility::GetItemNum(GameDefine::ITEM_MONEY), -price * count, true);
    // Nothing can be sold at a count of 0, which AskCount therefore can use to mean cancelled.
    _button2->interactable = count > 0;
}

Task<int> InventoryItemSalePopup::AskCount() {
    co_return co_await Ask() == Choice::Ok ? _count_buttons->GetValue() : 0;
}

void InventoryItemSalePopup::SetupController(ControllerData& data) {
    _count_buttons->SetController(data.shared_from_this());
}

void InventoryItemSaleResultPopup::Initialize(const InitData& data) {
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetMenuName("COMPLETION_OF_SALE");
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    Initialize(window);
    const int id = data.item.item_id;
    const auto type = ItemType(data.item.item_type);
    _item_icon->SetData(id, type, data.sold, false);
    _item_name_label->text = SystemUtility::GetItemName(id, type);
    _body_label->text = SystemUtility::GetMenuName("SOLD_ITEM_EARN_COIN");
    const PossessionItem* left = SystemUtility::FindPossessionItem(id);
    // No entry in the holdings counts as 0 left. With 10 items before and 7 now, the change passed
    // is 3.
    _item_count.Show(data.item.count, data.item.count - (left ? left->count : 0), true);
    // The same order of subtraction gives a negative change for earnings: 1000 before and 1150 now
    // pass -150.
    _money_count.Show(data.money_before,
                      data.money_before - SystemUtility::GetItemNum(GameDefine::ITEM_MONEY), true);
}

}
