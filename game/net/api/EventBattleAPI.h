/*
 * Pairs each endpoint path with a request struct, a reply struct and a class derived from
 * ClientAPIBase. A caller fills the request through SetRequestParam, and the class's Success then
 * gets the typed reply to bring the player's data up to date. Starting and ending a battle are two
 * separate requests that each carry the event and stage ids, while a skip covers several battles
 * in one. The replies to getInfo, skip and recover also carry BattleTicketInfo.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for battle events: the stages, fighting or skipping their battles, and the event's stamina, which
// is stored as an item.
namespace solvane::ClientAPI {

struct BattleQuestInfo {
    int battleQuestId = 0, status = 0, maxEvaluation = 0;
    FIELDS(BattleQuestInfo, battleQuestId, status, maxEvaluation)
};

// rareFlag covers the whole drop, not single items in dropReward.
struct IoDropReward {
    IoItemResult dropReward;
    bool rareFlag = false;
    FIELDS(IoDropReward, dropReward, rareFlag)
};

// The rewards of one skipped battle.
struct IoBattleEventSkipReward {
    // These are the same five members that ResponseEventBattleEndBattle has, so a skipped battle
    // reports the same kinds of rewards as a fought one.
    IoItemResult evaluationReward;
    int evaluation = 0;
    std::vector<CharacterExp> characterExpList;
    IoDropReward dropReward;
    ItemData point;
    FIELDS(IoBattleEventSkipReward, evaluationReward, evaluation, characterExpList, dropReward, point)
};

struct RequestEventBattleGetInfoData : ApiRequestStructBase {
    int battleEventId = 0;
    DERIVED_FIELDS(RequestEventBattleGetInfoData, ApiRequestStructBase, battleEventId)
};
struct ResponceEventBattleGetInfoData : ApiResponseStructBase {
    std::vector<BattleQuestInfo> battleQuestList;
    BattleTicketInfo battleTicketInfo;
    DERIVED_FIELDS(ResponceEventBattleGetInfoData, ApiResponseStructBase, battleQuestList, battleTicketInfo)
};
class EventBattleGetInfoAPI final
    : public ClientAPIBase<RequestEventBattleGetInfoData, ResponceEventBattleGetInfoData> {
public:
    EventBattleGetInfoAPI() : ClientAPIBase("/event/battle/getInfo") {}
    void SetRequestParam(int in_battle_event_id) { _requestParam.battleEventId = in_battle_event_id; }

private:
    void Success(const ResponceEventBattleGetInfoData& reply) override;
};

struct RequestEventBattleStartBattle : ApiRequestStructBase {
    int battleEventId = 0, battleQuestId = 0;
    DERIVED_FIELDS(RequestEventBattleStartBattle, ApiRequestStructBase, battleEventId, battleQuestId)
};
// The reply type adds no members of its own, so the new stamina can't be read from a
// BattleTicketInfo as after getInfo, skip or recover.
class EventBattleStartBattleAPI final
    : public ClientAPIBase<RequestEventBattleStartBattle, ApiResponseStructBase> {
public:
    EventBattleStartBattleAPI() : ClientAPIBase("/event/battle/startBattle") {}
    // Both ids are plain ints, so swapped arguments would still compile: the event comes first,
    // then the stage.
    void SetRequestParam(int in_battle_event_id, int in_battle_quest_id);

private:
    // Deducts the stage's stamina cost.
    void Success(const ApiResponseStructBase& reply) override;
};

// Nothing is carried over from EventBattleStartBattleAPI, so the caller has to keep both ids and
// pass them again.
struct RequestEventBattleEndBattle : ApiRequestStructBase {
    int battleEventId = 0, battleQuestId = 0;
    // The ids of the defeated enemies.
    std::vector<int> enemyList;
    DERIVED_FIELDS(RequestEventBattleEndBattle, ApiRequestStructBase, battleEventId, battleQuestId, enemyList)
};
struct ResponseEventBattleEndBattle : ApiResponseStructBase {
    IoItemResult evaluationReward;
    int evaluation = 0;
    ItemData point;
    std::vector<CharacterExp> characterExpList;
    IoDropReward dropReward;
    DERIVED_FIELDS(ResponseEventBattleEndBattle, ApiResponseStructBase, evaluationReward, evaluation, point,
                   characterExpList, dropReward)
};
class EventBattleEndBattleAPI final
    : public ClientAPIBase<RequestEventBattleEndBattle, ResponseEventBattleEndBattle> {
public:
    EventBattleEndBattleAPI() : ClientAPIBase("/event/battle/endBattle") {}
    // Takes the list by value, so a caller that no longer needs it can hand it over with
    // std::move.
    void SetRequestParam(int in_battle_event_id, int in_battle_quest_id, std::vector<int> in_enemy_list);

private:
    void Success(const ResponseEventBattleEndBattle& reply) override;
};

struct RequestEventBattleSkipData : ApiRequestStructBase {
    int battleEventId = 0, battleQuestId = 0, skipCount = 0;
    DERIVED_FIELDS(RequestEventBattleSkipData, ApiRequestStructBase, battleEventId, battleQuestId, skipCount)
};
struct ResponseEventBattleSkipData : ApiResponseStructBase {
    // The entries aren't summed up: after a skip with skipCount 3, the rewards come battle by
    // battle, and a screen that shows totals has to add them itself.
    std::vector<IoBattleEventSkipReward> skipResult;
    BattleTicketInfo battleTicketInfo;
    DERIVED_FIELDS(ResponseEventBattleSkipData, ApiResponseStructBase, skipResult, battleTicketInfo)
};
// Skips battles. Deducts the skip tickets, and adds the rewards of all skipped battles.
class EventBattleSkipAPI final
    : public ClientAPIBase<RequestEventBattleSkipData, ResponseEventBattleSkipData> {
public:
    EventBattleSkipAPI() : ClientAPIBase("/event/battle/skip") {}
    void SetRequestParam(int in_battle_event_id, int in_battle_quest_id, int in_skip_count);

private:
    void Success(const ResponseEventBattleSkipData& reply) override;
};

// Names the event alone; neither an amount nor a payment is chosen here, so the reply has to tell
// what was used.
struct RequestEventBattleRecoverData : ApiRequestStructBase {
    int battleEventId = 0;
    DERIVED_FIELDS(RequestEventBattleRecoverData, ApiRequestStructBase, battleEventId)
};
struct ResponseEventBattleRecoverData : ApiResponseStructBase {
    BattleTicketInfo battleTicketInfo;
    std::vector<InsItemData> consumeItemList;
    DERIVED_FIELDS(ResponseEventBattleRecoverData, ApiResponseStructBase, battleTicketInfo, consumeItemList)
};
class EventBattleRecoverAPI final
    : public ClientAPIBase<RequestEventBattleRecoverData, ResponseEventBattleRecoverData> {
public:
    EventBattleRecoverAPI() : ClientAPIBase("/event/battle/recover") {}
    void SetRequestParam(int in_battle_event_id) { _requestParam.battleEventId = in_battle_event_id; }

private:
    void Success(const ResponseEventBattleRecoverData& reply) override;
};

}
