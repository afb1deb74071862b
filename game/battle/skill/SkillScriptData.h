#pragma once

#include "engine/core/Fields.h"

namespace solvane::skill {

struct ActiveSkillScript {
    std::string memo;
    int script_id = 0;
    FIELDS(ActiveSkillScript, memo, script_id)
};

// Which scripts a skill runs.
struct SkillScriptData {
    std::vector<ActiveSkillScript> active_skill;
    FIELDS(SkillScriptData, active_skill)
};

}
