/*
 * Declares the read-only lookups for equipment, items, titles, voices and settings. Some calls are
 * meant to be chained: a limit-break row supplies the key for its list of costs, and a style id
 * leads through the style's rarity to its amulets. Results of type MasterRow can be null and must
 * be tested, whereas the two settings methods replace a missing row with a default.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct DifficultyTypeMasterData;
struct DuplicationConvertMasterData;
struct EquipBaseExpMasterData;
struct EquipLevelCapMasterData;
struct EquipLevelMasterData;
struct EquipMasterData;
struct ExpItemMasterData;
struct ExtraAbilityMasterData;
struct ExtraAbilityUpgradeMasterData;
struct HonourMasterData;
struct ItemCondMasterData;
struct ItemMasterData;
struct PieceMasterData;
struct SystemVoiceMasterData;
// The fixed underlying type lets the enum be passed by value here without its list of values. It
// must match the type in the definition.
enum class ItemType : int;

// Queries on equipment, items, titles, voices and settings; a part of MasterDataAccessor.
class ItemTables {
public:
    MasterRow<EquipMasterData> GetEquipMaster(int in_key) const;
    MasterRow<ExtraAbilityMasterData> GetExtraAbilityMaster(int in_key) const;
    MasterRow<EquipLevelMasterData> GetEquipLevelMasterData(int in_level, int in_rarity,
                                                            uint8_t in_equip_type) const;
    // Rarity comes before equipment type, and both are uint8_t, so the compiler accepts them in
    // the wrong order.
    MasterRow<EquipBaseExpMasterData> GetEquipBaseExpMasterData(uint8_t in_rarity,
                                                                uint8_t in_equip_type) const;
    MasterRow<EquipLevelCapMasterData>
    GetEquipLevelCapUnlockMasterData(uint8_t in_release_num, uint8_t in_rarity, uint8_t in_equip_type) const;
    MasterRows<ItemCondMasterData>
    GetEquipLevelCapUnlockItemMasterDatas(int in_equip_level_cap_unlock_id) const;
    MasterRow<ExtraAbilityUpgradeMasterData>
    GetExtraAbilityUpgradeMasterData(uint8_t in_release_num, uint8_t in_rarity, uint8_t in_equip_type) const;
    MasterRow<ItemMasterData> GetItemMaster(int in_key) const;
    // The argument's type selects the overload, as a scoped enum doesn't convert to int.
    // ItemType::Medal gives all items of that type, while a plain 9 looks for the item with id 9.
    MasterRows<ItemMasterData> GetItemMaster(ItemType in_type) const;
    MasterRow<ExpItemMasterData> GetExpItemMaster(int in_key) const;
    MasterRows<ExpItemMasterData> GetExpItemMasterList(int in_key) const;
    MasterRow<ExpItemMasterData> GetExpItemMasterByExpId(int in_key) const;
    MasterRow<PieceMasterData> GetPieceMaster(int in_key) const;
    MasterRow<DuplicationConvertMasterData> GetDuplicationConvertMaster(int in_rarity) const;
    TableRows<HonourMasterData> GetHonourMasterDataArray() const;
    MasterRow<HonourMasterData> GetHonourMasterData(int in_title_id) const;
    MasterRow<DifficultyTypeMasterData> GetDifficultyTypeMasterData(int in_difficulty_type) const;
    MasterRow<SystemVoiceMasterData> GetSystemVoiceMasterData(int in_system_voice_id) const;
    MasterRows<SystemVoiceMasterData> GetSystemVoiceMasterList(int in_another_character_id,
                                                               int in_action) const;
    MasterRows<EquipMasterData> GetEquipMasterForMemorySoul() const;
    // The highest level that `in_exp` reaches; null if this isn't enough for the first level.
    MasterRow<EquipLevelMasterData> GetEquipLevelMasterDataByExp(int64_t in_exp, int in_rarity,
                                                                 uint8_t in_equip_type) const;
    // Takes a style id, unlike GetDuplicationConvertMaster, which expects the rarity itself.
    MasterRow<DuplicationConvertMasterData> GetDuplicationConvertMasterByStyleId(int in_style_id) const;
    // These return 0 or an empty text if there is no such setting.
    int GetSettingMasterInt(const std::string& in_key) const;
    // Returns the text by value, so it stays valid on its own. An empty result doesn't tell a
    // missing setting from one whose value is empty.
    std::string GetSettingMasterStr(const std::string& in_key) const;
};

}
