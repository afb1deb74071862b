#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// An amount of something: a reward, a cost or a holding.
struct ItemData {
    int itemType = 0;
    int itemId = 0;
    int itemNum = 0;
    FIELDS(ItemData, itemType, itemId, itemNum)
};

enum class QuestTypes { None, Main, Sub, Daily, Event, Multi, Arena, Free };
enum class QuestStatusType { Unopened = 1, InProgress, Clear };
enum class BattleChallengeStatus : uint8_t { None, Clear, FirstClear };

// The player's experience before and after he got something; it may have brought him a new rank.
struct ExpGain {
    int before = 0, after = 0;
};

namespace ClientAPI {

// The first keys of every request.
struct ApiRequestStructBase {
    std::string platform;
    int64_t romVersion = 0;
    // UTC milliseconds at each sending.
    int64_t requestTime = 0;
    std::string nonce;
    std::string languageCode;
    FIELDS(ApiRequestStructBase, platform, romVersion, requestTime, nonce, languageCode)
};

// The first keys of every reply.
struct ApiResponseStructBase {
    std::string code;
    int64_t timestamp = 0;
    std::string requestId;
    int romVersion = 0;
    int resourceVersion = 0;
    int masterVersion = 0;
    // Missions that the request cleared, and time sales that are open.
    std::vector<int> challengeList;
    std::vector<int> timeSaleIdList;
    // Not from the server: what booking the reply has changed.
    ExpGain playerExp;
    FIELDS(ApiResponseStructBase, code, timestamp, requestId, romVersion, resourceVersion, masterVersion,
           challengeList, timeSaleIdList)
};

// What the wire needs to know of a kind of reply.
struct ReplyKind {
    const engine::FieldType& type;
    std::shared_ptr<void> (*create)();
    ApiResponseStructBase* (*common)(void* reply);
};
template <class Reply> ApiResponseStructBase* CommonPart(void* reply) { return static_cast<Reply*>(reply); }
template <class Reply> constexpr ReplyKind replyKind = {engine::FieldTypeOf<Reply>::type,
                                                        &engine::NewValue<Reply>, &CommonPart<Reply>};

// Negative codes are the client's own.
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

// What a request granted.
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

// Host names without their scheme.
struct RedirectInfo {
    std::string apiHost;
    std::string masterHost;
    std::string staticHost;
    std::string photonHost;
    FIELDS(RedirectInfo, apiHost, masterHost, staticHost, photonHost)
};

}
}
