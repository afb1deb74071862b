/*
 * Calculates what a style gives at a chosen level and writes one row of the table to each cell.
 * The same calculation serves the plain display and the preview, which differ only in the cell
 * method passed as `show`. It works on copies of the player's data with the chosen level put in,
 * so a preview changes nothing that the player owns.
 */
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"

#include "game/data/BattleStatus.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {
namespace {

// Ties a label to the fields it is calculated from. `total` stays null for stats that have no
// value in BattleStatus to show.
struct StatusRow {
    const char* name;
    int StyleMasterData::*min, StyleMasterData::*max;
    int BattleStatus::* total = nullptr;
};
using Style = StyleMasterData;
using Total = BattleStatus;
// Row i goes to `_cells[i]`, so the order here must match the order of the cells in the scene. A
// new row also needs a new cell, because `at` throws if there are fewer cells than rows.
constexpr StatusRow rows[] = {
    {"STATUS_REVISION_HEALTH", &Style::min_rev_hp, &Style::max_rev_hp, &Total::hp},
    {"STATUS_REVISION_ATTACK", &Style::min_rev_atk, &Style::max_rev_atk, &Total::atk},
    {"STATUS_REVISION_DEFENSE", &Style::min_rev_def, &Style::max_rev_def, &Total::def},
    {"STATUS_REVISION_GURID", &Style::min_rev_guarding_power, &Style::max_rev_guarding_power, &Total::guard},
    {"STATUS_REVISION_CRITICAL", &Style::min_rev_critical, &Style::max_rev_critical, &Total::cri},
    {"STATUS_REVISION_CRITICAL_DAMEGE", &Style::min_rev_critical_damage, &Style::max_rev_critical_damage,
     &Total::cri_damage},
    {"STATUS_REVISION_SKILL", &Style::min_rev_skill, &Style::max_rev_skill, &Total::skill},
    {"STATUS_RESISTANCE_INJURED", &Style::min_rst_injured, &Style::max_rst_injured},
    {"STATUS_RESISTANCE_FEAR", &Style::min_rst_fear, &Style::max_rst_fear},
    {"STATUS_RESISTANCE_CRITICAL", &Style::min_rst_critical, &Style::max_rst_critical},
    {"STATUS_RESISTANCE_SKILL", &Style::min_rst_skill, &Style::max_rst_skill},
    {"STATUS_PIERCING_DEFENSE", &Style::min_piercing_def, &Style::max_piercing_def},
    {"STATUS_PIERCING_GUARD", &Style::min_guarding_power, &Style::max_guarding_power},
};

}

void StyleUpgradeStatusAddItemCellCanvas::Show(int style_id, int level,
                                               void (StatusAddItemCell::*show)(const std::string& name,
                                                                               int value,
                                                                               std::optional<int> total)) {
    const auto data = GameDataAccessor::instance();
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    const auto character_master = master->GetCharacterMaster(style);
    // If the player doesn't have the character yet, use a new one.
    CharacterParameter character = {.character_id = character_master->character_id, .level = 1};
    // Copies the player's character over the new one, so its real level and other data count.
    if (const auto* owned = data->GetCharacterParameter(style)) character = *owned;
    StyleParameter at_level(style_id, 0);
    at_level.level = level;
    // All styles of a type get a bonus that depends on the sum of their levels. Include the new level in that
    // sum.
    auto bonuses = data->system->style_level_bonus;
    // `bonuses` is a copy, so the player's stored sum stays as it is.
    StyleLevelBonusParameter& bonus = bonuses[style->style_type];
    const StyleParameter* owned_style = data->GetStyleParameter(style_id);
    // The stored sum already contains the style's current level, so add only the difference. With
    // a sum of 120, a style at level 10 previewed at 15 gives 125. If the player doesn't own the
    // style, all 15 levels are new and the sum becomes 135.
    bonus.level += uint32_t(level - (owned_style ? owned_style->level : 0));
    // There may be no bonus row for this sum. SetData then gets null.
    const auto bonus_master = master->GetMasteryBonusMaster(style->style_type, bonus.level);
    bonus.SetData(bonus_master ? &*bonus_master : nullptr);
    const BattleStatus status = SystemUtility::CreateBattleStatus(
        character, at_level, *character_master, *style, {}, &bonuses, nullptr, true, true, true);
    // Uses the rarity alone, not the player's awakening. The same level therefore gives the same
    // percentage before and after an awakening.
    const int max_level = SystemUtility::GetStyleMaxLevel(style->rarity);
    for (size_t i = 0; i < std::size(rows); ++i) {
        const auto& [name, min, max, total] = rows[i];
        const int percentage = SystemUtility::CalcLevelRatio(level, max_level, (*style).*min, (*style).*max);
        ((*_cells.at(i)).*show)(SystemUtility::GetMenuName(name), percentage,
                                total ? std::optional(status.*total) : std::nullopt);
    }
}

}
