#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// A number of items of one kind: a reward, a cost, or what the player has.
struct ItemData {
    int itemType = 0;
    int itemId = 0;
    int itemNum = 0;
    FIELDS(ItemData, itemType, itemId, itemNum)
};

enum class QuestTypes { None, Main, Sub, Daily, Event, Multi, Arena, Free };
enum class QuestStatusType { Unopened = 1, InProgress, Clear };
enum class BattleChallengeStatus : uint8_t { None, Clear, FirstClear };

// The player's experience before and after a request. With it, the game finds out whether the player has
// reached a new rank.
struct ExpGain {
    int before = 0, after = 0;
};

namespace ClientAPI {

// The fields that every request contains.
struct ApiRequestStructBase {
    std::string platform;
    int64_t romVersion = 0;
    // The time at which the request is sent (UTC, in milliseconds). Each retry updates it.
    int64_t requestTime = 0;
    std::string nonce;
    std::string languageCode;
    FIELDS(ApiRequestStructBase, platform, romVersion, requestTime, nonce, languageCode)
};

// The fields that every reply contains.
struct ApiResponseStructBase {
    std::string code;
    int64_t timestamp = 0;
    std::string requestId;
    int romVersion = 0;
    int resourceVersion = 0;
    int masterVersion = 0;
    // The missions that the request has cleared, and the time sales to offer to the player.
    std::vector<int> challengeList;
    std::vector<int> timeSaleIdList;
    // The server doesn't send this. The client fills it in when it updates the game data from the reply.
    ExpGain playerExp;
    FIELDS(ApiResponseStructBase, code, timestamp, requestId, romVersion, resourceVersion, masterVersion,
           challengeList, timeSaleIdList)
};

// How to create and read replies of one type.
struct ReplyKind {
    const engine::TypeInfo& type;
    std::shared_ptr<void> (*create)();
    ApiResponseStructBase* (*common)(void* reply);
};
template <class Reply> ApiResponseStructBase* CommonPart(void* reply) { return static_cast<Reply*>(reply); }
template <class Reply> constexpr ReplyKind replyKind = {engine::TypeInfoOf<Reply>::type,
                                                        &engine::NewValue<Reply>, &CommonPart<Reply>};

// An error of a request. Negative codes come from the client (see ClientError).
struct ErrorResponce {
    std::string code;
    std::string message;
    std::string requestId;
    int64_t timestamp = 0;
    FIELDS(ErrorResponce, code, message, requestId, timestamp)
};

struct EnableTerm {
    int64_t startDate = 0;
    int64_t endDate = 0;
    FIELDS(EnableTerm, startDate, endDate)
};

struct InsItemData {
    int64_t itemInsId = 0;
    int itemType = 0;
    int itemId = 0;
    int itemNum = 0;
    int64_t acquisitionDate = 0;
    EnableTerm enablePeriod;
    FIELDS(InsItemData, itemInsId, itemType, itemId, itemNum, acquisitionDate, enablePeriod)
};

// The items and characters that the player got through a request.
struct IoItemResult {
    std::vector<InsItemData> addItemList;
    std::vector<ItemData> presentList;
    std::vector<ItemData> ignoreList;
    std::vector<int> newCharacterIdList;
    FIELDS(IoItemResult, addItemList, presentList, ignoreList, newCharacterIdList)

    void Add(const IoItemResult& more) {
        const auto append = [](auto& all, const auto& list) {
            all.insert(all.end(), list.begin(), list.end());
        };
        append(addItemList, more.addItemList);
        append(presentList, more.presentList);
        append(ignoreList, more.ignoreList);
        append(newCharacterIdList, more.newCharacterIdList);
    }
};

struct ExpiredItem {
    int challengeId = 0;
    IoItemResult items;
    FIELDS(ExpiredItem, challengeId, items)
};

using ItemDataAPI = solvane::ItemData;

// Host names without a scheme such as "https://".
struct RedirectInfo {
    std::string apiHost;
    std::string masterHost;
    std::string staticHost;
    std::string photonHost;
    FIELDS(RedirectInfo, apiHost, masterHost, staticHost, photonHost)
};

}
}
