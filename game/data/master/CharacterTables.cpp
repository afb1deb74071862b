/*
 * Answers queries from table objects that live at file level, so CharacterTables has no data of
 * its own and its instances all read the same rows. Simple getters match one or two columns and
 * return the first matching row or a list of them. Level, mastery and rank queries look for the
 * last threshold reached, so row order matters: some sort their list first, while others rely on
 * the order of the table. A missing row comes back as null or as an empty list, and queries that
 * return a number fall back to 0, 1 or -1.
 */
#include "game/data/master/CharacterTables.h"

#include "game/data/master/CharacterRows.h"

namespace solvane {
namespace {

// The string names the master table that each object stands for. The unnamed namespace keeps the
// objects private to this file, so other code goes through the methods below.
MasterTable<CharacterMasterData> character("CharacterMaster");
MasterTable<AnotherCharacterMasterData> another_character("AnotherCharacterMaster");
MasterTable<StyleMasterData> style("StyleMaster");
MasterTable<StyleRarityMasterData> style_rarity_master("StyleRarityMaster");
MasterTable<CharacterCostumeMasterData> costume("CharacterCostumeMaster");
MasterTable<CostumeModelMasterData> costume_model("CostumeModelMaster");
MasterTable<ConCharacterGroupMasterData> con_character_group("ConCharacterGroupMaster");
MasterTable<SDCharacterMasterData> sd_character_master("SDCharacterMaster");
MasterTable<ARCharacterMasterData> ar_character("ARCharacterMaster");
MasterTable<PartyStyleActionMasterData> party_style_action("PartyStyleActionMaster");
MasterTable<CharacterLevelMasterData> character_level("CharacterLevelMaster");
MasterTable<StyleLevelMasterData> style_level("StyleLevelMaster");
MasterTable<StyleAwakeningMasterData> style_awakening("StyleAwakeningMaster");
MasterTable<PotentialReleaseMasterData> potential_release("PotentialReleaseMaster");
MasterTable<PotentialReleaseItemMasterData> Potential_release_item("PotentialReleaseItemMaster");
MasterTable<MasteryBonusMasterData> mastery_bonus("MasteryBonusMaster");
MasterTable<PlayerRankMasterData> rank_master("PlayerRankMaster");

}

// `First` takes the column to search as a template argument. The result is null if no row has the
// key, so callers must test it before reading a column.
MasterRow<CharacterMasterData> CharacterTables::GetCharacterMaster(int in_key) const {
    return character.First<&CharacterMasterData::character_id>(in_key);
}

TableRows<CharacterMasterData> CharacterTables::GetCharacterMaster() const { return character.data(); }

// Follows the style to its variant and the variant to its base character, and gives null if either
// link is missing. For example, a style with variant id 12, whose variant row has `character_id`
// 3, gives character 3. Passing the style's id straight to the int overload would compile, but it
// would treat a variant id as a character id.
MasterRow<CharacterMasterData>
CharacterTables::GetCharacterMaster(const MasterRow<StyleMasterData>& in_key) const {
    auto variant = in_key ? GetAnotherCharacterMaster(in_key->another_character_id()) : nullptr;
    return variant ? GetCharacterMaster(variant->character_id) : nullptr;
}

MasterRow<AnotherCharacterMasterData> CharacterTables::GetAnotherCharacterMaster(int in_key) const {
    return another_character.First<&AnotherCharacterMasterData::another_character_id>(in_key);
}

MasterRow<StyleMasterData> CharacterTables::GetStyleMaster(int in_key) const {
    return style.First<&StyleMasterData::style_id>(in_key);
}

// Filters on the accessor because the column behind it is private. `in_key` is a variant id, so
// collecting the styles of a base character takes one call for each of its variants.
MasterRows<StyleMasterData> CharacterTables::GetStyleMasters(int in_key) const {
    return style.All<&StyleMasterData::another_character_id>(in_key);
}

MasterRows<StyleMasterData> CharacterTables::GetStyleMasterDataList() const { return style.AllRows(); }

// Returns the piece count and not a row, despite the name. A result of 0 can mean an unknown
// rarity or a row whose count is 0.
int CharacterTables::GetStyleRarityMaster(int in_rarity) const {
    auto row = style_rarity_master.First<&StyleRarityMasterData::rarity>(in_rarity);
    return row ? row->pieceNum : 0;
}

MasterRow<CharacterCostumeMasterData> CharacterTables::GetCostumeMasterData(int in_costume_id) const {
    return costume.First<&CharacterCostumeMasterData::costumeId>(in_costume_id);
}

MasterRow<CostumeModelMasterData> CharacterTables::GetCostumeModelMasterData(int in_model_id) const {
    return costume_model.First<&CostumeModelMasterData::modelId>(in_model_id);
}

MasterRows<ConCharacterGroupMasterData> CharacterTables::GetConCharacterGroupMasters(int in_key) const {
    return con_character_group.All<&ConCharacterGroupMasterData::conCharacterGroupId>(in_key);
}

TableRows<SDCharacterMasterData> CharacterTables::GetSDCharacterMaster() const {
    return sd_character_master.data();
}

// Matches the variant only. The row's `styleId` isn't compared, so it has no influence on which
// row is returned.
MasterRow<ARCharacterMasterData>
CharacterTables::GetARCharacterMasterData(int in_another_character_id) const {
    return ar_character.First<&ARCharacterMasterData::anotherCharacterId>(in_another_character_id);
}

MasterRow<PartyStyleActionMasterData> CharacterTables::GetPartyStyleActionMasterData(int in_style_id) const {
    return party_style_action.First<&PartyStyleActionMasterData::styleId>(in_style_id);
}

// `in_key` is the level to be reached, so pass the current level plus 1 for the next threshold.
// Beyond the last level the result is 0; check for that before subtracting, or a character with
// 500 experience would seem to need -500 more.
int64_t CharacterTables::GetCharacterNextLevelExp(int in_key) const {
    auto row = character_level.First<&CharacterLevelMasterData::level>(in_key);
    return row ? row->exp : 0;
}

// Goes through the whole table and overwrites `level` at each threshold that is reached, so the
// rows must be in rising order. With thresholds 0, 100 and 250 for levels 1 to 3, an `in_exp` of
// 180 sets 1, then 2, and fails at 250, which gives 2. If no threshold is reached, the result is
// 0, whereas GetStyleGetLevel falls back to 1.
int CharacterTables::GetCharacterCurrentLevel(int64_t in_exp) const {
    int level = 0;
    for (const CharacterLevelMasterData& row : character_level.data())
        if (row.exp <= in_exp) level = row.level;
    return level;
}

int64_t CharacterTables::GetStyleNextLevelExp(int in_level, uint8_t in_rarity) const {
    // The values must follow the same order as the columns in the template arguments. All are
    // integers, so a swapped pair would still compile and match the wrong rows.
    auto row =
        style_level.First<&StyleLevelMasterData::level, &StyleLevelMasterData::rarity>(in_level, in_rarity);
    return row ? row->exp : 0;
}

// Narrows the table to one rarity first, because the thresholds of other rarities belong to
// different curves. With thresholds 0, 50 and 120 for levels 1 to 3, an `in_exp` of 119 gives
// level 2. An unknown rarity, or experience below the first threshold, gives 1.
uint8_t CharacterTables::GetStyleGetLevel(int64_t in_exp, uint8_t in_rarity) const {
    auto rows = style_level.All<&StyleLevelMasterData::rarity>(in_rarity);
    // `LastReached` depends on the order of the list, so the sort has to come first. Sorting by
    // level is enough as long as `exp` rises with the level.
    rows.SortBy<&StyleLevelMasterData::level>();
    auto reached = rows.LastReached<&StyleLevelMasterData::exp>(in_exp);
    return reached ? reached->level : 1;
}

// Takes the rarity first, while GetStyleNextLevelExp takes it last. Mixed-up arguments compile,
// since both are integers.
MasterRow<StyleAwakeningMasterData>
CharacterTables::GetStyleAwakeningMaster(uint8_t in_rarity, int in_awakening_release_num) const {
    return style_awakening
        .First<&StyleAwakeningMasterData::rarity, &StyleAwakeningMasterData::awakeningReleaseNum>(
            in_rarity, in_awakening_release_num);
}

MasterRows<StyleAwakeningMasterData> CharacterTables::GetStyleAwakeningMasters(uint8_t in_rarity) const {
    return style_awakening.All<&StyleAwakeningMasterData::rarity>(in_rarity);
}

MasterRow<PotentialReleaseMasterData>
CharacterTables::GetPotentialReleaseMaster(int in_character_id, int in_potential_release_num) const {
    return potential_release
        .First<&PotentialReleaseMasterData::character_id, &PotentialReleaseMasterData::potential_release_num>(
            in_character_id, in_potential_release_num);
}

// Fetches all steps of the character and then removes those above the limit, which is itself
// included. With steps 1 to 5 and a limit of 3, steps 1, 2 and 3 remain.
MasterRows<PotentialReleaseMasterData>
CharacterTables::GetPotentialReleaseMasterLessThanOrEqualRank(int in_character_id,
                                                              int in_potential_release_num) const {
    auto rows = GetAllPotentialReleaseMaster(in_character_id);
    rows.EraseIf([&](auto& row) { return row.potential_release_num > in_potential_release_num; });
    return rows;
}

MasterRows<PotentialReleaseMasterData>
CharacterTables::GetAllPotentialReleaseMaster(int in_character_id) const {
    return potential_release.All<&PotentialReleaseMasterData::character_id>(in_character_id);
}

// Expects the `potential_release_id` of a row, not a step number. Get the row from
// GetPotentialReleaseMaster first and pass its id here.
MasterRows<PotentialReleaseItemMasterData>
CharacterTables::GetPotentialReleaseItemMaster(int in_potential_release_id) const {
    return Potential_release_item.All<&PotentialReleaseItemMasterData::potential_release_id>(
        in_potential_release_id);
}

MasterRows<MasteryBonusMasterData> CharacterTables::GetMasteryBonusMasters(int in_key) const {
    return mastery_bonus.All<&MasteryBonusMasterData::styleType>(in_key);
}

// Picks the bonus with the highest `needLevel` that `in_level` reaches. With thresholds 10, 30 and
// 60, level 45 gives the row for 30, and level 9 gives null, so there is no bonus yet.
MasterRow<MasteryBonusMasterData> CharacterTables::GetMasteryBonusMaster(int in_key,
                                                                         uint32_t in_level) const {
    auto rows = GetMasteryBonusMasters(in_key);
    rows.SortBy<&MasteryBonusMasterData::needLevel>();
    return rows.LastReached<&MasteryBonusMasterData::needLevel>(in_level);
}

MasterRow<PlayerRankMasterData> CharacterTables::GetRankMaster(int in_rank_key) const {
    return rank_master.First<&PlayerRankMasterData::rank>(in_rank_key);
}

TableRows<PlayerRankMasterData> CharacterTables::GetRankMaster() const { return rank_master.data(); }

// Searches the rows in table order without sorting them, so the table must list the ranks by
// rising `need_experience`.
MasterRow<PlayerRankMasterData> CharacterTables::GetRankMasterFromExp(int in_exp) const {
    return rank_master.AllRows().LastReached<&PlayerRankMasterData::need_experience>(in_exp);
}

// Compares the rank with the row count before it searches: with 100 rows, rank 99 is looked up and
// rank 100 gives -1. If the table skips a rank, the nearest lower one supplies the total. Callers
// must test for -1 before they calculate with the result.
int CharacterTables::GetRankTotalExp(int in_rank) const {
    if (in_rank >= int(rank_master.data().size())) return -1;
    auto reached = rank_master.AllRows().LastReached<&PlayerRankMasterData::rank>(in_rank);
    return reached ? reached->need_experience : 0;
}

// Includes `in_rank` itself. Each row is tested separately, so this works for any table order,
// unlike the threshold searches above.
MasterRows<PlayerRankMasterData> CharacterTables::GetRankMasterDatasLessThanOrEqualRank(int in_rank) const {
    return rank_master.AllWhere([&](const PlayerRankMasterData& row) { return row.rank <= in_rank; });
}

}
