/*
 * Holds the rows of the master tables about playable characters: variants, styles, costumes, level
 * curves, potential releases and player ranks. Rows refer to each other by integer id, so a style
 * leads to a variant and the variant to its base character, which takes two lookups. Each struct
 * ends with a FIELDS list that repeats its members by name, so a new column has to be added in
 * both places. Where a column named `character_id` or `characterId` holds a variant id instead,
 * the member is private and an accessor with the accurate name reads it.
 */
#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// None is 0 and Max is 4, one past the last real type. StyleMasterData and MasteryBonusMasterData
// store the type as a plain integer, so the compiler doesn't check their values against this enum.
enum class StyleType { None, Attack, Defense, Support, Max };
// The advantage of one style type over another.
enum class Compatibility { None, Advantage, DisAdvantage };
// Here the first value is NotEquip, and None comes just before Max. In the two enums below, None
// is the first value, so a zero means something different there.
NAMED_ENUM(CostumeType, NotEquip, Style, TandB, Tops, Bottoms, Glasses, Head, None, Max)
NAMED_ENUM(ModelDivisionType, None, Style, TAndBSet, TAndB)
NAMED_ENUM(ModelType, None, Style, TAndBSet, Tops, Bottoms, Glasses, Head, Face, Max)

// A character, with the stats at level 1 (`min_…`) and at the highest level (`max_…`).
struct CharacterMasterData {
    int character_id = 0;
    std::string name;
    uint32_t migrateId = 0;
    int min_hp = 0, max_hp = 0;
    int min_atk = 0, max_atk = 0;
    int min_def = 0, max_def = 0;
    int min_critical_chance = 0, max_critical_chance = 0;
    int min_critical_damage = 0, max_critical_damage = 0;
    int min_guarding_power = 0, max_guarding_power = 0;
    int min_critical_ratio = 0, max_critical_ratio = 0;
    int sp_gauge = 100;
    int move_agi = 0;
    uint8_t genderType = 0;
    FIELDS(CharacterMasterData, character_id, name, migrateId, min_hp, max_hp, min_atk, max_atk, min_def,
           max_def, min_critical_chance, max_critical_chance, min_critical_damage, max_critical_damage,
           min_guarding_power, max_guarding_power, min_critical_ratio, max_critical_ratio, sp_gauge, move_agi,
           genderType)
};

// A variant of a character. Each style belongs to one variant.
struct AnotherCharacterMasterData {
    int another_character_id = 0;
    // The base character. CharacterTables::GetCharacterMaster uses this id for its second lookup
    // when it starts from a style.
    int character_id = 0;
    std::string iconId;
    int size = 0;
    int exclusiveBone = 0;
    FIELDS(AnotherCharacterMasterData, another_character_id, character_id, iconId, size, exclusiveBone)
};

// A style of a character variant. Its stats grow in two ways: the `rev` columns are percentages
// and the others are added amounts, so the two kinds can't be mixed in one sum.
struct StyleMasterData {
    int style_id = 0;
    std::string name;
    std::string text_id;
    // An int and not a StyleType, so a comparison with the enum needs a cast.
    int style_type = 0;
    // The rows for style levels and awakenings have no style id. They are keyed by rarity, so
    // styles of equal rarity share the same level curve and awakening steps.
    uint8_t rarity = 0;
    int costume_id = 0;
    std::string cut_in_image_addressable_name;
    int skill_set_id = 0;
    // Percentages by which the style raises the character's stats: `min` at the style's first level, `max` at
    // its highest level.
    int min_rev_hp = 0, max_rev_hp = 0;
    int min_rev_atk = 0, max_rev_atk = 0;
    int min_rev_def = 0, max_rev_def = 0;
    int min_rev_critical = 0, max_rev_critical = 0;
    int min_rev_guarding_power = 0, max_rev_guarding_power = 0;
    int min_rev_critical_damage = 0, max_rev_critical_damage = 0;
    int min_rev_skill = 0, max_rev_skill = 0;
    // Values that the style adds to other stats: `min` at the first level, `max` at the highest level.
    int min_piercing_def = 0, max_piercing_def = 0;
    // An added amount, unlike `min_rev_guarding_power` and `max_rev_guarding_power` above, which
    // are percentages for the same stat.
    int min_guarding_power = 0, max_guarding_power = 0;
    int min_rst_injured = 0, max_rst_injured = 0;
    int min_rst_fear = 0, max_rst_fear = 0;
    int min_rst_critical = 0, max_rst_critical = 0;
    int min_rst_skill = 0, max_rst_skill = 0;
    // From here on the numeric columns start at values other than 0, and a default-constructed row
    // keeps them.
    int guard_elevation_angle = 360;
    int recovery_after_guard_break = 5;
    int recovery_after_guard = 20;
    int maximum_guard_gauge = 200;
    int guard_gauge_cost = 5;
    int step_guard_gauge_cost = 10;
    std::string overrideMotionAddressableName;
    int hate = 10;

    // The variant id under its accurate name. CharacterTables::GetStyleMasters filters on this
    // function, because the member itself is private. Don't use the result as a key into
    // CharacterMasterData; it is a key into AnotherCharacterMasterData.
    int another_character_id() const { return character_id; }

private:
    // Despite its name, this column contains the id of a row in AnotherCharacterMasterData.
    int character_id = 0;

public:
    // The list names the private member `character_id`, not the accessor, so renaming the member
    // would also change the name listed here.
    FIELDS(StyleMasterData, style_id, name, text_id, character_id, style_type, rarity, costume_id,
           cut_in_image_addressable_name, skill_set_id, min_rev_hp, max_rev_hp, min_rev_atk, max_rev_atk,
           min_rev_def, max_rev_def, min_rev_critical, max_rev_critical, min_rev_guarding_power,
           max_rev_guarding_power, min_rev_critical_damage, max_rev_critical_damage, min_rev_skill,
           max_rev_skill, min_piercing_def, max_piercing_def, min_guarding_power, max_guarding_power,
           min_rst_injured, max_rst_injured, min_rst_fear, max_rst_fear, min_rst_critical, max_rst_critical,
           min_rst_skill, max_rst_skill, guard_elevation_angle, recovery_after_guard_break,
           recovery_after_guard, maximum_guard_gauge, guard_gauge_cost, step_guard_gauge_cost,
           overrideMotionAddressableName, hate)
};

struct StyleRarityMasterData {
    int rarity = 0;
    int pieceNum = 0;
    FIELDS(StyleRarityMasterData, rarity, pieceNum)
};

struct CharacterCostumeMasterData {
    int costumeId = 0;
    // The group of characters who can wear the costume; 0 if all characters can.
    int conCharacterGroupId = 0;
    CostumeType costumeType = CostumeType::NotEquip;
    ModelDivisionType costumeTopType = ModelDivisionType::None;
    int head = 0, face = 0, top = 0, bottom = 0, glasses = 0;
    int accessory = 0;
    FIELDS(CharacterCostumeMasterData, costumeId, conCharacterGroupId, costumeType, costumeTopType, head,
           face, top, bottom, glasses, accessory)
};

struct CostumeModelMasterData {
    int modelId = 0;
    ModelType modelType = ModelType::None;
    std::string addressable;
    FIELDS(CostumeModelMasterData, modelId, modelType, addressable)
};

// One member of a character group. The rows with the same `conCharacterGroupId` form the group, so
// a group of three takes three rows. A costume with group 0 is open to all characters, so handle 0
// before searching here: an empty result would read as nobody.
struct ConCharacterGroupMasterData {
    int conCharacterGroupId = 0;
    // The group lists variants and not base characters, although the column is called
    // `characterId`.
    int anotherCharacterId() const { return characterId; }

private:
    int characterId = 0;

public:
    FIELDS(ConCharacterGroupMasterData, conCharacterGroupId, characterId)
};

struct SDCharacterMasterData {
    std::string addressable_path;
    FIELDS(SDCharacterMasterData, addressable_path)
};

struct ARCharacterMasterData {
    int styleId = 0;
    std::string normalMotion, normalFacial;
    std::string joyMotion, joyFacial;
    std::string angerMotion, angerFacial;
    std::string sorrowMotion, sorrowFacial;
    // The key by which CharacterTables::GetARCharacterMasterData finds the row. It is a variant
    // id, like the one in StyleMasterData.
    int anotherCharacterId() const { return characterId; }

private:
    int characterId = 0;

public:
    FIELDS(ARCharacterMasterData, characterId, styleId, normalMotion, normalFacial, joyMotion, joyFacial,
           angerMotion, angerFacial, sorrowMotion, sorrowFacial)
};

struct PartyStyleActionMasterData {
    int styleId = 0;
    std::string selectMotionId;
    std::string decisionMotionId;
    FIELDS(PartyStyleActionMasterData, styleId, selectMotionId, decisionMotionId)
};

// A character level. `exp` is the total experience with which a character reaches the level.
struct CharacterLevelMasterData {
    int character_level_id = 0;
    int level = 0;
    int64_t exp = 0;
    FIELDS(CharacterLevelMasterData, character_level_id, level, exp)
};

// A level on the curve of one rarity. The level number repeats from rarity to rarity, so a row is
// identified by both columns together. `exp` is a running total, which GetStyleGetLevel compares
// directly with the experience of a style.
struct StyleLevelMasterData {
    uint8_t rarity = 0;
    // Eight bits wide, so a style level can't go above 255.
    uint8_t level = 0;
    int64_t exp = 0;
    FIELDS(StyleLevelMasterData, rarity, level, exp)
};

// One awakening step for styles of a rarity. The step number alone doesn't identify a row; it
// needs the rarity too.
struct StyleAwakeningMasterData {
    uint8_t rarity = 0;
    int awakeningReleaseNum = 0;
    int levelCap = 0;
    int pieceNum = 0;
    FIELDS(StyleAwakeningMasterData, rarity, awakeningReleaseNum, levelCap, pieceNum)
};

// One release step of a character. `potential_release_num` is the step, while
// `potential_release_id` identifies the row and is what the item rows refer to.
struct PotentialReleaseMasterData {
    int potential_release_id = 0;
    int character_id = 0;
    int potential_release_num = 0;
    // Which stat the release raises: 1 = HP, 2 = attack, 3 = defence.
    int potential_release_type = 0;
    int value = 0;
    FIELDS(PotentialReleaseMasterData, potential_release_id, character_id, potential_release_num,
           potential_release_type, value)
};

// An item needed for a release step. A step that needs several kinds of item has several rows with
// the same `potential_release_id`.
struct PotentialReleaseItemMasterData {
    int potential_release_item_id = 0;
    int potential_release_id = 0;
    int item_type = 0;
    int item_id = 0;
    int item_num = 0;
    FIELDS(PotentialReleaseItemMasterData, potential_release_item_id, potential_release_id, item_type,
           item_id, item_num)
};

// A stat bonus for one style type, with `needLevel` as its threshold. GetMasteryBonusMaster picks
// a single row, the last one reached, and doesn't add up the rows below it.
struct MasteryBonusMasterData {
    int masteryBonusId = 0;
    int rank = 0;
    int needLevel = 0;
    uint8_t styleType = 0;
    int hpBonus = 0, atkBonus = 0, defBonus = 0;
    FIELDS(MasteryBonusMasterData, masteryBonusId, rank, needLevel, styleType, hpBonus, atkBonus, defBonus)
};

struct PlayerRankMasterData {
    int rank = 0;
    // A total counted from the start, not the distance from the previous rank. It is an int,
    // whereas the level tables use 64 bits for `exp`.
    int need_experience = 0;
    int hp_bonus = 0, atk_bonus = 0, def_bonus = 0;
    FIELDS(PlayerRankMasterData, rank, need_experience, hp_bonus, atk_bonus, def_bonus)
};

}
