#pragma once

#include "game/net/api/StruggleRecords.h"
#include "game/net/api/UserInfoAPI.h"

namespace localserver {

using namespace solvane::ClientAPI;

// What the server knows of one player: the very records that it sends, and what goes with them.
struct PlayerAccount {
    std::string deviceToken;
    std::string sessionToken;
    std::string userId;
    int64_t playerId = 0;
    int initType = -1;
    int64_t accountDeleteDate = 0;
    std::string linkPassword;
    // Holdings, parties and progress.
    ResponceUserInfoData info;
    int64_t nextInstanceId = 1;
    FIELDS(PlayerAccount, deviceToken, sessionToken, userId, playerId, initType, accountDeleteDate,
           linkPassword, info, nextInstanceId)

    // 0 for what the player has none of.
    int Count(int itemId) const;
    // Grants or takes; gems are taken from the free ones first. Throws Refusal when there is not enough.
    InsItemData Give(int itemType, int itemId, int count);
    void Take(int itemType, int itemId, int count);
    // As the reply to whatever earned it.
    IoItemResult Reward(const std::vector<solvane::ItemData>& items);
};

// All players, kept in a file so that each is found again.
class Accounts {
public:
    explicit Accounts(std::filesystem::path file);

    PlayerAccount& Create();
    // Both throw Refusal for a token that nobody has.
    PlayerAccount& OfDevice(const std::string& deviceToken);
    PlayerAccount& OfSession(const std::string& sessionToken);
    PlayerAccount* Find(int64_t playerId);
    std::vector<PlayerAccount>& All() { return players_; }
    void Save() const;

private:
    const std::filesystem::path file_;
    std::vector<PlayerAccount> players_;
};

}
