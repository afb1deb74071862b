/*
 * Lists the styles that a gacha offers for points and carries out the exchange. Show stores a copy
 * of the gacha, and ShowStyles builds the list from master data and that copy. Exchange asks for
 * confirmation, sends the request, writes the reply into the copy, and calls ShowStyles again
 * before it reports the result. So gacha_ must be up to date before each call of ShowStyles.
 */
#include "game/menus/gacha/GachaExchangePage.h"

#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaExchangePopups.h"
#include "game/menus/gacha/GachaRequest.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void GachaExchangeScrollViewCell::OnCreate() {
    // The cell finds its page through its parents, so it works only below a GachaExchangePage.
    _style_icon->AddClickEvent(
        {this, [this](int style_id) { object().GetInParents<GachaExchangePage>()->ShowStyle(style_id); }});
}

void GachaExchangeScrollViewCell::Show(const GachaExchangeScrollItemData& item) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(item.style_id);
    _style_icon->SetData(nullptr, style);
    _style_text->text = SystemUtility::GetStyleCharacterName(style);
    _exchange_text->text = LocalizeManager::instance()->ToStringInteger(item.need_exchange_point);
    _exchange_limit_text->text = item.exchange_limit < 0
                                     ? GachaText("UNLIMITED")
                                     : GachaText("EXCHANGES_LEFT", {std::max(item.exchange_limit, 0)});
    // The number of days until the offer ends, counted from the beginning of today.
    const auto local = SystemUtility::ConvertUnixTimeToLocalTime;
    const DateTime today = local(GameNowMilliseconds()).Date();
    // Counting from midnight makes the result independent of the current time of day. At 15:00 on
    // the 10th, an offer that ends at 11:00 on the 12th is 59 hours from midnight, which gives 2
    // days.
    const int64_t days =
        (local(item.end_date).UnixMilliseconds() - today.UnixMilliseconds()) / (24 * 60 * 60 * 1000);
    // An end date of 0 means no date to show. An offer that has already ended shows 0 days, not a
    // negative number.
    _remain_date_text->text = item.end_date == 0 ? "" : GachaText("DUE_DATE", {std::max<int64_t>(days, 0)});
    _button->interactable = item.is_trade_active;
}

Task<> GachaExchangePage::Setup() {
    return Prepare(KeyGuideType::GachaExchangeLineUp, {"GachaMenu"}, "EXCHANGE_LINEUP");
}

void GachaExchangePage::OnCreate() {
    _list->id = &GachaExchangeScrollItemData::style_id;
    _list->chosen = {this, [this](const GachaExchangeScrollItemData& item) {
                         // An offer that is used up or too expensive cannot be exchanged, but
                         // ShowStyle still opens its details.
                         if (item.is_trade_active) RunExclusive([&] { return Exchange(item); });
                     }};
}

void GachaExchangePage::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West, {this, [this] {
                                                                    // Does nothing while the list has no current item.
                                                                    if (const auto item = _list->Current())
                                                                        ShowStyle(item->style_id);
                                                                }});
}

void GachaExchangePage::ShowStyle(int style_id) {
    RunExclusive([&] { return VisitStyleDetail(style_id); });
}

void GachaExchangePage::Show(GachaInfo gacha) {
    gacha_ = std::move(gacha);
    _list->Set({});
    ShowStyles();
}

void GachaExchangePage::ShowStyles() {
    std::vector<GachaExchangeScrollItemData> items;
    for (const auto& row : MasterDataAccessor::instance()->GetPointChangeLineupMasters(gacha_.Id())) {
        const auto left =
            std::ranges::find(gacha_.change_lineup_list, row->style_id, &PointChangeLineupData::styleId);
        const bool is_listed = left != gacha_.change_lineup_list.end();
        // Below 0 means unlimited, so a remaining count is never allowed below 0. With
        // change_limit_num = 3 and remainCount = 2 the limit is 2. A limited style that is missing
        // from change_lineup_list gets 0, which also makes it inactive.
        const int limit = row->change_limit_num < 1 ? -1 : is_listed ? std::max(left->remainCount, 0) : 0;
        items.push_back({.style_id = row->style_id,
                         .need_exchange_point = row->need_point,
                         .exchange_limit = limit,
                         .end_date = gacha_.end_date,
                         .is_trade_active = limit != 0 && gacha_.trade_point >= row->need_point});
    }
    _list->Set(std::move(items));
    _exchange_point_num_label->text = LocalizeManager::instance()->ToStringInteger(gacha_.trade_point);
}

// Takes the item by value, because ShowStyles replaces the list's items while this task is still
// running.
Task<> GachaExchangePage::Exchange(GachaExchangeScrollItemData item) {
    using Popup = GachaExchangeCompletedPopup;
    // These are functions, not numbers, because the holdings are read again after the exchange.
    const auto pieces = [id = item.style_id] { return SystemUtility::GetItemNum(id); };
    const auto amulets = [] { return SystemUtility::GetItemNum(GameDefine::ITEM_AMULET); };
    // Must be read before the request, after which the player may own the style.
    const bool is_new = !SystemUtility::HasStyle(item.style_id);
    const auto gain = DrawnStyle(item.style_id, is_new);
    const int points = gacha_.trade_point, limit = item.exchange_limit;
    // The values after the exchange are a forecast here. An unlimited offer has limit -1 and so
    // passes -2, which the popup recognises as unlimited because it is below 0.
    Popup::InitData data = {.is_confirm = true,
                            .style_id = item.style_id,
                            .is_new = is_new,
                            .piece = {pieces(), pieces() + gain.piece.itemNum},
                            .amulet = {amulets(), amulets() + gain.amulet.itemNum},
                            .exchange_point = {points, points - item.need_exchange_point},
                            .exchange_count = {limit, limit - 1}};
    const auto question = co_await CreatePopup<Popup>(Popup::address, _popups, data);
    if (co_await question->Ask() != Choice::Ok) co_return;

    const auto api = std::make_shared<ClientAPI::GachaTradeAPI>(
        ClientAPI::RequestGachaTradeData{.gachaId = gacha_.Id(), .styleId = item.style_id});
    // If the request fails, the offer may have changed. Go back to the menu, which then loads the gachas
    // again.
    if (!co_await SendGachaRequest(gacha_, api)) co_return GoBack();
    const auto reply = api->response();
    // Items may have been sent to the present box. Count them too.
    const auto with_presents = [&](int held, ItemType type) {
        // If the player holds 5 pieces and 2 more went to the present box, the result is 7.
        for (const ItemData& present : reply->tradeItemList.presentList)
            if (present.itemType == int(type)) held += present.itemNum;
        return held;
    };
    // Reuses the data of the question: the counts from before the exchange stay, and only the
    // forecasts are replaced.
    data.is_confirm = false;
    data.piece.after = with_presents(pieces(), ItemType::Piece);
    data.amulet.after = with_presents(amulets(), ItemType::Amulet);
    data.exchange_point.after = gacha_.trade_point = reply->tradePoint;
    data.exchange_count.after = reply->remainCount;
    // Updates the page's copy, from which ShowStyles then takes the new limits and decides which
    // offers remain active.
    for (PointChangeLineupData& left : gacha_.change_lineup_list)
        if (left.styleId == item.style_id) left.remainCount = reply->remainCount;
    ShowStyles();
    const auto news = co_await CreatePopup<Popup>(Popup::address, _popups, data);
    co_await news->Ask();
}

}
