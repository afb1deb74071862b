/*
 * Answers each query from tables that live in this file and are shared by all ItemTables objects,
 * which is why a temporary object serves as well as a lasting one. Most methods are a single
 * search: First gives one row or null, and All gives the list of matches. The others build on such
 * a search: they sort the matches and pick one by experience, go from a style to its rarity and on
 * to the amulets, or turn a setting's text into a number.
 */
#include "game/data/master/ItemTables.h"

#include "engine/core/Values.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/CharacterTables.h"
#include "game/data/master/ItemRows.h"

namespace solvane {
namespace {

// The string carries the table's name, and the variable is just a local handle that can be spelled
// differently, as honor_master is for "HonourMaster". The unnamed namespace keeps the handles
// private to this file, so other code has to go through ItemTables.
MasterTable<EquipMasterData> equipment("EquipMaster");
MasterTable<EquipLevelMasterData> equip_level("EquipLevelMaster");
MasterTable<EquipBaseExpMasterData> equip_base_exp("EquipBaseExpMaster");
MasterTable<EquipLevelCapMasterData> equip_level_cap("EquipLevelCapMaster");
MasterTable<ItemCondMasterData> item_cond("ItemCondMaster");
MasterTable<ExtraAbilityMasterData> extra_ability("ExtraAbilityMaster");
MasterTable<ExtraAbilityUpgradeMasterData> extra_ability_upgrade("ExtraAbilityUpgradeMaster");
MasterTable<ItemMasterData> item("ItemMaster");
MasterTable<ExpItemMasterData> exp_item("ExpItemMaster");
MasterTable<PieceMasterData> piece("PieceMaster");
MasterTable<DuplicationConvertMasterData> duplication_convert("DuplicationConvertMaster");
MasterTable<HonourMasterData> honor_master("HonourMaster");
MasterTable<DifficultyTypeMasterData> difficulty_type("DifficultyTypeMaster");
MasterTable<SystemVoiceMasterData> system_voice_master("SystemVoiceMaster");
MasterTable<SettingMasterData> setting_master("SettingMaster");

}

MasterRow<EquipMasterData> ItemTables::GetEquipMaster(int in_key) const {
    return equipment.First<&EquipMasterData::equipId>(in_key);
}

MasterRow<ExtraAbilityMasterData> ItemTables::GetExtraAbilityMaster(int in_key) const {
    return extra_ability.First<&ExtraAbilityMasterData::extraAbilityId>(in_key);
}

MasterRow<EquipLevelMasterData> ItemTables::GetEquipLevelMasterData(int in_level, int in_rarity,
                                                                    uint8_t in_equip_type) const {
    // The values must follow the order of the columns in the angle brackets, which differs from
    // the order of the parameters. All of them are integers, so a swap would compile and search
    // for the wrong row. For example, level 10, rarity 4 and type 1 are passed on as 1, 10, 4.
    return equip_level
        .First<&EquipLevelMasterData::equipType, &EquipLevelMasterData::level, &EquipLevelMasterData::rarity>(
            in_equip_type, in_level, in_rarity);
}

MasterRow<EquipBaseExpMasterData> ItemTables::GetEquipBaseExpMasterData(uint8_t in_rarity,
                                                                        uint8_t in_equip_type) const {
    return equip_base_exp.First<&EquipBaseExpMasterData::equip_type, &EquipBaseExpMasterData::rarity>(
        in_equip_type, in_rarity);
}

// Finds the step for one type, rarity and release number. The `condId` of the row found is the key
// for GetEquipLevelCapUnlockItemMasterDatas, which lists the items to pay; the currency is in the
// row itself.
MasterRow<EquipLevelCapMasterData> ItemTables::GetEquipLevelCapUnlockMasterData(uint8_t in_release_num,
                                                                                uint8_t in_rarity,
                                                                                uint8_t in_equip_type) const {
    return equip_level_cap.First<&EquipLevelCapMasterData::equipType, &EquipLevelCapMasterData::releaseNum,
                                 &EquipLevelCapMasterData::rarity>(in_equip_type, in_release_num, in_rarity);
}

MasterRows<ItemCondMasterData>
ItemTables::GetEquipLevelCapUnlockItemMasterDatas(int in_equip_level_cap_unlock_id) const {
    // The key is compared with `condId`, so pass that column of the limit-break row and not its
    // `equipLevelCapId`.
    return item_cond.All<&ItemCondMasterData::condId>(in_equip_level_cap_unlock_id);
}

MasterRow<ExtraAbilityUpgradeMasterData>
ItemTables::GetExtraAbilityUpgradeMasterData(uint8_t in_release_num, uint8_t in_rarity,
                                             uint8_t in_equip_type) const {
    return extra_ability_upgrade
        .First<&ExtraAbilityUpgradeMasterData::equipType, &ExtraAbilityUpgradeMasterData::releaseNum,
               &ExtraAbilityUpgradeMasterData::rarity>(in_equip_type, in_release_num, in_rarity);
}

MasterRow<ItemMasterData> ItemTables::GetItemMaster(int in_key) const {
    return item.First<&ItemMasterData::item_id>(in_key);
}

MasterRows<ItemMasterData> ItemTables::GetItemMaster(ItemType in_type) const {
    return item.All<&ItemMasterData::item_type>(in_type);
}

// The key is the id of the item, not of the experience row. GetExpItemMasterByExpId searches by
// the latter.
MasterRow<ExpItemMasterData> ItemTables::GetExpItemMaster(int in_key) const {
    return exp_item.First<&ExpItemMasterData::item_id>(in_key);
}

// Use this one when an item may have several rows, for instance one per target type, because
// GetExpItemMaster gives just one of them.
MasterRows<ExpItemMasterData> ItemTables::GetExpItemMasterList(int in_key) const {
    return exp_item.All<&ExpItemMasterData::item_id>(in_key);
}

MasterRow<ExpItemMasterData> ItemTables::GetExpItemMasterByExpId(int in_key) const {
    return exp_item.First<&ExpItemMasterData::exp_item_id>(in_key);
}

MasterRow<PieceMasterData> ItemTables::GetPieceMaster(int in_key) const {
    return piece.First<&PieceMasterData::piece_id>(in_key);
}

MasterRow<DuplicationConvertMasterData> ItemTables::GetDuplicationConvertMaster(int in_rarity) const {
    return duplication_convert.First<&DuplicationConvertMasterData::style_rarity>(in_rarity);
}

// Hands out the whole table without filtering or sorting, so applying `displayOrder` is left to
// the caller.
TableRows<HonourMasterData> ItemTables::GetHonourMasterDataArray() const { return honor_master.data(); }

MasterRow<HonourMasterData> ItemTables::GetHonourMasterData(int in_title_id) const {
    return honor_master.First<&HonourMasterData::title_id>(in_title_id);
}

MasterRow<DifficultyTypeMasterData> ItemTables::GetDifficultyTypeMasterData(int in_difficulty_type) const {
    return difficulty_type.First<&DifficultyTypeMasterData::difficultyType>(in_difficulty_type);
}

MasterRow<SystemVoiceMasterData> ItemTables::GetSystemVoiceMasterData(int in_system_voice_id) const {
    return system_voice_master.First<&SystemVoiceMasterData::system_voice_id>(in_system_voice_id);
}

MasterRows<SystemVoiceMasterData> ItemTables::GetSystemVoiceMasterList(int in_another_character_id,
                                                                       int in_action) const {
    // The first key is an accessor function, because the column behind it is private. Costumes
    // aren't compared: lines for any costume (0) and lines for a particular one come back
    // together, and the caller has to check `costume_id`.
    return system_voice_master
        .All<&SystemVoiceMasterData::another_character_id, &SystemVoiceMasterData::action>(
            in_another_character_id, in_action);
}

MasterRows<EquipMasterData> ItemTables::GetEquipMasterForMemorySoul() const {
    // SoulType::Memory has the value 2, as it follows Normal = 1, so this selects the rows whose
    // `equipType` is 2.
    return equipment.All<&EquipMasterData::equipType>(SoulType::Memory);
}

MasterRow<EquipLevelMasterData> ItemTables::GetEquipLevelMasterDataByExp(int64_t in_exp, int in_rarity,
                                                                         uint8_t in_equip_type) const {
    // Experience needs differ by type and rarity, so the rows of other equipment must be left out
    // before levels are compared.
    auto rows = equip_level.All<&EquipLevelMasterData::equipType, &EquipLevelMasterData::rarity>(
        in_equip_type, in_rarity);
    // LastReached depends on the order of the rows, so they are put in ascending level first. This
    // relies on `exp` rising with the level. If levels 1, 2 and 3 need 0, 100 and 300, an `in_exp`
    // of 150 gives the row of level 2.
    rows.SortBy<&EquipLevelMasterData::level>();
    return rows.LastReached<&EquipLevelMasterData::exp>(in_exp);
}

MasterRow<DuplicationConvertMasterData>
ItemTables::GetDuplicationConvertMasterByStyleId(int in_style_id) const {
    // The amulet table is keyed by rarity and knows no styles, so the style's own row is needed
    // first. The result is null if the style is unknown or if its rarity has no row.
    auto style = CharacterTables().GetStyleMaster(in_style_id);
    return style ? GetDuplicationConvertMaster(style->rarity) : nullptr;
}

int SettingMasterData::GetIntValue() const {
    int number = 0;
    // StoreText writes the parsed number through the pointer and reports success, so `number` is
    // used only when it returns true.
    if (StoreText(TypeInfoOf<int>::type, &number, value)) return number;
    log::Warning("[Error] Failed to parse '{}' to an integer.", value);
    return 0;
}

int ItemTables::GetSettingMasterInt(const std::string& in_key) const {
    auto row = setting_master.First<&SettingMasterData::id>(in_key);
    // A result of 0 can mean a missing row, a text that is no number or a stored 0. Only the
    // second of these logs a warning here.
    return row ? row->GetIntValue() : 0;
}

std::string ItemTables::GetSettingMasterStr(const std::string& in_key) const {
    auto row = setting_master.First<&SettingMasterData::id>(in_key);
    return row ? row->value : "";
}

}
