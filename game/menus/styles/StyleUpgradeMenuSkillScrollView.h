#pragma once

#include "engine/scene/Template.h"
#include "game/menus/styles/StyleSkills.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// A skill or ability of a style. Its button does what there is to do with it.
class StyleUpgradeSkillCell final : public Behaviour {
public:
    Ref<CustomButton> _skillButton;
    Ref<Label> _skillButtonLabel, _skillLevelLabel, _skillNameLabel;
    Ref<Image> _skillIcon;
    // On what has yet to be learned.
    Ref<SceneObject> _lock;

    void UpdateData(StyleSkill skill);
    const StyleSkill& Skill() const { return skill_; }

private:
    StyleSkill skill_;
    Latest icon_;
};

// All that a style can do.
class StyleUpgradeMenuSkillScrollView final : public Behaviour {
public:
    Ref<SceneObject> _skillCanvas, _abilitySkillCanvas;
    TemplateOf<StyleUpgradeSkillCell> _cellTemplate;
    Callback<StyleSkill> chosen;

    // The same ones each time, with what has become of them.
    void UpdateData(std::vector<StyleSkill> skills);
    const std::vector<Ref<StyleUpgradeSkillCell>>& Cells() const { return _skills; }

private:
    std::vector<Ref<StyleUpgradeSkillCell>> _skills;
};

}
