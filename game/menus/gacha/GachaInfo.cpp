/*
 * Turns the server's list of gachas and the rows of the master data into what the menu needs: the
 * open gachas in order, the price of a draw, and whether a draw is offered and still allowed.
 * OpenGachas joins each entry with its row and drops entries without one, so the methods of
 * GachaInfo use `gacha_master_data` without a check. Prices aren't stored: GetGachaPurchaseData
 * looks at the player's tickets on each call, so its result is out of date once the tickets
 * change.
 */
#include "game/menus/gacha/GachaInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"

namespace solvane {

using Master = GachaMasterData;

std::string GachaText(const std::string& key, TextArguments arguments) {
    return LocalizeManager::instance()->GetLocalizedString("GachaMenu", key, std::move(arguments));
}

int GachaInfo::Id() const { return gacha_master_data->gacha_id; }

bool GachaInfo::IsTutorial() const {
    return gacha_master_data->gacha_type == int(Master::GachaType::Tutorial);
}

// The end itself no longer belongs to the period: at exactly `end_date` the gacha is over.
bool GachaInfo::IsOver() const { return end_date != 0 && end_date <= GameNowMilliseconds(); }

std::string GachaInfo::Period() const {
    if (end_date == 0 || gacha_master_data->IsDisplayHideFullMat(Master::PeriodHide)) return "";
    const auto text = [](int64_t time) {
        return SystemUtility::ConvertUnixTimeToLocalTime(time).Format("yyyy/MM/dd HH:mm");
    };
    return text(start_date) + " ～ " + text(end_date);
}

GachaPurchaseData GachaInfo::GetGachaPurchaseData(GachaPurchaseType type) const {
    const Master& gacha = *gacha_master_data;
    GachaPurchaseData purchase = {.gacha_purchase_type = type,
                                  .gacha_id = gacha.gacha_id,
                                  .gacha_count = type == GachaPurchaseType::Ten ? 10 : 1,
                                  .ticket_item_id = gacha.need_item_id};
    // The daily draw is a single draw at a reduced price, takes only paid gems and ignores
    // tickets. For example, a price of 300 with a discount of 200 gives a cost of 100.
    if (type == GachaPurchaseType::OnceADay) {
        purchase.cost = gacha.needStoneNum - gacha.discountStoneNum;
        purchase.is_use_paid_stone = true;
        return purchase;
    }
    const int tickets = gacha.need_item_num * purchase.gacha_count;
    // A gacha without a gem price uses tickets even if the player has too few, so callers must
    // still compare the cost with the tickets held. With one ticket per draw, a gem price of 300
    // and 9 tickets, ten draws cost 3000 gems; with 10 tickets they cost 10 tickets.
    purchase.is_use_ticket =
        tickets > 0 && (gacha.needStoneNum == 0 || SystemUtility::GetItemNum(gacha.need_item_id) >= tickets);
    purchase.cost = purchase.is_use_ticket ? tickets : gacha.needStoneNum * purchase.gacha_count;
    const auto paid =
        type == GachaPurchaseType::Ten ? Master::StoneType::TenPaid : Master::StoneType::OnePaid;
    // This depends only on the gacha and the kind of draw, so it can be set together with
    // `is_use_ticket`. Look at `is_use_ticket` first to learn what `cost` counts.
    purchase.is_use_paid_stone =
        gacha.stoneType == int(paid) || gacha.stoneType == int(Master::StoneType::PaidOnly);
    return purchase;
}

bool GachaInfo::Offers(GachaPurchaseType type) const {
    if (type == GachaPurchaseType::OnceADay)
        return gacha_master_data->gacha_type == int(Master::GachaType::Pickup);
    // The values of `LotteryType` are bits: `Both` is `One` and `Ten` together.
    const auto way = type == GachaPurchaseType::Ten ? Master::LotteryType::Ten : Master::LotteryType::One;
    return (gacha_master_data->lottery_num_type & int(way)) != 0;
}

bool GachaInfo::Allows(GachaPurchaseType type) const {
    if (type == GachaPurchaseType::OnceADay && is_use_once_a_day) return false;
    const int count = type == GachaPurchaseType::Ten ? 10 : 1;
    // Without a limit the count is negative, so anything but 0 will do. With a limit the whole
    // purchase must fit: 7 draws left allow a single draw, but not ten.
    return gacha_master_data->limit_num < 1 ? remain_count != 0 : remain_count >= count;
}

std::vector<GachaInfo> OpenGachas(const std::vector<GachaData>& gachas, bool is_tutorial) {
    const auto master = MasterDataAccessor::instance();
    std::vector<GachaInfo> open;
    for (const GachaData& gacha : gachas) {
        if (gacha.remainCount == 0) continue;
        GachaInfo info = {.gacha_master_data = master->GetGachaMaster(gacha.gachaId),
                          .remain_count = gacha.remainCount,
                          .trade_point = gacha.tradePoint,
                          .change_lineup_list = gacha.changeLineupList,
                          .is_use_once_a_day = gacha.discounted,
                          .start_date = gacha.startDate,
                          .end_date = gacha.endDate};
        if (!info.gacha_master_data) {
            log::Warning("「GachaMaster」に存在しないIDです。ID:[{0}]はスキップします。", gacha.gachaId);
            continue;
        }
        const Master& row = *info.gacha_master_data;
        const bool needs_ticket = row.gacha_type == int(Master::GachaType::Ticket);
        // The tutorial's gacha and the others exclude each other here. A ticket gacha stays hidden
        // while the player has none of its tickets.
        if (info.IsTutorial() == is_tutorial &&
            (!needs_ticket || SystemUtility::GetItemNum(row.need_item_id) != 0))
            open.push_back(std::move(info));
    }
    // Gachas with an equal `display_order` keep the server's order.
    std::ranges::stable_sort(open, {},
                             [](const GachaInfo& gacha) { return gacha.gacha_master_data->display_order; });
    return open;
}

}
