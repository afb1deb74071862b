#pragma once

#include "engine/assets/AssetRef.h"
#include "game/battle/skill/SkillScript.h"

namespace solvane::skill {

// One for each layer of a skill, the main one first.
using SkillScripts = std::vector<std::shared_ptr<const SkillScript>>;

// The scripts that skill master rows name by an id.
struct ActiveSkillScript {
    std::string memo;
    int script_id = 0;
    AssetRef<SkillScript> active_skill;
    std::vector<AssetRef<SkillScript>> add_layer_list;
    FIELDS(ActiveSkillScript, memo, script_id, active_skill, add_layer_list)

    // Whoever still waits for them gets nothing.
    void Release() const;

private:
    friend struct SkillScriptData;
    // One round of loading. Tables are shared, and only this changes in them.
    struct Loads {
        std::vector<AssetHandle<SkillScript>> handles;
        bool released = false;
    };
    std::shared_ptr<Loads> StartLoads() const;
    mutable std::shared_ptr<Loads> loads;
};

// The table of all skill scripts. The battle keeps it, and releases its scripts when it ends.
struct SkillScriptData {
    std::vector<ActiveSkillScript> active_skill;
    FIELDS(SkillScriptData, active_skill)

    // Loads them on first use. None, and an error in the log, where the table has no such id or one of its
    // files is missing or damaged.
    Task<SkillScripts> GetSkillScript(int in_script_id) const;
};

}
