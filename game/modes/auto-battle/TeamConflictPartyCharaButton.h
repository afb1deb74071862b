#pragma once

#include "game/battle/ui/PartyCharaButton.h"

namespace solvane {

// Shows the state of a fighter in an auto battle: HP, special skill and status effects.
class TeamConflictPartyCharaButton final : public PartyCharaButton {
public:
    struct Data {
        Sprite chara_icon, element_icon;
        int max_hp = 0, current_hp = 0;
        bool is_sp_skill_setting = false;
        Sprite skill_icon_on, skill_off_icon;
    };

    // Contains the icons and the gauge of the special skill. Hidden if the fighter has no special skill.
    Ref<SceneObject> sp_skill_obj;
    // The dimmed icon, the gauge around it, and the bright icon that appears when the skill is ready.
    Ref<Image> charge_icon, charge_full, skill_on;
    // The button's colour when the fighter is dead. Without a value, the button keeps its colour.
    std::optional<Color> dead_color;

    void SetData(const Data& in_data);
    void SetCurrentHp(int in_hp);
    // From 0 to 1.
    void SetSpSkillRatio(float in_ratio);
    void StatusIconListInitialized(float in_switch_time) {
        status_effect_icon_list->Initialized(in_switch_time);
    }
    void AddStatusIcon(const std::string& in_icon) { status_effect_icon_list->AddIcon(in_icon); }
    void RemoveStatusIcon(const std::string& in_icon) { status_effect_icon_list->RemoveIcon(in_icon); }
};

}
