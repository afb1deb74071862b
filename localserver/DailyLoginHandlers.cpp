/*
 * Handles what a player gets for coming back each day, along with gift codes, birthday stories,
 * advertisement rewards and the badges of the menu. A login compares its time with the last one
 * stored in `player.rewards`, and the first login of a day pays the login bonuses and the goods of
 * packs and passports and resets the daily limits. Login bonuses and gift codes send their items
 * as presents, while advertisements and birthday stories give them directly. All periods and
 * pauses are measured against the timestamp of the reply.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/master/StoryRows.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Friends.h"
#include "localserver/GachaDraws.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"

namespace localserver {
namespace {

using namespace solvane;

// LogIn sets `watchLimit` to this number at the first login of a day, and each advertisement
// reward takes one off. Unused views don't add up.
constexpr int advertisementsADay = 3;
constexpr solvane::ItemData advertisementReward = {int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, 10};

// These numbers go to the client as the reply's `statusCode`, so they must not be renumbered.
enum SerialCodeStatus {
    Accepted = 0,
    InCorrect = 12001,
    MultipleFailures = 12002,
    NoLongerUsed = 12003,
    OutsideTheValidPeriod = 12004,
    MultipleFailuresPenalty = 12005
};

// Gives today's reward of each open login bonus. Each bonus counts its own days, and starts again after the
// last day if it loops. Comeback bonuses begin when the player returns after `comeback_days`.
void GiveLoginBonuses(GameServer& server, PlayerAccount& player, int64_t daysAway,
                      ResponseLoginBonusData& reply) {
    DateTime now = JapanTime(reply.timestamp);
    for (const LoginBonusMasterData& bonus : server.Rows<LoginBonusMasterData>("LoginBonusMaster")) {
        if (!IsWithin(bonus.open_date, bonus.close_date, now)) continue;
        auto& counted = player.rewards.bonusDays;
        // A long enough absence sets the count back to 0, also for a comeback bonus that the
        // player has had before. With `comeback_days` of 7, a player last seen on day 100 starts
        // it on day 107 but not on day 106.
        const bool is_welcome = bonus.comeback_days > 0 && daysAway >= bonus.comeback_days;
        if (is_welcome) counted[bonus.login_bonus_id] = 0;
        // Without an entry, this comeback bonus has never begun for the player. The reset above
        // creates the entry, so it has to come first.
        if (bonus.comeback_days > 0 && !counted.contains(bonus.login_bonus_id)) continue;
        auto days = server.FindAll<&LoginBonusScheduleMasterData::login_bonus_schedule_id>(
            "LoginBonusScheduleMaster", bonus.login_bonus_schedule_id);
        int last = 0;
        for (auto day : days)
            last = std::max(last, day->login_days);
        // A bonus without an entry starts from 0, so its first login is day 1. The count goes up
        // even on a day without a reward.
        int reached = ++counted[bonus.login_bonus_id];
        // Wraps only the local number, while the stored count keeps growing. With a last day of 7,
        // count 7 stays day 7, count 8 becomes day 1 and count 14 becomes day 7.
        if (bonus.is_loop && last > 0) reached = (reached - 1) % last + 1;
        LoginBonusData paid{.loginBonusId = bonus.login_bonus_id, .loginDays = reached};
        for (auto day : days)
            if (day->login_days == reached)
                paid.rewardList.push_back({int(day->item_type), day->item_id, day->item_num});
        // Reached on days without a reward, for example after the last day of a bonus that doesn't
        // loop.
        if (paid.rewardList.empty()) continue;
        for (const solvane::ItemData& item : paid.rewardList)
            player.rewards.Send(item, PresentSource::LoginBonus, std::to_string(bonus.login_bonus_id),
                                std::to_string(reached), reply.timestamp + presentLifetime);
        reply.loginBonusRewardList.push_back(std::move(paid));
    }
}

// Runs at every login, but only the first one of a day gets past the check of `newDay`. The login
// mission and the time sales come before that check because they don't follow the same day.
void LogIn(GameServer& server, PlayerAccount& player, ResponseLoginBonusData& reply) {
    // For missions, a new day begins at another hour than for login bonuses.
    const auto mission_day = [](int64_t time) { return DayOf(time, GameDefine::DAILY_QUEST_RESET_TIME); };
    const int64_t last = std::exchange(player.rewards.lastLogin, reply.timestamp);
    if (mission_day(last) != mission_day(reply.timestamp))
        Achieve(server, player, reply, MissionCondition::Login);
    int64_t today = DayOf(reply.timestamp);
    reply.timeSaleIdList = NewTimeSales(server, player, reply.timestamp);
    // Must be worked out before `loginDay` is overwritten below. A first login ever counts as no
    // absence, so it doesn't start a comeback bonus.
    const int64_t days_away = last == 0 ? 0 : today - player.rewards.loginDay;
    reply.newDay = std::exchange(player.rewards.loginDay, today) != today;
    if (!reply.newDay) return;
    player.info.watchLimit = advertisementsADay;
    player.friends.greeted.clear();
    GiveLoginBonuses(server, player, days_away, reply);
    // A pack or passport that was bought today, before this login, has already delivered today's goods.
    const auto is_due = [&](const UserInfo::IoItemExpiry& pass, int days) {
        return pass.expiry > reply.timestamp && DayOf(pass.expiry) - days != today;
    };
    for (auto& pack : player.info.dailyPackList)
        if (auto* row = server.Find<&DailyPackItemMasterData::billing_shop_item_id>("DailyPackItemMaster",
                                                                                    pack.itemId);
            row && is_due(pack, row->effect_day))
            SendGoodsOfDay(server, player, pack.itemId);
    // A passport is stored under its own id, so the row has to supply the shop item id that
    // SendGoodsOfDay takes. A pack is already stored under its shop item id.
    for (auto& passport : player.info.passportList)
        if (auto* row =
                server.Find<&PassportItemMasterData::passport_item_id>("PassportItemMaster", passport.itemId);
            row && is_due(passport, row->effect_days))
            SendGoodsOfDay(server, player, row->billing_shop_item_id);
}

// Returns a campaign's gift code: GREATA, GREATB and so on, with only the letters that the client accepts.
std::string CodeOf(int campaign) { return fmt::format("GREAT{}", "ABCDEFGHKLMNRTWXY"[(campaign - 1) % 17]); }

// Changes the player's data only if the result is `Accepted`. A code outside its period or already
// used returns before anything is recorded or sent.
int UseSerialCode(GameServer& server, PlayerAccount& player, const std::string& code,
                  ResponseSerialCodeData& reply) {
    for (const SerialCodeMasterData& campaign : server.Rows<SerialCodeMasterData>("SerialCodeMaster")) {
        if (code != CodeOf(campaign.serial_code_id)) continue;
        // A campaign whose dates can't be read is treated as closed.
        auto open = ReadDate(campaign.open_date), close = ReadDate(campaign.close_date);
        if (!open || !close || !IsWithin(*open, *close, JapanTime(reply.timestamp)))
            return OutsideTheValidPeriod;
        auto& used = player.rewards.usedSerialCodes;
        if (std::ranges::find(used, campaign.serial_code_id) != used.end()) return NoLongerUsed;
        used.push_back(campaign.serial_code_id);
        // A campaign can have several reward sets, each with several items. The items go out as
        // presents, and the reply lists them set by set.
        for (auto set : server.FindAll<&SerialCodeCondRewardMasterData::serial_code_id>(
                 "SerialCodeCondRewardMaster", campaign.serial_code_id)) {
            SerialCodeReward reward{.serialCodeRewardId = set->serial_code_reward_id};
            for (auto row : server.FindAll<&SerialCodeRewardMasterData::serial_code_reward_id>(
                     "SerialCodeRewardMaster", set->serial_code_reward_id))
                reward.rewardList.push_back({row->item_type, row->item_id, row->item_num});
            for (const solvane::ItemData& item : reward.rewardList)
                player.rewards.Send(item, PresentSource::SerialCode);
            reply.allRewardList.push_back(std::move(reward));
        }
        return Accepted;
    }
    return InCorrect;
}

// After several wrong codes in a row, refuses all codes for a while, so that they can't be guessed.
int TrySerialCode(GameServer& server, PlayerAccount& player, const std::string& code,
                  ResponseSerialCodeData& reply) {
    constexpr int most = 5;
    constexpr int64_t pause = 10 * 60 * 1000;
    PlayerRewards& rewards = player.rewards;
    // During the pause the code isn't even looked up, so a correct one is refused too and stays
    // unused.
    if (reply.timestamp < rewards.serialCodePause) return MultipleFailuresPenalty;
    const int status = UseSerialCode(server, player, code, reply);
    // Only unknown codes count as wrong. An accepted, used or expired code sets the count back to
    // 0.
    rewards.wrongSerialCodes = status == InCorrect ? rewards.wrongSerialCodes + 1 : 0;
    if (rewards.wrongSerialCodes < most) return status;
    // The fifth wrong code in a row starts the pause of 600,000 milliseconds. With the count back
    // at 0, the player has five new tries afterwards.
    rewards.wrongSerialCodes = 0;
    rewards.serialCodePause = reply.timestamp + pause;
    return MultipleFailures;
}

void ViewBirthday(GameServer& server, PlayerAccount& player, const std::string& id,
                  ResponceBirthdayEventData& reply) {
    const int year = JapanTime(reply.timestamp).Year();
    for (const BirthdayAdvMasterData& story : server.Rows<BirthdayAdvMasterData>("BirthdayAdvMaster")) {
        // The order of the two conditions matters: the exchange records the year, so it may run
        // only for the requested story. If that year was already recorded, the story is skipped,
        // which limits its reward to once per calendar year in Japan.
        if (id != std::to_string(story.birthdayAdvId) ||
            std::exchange(player.rewards.birthdays[story.birthdayAdvId], year) == year)
            continue;
        for (auto row : server.FindAll<&BirthdayAdvRewardMasterData::birthdayAdvRewardId>(
                 "BirthdayAdvRewardMaster", story.birthdayAdvRewardId)) {
            GiveRewards(server, player, {{row->itemType, row->itemId, row->itemNum}});
            reply.rewardList.push_back({row->itemType, row->itemId, row->itemNum});
        }
    }
}

const RequestHandlers dailyLoginHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestLoginBonusData, ResponseLoginBonusData>(
        "/user/login",
        [&server](PlayerAccount& player, auto&, auto& reply) { LogIn(server, player, reply); });
    server.AddPlayerHandler<RequestBadgeData, ResponseBadgeData>(
        "/user/getBadge", [&server](PlayerAccount& player, auto&, auto& reply) {
            // Expired presents are removed first, so the badge doesn't count them.
            player.rewards.DropExpired(reply.timestamp);
            reply.gachaMark = CanDraw(server, player, DrawCost::Tickets, reply.timestamp);
            reply.gachaFree = CanDraw(server, player, DrawCost::Nothing, reply.timestamp);
            reply.present = int(player.rewards.presents.size());
            // Brings the friend lists up to date before the next line reads them.
            UpdateFriends(server, player.friends);
            reply.friend_ = !player.friends.waiting.empty() || !player.friends.greetings.empty();
        });
    server.AddPlayerHandler<RequestBirthdayEventData, ResponceBirthdayEventData>(
        "/user/birthdayAdv/view", [&server](PlayerAccount& player, auto& request, auto& reply) {
            ViewBirthday(server, player, request.birthdayAdvId, reply);
        });
    server.AddPlayerHandler<RequestGetAdvertisementRewardData, ResponceGetAdvertisementRewardData>(
        "/user/getAdvertisementReward", [&server](PlayerAccount& player, auto&, auto& reply) {
            if (player.info.watchLimit <= 0)
                throw Refusal{"1002", "the player has watched today's maximum of advertisements"};
            // Lowers the limit before copying it, so the reply shows the views that remain: 2
            // after the first of 3.
            reply.watchLimit = --player.info.watchLimit;
            reply.rewardItem = GiveRewards(server, player, {advertisementReward});
        });
    server.AddPlayerHandler<RequestSerialCodeData, ResponseSerialCodeData>(
        "/serialcode/use", [&server](PlayerAccount& player, auto& request, auto& reply) {
            // A wrong code is reported through the status of a normal reply, not as a Refusal.
            reply.statusCode = TrySerialCode(server, player, request.serialCode, reply);
        });
});

}
}
