/*
 * Keeps all player accounts in memory and in one JSON file, and books what players gain and spend.
 * Accounts loads the file when constructed; Change runs a modification and saves it, or restores
 * every account if something throws. Within an account, gems, money and experience have their own
 * fields, while ordinary items are in possessionItemList; Count and Give hide this difference.
 * Take and Pay build on them and throw Refusal when the player has too little.
 */
#include "localserver/PlayerAccount.h"

#include "engine/core/Error.h"
#include "engine/core/WallClock.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/GameDefine.h"
#include "localserver/ApiServer.h"

namespace localserver {
namespace {

using solvane::ItemType;
namespace GameDefine = solvane::GameDefine;

// Has the number of digits that the game's windows expect.
constexpr int64_t firstPlayerId = 100000000001;

// For things that a player either has or doesn't have, so receiving one again changes nothing.
template <class T> void AddOnce(std::vector<T>& list, const T& value) {
    if (std::ranges::find(list, value) == list.end()) list.push_back(value);
}

}

int64_t NowMilliseconds() { return engine::WallClock() / 1000; }

// Shifts the time so that a day begins at the reset hour. With a reset at 5, hour 244 (4:00 on day
// 10) gives 239 / 24 = 9, and hour 245 gives 10. The minutes of `reset` are ignored.
int64_t DayOf(int64_t milliseconds, DateTime reset) {
    constexpr int64_t hour = 60 * 60 * 1000;
    return (milliseconds - reset.Hour() * hour) / (24 * hour);
}

// The inverse of DayOf, but just for days that were counted with RESET_TIME; another reset hour
// would shift the result.
int64_t BeginOfDay(int64_t day) {
    constexpr int64_t hour = 60 * 60 * 1000;
    return (24 * day + GameDefine::RESET_TIME.Hour()) * hour;
}

void PlayerRewards::Send(const solvane::ItemData& item, PresentSource source, std::string param1,
                         std::string param2, int64_t expiry) {
    // The new id is one above the highest in both lists. Received presents are included, so that a
    // new present doesn't take the id of one in that list: with 3 and 7 waiting and 9 received, it
    // gets 10.
    int64_t last = 0;
    for (const auto& present : presents)
        last = std::max(last, present.presentId);
    for (const auto& present : received)
        last = std::max(last, present.presentId);
    presents.push_back({.presentId = last + 1,
                        .presentTitleId = int(source),
                        .presentTitleParam1 = std::move(param1),
                        .presentTitleParam2 = std::move(param2),
                        .expiry = expiry,
                        .item = item});
}

void PlayerRewards::DropExpired(int64_t now) {
    // A present is already gone at the exact moment of its expiry.
    std::erase_if(presents, [now](auto& present) { return present.expiry <= now; });
}

bool PlayerAccount::IsDeleted() const {
    // 0 means that no deletion is planned. An account with a date in the future can be used until
    // then.
    return accountDeleteDate > 0 && accountDeleteDate <= NowMilliseconds();
}

int PlayerAccount::Count(int itemId) const {
    switch (itemId) {
    case GameDefine::ITEM_PAID_GEM:
        return info.stone.paidStone;
    case GameDefine::ITEM_FREE_GEM:
        return info.stone.freeStone;
    case GameDefine::ITEM_MONEY:
        return info.currency;
    case GameDefine::ITEM_PLAYER_EXP:
        return int(info.userData.exp);
    }
    // Searches by itemId alone; the item's type plays no part. An item that isn't in the list
    // counts as 0.
    auto held = std::ranges::find(info.possessionItemList, itemId, &solvane::ItemData::itemId);
    return held == info.possessionItemList.end() ? 0 : held->itemNum;
}

InsItemData PlayerAccount::Give(int itemType, int itemId, int count) {
    InsItemData given{
        .itemType = itemType, .itemId = itemId, .itemNum = count, .acquisitionDate = NowMilliseconds()};
    // The type decides first. Types without a case here go on to the second switch, where the id
    // picks out gems and money; the rest goes to the item list.
    switch (ItemType(itemType)) {
    case ItemType::PlayerExperience:
        info.userData.exp += count;
        return given;
    case ItemType::Title:
        AddOnce(info.titleList, itemId);
        return given;
    case ItemType::Costume:
        AddOnce(info.costumeList, itemId);
        return given;
    case ItemType::Equip:
        // One call makes one piece, with an id of its own that tells it from other pieces of the
        // same equipId.
        given.itemInsId = nextInstanceId++;
        AddOnce(knownEquips, itemId);
        info.equipList.push_back(
            {.equipInsId = given.itemInsId, .equipId = itemId, .acquisitionDate = given.acquisitionDate});
        return given;
    case ItemType::Style:
        info.styleList.push_back({.styleId = itemId, .acquisitionDate = given.acquisitionDate});
        return given;
    case ItemType::TutorialFlag:
        AddOnce(info.tutorialFlagList, itemId);
        return given;
    default:
        break;
    }
    switch (itemId) {
    case GameDefine::ITEM_PAID_GEM:
        info.stone.paidStone += count;
        return given;
    case GameDefine::ITEM_FREE_GEM:
        info.stone.freeStone += count;
        return given;
    case GameDefine::ITEM_MONEY:
        info.currency += count;
        return given;
    }
    auto held = std::ranges::find(info.possessionItemList, itemId, &solvane::ItemData::itemId);
    // `count` is negative when Take calls this. An item that drops to 0 keeps its entry.
    if (held != info.possessionItemList.end())
        held->itemNum += count;
    else
        info.possessionItemList.push_back({itemType, itemId, count});
    return given;
}

void PlayerAccount::Take(int itemType, int itemId, int count) {
    // A price in gems can be paid with free and paid ones together, unless it names paid gems
    // explicitly.
    bool gems = itemType == int(ItemType::Stone) && itemId != GameDefine::ITEM_PAID_GEM;
    // Tested before anything is changed, so a refusal leaves the balance as it was.
    if ((gems ? info.stone.freeStone + info.stone.paidStone : Count(itemId)) < count)
        throw Refusal{"1002", fmt::format("the player has too little of {}", itemId)};
    if (!gems) return void(Give(itemType, itemId, -count));
    info.stone.freeStone -= count;
    // Free gems go first and paid ones cover the rest. With 100 free and 50 paid, a price of 120
    // leaves free at -20; the exchange sets it to 0 and adds the -20 to paid, leaving 30.
    if (info.stone.freeStone < 0) info.stone.paidStone += std::exchange(info.stone.freeStone, 0);
}

// Returns what the player has left of each item, not what was paid. Items are taken one by one, so
// if a later one is refused, the earlier ones are already gone; run this inside Accounts::Change
// to have them restored.
std::vector<solvane::ItemData> PlayerAccount::Pay(const std::vector<solvane::ItemData>& cost) {
    std::vector<solvane::ItemData> left;
    for (const solvane::ItemData& item : cost) {
        Take(item.itemType, item.itemId, item.itemNum);
        left.push_back({item.itemType, item.itemId, Count(item.itemId)});
    }
    return left;
}

std::string ReadJsonFile(const std::filesystem::path& file) {
    std::string text = ReadFile(file);
    try {
        CheckJson(text);
    } catch (const Error& error) {
        // Adds the file's name to the parser's message. Errors from reading the file arise outside
        // the `try` and pass through unchanged.
        throw Error("the file {} is damaged: {}", file.string(), error.what());
    }
    return text;
}

Accounts::Accounts(std::filesystem::path file) : file_(std::move(file)) {
    // Without a file, the server starts with no accounts.
    if (std::filesystem::exists(file_)) players_ = FromJson<std::vector<PlayerAccount>>(ReadJsonFile(file_));
}

void Accounts::Save() {
    std::string text = ToJson(players_);
    if (text == savedText_) return;
    WriteFile(file_, text);
    // Set only after the file is written. If writing throws, the old text stays, and the next Save
    // tries again.
    savedText_ = std::move(text);
}

void Accounts::Change(FunctionRef<void()> change) {
    std::vector<PlayerAccount> before = players_;
    try {
        change();
        // Saving is part of the attempt: if the file can't be written, the change is undone in
        // memory too.
        Save();
    } catch (...) {
        // Restore the accounts in place, as callers hold references to them.
        players_.resize(before.size());
        // The resize above drops accounts that the failed change created: with 3 before and 4 now,
        // the fourth goes. The saved copies are then moved into the remaining elements.
        std::ranges::move(before, players_.begin());
        throw;
    }
}

PlayerAccount& Accounts::Create() {
    // Can move all accounts in memory, so references obtained before this call must not be used
    // afterwards.
    PlayerAccount& player = players_.emplace_back();
    // The id follows from the position: the first account gets 100000000001, the third
    // 100000000003. This stays unique as long as accounts aren't removed from the list; a deleted
    // one is marked by its date instead.
    player.playerId = firstPlayerId + int64_t(players_.size()) - 1;
    player.userId = ToHex(RandomBytes(8));
    player.deviceToken = ToHex(RandomBytes(32));
    player.sessionToken = ToHex(RandomBytes(32));
    // Consecutive players get codes 7 apart, modulo 1000000007; the first gets 999995114. As the
    // modulus is prime, codes don't repeat until that many players exist.
    player.info.userData = {
        .titleId = -1, .favoriteStyleId = -1, .friendCode = player.playerId * 7 % 1000000007};
    return player;
}

PlayerAccount& Accounts::GetByDevice(const std::string& deviceToken) {
    for (PlayerAccount& player : players_) {
        if (!SameSecret(player.deviceToken, deviceToken)) continue;
        // A deleted account gets its own error code here, so the client can tell it from an
        // unknown device.
        if (player.IsDeleted()) throw Refusal{"1007", "the account was deleted"};
        return player;
    }
    throw Refusal{"908", "no account has this device token"};
}

PlayerAccount& Accounts::GetBySession(const std::string& sessionToken) {
    // A deleted account is treated like an unknown session, so its session ends as soon as the
    // deletion date is reached.
    for (PlayerAccount& player : players_)
        if (SameSecret(player.sessionToken, sessionToken) && !player.IsDeleted()) return player;
    throw Refusal{"908", "the session has ended"};
}

}
