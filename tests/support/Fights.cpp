/*
 * Plays one automatic fight from start to finish and collects everything that went wrong in
 * `faults`, instead of stopping at the first problem. The order matters: leftovers are found by
 * comparing counts from before the fighters arrive and after they are cleared away.
 */
#include "tests/support/Fights.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "tests/support/Traces.h"

using namespace engine;
using namespace solvane;

Sides Sides::Mixed() {
    const auto draw = [](const char* column, int most) {
        const std::vector<std::string> all = MasterColumn(column);
        std::vector<int> chosen;
        // `most + 1` lets `most` itself come up, so a side has 1 to 4 styles or 1 to 6 enemies. An
        // id can be drawn twice.
        for (int left = Random::Range(1, most + 1); left > 0; --left)
            chosen.push_back(std::stoi(all.at(size_t(Random::Below(int(all.size()))))));
        return chosen;
    };
    Sides sides;
    sides.styles = draw("StyleMaster.styleId", 4);
    sides.enemies = draw("EnemyDataMaster.enemyId", 6);
    return sides;
}

AutomaticFight::AutomaticFight(uint64_t seed, std::optional<Sides> given) {
    // Seconds. Fights between equal sides end within `longest`. Effects, sounds and death animations end
    // within `rest` after the fight.
    constexpr double longest = 600, rest = 15;
    Arena arena(seed);
    const LoggedErrors logged;
    sides = given ? *given : Sides::Mixed();
    arena.PlayFor(1);
    const Traces before;

    // Four members stand at x = -2, -0.5, 1 and 2.5, facing enemies placed around z = 3.
    for (size_t i = 0; i < sides.styles.size(); ++i)
        arena.AddMember(sides.styles[i], {float(i) * 1.5f - 2, 0, -3}, true);
    arena.AddEnemies(sides.enemies, {0, 0, 3});
    arena.Start();
    const double begin = Time::Now();
    if (!arena.FightToTheEnd(longest)) faults.push_back("the fight does not end");
    // Measured before the rest, so it covers only the fight.
    seconds = Time::Now() - begin;
    arena.End();
    arena.Fight(rest);
    for (const auto& [fighter, action, hp, isDead] : arena.Fighters()) {
        // The survivors stand still or patrol.
        const bool isFree = action == "PawnIdleActionState" || action == "PawnWalkActionState" ||
                            action == "PawnRunActionState";
        // The dead must have reached their final action, and the living must be free to move.
        if (isDead ? action != "PawnDeadActionState" : !isFree)
            faults.push_back(fmt::format("{} ends in {} with {} HP", fighter, action, hp));
    }
    record = std::move(arena.record);
    std::ranges::copy(arena.stuck_reports, std::back_inserter(faults));

    arena.Clear();
    arena.Run(arena.battle.battle_data_assessor->LoadAsyncAssets());
    // Wait as long as before the first count, so that both counts are taken in a settled scene.
    arena.PlayFor(1);
    std::ranges::move(Traces().MoreThan(before), std::back_inserter(faults));
    errors.insert(logged.texts.begin(), logged.texts.end());
}
