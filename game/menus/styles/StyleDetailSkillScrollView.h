#pragma once

#include "game/menus/styles/StyleSkills.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// A skill or ability of a style.
class StyleDetailSkillScrollViewCell final : public Behaviour {
public:
    Ref<Image> _skill_icon;
    Ref<Label> _skill_name_label, _skill_level_num_label;
    Ref<CustomButton> _info_button;
    // Marks abilities that aren't learned yet.
    Ref<SceneObject> _lock;

    void Initialize(StyleSkill skill, const Callback<SkillParameter>& info_event);
    void SetLevelMax(bool is_max);

private:
    StyleSkill skill_;
    LatestRequest iconRequest_;
};

// Lists the skills and abilities of a style, sorted by id.
class StyleDetailSkillScrollView final : public Behaviour {
public:
    Ref<SceneObject> _skill_cell_root, _ability_cell_root;
    std::shared_ptr<const Template> _cellTemplate;

    void Initialize(int style_id, const Callback<SkillParameter>& info_event);
    void SetLevelMax(bool is_max) const;

private:
    std::vector<Ref<StyleDetailSkillScrollViewCell>> _scroll_view_cell_list;
};

}
