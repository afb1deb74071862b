/*
 * Plays several kinds of battle to their listed endings on a `BattleField` and compares the field
 * before and after. A row of `kinds` joins a function that begins a battle with the endings to
 * try, and `BattleField::Play` gets both. The first test compares the lines from `Look` and
 * expects no logged errors, the second compares `Traces` around a hundred battles. One field
 * serves many battles in a row, so a remnant of one battle also shows in the checks after the
 * next.
 */
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/rules/BattleContext2.h"
#include "tests/support/BattleField.h"
#include "tests/support/Traces.h"

using namespace engine;
using namespace solvane;

namespace {

using Ending = BattleEnding;

void SeePlayer(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    field.battle.TargetNotice(field.Enemies(field.slot).at(0)->GetOwner());
}

void BeginSpot(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    SceneObject& spot = AuthoredTemplate::Find("Battle/FieldBattleSpot")->Instantiate(place);
    // The spot has to know its enemy group before its component is handed to `StartFreeBattle`.
    spot.Need<Battle::BattleContext::FieldBattleContextDataComponent>().data->battle_enemy_group_id =
        field.slot;
    field.battle.StartFreeBattle(spot.Need<Battle::BattleContext::BattleContextComponent2>());
}

template <std::derived_from<BattleContextComponent> Starter>
void BeginAgainstTime(BattleField& field, SceneObject& place) {
    auto& starter = place.Add<Starter>();
    starter.generate_id = field.slot;
    // The four seconds belong to the ending `TimeUp`, which is listed for this kind alone. The
    // timer and the group must be set before `StartBattle`.
    starter.AddBattleTimer(Make<BattleTimer>(4.0f, BattleTimer::TimerType::GameOver));
    starter.StartBattle({}).Forget();
}

// Every kind of battle, and all the ends that it has.
const BattleKind kinds[] = {
    {"a group in the field",
     &SeePlayer,
     {Ending::Clear, Ending::GameOver, Ending::Escape, Ending::Retire, Ending::Retry, Ending::BothSidesFall,
      Ending::InCutIn, Ending::WhileEnemiesLoad}},
    {"a spot of components",
     &BeginSpot,
     {Ending::Clear, Ending::GameOver, Ending::Retire, Ending::BothSidesFall, Ending::InCutIn,
      Ending::WhileEnemiesLoad}},
    {"a group against time",
     &BeginAgainstTime<EnemyCountBattleContextComponent>,
     {Ending::Clear, Ending::TimeUp, Ending::Retire}},
};

// In lines; nothing when there are none.
std::string Changes(const std::set<std::string>& before, const std::set<std::string>& after) {
    // With {a, b} before and {b, c} after, the result is "- a" followed by "+ c".
    std::string changes;
    for (const auto& line : before)
        if (!after.contains(line)) changes += "- " + line + "\n";
    for (const auto& line : after)
        if (!before.contains(line)) changes += "+ " + line + "\n";
    return changes;
}

std::string Lines(const std::vector<std::string>& lines) { return fmt::format("{}", fmt::join(lines, "\n")); }

}

TEST_CASE("every battle gives the field back as it was, however it ends") {
    for (const BattleKind& kind : kinds) {
        CAPTURE(kind.name);
        BattleField field;
        const std::set<std::string> before = field.Look();
        for (BattleEnding ending : kind.endings) {
            CAPTURE(EnumName(ending));
            const LoggedErrors errors;
            CHECK(field.Play(kind, ending));
            CHECK(Changes(before, field.Look()) == "");
            CHECK(Lines(errors.texts) == "");
        }
    }
}

TEST_CASE("a hundred battles in a row leave nothing behind") {
    BattleField field;
    const BattleEnding endings[] = {Ending::Clear, Ending::Retire, Ending::GameOver};
    const auto fight = [&](int number) {
        // The remainder by 2 alternates between the first two kinds, and the ending moves on after
        // both have had it. Number 3 gives kind 1 and ending 1, `Retire`. Six numbers cover all
        // the combinations, which is why six fights come before the first `Traces`.
        const BattleKind& kind = kinds[size_t(number) % 2];
        CHECK(field.Play(kind, endings[size_t(number) / 2 % std::size(endings)]));
    };
    // Some things stay from the first time on.
    for (int i = 0; i < 6; ++i)
        fight(i);
    field.Settle();
    const Traces before;
    for (int i = 0; i < 100; ++i)
        fight(i);
    field.Settle();
    CHECK(Lines(Traces().MoreThan(before)) == "");
}
