/*
 * Answers three questions for badges in the menus, each from a different source. Missions are
 * judged from the game data in memory, which GetBadgeInfo reads without a request. The exchange
 * shops are judged from a fresh list by the server, matched with master rows and the player's
 * items. News comes from a website, and `news` keeps its last answer so that repeated calls don't
 * each send a request.
 */
#include "game/data/ServerBadges.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/http/Http.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/MissionAPI.h"
#include "game/net/api/ShopAPI.h"
#include "game/platform/ItemHoldings.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/Badge.h"
#include "game/ui/InfoCheckWindow.h"

namespace solvane {
namespace {

constexpr int couponExchange = 4, eventExchange = 5;

// Only a remainCount of exactly 0 rules goods out here. Goods without a master row count as not
// affordable, so one bad entry doesn't stop the search in CanExchange.
bool IsAffordable(const ShopData& goods, int clearedQuestId) {
    if (goods.remainCount == 0) return false;
    auto master = MasterDataAccessor::instance();
    auto row = master->GetShopItemMaster(goods.shopItemId);
    if (!row) {
        log::Warning("shop_item_id:{0}のShopItemMasterDataが見つかりませんでした。", goods.shopItemId);
        return false;
    }
    // The required quest itself is enough: with condition 120, a cleared id of 120 passes and 119
    // doesn't.
    if (row->openConditionID > clearedQuestId) return false;
    if (!master->GetShopTypeMaster(row->shopTypeID)) {
        log::Warning("shop_type_id:{0}のShopTypeMasterDataが見つかりませんでした。", row->shopTypeID);
        return false;
    }
    return SystemUtility::GetItemNumSceneShop(row->needItemID, row->needItemType) >= row->needItemNum;
}

// `checked` is the time of the last request, and is empty until the first one. `badgeActive` is
// the answer that HasNews repeats in between.
struct News {
    std::optional<double> checked;
    bool badgeActive = false;
    bool isCompulsion = false;
};
RunLocal<News> news;

// The value of "new_flg" in the news website's reply: "1" if there is something new.
std::string NewsFlag(std::string_view page) {
    // Searches the text without parsing the JSON, so the value must be a bare number: "new_flg": 1
    // gives "1".
    constexpr std::string_view name = "\"new_flg\"";
    size_t at = page.find(name);
    if (at == std::string_view::npos) return "";
    page.remove_prefix(at + name.size());
    // If nothing but spaces and colons follows, the search returns npos. The minimum limits this
    // to the length, as remove_prefix must not remove more than there is.
    page.remove_prefix(std::min(page.find_first_not_of(" :"), page.size()));
    return std::string(page.substr(0, page.find_first_not_of("0123456789")));
}

}

std::pair<bool, bool> MissionBadgeInfo::GetBadgeInfo() {
    const ChallengeParameter& missions = GameDataAccessor::instance()->system->challenge_parameter;
    bool open = std::ranges::any_of(missions.eventChallengeList, [](auto& group) {
        return std::ranges::any_of(group.second, [](auto& mission) { return !mission.second.clearStatus; });
    });
    return {missions.IsReceive(), open};
}

Task<> MissionBadgeInfo::ConnectMissionListAPI(int challengeType) {
    auto api = std::make_shared<ClientAPI::MissionListAPI>();
    api->SetRequestParam(challengeType);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true);
}

Task<bool> ShopBadgeInfo::CanExchange() {
    auto api = std::make_shared<ClientAPI::ShopListDataAPI>();
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return false;
    const auto& shops = api->response()->shopInfoList;
    const int cleared = QuestUtility::GetLatestClearedMainQuest();
    // Looks at the first shop of each type, and stops at the first goods that the player can
    // afford.
    for (const int type : {couponExchange, eventExchange})
        if (auto shop = std::ranges::find(shops, type, &ShopInfo::type); shop != shops.end())
            for (const ShopData& goods : shop->shopList)
                if (IsAffordable(goods, cleared)) co_return true;
    co_return false;
}

Task<bool> InfoBadgeInfo::HasNews() {
    double now = Time::UnscaledNow();
    if (news->checked)
        log::Info("経過時間:{0}秒 :強制実行:{1}", int(now - *news->checked), news->isCompulsion);
    // At exactly 600 seconds the old answer still holds. Otherwise the record is reset before the
    // request, which also clears isCompulsion. Calls during the wait therefore return false at
    // once and send no second request.
    if (news->checked && now - *news->checked <= UPDATE_TIME && !news->isCompulsion)
        co_return news->badgeActive;
    *news = {.checked = now};
    HttpReply reply = co_await HttpGet(fmt::format("{}?rest_route=/wp/v2/custom/home-new&id={}",
                                                   InfoCheckWindow::GetInfoUrl(),
                                                   GameDataAccessor::instance()->system->user.player_id));
    // After a failed request the badge stays off, and the next request waits for UPDATE_TIME or
    // SetCompulsion.
    if (reply.result == HttpResult::Success) news->badgeActive = NewsFlag(reply.body) == "1";
    co_return news->badgeActive;
}

// Takes the button by value, so that the coroutine holds its own reference during the wait. The
// button is tested only afterwards, as it may be gone by then.
static Task<> ShowNews(Ref<BadgeButton> button) {
    BadgeData badge{._active = co_await InfoBadgeInfo::HasNews()};
    if (button) button->SetBadge(badge, 0);
}

void InfoBadgeInfo::SetBadge(Ref<BadgeButton> badgeButton) { ShowNews(std::move(badgeButton)).Forget(); }
void InfoBadgeInfo::SetCompulsion() { news->isCompulsion = true; }

}
