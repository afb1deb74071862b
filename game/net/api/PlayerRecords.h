/*
 * Defines plain records that requests and replies exchange, along with two helpers for equipment
 * slots. Each record lists its members again in `FIELDS` or `DERIVED_FIELDS`, so a new member must
 * be added in both places. The helpers rely only on the names of the seven slot members, so they
 * work for different records of party members. The slots refer to equipment by `equipInsId`, not
 * by `equipId`.
 */
#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

// The kinds of parties that can use a piece of equipment. `partyUseStatus` identifies each party by a number:
// the value of the party's kind plus the party's own number.
enum class EquipPatyUseStatusType { Normal = 0, TeamConflict = 100, UnionConflict = 200, Multi = 300 };

}

// Records that the replies of several endpoints share.
namespace solvane::ClientAPI {

// The equipment slots of a member, for any kind of party: slots 1 to 5, then the two slots for memory souls.
template <class Member> auto SlotsOf(Member& member) -> std::array<decltype(&member.slot1EquipInsId), 7> {
    // The pointers lead into `member`, which must outlive them; for a const member they point to
    // const. The index is the slot number minus 1, so slot 6 is index 5, `memorySlot1EquipInsId`.
    return {&member.slot1EquipInsId,      &member.slot2EquipInsId, &member.slot3EquipInsId,
            &member.slot4EquipInsId,      &member.slot5EquipInsId, &member.memorySlot1EquipInsId,
            &member.memorySlot2EquipInsId};
}
// Gives the ids in the order of `SlotsOf`. The result has seven entries even if some slots are
// unset, so callers must expect 0 among them.
template <class Member> std::vector<int64_t> EquipmentOf(const Member& member) {
    std::vector<int64_t> worn;
    for (const int64_t* piece : SlotsOf(member))
        worn.push_back(*piece);
    return worn;
}

namespace UserInfo {

struct UserData {
    std::string userName;
    int64_t exp = 0;
    // The server sends -1 if the player hasn't chosen a title.
    int titleId = 0;
    std::string comment;
    // The server sends -1 if the player hasn't chosen a favourite style.
    int favoriteStyleId = 0;
    int64_t friendCode = 0;
    FIELDS(UserData, userName, exp, titleId, comment, favoriteStyleId, friendCode)
};

// Used for active skills of styles and passive skills of characters alike, so only the list that
// holds it tells which kind it is.
struct SkillData {
    int skillId = 0;
    int level = 0;
    FIELDS(SkillData, skillId, level)
};

struct CharacterData {
    int characterId = 0;
    // No level is sent along, as the client can look it up from this number.
    int64_t exp = 0;
    int potential = 0;
    std::vector<SkillData> passiveSkillList;
    FIELDS(CharacterData, characterId, exp, potential, passiveSkillList)
};

struct StyleData {
    int styleId = 0;
    int64_t exp = 0;
    uint8_t awakening = 0;
    std::vector<SkillData> activeSkillList;
    int64_t acquisitionDate = 0;
    FIELDS(StyleData, styleId, exp, awakening, activeSkillList, acquisitionDate)
};

struct EquipData {
    // Identifies one single piece. Two pieces of the same kind share `equipId`, but differ here.
    int64_t equipInsId = 0;
    int equipId = 0;
    int64_t exp = 0;
    int locked = 0;
    int levelReleaseNum = 0;
    int extraAbilityReleaseNum = 0;
    // Uses the numbers described at `EquipPatyUseStatusType`: normal party 3 is 3, and party 3 of
    // the kind `Multi` is 303. The kinds are 100 apart, so a party's own number must stay below
    // 100.
    std::string partyUseStatus;
    int64_t acquisitionDate = 0;
    FIELDS(EquipData, equipInsId, equipId, exp, locked, levelReleaseNum, extraAbilityReleaseNum,
           partyUseStatus, acquisitionDate)
};

using ItemData = solvane::ItemData;

struct StoneData {
    int paidStone = 0;
    int freeStone = 0;
    FIELDS(StoneData, paidStone, freeStone)
};

struct CostumeData {
    int costumeId = 0;
    bool dress = false;
    FIELDS(CostumeData, costumeId, dress)
};

// One member of a party, sent in both directions: `PartyEditAPI` puts it in the request, and
// `PartyChangeEquipAPI` receives it in the reply.
struct PartyDetailData {
    int partyIndex = 0;
    int styleId = 0;
    int64_t slot1EquipInsId = 0, slot2EquipInsId = 0, slot3EquipInsId = 0, slot4EquipInsId = 0,
            slot5EquipInsId = 0;
    int64_t memorySlot1EquipInsId = 0, memorySlot2EquipInsId = 0;
    // Replies must always contain both lists. A missing list removes the member's abilities
    // (`passiveSkillIdList`) or costumes.
    std::vector<int> passiveSkillIdList;
    std::vector<CostumeData> costumeList;
    FIELDS(PartyDetailData, partyIndex, styleId, slot1EquipInsId, slot2EquipInsId, slot3EquipInsId,
           slot4EquipInsId, slot5EquipInsId, memorySlot1EquipInsId, memorySlot2EquipInsId, passiveSkillIdList,
           costumeList)
};

struct PartyData {
    int partyNum = 0;
    std::string name;
    // `PartyEditAPI` matches members by their `partyIndex`, not by their position here, so the
    // list may leave out places.
    std::vector<PartyDetailData> detailList;
    FIELDS(PartyData, partyNum, name, detailList)
};

struct IoItemExpiry {
    int itemType = 0;
    int itemId = 0;
    int64_t itemNum = 0;
    int64_t expiry = 0;
    FIELDS(IoItemExpiry, itemType, itemId, itemNum, expiry)
};

}

// The numbers follow from the order (0, 1, 2), so a value inserted in between would shift the
// later ones.
enum class ArenaTicletGetType { None, Create, Share };
NAMED_ENUM(ArenaTicketGrade, None, F, E, D, C, B, A, S)

struct ArenaTicketInfo {
    std::string ticketId;
    std::vector<int> enemyIdList;
    int bossEnemyId = 0;
    bool clear = false;
    bool share = false;
    std::string createUserName;
    int64_t createDate = 0;
    int getType = 0;
    bool creator = false;
    int64_t shareCnt = 0;
    int grade = 0;
    FIELDS(ArenaTicketInfo, ticketId, enemyIdList, bossEnemyId, clear, share, createUserName, createDate,
           getType, creator, shareCnt, grade)
};

struct CharacterExp {
    int characterId = 0;
    int exp = 0;
    int addExp = 0;
    FIELDS(CharacterExp, characterId, exp, addExp)
};

// The player's tickets for event battles or co-op battles. The tickets refill over time: the player gets the
// next ticket at `nextRecoverTime`, and has all tickets again at `maxRecoverTime`.
struct BattleTicketInfo {
    int itemType = 0;
    int itemId = 0;
    int itemNum = 0;
    int64_t nextRecoverTime = 0;
    int64_t maxRecoverTime = 0;
    FIELDS(BattleTicketInfo, itemType, itemId, itemNum, nextRecoverTime, maxRecoverTime)
};

struct StyleEquipData {
    // Counts from 1, but its meaning depends on the list: in a combined list, memory souls have 6
    // and 7, while a list with only memory souls uses 1 and 2.
    int slotNum = 0;
    int64_t equipInsId = 0;
    FIELDS(StyleEquipData, slotNum, equipInsId)
};

struct CoopQuestData {
    int questId = 0;
    std::string sessionName;
    FIELDS(CoopQuestData, questId, sessionName)
};

struct ResponseCoopQuestList : ApiResponseStructBase {
    struct CoopQuestClearData {
        int questId = 0;
        bool clear = false;
        FIELDS(CoopQuestClearData, questId, clear)
    };
    struct CoopQuestGroupData {
        int questGroupId = 0;
        std::vector<CoopQuestClearData> questList;
        // Tickets are given per group, not per quest.
        BattleTicketInfo staminaInfo;
        FIELDS(CoopQuestGroupData, questGroupId, questList, staminaInfo)
    };
    // Has the same slot members as `PartyDetailData`, so `SlotsOf` and `EquipmentOf` accept it
    // too. The place and the abilities have other names here, `styleNum` and `abilityIdList`.
    struct StyleDetailData {
        int styleNum = 0;
        int styleId = 0;
        int64_t slot1EquipInsId = 0, slot2EquipInsId = 0, slot3EquipInsId = 0, slot4EquipInsId = 0,
                slot5EquipInsId = 0;
        int64_t memorySlot1EquipInsId = 0, memorySlot2EquipInsId = 0;
        std::vector<int> abilityIdList;
        std::vector<UserInfo::CostumeData> costumeList;
        FIELDS(StyleDetailData, styleNum, styleId, slot1EquipInsId, slot2EquipInsId, slot3EquipInsId,
               slot4EquipInsId, slot5EquipInsId, memorySlot1EquipInsId, memorySlot2EquipInsId, abilityIdList,
               costumeList)
    };
    std::vector<CoopQuestGroupData> questGroups;
    std::vector<StyleDetailData> styleList;
    DERIVED_FIELDS(ResponseCoopQuestList, ApiResponseStructBase, questGroups, styleList)
};

struct MissionData {
    // The key under which the client files the mission in its tables.
    int challengeId = 0;
    int clearStatus = 0;
    int receiveStatus = 0;
    int64_t progress = 0;
    FIELDS(MissionData, challengeId, clearStatus, receiveStatus, progress)
};

struct LoginBonusData {
    int loginBonusId = 0;
    int loginDays = 0;
    std::vector<ItemData> rewardList;
    FIELDS(LoginBonusData, loginBonusId, loginDays, rewardList)
};

// The profile of another player.
struct FriendUserData {
    std::string name;
    int64_t friendCode = 0;
    int titleId = 0;
    std::string comment;
    int favoriteStyleId = 0, rank = 0, combatPower = 0;
    int64_t lastLoginedAt = 0;
    FIELDS(FriendUserData, name, friendCode, titleId, comment, favoriteStyleId, rank, combatPower,
           lastLoginedAt)
};

// Adds one flag for each direction of a greeting to the profile.
struct FriendData : FriendUserData {
    bool sendGreeting = false, receiveGreeting = false;
    DERIVED_FIELDS(FriendData, FriendUserData, sendGreeting, receiveGreeting)
};

struct CurrentQuestDataAPI {
    int questId = 0;
    int questType = 0;
    int step = 0;
    int questParam = 0;
    FIELDS(CurrentQuestDataAPI, questId, questType, step, questParam)
};

}
