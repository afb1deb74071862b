#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

struct FieldFloor {
    // The tag of the floor's collider.
    std::string tag;
    // `override_selector` and `label` choose the sound of footsteps on this floor (see CueData::selectors).
    // If `override_selector` is empty, `FieldFloorData::default_selector` is used.
    std::string override_selector;
    std::string label;
    std::string effect;
    FIELDS(FieldFloor, tag, override_selector, label, effect)
};

// The sounds and effects of footsteps on each kind of floor. The fields `..._acb_asset` contain the keys of
// cue sheets. The fields `..._cue_sheet_name` and `..._cue_name` contain the names of sounds in these cue
// sheets.
struct FieldFloorData {
    std::string walk_acb_asset, walk_cue_sheet_name;
    std::string run_acb_asset, run_cue_sheet_name;
    std::string battle_walk_acb_asset, battle_walk_defult_cue_name;
    std::string default_selector;
    // The physics layer of floors.
    std::string hit_layer;
    std::vector<FieldFloor> floor_data;
    FIELDS(FieldFloorData, walk_acb_asset, walk_cue_sheet_name, run_acb_asset, run_cue_sheet_name,
           battle_walk_acb_asset, battle_walk_defult_cue_name, default_selector, hit_layer, floor_data)
};

}
