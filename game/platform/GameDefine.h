/*
 * Holds the fixed numbers, ids, names and effect lists that game code shares. Everything is
 * `inline`, so the header can be included in many source files and still define each constant
 * once. Nothing here is computed from another constant, so related values have to be changed
 * together by hand. The two reset times are in UTC: 19:00 is 4:00 the next morning in Japan, so
 * the game's day begins eight hours before the counts of daily quests are reset at 3:00.
 */
#pragma once

#include "engine/core/DateTime.h"
#include "game/data/StatusEffectType.h"

namespace solvane::GameDefine {

// Levels, parties, and the ids of items that the code refers to
inline constexpr int CHARACTER_MAX_LEVEL = 100;
inline constexpr int SKILL_MAX_LEVEL = 5;
// With indexes counted from 0, the last party has index 9, which GetDefaultPartyName shows as 10.
inline constexpr int PARTY_MAX = 10;
inline constexpr int PARTY_MEMBER_MAX = 3;
// Paid and free gems have separate ids, so code that looks for gems of either kind has to compare
// with both.
inline constexpr int ITEM_PAID_GEM = 1;
inline constexpr int ITEM_FREE_GEM = 2;
inline constexpr int ITEM_AMULET = 8000001;
inline constexpr int ITEM_MEDAL = 9000001;
inline constexpr int ITEM_MONEY = 12000001;
inline constexpr int ITEM_PLAYER_EXP = 28000001;
inline constexpr int ITEM_DAILY_QUEST_SKIP_TICKET = 2000001;
inline constexpr int ITEM_CHARACTER_EXP = 3010001;
inline constexpr int ITEM_STYLE_EXP = 3020001;
inline constexpr int ITEM_FRIEND_POINT = 7000001;
inline constexpr int DAILY_QUEST_CHARENGE_BUY_COUNT = 3;
inline constexpr int DAILY_QUEST_CHARENGE_PRICE = 50;
inline constexpr int LIMIT_BREAK_MAX = 4;
inline constexpr int MAX_ANGER_GAUGE = 100;

// Equipment and abilities.
inline constexpr int EQUIP_NUM_LIMIT = 500;
inline constexpr int EQUIP_NORMAL_MAX = 5;
inline constexpr int EQUIP_MEMORYL_MAX = 2;
// Equals EQUIP_NORMAL_MAX plus EQUIP_MEMORYL_MAX, 5 + 2 = 7, but is written out. Change it along
// with them.
inline constexpr int EQUIP_MAX = 7;
inline constexpr int EQUIP_EXTRA_ABILITY_MAX = 3;
// In arithmetic a uint8_t becomes an int, so adding 1 to this gives the int 5. A standard output
// stream, however, would print the constant itself as a character, not as a number.
inline constexpr uint8_t EQUIP_LIMIT_BREAK_MAX = 4;
inline constexpr uint8_t EQUIP_EXTRA_ABILITY_MAX_LEVEL = 5;
inline constexpr uint8_t EQUIP_LEVELUP_MATERIAL_MAX = 10;
// The product is a float and may have a fraction: 5 * 1.5 = 7.5. Code that needs a whole amount
// has to choose how to round.
inline constexpr float EQUIP_LEVELUP_CURRENCY_RATE = 1.5f;
inline constexpr float STYLE_LEVELUP_MONEY_MAGNIFICATION = 1.5f;
inline constexpr int ABILITY_DEFAULT_SLOT_COUNT = 1;

// View, camera and animation.
inline constexpr float CANVAS_WIDTH = 1920.0f;
// Compare priorities with this constant instead of repeating the 10, so that they move along when
// it changes.
inline constexpr int MAIN_CAMERA_PRIORITY = 10;
// 0.1 has no exact binary form, so `IDLE == 0.1` is false, as a float is compared with a double
// there. Compare with float values or within a tolerance.
inline constexpr float IDLE = 0.1f;
inline constexpr float WALK = 0.5f;
inline constexpr int SOUND_TYPE = 4;
inline constexpr int RENDER_TEXTURE_ANTI_ALIASING = 2;
// The same value as the default of CameraPicture's `scale`, which is written out there, so a
// change here doesn't reach it. At 0.9, a width of 1920 pixels becomes 1728.
inline constexpr float RENDER_TEXTURE_SCALE = 0.9f;

// Object tags and physics layers.
inline constexpr const char* PLAYER_TAG = "Player";
// These names are plain character pointers. Comparing two of them with == compares addresses, so
// compare them as std::string or std::string_view.
inline constexpr const char* AllY_NPC_TAG = "Ally";
inline constexpr const char* ENEMY_TAG = "Enemy";
inline constexpr const char* ATTACK_TAG = "Attack";
inline constexpr const char* QUESTNPC_TAG = "QuestNPC";
inline constexpr const char* FIELD_OBJECT_TAG = "FieldObject";
inline constexpr const char* DEFAULT_LAYER = "Default";
// Has the same text as ENEMY_TAG, just as PLAYER_LAYER matches PLAYER_TAG. Keep the constants
// apart all the same, as a tag and a layer can be renamed separately.
inline constexpr const char* ENEMY_LAYER = "Enemy";
inline constexpr const char* ENEMY_HIT_LAYER = "EnemyHit";
inline constexpr const char* PLAYER_LAYER = "Player";
inline constexpr const char* PLAYER_HIT_LAYER = "PlayerHit";
// The layer's text differs from the constant's name, so search for "Neutral" to find it elsewhere.
inline constexpr const char* BATTLE_AREA_LAYER = "Neutral";
inline constexpr const char* BG_LAYER = "BG";
inline constexpr const char* WAll_01_LAYER = "CollisionWall_01";
inline constexpr const char* WAll_02_LAYER = "CollisionWall_02";

// Battle numbers and list filters.

// The range of the random factor on damage, in percent. The names are swapped: MAX is the smaller value.
inline constexpr int DAMAGE_MAX_RANDOM_VALUE = 95;
// With factors from 95 to 105 percent, a damage of 200 ends between 190 and 210. Functions that
// need the lower bound first, such as std::uniform_int_distribution, have to get
// DAMAGE_MAX_RANDOM_VALUE first.
inline constexpr int DAMAGE_MIN_RANDOM_VALUE = 105;

inline constexpr float BASE_GUARD_PEN = 0.15f;
inline constexpr float BASE_DEF_PEN = 1.0f;
inline constexpr int STYTLE_FILTER_MAX = 4;
inline constexpr int EQUIP_FILTER_MAX = 16;

// The status effects that raise or lower each stat in battle.
using Effect = StatusEffectType;
// The array's length is deduced from its entries and is part of its type: this list has three, the
// next one has one. Code that accepts any of these lists needs a template or a std::span. Each
// gain list contains ReferenceGain and each fall list ReferenceFall, so finding one of these two
// doesn't tell by itself which stat is meant.
inline constexpr std::array CHECK_MAX_HP_GAIN_LIST = {Effect::MaxHpGain, Effect::FieldItemMaxHpGain,
                                                      Effect::ReferenceGain};
inline constexpr std::array CHECK_MAX_HP_FALL_LIST = {Effect::ReferenceFall};
// Effects of field items appear only in the gain lists of maximum HP, attack and defense, and in
// no fall list.
inline constexpr std::array CHECK_ATTACK_GAIN_LIST = {Effect::AttackGain, Effect::FieldItemAttackGain,
                                                      Effect::ReferenceGain};
inline constexpr std::array CHECK_ATTACK_FALL_LIST = {Effect::AttackFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_DEFENSE_GAIN_LIST = {Effect::DefenseGain, Effect::FieldItemDefenseGain,
                                                       Effect::ReferenceGain};
// A guard break lowers defense through an effect of its own, so a check for DefenseFall alone
// would miss it.
inline constexpr std::array CHECK_DEFENSE_FALL_LIST = {Effect::DefenseFall, Effect::GuardBreakDefenseFall,
                                                       Effect::ReferenceFall};
// CriticalGain belongs to critical damage, while CriticalRatioGain belongs to the list
// CHECK_CRI_GAIN_LIST below. The names are easily mixed up.
inline constexpr std::array CHECK_CRI_DAMAGE_GAIN_LIST = {Effect::CriticalGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_CRI_DAMAGE_FALL_LIST = {Effect::CriticalFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_CRI_GAIN_LIST = {Effect::CriticalRatioGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_CRI_FALL_LIST = {Effect::CriticalRatioFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_GUARD_GAIN_LIST = {Effect::GuardGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_GUARD_FALL_LIST = {Effect::GuardFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_PEN_GUARD_GAIN_LIST = {Effect::GuardPenetrationRatioGain,
                                                         Effect::ReferenceGain};
inline constexpr std::array CHECK_PEN_GUARD_FALL_LIST = {Effect::GuardPenetrationRatioFall,
                                                         Effect::ReferenceFall};
inline constexpr std::array CHECK_PEN_DEF_GAIN_LIST = {Effect::DefensePenetrationGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_PEN_DEF_FALL_LIST = {Effect::DefensePenetrationFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_SKILL_GAIN_LIST = {Effect::SkillGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_SKILL_FALL_LIST = {Effect::SkillFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_RES_SKILL_GAIN_LIST = {Effect::ResistSkillGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_RES_SKILL_FALL_LIST = {Effect::ResistSkillFall, Effect::ReferenceFall};
inline constexpr std::array CHECK_SP_GAUGE_GAIN_LIST = {Effect::SpecialSkilIncreaseUp, Effect::ReferenceGain};
// There is no effect here that lowers only this stat, unlike in the gain list above.
inline constexpr std::array CHECK_SP_GAUGE_FALL_LIST = {Effect::ReferenceFall};
inline constexpr std::array CHECK_SPD_GAIN_LIST = {Effect::MoveSPeedGain, Effect::ReferenceGain};
inline constexpr std::array CHECK_SPD_FALL_LIST = {Effect::MoveSpeedFall, Effect::ReferenceFall};
// Both lists for this stat hold just the shared Reference effect.
inline constexpr std::array CHECK_RST_INJURED_GAIN_LIST = {Effect::ReferenceGain};
inline constexpr std::array CHECK_RST_INJURED_FALL_LIST = {Effect::ReferenceFall};
inline constexpr std::array CHECK_MAX_GUARD_GAUGE_GAIN_LIST = {Effect::MaxGuardGaugeGain,
                                                               Effect::ReferenceGain};
inline constexpr std::array CHECK_MAX_GUARD_GAUGEL_FALL_LIST = {Effect::MaxGuardGaugeFall,
                                                                Effect::ReferenceFall};
// Gain means that the value rises, so for a cost it is a drawback to whoever pays it.
inline constexpr std::array CHECK_GUARD_GAUGE_COST_GAIN_LIST = {Effect::GuardGaugeCostGain,
                                                                Effect::ReferenceGain};
inline constexpr std::array CHECK_GUARD_GAUGE_COST_FALL_LIST = {Effect::GuardGaugeCostFall,
                                                                Effect::ReferenceFall};
// Steps have their own cost effects: GuardGaugeCostGain isn't in this list, so it doesn't count
// here.
inline constexpr std::array CHECK_STEP_GUARD_GAUGE_COST_GAIN_LIST = {Effect::StepGuardGaugeCostGain,
                                                                     Effect::ReferenceGain};
inline constexpr std::array CHECK_STEP_GUARD_GAUGE_COST_FALL_LIST = {Effect::StepGuardGaugeCostFall,
                                                                     Effect::ReferenceFall};
inline constexpr std::array CHECK_GUARD_RESET_HEAL_GAIN_LIST = {Effect::GuardResetHealGain,
                                                                Effect::ReferenceGain};
inline constexpr std::array CHECK_GUARD_RESET_HEAL_FALL_LIST = {Effect::GuardResetHealFall,
                                                                Effect::ReferenceFall};
inline constexpr std::array CHECK_GUARD_RELEASE_HEAL_GAIN_LIST = {Effect::GuardReleaseHealGain,
                                                                  Effect::ReferenceGain};
inline constexpr std::array CHECK_GUARD_RELEASE_HEAL_FALL_LIST = {Effect::GuardReleaseHealFall,
                                                                  Effect::ReferenceFall};

// Daily reset, arena, team conflict, union battle and the rest.

// The time of day in UTC at which a new day of the game begins. The date doesn't matter.
inline const DateTime RESET_TIME(2023, 1, 1, 19);
// The time of day in UTC at which the counts of daily quests are reset: noon in Japan.
inline const DateTime DAILY_QUEST_RESET_TIME(2023, 1, 1, 3);
inline constexpr int ARENA_TICKET_MAX = 20;
inline constexpr int CREATE_TICKET_ARENA_REPUTATION_POINT = 25;
// These item ids stand apart from the ITEM_ constants at the top, so compare a new id with both
// groups.
inline constexpr int ARENA_POINT_ITEM_ID = 25000001;
inline constexpr int ARENA_REPUTATION_POINT_ITEM_ID = 26000001;
inline constexpr int ARENA_RETRY_POINT_ITEM_ID = 27000001;
// The largest number of nine digits. It fits in a 32-bit int, and so does the sum of two, but not
// that of three.
inline constexpr int ARENA_SHARE_COUNT_VIEW_MAX = 999999999;
inline constexpr int TEAM_CONFLICT_STAMINA_MAX = 5;
inline constexpr int TEAM_CONFLICT_GEM_CONSUMED = 20;
inline constexpr int UNION_DECISIVE_BATTLE_STAMINA_MAX = 15;
inline constexpr int UNION_DECISIVE_BATTLE_GEM_CONSUMED = 20;
inline constexpr int BONUS_PIECE_NUM = 10;
// A prefix to put an id behind. Make it a std::string first, because adding a number to the
// pointer would skip characters instead of appending digits.
inline constexpr const char* ENEMY_USER_ID_BASE = "enemy_user_";
inline constexpr const char* REGION_CODE = "jp";

// The version of this build, as players see it.
inline constexpr const char* APP_VERSION = "1.0.0";

}
