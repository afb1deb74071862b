/*
 * Plays one random battle and returns a description of the first thing found wrong. `FightOut`
 * draws both sides, lets them fight under a time limit, ends the battle for the survivors, and
 * then looks first for fighters in the wrong state and last for objects that remain in the world.
 * Each stage returns early if it fails, so a later check can rely on the earlier ones.
 */
#include "tests/support/MixedFight.h"

#include "engine/core/Random.h"
#include "tests/support/Arena.h"

using namespace engine;
using namespace solvane;

static std::string Describe(const Ref<BattleController>& fighter) {
    const BattleParameter& parameter = *fighter->GetBattleParameter();
    return fmt::format("{} at {} HP in {}", fighter->GetOwner()->object().name, parameter.current_hp(),
                       fighter->GetStateMachine()->CurrentStateName());
}

// The living are free to act, and the dead lie there.
static std::string FindStuck(const BattleManager& battle) {
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& fighter : battle.GetGroupControllerList(side)) {
            const bool isDead = fighter->GetBattleParameter()->IsDead();
            // The dead must be in the dead state and the living in locomotion. Any other state,
            // such as an attack that doesn't end, counts as stuck.
            const bool isRight = isDead ? fighter->IsCurrentState("PawnDeadActionState") : fighter->IsLocomotionState();
            if (!isRight) return Describe(fighter);
        }
    return {};
}

std::string FightOut(uint64_t seed) {
    constexpr std::array styles = {1001, 1002, 2001, 2002, 3001, 4001};
    constexpr std::array enemies = {501, 502, 503};
    constexpr double longest = 600, rest = 15;
    // Created before the first draw, so that the sides follow from the seed.
    Arena arena(seed);
    const int members = Random::Range(1, 5), others = Random::Range(1, 7);
    // The members stand in a row around x = 0: four of them get -2, -1, 0 and 1.
    for (int index = 0; index < members; ++index)
        arena.AddMember(styles.at(size_t(Random::Below(styles.size()))), {index - members / 2, 0, 0}, true);
    std::vector<int> ids;
    for (int index = 0; index < others; ++index)
        ids.push_back(enemies.at(size_t(Random::Below(enemies.size()))));
    arena.AddEnemies(ids, {0, 0, 4});
    arena.Start();
    // Without a winner, the answer lists everybody with HP and state, to show who has stopped
    // fighting.
    if (!arena.FightToTheEnd(longest)) {
        std::string all = "nobody wins:";
        for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy})
            for (const auto& fighter : arena.battle.GetGroupControllerList(side))
                all += " " + Describe(fighter) + ",";
        return all;
    }
    // The dead are left out here, since they have to stay in the state that `FindStuck` expects.
    for (const auto& fighter : arena.battle.GetGroupControllerList(ObjectGroup::Player))
        if (!fighter->GetBattleParameter()->IsDead()) fighter->BattleEnd(false);
    for (const auto& fighter : arena.battle.GetGroupControllerList(ObjectGroup::Enemy))
        if (!fighter->GetBattleParameter()->IsDead()) fighter->BattleEnd(false);
    arena.battle.SetBattle(false);
    // Gives the survivors time to finish what they were doing before their states are judged.
    arena.PlayFor(rest);
    if (std::string stuck = FindStuck(arena.battle); !stuck.empty()) return "stands there for ever: " + stuck;

    arena.spawner.DestroyObject();
    arena.objects.DeleteObject(ObjectGroup::Player);
    // Removal gets some game time too, before the children that are left are counted.
    arena.PlayFor(3);
    const auto hud = PlayerUI::instance();
    if (const size_t left = hud->world_space_ui->object().Children().size())
        return fmt::format("{} pieces are left over the world", left);
    return {};
}
