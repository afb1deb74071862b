/*
 * Lists the gachas, draws styles for gems or tickets and exchanges the points that draws earn. A
 * draw runs in a fixed order: OpenGacha and CheckDraw refuse what isn't possible, Pay charges,
 * DrawStyles picks by weight, and then the styles, the number of draws and the points are booked.
 * What a player has used is kept per gacha in player.purchases.gachas, from which limits, turns
 * and discounts are worked out. When a gacha is over, its points turn into medals at the next
 * request for the list or for expired gachas.
 */
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/GameDefine.h"
#include "localserver/GachaDraws.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"

namespace localserver {

using namespace solvane;

// Both the real draws and the rates shown to players come from this function, so the two can't
// drift apart. Rows with a weight of 0 are left out and don't appear in either.
std::vector<std::pair<int, int>> Chances(GameServer& server, int gachaId, bool sure) {
    std::vector<std::pair<int, int>> chances;
    for (auto& row : server.Rows<GachaLineupMasterData>("GachaLineupMaster"))
        if (int rate = sure ? row.special_lottery_rate : row.lottery_rate;
            row.gacha_id == gachaId && rate > 0)
            chances.emplace_back(row.style_id, rate);
    return chances;
}

std::vector<int> DrawStyles(GameServer& server, const GachaMasterData& gacha, int count) {
    std::vector<int> styles;
    // Counts from 1 so that `i == 10` is the tenth draw; a single draw never gets the guarantee.
    // The value of fix_rarity isn't compared with the styles, so the special weights in the table
    // have to bring about the promised rarity. Each draw is independent, and a style can come up
    // more than once.
    for (int i = 1; i <= count; ++i)
        styles.push_back(PickWeighted(Chances(server, gacha.gacha_id, gacha.fix_rarity != 0 && i == 10)));
    return styles;
}

namespace {

// Stands for "no limit" in the results of DrawsLeft and ExchangesLeft. Callers have to test for it
// before they compare with a number, while `!= 0` works for both cases.
constexpr int unlimited = -1;

bool IsOpen(const GachaMasterData& gacha, int64_t now) {
    // A default close date marks a gacha that is always open; its open date is then ignored.
    return gacha.close_date == DateTime() || IsWithin(gacha.open_date, gacha.close_date, JapanTime(now));
}

const GachaMasterData& OpenGacha(GameServer& server, int gachaId, int64_t now) {
    auto* gacha = server.Find<&GachaMasterData::gacha_id>("GachaMaster", gachaId);
    if (!gacha || !IsOpen(*gacha, now))
        throw Refusal{"1002", fmt::format("the gacha {} isn't open", gachaId)};
    return *gacha;
}

int DrawsLeft(const GachaMasterData& gacha, const GachaUse& use) {
    // The lower bound of 0 matters: with a limit of 10 and 11 draws made, the difference of -1
    // would read as unlimited.
    return gacha.limit_num > 0 ? std::max(0, gacha.limit_num - use.draws) : unlimited;
}

// Whether the gacha can be drawn already. The gachas of a group open one after the other: each opens when no
// draws are left in the earlier ones.
bool IsItsTurn(GameServer& server, PlayerAccount& player, const GachaMasterData& gacha) {
    if (gacha.gacha_group_id == 0) return true;
    return std::ranges::none_of(
        server.Rows<GachaMasterData>("GachaMaster"), [&](const GachaMasterData& other) {
            // An earlier step without a limit never reaches 0 and so blocks the later steps for
            // good. The lookup with [] can add an empty entry, which is why `player` isn't const
            // here or in the callers.
            return other.gacha_group_id == gacha.gacha_group_id && other.step_number < gacha.step_number &&
                   DrawsLeft(other, player.purchases.gachas[other.gacha_id]) != 0;
        });
}

void CheckDraw(GameServer& server, PlayerAccount& player, const GachaMasterData& gacha,
               const RequestGachaDrawData& request) {
    using Way = GachaMasterData::LotteryType;
    using Gems = GachaMasterData::StoneType;
    // Draws come one or ten at a time, and lottery_num_type is a bit mask of the ways that the
    // gacha allows. Ten draws with 5 left are refused as a whole, not cut down to 5.
    const bool is_ten = request.count == 10;
    const int left = DrawsLeft(gacha, player.purchases.gachas[gacha.gacha_id]);
    if ((request.count != 1 && !is_ten) ||
        (gacha.lottery_num_type & int(is_ten ? Way::Ten : Way::One)) == 0 ||
        (left != unlimited && left < request.count) || !IsItsTurn(server, player, gacha))
        throw Refusal{"1002", fmt::format("{} draws aren't possible", request.count)};
    // The rules below concern gems. Pay checks whether the gacha takes tickets.
    if (request.useGachaTicket) return;
    // The gem price of such a gacha is 0, so without this refusal a request without a ticket would
    // draw for free.
    if (gacha.need_item_num > 0 && gacha.needStoneNum == 0)
        throw Refusal{"1002", "the gacha takes only tickets"};
    // A gacha can demand paid gems for every draw, or just for single or for ten draws.
    const bool only_paid = gacha.stoneType == int(Gems::PaidOnly) ||
                           gacha.stoneType == int(is_ten ? Gems::TenPaid : Gems::OnePaid);
    if (only_paid && !request.usePaidStone) throw Refusal{"1002", "the gacha takes only paid gems"};
}

int ExchangesLeft(const PointChangeLineupMasterData& offer, GachaUse& use) {
    // Callers compare the result with 0, so an offer without a limit must not yield 0 here.
    if (offer.change_limit_num <= 0) return unlimited;
    return std::max(0, offer.change_limit_num - use.exchanges[offer.style_id]);
}

// The date (Japanese time) on which the game's day with this time began.
DateTime DateOfDay(int64_t time) { return JapanTime(BeginOfDay(DayOf(time))).Date(); }

void Pay(PlayerAccount& player, const GachaMasterData& gacha, const RequestGachaDrawData& request,
         DateTime day, GachaHistoryData& history) {
    if (request.useGachaTicket) {
        if (gacha.need_item_num <= 0) throw Refusal{"1002", "the gacha takes no tickets"};
        // Set before the early return, so the history shows the tickets: 1 per draw makes 10 for
        // ten draws.
        history.ticketNum = gacha.need_item_num * request.count;
        return player.Take(int(ItemType::GachaTicket), gacha.need_item_id, history.ticketNum);
    }
    int price = gacha.needStoneNum * request.count;
    DateTime& discountDay = player.purchases.gachas[gacha.gacha_id].discountDay;
    // The discount is for single draws with paid gems: a price of 300 with a discount of 200
    // leaves 100.
    if (request.usePaidStone && request.count == 1 && gacha.discountStoneNum > 0) {
        // The client has shown the discounted price, so refuse the draw instead of charging the full price.
        if (discountDay == day) throw Refusal{"1002", "today's discounted draw was already used"};
        price -= gacha.discountStoneNum;
        discountDay = day;
    }
    // The history takes its amounts from the two balances before and after the payment, not from
    // `price`. So it shows what was really taken from each.
    UserInfo::StoneData before = player.info.stone;
    player.Take(int(ItemType::Stone),
                request.usePaidStone ? GameDefine::ITEM_PAID_GEM : GameDefine::ITEM_FREE_GEM, price);
    history.paidStone = before.paidStone - player.info.stone.paidStone;
    history.freeStone = before.freeStone - player.info.stone.freeStone;
}

// Converts the player's points from ended gachas into medals. Returns these medals, so that the client can
// tell the player.
std::vector<GachaMedalData> ConvertPoints(GameServer& server, PlayerAccount& player, int64_t now) {
    std::vector<GachaMedalData> converted;
    for (auto& [id, use] : player.purchases.gachas) {
        auto* gacha = server.Find<&GachaMasterData::gacha_id>("GachaMaster", id);
        bool over = gacha && gacha->close_date != DateTime() && gacha->close_date <= JapanTime(now);
        // Each point becomes one medal. The exchange with 0 makes sure that no point is converted
        // twice. endedPoint is always converted, tradePoint only once the gacha is over: 5 and 12
        // give 17 medals after the end, but 5 before it.
        const int medals = std::exchange(use.endedPoint, 0) + (over ? std::exchange(use.tradePoint, 0) : 0);
        if (medals == 0) continue;
        GiveRewards(server, player, {{int(ItemType::Medal), GameDefine::ITEM_MEDAL, medals}});
        converted.push_back({id, medals});
    }
    return converted;
}

void RatesOf(GameServer& server, int gachaId, bool sure, std::vector<StyleRateData>& styles,
             std::vector<RarityRateData>& rarities) {
    // Adds up the weights per rarity; the map also puts the rarities in ascending order. The
    // weights are passed on as they are, not converted to percentages.
    std::map<int, float> sums;
    for (auto& [id, rate] : Chances(server, gachaId, sure)) {
        auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", id);
        // A style that is missing from the table is listed under rarity 0 instead of being left
        // out, so the sums stay complete.
        int rarity = style ? style->rarity : 0;
        styles.push_back({id, float(rate), rarity});
        sums[rarity] += float(rate);
    }
    for (auto& [rarity, rate] : sums)
        rarities.push_back({rarity, rate});
}

void ListGachas(GameServer& server, PlayerAccount& player, const RequestGachaListData&,
                ResponseGachaListData& reply) {
    for (auto& gacha : server.Rows<GachaMasterData>("GachaMaster")) {
        if (!IsOpen(gacha, reply.timestamp) || !IsItsTurn(server, player, gacha)) continue;
        bool always = gacha.close_date == DateTime();
        GachaUse& use = player.purchases.gachas[gacha.gacha_id];
        GachaData& data = reply.gachaList.emplace_back();
        data.gachaId = gacha.gacha_id;
        data.remainCount = DrawsLeft(gacha, use);
        data.tradePoint = use.tradePoint;
        for (auto& offer : server.Rows<PointChangeLineupMasterData>("PointChangeLineupMaster"))
            if (offer.gacha_id == gacha.gacha_id)
                data.changeLineupList.push_back({offer.style_id, ExchangesLeft(offer, use)});
        // True once the player has used today's discount, not while it is still available.
        data.discounted = use.discountDay == DateOfDay(reply.timestamp);
        // Dates of 0 tell the client that the gacha has no period.
        data.startDate = always ? 0 : FromJapanTime(gacha.open_date);
        data.endDate = always ? 0 : FromJapanTime(gacha.close_date);
    }
    // Asking for the list thus changes the account. The open gachas listed above keep their trade
    // points.
    reply.convertedMedalList = ConvertPoints(server, player, reply.timestamp);
}

void DrawGacha(GameServer& server, PlayerAccount& player, const RequestGachaDrawData& request,
               ResponseGachaDrawData& reply) {
    const GachaMasterData& gacha = OpenGacha(server, request.gachaId, reply.timestamp);
    // This reference is used until the end, although CheckDraw may add entries to the same
    // container through IsItsTurn. The container must keep references valid on insertion, as
    // std::map does.
    GachaUse& use = player.purchases.gachas[gacha.gacha_id];
    reply.remainCount = DrawsLeft(gacha, use);
    CheckDraw(server, player, gacha, request);
    GachaHistoryData history{.gachaId = gacha.gacha_id, .drawDate = reply.timestamp};
    std::map<int, int> pieces;
    for (auto& row : server.Rows<GachaLineupMasterData>("GachaLineupMaster"))
        if (row.gacha_id == gacha.gacha_id) pieces[row.style_id] = row.bonus_item_id;
    // Has to come before the draw, so that a refused payment leaves the player without any style.
    Pay(player, gacha, request, DateOfDay(reply.timestamp), history);
    for (int style : DrawStyles(server, gacha, request.count)) {
        size_t owned = player.info.styleList.size();
        GiveStyle(server, player, style, reply.gachaBonusList, pieces[style]);
        reply.gachaStyleList.push_back(style);
        // A style is new if the list has grown. The size is taken anew for each draw, so if ten
        // draws bring the same new style twice, the first is marked as new and the second isn't.
        history.gachaStyleList.push_back({style, player.info.styleList.size() > owned});
    }
    use.draws += request.count;
    // Draws earn points only in pickup gachas, as only these gachas exchange points for styles.
    if (gacha.gacha_type == int(GachaMasterData::GachaType::Pickup)) use.tradePoint += request.count;
    // Inserted at the front, so the history lists the newest draw first.
    player.purchases.draws.insert(player.purchases.draws.begin(), history);
    reply.tradePoint = use.tradePoint;
    reply.remainFreeStone = player.info.stone.freeStone;
    reply.remainPaidStone = player.info.stone.paidStone;
    reply.remainGachaTicket = {int(ItemType::GachaTicket), gacha.need_item_id,
                               player.Count(gacha.need_item_id)};
    // Counts styles, not requests: ten draws advance the mission by 10.
    Achieve(server, player, reply, MissionCondition::GachaDraws, request.count);
}

void TradeStyle(GameServer& server, PlayerAccount& player, const RequestGachaTradeData& request,
                ResponseGachaTradeData& reply) {
    // OpenGacha also stops exchanges after the end, when the points are due to become medals.
    GachaUse& use = player.purchases.gachas[OpenGacha(server, request.gachaId, reply.timestamp).gacha_id];
    for (auto& offer : server.Rows<PointChangeLineupMasterData>("PointChangeLineupMaster")) {
        if (offer.gacha_id != request.gachaId || offer.style_id != request.styleId) continue;
        // Leaves the loop for the refusal below, before anything has been changed. An unlimited
        // offer yields -1 and passes.
        if (use.tradePoint < offer.need_point || ExchangesLeft(offer, use) == 0) break;
        use.tradePoint -= offer.need_point;
        ++use.exchanges[offer.style_id];
        GiveStyle(server, player, offer.style_id, reply.tradeItemList);
        reply.tradePoint = use.tradePoint;
        reply.remainCount = ExchangesLeft(offer, use);
        return;
    }
    throw Refusal{"1002", fmt::format("the style {} can't be exchanged", request.styleId)};
}

}

bool CanDraw(GameServer& server, PlayerAccount& player, DrawCost cost, int64_t now) {
    const auto is_payable = [&](const GachaMasterData& gacha) {
        // Free means that the gacha asks for neither gems nor tickets. For tickets, having enough
        // for one draw suffices.
        if (cost == DrawCost::Nothing) return gacha.needStoneNum == 0 && gacha.need_item_num == 0;
        return gacha.need_item_num > 0 && player.Count(gacha.need_item_id) >= gacha.need_item_num;
    };
    return std::ranges::any_of(
        server.Rows<GachaMasterData>("GachaMaster"), [&](const GachaMasterData& gacha) {
            // Ignore the tutorial's gacha: it needs no badge on the home screen, because the tutorial leads
            // the player there.
            return gacha.gacha_type != int(GachaMasterData::GachaType::Tutorial) && is_payable(gacha) &&
                   IsOpen(gacha, now) && IsItsTurn(server, player, gacha) &&
                   DrawsLeft(gacha, player.purchases.gachas[gacha.gacha_id]) != 0;
        });
}

namespace {

const RequestHandlers gachaHandlers([](GameServer& server) {
    server.AddPlayerHandler("/gacha/list", &ListGachas);
    server.AddPlayerHandler("/gacha/draw", &DrawGacha);
    server.AddPlayerHandler<RequestGachaDetailData, ResponseGachaDetailData>(
        "/gacha/detail", [&server](PlayerAccount&, auto& request, auto& reply) {
            const GachaMasterData& gacha = OpenGacha(server, request.gachaId, reply.timestamp);
            RatesOf(server, gacha.gacha_id, false, reply.normalStyleRateList, reply.normalRarityRateList);
            // Without a guaranteed rarity the special weights are never drawn from, so these lists
            // stay empty.
            if (gacha.fix_rarity != 0)
                RatesOf(server, gacha.gacha_id, true, reply.fixStyleRateList, reply.fixRarityRateList);
        });
    server.AddPlayerHandler<RequestGachaHistoryData, ResponseGachaHistoryData>(
        "/gacha/history",
        [](PlayerAccount& player, auto&, auto& reply) { reply.gachaHistory = player.purchases.draws; });
    server.AddPlayerHandler("/gacha/trade", &TradeStyle);
    server.AddPlayerHandler<RequestGachaExpiredData, ResponseGachaExpiredData>(
        "/gacha/expired", [&server](PlayerAccount& player, auto&, auto& reply) {
            // Shares ConvertPoints with the list of gachas. Whichever request comes first reports
            // the medals, and the other finds nothing left to convert.
            reply.convertedMedalList = ConvertPoints(server, player, reply.timestamp);
        });
});

}
}
