/*
 * Takes a snapshot of the running game as a map from descriptions to counts, so that two snapshots
 * can be compared. The kind at the start of each key keeps objects, assets and sounds with equal
 * names apart.
 */
#include "tests/support/Traces.h"

#include "engine/assets/HeldAssets.h"
#include "engine/async/Scheduler.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/scene/Scene.h"

using namespace engine;

// Counts an object and everything below it. Siblings with the same name share one path, so two
// objects "Enemy" under the same parent give a count of 2.
static void CountObjects(const SceneObject& object, const std::string& parent,
                         std::map<std::string, int>& counts) {
    const std::string path = parent + "/" + object.name;
    ++counts["object " + path];
    for (const auto& child : object.Children())
        CountObjects(*child, path, counts);
}

Traces::Traces() {
    for (const auto& scene : Scene::All())
        for (const auto& root : scene->Roots())
            CountObjects(*root, scene->name, counts);
    // These assets may stay loaded: "pictures", which is used for placeholders, and the icons of the last
    // leader's skills, which the HUD still shows.
    for (const std::string& key : HeldAssets())
        if (key != "pictures" && !key.starts_with("SkillIcon_")) ++counts["asset " + key];
    for (const std::string& cue : PlayingSounds())
        ++counts["sound " + cue];
    counts["waiting coroutines"] = Scheduler::WaitingCount();
}

// Something that `before` doesn't contain counts as 0 there. Decreases are left out: going from 1
// to 3 reports 2, and going from 3 to 1 reports nothing.
std::vector<std::string> Traces::MoreThan(const Traces& before) const {
    std::vector<std::string> left;
    for (const auto& [what, count] : counts) {
        const auto earlier = before.counts.find(what);
        const int more = count - (earlier == before.counts.end() ? 0 : earlier->second);
        if (more > 0) left.push_back(fmt::format("left behind: {} × {}", more, what));
    }
    return left;
}
