/*
 * Makes a cell for each skill and ability of a style, and switches all cells together between
 * level 1 and the maximum level. Each cell owns its skill and rewrites the level in it.
 */
#include "game/menus/styles/StyleDetailSkillScrollView.h"

namespace solvane {

void StyleDetailSkillScrollViewCell::Initialize(StyleSkill skill,
                                                const Callback<SkillParameter>& info_event) {
    skill_ = std::move(skill);
    _skill_name_label->text = skill_.name;
    // The parameter is made when the button is pressed, so it comes from the skill as SetLevelMax
    // last left it.
    _info_button->AddClickEvent({this, [this, info_event] { info_event(skill_.Parameter()); }});
    ShowPicture(iconRequest_, skill_.icon, _skill_icon).Forget();
    SetLevelMax(false);
}

void StyleDetailSkillScrollViewCell::SetLevelMax(bool is_max) {
    skill_.level = is_max ? GameDefine::SKILL_MAX_LEVEL : 1;
    // Only abilities can be locked, and only in the state of a new style.
    const bool is_locked = skill_.is_ability && !is_max;
    _skill_level_num_label->object().SetActive(skill_.is_ability);
    _skill_level_num_label->text = fmt::format("Lv {}", skill_.level);
    _lock->SetActive(is_locked);
    _skill_icon->color = Faded(Color(1), is_locked ? 0.4f : 1);
}

void StyleDetailSkillScrollView::Initialize(int style_id, const Callback<SkillParameter>& info_event) {
    auto skills = StyleSkill::Of(style_id);
    std::ranges::sort(skills, {}, &StyleSkill::skill_id);
    for (StyleSkill& skill : skills) {
        const auto& root = skill.is_ability ? _ability_cell_root : _skill_cell_root;
        auto& cell = _cellTemplate->Instantiate(*root).GetRequired<StyleDetailSkillScrollViewCell>();
        // The skill is moved into the cell, so its kind has to be read before this call.
        cell.Initialize(std::move(skill), info_event);
        _scroll_view_cell_list.emplace_back(&cell);
    }
}

void StyleDetailSkillScrollView::SetLevelMax(bool is_max) const {
    for (const auto& cell : _scroll_view_cell_list)
        cell->SetLevelMax(is_max);
}

}
