#pragma once

#include "game/data/ArenaTicketCellData.h"

namespace solvane {

struct AnotherCharacterMasterData;
struct CharacterCostumeMasterData;
struct CostumeModelMasterData;
struct EquipListCellData;
struct EquipParameter;
enum class ModelType;
enum class SoulType;

// The player's characters, styles, costumes, equipment and arena tickets, and the levels of styles and
// equipment.
namespace SystemUtility {

bool HasCharacter(int character_id);
void AddCharacter(int character_id);
bool HasStyle(int style_id);
// Uses the current time as the acquisition date.
void AddStyle(int style_id);
void AddStyle(int style_id, int64_t acquisition_date);
// Returns whether the chosen party has an empty slot, and the player owns a character who isn't in the party.
bool CanAddPartyMember();
void AddCostume(int in_costume_id);
void AddEquipments(const std::vector<ClientAPI::UserInfo::EquipData>& inEquipDatas);
void RemoveEquipments(const std::vector<int64_t>& inInstanceIds);
void SetEquipmentExp(int64_t inInstanceId, int64_t inExp);
void SetEquipmentExtraAbilityReleaseNum(int64_t inInstanceId, int inReleaseNum);
void SetEquipmentReleaseNum(int64_t inInstanceId, int inReleaseNum);
// Sets the player's experience, and with it the player's rank and the rank's bonuses.
void SetPlayerExp(int inExp);
void SetCharacterExp(const std::vector<ClientAPI::CharacterExp>& in_character_exp_list);
void UpdateEquipPartyUseStatus(int64_t in_instance_id, int in_party_num, EquipPatyUseStatusType in_party_type,
                               bool in_is_equip);
std::vector<int64_t> GetPartyEquipInstansIds(int in_party_num);
// After a party's equipment has changed, updates which parties wear the added and removed pieces.
void UpdatePartyEquipPartyUseStatus(int in_party_num, std::vector<int64_t> in_pre_instance_ids,
                                    const std::vector<int64_t>& in_instance_ids);
bool IsEquipableCostume(const MasterRow<CharacterCostumeMasterData>& inCostumeMaster,
                        const MasterRow<AnotherCharacterMasterData>& inAnotherCharacterMaster);
// The models that a costume is made of.
std::map<ModelType, MasterRow<CostumeModelMasterData>> GetCostumeModels(int in_costume_id);

// Levels of styles.
int GetStyleMaxLevel(uint8_t rarity);
int GetStyleMaxLevel(uint8_t rarity, int awakening);

// Equipment: types, slots and levels.
SoulType CastToSoulType(uint8_t inSoulType);
SoulType GetSoulType(int inEquipId);
SoulType GetSlotSoulType(int inSlotIndex);
// Splits equipment slots into the normal slots 1 to 5, and the slots 6 and 7 for memory souls. In
// `outMemory`, slots 6 and 7 have the numbers 1 and 2.
void SoulTypeByCondition(const std::vector<ClientAPI::StyleEquipData>& inSource,
                         std::vector<ClientAPI::StyleEquipData>& outNormal,
                         std::vector<ClientAPI::StyleEquipData>& outMemory);
int GetEquipMaxLevel(uint8_t inLimitBreakNum, uint8_t inRarity, SoulType inSoulType);
int GetEquipMaxLevel(uint8_t inRarity, SoulType inSoulType);
bool IsEquipMaxLevel(const EquipParameter& inEquipParameter, uint8_t inRarity, SoulType inSoulType);
bool IsEquipMaxLevel(int inLevel, uint8_t inCapUnlockNum, uint8_t inRarity, SoulType inSoulType);
// Returns the ids of the best pieces that no other character wears, for the slots 1 to 7. An id of 0 leaves
// the slot empty.
std::vector<int64_t> GetEquipRecommend(const std::vector<EquipListCellData>& inList, int inStyleId);
// Sets the level of a piece of equipment from its experience.
void CalcEquipmentLevel(EquipParameter& equipParameter);

// Arena tickets.
void AddArenaTicketInfo(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo);
void AddArenaTicketInfo(const std::vector<ClientAPI::ArenaTicketInfo>& inArenaTicketInfos);
void RemoveArenaTicketInfo(const std::string& inTicketId);
bool CheckHaveArenaTicket(const std::string& inTicketId);
bool IsCreatableArebaTicket();
int GetArenaEnemyPower(int inEnemyId);
std::string GetArenaShareCountString(int64_t inShareCnt);
ArenaTicketCellData CreateArenaTicketListCellData(const ClientAPI::ArenaTicketInfo& inArenaTicketInfo,
                                                  bool inIsCalcPower);
// Returns the cost of a battle with an arena ticket. Before the first victory, the player's own ticket is
// free, and another player's ticket costs reputation points. After that (`clear`), each battle costs retry
// points or gems.
ArenaBattleCost GetArenaBattleCost(ClientAPI::ArenaTicketGrade grade, ClientAPI::ArenaTicletGetType getType,
                                   bool clear);

}

}
