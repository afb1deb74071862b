/*
 * Shows two shop windows: one that describes an item, and one derived from it that also asks how
 * many to buy. Both set up the common window first and then fill in the item through `ShowItem`.
 * The exchange window works out the largest count the player may choose, and `ShowCount` updates
 * the price whenever the count changes. `AskCount` hands the count to the caller; the purchase
 * itself isn't made here.
 */
#include "game/menus/shop/ShopItemDetailPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/menus/shop/ShopTexts.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

// Styles have a detail screen of their own; other items open in the equipment upgrade menu in
// display mode. `ShowItem` activates the button for styles and equipment only.
static Task<> VisitStatus(ItemType type, int id) {
    if (type == ItemType::Style) co_return co_await VisitStyleDetail(id);
    const auto shown = std::make_shared<EquipUpgradeMenuSceneInitParameter>();
    shown->display_mode = true;
    shown->display_id = id;
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::EquipUpgrade, shown);
}

void ShopItemDetailPopup::Initialize(const InitData& data) {
    CommonWindowInitData window;
    window._titleText = ShopText("DETAIL");
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::ItemInfo;
    Initialize(window);
    ShowItem(data);
}

void ShopItemDetailPopup::ShowItem(const InitData& data) {
    const int id = data.shop_data.itemId;
    const auto type = ItemType(data.item_type);
    _icon->SetData(id, type, 0, false);
    _name->text = SystemUtility::GetItemNameSceneShop(id, type);
    _held->text = HeldText(id, type);
    _expiry->text = PeriodText(data.shop_data.closeDate);
    _explanation->text = SystemUtility::GetItemText(id, type);
    _status_button->object().SetActive(type == ItemType::Style || type == ItemType::Equip);
    _status_button->AddClickEvent(
        {this, [this, type, id] { detailsTask_.Do([&] { return VisitStatus(type, id); }); }});
}

void ShopItemDetailPopup::SetupController(ControllerData& data) {
    if (_status_button->IsActive())
        data.SetUICommonButton(ControllerData::UICommonType::West, _status_button);
}

void ShopExchangePopup::Initialize(const ShopGoods& goods) {
    CommonWindowInitData window;
    window._titleText = ShopText("EXCHANGE");
    window._button2Parameter._tableName.clear();
    window._button2Parameter._text = ShopText("DO_EXCHANGE");
    window._key_guide_type = KeyGuideType::ShopExchange;
    window._ignoresHastyPresses = ItemType(goods.price.itemType) == ItemType::Stone;
    Initialize(window);
    ShowItem({.shop_data = goods.data, .item_type = goods.item.itemType});

    const ItemData price = goods.price;
    _price.caption->text = SystemUtility::GetItemNameSceneShop(price.itemId, ItemType(price.itemType));
    const int held = SystemUtility::GetItemNumSceneShop(price.itemId, price.itemType);
    // Counts purchases, not items, and rounds down: with room for 95 items that are sold 10 at a
    // time, `space` is 9. The `max` prevents a division by zero.
    const int space =
        SystemUtility::GetItemSpace(goods.item.itemType, goods.item.itemId) / std::max(goods.item.itemNum, 1);
    // The server accepts at most 999 in one purchase.
    int most = std::min({999, space, price.itemNum > 0 ? held / price.itemNum : 999});
    // With 2500 held, a price of 300, room for 9 purchases and 5 left, `most` is first min(999, 9,
    // 8) = 8 and then 5. A negative `remainCount` means no limit.
    if (const int left = goods.data.remainCount; left >= 0) {
        most = std::min(most, left);
        _held->text += "　" + ShopText("LEFT", {left});
    }
    // `ShowCount` writes to `change_`, so the object must exist before the callback that runs
    // `ShowCount` is registered.
    change_ = std::make_shared<PurchasedChange>();
    _count_buttons->SetPurchasedChange(change_);
    _count_buttons->SetOnChangeValue({this, [this, price](int count) { ShowCount(count, price); }});
    // The upper bound stays at 1 even if `most` is 0; the exchange button is disabled below in
    // that case.
    _count_buttons->Initialize(1, 1, std::max(most, 1));
    // These messages replace the period that `ShowItem` put in this label. Room is checked first
    // and must fit a whole purchase: with room for 5 items that are sold 10 at a time, `space` is
    // 0.
    if (space == 0)
        _expiry->text = ShopText("NO_ROOM");
    else if (most == 0)
        _expiry->text = ShopText("TOO_LITTLE", {_price.caption->text});
    else if (goods.item.itemType == int(ItemType::Style) && SystemUtility::HasStyle(goods.item.itemId))
        _expiry->text = ShopText("OWNED_STYLE");
    _button2->interactable = most > 0;
}

void ShopExchangePopup::ShowCount(int count, ItemData price) {
    const int held = SystemUtility::GetItemNumSceneShop(price.itemId, price.itemType);
    _count->text = std::to_string(count);
    _price.Show(held, price.itemNum * count);
    // Can be negative: with 50 held and a price of 80, a count of 1 gives -30.
    change_->afterRequiredNum = held - price.itemNum * count;
    _count_buttons->SetCurrentValueMinMaxButtonInteractable();
}

Task<int> ShopExchangePopup::AskCount() {
    // The count starts at 1, so 0 can't be mistaken for a choice.
    co_return co_await Ask() == Choice::Ok ? _count_buttons->GetValue() : 0;
}

void ShopExchangePopup::SetupController(ControllerData& data) {
    ShopItemDetailPopup::SetupController(data);
    _count_buttons->SetController(data.shared_from_this());
}

}
