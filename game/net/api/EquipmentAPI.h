/*
 * Each API class joins a request and a reply type and the path of its endpoint. SetRequestParam
 * writes directly into _requestParam, and Success later applies the reply to the game data. Where
 * pieces are used up or taken off, Success reads their ids back from the request, so the request
 * has to stay as it was sent until then. The gallery request has neither parameters nor a Success
 * of its own.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"

// Requests for equipment. A piece of equipment is identified by its instance id. Replies contain how much
// money and material the player has left, not what was spent.
namespace solvane::ClientAPI {

struct RequestEquipmentLevelUpData : ApiRequestStructBase {
    // The piece that gains the experience. The reply repeats this id, so Success finds the piece
    // without the request.
    int64_t baseInsId = 0;
    // The equipment that is used up as material.
    std::vector<int64_t> materialInsId;
    DERIVED_FIELDS(RequestEquipmentLevelUpData, ApiRequestStructBase, baseInsId, materialInsId)
};
struct ResponceEquipmentLevelUpData : ApiResponseStructBase {
    int64_t baseInsId = 0;
    // Handed to SetEquipmentExp as the piece's experience.
    int64_t exp = 0;
    ItemData currency;
    DERIVED_FIELDS(ResponceEquipmentLevelUpData, ApiResponseStructBase, baseInsId, exp, currency)
};
class EquipmentLevelUpAPI final
    : public ClientAPIBase<RequestEquipmentLevelUpData, ResponceEquipmentLevelUpData> {
public:
    EquipmentLevelUpAPI() : ClientAPIBase("/equipment/levelUp") {}
    void SetRequestParam(int64_t inBaseInsId, std::vector<int64_t> inMaterialInsId) {
        _requestParam.baseInsId = inBaseInsId;
        // The list is taken by value and moved, so a caller that no longer needs its own can move
        // it in. A second call replaces the earlier list.
        _requestParam.materialInsId = std::move(inMaterialInsId);
    }

private:
    void Success(const ResponceEquipmentLevelUpData& reply) override;
};

struct RequestEquipmentLevelReleaseData : ApiRequestStructBase {
    // Only the piece is named; which materials were used is learned from the reply.
    int64_t baseInsId = 0;
    DERIVED_FIELDS(RequestEquipmentLevelReleaseData, ApiRequestStructBase, baseInsId)
};
struct ResponceEquipmentLevelReleaseData : ApiResponseStructBase {
    int64_t baseInsId = 0;
    int equipReleaseNum = 0;
    ItemData currency;
    // One entry for each item whose amount changes; Success stores them one by one, and then the
    // currency.
    std::vector<ItemData> material;
    DERIVED_FIELDS(ResponceEquipmentLevelReleaseData, ApiResponseStructBase, baseInsId, equipReleaseNum,
                   currency, material)
};
// Raises the level cap of a piece of equipment.
class EquipmentLevelReleaseAPI final
    : public ClientAPIBase<RequestEquipmentLevelReleaseData, ResponceEquipmentLevelReleaseData> {
public:
    EquipmentLevelReleaseAPI() : ClientAPIBase("/equipment/levelRelease") {}
    void SetRequestParam(int64_t inBaseInsId) { _requestParam.baseInsId = inBaseInsId; }

private:
    void Success(const ResponceEquipmentLevelReleaseData& reply) override;
};

struct RequestEquipmentExtraAbilityUpgradeData : ApiRequestStructBase {
    int64_t baseInsId = 0;
    // The equipment that is used up as material.
    std::vector<int64_t> materialInsId;
    DERIVED_FIELDS(RequestEquipmentExtraAbilityUpgradeData, ApiRequestStructBase, baseInsId, materialInsId)
};
struct ResponceEquipmentExtraAbilityUpgradeData : ApiResponseStructBase {
    int64_t baseInsId = 0;
    // Stored as it is with SetEquipmentExtraAbilityReleaseNum, so it is the piece's new value and
    // not an increase.
    int extraAbilityReleaseNum = 0;
    ItemData currency;
    DERIVED_FIELDS(ResponceEquipmentExtraAbilityUpgradeData, ApiResponseStructBase, baseInsId,
                   extraAbilityReleaseNum, currency)
};
class EquipmentExtraAbilityUpgradeAPI final : public ClientAPIBase<RequestEquipmentExtraAbilityUpgradeData,
                                                                   ResponceEquipmentExtraAbilityUpgradeData> {
public:
    EquipmentExtraAbilityUpgradeAPI() : ClientAPIBase("/equipment/extraAbilityUpgrade") {}
    void SetRequestParam(int64_t inBaseInsId, std::vector<int64_t> inMaterialInsId) {
        _requestParam.baseInsId = inBaseInsId;
        _requestParam.materialInsId = std::move(inMaterialInsId);
    }

private:
    // Removes the pieces in the request's materialInsId, as the reply does not list them.
    void Success(const ResponceEquipmentExtraAbilityUpgradeData& reply) override;
};

struct RequestEquipmentRemoveAllData : ApiRequestStructBase {
    // Success goes through this list again to clear the same pieces locally. Ids that the game
    // data does not know are passed over there.
    std::vector<int64_t> equipInsIdList;
    DERIVED_FIELDS(RequestEquipmentRemoveAllData, ApiRequestStructBase, equipInsIdList)
};
// Removes pieces of equipment from all party members that wear them.
class EquipmentRemoveAllAPI final
    : public ClientAPIBase<RequestEquipmentRemoveAllData, ApiResponseStructBase> {
public:
    EquipmentRemoveAllAPI() : ClientAPIBase("/equipment/removeAll") {}
    void SetRequestParam(std::vector<int64_t> inEquipInsIdList) {
        _requestParam.equipInsIdList = std::move(inEquipInsIdList);
    }

private:
    // The reply type is the plain base, so it says nothing about which pieces were taken off.
    void Success(const ApiResponseStructBase& reply) override;
    // The three helpers are static: they change only the shared game data and use nothing of the
    // request. partyNum is an index into the list of parties, while teamNum is matched against the
    // number stored in a team.
    static void RemoveEquipmentFromParty(int64_t instanceId, int partyNum);
    static void RemoveEquipmentFromTeam(int64_t instanceId, int teamNum);
    static void RemoveEquipmentFromCoopMember(int64_t instanceId);
};

struct RequestGetMemorySoulGallery : ApiRequestStructBase {
    DERIVED_FIELDS(RequestGetMemorySoulGallery, ApiRequestStructBase)
};
struct ResponceGetMemorySoulGallery : ApiResponseStructBase {
    // These are int ids, unlike the 64-bit instance ids that the other requests use.
    std::vector<int> equipIdList;
    DERIVED_FIELDS(ResponceGetMemorySoulGallery, ApiResponseStructBase, equipIdList)
};
// Adds only the path to the base class; the list of ids is not written to the game data here.
class GetMemorySoulGalleryAPI final
    : public ClientAPIBase<RequestGetMemorySoulGallery, ResponceGetMemorySoulGallery> {
public:
    GetMemorySoulGalleryAPI() : ClientAPIBase("/equipment/getGallery") {}
};

}
