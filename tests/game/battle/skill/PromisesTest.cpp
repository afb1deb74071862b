/*
 * Checks that abilities and skills do in a fight what their descriptions promise: how large an
 * effect is, when it starts and ends, and whom it reaches. `Promised` sets up a party and enemies
 * that can take many hits, and `Start` begins the battle; the tests then press buttons, change HP
 * or gauges and let time pass. Small functions turn buffed values back into percentages, which are
 * compared with numbers or with the text shown to players. Abilities of a character add up, so
 * several tests choose HP, a baseline or the ally to isolate the one they mean.
 */
#include "game/battle/pawn/StatusEffect.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/SkillRows.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SkillTexts.h"
#include "tests/support/Arena.h"

using namespace solvane;

namespace {

// A party of two or three, and enemies that neither attack nor are defeated soon.
struct Promised : Arena {
    explicit Promised(int style, std::vector<int> enemy_ids = {501}, bool are_three = false, int level = 1) {
        // Set before the first character is added, so that the characters are created with this
        // level already in place.
        skill_level = level;
        member = &AddMember(style, {0, 0, 0});
        ally = &AddMember(2002, {4, 0, -4});
        if (are_three) AddMember(1001, {-4, 0, -4});
        PlayerUI::instance()->SetPlayerController(member.Get());
        enemies = AddEnemies(enemy_ids, {0, 0, 1.4f});
        for (const auto& enemy : enemies) {
            enemy->DelAuthority(BattleController::AttackAuthority);
            // Maximum and current HP are raised together. They must start out equal, because the
            // charge test reads damage as the difference between the two.
            enemy->GetBattleParameter()->status.hp = 1'000'000;
            enemy->GetBattleParameter()->SetCurrentHp(1'000'000);
        }
    }
    BattleParameter& Member() { return *member->GetBattleParameter(); }
    std::string Action() { return member->GetStateMachine()->CurrentStateName(); }

    Ref<PlayerController> member, ally;
    std::vector<Ref<EnemyController>> enemies;
};

bool Has(const BattleController& fighter, StatusEffectType type) {
    return std::ranges::any_of(fighter.GetBattleParameter()->status_effects,
                               [type](const auto& effect) { return effect->status_effect_type == type; });
}

// Returns the time of the first effect of this type. A missing effect gives 0, so a check for a
// minimum time fails instead of passing unnoticed.
float TimeOf(const BattleController& fighter, StatusEffectType type) {
    for (const auto& effect : fighter.GetBattleParameter()->status_effects)
        if (effect->status_effect_type == type) return effect->time;
    return 0;
}

// How much buffs improve a value, in percent

float Attack(const BattleParameter& of) {
    // With a base attack of 200 and a buffed attack of 220, this gives 10.
    return (of.GetAttackBuffContainValue() / float(of.status.atk) - 1) * 100;
}
// Measures added attack against the skill stat instead of the attack stat. With attack 200, skill
// 50 and a buffed attack of 210, the gain is 10 of 50, so 20 percent.
float AttackOfSkill(const BattleParameter& of) {
    return (of.GetAttackBuffContainValue() - float(of.status.atk)) / float(of.status.skill) * 100;
}
float Defence(const BattleParameter& of) {
    return (of.GetDefBuffContainValue() / float(of.status.def) - 1) * 100;
}
// The buffed ratio is a fraction and the base stat is in percent, so the result is in percentage
// points: 0.15 with a base of 5 gives 10. `CriticalDamage` works in the same way.
float Critical(const BattleParameter& of) {
    return of.GetCriticalRatioBuffContainValue() * 100 - float(of.status.cri);
}
float CriticalDamage(const BattleParameter& of) {
    return of.GetCriticalBuffContainValue() * 100 - float(of.status.cri_damage);
}
float GuardRoom(const BattleParameter& of) {
    return (of.GetMaxGuardGaugeBuffContainValue() / float(of.status.max_guard_gauge) - 1) * 100;
}
// A lower cost is the improvement here, so the ratio is subtracted from 1: a cost that falls from
// 10 to 8 gives 20.
float GuardEase(const BattleParameter& of) {
    return (1 - of.GetGuardGaugeCostBuffContainValue() / float(of.status.guard_gauge_cust)) * 100;
}
// The type is a template argument so that each instance is a plain function that fits the `gain`
// pointers in the tables below. Just this one type is asked for, so other damage bonuses don't mix
// in.
template <StatusEffectType type> float Damage(const BattleParameter& of) {
    return of.GetDamageBuffContainValue(std::array{type}, {}) * 100;
}

}

TEST_CASE("during a battle, an ability raises a value by the percentage in the ability's description") {
    using enum StatusEffectType;
    struct Case {
        int style, ability;
        float (*gain)(const BattleParameter&);
        bool is_for_allies = false;
        // The ability works while the character has `hp_with` percent of the HP, but not with `hp_without`
        // percent. `hp_without` is 0 if the ability works with any HP.
        int hp_with = 100, hp_without = 0;
    };
    // The HP pairs sit right on the limit of a condition. 50 and 49 test an ability that needs at
    // least half the HP; 50 and 51, or 30 and 31, test one that needs at most that much.
    for (const Case& one : std::vector<Case>{{1001, 10018, Attack},
                                             {1001, 10019, Critical},
                                             {1002, 10028, Attack, true},
                                             {1002, 10029, Damage<DamageGain>, false, 50, 49},
                                             {2001, 20018, Defence},
                                             {2001, 20019, Damage<DefenseDamageGain>, false, 50, 51},
                                             {2002, 20028, Attack, false, 30, 31},
                                             {2002, 20029, CriticalDamage},
                                             {3001, 30018, Defence, true},
                                             {3001, 30019, AttackOfSkill},
                                             {4001, 40018, Damage<AdvantageDamageGain>},
                                             {1001, 100112, Damage<GrappleDamageUp>},
                                             {2001, 200111, GuardRoom},
                                             {2002, 200212, Damage<NormalSkillDamageGain>},
                                             {3001, 300111, CriticalDamage},
                                             {3001, 300112, GuardEase},
                                             {4001, 400112, Damage<SPSkillDamageGain>}}) {
        CAPTURE(one.ability);
        Promised fight(one.style);
        // The description is read from this table below, so it has to be loaded first.
        fight.Run(LocalizeManager::instance()->LoadStringTableAsync("AbilitySkillText"));
        const BattleParameter& who = one.is_for_allies ? *fight.ally->GetBattleParameter() : fight.Member();
        // Takes the percentage of the buffed maximum, then lets some frames pass so that abilities
        // can react to the new HP.
        const auto set_hp = [&](int percent) {
            fight.Member().SetCurrentHp(fight.Member().GetMaxHpBuffContainValue() * percent / 100);
            fight.Fight(0.2);
        };
        set_hp(one.hp_with);
        // The HP condition is already met, but the battle hasn't started, so the ability mustn't
        // work yet.
        CHECK(one.gain(who) == doctest::Approx(0));
        fight.Start();
        fight.Fight(0.2);
        const std::string text = SystemUtility::GetSkillText(
            MasterDataAccessor::instance()->GetAbilityMaster(one.ability), {}, 1, 2);
        CAPTURE(text);
        // Rounded because the gain comes from float arithmetic. The description must contain the
        // same whole number: a gain of 10 looks for "10%".
        const long gain = std::lround(one.gain(who));
        CHECK(gain > 0);
        CHECK(text.find(fmt::format("{}%", gain)) != std::string::npos);
        if (one.hp_without == 0) continue;
        set_hp(one.hp_without);
        CHECK(one.gain(who) == doctest::Approx(0));
        // Raise the maximum HP. `hp_with` and `hp_without` must then be percentages of the raised maximum.
        fight.member->AddStatusEffect(
            100, std::make_shared<StatusEffect>(StatusEffect::Values{.type = MaxHpGain, .param = 0.2f}),
            true);
        // Suppose the maximum rises from 1000 to 1200. 49 percent is then 588 HP, which is still
        // above half of the old maximum, so a condition that used the old value would give the
        // wrong answer.
        for (const auto& [hp, holds] : {std::pair(one.hp_with, true), std::pair(one.hp_without, false)}) {
            set_hp(hp);
            // The state must hold in each of six frames, so an ability that switches on and off
            // from frame to frame is noticed.
            for (int frame = 0; frame < 6; ++frame) {
                fight.Step();
                CHECK((one.gain(who) > 0) == holds);
            }
        }
    }
}

TEST_CASE("the attack buff that a character gains by defeating an enemy lasts for 15 seconds") {
    Promised fight(4001);
    fight.Start();
    // With 1 HP left, a single hit is enough for the defeat.
    fight.enemies.front()->GetBattleParameter()->SetCurrentHp(1);
    fight.Press(ButtonActionMapping::AttackStarted);
    fight.Press(ButtonActionMapping::AttackHoldEnd);
    fight.Fight(0.6);
    CHECK(Attack(fight.Member()) == doctest::Approx(10));
    // At most 0.6 of the 15 seconds have passed since the hit, so more than 14 must remain.
    // Another 15 seconds then go past the end for certain.
    CHECK(TimeOf(*fight.member, StatusEffectType::AttackGain) > 14);
    fight.Fight(15);
    CHECK(Attack(fight.Member()) == doctest::Approx(0));
}

TEST_CASE("an ability takes effect when the ability's condition is met during a battle") {
    using enum StatusEffectType;
    using Kind = skill::SkillEffectCondition;
    struct Case {
        int style;
        Kind what;
        float (*gain)(const BattleParameter&);
        long percent;
    };
    for (const Case& one : std::vector<Case>{{1001, Kind::AttackGuard, Critical, 10},
                                             {1002, Kind::Critical, Damage<SkillDamageGain>, 10}}) {
        CAPTURE(one.style);
        Promised fight(one.style);
        fight.Start();
        fight.Fight(0.2);
        // Style 1001 already has a critical bonus from an ability that works throughout the battle
        // (10019 in the table above). The difference from this baseline shows the triggered
        // ability alone.
        const float before = one.gain(fight.Member());
        // Reports the event directly, so the test doesn't depend on an enemy's attack or on a
        // random critical hit.
        fight.member->SetOccurConditionData(one.what, 1);
        fight.Fight(0.2);
        CHECK(std::lround(one.gain(fight.Member()) - before) == one.percent);
        fight.Fight(11);
        CHECK(one.gain(fight.Member()) == doctest::Approx(before));
    }
    Promised broken(2002);
    broken.Start();
    broken.Press(ButtonActionMapping::GuardStarted);
    broken.Fight(0.3);
    // The guard button is still held and nearly nothing is left in the gauge. The enemies don't
    // attack, so the bonus must come without a blow on the guard.
    broken.Member().current_guard_gauge = 0.1f;
    broken.Fight(0.5);
    CHECK(Attack(broken.Member()) == doctest::Approx(20));
    for (const int enemies : {1, 3}) {
        Promised fight(1002, std::vector<int>(size_t(enemies), 501));
        // Style 1002 also gains damage at 50 percent HP or more. With 1 HP that ability is off, so
        // what remains depends on the number of enemies.
        fight.Member().SetCurrentHp(1);
        fight.Start();
        fight.Fight(0.2);
        CHECK(std::lround(Damage<DamageGain>(fight.Member())) == (enemies == 3 ? 10 : 0));
        Promised defended(2001, std::vector<int>(size_t(enemies), 501));
        defended.Start();
        defended.Fight(0.2);
        // Read from the ally, because the leader of style 2001 already has a defence bonus of its
        // own, which would hide the difference.
        CHECK(std::lround(Defence(*defended.ally->GetBattleParameter())) == (enemies == 3 ? 8 : 0));
    }
}

TEST_CASE("an ability that depends on the number of enemies counts only those in the battle") {
    for (const int fighting : {1, 2, 3}) {
        CAPTURE(fighting);
        // The leader's ability needs three enemies, and the ally's ability needs one.
        Promised fight(2001, {501, 501, 501});
        fight.Start();
        fight.Fight(0.2);
        // The others leave the battle but not the field. With `fighting` = 1, enemies 1 and 2
        // leave; with 3, nobody does.
        for (size_t i = size_t(fighting); i < fight.enemies.size(); ++i)
            fight.enemies[i]->BattleEnd(false);
        fight.Fight(0.2);
        const BattleParameter& ally = *fight.ally->GetBattleParameter();
        // Two enemies are too few for the leader's ability and too many for the ally's, so both
        // gains are 0 in that round.
        CHECK(std::lround(Defence(ally)) == (fighting == 3 ? 8 : 0));
        CHECK(std::lround(Damage<StatusEffectType::NormalSkillDamageGain>(ally)) == (fighting == 1 ? 15 : 0));
    }
}

TEST_CASE("an ability that enlarges the guard gauge also fills it, without a guard before") {
    Promised fight(2001);
    fight.Start();
    fight.Fight(2);
    // The status holds the maximum without buffs. A gauge above it shows that the added room was
    // filled as well, not merely opened.
    CHECK(fight.Member().current_guard_gauge > float(fight.Member().status.max_guard_gauge));
    CHECK(fight.member->GetSkillCoolTimeRatio(SkillType::Guard) == 1);
}

TEST_CASE("a fully charged skill does more damage than one that is charged halfway") {
    for (const int style : {1001, 1002, 2001, 2002, 3001, 4001}) {
        for (int level = 1; level <= GameDefine::SKILL_MAX_LEVEL; ++level) {
            // Levels 1 and 2 have one charge stage and higher levels have two. So charges 0 and 1
            // are compared at first, and 1 and 2 from level 3.
            const int full = level < 3 ? 1 : 2;
            int before = 0;
            for (const int charge : {full - 1, full}) {
                CAPTURE(style);
                CAPTURE(level);
                CAPTURE(charge);
                Promised fight(style, {501}, false, level);
                // Without a chance of critical hits, the damage of two separate fights can be
                // compared.
                fight.Member().status.cri = 0;
                // Bonuses add up, so other bonuses make the one for a full charge less noticeable.
                fight.member->AddStatusEffect(100,
                                              std::make_shared<StatusEffect>(StatusEffect::Values{
                                                  .type = StatusEffectType::DamageGain, .param = 0.5f}),
                                              true);
                fight.Start();
                fight.Press(ButtonActionMapping::SkillStarted);
                // Holds the button until the wanted stage is reached; the remaining rounds then do
                // nothing. If the stage isn't reached, 180 frames end the wait.
                for (int frame = 0; frame < 180; ++frame)
                    if (fight.member->GetStateMachine()->now_charge_index < charge) fight.Step();
                fight.Press(ButtonActionMapping::Skill);
                fight.Fight(1.5);
                const BattleParameter& enemy = *fight.enemies.front()->GetBattleParameter();
                const int damage = enemy.status.hp - enemy.current_hp();
                // `before` starts at 0 for each level, so the weaker charge must do damage too,
                // and the full charge must do more.
                CHECK(damage > before);
                before = damage;
            }
        }
    }
}

TEST_CASE("an ability's effect is applied and announced only once, not in every frame") {
    Promised fight(3001, {501}, true);
    fight.Start();
    fight.Fight(0.2);
    const auto all = [&] {
        std::vector<std::shared_ptr<StatusEffect>> held;
        for (const auto& fighter : fight.battle.GetGroupControllerList(ObjectGroup::Player))
            std::ranges::copy(fighter->GetBattleParameter()->status_effects, std::back_inserter(held));
        return held;
    };
    const auto before = all();
    // The comparison below would prove nothing if nobody had any effects, so the abilities must
    // have given some first.
    CHECK(before.size() > 4);
    for (int frame = 0; frame < 6; ++frame) {
        fight.Step();
        // This compares pointers, not values: an effect that is replaced by an equal new one in a
        // frame also fails the check.
        CHECK((all() == before));
    }
    // A reference, so `size` is read again after the additions. No frame is played in between, so
    // nothing can leave the list meanwhile, and 100 equal effects must add a single entry.
    const auto& names = fight.member->GetStateMachine()->stack_status_effect_list;
    const size_t waiting = names.size();
    for (int i = 0; i < 100; ++i)
        fight.member->AddStatusEffect(100,
                                      std::make_shared<StatusEffect>(StatusEffect::Values{
                                          .type = StatusEffectType::GuardGain, .param = 0.1f}),
                                      true);
    CHECK(names.size() == waiting + 1);
}

TEST_CASE("the animation of a special skill doesn't shorten the duration of the skill's effects") {
    Promised fight(3001);
    fight.Start();
    fight.Member().special_gauge = 100;
    fight.Press(ButtonActionMapping::Special);
    fight.Fight(2);
    REQUIRE(fight.Action() == "PawnSpecialSkillActionState");
    // Two seconds of the animation have passed, but about 3 seconds of the effect must still be
    // left. If it ran during the animation, it would be over before the character is idle again.
    CHECK(TimeOf(*fight.member, StatusEffectType::Invincible) > 2.9f);
    fight.Fight(2.5);
    CHECK(fight.Action() == "PawnIdleActionState");
    CHECK(fight.Member().IsInvincible());
    CHECK(fight.ally->GetBattleParameter()->IsInvincible());
    // Back in the fight the time does run: 3 more seconds use it up.
    fight.Fight(3);
    CHECK_FALSE(Has(*fight.member, StatusEffectType::Invincible));
}

TEST_CASE("a skill for one enemy hits only one of three, and a skill for an area hits all three") {
    using enum ButtonActionMapping;
    struct Case {
        int style;
        std::vector<ButtonActionMapping> pushed;
        // How many of three enemies side by side are hit, and how often each of them.
        int struck, hits;
        std::string reaction;
    };
    for (const Case& one : std::vector<Case>{{1001, {SkillStarted, Skill}, 1, 1, "PawnBlownAwayActionState"},
                                             {1002, {SkillStarted, Skill}, 3, 1, "PawnBlownAwayActionState"},
                                             {3001, {SkillStarted, Skill}, 1, 1, "PawnLauncherActionState"},
                                             {1001, {Special}, 3, 4, "PawnBlownAwayActionState"},
                                             {1002, {Special}, 3, 1, "PawnBlownAwayActionState"}}) {
        CAPTURE(one.style);
        CAPTURE(one.pushed.size());
        Promised fight(one.style, {501, 501, 501});
        fight.Start();
        // Sets one fixed direction after the start, so each case strikes the same way however the
        // battle began.
        fight.member->GetOwner()->transform().SetRotation({1, 0, 0, 0});
        // A special skill needs the full gauge; the cases with a normal skill aren't affected.
        fight.Member().special_gauge = 100;
        for (const ButtonActionMapping button : one.pushed)
            fight.Press(button);
        fight.Fight(5);
        CAPTURE(fmt::format("{}", fmt::join(fight.record, "\n")));
        const auto count = [&](std::string_view text) {
            // The three enemies share the id 501, so this counts the matching lines of all of them
            // together.
            return std::ranges::count_if(fight.record, [text](const std::string& line) {
                return line.find(" 501") != std::string::npos && line.find(text) != std::string::npos;
            });
        };
        CHECK(count(one.reaction) == one.struck);
        // Lines with " -" stand for single hits. The special skill of 1001 hits three enemies four
        // times each, so 12 such lines are expected, but just three changes to the reaction state.
        CHECK(count(" -") == one.struck * one.hits);
    }
}
