/*
 * Runs the exchange shop: it fetches the goods on sale, joins them with the master data and shows
 * them tab by tab. `Load` keeps the goods of all shops together in `goods_`, and `ShowTab` copies
 * those of the selected tab to the list, from which `ShowHoldings` derives the items to pay with.
 * Choosing goods opens a window that describes them or one that sells them. After a purchase,
 * `Load` and `ShowTab` run again, so that limits, badges and holdings are updated.
 */
#include "game/menus/shop/ShopMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/Receipt.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/menus/shop/ShopTexts.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

using ShopType = ShopMenuScene::ShopType;

// Compares with the price of a single purchase. The result affects the price's colour and the
// badges, but doesn't keep the player from opening the goods.
bool ShopGoods::IsAffordable() const {
    return SystemUtility::GetItemNumSceneShop(price.itemId, price.itemType) >= price.itemNum;
}

void ShopItemCell::Show(const ShopGoods& goods) {
    const auto type = ItemType(goods.item.itemType);
    _icon->SetData(goods.item.itemId, type, goods.item.itemNum, false);
    _name->text = SystemUtility::GetItemNameSceneShop(goods.item.itemId, type);
    _price_icon->SetData(goods.price.itemId, ItemType(goods.price.itemType), 0, false);
    _price->text = LocalizeManager::instance()->ToStringInteger(goods.price.itemNum);
    _price->color = goods.IsAffordable() ? _name->color : HoldingLabels::missing;
    std::vector<std::string> facts;
    if (type == ItemType::Style) facts.push_back(HeldText(goods.item.itemId, type));
    if (goods.discount > 0) facts.push_back(ShopText("DISCOUNT", {goods.discount}));
    const int left = goods.data.remainCount;
    // Locked goods tell neither how many are left nor when the limit is reset. For other goods, -1
    // adds no text and 0 reads as sold out.
    if (goods.isLocked)
        facts.push_back(ShopText("LOCKED"));
    else if (left >= 0)
        facts.push_back(left == 0 ? ShopText("SOLD_OUT") : ShopText("LEFT", {left}));
    if (goods.resetType > 0 && !goods.isLocked)
        facts.push_back(ShopText(fmt::format("RESET_LINE_UP_LIMIT_{}", goods.resetType)));
    if (const std::string period = PeriodText(goods.data.closeDate); !period.empty()) facts.push_back(period);
    if (facts.empty()) facts.push_back(ShopText("UNLIMITED"));
    _limit->text = fmt::format("{}", fmt::join(facts, "・"));
    _look->alpha = goods.CanBeBought() ? 1 : 0.45f;
}

Task<> ShopMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Shop,
                     {"ShopMenu", "ItemName", "ItemExplanation", "PieceName", "PieceText", "Equip_Name",
                      "EquipExplanation", "StyleName", "StyleExplanation", "CharacterName"});
    const auto wanted = MenuManager::instance()->GetSceneInitParameter<ShopMenuSceneInitParameter>();
    std::vector<std::string> names;
    for (const ShopType type : tabs)
        names.push_back(Text(fmt::format("TAB_{}", int(type))));
    _tab_bar->SetTextList(names);
    _list->id = [](const ShopGoods& goods) { return goods.data.shopItemId; };
    _list->chosen = {this, [this](const ShopGoods& goods) { RunExclusive([&] { return Choose(goods); }); }};
    _money_and_gem_info->Initialize({this, [this] { RunExclusive([this] { return VisitGemShop(); }); }});
    co_await Load();
    // Without a parameter, the daily shop is wanted. A type that has no tab, such as `Field`,
    // isn't found and falls back to the first tab.
    const auto tab = std::ranges::find(tabs, wanted ? wanted->shopType : ShopType::Daily);
    // Nothing else in this method calls `ShowTab`, so the callback has to be in place before
    // `Select`, and the goods have to be loaded before both.
    _tab_bar->SetCallback({this, [this](int) {
                               ShowTab();
                               _list->MoveCursor(0);
                           }});
    _tab_bar->Select(tab == std::end(tabs) ? 0 : int(tab - tabs));
    if (wanted && wanted->itemId != 0) {
        const auto& shown = _list->Items();
        const auto first =
            std::ranges::find(shown, wanted->itemId, [](auto& each) { return each.price.itemId; });
        if (first != shown.end()) _list->MoveCursor(int(first - shown.begin()));
    }
    Open();
}

void ShopMenuScene::SetupController(ControllerData& data) {
    data.SetTabs(_tab_bar);
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _money_and_gem_info->GetButton(),
                           &_money_and_gem_info->GetButton()->object());
}

Task<> ShopMenuScene::Load() {
    const auto reply = co_await Fetch<ClientAPI::ShopListDataAPI>();
    // If the request fails, the goods and periods of the previous load stay in place.
    if (!reply) co_return;
    const auto master = MasterDataAccessor::instance();
    const int cleared = QuestUtility::GetLatestClearedMainQuest();
    goods_.clear();
    // Joins an entry of the reply with its row of master data. An entry without a row is logged
    // and left out, since the item and its price come from the row. Goods are locked while their
    // condition is greater than the latest cleared main quest: condition 12 is locked after quest
    // 11 and open after quest 12.
    const auto add = [&](ShopType shop, const ShopData& data, const auto& row, int reset_type,
                         int discount = 0) {
        if (!row) return log::Warning("the shop item {} is not in the master data", data.shopItemId);
        goods_.push_back({.shop = shop,
                          .data = data,
                          .item = {row->itemType, row->itemID, row->itemNum},
                          .price = {row->needItemType, row->needItemID, row->needItemNum},
                          .resetType = reset_type,
                          .discount = discount,
                          .isLocked = row->openConditionID > cleared});
    };
    periods_.clear();
    for (const ShopInfo& shop : reply->shopInfoList) {
        if (const auto row = master->GetShopTypeMaster(shop.id))
            periods_[ShopType(shop.type)] = PeriodText(FromJapanTime(row->closeDate));
        for (const ShopData& data : shop.shopList) {
            const auto row = master->GetShopItemMaster(data.shopItemId);
            // `row` can be null here, because this argument is evaluated before `add` checks the
            // row.
            add(ShopType(shop.type), data, row, row ? row->resetType : 0);
        }
    }
    constexpr int each_day = 1;
    // Daily goods arrive in a different form. Converting them to `ShopData` lets the list, the
    // cells and the pop-ups treat all goods alike. Their id belongs to the daily table, though, so
    // `Choose` buys them through an API of their own.
    for (const DailyShopData& daily : reply->daillyShopList) {
        const ShopData data = {.shopItemId = daily.dailyItemSpecialId,
                               .itemId = daily.itemId,
                               .remainCount = daily.remainCount,
                               .openDate = daily.openDate,
                               .closeDate = daily.closeDate,
                               .displayOrder = daily.frameNum};
        const auto row = master->GetDailyShopItemMasterData(data.shopItemId);
        add(ShopType::Daily, data, row, each_day, row ? row->discountRate : 0);
    }
    // Goods with the same `displayOrder` stay in the order in which they were added, and `ShowTab`
    // keeps this order when it filters them.
    std::ranges::stable_sort(goods_, {}, [](const ShopGoods& goods) { return goods.data.displayOrder; });
}

void ShopMenuScene::ShowTab() {
    std::vector<ShopGoods> shown;
    // The index of a tab isn't the value of its `ShopType`: index 6 is `Dia`, whose value is 7,
    // because `Field` has no tab.
    const ShopType shop = tabs[_tab_bar->GetIndex()];
    std::ranges::copy_if(goods_, std::back_inserter(shown), [&](auto& goods) { return goods.shop == shop; });
    // Must come before `ShowHoldings`, which reads the prices from the list.
    _list->Set(std::move(shown));
    // For a shop without a period, this adds an empty text, and the hint is shown instead.
    const std::string& period = periods_[shop];
    // Items on the tab `Point` are paid for with so many kinds of points that there is no room for a hint.
    const std::string hint = shop == ShopType::Point ? "" : Text(fmt::format("HINT_{}", int(shop)));
    _period_label->text = period.empty() ? hint : ShopText("PERIOD", {period});
    ShowHoldings();
    ShowMarks();
}

void ShopMenuScene::ShowMarks() {
    for (const ShopType marked : {ShopType::Coupon, ShopType::Event}) {
        const BadgeData badge{._active = std::ranges::any_of(goods_, [marked](const ShopGoods& goods) {
                                  return goods.shop == marked && goods.CanBeBought() && goods.IsAffordable();
                              })};
        _tab_bar->SetBadge(int(std::ranges::find(tabs, marked) - tabs), &badge);
    }
}

// Shows the player's money and gems, and all other items that are used to pay on the current tab.
void ShopMenuScene::ShowHoldings() {
    _money_and_gem_info->SetMoneyCount(GameDataAccessor::instance()->system->currency);
    _money_and_gem_info->SetGemCount(SystemUtility::GetGemNumPaidAndFree());
    // Collects each item to pay with once: goods that cost items 5, 5 and 7 give two entries.
    // Money and gems are left out, because they have their own display.
    std::vector<ItemData> prices;
    for (const ShopGoods& goods : _list->Items())
        if (const auto type = ItemType(goods.price.itemType);
            type != ItemType::Currency && type != ItemType::Stone &&
            std::ranges::count(prices, goods.price.itemId, &ItemData::itemId) == 0)
            prices.push_back(goods.price);
    // Hides the slots that aren't needed. Items beyond the number of slots aren't shown.
    for (size_t i = 0; i < _holdings.size(); ++i) {
        const auto& [icon, name, count] = _holdings[i];
        icon->object().Parent()->SetActive(i < prices.size());
        if (i >= prices.size()) continue;
        const auto type = ItemType(prices[i].itemType);
        icon->SetData(prices[i].itemId, type, 0, false);
        name->text = SystemUtility::GetItemNameSceneShop(prices[i].itemId, type);
        count->text =
            LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(prices[i].itemId));
    }
}

// Takes a copy, because the reload at the end replaces the contents of `goods_` and the list while
// this task is still running.
Task<> ShopMenuScene::Choose(ShopGoods goods) {
    if (!goods.CanBeBought()) {
        const ShopItemDetailPopup::InitData data = {goods.data, goods.item.itemType};
        const auto popup =
            co_await CreatePopup<ShopItemDetailPopup>(ShopItemDetailPopup::address, _popups, data);
        co_await popup->Ask();
        co_return;
    }
    const auto popup = co_await CreatePopup<ShopExchangePopup>(ShopExchangePopup::address, _popups, goods);
    const int count = co_await popup->AskCount();
    if (count == 0) co_return;
    const int id = goods.data.shopItemId;
    if (goods.shop == ShopType::Daily)
        co_await Buy<ClientAPI::ShopDailyDataAPI>(id, count);
    else
        co_await Buy<ClientAPI::ShopPurchaseDataAPI>(id, count);
    QueueBackPresses();
    // Loads again even if the purchase failed, since `Buy` doesn't report its result.
    co_await Load();
    ShowTab();
}

// Serves both purchase APIs, whose replies share the fields used here. Without a reply, no receipt
// is shown.
template <class Api> Task<> ShopMenuScene::Buy(int id, int count) {
    if (const auto reply = co_await Change<Api>(id, count))
        co_await ShowReceipt(_popups, reply->purchasedItemList, reply->playerExp);
}

Task<> ShopMenuScene::VisitGemShop() {
    if (MenuManager::instance()->IsEnableMenuScene(MenuScene::GemShop)) co_return;
    co_await ShowMenuOver(this, MenuScene::GemShop, nullptr, {this, &ShopMenuScene::ShowHoldings}, false);
}

}
