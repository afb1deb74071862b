/*
 * Fills the panel that shows a character's stats and the extra abilities of the equipment.
 * Initialize sets the present values and rebuilds the ability lines, and SetChangeData then adds
 * the values to compare with. Both read the same table, so a stat keeps its cell. ChangeStatusView
 * switches between the two canvases, and Scroll depends on which one is active.
 */
#include "game/menus/equipment/EquipStatusList.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/StatusItemCells.h"

namespace solvane {
namespace {

// Ties a stat's menu text key to the getter that reads it, and tells whether the cell shows it as
// a percentage.
struct ShownStatus {
    const char* name;
    int (BattleParameter::*value)() const;
    bool percentage = false;
};
// The index here is also the index in `_statuses`, so a change of order or length must be made in
// both.
constexpr ShownStatus shown_statuses[] = {{"STATUS_HEALTH", &BattleParameter::GetHp},
                                          {"STATUS_ATTACK", &BattleParameter::GetAtk},
                                          {"STATUS_DEFENSE", &BattleParameter::GetDef},
                                          {"STATUS_CRITICAL", &BattleParameter::GetCriticalRatio, true},
                                          {"STATUS_CRITICA_DAMAGE", &BattleParameter::GetCritical},
                                          {"STATUS_SKILL", &BattleParameter::GetSkillValue}};

}

void EquipStatusList::Initialize(const BattleParameter& parameter) {
    for (size_t i = 0; i < _statuses.size(); ++i) {
        const auto& [name, value, percentage] = shown_statuses[i];
        _statuses[i]->SetData(SystemUtility::GetMenuName(name), (parameter.*value)(), percentage);
    }
    _styleIcon->sprite =
        UIManager::instance()->GetStyleTypeIconSprite(parameter.style_master_data->style_type);
    _charaNameLabel->text = SystemUtility::GetCharacterName(parameter.character_master_data->name);
    ShowExtraAbilities(parameter);
}

void EquipStatusList::SetChangeData(const BattleParameter& parameter) {
    for (size_t i = 0; i < _statuses.size(); ++i)
        _statuses[i]->SetChangeData((parameter.*shown_statuses[i].value)(), shown_statuses[i].percentage);
}

void EquipStatusList::ChangeStatusView(TabState tab) {
    _statusCanvas->SetActive(tab == TabState::Status);
    _extraAbilityCanvas->SetActive(tab == TabState::ExtraAbility);
}

void EquipStatusList::Scroll(int lines) {
    // The controller's scroll input has no effect while the stats are shown.
    if (!_extraAbilityCanvas->ActiveSelf()) return;
    const float height = Rect::Of(_equipExtraAbilityTemplate->object())->size.y;
    ScrollView& list = *_equipExtraAbilityList;
    // The clamp stops the list at both ends: at offset 0, scrolling by -1 line stays at 0.
    list.SetOffset(
        glm::clamp(list.Offset() + glm::vec2(0, float(lines) * height), glm::vec2(0), list.MaxOffset()));
}

// Shows the extra abilities. Those that don't work with the character's style come last, in grey.
void EquipStatusList::ShowExtraAbilities(const BattleParameter& parameter) {
    struct Line {
        bool disabled;
        int effect;
        std::string text;
    };
    std::vector<Line> lines;
    for (const GameEquipParameter& piece : parameter.equipments)
        for (const GameExtraAbilityParameter& ability : piece.extra_ability_parameters) {
            if (!ability.extra_ability_master_data) continue;
            // The style condition belongs to the piece, so all abilities of one piece are enabled
            // or disabled together.
            const bool disabled = !piece.IsExtraAbilityConStyle(parameter.style_master_data->style_type);
            lines.push_back({disabled, ability.extra_ability_master_data->effectType,
                             SystemUtility::GetExtraAbilityText(
                                 *ability.extra_ability_master_data, piece.extra_ability_level,
                                 StyleType(piece.equip_master_data->extraAbilityConStyleType), {},
                                 disabled ? std::optional(_disabledColor) : std::nullopt)});
        }
    // False sorts before true, which puts the disabled lines last. Within each group, lines with
    // the same effect type stand together, and the stable sort keeps equal ones in the order of
    // the equipment.
    std::ranges::stable_sort(lines, {},
                             [](const Line& line) { return std::pair(line.disabled, line.effect); });
    SceneObject& list = _equipExtraAbilityList->content->object();
    // Lines from an earlier call would otherwise stay above the new ones.
    for (const auto& old : list.Children())
        SceneObject::Remove(old.Get());
    for (const Line& line : lines) {
        Label& label = _equipExtraAbilityTemplate.Instantiate(list);
        label.text = line.text;
        if (line.disabled) label.color = _disabledColor;
    }
    // The offset may remain from a longer list that was scrolled down, so start again at the top.
    _equipExtraAbilityList->SetOffset({0, 0});
    _emptyLabel->SetActive(lines.empty());
}

}
