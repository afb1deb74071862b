#pragma once

#include "engine/assets/AssetRef.h"
#include "game/battle/skill/SkillScript.h"

namespace solvane::skill {

// The loaded scripts of one skill, which run at the same time. The main script comes first.
using SkillScripts = std::vector<std::shared_ptr<const SkillScript>>;

// The scripts of one skill. Skill master rows refer to them by `script_id`.
struct ActiveSkillScript {
    std::string memo;
    int script_id = 0;
    AssetRef<SkillScript> active_skill;
    std::vector<AssetRef<SkillScript>> add_layer_list;
    FIELDS(ActiveSkillScript, memo, script_id, active_skill, add_layer_list)

    // Releases the scripts. Calls that still wait for them are cancelled.
    void Release() const;

private:
    friend struct SkillScriptData;
    // The assets of the scripts, from their first use until `Release`.
    struct Loads {
        std::vector<AssetHandle<SkillScript>> handles;
        bool released = false;
    };
    std::shared_ptr<Loads> StartLoads() const;
    // Mutable, because the scripts are loaded on first use, when SkillScriptData is already constant.
    mutable std::shared_ptr<Loads> loads;
};

// The table of all skill scripts. BattleDataAssessor holds the table, and releases the scripts when it
// unloads its assets.
struct SkillScriptData {
    std::vector<ActiveSkillScript> active_skill;
    FIELDS(SkillScriptData, active_skill)

    // Loads the scripts on first use. Returns none, and logs an error, if the id is unknown or a file can't
    // be read.
    Task<SkillScripts> GetSkillScript(int in_script_id) const;
};

}
