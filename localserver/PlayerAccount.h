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
// What the player earned by the way waits so long in the present box.
constexpr int64_t presentsLast = int64_t(30) * 24 * 60 * 60 * 1000;
// Which of the game's days a time falls in.
int64_t DayOf(int64_t milliseconds, DateTime reset = solvane::GameDefine::RESET_TIME);
// When that one begins.
int64_t BeginOfDay(int64_t day);

// One player's draws from a gacha, and the points that they brought.
struct GachaUse {
    int draws = 0;
    int tradePoint = 0;
    // Of its earlier times, which the player doesn't know to be medals yet.
    int endedPoint = 0;
    // The day, in Japan, of the last draw at the price of once a day.
    DateTime discountDay;
    // By style.
    std::map<int, int> exchanges;
    FIELDS(GachaUse, draws, tradePoint, endedPoint, discountDay, exchanges)
};

// What a player has bought so far: counts by the goods' ids.
struct Purchases {
    std::map<int, GachaUse> gachas;
    std::vector<solvane::GachaHistoryData> draws;
    std::map<int, int> shopItems, dailyShopItems;
    // What the shop of the day has for him.
    std::vector<int> dailyGoods;
    // When the counts of the shops were looked at last.
    int64_t shopTime = 0;
    std::vector<BillingHistoryData> billing;
    std::vector<std::string> transactions;
    std::string birthMonth;
    // When each time sale that has begun ends.
    std::map<int, int64_t> timeSales;
    // Those that he could begin when he was home last, and since he has left it.
    std::vector<int> comingTimeSales, nextTimeSales;
    FIELDS(Purchases, gachas, draws, shopItems, dailyShopItems, dailyGoods, shopTime, billing, transactions,
           birthMonth, timeSales, comingTimeSales, nextTimeSales)
};

// Where a present comes from; names its title.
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
    // The last login and its day.
    int64_t lastLogin = 0, loginDay = 0;
    // How many days of each login bonus there were.
    std::map<int, int> bonusDays;
    std::vector<MissionData> missions;
    // The day of the daily ones, and rewards that went to the present box without a word yet.
    int64_t missionDay = 0;
    std::vector<ExpiredItem> expired;
    std::vector<List::PresentData> presents;
    std::vector<Log::PresentData> received;
    std::vector<int> usedSerialCodes;
    // The year in which each birthday was celebrated last.
    std::map<int, int> birthdays;
    // Gift codes that were wrong one after the other, and until when no further one is taken.
    int wrongSerialCodes = 0;
    int64_t serialCodePause = 0;
    FIELDS(PlayerRewards, lastLogin, loginDay, bonusDays, missions, missionDay, expired, presents, received,
           usedSerialCodes, birthdays, wrongSerialCodes, serialCodePause)

    // The client shows no end after the year 9999.
    static constexpr int64_t never = 253402300799999;
    void Send(const solvane::ItemData& item, PresentSource source, std::string param1 = "",
              std::string param2 = "", int64_t expiry = never);
    void DropExpired(int64_t now);
};

// By friend code.
struct PlayerFriends {
    bool metNeighbours = false;
    std::vector<int64_t> friends, applied, waiting, blocked;
    // Greeted today, and greetings that were not answered yet.
    std::vector<int64_t> greeted, greetings;
    FIELDS(PlayerFriends, metNeighbours, friends, applied, waiting, blocked, greeted, greetings)
};

// What the server knows of one player: the very records that it sends, and what goes with them.
struct PlayerAccount {
    std::string deviceToken;
    std::string sessionToken;
    std::string userId;
    int64_t playerId = 0;
    int initType = -1;
    int64_t accountDeleteDate = 0;
    // By what the account is bound to; no secret stands here as it is.
    std::map<int, std::string> links;
    PlayerRewards rewards;
    PlayerFriends friends;
    // Holdings, parties and progress.
    ResponceUserInfoData info;
    int64_t nextInstanceId = 1;
    Purchases purchases;
    TeamSeason teamSeason;
    UnionSeason unionSeason;
    CoopProgress coop;
    FieldProgress field;
    // The first day of the present round of events.
    DateTime round;
    // When each event stamina last grew, by its group.
    std::map<int, int64_t> staminaTimes;
    // Kinds of equipment that the player has ever had.
    std::vector<int> knownEquips;
    FIELDS(PlayerAccount, deviceToken, sessionToken, userId, playerId, initType, accountDeleteDate, links,
           rewards, friends, info, nextInstanceId, purchases, teamSeason, unionSeason, coop, field, round,
           staminaTimes, knownEquips)

    // The day of its deletion has come.
    bool IsGone() const;
    // 0 for what the player has none of.
    int Count(int itemId) const;
    // Grants or takes; gems are taken from the free ones first. Throws Refusal when there is not enough.
    InsItemData Give(int itemType, int itemId, int count);
    void Take(int itemType, int itemId, int count);
    // Takes a cost; returns what is left of each item.
    std::vector<solvane::ItemData> Pay(const std::vector<solvane::ItemData>& cost);
};

// All players, kept in a file so that each is found again.
class Accounts {
public:
    explicit Accounts(std::filesystem::path file);

    PlayerAccount& Create();
    // Both throw Refusal for a token that nobody has.
    PlayerAccount& OfDevice(const std::string& deviceToken);
    PlayerAccount& OfSession(const std::string& sessionToken);
    std::vector<PlayerAccount>& All() { return players_; }
    // Writes only when something has changed.
    void Save();
    // Saves what this does to them; when it throws, or the disk is full, all are as before.
    void Change(engine::FunctionRef<void()> change);

private:
    const std::filesystem::path file_;
    std::vector<PlayerAccount> players_;
    std::string saved_;
};

}
