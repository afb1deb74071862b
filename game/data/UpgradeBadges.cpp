/*
 * Decides whether the menus should mark characters, styles or equipment as upgradable. Each
 * `CanUpgrade` goes through the player's possessions and stops at the first one with an affordable
 * upgrade. The checks compare the player's items and money with the costs in the master data. They
 * only read, so nothing is spent, and each answer holds just until the possessions change.
 */
#include "game/data/UpgradeBadges.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {
namespace {

const SystemParameters& Possessions() { return *GameDataAccessor::instance()->system; }
Ref<MasterDataAccessor> Master() { return MasterDataAccessor::instance(); }

int Money() { return SystemUtility::GetItemNum(GameDefine::ITEM_MONEY); }

// Returns the experience that is missing for the next level, or a value below 1 if there is no next level.
// `next` and `reached` are the total experience at which the next level and the current level begin.
int64_t MissingExp(int64_t next, int64_t reached, int64_t exp) {
    // With `next` 500, `reached` 300 and `exp` 450, the level spans 200 and 50 are missing. If
    // `next` is 0 for lack of a further level, the result is -300.
    int64_t whole = next - reached;
    return whole >= 1 ? next - exp : whole;
}

// Adds up the rows of each item before comparing. If two rows need 5 and 3 of the same item, 8 are
// needed, and holding 6 isn't enough although it covers each row alone. Without rows the result is
// true, so callers must check first that the upgrade exists.
template <class Rows, class Id, class Count> bool HoldsAll(const Rows& rows, Id id, Count count) {
    std::map<int, int64_t> needed;
    for (auto row : rows)
        needed[std::invoke(id, *row)] += std::invoke(count, *row);
    return std::ranges::all_of(
        needed, [](auto& item) { return SystemUtility::GetItemNum(item.first) >= item.second; });
}

// Level 0 stands for a skill that the player doesn't have yet.
int LevelOf(const std::vector<SkillParameter>& skills, int skillId) {
    auto found = std::ranges::find(skills, skillId, &SkillParameter::skill_id);
    return found == skills.end() ? 0 : found->level;
}

}

bool MemberBadgeInfo::CanUpgrade() {
    return std::ranges::any_of(Possessions().character, [](auto& character) {
        return CanUpgradeLevel(character) || CanReleasePotential(character);
    });
}

bool MemberBadgeInfo::CanUpgradeLevel(const CharacterParameter& character) {
    int held = SystemUtility::GetItemNum(GameDefine::ITEM_CHARACTER_EXP);
    // The check for 0 is needed because `MissingExp` can return 0 or less, which would pass the
    // comparison below with no items at all.
    if (character.level == GameDefine::CHARACTER_MAX_LEVEL || held == 0) return false;
    return held >= MissingExp(Master()->GetCharacterNextLevelExp(character.level + 1),
                              Master()->GetCharacterNextLevelExp(character.level), character.exp);
}

bool MemberBadgeInfo::CanReleasePotential(const CharacterParameter& character) {
    // Potential comes after levels: a character below the highest level can only get the badge
    // through `CanUpgradeLevel`.
    if (character.level != GameDefine::CHARACTER_MAX_LEVEL) return false;
    auto next = Master()->GetPotentialReleaseMaster(character.character_id, character.migrate_num + 1);
    return next &&
           HoldsAll(Master()->GetPotentialReleaseItemMaster(next->potential_release_id),
                    &PotentialReleaseItemMasterData::item_id, &PotentialReleaseItemMasterData::item_num);
}

bool StyleBadgeInfo::CanUpgrade() {
    return std::ranges::any_of(Possessions().style, [](auto& style) {
        return CanUpgradeLevel(style) || CanUpgradeAwaking(style) || CanUpgradeSkillAndAbility(style);
    });
}

bool StyleBadgeInfo::CanUpgradeLevel(const StyleParameter& style) {
    auto row = Master()->GetStyleMaster(style.style_id);
    int held = SystemUtility::GetItemNum(GameDefine::ITEM_STYLE_EXP);
    // `row` must be tested first, since the highest level is calculated from its rarity.
    if (!row || held == 0 || style.level >= SystemUtility::GetStyleMaxLevel(row->rarity, style.awakening))
        return false;
    int64_t missing = MissingExp(Master()->GetStyleNextLevelExp(style.level + 1, row->rarity),
                                 Master()->GetStyleNextLevelExp(style.level, row->rarity), style.exp);
    // The price covers only the experience up to the next level. One item counts as one point of
    // experience, so `missing` is both the number of items and the base of the price.
    double cost = Round(float(missing) * GameDefine::STYLE_LEVELUP_MONEY_MAGNIFICATION);
    return held >= missing && Money() >= cost;
}

bool StyleBadgeInfo::CanUpgradeAwaking(const StyleParameter& style) {
    auto row = Master()->GetStyleMaster(style.style_id);
    if (!row || style.awakening >= GameDefine::LIMIT_BREAK_MAX) return false;
    // The costs depend on the rarity, and the row of the next step holds the price of reaching it.
    auto next = Master()->GetStyleAwakeningMaster(row->rarity, style.awakening + 1);
    // The item id of a style's pieces is the id of the style.
    return next && SystemUtility::GetItemNum(style.style_id) >= next->pieceNum;
}

bool StyleBadgeInfo::CanUpgradeSkillAndAbility(const StyleParameter& style) {
    auto row = Master()->GetStyleMaster(style.style_id);
    if (!row) return false;
    // May be null. All abilities then count as level 0 below.
    const CharacterParameter* character = GameDataAccessor::instance()->GetCharacterParameter(row);
    auto affordable = [&](const SkillSetMasterData& skill) {
        bool active = skill.skillType == 1;
        // The player can't upgrade an active skill with `condValue` 1: its level rises only when the style is
        // awakened.
        if (active && skill.condValue == 1) return false;
        // Active skills are levelled per style, all others per character, so the level comes from
        // different lists.
        int level = active      ? LevelOf(style.active_skill, skill.skillId)
                    : character ? LevelOf(character->abilities, skill.skillId)
                                : 0;
        if (level >= GameDefine::SKILL_MAX_LEVEL) return false;
        // The row of the next level has the cost of reaching that level.
        auto money = Master()->GetAbilityLevelCurrencyMaster(level + 1);
        // Only abilities cost money. For an active skill, a missing price row doesn't matter.
        if (!active && (!money || Money() < money->currency)) return false;
        int condition = 0;
        // A skill at level 0 has to be unlocked, and its own row names the condition. From level 1
        // on, the row of the next level does: at level 3, that of level 4.
        if (level == 0) {
            if (skill.condType != 2) return false;
            condition = skill.condValue;
        } else {
            auto next = Master()->GetSkillLevelMaster(skill.skillId, level + 1);
            if (!next) return false;
            condition = next->cond_id;
        }
        return HoldsAll(Master()->GetSkillItemMaster(condition), &SkillItemMasterData::item_id,
                        &SkillItemMasterData::item_num);
    };
    return std::ranges::any_of(Master()->GetAllSkillSetMaster(row->skill_set_id),
                               [&](const auto& skill) { return affordable(*skill); });
}

bool EquipBadgeInfo::CanUpgrade() {
    if (Money() == 0) return false;
    return std::ranges::any_of(Possessions().equipments, [](const EquipParameter& piece) {
        auto row = Master()->GetEquipMaster(piece.equip_id);
        if (!row) return false;
        // The upgrades of a piece follow a fixed order: levels up to the current limit, then limit
        // breaks, then the extra ability. Only the step that is due is tested, so a piece below
        // its limit is never tested for a limit break.
        if (!SystemUtility::IsEquipMaxLevel(piece, row->rarity,
                                            SystemUtility::CastToSoulType(row->equipType)))
            return CanUpgradeLevel(piece);
        if (piece.level_release_num != GameDefine::EQUIP_LIMIT_BREAK_MAX) return CanLimitBreak(piece);
        return piece.extra_ability_release_num != GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL &&
               CanUpgradeExtraAbility(piece);
    });
}

// Tests whether the player can pay for feeding one other piece to this one. `piece` must have a
// row in the master data, which `CanUpgrade` has checked before the call.
bool EquipBadgeInfo::CanUpgradeLevel(const EquipParameter& piece) {
    auto row = Master()->GetEquipMaster(piece.equip_id);
    // Material must be a different piece of the same type, neither locked nor used by a party.
    // Since `kind` can't be null for a match, the rarity can be read from its row below.
    auto isMaterial = [&](const EquipParameter& other) {
        auto kind = Master()->GetEquipMaster(other.equip_id);
        return other.instance_id != piece.instance_id && !other.locked && other.partyUseStatus.empty() &&
               kind && kind->equipType == row->equipType;
    };
    auto& owned = Possessions().equipments;
    // Only the first match in the list is tested, so the order of the equipment affects the
    // answer.
    auto material = std::ranges::find_if(owned, isMaterial);
    if (material == owned.end()) return false;

    auto base = Master()->GetEquipBaseExpMasterData(Master()->GetEquipMaster(material->equip_id)->rarity,
                                                    row->equipType);
    float start = base ? float(base->base_exp) : 0;
    // A material is worth more at higher levels: with a base of 100 at level 5, it gives 100 + 10
    // * 4 = 140. A piece with 60 then reaches 200. Without a base row, the gain is 0.
    int64_t exp = piece.exp + int64_t(start + std::sqrt(start) * float(material->level - 1));
    auto reached = Master()->GetEquipLevelMasterDataByExp(exp, row->rarity, row->equipType);
    if (!reached) return false;
    int most = SystemUtility::GetEquipMaxLevel(piece.level_release_num, row->rarity,
                                               SystemUtility::CastToSoulType(row->equipType));
    // Experience above the level limit isn't charged. If the material would lift the piece to
    // level 12 but the limit is 10, the price is calculated up to the start of level 10.
    if (reached->level >= most) {
        auto last = Master()->GetEquipLevelMasterData(most, row->rarity, row->equipType);
        if (!last) return false;
        exp = last->exp;
    }
    return Money() >= std::floor(float(exp - piece.exp) * GameDefine::EQUIP_LEVELUP_CURRENCY_RATE);
}

// Needs a piece with a row in the master data, like `CanUpgradeLevel`. The cast is there because
// adding 1 to a `uint8_t` gives an `int`.
bool EquipBadgeInfo::CanLimitBreak(const EquipParameter& piece) {
    auto row = Master()->GetEquipMaster(piece.equip_id);
    auto next = Master()->GetEquipLevelCapUnlockMasterData(uint8_t(piece.level_release_num + 1), row->rarity,
                                                           row->equipType);
    if (!next || Money() < next->currency) return false;
    auto items = Master()->GetEquipLevelCapUnlockItemMasterDatas(next->condId);
    // The upgrade screen can't show more than three materials.
    return items.size() <= 3 && HoldsAll(items, &ItemCondMasterData::itemId, &ItemCondMasterData::itemNum);
}

bool EquipBadgeInfo::CanUpgradeExtraAbility(const EquipParameter& piece) {
    // The upgrade needs a second piece with the same `equip_id` that no party uses. Comparing
    // `instance_id` keeps the piece from counting as its own double.
    bool hasSecond = std::ranges::any_of(Possessions().equipments, [&](auto& other) {
        return other.instance_id != piece.instance_id && other.equip_id == piece.equip_id &&
               other.partyUseStatus.empty();
    });
    if (!hasSecond) return false;
    auto row = Master()->GetEquipMaster(piece.equip_id);
    auto next = Master()->GetExtraAbilityUpgradeMasterData(uint8_t(piece.extra_ability_release_num + 1),
                                                           row->rarity, row->equipType);
    // Without a price row, the second piece alone is enough.
    return !next || Money() >= next->currency;
}

}
