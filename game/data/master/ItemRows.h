#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

NAMED_ENUM(ItemType, None = 0, QuestConsump = 1, QuestSkipTicket = 2, Experience = 3, Event = 4, Stone = 5,
           FriendPoint = 7, Amulet = 8, Medal = 9, CharacterExchangeTicket = 10, Piece = 11, Currency = 12,
           GachaTicket = 13, SkillAbilityUpgrade = 14, PotentialRelease = 15, EquipUpgrade = 16, Title = 17,
           DailyPack = 18, FieldShopItem = 19, Passport = 20, TutorialFlag = 21, TeamConflictPoint = 24,
           ArenaPoint = 25, ArenaReputationPoint = 26, ArenaRetryPoint = 27, PlayerExperience = 28,
           EventMarathonSkipTicket = 29, Style = 101, Equip = 102, Costume = 103)
enum class SoulType { Normal = 1, Memory };
NAMED_ENUM(ExpTargetType, None, Character, Style)

// A kind of equipment.
struct EquipMasterData {
    int equipId = 0;
    std::string nameId, text_id, iconId, rectangleIconId;
    int minHpValue = 0, maxHpValue = 0, minAtkValue = 0, maxAtkValue = 0, minDefValue = 0;
    int maxDefValue = 0, minCriticalChanceValue = 0, maxCriticalChanceValue = 0;
    int minCriticalDamageValue = 0, maxCriticalDamageValue = 0, minCriticalRatioValue = 0;
    int maxCriticalRatioValue = 0, extraAbilityId1 = 0, extraAbilityId2 = 0, extraAbilityId3 = 0;
    uint8_t rarity = 0, equipType = 0;
    // The type of style that can use the extra abilities; 0 for all types.
    uint8_t extraAbilityConStyleType = 0;
    FIELDS(EquipMasterData, equipId, nameId, text_id, iconId, rectangleIconId, minHpValue, maxHpValue,
           minAtkValue, maxAtkValue, minDefValue, maxDefValue, minCriticalChanceValue, maxCriticalChanceValue,
           minCriticalDamageValue, maxCriticalDamageValue, minCriticalRatioValue, maxCriticalRatioValue,
           extraAbilityId1, extraAbilityId2, extraAbilityId3, rarity, equipType, extraAbilityConStyleType)
};

// The experience that an equipment level needs, per equipment type and rarity.
struct EquipLevelMasterData {
    int equipLevelId = 0;
    uint8_t equipType = 0, level = 0, rarity = 0;
    int64_t exp = 0;
    FIELDS(EquipLevelMasterData, equipLevelId, equipType, level, rarity, exp)
};

// The experience that a piece of equipment gives when it is used up as upgrade material.
struct EquipBaseExpMasterData {
    uint8_t equip_type = 0, rarity = 0;
    int64_t base_exp = 0;
    FIELDS(EquipBaseExpMasterData, equip_type, rarity, base_exp)
};

// A limit-break step, which raises the level cap and costs currency and materials.
struct EquipLevelCapMasterData {
    int equipLevelCapId = 0;
    uint8_t equipType = 0, rarity = 0, releaseNum = 0, levelCap = 0;
    int currency = 0, condId = 0;
    FIELDS(EquipLevelCapMasterData, equipLevelCapId, equipType, rarity, releaseNum, levelCap, currency,
           condId)
};

// An item that the player pays for a limit-break step, which raises the level cap of equipment. The rows of
// one step have the same `condId`.
struct ItemCondMasterData {
    int itemCondId = 0, condId = 0, itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(ItemCondMasterData, itemCondId, condId, itemType, itemId, itemNum)
};

struct ExtraAbilityMasterData {
    int extraAbilityId = 0, effectType = 0, minValue = 0, maxValue = 0;
    FIELDS(ExtraAbilityMasterData, extraAbilityId, effectType, minValue, maxValue)
};

// The cost of an extra-ability upgrade step.
struct ExtraAbilityUpgradeMasterData {
    int extraAbilityUpgradeId = 0;
    uint8_t equipType = 0, rarity = 0, releaseNum = 0;
    int64_t currency = 0;
    FIELDS(ExtraAbilityUpgradeMasterData, extraAbilityUpgradeId, equipType, rarity, releaseNum, currency)
};

// An item. Equipment, styles and style pieces have tables of their own.
struct ItemMasterData {
    int item_id = 0;
    std::string name_id, main_obtain_id, text_id;
    ItemType item_type{};
    int possession_limit = 0, sale_price = 0;
    FIELDS(ItemMasterData, item_id, name_id, main_obtain_id, text_id, item_type, possession_limit, sale_price)
};

// An item that gives experience to a character or a style.
struct ExpItemMasterData {
    int exp_item_id = 0, item_id = 0;
    ExpTargetType target_type{};
    int effect_value = 0;
    FIELDS(ExpItemMasterData, exp_item_id, item_id, target_type, effect_value)
};

// An item that the player needs to awaken a style (item type `Piece`).
struct PieceMasterData {
    int piece_id = 0;
    std::string name_id, main_obtain_id, text_id;
    int possession_limit = 0, sale_price = 0;
    FIELDS(PieceMasterData, piece_id, name_id, main_obtain_id, text_id, possession_limit, sale_price)
};

// How many amulets the player gets for drawing a duplicate style of this rarity. The gacha result lists them
// as item type Amulet, item id 8000001.
struct DuplicationConvertMasterData {
    int duplication_convert_id = 0, style_rarity = 0, convert_amulet_num = 0;
    FIELDS(DuplicationConvertMasterData, duplication_convert_id, style_rarity, convert_amulet_num)
};

// A title that players can show in their profiles.
struct HonourMasterData {
    int title_id = 0;
    std::string name_id, text_id, image_id, frame_type;
    int challenge_Id = 0, displayOrder = 0;
    MEMBER_ENUM(FontSizeType, Normal, Small)
    FontSizeType fontSizeType{};
    FIELDS(HonourMasterData, title_id, name_id, text_id, image_id, frame_type, challenge_Id, displayOrder,
           fontSizeType)
};

struct DifficultyTypeMasterData {
    int difficultyType = 0;
    std::string name, imageAddressable;
    FIELDS(DifficultyTypeMasterData, difficultyType, name, imageAddressable)
};

// A voice line of a character's variant (see AnotherCharacterMasterData).
struct SystemVoiceMasterData {
    int system_voice_id = 0, action = 0;
    // The costume in which the character says this line; 0 for any costume.
    int costume_id = 0;
    std::string acb_file, cue_file;

    int another_character_id() const { return character_id; }

private:
    int character_id = 0;

public:
    FIELDS(SystemVoiceMasterData, system_voice_id, character_id, action, costume_id, acb_file, cue_file)
};

struct SettingMasterData {
    std::string id, value;

    // Returns 0 and logs a warning if `value` is no number.
    int GetIntValue() const;
    FIELDS(SettingMasterData, id, value)
};

}
