#pragma once

#include "game/battle/ui/PartyCharaButton.h"

namespace solvane {

// One of those who fight by themselves, on the display: how he fares.
class TeamConflictPartyCharaButton final : public PartyCharaButton {
public:
    struct Data {
        Sprite chara_icon, element_icon;
        int max_hp = 0, current_hp = 0;
        bool is_sp_skill_setting = false;
        Sprite skill_icon_on, skill_off_icon;
    };

    // Set by the template.
    // The special skill: its sign, what fills up in it, and what shows that it is ready.
    Ref<SceneObject> sp_skill_obj;
    Ref<Image> charge_icon, charge_full, skill_on;
    // Of those who are down; without it they look as before.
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
