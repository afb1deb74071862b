/*
 * Defines the field endpoints, each as a request struct, a reply struct and a class that ties them
 * to a path. Entering a field and collecting report used objects by their generateIds and bring
 * rewards, which Success books. Resetting a time costs items, and Success takes these from the
 * player. GetRepopEnemyAPI has no Success of its own, so its reply is for the caller to use.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/FieldRecords.h"

// Requests for entering fields, for collecting objects there, and for the times at which objects and enemies
// appear again.
namespace solvane::ClientAPI {

struct RequestFieldMoveData : ApiRequestStructBase {
    int fieldId = 0;
    std::vector<int> generateIds;
    DERIVED_FIELDS(RequestFieldMoveData, ApiRequestStructBase, fieldId, generateIds)
};
// The enemies, objects and current quests come from FieldStateReply; the members here are what a
// change of field adds to them.
struct ResponceFieldMoveData : FieldStateReply {
    std::vector<IoOnceFieldGenerateIdData> onceFieldGenerateIdDataList;
    FieldNpcInfo fieldNpcList;
    IoItemResult reward;
    DERIVED_FIELDS(ResponceFieldMoveData, FieldStateReply, onceFieldGenerateIdDataList, fieldNpcList, reward)
};
// Enters a field. Reports the objects that the player has used since the last change of field, and gets their
// rewards and the new field's enemies and objects.
class FieldMoveAPI final : public ClientAPIBase<RequestFieldMoveData, ResponceFieldMoveData> {
public:
    FieldMoveAPI() : ClientAPIBase("/quest/fieldmove") {}
    void SetRequestParam(int in_field_id, std::vector<int> in_generate_ids);

private:
    void Success(const ResponceFieldMoveData& reply) override;
};

// There is no field id here: the objects are named by their generateIds alone.
struct RequestAdjectFieldData : ApiRequestStructBase {
    std::vector<int> generateIds;
    DERIVED_FIELDS(RequestAdjectFieldData, ApiRequestStructBase, generateIds)
};
struct ResponceAdjectFieldData : ApiResponseStructBase {
    IoItemResult reward;
    // Success handles just the rewards, so a caller that needs the new times has to read this list
    // from the reply.
    std::vector<IoOnceFieldGenerateIdData> onceFieldGenerateIdDataList;
    DERIVED_FIELDS(ResponceAdjectFieldData, ApiResponseStructBase, reward, onceFieldGenerateIdDataList)
};
class AdjectFieldAPI final : public ClientAPIBase<RequestAdjectFieldData, ResponceAdjectFieldData> {
public:
    AdjectFieldAPI() : ClientAPIBase("/quest/adjectField") {}
    void SetRequestParam(std::vector<int> in_generate_ids) {
        ClientAPIBase::SetRequestParam().generateIds = std::move(in_generate_ids);
    }

private:
    void Success(const ResponceAdjectFieldData& reply) override;
};

struct RequestGetRepopEnemyData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestGetRepopEnemyData, ApiRequestStructBase)
};
struct ResponceGetRepopEnemyData : ApiResponseStructBase {
    std::vector<IoRepopEnemyData> repopEnemyDataList;
    DERIVED_FIELDS(ResponceGetRepopEnemyData, ApiResponseStructBase, repopEnemyDataList)
};
// The request names no field, so one reply can hold enemies of several fields; each entry has its
// own fieldId.
class GetRepopEnemyAPI final : public ClientAPIBase<RequestGetRepopEnemyData, ResponceGetRepopEnemyData> {
public:
    GetRepopEnemyAPI() : ClientAPIBase("/quest/getRepopEnemy") {}
};

struct RequestResetReceiveDateData : ApiRequestStructBase {
    int generateId = 0, fieldId = 0;
    DERIVED_FIELDS(RequestResetReceiveDateData, ApiRequestStructBase, generateId, fieldId)
};
struct ResponceResetReceiveDateData : ApiResponseStructBase {
    // What the reset has cost, as reported by the server. Success subtracts exactly these amounts,
    // so the caller must not charge the player a second time.
    std::vector<ItemData> consumeItemList;
    IoOnceFieldGenerateIdData onceFieldGenerateIdData;
    DERIVED_FIELDS(ResponceResetReceiveDateData, ApiResponseStructBase, consumeItemList,
                   onceFieldGenerateIdData)
};
class ResetReceiveDateAPI final
    : public ClientAPIBase<RequestResetReceiveDateData, ResponceResetReceiveDateData> {
public:
    ResetReceiveDateAPI() : ClientAPIBase("/quest/resetReceiveDate") {}
    void SetRequestParam(int in_generate_id, int in_field_id);

private:
    void Success(const ResponceResetReceiveDateData& reply) override;
};

struct RequestAllResetReceiveDateData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestAllResetReceiveDateData, ApiRequestStructBase)
};
struct ResponceAllResetReceiveDateData : ApiResponseStructBase {
    std::vector<ItemData> consumeItemList;
    // Has another name than the lists in the other replies, but the same element type, so the
    // entries can be handled alike.
    std::vector<IoOnceFieldGenerateIdData> userOnceDailyFieldObjace;
    DERIVED_FIELDS(ResponceAllResetReceiveDateData, ApiResponseStructBase, consumeItemList,
                   userOnceDailyFieldObjace)
};
class AllResetReceiveDateAPI final
    : public ClientAPIBase<RequestAllResetReceiveDateData, ResponceAllResetReceiveDateData> {
public:
    AllResetReceiveDateAPI() : ClientAPIBase("/quest/allResetReceiveDate") {}

private:
    void Success(const ResponceAllResetReceiveDateData& reply) override;
};

}
