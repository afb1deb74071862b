/*
 * Declares const queries that keep no state between calls, so they can be made in any order. The
 * return type tells how a missing row shows up: a MasterRow can be null, a MasterRows list can be
 * empty, and a plain number has a fallback value. TableRows gives the whole table without
 * filtering. Many keys are plain ints, so the compiler can't tell a base character id from a
 * variant or style id.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

// These declarations let the signatures name the row types but leave them incomplete, so code that
// reads a column must also include CharacterRows.h. The rows for levels and style rarity aren't
// listed because their queries return only numbers.
struct CharacterMasterData;
struct AnotherCharacterMasterData;
struct StyleMasterData;
struct CharacterCostumeMasterData;
struct CostumeModelMasterData;
struct ConCharacterGroupMasterData;
struct SDCharacterMasterData;
struct ARCharacterMasterData;
struct PartyStyleActionMasterData;
struct StyleAwakeningMasterData;
struct PotentialReleaseMasterData;
struct PotentialReleaseItemMasterData;
struct MasteryBonusMasterData;
struct PlayerRankMasterData;

// Queries on the playable characters, their styles and their growth; a part of MasterDataAccessor.
class CharacterTables {
public:
    // Expects a base character id. For a variant id, call GetAnotherCharacterMaster first and use
    // the `character_id` of its row.
    MasterRow<CharacterMasterData> GetCharacterMaster(int in_key) const;
    TableRows<CharacterMasterData> GetCharacterMaster() const;
    // The base character of a style.
    MasterRow<CharacterMasterData> GetCharacterMaster(const MasterRow<StyleMasterData>& in_key) const;
    MasterRow<AnotherCharacterMasterData> GetAnotherCharacterMaster(int in_key) const;
    MasterRow<StyleMasterData> GetStyleMaster(int in_key) const;
    // Returns the styles whose `another_character_id` is `in_key`.
    MasterRows<StyleMasterData> GetStyleMasters(int in_key) const;
    MasterRows<StyleMasterData> GetStyleMasterDataList() const;
    int GetStyleRarityMaster(int in_rarity) const;

    MasterRow<CharacterCostumeMasterData> GetCostumeMasterData(int in_costume_id) const;
    MasterRow<CostumeModelMasterData> GetCostumeModelMasterData(int in_model_id) const;
    MasterRows<ConCharacterGroupMasterData> GetConCharacterGroupMasters(int in_key) const;
    TableRows<SDCharacterMasterData> GetSDCharacterMaster() const;
    MasterRow<ARCharacterMasterData> GetARCharacterMasterData(int in_another_character_id) const;
    MasterRow<PartyStyleActionMasterData> GetPartyStyleActionMasterData(int in_style_id) const;

    // The total experience with which a character reaches the level `in_key`; 0 if there is no such level.
    int64_t GetCharacterNextLevelExp(int in_key) const;
    // The reverse of GetCharacterNextLevelExp: the threshold of a level leads back to that level,
    // provided that each level needs more experience than the one before.
    int GetCharacterCurrentLevel(int64_t in_exp) const;
    // The total with which a style of this rarity reaches `in_level` itself, not the level after
    // it; 0 if there is no such row.
    int64_t GetStyleNextLevelExp(int in_level, uint8_t in_rarity) const;
    uint8_t GetStyleGetLevel(int64_t in_exp, uint8_t in_rarity) const;
    MasterRow<StyleAwakeningMasterData> GetStyleAwakeningMaster(uint8_t in_rarity,
                                                                int in_awakening_release_num) const;
    MasterRows<StyleAwakeningMasterData> GetStyleAwakeningMasters(uint8_t in_rarity) const;
    MasterRow<PotentialReleaseMasterData> GetPotentialReleaseMaster(int in_character_id,
                                                                    int in_potential_release_num) const;
    MasterRows<PotentialReleaseMasterData>
    GetPotentialReleaseMasterLessThanOrEqualRank(int in_character_id, int in_potential_release_num) const;
    MasterRows<PotentialReleaseMasterData> GetAllPotentialReleaseMaster(int in_character_id) const;
    MasterRows<PotentialReleaseItemMasterData>
    GetPotentialReleaseItemMaster(int in_potential_release_id) const;
    MasterRows<MasteryBonusMasterData> GetMasteryBonusMasters(int in_key) const;
    // `in_key` is the style type. The level only has to reach `needLevel`, not equal it.
    MasterRow<MasteryBonusMasterData> GetMasteryBonusMaster(int in_key, uint32_t in_level) const;

    // Needs an exact match, so a rank that isn't in the table gives null. GetRankMasterFromExp
    // instead finds the rank for an amount of experience.
    MasterRow<PlayerRankMasterData> GetRankMaster(int in_rank_key) const;
    TableRows<PlayerRankMasterData> GetRankMaster() const;
    MasterRow<PlayerRankMasterData> GetRankMasterFromExp(int in_exp) const;
    // The total experience that the rank needs; -1 if `in_rank` isn't below the number of rows in the table.
    int GetRankTotalExp(int in_rank) const;
    MasterRows<PlayerRankMasterData> GetRankMasterDatasLessThanOrEqualRank(int in_rank) const;
};

}
