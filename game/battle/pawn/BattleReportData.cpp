/*
 * Turns the damage recorded by style id into totals per character, and finds the characters with
 * the highest values. MakeCharacters adds up the shared `skill_damage` and `damage` once, and the
 * style lookup, the maxima and the totals all work on that cached list. Damage recorded after the
 * first of these calls is therefore not counted.
 */
#include "game/battle/pawn/BattleReportData.h"

#include "engine/core/Numbers.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

using Characters = BattleReportData::Characters;

void BattleReportData::SkillReportData::AddDamage(int in_damage) {
    // The sum is made in 64 bits, so it can't overflow before the cast brings it back to int. With
    // `damage` at 100, a hit of 0 gives 101.
    damage = SaturatingCast<int>(int64_t(damage) + std::clamp(in_damage, 1, BattleComponent::MAX_DAMAGE));
}

// Adds the character if it is new. The reference is valid only until the next call, because adding
// an element can move the whole vector.
static BattleReportData::CharaReportData& CharacterIn(Characters& characters, int style_id) {
    auto found = std::ranges::find(characters, style_id, &BattleReportData::CharaReportData::style_id);
    return found == characters.end() ? characters.emplace_back(style_id) : *found;
}

Characters BattleReportData::MakeCharacters() const {
    Characters characters;
    // The character is looked up before its skills are read, so a style with an empty skill list
    // still gets an entry. Skill damage of 300 and 200 and 50 damage taken by the same style
    // become one entry with 500 and 50.
    for (const auto& [style_id, skills] : skill_damage->entries)
        for (CharaReportData& character = CharacterIn(characters, style_id); const auto& skill : skills)
            character.skill_damage += skill.damage;
    for (const auto& [style_id, taken] : damage->entries)
        CharacterIn(characters, style_id).damage += taken;
    return characters;
}

Characters& BattleReportData::chara_report_data_list() {
    if (!_chara_report_data_list) _chara_report_data_list = MakeCharacters();
    return *_chara_report_data_list;
}

void BattleReportData::SetStyleParameter(const std::vector<StyleParameter>& in_style_data_list) {
    for (CharaReportData& character : chara_report_data_list()) {
        auto style = std::ranges::find(in_style_data_list, character.style_id, &StyleParameter::style_id);
        // A character without a matching style keeps its totals and stays without style data.
        if (style == in_style_data_list.end()) continue;
        character.style = *style;
        character.style_master = MasterDataAccessor::instance()->GetStyleMaster(character.style_id);
    }
}

void BattleReportData::SetStyleParameter(
    const std::vector<ClientAPI::UserInfo::StyleData>& in_style_data_list) {
    std::vector<StyleParameter> styles;
    for (const auto& style : in_style_data_list)
        styles.emplace_back(style.styleId, style.acquisitionDate);
    SetStyleParameter(styles);
}

Characters BattleReportData::MaxOf(int64_t CharaReportData::* value) {
    // Works on a copy, because the erase below would otherwise remove characters from the cached
    // list.
    Characters characters = chara_report_data_list();
    if (characters.empty()) return characters;
    // Needs at least one element, hence the return above. Totals of 500, 300 and 500 keep the
    // first and third character.
    const int64_t max = std::ranges::max(characters, {}, value).*value;
    std::erase_if(characters, [=](const CharaReportData& character) { return character.*value != max; });
    return characters;
}

Characters BattleReportData::GetMaxSkillDamageChara() { return MaxOf(&CharaReportData::skill_damage); }
Characters BattleReportData::GetMaxDamageChara() { return MaxOf(&CharaReportData::damage); }

void BattleReportData::SetBattleMaxSkillDamageChara(int64_t in_max_skill_damage) {
    max_skill_damage_chara_list.clear();
    // The list stays empty if this report's own maximum differs from the value passed in.
    for (const CharaReportData& character : GetMaxSkillDamageChara())
        if (character.skill_damage > 0 && character.skill_damage == in_max_skill_damage)
            max_skill_damage_chara_list.push_back(character.style_id);
}

void BattleReportData::SetBattleMaxDamageChara(int64_t in_max_damage) {
    max_damage_chara_list.clear();
    for (const CharaReportData& character : GetMaxDamageChara())
        if (character.damage == in_max_damage) max_damage_chara_list.push_back(character.style_id);
}

int64_t BattleReportData::TotalOf(int64_t CharaReportData::* value) {
    int64_t total = 0;
    for (const CharaReportData& character : chara_report_data_list())
        total += character.*value;
    return total;
}

int64_t BattleReportData::GetTotalSkillDamage() { return TotalOf(&CharaReportData::skill_damage); }
int64_t BattleReportData::GetTotalDamage() { return TotalOf(&CharaReportData::damage); }

}
