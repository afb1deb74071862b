#pragma once

#include "engine/core/FunctionRef.h"
#include "game/net/api/BillingAPI.h"
#include "game/net/api/GachaAPI.h"
#include "game/net/api/PresentAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Seasons.h"

namespace localserver {

using namespace solvane::ClientAPI;

int64_t NowMilliseconds();
// How long login bonuses, unreceived mission rewards and items over the limit stay in the present box, in
// milliseconds.
constexpr int64_t presentLifetime = int64_t(30) * 24 * 60 * 60 * 1000;
// The number of the game's day that a time falls in. Days begin at the hour of `reset`.
int64_t DayOf(int64_t milliseconds, DateTime reset = solvane::GameDefine::RESET_TIME);
// The time at which the game's day with this number begins.
int64_t BeginOfDay(int64_t day);

// One player's draws from a gacha, and the points that the player got for them.
struct GachaUse {
    int draws = 0;
    int tradePoint = 0;
    // Points that are left from earlier rounds of events, and haven't been converted into medals yet.
    int endedPoint = 0;
    // The game's day on which the player last used the daily discount, by the date (Japanese time) on which
    // the day began.
    DateTime discountDay;
    // How often the player has exchanged points for each style.
    std::map<int, int> exchanges;
    FIELDS(GachaUse, draws, tradePoint, endedPoint, discountDay, exchanges)
};

// A player's purchases so far. The maps have the ids of the goods as keys.
struct Purchases {
    std::map<int, GachaUse> gachas;
    std::vector<solvane::GachaHistoryData> draws;
    std::map<int, int> shopItems, dailyShopItems;
    // The goods that the daily shop offers the player today.
    std::vector<int> dailyGoods;
    // When the purchase limits were last checked for a reset.
    int64_t shopTime = 0;
    std::vector<BillingHistoryData> billing;
    std::vector<std::string> transactions;
    std::string birthMonth;
    // The end of each time sale (a limited-time offer) that the client has started, by the product's id.
    std::map<int, int64_t> timeSales;
    // `comingTimeSales` are the time sales that NewTimeSales has found most recently. They are copied to
    // `nextTimeSales` when the player enters a field, and are offered only after that.
    std::vector<int> comingTimeSales, nextTimeSales;
    FIELDS(Purchases, gachas, draws, shopItems, dailyShopItems, dailyGoods, shopTime, billing, transactions,
           birthMonth, timeSales, comingTimeSales, nextTimeSales)
};

// Where a present comes from. This decides which title the client shows for the present.
enum class PresentSource {
    LoginBonus = 1,
    ItemLimit,
    ExpiryChallenge,
    BirthdayADV,
    SerialCode,
    TeamConflict,
    ItemCompensation,
    UniversalDistribution,
    DailyPack,
    Apology
};

// Missions, the present box, and what a player receives only once.
struct PlayerRewards {
    // The time of the last login, and the game's day on which it was (see DayOf).
    int64_t lastLogin = 0, loginDay = 0;
    // How many days of each login bonus the player has reached, by the bonus's id.
    std::map<int, int> bonusDays;
    std::vector<MissionData> missions;
    // The day to which the daily missions belong.
    int64_t missionDay = 0;
    // Rewards of missions that ended before the player collected them. They are in the present box already,
    // but the client hasn't been told yet.
    std::vector<ExpiredItem> expired;
    std::vector<List::PresentData> presents;
    std::vector<Log::PresentData> received;
    std::vector<int> usedSerialCodes;
    // The year in which the player last watched each birthday story, by the story's id.
    std::map<int, int> birthdays;
    // The number of wrong gift codes in a row, and the time until which all codes are refused.
    int wrongSerialCodes = 0;
    int64_t serialCodePause = 0;
    FIELDS(PlayerRewards, lastLogin, loginDay, bonusDays, missions, missionDay, expired, presents, received,
           usedSerialCodes, birthdays, wrongSerialCodes, serialCodePause)

    // For presents that don't expire: the end of the year 9999, the last date that the client can show.
    static constexpr int64_t never = 253402300799999;
    void Send(const solvane::ItemData& item, PresentSource source, std::string param1 = "",
              std::string param2 = "", int64_t expiry = never);
    void DropExpired(int64_t now);
};

// A player's relations to other players, who are given by their friend codes.
struct PlayerFriends {
    bool metNeighbours = false;
    std::vector<int64_t> friends, applied, waiting, blocked;
    // Friends whom the player has greeted today, and friends whose greetings haven't been answered yet.
    std::vector<int64_t> greeted, greetings;
    FIELDS(PlayerFriends, metNeighbours, friends, applied, waiting, blocked, greeted, greetings)
};

// All that the server stores about a player.
struct PlayerAccount {
    std::string deviceToken;
    std::string sessionToken;
    std::string userId;
    int64_t playerId = 0;
    int initType = -1;
    int64_t accountDeleteDate = 0;
    // Hashes of the tokens with which the player can move the account to another device, by LinkageType.
    std::map<int, std::string> links;
    PlayerRewards rewards;
    PlayerFriends friends;
    // The player's possessions, parties and progress, in the format that the client receives.
    ResponceUserInfoData info;
    int64_t nextInstanceId = 1;
    Purchases purchases;
    TeamSeason teamSeason;
    UnionSeason unionSeason;
    CoopProgress coop;
    FieldProgress field;
    // Events are repeated in rounds of six weeks. This is the first day of the round in which the player was
    // last active.
    DateTime round;
    // The time of the last recovery of each event stamina, by its id in EventStaminaMaster.
    std::map<int, int64_t> staminaTimes;
    // Kinds of equipment that the player has ever had.
    std::vector<int> knownEquips;
    FIELDS(PlayerAccount, deviceToken, sessionToken, userId, playerId, initType, accountDeleteDate, links,
           rewards, friends, info, nextInstanceId, purchases, teamSeason, unionSeason, coop, field, round,
           staminaTimes, knownEquips)

    // Whether the date for the account's deletion has passed.
    bool IsDeleted() const;
    // How many of an item the player has. Also for gems, money and experience.
    int Count(int itemId) const;
    // `Take` spends free gems before paid ones, and throws Refusal if the player doesn't have enough.
    InsItemData Give(int itemType, int itemId, int count);
    void Take(int itemType, int itemId, int count);
    // Takes all items of `cost`, and returns how many of each the player has left.
    std::vector<solvane::ItemData> Pay(const std::vector<solvane::ItemData>& cost);
};

// Reads one of the server's files. If its text isn't valid JSON, the error names the file.
std::string ReadJsonFile(const std::filesystem::path& file);

// All players' accounts, stored in a file.
class Accounts {
public:
    explicit Accounts(std::filesystem::path file);

    PlayerAccount& Create();
    // Both functions throw Refusal if no account has the token, or if the account was deleted.
    PlayerAccount& GetByDevice(const std::string& deviceToken);
    PlayerAccount& GetBySession(const std::string& sessionToken);
    std::vector<PlayerAccount>& All() { return players_; }
    // Writes the file only if an account has changed.
    void Save();
    // Runs `change` and saves the accounts. If either fails, all accounts are as before.
    void Change(engine::FunctionRef<void()> change);

private:
    const std::filesystem::path file_;
    std::vector<PlayerAccount> players_;
    std::string savedText_;
};

}
