/*
 * Describes the co-op calls to the server: each endpoint class joins a request record, a reply
 * record and a path. A caller fills in the request with SetRequestParam, where there is something
 * to fill in, and sends the endpoint; classes that override Success also update the game data from
 * the result. The calls around a battle are tied together by `coopKey`, which
 * MultiCoopCreateCoopKeyApi obtains and the calls for the party, the start and the member history
 * send back. The classes that change a style use `styleNum` instead and need no key.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for co-op quests, in which up to three players fight together. Each player has a list of styles
// for such quests, and `styleNum` is an index into this list.
namespace solvane::ClientAPI {

struct RequestCoopQuestList : ApiRequestStructBase {
    DERIVED_FIELDS(RequestCoopQuestList, ApiRequestStructBase)
};
// Its reply also fills the local co-op member that the endpoints for changing style, equipment,
// costumes and abilities edit later, so it belongs before them.
class MultiCoopQuestListApi final : public ClientAPIBase<RequestCoopQuestList, ResponseCoopQuestList> {
public:
    MultiCoopQuestListApi() : ClientAPIBase("/coop/questList") {}
    using ClientAPIBase::SetRequestParam;

private:
    void Success(const ResponseCoopQuestList& reply) override;
};

struct RequestCoopQuestHistoryData : ApiRequestStructBase {
    int groupId = 0;
    // Only the fields listed here are exchanged with the server, so a new field must be added to
    // this list as well. The common fields come in through the named base.
    DERIVED_FIELDS(RequestCoopQuestHistoryData, ApiRequestStructBase, groupId)
};
struct ResponseCoopQuestHistoryData : ApiResponseStructBase {
    struct QuestHistoryData {
        int questId = 0, rank = 0;
        bool clear = false;
        int clearTime = 0;
        int64_t clearDate = 0;
        // Identifies the team of that battle. MultiCoopMemberHistoryApi takes it to look up who
        // played.
        std::string coopKey;
        FIELDS(QuestHistoryData, questId, rank, clear, clearTime, clearDate, coopKey)
    };
    std::vector<QuestHistoryData> coopQuestHistoryList;
    DERIVED_FIELDS(ResponseCoopQuestHistoryData, ApiResponseStructBase, coopQuestHistoryList)
};
// Has no Success of its own: the history is only for the caller and changes no game data here.
class MultiCoopQuestHistoryApi final
    : public ClientAPIBase<RequestCoopQuestHistoryData, ResponseCoopQuestHistoryData> {
public:
    MultiCoopQuestHistoryApi() : ClientAPIBase("/coop/questHistory") {}
    // The qualified name is needed because this method hides the one of the base, which returns
    // the request to fill in. Without an argument, the group id 0 is sent.
    void SetRequestParam(int in_groupId = 0) { ClientAPIBase::SetRequestParam().groupId = in_groupId; }
};

struct RequestCoopMemberHistoryData : ApiRequestStructBase {
    std::string coopKey;
    DERIVED_FIELDS(RequestCoopMemberHistoryData, ApiRequestStructBase, coopKey)
};
struct ResponseCoopMemberHistoryData : ApiResponseStructBase {
    // Another player's relation to the player. APPLYING: the player has sent a friend request.
    // APPROVAL_PENDING: the other player has sent one, which the player can approve.
    enum class CoopMemberFriendStatus {
        // The values follow from the order, from UNRELATED = 0 to BLOCK = 5, so a new one must not
        // be put between them.
        UNRELATED,
        APPLYING,
        APPROVAL_PENDING,
        FRIEND,
        APPLICATION_REJECTED,
        BLOCK
    };
    struct CoopMemberHistoryData {
        std::string userId, userName;
        int64_t friendCode = 0;
        // `friendStatus` holds a CoopMemberFriendStatus as a plain number, for example 3 for
        // FRIEND. Being an int, it can also hold a number that the enum doesn't know, so check it
        // before a cast.
        int styleId = 0, combatPower = 0, friendStatus = 0, titleId = 0;
        FIELDS(CoopMemberHistoryData, userId, userName, friendCode, styleId, combatPower, friendStatus,
               titleId)
    };
    // There are always three records, even for a smaller team. One that the reply doesn't fill
    // keeps its defaults, with an empty `userId`.
    CoopMemberHistoryData hostUser, tgt1User, tgt2User;
    DERIVED_FIELDS(ResponseCoopMemberHistoryData, ApiResponseStructBase, hostUser, tgt1User, tgt2User)
};
class MultiCoopMemberHistoryApi final
    : public ClientAPIBase<RequestCoopMemberHistoryData, ResponseCoopMemberHistoryData> {
public:
    MultiCoopMemberHistoryApi() : ClientAPIBase("/coop/memberHistory") {}
    void SetRequestParam(std::string key) { ClientAPIBase::SetRequestParam().coopKey = std::move(key); }
};

struct RequestCoopProfileData : ApiRequestStructBase {
    std::string tgtUserId;
    DERIVED_FIELDS(RequestCoopProfileData, ApiRequestStructBase, tgtUserId)
};
struct ResponseCoopProfileData : ApiResponseStructBase {
    UserInfo::UserData userData;
    DERIVED_FIELDS(ResponseCoopProfileData, ApiResponseStructBase, userData)
};
class MultiCoopProfileApi final : public ClientAPIBase<RequestCoopProfileData, ResponseCoopProfileData> {
public:
    MultiCoopProfileApi() : ClientAPIBase("/coop/memberProfile") {}
    // Despite its name, `key` is the id of the user whose profile is wanted, not a `coopKey`.
    void SetRequestParam(std::string key) { ClientAPIBase::SetRequestParam().tgtUserId = std::move(key); }
};

struct RequestCoopNetAuthKey : ApiRequestStructBase {
    DERIVED_FIELDS(RequestCoopNetAuthKey, ApiRequestStructBase)
};
struct ResponseCoopNetAuthKey : ApiResponseStructBase {
    // The key with which the client can open a session for playing with others.
    std::string authkey;
    DERIVED_FIELDS(ResponseCoopNetAuthKey, ApiResponseStructBase, authkey)
};
// The request has only the common fields, so there is no SetRequestParam here.
class MultiCoopNetAuthKey final : public ClientAPIBase<RequestCoopNetAuthKey, ResponseCoopNetAuthKey> {
public:
    MultiCoopNetAuthKey() : ClientAPIBase("/coop/getPhotonAuthkey") {}
};

// Names a member and one style from that member's own list. The server gets only this index; the
// full character comes back from MultiCoopGetCoopPartyApi.
struct CoopMemberData {
    std::string userId;
    int styleNum = 0;
    FIELDS(CoopMemberData, userId, styleNum)
};
struct CoopPartyData {
    // A place that isn't filled has an empty `userId` and `styleNum` 0. As 0 can also be a real
    // index, tell an unused place by the `userId`.
    CoopMemberData hostUser, tgt1User, tgt2User;
    FIELDS(CoopPartyData, hostUser, tgt1User, tgt2User)
};
struct RequestCoopCreateCoopKey : ApiRequestStructBase {
    int questId = 0;
    CoopPartyData party;
    DERIVED_FIELDS(RequestCoopCreateCoopKey, ApiRequestStructBase, questId, party)
};
struct ResponceCoopCreateCoopKey : ApiResponseStructBase {
    // Keep this key for the whole battle: the calls for the party and for the start both send it.
    std::string coopKey;
    DERIVED_FIELDS(ResponceCoopCreateCoopKey, ApiResponseStructBase, coopKey)
};
// Registers a team. With the key that the server returns, the members of the team can get each other's data.
class MultiCoopCreateCoopKeyApi final
    : public ClientAPIBase<RequestCoopCreateCoopKey, ResponceCoopCreateCoopKey> {
public:
    MultiCoopCreateCoopKeyApi() : ClientAPIBase("/coop/createCoopKey") {}
    // The party is taken by value and moved on, so a caller that no longer needs it can move it in
    // without a copy.
    void SetRequestParam(int id, CoopPartyData data) {
        RequestCoopCreateCoopKey& request = ClientAPIBase::SetRequestParam();
        request.questId = id;
        request.party = std::move(data);
    }
};

// Serves for skills and abilities alike. In an `abilityList`, `skillId` is the id of the ability.
struct MultiCoopSkillData {
    int skillId = 0, level = 0;
    FIELDS(MultiCoopSkillData, skillId, level)
};
struct MultiCoopEquipData {
    int equipId = 0;
    // This is experience, not a level. Code that needs the level has to work it out from this
    // value.
    int64_t exp = 0;
    int levelReleaseNum = 0, extraAbilityReleaseNum = 0;
    FIELDS(MultiCoopEquipData, equipId, exp, levelReleaseNum, extraAbilityReleaseNum)
};
struct MultiCoopCostumeData {
    int costumeId = 0;
    bool dress = false;
    FIELDS(MultiCoopCostumeData, costumeId, dress)
};
// The character that a member brings into battle.
struct MultiCoopNetworkCharacterData {
    std::string userId, userName;
    // The player, the style and the character each have their own experience, here and in
    // `styleExp` and `characterExp`. They must not be mixed up when levels are worked out.
    int64_t playerRankExp = 0;
    int styleId = 0;
    int64_t styleExp = 0;
    int awakening = 0;
    std::vector<MultiCoopSkillData> skillList;
    int64_t characterExp = 0;
    int potential = 0;
    std::vector<MultiCoopSkillData> abilityList;
    std::vector<MultiCoopEquipData> equipList;
    std::vector<MultiCoopCostumeData> costumeList;
    std::vector<int> masteryBonusList;
    FIELDS(MultiCoopNetworkCharacterData, userId, userName, playerRankExp, styleId, styleExp, awakening,
           skillList, characterExp, potential, abilityList, equipList, costumeList, masteryBonusList)
};
struct RequestCoopGetCoopParty : ApiRequestStructBase {
    std::string coopKey;
    DERIVED_FIELDS(RequestCoopGetCoopParty, ApiRequestStructBase, coopKey)
};
struct ResponseCoopGetCoopParty : ApiResponseStructBase {
    // The three characters correspond to the three members of CoopPartyData: `hostCharacter`
    // belongs to `hostUser`, and so on.
    MultiCoopNetworkCharacterData hostCharacter, tgt1Character, tgt2Character;
    DERIVED_FIELDS(ResponseCoopGetCoopParty, ApiResponseStructBase, hostCharacter, tgt1Character,
                   tgt2Character)
};
// Needs the key from MultiCoopCreateCoopKeyApi, so the team must have been registered before.
class MultiCoopGetCoopPartyApi final
    : public ClientAPIBase<RequestCoopGetCoopParty, ResponseCoopGetCoopParty> {
public:
    MultiCoopGetCoopPartyApi() : ClientAPIBase("/coop/getCoopParty") {}
    void SetRequestParam(std::string key) { ClientAPIBase::SetRequestParam().coopKey = std::move(key); }
};

struct MultiCoopEnemyData {
    int occurrencesPointId = 0, enemyGroupId = 0;
    FIELDS(MultiCoopEnemyData, occurrencesPointId, enemyGroupId)
};
struct MultiCoopWaveData {
    // Eight bits, so the number can't exceed 255.
    uint8_t waveNum = 0;
    std::vector<MultiCoopEnemyData> enemyList;
    FIELDS(MultiCoopWaveData, waveNum, enemyList)

    // The enemy group of the wave's first enemy. Throws if the wave has no enemies.
    int GetEnemyGroupId() const { return enemyList.at(0).enemyGroupId; }
};
struct RequestCoopQuestStart : ApiRequestStructBase {
    int questId = 0;
    // `sessionName` is the name of the session in which the team plays.
    std::string coopKey, sessionName;
    DERIVED_FIELDS(RequestCoopQuestStart, ApiRequestStructBase, questId, coopKey, sessionName)
};
struct ResponceCoopQuestStart : ApiResponseStructBase {
    // The server decides which enemies appear. The client learns it only from this reply, so the
    // waves can't be built before the start is confirmed.
    std::vector<MultiCoopWaveData> waveList;
    DERIVED_FIELDS(ResponceCoopQuestStart, ApiResponseStructBase, waveList)
};
// Comes after the team has its key and its session, as the request names both. It changes no game
// data; the rewards come with the end of the quest.
class MultiCoopQuestStartApi final : public ClientAPIBase<RequestCoopQuestStart, ResponceCoopQuestStart> {
public:
    MultiCoopQuestStartApi() : ClientAPIBase("/coop/start") {}
    void SetRequestParam(int id, std::string key, std::string name) {
        RequestCoopQuestStart& request = ClientAPIBase::SetRequestParam();
        request.questId = id;
        request.coopKey = std::move(key);
        request.sessionName = std::move(name);
    }
};

struct RequestCoopQuestEnd : ApiRequestStructBase {
    // `isClear` is a number here, while the quest history has a bool for the same fact.
    int isClear = 0, clearTime = 0;
    // The ids of the defeated enemies. The list is empty unless the quest belongs to an event.
    std::vector<int> enemyList;
    DERIVED_FIELDS(RequestCoopQuestEnd, ApiRequestStructBase, isClear, clearTime, enemyList)
};
struct ResponceCoopQuestEnd : ApiResponseStructBase {
    // Two separate sets of rewards. Success adds both to the player's items, so a screen that
    // shows them must not add them again.
    IoItemResult firstReward, questReward;
    int evaluation = 0;
    bool canRematch = false;
    DERIVED_FIELDS(ResponceCoopQuestEnd, ApiResponseStructBase, firstReward, questReward, evaluation,
                   canRematch)
};
// For quests outside events. EventMultiCoopQuestEndApi uses the same path, but only its reply
// record can take the points and the entry item; with this class they would be lost.
class MultiCoopQuestEndApi final : public ClientAPIBase<RequestCoopQuestEnd, ResponceCoopQuestEnd> {
public:
    MultiCoopQuestEndApi() : ClientAPIBase("/coop/end") {}
    void SetRequestParam(int in_clear, int in_time) {
        RequestCoopQuestEnd& request = ClientAPIBase::SetRequestParam();
        request.isClear = in_clear;
        request.clearTime = in_time;
    }

private:
    void Success(const ResponceCoopQuestEnd& reply) override;
};

struct RequestEventCoopQuestEnd : RequestCoopQuestEnd {
    DERIVED_FIELDS(RequestEventCoopQuestEnd, RequestCoopQuestEnd)
};
// Derives from the normal reply, so the same code can hand out the two common rewards for both
// kinds of quest.
struct ResponceEventCoopQuestEnd : ResponceCoopQuestEnd {
    // The points gained in this battle, which are added to what the player has.
    ItemData point;
    int defeat = 0;
    // The amount that the player has left after paying the entry, not the price. Success stores it
    // as it is: if 3 remain, `itemNum` is 3.
    ItemData entryConsumeItem;
    DERIVED_FIELDS(ResponceEventCoopQuestEnd, ResponceCoopQuestEnd, point, defeat, entryConsumeItem)
};
class EventMultiCoopQuestEndApi final
    : public ClientAPIBase<RequestEventCoopQuestEnd, ResponceEventCoopQuestEnd> {
public:
    EventMultiCoopQuestEndApi() : ClientAPIBase("/coop/end") {}
    // Unlike the version for normal quests, this one also sends the defeated enemies.
    void SetRequestParam(int in_clear, int in_time, std::vector<int> in_enemy_id_list) {
        RequestEventCoopQuestEnd& request = ClientAPIBase::SetRequestParam();
        request.isClear = in_clear;
        request.clearTime = in_time;
        request.enemyList = std::move(in_enemy_id_list);
    }

private:
    void Success(const ResponceEventCoopQuestEnd& reply) override;
};

struct MultiCoopChangeMemberData : ApiRequestStructBase {
    int styleNum = 0, styleId = 0;
    DERIVED_FIELDS(MultiCoopChangeMemberData, ApiRequestStructBase, styleNum, styleId)
};
// The reply has only the common fields, so Success takes the new style from the request. The
// request must therefore stay unchanged until the reply has been handled. The same holds for the
// equipment, costume and ability endpoints below.
class MultiCoopChangeMemberApi final
    : public ClientAPIBase<MultiCoopChangeMemberData, ApiResponseStructBase> {
public:
    MultiCoopChangeMemberApi() : ClientAPIBase("/coop/changeStyle") {}
    // A new style starts bare: on success the local record keeps just these two values, and its
    // equipment, costumes and abilities are cleared.
    void SetRequestParam(int in_style_num, int in_style_id) {
        _requestParam.styleNum = in_style_num;
        _requestParam.styleId = in_style_id;
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestMultiCoopChangeEquipData : ApiRequestStructBase {
    int styleNum = 0;
    // `styleEquipList` has the equipment in the normal slots 1 to 5. `memoryEquipList` has the memory souls,
    // which have their own slots 1 and 2.
    std::vector<StyleEquipData> styleEquipList, memoryEquipList;
    DERIVED_FIELDS(RequestMultiCoopChangeEquipData, ApiRequestStructBase, styleNum, styleEquipList,
                   memoryEquipList)
};
// Slots that neither list mentions keep their piece in the local record, so it is enough to send
// the slots that change.
class MultiCoopChangeEquipApi final
    : public ClientAPIBase<RequestMultiCoopChangeEquipData, ApiResponseStructBase> {
public:
    MultiCoopChangeEquipApi() : ClientAPIBase("/coop/changeEquipment") {}
    // Takes all equipment in one list, in which the slots for memory souls have the numbers 6 and 7.
    void SetRequestParam(int in_style_num, const std::vector<StyleEquipData>& in_equip_list);
    // For lists that are already split. Memory souls must have the slots 1 and 2 here: slot 2 is
    // the one that has the number 7 in the single list. With a 7 in `in_memory_equip_list`,
    // Success would look for a slot that doesn't exist and throw.
    void SetRequestParam(int in_style_num, std::vector<StyleEquipData> in_style_equip_list,
                         std::vector<StyleEquipData> in_memory_equip_list) {
        _requestParam.styleNum = in_style_num;
        _requestParam.styleEquipList = std::move(in_style_equip_list);
        _requestParam.memoryEquipList = std::move(in_memory_equip_list);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct MultiCoopChangeCostumeData : ApiRequestStructBase {
    int styleNum = 0;
    // The costumes to put on come as full records, those to take off only as ids. Together they
    // describe a change, so costumes in neither list don't have to be sent.
    std::vector<UserInfo::CostumeData> equipCostumeList;
    std::vector<int> removeCostumeList;
    DERIVED_FIELDS(MultiCoopChangeCostumeData, ApiRequestStructBase, styleNum, equipCostumeList,
                   removeCostumeList)
};
class MultiCoopChangeCostumeApi final
    : public ClientAPIBase<MultiCoopChangeCostumeData, ApiResponseStructBase> {
public:
    MultiCoopChangeCostumeApi() : ClientAPIBase("/coop/changeCostume") {}
    void SetRequestParam(int inStyleNum, std::vector<UserInfo::CostumeData> inEquipCostumeList,
                         std::vector<int> inRemoveCostumeList) {
        _requestParam.styleNum = inStyleNum;
        _requestParam.equipCostumeList = std::move(inEquipCostumeList);
        _requestParam.removeCostumeList = std::move(inRemoveCostumeList);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct MultiCoopChangeAbilityData : ApiRequestStructBase {
    int styleNum = 0;
    // The complete new list, not a change. Success replaces the old list with it, so abilities
    // that should stay must be included, and an empty list removes all of them.
    std::vector<int> abilityIdList;
    DERIVED_FIELDS(MultiCoopChangeAbilityData, ApiRequestStructBase, styleNum, abilityIdList)
};
class MultiCoopChangeAbilityApi final
    : public ClientAPIBase<MultiCoopChangeAbilityData, ApiResponseStructBase> {
public:
    MultiCoopChangeAbilityApi() : ClientAPIBase("/coop/changeAbility") {}
    void SetRequestParam(int in_style_num, std::vector<int> in_ability_id_list) {
        _requestParam.styleNum = in_style_num;
        _requestParam.abilityIdList = std::move(in_ability_id_list);
    }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestMultiEventBattleRecoverData : ApiRequestStructBase {
    // The recovery applies to a group of quests, not to a single quest or style.
    int multiCoopQuestGroupId = 0;
    DERIVED_FIELDS(RequestMultiEventBattleRecoverData, ApiRequestStructBase, multiCoopQuestGroupId)
};
struct ResponseMultiEventBattleRecoverData : ApiResponseStructBase {
    // The state after the recovery. Its `itemNum` replaces the local amount instead of being added
    // to it: with 2 tickets before and 5 in the reply, the player has 5.
    BattleTicketInfo staminaInfo;
    // The items with which the player paid for the recovery.
    std::vector<InsItemData> consumeItemList;
    DERIVED_FIELDS(ResponseMultiEventBattleRecoverData, ApiResponseStructBase, staminaInfo, consumeItemList)
};
// Success first deducts the items that were paid and then stores the new stamina, both in the
// player's items and in the temporary data.
class MultiEventBattleRecoverAPI final
    : public ClientAPIBase<RequestMultiEventBattleRecoverData, ResponseMultiEventBattleRecoverData> {
public:
    MultiEventBattleRecoverAPI() : ClientAPIBase("/coop/recover") {}
    void SetRequestParam(int in_multi_coop_quest_group_id) {
        _requestParam.multiCoopQuestGroupId = in_multi_coop_quest_group_id;
    }

private:
    void Success(const ResponseMultiEventBattleRecoverData& reply) override;
};

}
