/*
 * Defines the requests that change parties, with one API class per kind of change.
 * `SetRequestParam` puts the caller's values into `_requestParam` and must be called before the
 * request is sent. `Success` reads most of these values again to edit the local parties to match.
 * Where the server returns nothing beyond the common fields, the class uses
 * `ApiResponseStructBase` as its reply.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for editing the player's parties. Parties and their members are numbered from 0.
namespace solvane::ClientAPI {

struct RequestPartySelectData : ApiRequestStructBase {
    int partyNum = 0;
    DERIVED_FIELDS(RequestPartySelectData, ApiRequestStructBase, partyNum)
};
// Only changes which party is selected; the parties themselves stay as they are.
class PartySelectAPI final : public ClientAPIBase<RequestPartySelectData, ApiResponseStructBase> {
public:
    PartySelectAPI() : ClientAPIBase("/party/select") {}
    void SetRequestParam(int inPartyNum) { _requestParam.partyNum = inPartyNum; }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestPartyChangeNameData : ApiRequestStructBase {
    int partyNum = 0;
    std::string name;
    DERIVED_FIELDS(RequestPartyChangeNameData, ApiRequestStructBase, partyNum, name)
};
struct ResponsePartyChangeNameData : ApiResponseStructBase {
    // The name as the server has stored it.
    std::string partyName;
    DERIVED_FIELDS(ResponsePartyChangeNameData, ApiResponseStructBase, partyName)
};
// Locally, the party gets the name from the reply, even if it differs from the requested one.
class PartyChangeNameAPI final
    : public ClientAPIBase<RequestPartyChangeNameData, ResponsePartyChangeNameData> {
public:
    PartyChangeNameAPI() : ClientAPIBase("/party/changeName") {}
    void SetRequestParam(int inPartyNum, std::string inName) {
        _requestParam.partyNum = inPartyNum;
        _requestParam.name = std::move(inName);
    }

private:
    void Success(const ResponsePartyChangeNameData& reply) override;
};

// Puts one style at one place in a party. Places that no entry names keep their member.
struct PartyIndexData {
    int partyIndex = 0;
    int styleId = 0;
    FIELDS(PartyIndexData, partyIndex, styleId)
};
struct RequestPartyChangeMemberData : ApiRequestStructBase {
    int partyNum = 0;
    // The entries are applied in order, so if two name the same place, the later one wins.
    std::vector<PartyIndexData> partyIndexList;
    DERIVED_FIELDS(RequestPartyChangeMemberData, ApiRequestStructBase, partyNum, partyIndexList)
};
// Replaces party members. The new members start without equipment, costumes or abilities.
class PartyChangeMemberAPI final : public ClientAPIBase<RequestPartyChangeMemberData, ApiResponseStructBase> {
public:
    PartyChangeMemberAPI() : ClientAPIBase("/party/changeMember") {}
    void SetRequestParam(int inPartyNum, std::vector<PartyIndexData> inPartyIndexList) {
        _requestParam.partyNum = inPartyNum;
        _requestParam.partyIndexList = std::move(inPartyIndexList);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestPartyChangeEquipData : ApiRequestStructBase {
    int partyNum = 0;
    int styleId = 0;
    // `styleEquipList` has the equipment in the normal slots 1 to 5. `memoryEquipList` has the memory souls,
    // which have their own slots 1 and 2.
    std::vector<StyleEquipData> styleEquipList, memoryEquipList;
    DERIVED_FIELDS(RequestPartyChangeEquipData, ApiRequestStructBase, partyNum, styleId, styleEquipList,
                   memoryEquipList)
};
struct ResponsePartyChangeEquipData : ApiResponseStructBase {
    // The party to change locally. It is taken from here, not from the request.
    int partyNum = 0;
    std::vector<UserInfo::PartyDetailData> detailList;
    DERIVED_FIELDS(ResponsePartyChangeEquipData, ApiResponseStructBase, partyNum, detailList)
};
// The reply brings the resulting equipment, so the client doesn't work it out from the request.
class PartyChangeEquipAPI final
    : public ClientAPIBase<RequestPartyChangeEquipData, ResponsePartyChangeEquipData> {
public:
    PartyChangeEquipAPI() : ClientAPIBase("/party/changeEquip") {}
    // Takes all equipment in one list, in which the slots for memory souls have the numbers 6 and 7.
    void SetRequestParam(int inPartyNum, int inStyleId, const std::vector<StyleEquipData>& inEquipList);
    // For callers that have already separated the lists. Memory souls must then use slots 1 and 2,
    // not 6 and 7.
    void SetRequestParam(int inPartyNum, int inStyleId, std::vector<StyleEquipData> inStyleEquipList,
                         std::vector<StyleEquipData> inMemoryEquipList) {
        _requestParam.partyNum = inPartyNum;
        _requestParam.styleId = inStyleId;
        _requestParam.styleEquipList = std::move(inStyleEquipList);
        _requestParam.memoryEquipList = std::move(inMemoryEquipList);
    }

private:
    void Success(const ResponsePartyChangeEquipData& reply) override;
};

struct RequestPartyChangeCostumeData : ApiRequestStructBase {
    int partyNum = 0;
    int styleId = 0;
    // Costumes to add or change. For one that the member already has, only `dress` is updated.
    std::vector<UserInfo::CostumeData> equipCostumeList;
    // Ids to remove before `equipCostumeList` is applied, so a costume in both lists stays with
    // the member.
    std::vector<int> removeCostumeList;
    DERIVED_FIELDS(RequestPartyChangeCostumeData, ApiRequestStructBase, partyNum, styleId, equipCostumeList,
                   removeCostumeList)
};
// Removes the costumes with the ids `taken_off` from the list `worn`. Then adds the costumes in `put_on`,
// replacing entries with the same id.
void ChangeWorn(std::vector<UserInfo::CostumeData>& worn, const std::vector<UserInfo::CostumeData>& put_on,
                const std::vector<int>& taken_off);
// Finds the member by `styleId`, and changes nothing locally if the party has no such style.
class PartyChangeCostumeAPI final
    : public ClientAPIBase<RequestPartyChangeCostumeData, ApiResponseStructBase> {
public:
    PartyChangeCostumeAPI() : ClientAPIBase("/party/changeCostume") {}
    // Both lists are taken by value and then moved, so a caller can hand over its lists without
    // copying them.
    void SetRequestParam(int inPartyNum, int inStyleId, std::vector<UserInfo::CostumeData> inEquipCostumeList,
                         std::vector<int> inRemoveCostumeList) {
        _requestParam.partyNum = inPartyNum;
        _requestParam.styleId = inStyleId;
        _requestParam.equipCostumeList = std::move(inEquipCostumeList);
        _requestParam.removeCostumeList = std::move(inRemoveCostumeList);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestPartyChangeSkillData : ApiRequestStructBase {
    int partyNum = 0;
    int styleId = 0;
    // The complete new list, not additions: if the member has 5 and 6, sending only 7 leaves just
    // 7. An empty list removes all abilities.
    std::vector<int> passiveSkillIdList;
    DERIVED_FIELDS(RequestPartyChangeSkillData, ApiRequestStructBase, partyNum, styleId, passiveSkillIdList)
};
// Abilities are stored per party member, so the same style can have different ones in another
// party.
class PartyChangeSkillAPI final : public ClientAPIBase<RequestPartyChangeSkillData, ApiResponseStructBase> {
public:
    PartyChangeSkillAPI() : ClientAPIBase("/party/changeSkill") {}
    void SetRequestParam(int inPartyNum, int inStyleId, std::vector<int> inPassiveSkillIdList) {
        _requestParam.partyNum = inPartyNum;
        _requestParam.styleId = inStyleId;
        _requestParam.passiveSkillIdList = std::move(inPassiveSkillIdList);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestPartyEditData : ApiRequestStructBase {
    // A listed party always takes over the `name` of its entry, so an entry meant to change only
    // members must still carry the current name.
    std::vector<UserInfo::PartyData> partyList;
    DERIVED_FIELDS(RequestPartyEditData, ApiRequestStructBase, partyList)
};
// Changes the names of the given parties, and replaces the members at the given places (`partyIndex`). All
// other places keep their members.
class PartyEditAPI final : public ClientAPIBase<RequestPartyEditData, ApiResponseStructBase> {
public:
    PartyEditAPI() : ClientAPIBase("/party/edit") {}
    void SetRequestParam(std::vector<UserInfo::PartyData> inPartyList) {
        _requestParam.partyList = std::move(inPartyList);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

}
