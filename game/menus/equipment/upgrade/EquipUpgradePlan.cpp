/*
 * Calculates upgrade results and prices without changing the player's data. Each plan starts as a
 * copy of the piece, which then receives the new experience, limit or ability level, while `cost`
 * is derived from the same change. The caller must pass a piece whose `equip_id` has a master row,
 * because the plans use that row unchecked.
 */
#include "game/menus/equipment/upgrade/EquipUpgradePlan.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

// Adds the square root of the base experience for each level above the first: a base of 100 at
// level 5 gives 100 + 10 * 4 = 140. The base depends on the material's rarity but on the type of
// the piece being upgraded. A material that is no longer owned gives 0.
static int64_t MaterialExp(int64_t material, uint8_t base_type) {
    const auto master = MasterDataAccessor::instance();
    const EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(material);
    const auto kind = piece ? master->GetEquipMaster(piece->equip_id) : nullptr;
    const auto row = kind ? master->GetEquipBaseExpMasterData(kind->rarity, base_type) : nullptr;
    if (!row) return 0;
    const float base = float(row->base_exp);
    const float by_level = std::sqrt(base) * float(piece->level - 1);
    return int64_t(base + by_level);
}

EquipUpgradePlan EquipUpgradePlan::LevelUp(const EquipParameter& piece,
                                           const std::vector<int64_t>& materials) {
    const auto master = MasterDataAccessor::instance();
    const auto kind = master->GetEquipMaster(piece.equip_id);
    EquipUpgradePlan plan = {.next = piece};
    for (int64_t material : materials)
        plan.next.exp += MaterialExp(material, kind->equipType);
    const int cap = SystemUtility::GetEquipMaxLevel(piece.level_release_num, kind->rarity,
                                                    SystemUtility::CastToSoulType(kind->equipType));
    const auto last = master->GetEquipLevelMasterData(cap, kind->rarity, kind->equipType);
    // With 900 experience, materials worth 300 and a limit at 1000, the result is 1000 and only
    // 100 is paid for. The outer `max` keeps the experience from falling below its current value,
    // which would make the cost negative.
    if (last) plan.next.exp = std::max(piece.exp, std::min(plan.next.exp, last->exp));
    // Runs after the clamp, so that the level follows from the experience that counts.
    SystemUtility::CalcEquipmentLevel(plan.next);
    plan.cost = int64_t(float(plan.next.exp - piece.exp) * GameDefine::EQUIP_LEVELUP_CURRENCY_RATE);
    return plan;
}

std::optional<EquipUpgradePlan> EquipUpgradePlan::BreakLimit(const EquipParameter& piece) {
    const auto master = MasterDataAccessor::instance();
    const auto kind = master->GetEquipMaster(piece.equip_id);
    EquipUpgradePlan plan = {.next = piece};
    ++plan.next.level_release_num;
    const auto row =
        master->GetEquipLevelCapUnlockMasterData(plan.next.level_release_num, kind->rarity, kind->equipType);
    if (!row) return {};
    plan.cost = row->currency;
    return plan;
}

EquipUpgradePlan EquipUpgradePlan::RaiseAbility(const EquipParameter& piece, int copies) {
    const auto master = MasterDataAccessor::instance();
    const auto kind = master->GetEquipMaster(piece.equip_id);
    EquipUpgradePlan plan = {.next = piece};
    // Each copy raises the ability by one level, and each level has its own price. Two copies at
    // level 1 cost the prices of levels 2 and 3 together.
    for (int i = 0; i < copies; ++i) {
        const auto row = master->GetExtraAbilityUpgradeMasterData(++plan.next.extra_ability_release_num,
                                                                  kind->rarity, kind->equipType);
        if (row) plan.cost += row->currency;
    }
    return plan;
}

}
