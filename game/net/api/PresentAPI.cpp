/*
 * Carries the results of present and sale requests over into the player's local data. Collecting
 * presents writes the new totals, adds new characters and lowers the badge. If the reply to that
 * request is lost, the history shows which presents arrived and a substitute reply is built from
 * it; a pop-up appears only when the history was read and holds none of them.
 */
#include "game/net/api/PresentAPI.h"

#include "engine/core/Ranges.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/Fetch.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

void PresentListAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentListAPI::Success(const ResponsePresentListData& reply) {
    // The badge stands for the whole box, so it takes presentCount and not the size of items,
    // which is only the requested part.
    GameDataAccessor::instance()->badge->present = reply.presentCount;
}

void PresentLogAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentGetAPI::Success(const ResponsePresentGetData& reply) {
    // Experience goes to its own setter, and a style that the player already has is skipped.
    for (const InsItemData& item : reply.itemList)
        if (item.itemType == int(ItemType::PlayerExperience))
            SystemUtility::SetPlayerExp(item.itemNum);
        else if (item.itemType != int(ItemType::Style) || !SystemUtility::HasStyle(item.itemId))
            SystemUtility::SetItem(item);
    SystemUtility::AddItems(IoItemResult{.newCharacterIdList = reply.newCharacterIdList});
    int& waiting = GameDataAccessor::instance()->badge->present;
    // Presents in limitList aren't subtracted, as they are still in the box. With 10 waiting, 3
    // received and 1 expired, 6 remain. The result never drops below 0, even if the badge was out
    // of date.
    waiting = std::max(waiting - int(reply.presentList.size() + reply.expiredList.size()), 0);
}

Task<std::shared_ptr<const ApiResponseStructBase>> PresentGetAPI::Failure() {
    const std::vector<int64_t> ids = requestParam().presentIds;
    // The end index is included, so 5 ids ask for the entries 0 to 4.
    const auto history = co_await Fetch<PresentLogAPI>(0, int(ids.size()) - 1);
    // Without the history it is unknown whether presents have arrived, so don't tell the player of a failure.
    if (!history) co_return nullptr;
    const auto reply = std::make_shared<ResponsePresentGetData>();
    for (const Log::PresentData& present : history->items)
        if (Contains(ids, present.presentId)) reply->presentList.push_back(present.presentId);
    if (reply->presentList.empty()) {
        TellFailure();
        co_return nullptr;
    }
    // Has to be read before RefreshPlayer, because the same field supplies the value for `after`.
    reply->playerExp.before = GameDataAccessor::instance()->system->user.exp;
    co_await RefreshPlayer();
    reply->playerExp.after = GameDataAccessor::instance()->system->user.exp;
    co_return reply;
}

void PresentGetAPI::TellFailure() const {
    auto ui = UIManager::instance();
    if (!ui) return;
    CommonWindowInitData data("PresentMenu", "RESULT", "GET_FAILED");
    data._button1Parameter._enable = false;
    data._button2Parameter._cueName = "se_sys_menu_choose_02";
    data._selectButtonEvent = _failed_callback_action;
    ui->OpenPopup(std::move(data), CommonWindow::WindowType::Middle);
}

void ItemSaleAPI::Success(const ResponseItemSaleData& reply) {
    for (const InsItemData& left : reply.saleResultList)
        SystemUtility::SetItem(left.itemType, left.itemId, left.itemNum);
    // Without totals in the reply, the numbers in the request are subtracted instead: 3 sold items
    // are added as -3.
    if (reply.saleResultList.empty())
        for (const InsItemData& sold : requestParam().saleItemList)
            SystemUtility::AddItem(sold.itemType, sold.itemId, -sold.itemNum);
    SystemUtility::SetItem(reply.currencry);
}

}
