/*
 * Turns character and style data into the texts and icons of cells. The stats panel calculates a
 * full set of stats for a character, at its real level or at a supposed one, and both ways end in
 * the same Show. The profile panel goes through a table of rows, and ProfileText decides how each
 * raw value reads. In both panels the position in the table is the index of the cell, so the order
 * of the cells in the layout must match.
 */
#include "game/menus/growth/CharacterPanels.h"

#include "engine/core/Text.h"
#include "game/core/LocalizeManager.h"
#include "game/data/BattleStatus.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void CharacterUpgradeMenuIconScrollViewCell::Show(const MasterRow<AnotherCharacterMasterData>& character) {
    _icon->SetData(character);
}

void CharacterUpgradeMenuStyleIcon::Show(const CharacterUpgradeMenuStyleIconData& style) {
    const auto& owned = style._styleParameter;
    // If the player doesn't own the style, show the style at level 1. The 0 is the date of acquisition.
    const StyleParameter parameter = owned.value_or(StyleParameter(style._styleMaster->style_id, 0));
    _icon->SetData(&parameter, style._styleMaster);
    // For a style that the player doesn't own, show the level cap after all awakenings.
    const int awakening = owned ? owned->awakening : GameDefine::LIMIT_BREAK_MAX;
    _capLabel->text =
        fmt::format("MAX {}", SystemUtility::GetStyleMaxLevel(style._styleMaster->rarity, awakening));
    // Both are set for owned and missing styles alike, so a cell that is shown again with another
    // style keeps nothing from the one before.
    _mask->SetActive(!owned);
    _button->interactable = bool(owned);
}

// Stats

void CharacterUpgradeMenuStatusAddItemCellCanvas::SetParameterData(const CharacterParameter& character) {
    Show(character, false);
}

// Takes the character by value, so the supposed level stays in this copy and the caller's
// character is unchanged.
void CharacterUpgradeMenuStatusAddItemCellCanvas::SetUpgradeData(CharacterParameter character, int level) {
    character.level = level;
    Show(character, true);
}

void CharacterUpgradeMenuStatusAddItemCellCanvas::Show(const CharacterParameter& character,
                                                       bool isLookAhead) {
    // Pairs the key of each caption with the member that holds the stat. `_cells` needs at least
    // seven entries, because at() throws beyond the end.
    constexpr std::pair<const char*, int BattleStatus::*> rows[] = {
        {"STATUS_HEALTH", &BattleStatus::hp},
        {"STATUS_ATTACK", &BattleStatus::atk},
        {"STATUS_DEFENSE", &BattleStatus::def},
        {"STATUS_CRITICAL", &BattleStatus::cri},
        {"STATUS_CRITICA_DAMAGE", &BattleStatus::cri_damage},
        {"STATUS_GUARD_POWER", &BattleStatus::guard},
        {"STATUS_SKILL", &BattleStatus::skill}};
    const auto master = MasterDataAccessor::instance()->GetCharacterMaster(character.character_id);
    const BattleStatus status = SystemUtility::CreateCharacterStatus(character, *master);
    for (size_t i = 0; i < std::size(rows); ++i) {
        const auto& [name, stat] = rows[i];
        // Only `cri` is shown as a percentage; `cri_damage` is a plain number here.
        const bool isPercentage = stat == &BattleStatus::cri;
        CharacterUpgradeStatusItemCell& cell = *_cells.at(i);
        if (isLookAhead)
            cell.SetUpgradeData(SystemUtility::GetMenuName(name), status.*stat, isPercentage);
        else if (isPercentage)
            cell.SetDataWithUnit(SystemUtility::GetMenuName(name), status.*stat, "%");
        else
            cell.SetData(SystemUtility::GetMenuName(name), status.*stat);
    }
}

// Profile

namespace {

// Stands in for missing values. It is a fixed text that doesn't go through the text tables.
constexpr const char* noData = "データ未入力";

// Describes one line of the profile: the key of its caption, the member with its value, and how to
// format that value. ProfileText tests the unit before the table, so a row with both would ignore
// the table.
struct ProfileRow {
    const char* name;
    std::string CharacterProfileMasterData::* value;
    // If set, the value is a key of this text table.
    const char* table = "";
    const char* unit = "";
};
using Profile = CharacterProfileMasterData;
constexpr ProfileRow profileRows[] = {{"CV", &Profile::character_voice, "CharacterVoice"},
                                      {"HEIGHT", &Profile::hegiht, "", "cm"},
                                      {"BODY_WEIGHT", &Profile::body_weight, "", "kg"},
                                      {"BIRTHDAY", &Profile::birthday},
                                      {"BLOOD_TYPE", &Profile::blood_type}};

// Returns a view into the caller's text, which must outlive it. If the text has only spaces, min()
// removes all of it; find_last_not_of then returns npos, and adding 1 wraps to 0, which gives an
// empty result.
std::string_view Trimmed(std::string_view text) {
    constexpr auto spaces = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(spaces), text.size()));
    return text.substr(0, text.find_last_not_of(spaces) + 1);
}

std::string ProfileText(const std::string& value, const ProfileRow& row) {
    if (IsBlank(value)) return noData;
    // Comes before the unit, or an unknown height would read "0cm". Trimming lets " 0\n" count as
    // "0" too.
    if (Trimmed(value) == "0") return SystemUtility::GetMenuName("PROFILE_UNKNOWN");
    // atoi skips leading spaces and stops at the first character that isn't a digit, so "158.5"
    // becomes "158cm".
    if (*row.unit) return fmt::format("{}{}", std::atoi(value.c_str()), row.unit);
    return *row.table ? LocalizeManager::instance()->GetLocalizedString(row.table, value) : value;
}

}

// Either master row may be missing. Without a profile the captions still appear, each with
// `noData`; without a gallery row, or with an empty text id, the long text is replaced in the same
// way.
void CharacterUpgradeMenuProfilePanel::Initialize(int anotherCharacterId) {
    const auto master = MasterDataAccessor::instance();
    const auto profile = master->GetCharacterProfileMaster(anotherCharacterId);
    const auto gallery = master->GetCharacterGalleryMaster(anotherCharacterId);
    for (size_t i = 0; i < std::size(profileRows); ++i) {
        const ProfileRow& row = profileRows[i];
        _cells.at(i)->SetData(SystemUtility::GetMenuName(row.name),
                              profile ? ProfileText((*profile).*row.value, row) : noData);
    }
    _profileLabel->text =
        gallery && !gallery->profile_text_id.empty()
            ? LocalizeManager::instance()->GetLocalizedString("CharacterProfile", gallery->profile_text_id)
            : noData;
}

}
