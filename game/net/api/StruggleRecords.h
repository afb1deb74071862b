#pragma once

#include "game/net/api/PlayerRecords.h"

// Data of the team struggle and the union struggle, two events in which players win points in battles.
namespace solvane::ClientAPI {

// A style and its place in the team.
struct TeamIndexData {
    int teamIndex = 0;
    int styleId = 0;
    FIELDS(TeamIndexData, teamIndex, styleId)
};

struct IoTeamStruggleTeamDetailData {
    int teamIndex = 0;
    int styleId = 0;
    int64_t slot1EquipInsId = 0, slot2EquipInsId = 0, slot3EquipInsId = 0, slot4EquipInsId = 0,
            slot5EquipInsId = 0;
    int64_t memorySlot1EquipInsId = 0, memorySlot2EquipInsId = 0;
    std::vector<int> abilityIdList;
    std::vector<UserInfo::CostumeData> costumeList;
    FIELDS(IoTeamStruggleTeamDetailData, teamIndex, styleId, slot1EquipInsId, slot2EquipInsId,
           slot3EquipInsId, slot4EquipInsId, slot5EquipInsId, memorySlot1EquipInsId, memorySlot2EquipInsId,
           abilityIdList, costumeList)
};

struct IoTeamStruggleTeamData {
    int teamNum = 0;
    std::string name;
    int formationId = 0;
    std::vector<IoTeamStruggleTeamDetailData> detailList;
    FIELDS(IoTeamStruggleTeamData, teamNum, name, formationId, detailList)
};

// The player's result in the previous season.
struct IoTeamStruggleResult {
    int64_t ranking = 0;
    int point = 0, battleCount = 0;
    std::vector<ItemData> rewardList;
    FIELDS(IoTeamStruggleResult, ranking, point, battleCount, rewardList)
};

// All equipment fields contain complete records. This includes the fields whose names end in `InsId`.
struct IoTeamStruggleOpponentTeamDetail {
    int teamIndex = 0;
    UserInfo::CharacterData chara;
    UserInfo::StyleData style;
    int styleId = 0;
    UserInfo::EquipData slotEquip1, slotEquip2, slotEquip3, slotEquip4, slotEquip5;
    UserInfo::EquipData memorySlot1EquipInsId, memorySlot2EquipInsId;
    std::vector<int> abilityIdList;
    std::vector<UserInfo::CostumeData> costumeList;
    FIELDS(IoTeamStruggleOpponentTeamDetail, teamIndex, chara, style, styleId, slotEquip1, slotEquip2,
           slotEquip3, slotEquip4, slotEquip5, memorySlot1EquipInsId, memorySlot2EquipInsId, abilityIdList,
           costumeList)
};

struct IoOpponentInfo {
    std::string userName;
    std::string playerId;
    int64_t ranking = 0;
    int point = 0;
    int64_t playerExp = 0;
    std::vector<int> masteryBonusList;
    std::string teamName;
    int formationId = 0;
    std::vector<IoTeamStruggleOpponentTeamDetail> detailList;
    int titleId = 0;
    FIELDS(IoOpponentInfo, userName, playerId, ranking, point, playerExp, masteryBonusList, teamName,
           formationId, detailList, titleId)
};

struct PartyFormationDetailData {
    int partyIndex = 0;
    int styleId = 0;
    std::vector<int64_t> slotEquipInsIdList;
    std::vector<int> abilityIdList;
    std::vector<UserInfo::CostumeData> costumeList;
    FIELDS(PartyFormationDetailData, partyIndex, styleId, slotEquipInsIdList, abilityIdList, costumeList)
};

// The player's own team. Styles and equipment are given by their ids.
struct PartyFormationData {
    int teamNum = 0;
    std::string name;
    int formationId = 0;
    std::vector<PartyFormationDetailData> detailList;
    std::vector<int> masteryBonusList;
    FIELDS(PartyFormationData, teamNum, name, formationId, detailList, masteryBonusList)
};

struct AbilityInfo {
    int charaId = 0;
    int abilityId = 0;
    int level = 0;
    FIELDS(AbilityInfo, charaId, abilityId, level)
};

struct CharacterInfo {
    int charaId = 0;
    int64_t exp = 0;
    int64_t potentialRank = 0;
    std::vector<AbilityInfo> abilityList;
    FIELDS(CharacterInfo, charaId, exp, potentialRank, abilityList)
};

struct StyleInfo {
    int styleId = 0;
    int64_t exp = 0;
    int awakening = 0;
    FIELDS(StyleInfo, styleId, exp, awakening)
};

struct EquipInfo {
    int slotNum = 0;
    int equipId = 0;
    int64_t exp = 0;
    int levelReleaseNum = 0;
    int extraAbilityReleaseNum = 0;
    FIELDS(EquipInfo, slotNum, equipId, exp, levelReleaseNum, extraAbilityReleaseNum)
};

struct PartyFormationInsDetailData {
    int partyIndex = 0;
    CharacterInfo charaInfo;
    StyleInfo styleInfo;
    std::vector<EquipInfo> equipList;
    std::vector<UserInfo::CostumeData> costumeList;
    FIELDS(PartyFormationInsDetailData, partyIndex, charaInfo, styleInfo, equipList, costumeList)
};

// An opponent's team, with the levels and experience of its characters and equipment.
struct PartyFormationInsData {
    int teamNum = 0;
    std::string name;
    int formationId = 0;
    std::vector<PartyFormationInsDetailData> detailList;
    std::vector<int> masteryBonusList;
    FIELDS(PartyFormationInsData, teamNum, name, formationId, detailList, masteryBonusList)
};

struct OpponentInfo {
    int themaId = 0;
    int64_t playerId = 0;
    std::string name;
    int64_t exp = 0;
    int favoriteStyleId = 0;
    int64_t totalCombatPower = 0;
    bool weak = false;
    bool destroy = false;
    PartyFormationInsData partyInsData;
    FIELDS(OpponentInfo, themaId, playerId, name, exp, favoriteStyleId, totalCombatPower, weak, destroy,
           partyInsData)
};

}
