/*
 * Checks which status effects a character accepts, how long they stay in the list and which calls
 * the controller records. An effect built by Buff is compared with those the character already has
 * from the same skill, and then restarts the earlier one, becomes another copy or is refused.
 * Deleting through the effect's pointer removes it at once, whereas deleting by `skill_guid` only
 * sets `remove_flag`, and the next PlayableUpdate takes it out of the list.
 */
#include "engine/core/Random.h"
#include "game/data/master/SkillRows.h"
#include "tests/game/battle/Fighter.h"

using namespace solvane;

namespace {

using Kind = StatusEffectType;
using Calls = std::vector<std::string>;

// A skill's effect that raises the attack, with a time limit or, if `seconds` is 0, without one.
std::shared_ptr<StatusEffect> Buff(int numType, int numTypeValue, int seconds, int skillId = 5) {
    // A strength of 1000 means 10 percent, and times are in tenths of a second, so 10 `seconds`
    // become 100. The 700 in `effectValue` doesn't affect the strength, but reappears in the
    // recorded "shows" and "hides" calls.
    SkillEffectMasterDataBase row;
    row.id = 1;
    row.skillId = skillId;
    row.statusEffectId = int(Kind::AttackGain);
    row.effectValue = 700;
    row.minEffectValue = row.maxEffectValue = 1000;
    row.condition = int(skill::SkillEffectCondition::Always);
    row.occurType = int(seconds ? skill::SkillEffectOccurType::Time : skill::SkillEffectOccurType::Matching);
    row.minOccurTime = row.maxOccurTime = seconds * 10;
    row.numType = numType;
    row.numTypeValue = numTypeValue;
    return std::make_shared<StatusEffect>(MasterRow<SkillEffectMasterDataBase>(row), 1, StatusEffect::Skill);
}

// Gives a character the same status effect `given` times. `numType` and `numTypeValue` limit the number of
// copies.
struct LimitCase {
    int numType, numTypeValue, seconds, given;
    // How often the character accepts the effect, as a new copy or to restart the time of an earlier copy.
    int taken;
    // How many copies of the effect the character has at the end.
    size_t held;
};

// With types 0, 1 and 4 there is one copy: a timed effect given 3 times is taken 3 times, because
// it restarts, but an untimed one only once. Types 2 and 3 allow `numTypeValue` copies and refuse
// the rest, even timed ones. Types 7 and -1 set no limit.
constexpr LimitCase limits[] = {
    {0, 0, 10, 3, 3, 1}, {0, 0, 0, 3, 1, 1},  {1, 0, 10, 2, 2, 1}, {4, 0, 0, 2, 1, 1},  {2, 3, 10, 5, 3, 3},
    {2, 3, 0, 5, 3, 3},  {3, 1, 10, 3, 1, 1}, {3, 2, 0, 3, 2, 2},  {7, 0, 10, 3, 3, 3}, {-1, 0, 0, 3, 3, 3}};

}

TEST_CASE("a character can't have more copies of a status effect than the effect's data allow") {
    GameState state;
    for (const LimitCase& limit : limits) {
        CAPTURE(limit.numType);
        CAPTURE(limit.seconds);
        Fighter fighter(BattleStatus{.hp = 100, .atk = 100});
        int taken = 0;
        for (int i = 0; i < limit.given; ++i)
            taken += bool(fighter.AddStatusEffect(Buff(limit.numType, limit.numTypeValue, limit.seconds)));
        CHECK(taken == limit.taken);
        CHECK(fighter.parameter.status_effects.size() == limit.held);
        // The copies add up instead of multiplying: three of them turn an attack of 100 into 130.
        CHECK(fighter.parameter.GetAttackBuffContainValue() == doctest::Approx(100 + 10 * int(limit.held)));
        // The same effect of another skill isn't counted, so the character accepts it.
        CHECK(fighter.AddStatusEffect(Buff(limit.numType, limit.numTypeValue, limit.seconds, 6)));
    }
}

TEST_CASE("a status effect's duration restarts when the same effect is applied again") {
    GameState state;
    Fighter fighter(BattleStatus{.hp = 100});
    auto first = fighter.AddStatusEffect(Buff(0, 0, 10));
    fighter.component.PlayableUpdate(4);
    CHECK(first->time == 6);
    fighter.AddStatusEffect(Buff(0, 0, 10));
    CHECK(first->time == 10);

    fighter.component.DeleteStatusEffect(first->skill_guid);
    // No effect has this identifier, so the call must change nothing.
    fighter.component.DeleteStatusEffect("1_5_2");
    CHECK(first->remove_flag);
    // A flagged effect can't be restarted. This becomes a new copy, `first` keeps its 10 seconds,
    // and both are in the list until the next update.
    auto second = fighter.AddStatusEffect(Buff(0, 0, 7));
    CHECK(first->time == 10);
    CHECK(fighter.parameter.status_effects.size() == 2);
    // Deleting the second effect in the same frame as the first works, too.
    fighter.component.DeleteStatusEffect(second->skill_guid);
    CHECK(second->remove_flag);
    fighter.component.PlayableUpdate(0.1f);
    CHECK(fighter.parameter.status_effects.empty());
}

TEST_CASE("a status effect limited to one use per battle can be applied again only after the battle") {
    GameState state;
    Fighter fighter(BattleStatus{.hp = 100});
    // The effect leaves the list, but its use still counts against the limit of 1.
    fighter.component.DeleteStatusEffect(fighter.AddStatusEffect(Buff(3, 1, 10)));
    CHECK(fighter.parameter.status_effects.empty());
    CHECK_FALSE(fighter.AddStatusEffect(Buff(3, 1, 10)));
    fighter.parameter.status_effect_add_limit().ResetBattleLimitCount();
    CHECK(fighter.AddStatusEffect(Buff(3, 1, 10)));
}

TEST_CASE("a character can have any number of status effects that weren't caused by a skill") {
    GameState state;
    Fighter fighter(BattleStatus{.hp = 100});
    for (int i = 0; i < 3; ++i)
        CHECK(fighter.AddStatusEffect({.type = Kind::AttackGain, .param = 0.1f}));
    CHECK(fighter.parameter.status_effects.size() == 3);
    fighter.component.DeleteStatusEffect("");
    CHECK(std::ranges::none_of(fighter.parameter.status_effects, &StatusEffect::remove_flag,
                               [](auto& effect) -> auto& { return *effect; }));
}

TEST_CASE("a status effect is applied with the given probability, but never to a dead character") {
    GameState state;
    Random::Seed(4);
    Fighter fighter(BattleStatus{.hp = 100});
    // Counts the successes in 2000 tries. Type 9 must not limit the copies, or the count couldn't
    // reach 2000.
    const auto takenOf = [&](float percent) {
        int taken = 0;
        for (int i = 0; i < 2000; ++i)
            taken += fighter.component.AddStatusEffect(percent, Buff(9, 0, 0));
        fighter.parameter.status_effects.clear();
        return taken;
    };
    CHECK(takenOf(100) == 2000);
    // The expected counts lie one percentage point above the argument: 49 gives about half of
    // 2000, and 0 still gives about 20. The last bound accepts 3 to 37, so a chance of exactly
    // zero would fail.
    CHECK(std::abs(takenOf(49) - 1000) < 100);
    CHECK(std::abs(takenOf(0) - 20) < 18);
    fighter.controller->calls.clear();
    fighter.parameter.SetCurrentHp(0);
    CHECK(takenOf(100) == 0);
    CHECK(fighter.controller->calls.empty());
}

TEST_CASE("swoon affects only characters with more fear than resistance, and resets their fear") {
    GameState state;
    const struct {
        int fear;
        bool swoons;
        int left;
    } cases[] = {{49, false, 49}, {50, false, 50}, {51, true, 0}};
    // Fear equal to the resistance isn't enough, and a failed attempt leaves the fear unchanged.
    for (const auto& [fear, swoons, left] : cases) {
        Fighter fighter(BattleStatus{.hp = 100, .resist_fear = 50});
        fighter.parameter.fear_value = fear;
        CHECK(bool(fighter.AddStatusEffect({.type = Kind::Swoon})) == swoons);
        CHECK(fighter.parameter.IsSwoon() == swoons);
        CHECK(fighter.parameter.fear_value == left);
        fighter.component.DeleteSwoonStatusEffect();
        CHECK_FALSE(fighter.parameter.IsSwoon());
    }
}

TEST_CASE("a buff that raises maximum HP also raises current HP, and any excess is lost when the buff ends") {
    GameState state;
    // A fixed 120.5 raises 500 HP to 621, so the fraction is rounded up. From full HP, 1121 is cut
    // back to 1000 at the end. The ratio 0.2 adds 200. A loss of 500 stops at 1 HP, and ending
    // that effect doesn't give the HP back.
    const struct {
        float param;
        bool fixed;
        int before, with, after;
    } cases[] = {{120.5f, true, 500, 621, 621},
                 {120.5f, true, 1000, 1121, 1000},
                 {0.2f, false, 900, 1100, 1000},
                 {-0.5f, false, 100, 1, 1}};
    for (const auto& [param, fixed, before, with, after] : cases) {
        Fighter fighter(BattleStatus{.hp = 1000});
        fighter.parameter.SetCurrentHp(before);
        auto effect =
            fighter.AddStatusEffect({.type = Kind::MaxHpGain, .param = param, .fixed_effect = fixed});
        CHECK(fighter.parameter.current_hp() == with);
        fighter.component.DeleteStatusEffect(effect);
        CHECK(fighter.parameter.current_hp() == after);
    }
}

TEST_CASE("other co-op clients are told when a character's status effect with an icon begins or ends") {
    GameState state;
    Fighter fighter(BattleStatus{.hp = 100});
    // Empties the record as it returns it, so each check sees only the calls since the last one.
    const auto take_calls = [&] { return std::exchange(fighter.controller->calls, {}); };
    auto effect = fighter.AddStatusEffect(Buff(0, 0, 10));
    CHECK(take_calls() == Calls{"sends 1_5_1", "shows 2 700 14"});
    // Giving the same effect again only restarts the effect's time. The calls must not contain "sends" (a
    // message to the other clients), and "shows" must end with 12 (no icon) instead of 14 (an icon).
    fighter.AddStatusEffect(Buff(0, 0, 10));
    CHECK(take_calls() == Calls{"shows 2 700 12"});
    // The effect came from a skill, so deleting the effects of abilities must leave it alone.
    fighter.component.DeleteStatusEffect(StatusEffect::Ability);
    fighter.component.PlayableUpdate(1);
    CHECK(take_calls().empty());
    fighter.component.DeleteStatusEffect(StatusEffect::Skill);
    fighter.component.PlayableUpdate(1);
    CHECK(take_calls() == Calls{"sends the end of 1_5_1 1", "hides 2 700 true"});

    effect = Buff(0, 0, 10);
    // Without the icon, neither the beginning nor the end is sent to the other clients.
    effect->DelDirectType(StatusEffect::DirectType::Icon);
    fighter.AddStatusEffect(effect);
    fighter.component.DeleteStatusEffect(effect);
    CHECK(take_calls() == Calls{"shows 2 700 12", "hides 2 700 false"});
    fighter.component.DeleteStatusEffect(effect);
    CHECK(take_calls().empty());

    // With false as the last argument nothing is sent, although the icon is still shown.
    fighter.component.AddStatusEffect(100, Buff(0, 0, 10), false);
    CHECK(take_calls() == Calls{"shows 2 700 14"});
}
