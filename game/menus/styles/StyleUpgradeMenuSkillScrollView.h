#pragma once

#include "engine/scene/Template.h"
#include "game/menus/styles/StyleSkills.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// The cell of a skill or ability, with a button that learns it, upgrades it, or shows its details.
class StyleUpgradeSkillCell final : public Behaviour {
public:
    Ref<CustomButton> _skillButton;
    Ref<Label> _skillButtonLabel, _skillLevelLabel, _skillNameLabel;
    Ref<Image> _skillIcon;
    // Marks abilities that aren't learned yet.
    Ref<SceneObject> _lock;

    void UpdateData(StyleSkill skill);
    const StyleSkill& Skill() const { return skill_; }

private:
    StyleSkill skill_;
    LatestRequest iconRequest_;
};

// The list of a style's skills and abilities.
class StyleUpgradeMenuSkillScrollView final : public Behaviour {
public:
    Ref<SceneObject> _skillCanvas, _abilitySkillCanvas;
    TemplateOf<StyleUpgradeSkillCell> _cellTemplate;
    Callback<StyleSkill> chosen;

    // Each call must pass the same skills in the same order. Only their data may have changed.
    void UpdateData(std::vector<StyleSkill> skills);
    const std::vector<Ref<StyleUpgradeSkillCell>>& Cells() const { return _skills; }

private:
    std::vector<Ref<StyleUpgradeSkillCell>> _skills;
};

}
