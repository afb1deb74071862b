/*
 * Lists the products sold for real money and the player's past purchases, and takes a purchase
 * from the first question to delivery. Begin reports new time sales to the server, loads the goods
 * and shows a tab; OnOpened then delivers purchases left over from earlier. Load sorts the
 * server's reply into goods_, one list per tab, and ShowTab passes one of these lists to the
 * screen. Buy asks the player, the store and the server in turn before Pay charges anything, then
 * loads everything again. Delivery always works from the store's list of pending purchases, so an
 * interrupted payment is picked up on a later visit.
 */
#include "game/menus/shop/GemShopMenuScene.h"

#include "engine/core/Ranges.h"
#include "engine/device/PlatformServices.h"
#include "engine/ui/TextInput.h"
#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/shop/Purchases.h"
#include "game/net/api/BillingAPI.h"
#include "game/net/api/StatusCode.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/GameServiceManager.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {
namespace {

// These numbers are compared with billing_shop_type in the master data, so they have to stay in
// step with it.
enum GoodsKind { GemPack = 1, DailyPack, TimeSale, Passport };
// In yen. A player who spends this much in a month is warned once in that month.
constexpr int much_in_a_month = 10000;

std::string GemShopText(const std::string& key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("GemShopMenuText", key, std::move(arguments));
}

// Returns 0 for products without a price.
int PriceOf(const BillingShopItemMasterData& goods) {
    const auto price = MasterDataAccessor::instance()->GetPriceMasterData(goods.price_tier);
    return price ? price->display_price : 0;
}

std::string PriceText(const BillingShopItemMasterData& goods) {
    const int price = PriceOf(goods);
    return price > 0 ? "￥" + LocalizeManager::instance()->ToStringInteger(price) : "-";
}

// Lists what the buyer gets at once, joined by "、", and below it what a pass gives each day. A
// product with 300 paid gems, 50 free gems and no daily items gives one line with two entries.
// With `with_bonus` false, the bonus items are left out.
std::string Contents(const BillingShopItemMasterData& goods, bool with_bonus = true) {
    const auto master = MasterDataAccessor::instance();
    std::vector<std::string> now, each_day;
    const auto add = [](std::vector<std::string>& list, int type, int id, int count) {
        // Entries with a count of 0 are dropped, so a pack without free gems doesn't show "×0".
        if (count > 0)
            list.push_back(SystemUtility::GetItemName(id, ItemType(type)) + "×" +
                           LocalizeManager::instance()->ToStringInteger(count));
    };
    const int id = goods.billing_shop_item_id, gems = int(ItemType::Stone);
    add(now, gems, GameDefine::ITEM_PAID_GEM, goods.paid_stone_num);
    add(now, gems, GameDefine::ITEM_FREE_GEM, goods.free_stone_num);
    for (const auto& bonus : master->GetBillingShopBonusItemMasterData(id))
        if (with_bonus) add(now, bonus->bonus_item_type, bonus->bonus_item_id, bonus->bonus_item_num);
    int days = 0;
    for (const auto& item : master->GetDailyPackItemMasterData(id)) {
        add(each_day, int(ItemType::Stone), item->item_id, item->item_num);
        // The text has room for only one number of days, so the last item's effect_day stands for
        // the whole pack.
        days = item->effect_day;
    }
    if (const auto passport = master->GetPassportItemMasterData(id)) {
        days = passport->effect_days;
        // The three parameters are read here as the type, id and count of the item that the pass
        // gives each day.
        if (const auto effect = master->GetPassportEffectMasterData(passport->passport_item_id))
            add(each_day, effect->effect_param1, effect->effect_param2, effect->effect_param3);
    }
    std::string text = fmt::format("{}", fmt::join(now, "、"));
    if (each_day.empty()) return text;
    // A pass that gives nothing at once starts directly with the daily line, not with an empty
    // one.
    if (!text.empty()) text += "\n";
    return text + GemShopText("EACH_DAY", {days, fmt::format("{}", fmt::join(each_day, "、"))});
}

// Returns the time at which the player's pass ends, or 0 if the player has none.
int64_t EndOfPass(int goods) {
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    const auto passport = MasterDataAccessor::instance()->GetPassportItemMasterData(goods);
    int64_t end = 0;
    // Passes of the Passport kind are stored under their passport item id, daily packs under the
    // id of the shop product. If the player holds several of the same pass, the latest expiry
    // counts.
    for (const auto& pass : passport ? user.passport_ : user.daily_)
        if (pass.itemId == (passport ? passport->passport_item_id : goods)) end = std::max(end, pass.expiry);
    // An expired pass counts as no pass, so its cell shows no time limit.
    return end > GameNowMilliseconds() ? end : 0;
}

// Reduces a time to the first day of its month in Japan, so that two times compare equal exactly
// when they are in the same Japanese month. March 3 and March 31 both become March 1. A stored
// time of 0 falls in January 1970 and so matches no current month.
DateTime MonthOf(int64_t time) {
    const DateTime day = JapanTime(time);
    return {day.Year(), day.Month(), 1};
}

}

// Failed calls to the store are added here in FindInStore and Pay, and each delivery attempt in
// Purchases.cpp.
RunLocal<std::vector<std::string>> GemShopMenuScene::_iap_log_list;

void GemShopCell::Show(const GemShopGoods& goods) {
    _name->text = GemShopText(goods.row->name_id);
    _price->text = goods.isSoldOut ? GemShopText("SOLD_OUT") : PriceText(*goods.row);
    // The bonus items are left out of the text because the icons below show them.
    _contents->text = Contents(*goods.row, false);
    if (goods.purchasedDate > 0)
        _contents->text =
            SystemUtility::ConvertUnixTimeToLocalTime(goods.purchasedDate).Format("yyyy/MM/dd HH:mm") + "\n" +
            _contents->text;
    _look->alpha = goods.isSoldOut ? 0.45f : 1;
    const auto bonus =
        MasterDataAccessor::instance()->GetBillingShopBonusItemMasterData(goods.row->billing_shop_item_id);
    // Icons beyond the number of bonus items are hidden, and bonus items beyond the number of
    // icons aren't shown in the cell. The question in Buy lists them all.
    for (size_t i = 0; i < _bonus_icons.size(); ++i) {
        _bonus_icons[i]->object().SetActive(i < bonus.size());
        if (i < bonus.size())
            _bonus_icons[i]->SetData(bonus[i]->bonus_item_id, ItemType(bonus[i]->bonus_item_type),
                                     bonus[i]->bonus_item_num, false);
    }
    _time_limit->object().SetActive(goods.closeDate > 0);
    if (goods.closeDate > 0 && !_time_limit->SetupTimer(goods.closeDate, GameNowMilliseconds()))
        _time_limit->object().SetActive(false);
    ShowPicture(pictureRequest_, goods.row->banner_id, _banner).Forget();
}

// Opening the shop

Task<> GemShopMenuScene::Begin() {
    co_await Prepare(KeyGuideType::GemShopPopup, {"GemShopMenuText", "ItemName"});
    // The order has to match the Tab enum, because ShowTab converts the selected index directly to
    // a Tab.
    _tab_bar->SetTextList({Text("GEMS"), Text("PASSES"), Text("TIME_SALES"), Text("HISTORY")});
    _list->id = [](const GemShopGoods& goods) { return goods.row->billing_shop_item_id; };
    // Entries of the history and sold-out products stay in the list, but choosing them does
    // nothing.
    _list->chosen = {this, [this](const GemShopGoods& goods) {
                         if (goods.purchasedDate == 0 && !goods.isSoldOut)
                             RunExclusive([&] { return Buy(goods); });
                     }};
    for (const auto& [button, page] :
         {std::pair(_funds_settlement_button, WebViewPopup::WebID::FundsSettlement),
          {_specified_commercial_transactions_button, WebViewPopup::WebID::SpecifiedCommercialTransactions}})
        button->AddClickEvent(
            {this, [this, page] { RunExclusive([&] { return WebViewPopup::Show(page, _popups); }); }});
    // Limited sales that the player hasn't seen yet start with this visit to the shop. Tell the server.
    const auto sales = GameDataAccessor::instance()->system->user.time_sale_list_;
    // `sales` is a copy of the list. Looping over the list itself would break as soon as a reply
    // replaced it.
    for (const int sale : sales)
        co_await Fetch<ClientAPI::BillingStartTimeSaleAPI>(sale);
    // Remove all these sales from the list, even if the server has refused to start one of them. Otherwise
    // the game would ask the server to start that sale again each time the player opens the shop. Do this
    // after the requests, because each reply replaces the list.
    std::erase_if(GameDataAccessor::instance()->system->user.time_sale_list_,
                  [&](int sale) { return Contains(sales, sale); });
    // Load only after the sales have been started, so that the server's list can include them.
    co_await Load();
    _tab_bar->Select(int(sales.empty() ? Tab::Gems : Tab::TimeSales));
    co_await ShowTab();
    // Set the callback only now, so that the Select above can't start ChangeTab while ShowTab is
    // already being run here.
    _tab_bar->SetCallback({this, [this](int) { RunExclusive([this] { return ChangeTab(); }); }});
    Open();
}

void GemShopMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    RunExclusive([this] {
        return GameServiceManager::instance()->CheckWarningPopup() ? ShowServiceEnd() : DeliverAndShow();
    });
}

// Tells the player that the game's service is about to end, and that nothing is sold any more for this
// reason.
Task<> GemShopMenuScene::ShowServiceEnd() {
    co_await Ask(GemShopText("SERVICE_ENDS", {GameServiceManager::instance()->GetEndTime()}), nullptr);
    GoBack();
}

Task<> GemShopMenuScene::DeliverAndShow() {
    // Using a delivered item opens the inventory. Don't offer that if the inventory is already open below
    // this menu.
    const bool may_use = !MenuManager::instance()->IsEnableMenuScene(MenuScene::Inventory);
    // Purchases that were paid for but not delivered on an earlier visit arrive here, before the
    // player can buy anything else.
    const auto item = co_await DeliverPurchases(_popups, may_use);
    ShowGems();
    if (item)
        co_await ShowMenuOver(this, MenuScene::Inventory,
                              std::make_shared<InventoryMenuSceneInitParameter>(*item),
                              {this, &GemShopMenuScene::ShowGems});
}

void GemShopMenuScene::SetupController(ControllerData& data) { data.SetTabs(_tab_bar); }

Task<> GemShopMenuScene::Load() {
    const auto reply = co_await Fetch<ClientAPI::BillingListAPI>(0);
    // goods_ is cleared only once a reply is there, so a failed request leaves the previous lists
    // in place.
    if (!reply) co_return;
    goods_.clear();
    const auto add = [this](int id, int64_t end, int count, bool is_for_sale = true) {
        const auto row = MasterDataAccessor::instance()->GetBillingShopItemMasterData(id);
        if (!row) return;
        // A limit_num of 0 means no limit. With a limit of 3, the product is sold out from the
        // third purchase on.
        const bool is_sold_out = !is_for_sale || (row->limit_num > 0 && count >= row->limit_num);
        const int kind = row->billing_shop_type;
        // Sold-out gem packs disappear from the shop, while sold-out passes and time sales stay
        // visible but faded.
        if (kind == GemPack && is_sold_out) return;
        const Tab tab = kind == GemPack ? Tab::Gems : kind == TimeSale ? Tab::TimeSales : Tab::Passes;
        goods_[tab].push_back({.row = row, .closeDate = end, .isSoldOut = is_sold_out});
    };
    for (const auto* list : {&reply->billingShopList, &reply->timeSaleList})
        for (const ClientAPI::BillingShopData& data : *list)
            add(data.billingShopItemId, data.closeDate, data.count);
    // Passports come without a closing date or a count. With a count of 0 no limit is ever
    // reached, so `enabled` alone decides whether one is for sale.
    for (const ClientAPI::PassportShopData& passport : reply->passportShopList)
        add(passport.billingShopItemId, 0, 0, passport.enabled);
    // For a pass that can't be bought now, the time limit in the cell shows how long the player's
    // own pass still runs. The value 0 hides the time limit.
    for (GemShopGoods& pass : goods_[Tab::Passes])
        if (pass.isSoldOut) pass.closeDate = EndOfPass(pass.row->billing_shop_item_id);
    // The sort is stable, so products with the same display_order keep the order in which the
    // server sent them.
    for (auto& [tab, list] : goods_)
        std::ranges::stable_sort(list, {}, [](auto& goods) { return goods.row->display_order; });
}

// The new tab has other products, so the cursor returns to the top. Buy calls ShowTab directly
// instead, because it wants to keep the cursor on the product.
Task<> GemShopMenuScene::ChangeTab() {
    co_await ShowTab();
    _list->MoveCursor(0);
}

Task<> GemShopMenuScene::ShowTab() {
    const auto tab = Tab(_tab_bar->GetIndex());
    // The key contains the number of the tab, for example "EMPTY_3" for the history. Reordering
    // the Tab enum would therefore mix up these texts.
    _list->_empty->GetRequired<Label>().text = Text(fmt::format("EMPTY_{}", int(tab)));
    // The history isn't part of the reply that Load handles, so it is fetched each time its tab is
    // shown, which also brings in purchases made since.
    if (tab == Tab::History) {
        QueueBackPresses();
        const auto reply = co_await Fetch<ClientAPI::BillingHistoryAPI>();
        if (!reply) co_return;
        goods_[tab].clear();
        for (const ClientAPI::BillingHistoryData& purchase : reply->billingHistoryList)
            if (const auto row =
                    MasterDataAccessor::instance()->GetBillingShopItemMasterData(purchase.billingShopItemId))
                goods_[tab].push_back({.row = row, .purchasedDate = purchase.purchasedDate});
    }
    _list->Set(goods_[tab]);
    ShowGems();
}

void GemShopMenuScene::ShowGems() {
    for (const auto& [label, gems] : {std::pair(_paid_gem_count, GameDefine::ITEM_PAID_GEM),
                                      {_free_gem_count, GameDefine::ITEM_FREE_GEM}})
        label->text = LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(gems));
}

// Buying a product

Task<bool> GemShopMenuScene::Ask(std::string text, const char* yes) const {
    CommonWindowInitData question;
    question._titleText = Text("TITLE");
    question._bodyText = std::move(text);
    question._key_guide_type = KeyGuideType::GemShopMenuCheckPurchaseWindow;
    // Only questions ignore hasty presses, because there a stray press could agree to a payment. A
    // notice can be closed at once.
    question._ignoresHastyPresses = yes != nullptr;
    if (yes)
        question._button2Parameter = {._text = Text(yes)};
    else
        question._button2Parameter._enable = false;
    if (!yes) question._button1Parameter._key = "CLOSE";
    co_return co_await UIManager::instance()->Ask(std::move(question)) == Choice::Ok;
}

// Takes its own copy of the product, because the coroutine goes on long after the caller's
// reference may have become invalid. Each step can end the purchase, and no money is involved
// until Pay.
Task<> GemShopMenuScene::Buy(GemShopGoods goods) {
    const int id = goods.row->billing_shop_item_id;
    const auto product = MasterDataAccessor::instance()->GetPlatformBillingMasterData(id, PLATFORM_TYPE);
    if (!product) co_return co_await ShowMessage("NOT_SOLD_HERE");
    const std::string question =
        GemShopText("BUY", {GemShopText(goods.row->name_id), PriceText(*goods.row), Contents(*goods.row)});
    if (!co_await Ask(question, "DO_BUY")) co_return;
    const int kind = goods.row->billing_shop_type;
    // The store has to be asked before the server, because the server's check needs the currency
    // from the store's offer.
    const auto offer = co_await FindInStore(product->product_id, kind);
    if (offer && co_await MayBuy(id, PriceOf(*goods.row), offer->currency)) {
        co_await Pay(product->product_id);
        // This has to happen before Load, which takes the end of each sold-out pass from the
        // player's data.
        if (kind == DailyPack || kind == Passport) co_await RefreshPasses();
    }
    // Load again even if nothing was bought, since a refusal or failure can mean that the list on
    // screen is out of date.
    co_await Load();
    co_await ShowTab();
    // If the item is gone, move the cursor to the top of the list. It would otherwise be on the next item,
    // which may be dearer, and an accidental second press could buy that item.
    if (!_list->MoveTo(id)) _list->MoveCursor(0);
}

Task<std::optional<StoreProduct>> GemShopMenuScene::FindInStore(std::string product, int kind) {
    std::vector<StoreProduct> offers;
    try {
        std::vector<std::string> once, monthly;
        (kind == Passport ? monthly : once).push_back(product);
        offers = co_await Store::Start(std::move(once), std::move(monthly));
    } catch (const Cancelled&) {
        // Let a cancellation pass through. The handler below would otherwise report it to the
        // player as a failed payment.
        throw;
    } catch (const std::exception& error) {
        _iap_log_list->push_back(fmt::format("{}: {}", product, error.what()));
    }
    // Only one product was requested, so the first offer is the right one. An empty list covers
    // both an error and a store that doesn't know the product.
    if (!offers.empty()) co_return offers.front();
    co_await ShowMessage("PAYMENT_FAILED");
    co_return std::nullopt;
}

Task<bool> GemShopMenuScene::MayBuy(int goods, int price, std::string currency) {
    using ClientAPI::StatusCode;
    auto api = std::make_shared<ClientAPI::BillingCheckAPI>();
    api->SetRequestParamData(currency, PLATFORM_TYPE, goods, SystemUtility::GetUnixTime());
    const auto answer = co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api);
    // The server's sum doesn't include this purchase yet, so add its price. With 9,000 yen spent
    // and a price of 1,200, ConfirmSum gets 10,200 and may warn the player.
    if (answer) co_return co_await ConfirmSum(api->response()->monthBilling + price);
    // The player has already been told about this error, so don't show a second message.
    if (answer.playerInformed) co_return false;
    const auto is = [&](StatusCode code) { return answer.error->code == std::to_string(int(code)); };
    // Once the month of birth is registered, ask the server the same question again, because its
    // answer can now depend on the age. If the player cancels, the purchase ends here.
    if (is(StatusCode::BirthMonthNotRegistered))
        co_return co_await RegisterAge() && co_await MayBuy(goods, price, currency);
    co_await ShowMessage(is(StatusCode::ExceededMonthlyBillingLimit) ? "MINORS_LIMIT"
                         : is(StatusCode::StoneOver)                 ? "TOO_MANY_GEMS"
                                                                     : "HAS_PASSPORT");
    co_return false;
}

Task<bool> GemShopMenuScene::ConfirmSum(int sum) {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    // This is a reference into the saved data, so the assignment below changes what Save writes.
    int64_t& warned = system.purchase_alart_date.last_update_timestamp;
    const int64_t now = GameNowMilliseconds();
    // A sum of 9,999 passes without a question, while 10,000 leads to one unless the player has
    // already agreed this month.
    if (!system.notice_data.is_alert_active || sum < much_in_a_month || MonthOf(warned) == MonthOf(now))
        co_return true;
    const std::string text =
        GemShopText("MUCH_THIS_MONTH", {LocalizeManager::instance()->ToStringInteger(sum)});
    if (!co_await Ask(text, "DO_BUY")) co_return false;
    // The month is marked only after the player agrees. Someone who declines is asked again at the
    // next attempt.
    warned = now;
    SaveDataManager::instance()->Save();
    co_return true;
}

Task<bool> GemShopMenuScene::RegisterAge() {
    const auto popup =
        co_await CreatePopup<GemShopAgePopup>(GemShopAgePopup::address, _popups, WindowInitDataBase());
    const std::string month = co_await popup->AskMonth();
    // An empty string means that the player cancelled, and then no request is sent.
    co_return !month.empty() && co_await Fetch<ClientAPI::BillingAgeAPI>(month);
}

Task<> GemShopMenuScene::Pay(std::string product) {
    // Deliver earlier purchases first, so that the player doesn't pay twice for a product.
    co_await DeliverPurchases(_popups);
    // Tells whether the store lists a purchase of this product that hasn't been delivered. It is
    // evaluated anew at each call: once before paying, and once after the delivery.
    const auto is_waiting = [&] {
        // Leave out delivered purchases, which stay in the store's list until they can be confirmed.
        const auto& received = GameDataAccessor::instance()->system->_verified_product_transaction_id_list;
        return std::ranges::any_of(Store::Pending(), [&](const StorePurchase& purchase) {
            return purchase.productId == product && !received.contains(purchase.transactionId);
        });
    };
    if (is_waiting()) co_return co_await ShowMessage("ON_ITS_WAY");
    std::optional<StorePurchase> purchase;
    // The failure is only noted in the handler and reported afterwards, because C++ doesn't allow
    // co_await inside a catch block.
    bool has_failed = false;
    try {
        purchase = co_await Store::Purchase(product);
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        _iap_log_list->push_back(fmt::format("{}: {}", product, error.what()));
        has_failed = true;
    }
    if (has_failed) co_return co_await ShowMessage("PAYMENT_FAILED");
    if (!purchase) co_return;
    // A deferred payment isn't complete yet, so there is nothing to deliver now.
    if (purchase->deferred) co_return co_await ShowMessage("PAYMENT_DEFERRED");
    // The new purchase isn't passed on, because DeliverPurchases finds it in the store's pending
    // list, just like older ones.
    co_await DeliverAndShow();
    // If the purchase is still undelivered, the payment has gone through but the delivery hasn't.
    // Tell the player, and leave the purchase for the next delivery attempt.
    if (is_waiting()) co_await ShowMessage("ON_ITS_WAY");
}

Task<> GemShopMenuScene::RefreshPasses() {
    using ClientAPI::GetUserInfoAPI;
    const auto news = std::make_shared<GetUserInfoAPI>();
    news->SetRequestUserData(GetUserInfoAPI::Passport | GetUserInfoAPI::DailyPack);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(news);
}

// Asking for the player's age

void GemShopAgePopup::Initialize(const WindowInitDataBase&) {
    CommonWindowInitData data;
    data._titleText = GemShopText("AGE");
    data._bodyText = GemShopText("AGE_BODY");
    data._key_guide_type = KeyGuideType::PopupInputField;
    Initialize(data);
    _field->SetText("");
    // The field starts empty, so confirming stays impossible until the text is a valid month.
    _button2->interactable = false;
    _field->changed.Add({this, [this](const std::string& typed) {
                             // Splits six digits into year and month: "199804" gives 1998 and 4.
                             // Any other length gives month 0, which the check below rejects, so a
                             // half-typed "1998" can't be confirmed.
                             const int year = std::atoi(typed.substr(0, 4).c_str()),
                                       month = typed.size() == 6 ? std::atoi(typed.c_str() + 4) : 0;
                             // The first day of the month is compared with the present in Japan,
                             // so the current month is accepted and later ones aren't.
                             _button2->interactable = month >= 1 && month <= 12 && year >= 1900 &&
                                                      DateTime(year, month, 1) <= JapanNow();
                         }});
}

Task<std::string> GemShopAgePopup::AskMonth() {
    co_return co_await Ask() == Choice::Ok ? _field->Text() : "";
}

void GemShopAgePopup::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West, {_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(_field);
}

}
