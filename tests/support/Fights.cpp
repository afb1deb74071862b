#include "tests/support/Fights.h"

#include "engine/assets/HeldAssets.h"
#include "engine/async/Scheduler.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Random.h"
#include "game/battle/flow/BattleDataAssessor.h"

using namespace engine;
using namespace solvane;

Sides Sides::Mixed() {
    const auto draw = [](const char* column, int most) {
        const std::vector<std::string> all = MasterColumn(column);
        std::vector<int> chosen;
        for (int left = Random::Range(1, most + 1); left > 0; --left)
            chosen.push_back(std::stoi(all.at(size_t(Random::Below(int(all.size()))))));
        return chosen;
    };
    Sides sides;
    sides.styles = draw("StyleMaster.styleId", 4);
    sides.enemies = draw("EnemyDataMaster.enemyId", 6);
    return sides;
}

namespace {

// Everything that a fight could leave behind, and how much there is of it.
using Traces = std::map<std::string, int>;

void CountObjects(const SceneObject& object, const std::string& parent, Traces& traces) {
    const std::string path = parent + "/" + object.name;
    ++traces["object " + path];
    for (const auto& child : object.Children())
        CountObjects(*child, path, traces);
}

Traces Look() {
    Traces traces;
    for (const auto& scene : Scene::All())
        for (const auto& root : scene->Roots())
            CountObjects(*root, scene->name, traces);
    // What paints pictures stays from the first one on, and the display keeps the last leader's buttons.
    for (const std::string& key : HeldAssets())
        if (key != "pictures" && !key.starts_with("SkillIcon_")) ++traces["asset " + key];
    for (const std::string& cue : PlayingSounds())
        ++traces["sound " + cue];
    traces["waiting coroutines"] = Scheduler::Waiting();
    return traces;
}

void Compare(const Traces& before, const Traces& after, std::vector<std::string>& faults) {
    for (const auto& [what, count] : after) {
        const auto earlier = before.find(what);
        const int more = count - (earlier == before.end() ? 0 : earlier->second);
        if (more > 0) faults.push_back(fmt::format("left behind: {} × {}", more, what));
    }
}

}

AutomaticFight::AutomaticFight(uint64_t seed, std::optional<Sides> given) {
    // No fight of equals takes longer, and the ways of effects, sounds and the fallen end within the rest.
    constexpr double longest = 600, rest = 15;
    Arena arena(seed);
    const LoggedErrors logged;
    sides = given ? *given : Sides::Mixed();
    arena.PlayFor(1);
    const Traces before = Look();

    for (size_t i = 0; i < sides.styles.size(); ++i)
        arena.AddMember(sides.styles[i], {float(i) * 1.5f - 2, 0, -3}, true);
    arena.AddEnemies(sides.enemies, {0, 0, 3});
    arena.Start();
    const double begin = Time::Now();
    if (!arena.FightToTheEnd(longest)) faults.push_back("the fight does not end");
    seconds = Time::Now() - begin;
    arena.End();
    arena.Fight(rest);
    for (const auto& [fighter, action, hp, isDead] : arena.Fighters()) {
        // The victors stand there, or go on with their patrol.
        const bool isFree = action == "PawnIdleActionState" || action == "PawnWalkActionState" ||
                            action == "PawnRunActionState";
        if (isDead ? action != "PawnDeadActionState" : !isFree)
            faults.push_back(fmt::format("{} ends in {} with {} HP", fighter, action, hp));
    }
    record = std::move(arena.record);
    std::ranges::copy(arena.stuck, std::back_inserter(faults));

    arena.Clear();
    arena.Run(arena.battle.battle_data_assessor->LoadAsyncAssets());
    arena.PlayFor(1);
    Compare(before, Look(), faults);
    errors.insert(logged.texts.begin(), logged.texts.end());
}
