/*
 * Fills the list of skills and abilities and reports clicks through `chosen`. The list creates its
 * cells on the first update and reuses them by position afterwards, so a cell keeps its button
 * handler and gets only new data.
 */
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"

#include "game/platform/DisplayNames.h"

namespace solvane {

void StyleUpgradeSkillCell::UpdateData(StyleSkill skill) {
    // Compare before `skill_` is overwritten below. An update that changes only the level then
    // doesn't request the same picture again.
    if (skill.icon != skill_.icon) ShowPicture(iconRequest_, skill.icon, _skillIcon).Forget();
    skill_ = std::move(skill);
    const bool is_learned = skill_.IsLearned();
    _skillNameLabel->text = skill_.name;
    _skillLevelLabel->object().SetActive(skill_.is_ability);
    // An ability that isn't learned yet has level 0, but will begin at 1.
    _skillLevelLabel->text = fmt::format("Lv {}", std::max(skill_.level, 1));
    _lock->SetActive(!is_learned);
    _skillIcon->color = Faded(Color(1), is_learned ? 1 : 0.4f);
    _skillButtonLabel->text = SystemUtility::GetMenuName(!skill_.CanRise() ? "DETAIL"
                                                         : is_learned      ? "UPGRADE"
                                                                           : "LEARNING");
}

void StyleUpgradeMenuSkillScrollView::UpdateData(std::vector<StyleSkill> skills) {
    for (size_t i = 0; i < skills.size(); ++i) {
        if (i == _skills.size()) {
            auto& cell =
                _cellTemplate.Instantiate(skills[i].is_ability ? *_abilitySkillCanvas : *_skillCanvas);
            // Reads the skill at the time of the click, so the handler passes on the level from
            // the latest update, not the one from when the cell was created.
            cell._skillButton->AddClickEvent({this, [this, &cell] { chosen(cell.Skill()); }});
            _skills.emplace_back(&cell);
        }
        _skills[i]->UpdateData(std::move(skills[i]));
    }
}

}
