/*
 * Serves the requests for the present box and for the sale of items. Listing and logging return
 * pages of the two lists in `player.rewards`, while claiming moves presents from `presents` to
 * `received` and hands their contents to GiveGoods. Both claiming and selling change the player's
 * possessions first and read the totals for the reply afterwards, as the client is shown what the
 * player now holds.
 */
#include "engine/core/Ranges.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/PresentAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Goods.h"

namespace localserver {
namespace {

using namespace solvane;

// Both positions are counted from 0, and `last` is included. With 10 entries, 8 to 20 gives begin
// 8 and end 10, so the last two entries. A `first` beyond the end, a `last` before `first` or an
// empty list gives an empty page.
template <class T> std::vector<T> Page(const std::vector<T>& all, int first, int last) {
    int size = int(all.size()), begin = std::clamp(first, 0, size),
        end = std::clamp(last, begin - 1, size - 1) + 1;
    return {all.begin() + begin, all.begin() + end};
}

// Each id ends up in exactly one list of the reply, or the whole request is refused because the id
// is unknown.
void ReceivePresents(GameServer& server, PlayerAccount& player, const std::vector<int64_t>& ids,
                     ResponsePresentGetData& reply) {
    auto& box = player.rewards.presents;
    IoItemResult given;
    for (int64_t id : ids) {
        auto found = std::ranges::find(box, id, &List::PresentData::presentId);
        // A client that has missed the reply to its first request may claim a present again. It has fetched
        // the player's data since, so the reply needn't contain the item.
        if (found == box.end() &&
            engine::Contains(player.rewards.received, id, &Log::PresentData::presentId)) {
            // An id that is repeated within one request also ends here once its present was given,
            // so the item is given only once.
            reply.presentList.push_back(id);
            continue;
        }
        if (found == box.end()) throw Refusal{"1002", fmt::format("there is no present {}", id)};
        // A present expires at the very millisecond of `expiry`. It leaves the box without an
        // entry in `received`.
        if (found->expiry <= reply.timestamp) {
            box.erase(found);
            reply.expiredList.push_back(id);
            continue;
        }
        // A present is never split. With space for 3, a present of 5 stays in the box as it is.
        if (SpaceFor(server, player, found->item) < found->item.itemNum) {
            reply.limitList.push_back(id);
            continue;
        }
        // The copy is needed because erasing makes `found` invalid, while the item and titles are
        // still used below.
        List::PresentData present = *found;
        box.erase(found);
        reply.presentList.push_back(id);
        GiveGoods(server, player, present.item, given);
        // New entries go to the front, so the first page of the log shows the latest presents.
        player.rewards.received.insert(player.rewards.received.begin(),
                                       {reply.timestamp, id, present.presentTitleId,
                                        present.presentTitleParam1, present.presentTitleParam2,
                                        present.presentTitleParam3, reply.timestamp, present.item});
    }
    reply.newCharacterIdList = given.newCharacterIdList;
    reply.itemList = given.addItemList;
    // In `itemNum`, the client expects the player's new total of the item, not the number in the present.
    // Styles have no total: Count would return the number of the style's pieces, which have the same id.
    for (InsItemData& item : reply.itemList)
        if (int held = player.Count(item.itemId); held > 0 && item.itemType != int(ItemType::Style))
            item.itemNum = held;
}

// Returns 0 both for an unknown item and for one whose row has no price. SellItems refuses either.
int SalePrice(GameServer& server, const InsItemData& item) {
    if (item.itemType == int(ItemType::Piece)) {
        auto* piece = server.Find<&PieceMasterData::piece_id>("PieceMaster", item.itemId);
        return piece ? piece->sale_price : 0;
    }
    auto* row = server.Find<&ItemMasterData::item_id>("ItemMaster", item.itemId);
    return row ? row->sale_price : 0;
}

void SellItems(GameServer& server, PlayerAccount& player, const std::vector<InsItemData>& items,
               ResponseItemSaleData& reply) {
    IoItemResult earned;
    for (InsItemData item : items) {
        int price = SalePrice(server, item);
        // A negative number would turn the payment below into a deduction, so it must not get past
        // this check.
        if (price <= 0 || item.itemNum <= 0) throw Refusal{"1002", "the item can't be sold"};
        // Take throws Refusal if the player has too few, so it has to come before the payment.
        player.Take(item.itemType, item.itemId, item.itemNum);
        GiveGoods(server, player, {int(ItemType::Currency), GameDefine::ITEM_MONEY, price * item.itemNum},
                  earned);
        // The reply reuses the request's entry, but with the number that is left. Selling 3 of 10
        // at a price of 20 pays 60 and returns 7.
        item.itemNum = player.Count(item.itemId);
        reply.saleResultList.push_back(item);
    }
    // This is the player's whole money after all sales, not the amount earned.
    reply.currencry = {int(ItemType::Currency), GameDefine::ITEM_MONEY, player.info.currency};
}

const RequestHandlers presentHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestPresentListData, ResponsePresentListData>(
        "/present/list", [](PlayerAccount& player, auto& request, auto& reply) {
            // Expired presents must go first, or they would be counted and would shift the pages.
            player.rewards.DropExpired(reply.timestamp);
            reply.items = Page(player.rewards.presents, request.startIndex, request.endIndex);
            reply.presentCount = int(player.rewards.presents.size());
        });
    server.AddPlayerHandler<RequestPresentLogData, ResponsePresentLogData>(
        "/present/log", [](PlayerAccount& player, auto& request, auto& reply) {
            reply.items = Page(player.rewards.received, request.startIndex, request.endIndex);
            // The count covers the whole log, not just the page, so that it doesn't depend on the
            // requested range.
            reply.presentCount = int(player.rewards.received.size());
        });
    server.AddPlayerHandler<RequestPresentGetData, ResponsePresentGetData>(
        "/present/get", [&server](PlayerAccount& player, auto& request, auto& reply) {
            ReceivePresents(server, player, request.presentIds, reply);
        });
    server.AddPlayerHandler<RequestItemSaleData, ResponseItemSaleData>(
        "/item/sale", [&server](PlayerAccount& player, auto& request, auto& reply) {
            SellItems(server, player, request.saleItemList, reply);
        });
});

}
}
