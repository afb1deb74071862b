/*
 * Applies gacha replies to the player's items, styles and characters. Draws and trades pass
 * through TakeStyles, while the list and expiry replies pass through TakeMedals, which books the
 * converted points and records them in temp. Gems and tickets are set to the remaining numbers in
 * the reply, whereas medals and bonuses are added.
 */
#include "game/net/api/GachaAPI.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {
namespace {

constexpr StatusCode refused[] = {StatusCode::InjusticeRequestParam};
// Used for the three requests that name one gacha, so that this error is left to their callers.
constexpr EndpointTraits ofOneGacha = {.callersErrors = refused};

void TakeMedals(std::vector<GachaMedalData> converted) {
    std::ranges::stable_sort(converted, {}, [](const GachaMedalData& gacha) {
        // A gacha without a master row is sorted as if its display order were 0.
        const auto row = MasterDataAccessor::instance()->GetGachaMaster(gacha.gachaId);
        return row ? row->display_order : 0;
    });
    for (const GachaMedalData& gacha : converted) {
        if (gacha.convertedMedal < 1) continue;
        const int count = SaturatingCast<int>(gacha.convertedMedal);
        const ItemData medals = {int(ItemType::Medal), GameDefine::ITEM_MEDAL, count};
        const int space = SystemUtility::GetItemSpace(medals.itemType, medals.itemId);
        // Recorded before the medals are added, because the held number and the free space must be
        // those from before. With space for 5, a count of 8 gives an excess of 3.
        GameDataAccessor::instance()->temp->conversion_medal_info_list.push_back(
            {gacha.gachaId, count, SystemUtility::GetItemNum(medals.itemId), std::max(count - space, 0)});
        SystemUtility::AddReward(std::vector{medals});
    }
}

// Adds the items in `bonus`, and the character styles in `styles` that the player doesn't own yet. `now` is
// the acquisition date of the new styles.
void TakeStyles(const std::vector<int>& styles, const IoItemResult& bonus, int64_t now) {
    SystemUtility::AddReward(bonus);
    // Ownership is checked for each id in turn, so a style drawn twice is added on its first
    // occurrence and skipped on the next.
    for (int id : styles)
        if (!SystemUtility::HasStyle(id)) SystemUtility::AddStyle(id, now);
}

}

GachaDrawAPI::GachaDrawAPI(RequestGachaDrawData in_request_data) : ClientAPIBase("/gacha/draw", ofOneGacha) {
    // This overwrites the common part too, so FillCommonParam has to come afterwards.
    _requestParam = in_request_data;
    FillCommonParam(_requestParam);
}

GachaDetailAPI::GachaDetailAPI(int in_gachat_id) : ClientAPIBase("/gacha/detail", ofOneGacha) {
    SetRequestParamData(in_gachat_id);
}

GachaTradeAPI::GachaTradeAPI(RequestGachaTradeData in_request_data)
    : ClientAPIBase("/gacha/trade", ofOneGacha) {
    _requestParam = in_request_data;
    FillCommonParam(_requestParam);
}

void GachaListAPI::Success(const ResponseGachaListData& reply) {
    GameDataAccessor::instance()->system->SetResLoginUtcTime(reply.timestamp);
    TakeMedals(reply.convertedMedalList);
}

void GachaDrawAPI::Success(const ResponseGachaDrawData& reply) {
    // Only the members for the chosen payment are used; the others may hold their default 0, which
    // would wipe the player's count.
    if (requestParam().useGachaTicket) {
        SystemUtility::SetItem(reply.remainGachaTicket);
    } else {
        SystemUtility::SetItem(GameDefine::ITEM_FREE_GEM, reply.remainFreeStone);
        SystemUtility::SetItem(GameDefine::ITEM_PAID_GEM, reply.remainPaidStone);
    }
    TakeStyles(reply.gachaStyleList, reply.gachaBonusList, reply.timestamp);
}

void GachaTradeAPI::Success(const ResponseGachaTradeData& reply) {
    const auto master = MasterDataAccessor::instance();
    // Together with a new style, the player also gets its character, even if the reply doesn't list the
    // character.
    const auto character = master->GetCharacterMaster(master->GetStyleMaster(requestParam().styleId));
    if (character && !SystemUtility::HasCharacter(character->character_id))
        SystemUtility::AddCharacter(character->character_id);
    // The reply doesn't name the style, so it comes from the request.
    TakeStyles({requestParam().styleId}, reply.tradeItemList, reply.timestamp);
}

void GachaExpiredAPI::Success(const ResponseGachaExpiredData& reply) { TakeMedals(reply.convertedMedalList); }

}
