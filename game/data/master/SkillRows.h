#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

enum class SkillType : int {
    None,
    SA,
    Grapple,
    Trample,
    Special,
    Guard,
    Normal,
    TeamAttack,
    Escape,
    Goad,
    HPGaugeChange,
    Anger,
    CharaChangeIn,
    CharaChangeOut
};

// The columns that skills and abilities have in common.
struct SkillMasterBase {
    int skillId = 0;
    std::string name, skillIcon;
    int scriptId = 0;
    std::string text;
    FIELDS(SkillMasterBase, skillId, name, skillIcon, scriptId, text)
};

struct AbilityMasterData : SkillMasterBase {
    DERIVED_FIELDS(AbilityMasterData, SkillMasterBase)
};

// An active skill.
struct SkillMasterData : SkillMasterBase {
    int skill_type = 0, damage_type = 0;
    float cast_time = 0, cool_time = 0;
    int knock_back = 0, resist_knock_back = 0;
    float min_distance = 0, max_distance = 0;
    // 1 if the skill can hit several characters, 0 if the skill hits only one character.
    int wide_range = 0;
    int probability = 0, skill_condition_id = 0;
    int guard_break_attack_power = 50;
    int guard_break_knockback_power = 2;
    DERIVED_FIELDS(SkillMasterData, SkillMasterBase, skill_type, damage_type, cast_time, cool_time,
                   knock_back, resist_knock_back, min_distance, max_distance, wide_range, probability,
                   skill_condition_id, guard_break_attack_power, guard_break_knockback_power)
};

// A skill or an ability in a skill set.
struct SkillSetMasterData {
    int skillSetId = 0, skillId = 0;
    // 1 for an active skill, 2 for an ability.
    int skillType = 0;
    int condType = 0, condValue = 0;
    FIELDS(SkillSetMasterData, skillSetId, skillId, skillType, condType, condValue)
};

// The upgrade of a skill from one level to the next. `cond_id` refers to the cost, in SkillItemMasterData.
struct SkillLevelMasterData {
    int skill_id = 0, skill_type = 0, level = 0, cond_id = 0;
    FIELDS(SkillLevelMasterData, skill_id, skill_type, level, cond_id)
};

// An item that the player pays for upgrading a skill, or for learning or upgrading an ability. The rows of
// one cost have the same `cond_id`.
struct SkillItemMasterData {
    int cond_id = 0, item_type = 0, item_id = 0, item_num = 0;
    FIELDS(SkillItemMasterData, cond_id, item_type, item_id, item_num)
};

// The in-game currency that the player pays for raising an ability to the level `abilityLevel`. Level 1 is
// the price of learning the ability.
struct AbilityLevelCurrencyMasterData {
    int abilityLevel = 0, currency = 0;
    FIELDS(AbilityLevelCurrencyMasterData, abilityLevel, currency)
};

// A type of status effect.
struct StatusEffectMasterData {
    int status_effect_id = 0, fixed_effect = 0;
    // 1 if the effect is a buff.
    int effect_flag = 0;
    int directionLevel = 0;
    FIELDS(StatusEffectMasterData, status_effect_id, fixed_effect, effect_flag, directionLevel)
};

// Details of the status effects ReferenceGain and ReferenceFall, whose `effectValue` is the `id` of a row.
// The effect changes the stat `referenceEffectId`. The amount depends on the stat `referenceStatus` of the
// character who causes the effect.
struct ReferenceEffectMasterData {
    int id = 0, referenceStatus = 0, referenceEffectId = 0;
    std::string upEffectIcon, downEffectIcon;
    FIELDS(ReferenceEffectMasterData, id, referenceStatus, referenceEffectId, upEffectIcon, downEffectIcon)
};

// How much a hit charges a character's special gauge (`value`) and team attack gauge (`value2`). `valueType`
// is the SkillType of the character's hit, None if the character was hit, or Guard if the character blocked.
struct CharacterSpecialGaugeMasterData {
    int id = 0, styleType = 0, valueType = 0, value = 0, value2 = 0;
    FIELDS(CharacterSpecialGaugeMasterData, id, styleType, valueType, value, value2)
};

// A buff that all characters of the player's side get when a combo chain reaches the length `chainNum`.
struct ChainBuffMasterData {
    int ssid = 0, chainNum = 0, statusEffectId = 0, effectValue = 0, occurTime = 0;
    int referenceValue = 0;
    // 1 if the buff is announced on the screen.
    int visible = 0;
    int directType = 2;
    FIELDS(ChainBuffMasterData, ssid, chainNum, statusEffectId, effectValue, occurTime, referenceValue,
           visible, directType)
};

// A buff that party members get in addition to ChainBuffMasterData when a combo chain reaches the length
// `chainNum`. Only for members whose style has this rarity and type; 0 stands for any rarity or type.
struct ChainBoostBuffMasterData {
    int ssid = 0, chainNum = 0;
    uint8_t rarity = 0;
    int styleType = 0, statusEffectId = 0, effectValue = 0, occurTime = 0, referenceValue = 0;
    // 1 if the buff is announced on the screen.
    int visible = 0;
    int directType = 2;
    FIELDS(ChainBoostBuffMasterData, ssid, chainNum, rarity, styleType, statusEffectId, effectValue,
           occurTime, referenceValue, visible, directType)
};

// The visual effect for a level of a boss's buff.
struct BossBuffEffectDirectionMasterData {
    int level = 0;
    std::string effectAddressableName;
    FIELDS(BossBuffEffectDirectionMasterData, level, effectAddressableName)
};

// The position of a team member in a formation of the automatic team battles.
struct FormationMasterData {
    int teamIndex = 0, formationId = 0;
    float formationPositionX = 0, formationPositionZ = 0;
    FIELDS(FormationMasterData, teamIndex, formationId, formationPositionX, formationPositionZ)
};

// The icon and the text of a formation in the list of formations.
struct FormationGroupMasterData {
    int formationId = 0;
    std::string formationIcon, formationText;
    FIELDS(FormationGroupMasterData, formationId, formationIcon, formationText)
};

// A buff that a formation gives to the team member in the slot `teamIndex`.
struct FormationBuffMasterData {
    int teamIndex = 0, formationId = 0, statusEffectId = 0, effectValue = 0;
    FIELDS(FormationBuffMasterData, teamIndex, formationId, statusEffectId, effectValue)
};

// An effect of a skill or ability on its targets.
struct SkillEffectMasterDataBase {
    int id = 0, skillId = 0, statusEffectId = 0, effectValue = 0, minEffectValue = 0, maxEffectValue = 0,
        target = 0;
    int probability = 0, condition = 0, condition_value = 0, timing = 0, occurType = 0, minOccurTime = 0,
        maxOccurTime = 0;
    int numType = 0, numTypeValue = 0, cancelable = 1, directType = 0;
    FIELDS(SkillEffectMasterDataBase, id, skillId, statusEffectId, effectValue, minEffectValue,
           maxEffectValue, target, probability, condition, condition_value, timing, occurType, minOccurTime,
           maxOccurTime, numType, numTypeValue, cancelable, directType)
};

struct SkillEffectMasterData : SkillEffectMasterDataBase {
    int skillScriptId = 0, chargeCount = 0, unLockChargeLv = 0;
    DERIVED_FIELDS(SkillEffectMasterData, SkillEffectMasterDataBase, skillScriptId, chargeCount,
                   unLockChargeLv)
};

// An effect of the team attack of two characters with these style types.
struct TeamAttackSkillEffectGroupMasterData : SkillEffectMasterData {
    int styleType = 0, styleType2 = 0;
    DERIVED_FIELDS(TeamAttackSkillEffectGroupMasterData, SkillEffectMasterData, styleType, styleType2)
};

// A buff that the character `characterId` gets in the battle against the enemy group `generateId` of a quest
// step.
struct BonusBuffMasterData : SkillEffectMasterDataBase {
    int characterId = 0, questId = 0, stepId = 0, generateId = 0;
    std::string key;
    DERIVED_FIELDS(BonusBuffMasterData, SkillEffectMasterDataBase, characterId, questId, stepId, generateId,
                   key)
};

}
