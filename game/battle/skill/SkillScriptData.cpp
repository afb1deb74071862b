/*
 * Loads the scripts of a skill on first use and shares the handles between callers until Release.
 * GetSkillScript finds the entry, starts or reuses its loads, and waits for the handles in order,
 * so the main script stays first.
 */
#include "game/battle/skill/SkillScriptData.h"

namespace solvane::skill {

std::shared_ptr<ActiveSkillScript::Loads> ActiveSkillScript::StartLoads() const {
    const auto failed = [](auto& handle) { return handle.Status() == LoadStatus::Failed; };
    // One failed handle discards the whole set, so the next call tries all files again.
    if (loads && std::ranges::none_of(loads->handles, failed)) return loads;
    loads = std::make_shared<Loads>();
    loads->handles.push_back(LoadAsset<SkillScript>(active_skill.Key()));
    for (const AssetRef<SkillScript>& layer : add_layer_list)
        loads->handles.push_back(LoadAsset<SkillScript>(layer.Key()));
    return loads;
}

void ActiveSkillScript::Release() const {
    // Waiting calls hold the same Loads object, so they still see this flag after the entry has
    // dropped it.
    if (loads) loads->released = true;
    loads = nullptr;
}

Task<SkillScripts> SkillScriptData::GetSkillScript(int in_script_id) const {
    const auto entry = std::ranges::find(active_skill, in_script_id, &ActiveSkillScript::script_id);
    if (entry == active_skill.end()) {
        log::Error("Script null script_id -> {}", in_script_id);
        co_return {};
    }
    // Keep the loads alive: the table may be gone before the scripts have loaded.
    const std::shared_ptr<ActiveSkillScript::Loads> loads = entry->StartLoads();
    SkillScripts scripts;
    try {
        for (const AssetHandle<SkillScript>& handle : loads->handles)
            scripts.push_back(co_await handle.WhenLoaded());
    } catch (const Cancelled&) {
        // A cancellation must reach the caller and not be logged as a broken file.
        throw;
    } catch (const std::exception& error) {
        log::Error("Skill script {}: {}", in_script_id, error.what());
        co_return {};
    }
    if (loads->released) throw Cancelled();
    co_return scripts;
}

}
