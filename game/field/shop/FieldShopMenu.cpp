/*
 * Runs the food shop from loading the goods to applying the effects of what was bought.
 * `Initialize` keeps the caller's `end_event` and starts the request for the goods, and the menu
 * opens only if the resulting list has an item in focus. A purchase passes through the check popup
 * and the server, whose reply updates `shop_list`, from which the scroll view is then rebuilt. The
 * effects reach the skill code only when the menu closes, with `has_bought` as the reminder.
 * `end_event` is called after closing and also when loading fails.
 */
#include "game/field/shop/FieldShopMenu.h"

#include "game/battle/skill/SkillUtility.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/main/MainUtility.h"
#include "game/field/shop/EffectIcon.h"
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"
#include "game/input/ScrollControllerSetting.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

// Returns the game data's own list, not a copy, so callers see its current entries. The accessor
// must exist, as there is no null check here.
static std::vector<FieldBuffItem>& Buffs() {
    return GameDataAccessor::instance()->game->field_buff_item_data_list;
}

void FieldShopMenu::OnCreate() {
    back_button->AddClickEvent({this, &FieldShopMenu::ClickToClose});
    purchase_button->AddClickEvent({this, [this] { Purchase().Forget(); }});
}

void FieldShopMenu::Initialize(const FieldShopMenuInitializeData& data) {
    end_event = data.end_event;
    field_shop_scroll_view->InitScrollView({this, &FieldShopMenu::UpdateFocusEvent});
    ListConnectStart(data.shop_type_id).Forget();
}

// The list of items

Task<> FieldShopMenu::ListConnectStart(int shop_type_id) {
    const auto texts = LocalizeManager::instance();
    // Both tables are loaded before the list is built, because the cells and the description look
    // up their texts by key when they are filled.
    for (const char* table :
         {FieldShopItemInfo::FIELD_SHOP_ITEM_NAME, FieldShopItemInfo::FIELD_SHOP_ITEM_INFO_TEXT})
        co_await texts->LoadStringTableAsync(table);
    auto api = std::make_shared<ClientAPI::FieldShopListAPI>();
    api->SetRequestParam(shop_type_id);
    // If the request fails, the player has already seen an error message.
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return end_event();
    // Kept as a member so that a purchase can change one remaining count and rebuild the list
    // without asking the server for it again.
    shop_list = api->response()->shopList;
    UpdateFieldShopList();
    // There is no item in focus if, for example, the shop is empty or `Describe` has rejected all
    // goods. The menu then ends without having been opened.
    if (!ChosenItem()) {
        UIManager::instance()->ShowInoperableMessage();
        co_return end_event();
    }
    // Nothing has been bought yet, so the empty list sets colors and timers without playing an
    // animation.
    UpdateActiveEffect({});
    Open();
}

std::shared_ptr<FieldShopScrollItemData> FieldShopMenu::Describe(const Shop::ShopData& data) const {
    const auto master = MasterDataAccessor::instance();
    const auto row = master->GetShopItemMaster(data.shopItemId);
    const auto food = row ? master->GetFieldBuffItemMasterData(row->itemID) : nullptr;
    if (!food) {
        log::Warning("the shop item {} or its food is not in the master data", data.shopItemId);
        return nullptr;
    }
    auto item = std::make_shared<FieldShopScrollItemData>();
    item->shop_item_id = row->shopItemID;
    item->name_id = std::to_string(row->itemID);
    item->price = row->needItemNum;
    item->limit_type = row->resetType;
    item->limit_num = row->limitNum;
    item->remain_count = data.remainCount;
    // An item without a limit is never sold out: with `resetType` 0 and `remainCount` 0 it stays
    // on sale, while with `resetType` 1 the same count makes it sold out.
    item->is_sold_out = row->resetType != 0 && data.remainCount < 1;
    // The list borrows its picture from the menu's effect icon of the same type. If no icon has
    // this type, `effect_image` keeps its default.
    const auto icon = std::ranges::find(active_effect_icon_list, food->effectType1,
                                        [](const auto& each) { return each->effect_type; });
    if (icon != active_effect_icon_list.end()) item->effect_image = (*icon)->effect_icon->sprite;
    return item;
}

void FieldShopMenu::UpdateFieldShopList() {
    CustomScrollView::Items items;
    // Rejected goods are left out, so an index in the scroll view may differ from the one in
    // `shop_list`. That is why purchases are matched by shop item ID.
    for (const Shop::ShopData& data : shop_list)
        if (auto item = Describe(data)) items.push_back(std::move(item));
    // Passing the current index on keeps the focus where it was when the list is rebuilt after a
    // purchase.
    field_shop_scroll_view->UpdateScrollView(std::move(items), {}, field_shop_scroll_view->GetFocusIndex());
}

std::shared_ptr<const FieldShopScrollItemData> FieldShopMenu::ChosenItem() const {
    // The result is null if there is no item at the focused index, so callers have to check it.
    return std::dynamic_pointer_cast<const FieldShopScrollItemData>(
        field_shop_scroll_view->GetCellItemData(field_shop_scroll_view->GetFocusIndex()));
}

void FieldShopMenu::UpdateFocusEvent() {
    const auto item = ChosenItem();
    if (!item) return;
    // `cursor` doesn't exist until `OnController` has run, but the focus can change before that.
    if (cursor) cursor->SetIndex(field_shop_scroll_view->GetFocusIndex());
    field_shop_item_info->Show(*item);
    static constexpr Color affordable = {58 / 255.0f, 220 / 255.0f, 245 / 255.0f, 1},
                           too_dear = {223 / 255.0f, 0, 21 / 255.0f, 1};
    // `left` may be negative: with 500 money and a price of 620 it is -120, which is shown in the
    // `too_dear` color and disables the button. At exactly 0 the item can still be bought.
    const int64_t money = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY), left = money - item->price;
    const auto texts = LocalizeManager::instance();
    money_num_old->text = texts->ToStringInteger(money);
    money_num_will->text = texts->ToStringInteger(left);
    money_num_will->color = left < 0 ? too_dear : affordable;
    purchase_button->interactable = left >= 0 && !item->is_sold_out;
}

void FieldShopMenu::UpdateActiveEffect(const std::vector<int>& effect_buff_num) {
    static constexpr Color at_work = {1, 1, 1, 1}, missing = {200 / 255.0f, 200 / 255.0f, 200 / 255.0f, 0.5f};
    for (const auto& icon : active_effect_icon_list) {
        const auto buff = std::ranges::find(Buffs(), icon->effect_type, &FieldBuffItem::effect_type);
        const bool works = buff != Buffs().end() && buff->effect_limit > GameNowMilliseconds();
        icon->effect_icon->color = works ? at_work : missing;
        icon->time_limit->object().SetActive(works);
        if (works) icon->time_limit->SetupTimer(buff->effect_limit, GameNowMilliseconds());
        // Only the types that were just bought play the animation; the other icons are merely
        // refreshed.
        if (std::ranges::count(effect_buff_num, icon->effect_type) > 0) icon->effect_object->Play("In");
    }
}

void FieldShopMenu::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, "fieldShop");
    _controllerData->SetUICommonButton(Type::Cancel, back_button, &back_button->object());
    _controllerData->SetUICommonButton(Type::Decide, purchase_button, &purchase_button->object());
    cursor = std::make_shared<ScrollControllerSetting>(field_shop_scroll_view, _controllerData.get());
    // Brings the new cursor to the item already in focus, since earlier focus changes couldn't
    // reach it.
    cursor->SetIndex(field_shop_scroll_view->GetFocusIndex());
    cursor->ClickEachCell();
    _controllerData->SetScrollController(cursor);
    _controllerData->SetFinished();
}

// The purchase

Task<> FieldShopMenu::Purchase() {
    const auto item = ChosenItem();
    const auto popup = field_shop_purchase_check_popup;
    // The coroutine waits for the popup and the server, so another click can arrive meanwhile. The
    // check for an active popup keeps a second purchase from starting beside the first.
    if (!item || IsOpening() || IsClosing() || popup->IsActive()) co_return;
    popup->Initialize({.item_data = item});
    // When the server refuses, the player may try again.
    while (co_await popup->Ask() == Choice::Ok && !co_await PurchaseConnectStart(item->shop_item_id)) {
    }
    popup->Close();
    UpdateFieldShopList();
}

Task<bool> FieldShopMenu::PurchaseConnectStart(int shop_item_id) {
    SoundManager::instance()->PlayCRI("se_sys_shop_buy", SOUND_SHEET, false);
    // The local variable keeps the lock until this coroutine ends, so it covers the wait for the
    // reply and is released on failure too, before the popup asks again.
    auto lock = field_shop_purchase_check_popup->LockWindow();
    auto api = std::make_shared<ClientAPI::ShopPurchaseDataAPI>();
    api->SetRequestParam(shop_item_id, 1);
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return false;
    ApiResult(shop_item_id, *api->response());
    co_return true;
}

void FieldShopMenu::ApiResult(int shop_item_id, const ClientAPI::ResponsePurchaseData& reply) {
    std::vector<int> bought;
    // Items in the reply that have no food data are skipped, as they have no effect type to
    // animate.
    for (const auto& item : reply.purchasedItemList.addItemList)
        if (const auto food = MasterDataAccessor::instance()->GetFieldBuffItemMasterData(item.itemId))
            bought.push_back(food->effectType1);
    // Only the stored count changes here; the visible list follows when `Purchase` rebuilds it.
    for (Shop::ShopData& data : shop_list)
        if (data.shopItemId == shop_item_id) data.remainCount = reply.remainCount;
    if (auto save = SaveDataManager::instance()) save->Save();
    has_bought = true;
    UpdateActiveEffect(bought);
}

void FieldShopMenu::FinishClose() {
    // The exchange clears the flag, so closing the menu again later without a purchase doesn't add
    // the effects a second time. The whole list of buffs is passed, not just the new ones.
    if (std::exchange(has_bought, false) && MainUtility::DoesFoodWork())
        skill::SkillUtility::AddFieldBuffStatusEffect(Buffs());
    PopupTransition::FinishClose();
    end_event();
}

}
