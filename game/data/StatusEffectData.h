#pragma once

#include "engine/core/Reflection.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

// How the game displays one type of status effect.
struct StatusEffectDirectData {
    // The ways to display a status effect. `direct_type` combines these bits.
    enum DirectType { None = 0, Text = 1, Icon = 2, Effect = 4, RimLight = 8, NoDirect = 16 };

    StatusEffectType type{};
    std::string status_effect_text_key_name;
    std::string status_effect_text_color = "#FFFFFF";
    std::string text_start_anim_state_name, text_end_anim_state_name;
    std::string field_icon_addressable_name, stand_icon_addressable_name;
    std::string field_effect_addressable_name;
    // The number of a HumanBone.
    int field_effect_attach_bone = 0;
    std::string ui_effect_addressable_name, acb_addressable_name, cue_name;
    float volume = 1, pitch = 0;
    int rim_light_id = 0;
    int direct_type = None;
    FIELDS(StatusEffectDirectData, type, status_effect_text_key_name, status_effect_text_color,
           text_start_anim_state_name, text_end_anim_state_name, field_icon_addressable_name,
           stand_icon_addressable_name, field_effect_addressable_name, field_effect_attach_bone,
           ui_effect_addressable_name, acb_addressable_name, cue_name, volume, pitch, rim_light_id,
           direct_type)

    bool IsDirectType(int wanted) const { return (direct_type & wanted) == wanted; }
};

struct StatusEffectData {
    // `switch_time`: seconds until the next icons are shown, if there isn't enough space for all of them.
    // `text_next_time`: seconds between two texts.
    float switch_time = 0, text_next_time = 0;
    std::string text_table_name;
    glm::vec3 text_offset = {0, 0, 0};
    std::vector<StatusEffectDirectData> data;
    FIELDS(StatusEffectData, switch_time, text_next_time, text_table_name, text_offset, data)
};

}
