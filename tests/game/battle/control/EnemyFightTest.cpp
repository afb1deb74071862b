/*
 * Runs simulated fights with doctest and checks how enemies move, attack, take damage, speak and
 * show their signs and HP bars. An Arena holds the characters and moves time forward. Tests let
 * the fight run by itself and then search the arena's text record, or use EnemyDuel to give the
 * orders themselves and wait for a state by name. Several tests force a situation by setting HP,
 * positions or attack data directly, so those values have to be in place before the frames that
 * are being checked.
 */
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/battle/ui/HPBar.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/SceneHelpers.h"
#include "tests/support/Arena.h"

using namespace solvane;

using Order = EnemyController::OrderType;

namespace {

// Looks for `what` anywhere in a line, so a short name also matches longer ones: "501
// PawnGrapple" is found in a line with "501  PawnGrappleSkill" too. That makes a check for absence
// stricter than it looks.
bool IsOnRecord(const std::vector<std::string>& record, std::string_view what) {
    return std::ranges::any_of(record, [what](auto& line) { return line.find(what) != std::string::npos; });
}

// Sets just the animation and leaves the other fields at their defaults. The same blow serves for
// flinching, falling and being grabbed, because the method that receives it decides the reaction.
skill::DamageActionData Blow() {
    skill::DamageActionData blow;
    blow.damage_anim_st = AssetRef<AnimationClip>("character/motion/FlinchHeavy").Get();
    return blow;
}

// An enemy that faces a defenceless party member. `Wait` and `WaitFor` don't run the AI that chooses the
// enemy's orders, so the test gives the orders.
struct EnemyDuel {
    // The member stands at the origin and the enemy 2 units away on the z axis. Tests that need
    // more distance move the enemy after construction.
    explicit EnemyDuel(int enemy_id) {
        arena.member_status.hp = 20000;
        member = &arena.AddMember(1001, {0, 0, 0});
        enemy = arena.AddEnemies({enemy_id}, {0, 0, 2}).at(0);
        arena.Start();
    }
    void Wait(double seconds) { arena.PlayFor(seconds); }
    // Looks at the state before playing a frame, so it returns at once, without moving time
    // forward, if the enemy is already in `state`. Calls in a row therefore check that states come
    // in that order. The limit counts game time, and a state that comes and goes within one `Play`
    // goes unnoticed.
    bool WaitFor(std::string_view state, double seconds = 10) {
        for (const double end = Time::Now() + seconds; Time::Now() < end; arena.Play())
            if (enemy->IsCurrentState(state)) return true;
        return false;
    }
    // The callback keeps a pointer to this duel, so the duel must not be copied or moved while an
    // order is pending. Orders given directly with `SetOrder` don't count towards `ended`.
    void Give(Order order) {
        enemy->SetOrder(order, [this] { ++ended; });
    }
    // Goes through the battle component, so an enemy that can't be hurt at the moment loses no HP.
    // `SetCurrentHp` on the battle parameter is the way to set HP directly.
    void Hurt(int damage) {
        AttackColliderParameter hit;
        hit.damage = damage;
        enemy->battle_component->Damage(hit);
    }

    // Declared before the two references, so it is destroyed after them.
    Arena arena;
    Ref<PlayerController> member;
    Ref<EnemyController> enemy;
    // How many of the orders that were given with `Give` have ended.
    int ended = 0;
};

// The data of an enemy whose only attack consists of these steps.
EnemyAttackActionData OnlyAttack(std::vector<EnemyAttackActionType> steps) {
    EnemyAttackActionGroup group{.weight = 100};
    // The step number is computed before `push_back` lengthens the list, so numbering starts at 1:
    // {Normal, Normal, SA} becomes steps 1, 2 and 3.
    for (auto type : steps)
        group.action.push_back({.action_type = type, .step = int(group.action.size()) + 1, .weight = 100});
    return {.attack_action_group = {group}};
}

}

TEST_CASE("each kind of enemy uses its own actions in a fight") {
    struct Case {
        std::vector<int> enemies;
        double seconds;
        // Texts that must and must not be on the record after the fight. The id fills four
        // characters and a space follows, so "501  " needs two spaces and "1001 " one.
        std::vector<std::string> seen, unseen;
    };
    const std::vector<Case> cases = {
        {{501}, 20, {"501  PawnSASkill", "501  PawnAttack"}, {"501  PawnGrapple", "501  PawnGuard"}},
        {{502}, 20, {"502  PawnGrappleSkill", "1001 PawnGrappleDamage"}, {"502  PawnSpecial"}},
        {{503}, 25, {"503  PawnSASkill", "503  PawnAttack"}, {}},
        {{504}, 20, {"504  PawnSASkill"}, {"1001 PawnBlownAway", "1001 PawnGrappleDamage"}},
        // This enemy is enraged from the start.
        {{583}, 5, {"583  PawnAnger"}, {}}};
    for (const Case& one : cases) {
        CAPTURE(one.enemies.front());
        Arena arena(7);
        arena.member_status.hp = 20000;
        arena.AddMember(1001, {0, 0, 0});
        arena.AddEnemies(one.enemies, {0, 0, 5});
        arena.Start();
        arena.Fight(one.seconds);
        // Doctest prints this text if a check below fails, which shows the course of the whole
        // fight.
        CAPTURE(fmt::format("{}", fmt::join(arena.record, "\n")));
        for (auto& what : one.seen)
            CHECK_MESSAGE(IsOnRecord(arena.record, what), what);
        for (auto& what : one.unseen)
            CHECK_MESSAGE(!IsOnRecord(arena.record, what), what);
    }
}

TEST_CASE("a healer keeps its distance and heals the ally with the fewest HP") {
    Arena arena;
    arena.member_status.hp = 20000;
    arena.AddMember(1001, {0, 0, 0});
    const auto enemies = arena.AddEnemies({504, 501, 502}, {0, 0, 6});
    arena.Start();
    // The ally at index 1 gets the fewest HP, so it is the one that the healer has to choose. The
    // other ally shows that the heal doesn't reach everyone.
    enemies[1]->GetBattleParameter()->SetCurrentHp(100);
    enemies[2]->GetBattleParameter()->SetCurrentHp(900);
    enemies[0]->SetEnemyAttackActionData(OnlyAttack({EnemyAttackActionType::SA}),
                                         {AttackConditionType::None});
    enemies[0]->SetOrder(Order::Attack);
    arena.PlayFor(3);
    // 600 / 4 is 150, so the ally must end with exactly 250 HP. A second heal within the three
    // seconds would break this check.
    CHECK(enemies[1]->GetBattleParameter()->current_hp() == 100 + 600 / 4);
    CHECK(enemies[2]->GetBattleParameter()->current_hp() == 900);
    // The limit is a squared length: 4 * 4 = 16 stands for 4 units.
    CHECK(enemies[0]->TargetDistance() > 4 * 4);
}

TEST_CASE("a boss dies only when the last of several HP gauges is empty") {
    EnemyDuel duel(503);
    const BattleParameter& boss = *duel.enemy->GetBattleParameter();
    CHECK(boss.current_hp_gauge == 2);
    CHECK(boss.GetHp() == 2400);
    duel.Give(Order::Attack);
    // More than the 2400 HP of the first gauge. The excess of 2600 is lost and doesn't carry over
    // to the next gauge.
    duel.Hurt(5000);
    CHECK(boss.current_hp() == 0);
    CHECK_FALSE(boss.IsDead());
    // One of the boss's two HP gauges is empty. Until the other gauge appears, the boss can't be hurt.
    CHECK_FALSE(duel.enemy->battle_component->IsDamage());
    // An order such as Move doesn't keep the boss from changing to the other HP gauge.
    duel.enemy->SetOrder(Order::Move);
    CHECK(duel.WaitFor("EnemyHPGaugeChangeActionState"));
    // This hit lands during the change and must have no effect. Otherwise the new gauge wouldn't
    // hold its full 1800 HP below.
    duel.Hurt(5000);
    CHECK(boss.current_hp_gauge == 1);
    CHECK(boss.current_hp() == 1800);
    CHECK(boss.GetAtk() == 170);
    CHECK(duel.WaitFor("PawnAngerActionState"));
    // The attack order from the beginning has reported its end once, although the Move order
    // replaced it and the gauge changed. The Move order has no callback and adds nothing.
    CHECK(duel.ended == 1);
    CHECK(duel.WaitFor("PawnIdleActionState"));
    duel.Wait(1);
    // Taken while the boss is alive, because the check after its death needs the same object.
    const auto aura = duel.enemy->GetStateMachine()->anger_skill()->anger_loop_effec_obj;
    CHECK(aura->ActiveSelf());
    duel.Hurt(5000);
    CHECK(boss.IsDead());
    CHECK(duel.WaitFor("PawnDeadActionState"));
    // The aura of the boss's rage disappears when the boss dies.
    CHECK_FALSE(aura->ActiveSelf());
    // The dead enemy is removed within this time, and the reference to it then turns false by
    // itself. `boss` refers to data obtained from that enemy, so don't read it after this point.
    duel.Wait(4);
    CHECK_FALSE(duel.enemy);
}

TEST_CASE("a boss stops walking while the next HP gauge appears") {
    EnemyDuel duel(503);
    // Far enough away that the boss has to walk before it can strike.
    duel.enemy->GetOwner()->SetPos({0, 0, 12});
    duel.Give(Order::Attack);
    const auto speed = [&] { return duel.enemy->GetOwner()->GetAnimator()->GetFloat(NameHash("Speed")); };
    // Stops at the first frame in which the boss walks fast enough, so that the hit lands in the
    // middle of the walk. After 300 frames it gives up, and the REQUIRE below ends the test.
    for (int frame = 0; frame < 300 && speed() < 0.3f; ++frame)
        duel.arena.Play();
    REQUIRE(speed() >= 0.3f);
    duel.Hurt(5000);
    REQUIRE(duel.WaitFor("EnemyHPGaugeChangeActionState"));
    duel.Wait(0.1);
    // Confirms that the change is still going on. Otherwise a speed of 0 could come from the idle
    // state that follows.
    REQUIRE(duel.enemy->IsCurrentState("EnemyHPGaugeChangeActionState"));
    CHECK(speed() == 0);
}

TEST_CASE("a boss whose guard was broken has a full guard again when the next HP gauge begins") {
    EnemyDuel duel(503);
    const BattleParameter& boss = *duel.enemy->GetBattleParameter();
    REQUIRE(duel.enemy->SendEvent(ActionStateEventId::Guard));
    REQUIRE(duel.WaitFor("PawnGuardActionState"));
    AttackColliderParameter hit;
    // Less than the 2400 HP of the gauge, so this hit breaks the guard without emptying the gauge.
    // The next hit of 5000 does that.
    hit.damage = 1000;
    hit.is_guard_break = true;
    duel.enemy->battle_component->Damage(hit);
    REQUIRE(duel.WaitFor("PawnGuardBreakActionState"));
    duel.Hurt(5000);
    REQUIRE(duel.WaitFor("EnemyHPGaugeChangeActionState"));
    REQUIRE(duel.WaitFor("PawnIdleActionState"));
    duel.Wait(0.1);
    CHECK(duel.enemy->GetSkillCoolTimeRatio(SkillType::Guard) == 1);
    CHECK(boss.guard_status_type == BattleParameter::GuardStatusType::None);
}

TEST_CASE("a boss takes no damage while raging about a lost HP gauge") {
    EnemyDuel duel(503);
    // Requested before the hit, so the rage comes first and the gauge changes afterwards. HP stays
    // at 0 during the whole rage, and the boss must neither die nor take damage in that time.
    duel.enemy->AddAngerOverrideOrder();
    duel.Hurt(5000);
    REQUIRE(duel.WaitFor("PawnAngerActionState"));
    CHECK(duel.enemy->GetBattleParameter()->current_hp() == 0);
    CHECK_FALSE(duel.enemy->battle_component->IsDamage());
    REQUIRE(duel.WaitFor("EnemyHPGaugeChangeActionState"));
    REQUIRE(duel.WaitFor("PawnIdleActionState"));
    duel.Wait(1);
    CHECK(duel.enemy->battle_component->IsDamage());
}

// Doctest runs the test case anew for each SUBCASE, so each of them starts with a fresh duel.
TEST_CASE("an enemy reports the end of each command exactly once") {
    EnemyDuel duel(501);
    EnemyController& enemy = *duel.enemy;
    const auto attackWith = [&](std::vector<EnemyAttackActionType> steps) {
        enemy.SetEnemyAttackActionData(OnlyAttack(std::move(steps)), {AttackConditionType::None});
        // Reset before the order is given, because an order can end inside `Give` itself, before a
        // frame is played. The first subcase depends on this.
        duel.ended = 0;
        duel.Give(Order::Attack);
    };

    SUBCASE("an attack command ends immediately if no attack is possible") {
        // Enemy 501 can't carry out this attack, so the callback has already run when `attackWith`
        // returns.
        attackWith({EnemyAttackActionType::Grapple});
        CHECK(duel.ended == 1);
        duel.Wait(2);
        CHECK(enemy.IsLocomotionState());
    }
    SUBCASE("a command with several attacks ends after the last attack") {
        attackWith({EnemyAttackActionType::Normal, EnemyAttackActionType::Normal, EnemyAttackActionType::SA});
        CHECK(duel.WaitFor("PawnAttackActionState"));
        CHECK(duel.ended == 0);
        CHECK(duel.WaitFor("PawnSASkillActionState"));
        // The last attack has begun but hasn't finished, so the command must not have reported its
        // end yet.
        CHECK(duel.ended == 0);
        duel.Wait(4);
        CHECK(duel.ended == 1);
    }
    SUBCASE("a new command cancels the remaining attacks of the previous command") {
        attackWith({EnemyAttackActionType::Normal, EnemyAttackActionType::SA});
        CHECK(duel.WaitFor("PawnAttackActionState"));
        enemy.SetOrder(Order::Anger);
        duel.Wait(1.5);
        CHECK_FALSE(enemy.IsCurrentState("PawnSASkillActionState"));
    }
    SUBCASE("the command for a charged skill ends, even if the enemy's target changes") {
        attackWith({EnemyAttackActionType::SACharge});
        CHECK(duel.WaitFor("PawnSASkillActionState"));
        duel.Wait(0.2);
        CHECK(enemy.current_hold);
        // Sets the target during the charge, while `current_hold` is still set. The charge has to
        // be released and the command has to end all the same.
        enemy.SetTargetObj(duel.member->GetOwner());
        duel.Wait(5);
        CHECK_FALSE(enemy.current_hold);
        CHECK(duel.ended == 1);
    }
    SUBCASE("an attack command ends if the target can't be reached") {
        duel.member->GetOwner()->SetPos({0, 30, 0});
        // Without its controller the member stays 30 units up instead of falling back to within
        // reach.
        duel.member->GetOwner()->character_controller->SetEnabled(false);
        attackWith({EnemyAttackActionType::SACharge});
        duel.Wait(3.5);
        CHECK(duel.ended == 1);
    }
    SUBCASE("an attack command repeats the attack if the enemy flinches") {
        attackWith({EnemyAttackActionType::Normal});
        // Interrupts the attack before a frame has been played. The order stays active through the
        // flinch and reports its end once, after the repeated attack.
        enemy.Flinch(Blow(), false);
        CHECK(duel.WaitFor("PawnFlinchActionState"));
        CHECK(duel.WaitFor("PawnAttackActionState"));
        duel.Wait(2);
        CHECK(duel.ended == 1);
    }
}

TEST_CASE("a rage that is interrupted by a grab doesn't start again") {
    EnemyDuel duel(503);
    duel.enemy->AddAngerOverrideOrder();
    duel.Give(Order::Move);
    CHECK(duel.WaitFor("PawnAngerActionState"));
    duel.enemy->GrappleDamage(Blow(), false);
    CHECK(duel.WaitFor("PawnGrappleDamageActionState"));
    CHECK(duel.ended == 1);
    duel.enemy->GrappleDamageCancel();
    duel.enemy->SetOrder(Order::Move);
    // The state must not appear, so this call uses up its whole limit. Two seconds keep the test
    // shorter than the default of ten.
    CHECK_FALSE(duel.WaitFor("PawnAngerActionState", 2));
}

TEST_CASE("an enemy walks along its route, and stops at both ends") {
    Arena arena;
    const auto enemy = arena.AddEnemies({501}, {0, 0, 0}).at(0);
    const auto x = [&] { return enemy->GetOwner()->transform().Position().x; };
    float most = 0, least = 0;
    // The battle isn't started here, so the enemy patrols. Its position is read once per second,
    // which catches the ends of the route because the enemy stops there for a while.
    for (int second = 0; second < 30; ++second) {
        arena.PlayFor(1);
        most = std::max(most, x());
        least = std::min(least, x());
    }
    // Doctest scales the tolerance by 1 plus the larger value: 0.1 * (1 + 4) = 0.5, so roughly 3.5
    // to 4.5 passes.
    CHECK(most == doctest::Approx(4).epsilon(0.1));
    CHECK(least == doctest::Approx(-4).epsilon(0.1));
}

TEST_CASE("an enemy that walks sideways or backwards has the matching walking animation") {
    // Where the enemy walks. The party member that it watches stands at the origin.
    const struct {
        glm::vec3 from, to;
    } ways[] = {
        {{0, 0, 6}, {0, 0, 2}}, {{0, 0, 2}, {0, 0, 6}}, {{-2, 0, 4}, {2, 0, 4}}, {{2, 0, 4}, {-2, 0, 4}}};
    for (const auto& [from, to] : ways) {
        EnemyDuel duel(501);
        PawnObject& pawn = *duel.enemy->GetOwner();
        pawn.SetPos(from);
        duel.enemy->SetWaitPoint(to);
        duel.enemy->SetOrder(Order::Move);
        // Gives the walk time to get going before anything is measured.
        duel.Wait(1);
        // How far the standing foot moves against the walking direction, relative to the body.
        float pushed = 0;
        const float before = glm::distance(pawn.transform().Position(), to);
        std::map<HumanBone, glm::vec3> feet;
        for (int frame = 0; frame < 70; ++frame) {
            duel.arena.Play();
            const auto place = [&](HumanBone foot) {
                return pawn.GetBoneTransform(foot)->transform.Position() - pawn.transform().Position();
            };
            // The lower foot is taken to be the one that carries the body in this frame.
            const auto lower = place(HumanBone::LeftFoot).y < place(HumanBone::RightFoot).y
                                   ? HumanBone::LeftFoot
                                   : HumanBone::RightFoot;
            // The first frame has no earlier position to compare with. After that, the earlier
            // place minus the current one is measured along the walking direction. When the enemy
            // walks towards -z and the foot goes from z = 0.10 to 0.12 relative to the body, this
            // adds (-0.02) * (-1) = 0.02. An animation for the opposite direction would make the
            // sum negative.
            if (feet.contains(lower))
                pushed += glm::dot(feet[lower] - place(lower), glm::normalize(to - from));
            // Both feet are stored, because the other foot may be the lower one in the next frame.
            for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
                feet[foot] = place(foot);
        }
        CAPTURE(to);
        CHECK(before - glm::distance(pawn.transform().Position(), to) > 0.5f);
        CHECK(pushed > 0.2f);
    }
}

TEST_CASE("the feet of an attacker don't slide over the ground") {
    for (const bool isPlayer : {false, true}) {
        CAPTURE(isPlayer);
        EnemyDuel duel(501);
        const BattleController& attacker =
            isPlayer ? static_cast<BattleController&>(*duel.member) : *duel.enemy;
        PawnObject& pawn = *attacker.GetOwner();
        std::map<HumanBone, glm::vec3> feet;
        float slid = 0;
        int standing = 0, attacking = 0;
        for (int frame = 0; frame < 9 * 60; ++frame) {
            // Refilled in each frame, so the enemy survives the player's attacks and the full nine
            // seconds can be measured.
            duel.enemy->GetBattleParameter()->SetCurrentHp(500);
            if (isPlayer && frame % 12 == 0) duel.arena.Press(ButtonActionMapping::AttackStarted);
            if (!isPlayer && duel.enemy->IsLocomotionState()) duel.Give(Order::Attack);
            duel.arena.Step();
            // A copy of the positions from the previous frame. Both feet are updated even in
            // frames that are skipped below, so a comparison never spans more than one frame.
            const auto before = feet;
            for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
                feet[foot] = pawn.GetBoneTransform(foot)->transform.Position();
            if (!attacker.IsAttack() || before.empty()) continue;
            ++attacking;
            const HumanBone lower = feet[HumanBone::LeftFoot].y < feet[HumanBone::RightFoot].y
                                        ? HumanBone::LeftFoot
                                        : HumanBone::RightFoot;
            constexpr float ankle = 0.08f, tolerance = 0.03f;
            // A foot above 0.08 + 0.03 = 0.11 counts as lifted and may move freely.
            if (feet[lower].y > ankle + tolerance) continue;
            ++standing;
            // The factor (1, 0, 1) drops the height, so just movement along the ground counts as
            // sliding.
            slid += glm::length((feet[lower] - before.at(lower)) * glm::vec3(1, 0, 1));
        }
        // Without these two conditions the test would also pass if nobody attacked or no foot
        // touched the ground, since `slid` would stay 0. Of the 540 frames, more than 180 must
        // belong to attacks.
        CHECK(attacking > 3 * 60);
        CHECK(standing > attacking / 3);
        CHECK(slid < 0.2f);
    }
}

TEST_CASE("an enemy announces a buff only after its current voice line has ended") {
    EnemyDuel duel(501);
    EnemyController& enemy = *duel.enemy;
    enemy.PlayVoice(BattleReactionVoiceType::Goad);
    REQUIRE(enemy.IsPlayVoice(BattleReactionVoiceType::Goad));
    enemy.PlayStatusEffectVoice(StatusEffectType::AttackGain);
    // A voice whose cue sheet hasn't loaded yet doesn't stop the current voice line either.
    const auto later = std::make_shared<CueSheet>("Later", std::vector<CueData>());
    enemy.GetStateMachine()->PlayVoice(later, "", 0, 1);
    CHECK(enemy.IsPlayVoice(BattleReactionVoiceType::Goad));
    bool isTold = false;
    // Stops at the first frame with the new voice, because that voice may itself have ended before
    // the five seconds are over.
    for (const double end = Time::Now() + 5; Time::Now() < end && !isTold; duel.arena.Play())
        isTold = enemy.IsPlayVoice(BattleReactionVoiceType::Buff);
    CHECK(isTold);
}

TEST_CASE("an enemy group's settings determine which enemies of the group attack") {
    using enum EnemyAttackCharaLotteryType;
    struct Case {
        EnemyAttackCharaLotteryType type;
        int max_attacker;
        // The sets of enemies that `type` may select as attackers. The numbers are indices in `enemies`.
        std::vector<std::set<size_t>> may;
    };
    // The boss stands farthest away.
    const std::vector<Case> cases = {{NearestEnemy, 1, {{0}}},
                                     {NearestEnemyExceptFront, 1, {{0}}},
                                     {Boss, 3, {{2}}},
                                     {PriorityBossEnemy, 1, {{2}}},
                                     {PriorityMidBossEnemy, 2, {{0}, {1}, {0, 1}}},
                                     {PriorityBossAndMidBossEnemy, -1, {{0}}}};
    for (const Case& one : cases) {
        CAPTURE(EnumName(one.type));
        Arena arena;
        arena.AddMember(1001, {0, 0, 0});
        const auto enemies = arena.AddEnemies({501, 502, 503}, {0, 0, 5});
        // Puts the enemies at z = 3, 5 and 7, so index 0 is the nearest to the member and index 2,
        // the boss, the farthest away.
        for (size_t i = 0; i < enemies.size(); ++i)
            enemies[i]->GetOwner()->SetPos({0, 0, 3.0f + 2 * float(i)});
        arena.Start();
        // A separate group with settings of its own. The arena isn't played from here on, so this
        // group changes just through the updates below.
        auto& group = arena.battle.object().AddChild("Other").Add<EnemyGroupAI>();
        group.Initialize({.generate_id = 1200, .chara_lotter = {{one.type, 100, one.max_attacker}}});
        for (int frame = 0; frame < 20 && group.attacker.empty(); ++frame)
            group.PlayableUpdate(1.0f / 60);
        std::set<size_t> chosen;
        for (size_t i = 0; i < enemies.size(); ++i)
            if (std::ranges::find(group.attacker, enemies[i]) != group.attacker.end()) chosen.insert(i);
        // The chosen set must equal one of the permitted sets. If no attacker was found within 20
        // updates, the set is empty and matches none of them, so the check fails.
        CHECK(std::ranges::find(one.may, chosen) != one.may.end());
    }
}

TEST_CASE("a boss shows an aura after another enemy's skill has given the boss a buff") {
    Arena arena(7);
    arena.AddMember(1001, {0, 0, 0});
    const auto gang = arena.AddEnemies({503, 511}, {0, 0, 4});
    arena.Start();
    arena.Play();
    CHECK_FALSE(FindObject("BossBuffEffect_1"));
    REQUIRE(gang.at(1)->SendEvent(ActionStateEventId::SASkill));
    arena.PlayFor(1);
    CHECK(FindObject("BossBuffEffect_1"));
}

TEST_CASE("the pirate boatswain strikes back if attacked while guarding, but can still be grabbed") {
    for (const bool throws : {false, true}) {
        CAPTURE(throws);
        EnemyDuel duel(583);
        const char* answer = throws ? "583  PawnGrappleDamage" : "583  PawnSASkill";
        // Up to 200 tries of 0.2 seconds, which is 40 seconds of fighting, ending early when the
        // answer is on record.
        for (int press = 0; press < 200 && !IsOnRecord(duel.arena.record, answer); ++press) {
            const bool guards = duel.enemy->IsCurrentState("PawnGuardActionState");
            const glm::vec3 place = duel.member->GetOwner()->transform().Position();
            // Brings the enemy within reach, so that a missed blow or grab doesn't spoil the try.
            if (guards) duel.enemy->GetOwner()->SetPos(place + glm::vec3(0, 0, 1));
            // Grabs are tried just while the enemy guards, so a recorded grab proves that guarding
            // doesn't prevent it. Normal attacks are pressed at other times too.
            if (guards || !throws)
                duel.arena.Press(throws ? ButtonActionMapping::Skill2 : ButtonActionMapping::AttackStarted);
            duel.arena.Fight(0.2);
        }
        CAPTURE(fmt::format("{}", fmt::join(duel.arena.record, "\n")));
        CHECK(IsOnRecord(duel.arena.record, answer));
    }
}

TEST_CASE("the pirate captain uses his skill after each normal attack") {
    EnemyDuel duel(584);
    duel.arena.Fight(30);
    // Reduces the record to the order of the two actions. Other states between them are ignored,
    // and what follows the first four actions doesn't matter.
    std::string blows;
    for (const std::string& line : duel.arena.record) {
        if (line.find("584  PawnAttack") != std::string::npos) blows += "blow ";
        if (line.find("584  PawnSASkill") != std::string::npos) blows += "wave ";
    }
    CAPTURE(fmt::format("{}", fmt::join(duel.arena.record, "\n")));
    CHECK(blows.starts_with("blow wave blow wave"));
}

TEST_CASE("a frightened character swoons after being knocked down by a charged skill") {
    EnemyDuel duel(503);
    duel.member->GetBattleParameter()->fear_value = 1000;
    duel.enemy->SetEnemyAttackActionData(OnlyAttack({EnemyAttackActionType::SACharge}),
                                         {AttackConditionType::None});
    // The swoon needn't follow the first blow: there are up to eight attacks with seven seconds
    // for each.
    for (int blow = 0; blow < 8 && !IsOnRecord(duel.arena.record, "1001 PawnSwoon"); ++blow) {
        duel.Give(Order::Attack);
        duel.arena.Fight(7);
    }
    CAPTURE(fmt::format("{}", fmt::join(duel.arena.record, "\n")));
    CHECK(IsOnRecord(duel.arena.record, "1001 PawnSwoon"));
}

TEST_CASE("some enemies taunt the player from a distance") {
    for (const int id : {501, 511}) {
        CAPTURE(id);
        EnemyDuel duel(id);
        duel.enemy->GetOwner()->SetPos({0, 0, 7});
        bool taunts = false;
        for (int order = 0; order < 60 && !taunts; ++order) {
            // Put back before each order, because the enemy may have walked towards the member
            // during the previous one. Its own attack data stays in use, so it can take several
            // orders until it picks the taunt.
            duel.enemy->GetOwner()->SetPos({0, 0, 7});
            duel.Give(Order::Attack);
            taunts = duel.WaitFor("PawnGordActionState", 0.5);
        }
        CHECK(taunts);
    }
}

TEST_CASE("a boss on its last HP gauge can still taunt the player") {
    EnemyDuel duel(503);
    duel.Hurt(5000);
    // The change, the rage and the return to idle have to be over first, so that the attack order
    // below meets a boss that is free to act.
    REQUIRE(duel.WaitFor("EnemyHPGaugeChangeActionState"));
    REQUIRE(duel.WaitFor("PawnAngerActionState"));
    REQUIRE(duel.WaitFor("PawnIdleActionState"));
    duel.enemy->GetOwner()->SetPos({0, 0, 7});
    duel.enemy->SetEnemyAttackActionData(OnlyAttack({EnemyAttackActionType::Gord}),
                                         {AttackConditionType::None});
    duel.Give(Order::Attack);
    CHECK(duel.WaitFor("PawnGordActionState"));
}

TEST_CASE("a sign announces strong attacks in time to dodge, and is red if the attack breaks a guard") {
    using enum EnemyAttackActionType;
    for (const auto& [id, attack, state] : {std::tuple(501, SA, "AttackRoop"),
                                            {501, SACharge, "GuardBreakRoop"},
                                            {502, Grapple, "GuardBreakRoop"},
                                            {503, Special, "GuardBreakRoop"}}) {
        CAPTURE(id);
        CAPTURE(int(attack));
        EnemyDuel duel(id);
        duel.enemy->SetEnemyAttackActionData(OnlyAttack({attack}), {AttackConditionType::None});
        const auto& sign = *FindAll<AttackSignUI>(true).at(0);
        const BattleParameter& member = *duel.member->GetBattleParameter();
        const int hp = member.current_hp();
        // Zero means that the event hasn't happened yet.
        double shown = 0, struck = 0;
        for (const double end = Time::Now() + 20; Time::Now() < end && struck == 0; duel.arena.Play()) {
            if (duel.enemy->IsLocomotionState()) duel.Give(Order::Attack);
            if (shown == 0 && sign.anim_player->isPlaying(state)) shown = Time::Now();
            // A grab counts from the moment the member is held, even if no HP has been lost by
            // then.
            if (member.current_hp() < hp || duel.member->IsCurrentState("PawnGrappleDamageActionState"))
                struck = Time::Now();
        }
        CHECK(shown > 0);
        // Also fails if the attack never lands: `struck` is then 0 and the difference isn't
        // positive.
        CHECK(struck - shown > 0.4);
    }
}

TEST_CASE("an enemy's HP bar stays above its head, also while the enemy lies on the ground") {
    EnemyDuel duel(501);
    const Ref<HPBar> bar = FindAll<HPBar>().at(0);
    // The offset from the head to the bar, with the head's position projected into the coordinates
    // of the label layer. Comparing offsets instead of positions lets the head and the camera
    // move.
    const auto above_head = [&] {
        const SceneObject& head = *duel.enemy->GetOwner()->GetBoneTransform(HumanBone::Head);
        const auto seen = SystemUtility::WorldToRectTransformLocalPoint(
            WorldLabels()->object().GetRequired<Rect>(), duel.arena.camera, head.transform.Position());
        return bar->object().GetRequired<Rect>().position - seen;
    };
    duel.Wait(1);
    const glm::vec2 standing = above_head();
    CHECK(standing.y > 20);
    duel.enemy->Down(Blow(), false);
    REQUIRE(duel.WaitFor("PawnDownActionState"));
    duel.Wait(1.5);
    CHECK(duel.enemy->IsDown());
    CHECK(glm::distance(above_head(), standing) < 25);
}

TEST_CASE("a distant enemy's HP bar is visible only during a battle") {
    Arena arena;
    arena.AddMember(1001, {0, 0, -7});
    arena.AddEnemies({501}, {0, 0, 11});
    const Ref<HPBar> bar = FindAll<HPBar>().at(0);
    // A hidden bar is recognised by its position far outside the screen. The call itself plays
    // half a second, so the bar can react to a change first.
    const auto is_seen = [&] {
        arena.PlayFor(0.5);
        return glm::length(bar->object().GetRequired<Rect>().position) < 2000;
    };
    CHECK_FALSE(is_seen());
    arena.Start();
    CHECK(is_seen());
}

TEST_CASE("some enemies trample on a player who lies on the ground") {
    EnemyDuel duel(511);
    // Returns whether the trample is on record, not whether the member lies down. Each call first
    // puts the member back on the ground and gives the enemy a new order if it is free, then
    // fights for 0.1 seconds.
    const auto lies = [&] {
        if (!duel.member->IsDown()) duel.member->Down(Blow(), false);
        if (duel.enemy->IsLocomotionState()) duel.Give(Order::Attack);
        duel.arena.Fight(0.1);
        return IsOnRecord(duel.arena.record, "511  PawnTrample");
    };
    int steps = 0;
    while (!lies() && steps < 300)
        ++steps;
    CAPTURE(fmt::format("{}", fmt::join(duel.arena.record, "\n")));
    CHECK(steps < 300);
}

TEST_CASE("the first boss doesn't attack a player who lies on the ground") {
    EnemyDuel duel(513);
    const auto strikes = [&](bool is_down) {
        duel.member->SetDown(is_down);
        // Removes the lines of the previous round, so that each result covers just its own ten
        // seconds.
        duel.arena.record.clear();
        for (int step = 0; step < 100; ++step) {
            if (duel.enemy->IsLocomotionState()) duel.Give(Order::Attack);
            duel.arena.Fight(0.1);
        }
        return IsOnRecord(duel.arena.record, "513  PawnAttack") ||
               IsOnRecord(duel.arena.record, "513  PawnSASkill") ||
               IsOnRecord(duel.arena.record, "513  PawnSpecialSkill");
    };
    CHECK_FALSE(strikes(true));
    // Shows that the same boss does attack a standing player. Without this, the check above would
    // also pass for a boss that never attacks.
    CHECK(strikes(false));
}

TEST_CASE("each party member has a separate voice file, and all enemies share one voice file") {
    Arena arena;
    // Compares the pointers, not the contents, so a sheet used by several characters counts once:
    // four members plus one shared by the enemies makes 5. A missing sheet would count as an entry
    // too, hence the check for null.
    std::set<std::shared_ptr<const CueSheet>> voices;
    for (const int style : {1001, 2001, 3001, 4001})
        voices.insert(arena.AddMember(style, {0, 0, 0}).GetStateMachine()->battle_voice_acb);
    for (const auto& enemy : arena.AddEnemies({501, 511}, {0, 0, 4}))
        voices.insert(enemy->GetStateMachine()->battle_voice_acb);
    CHECK_FALSE(voices.contains(nullptr));
    CHECK(voices.size() == 5);
}

TEST_CASE("an enemy killed in the air falls to the ground, even if the player hits the enemy again") {
    Arena arena(7);
    arena.AddMember(3001, {0, 0, 0});
    const auto enemy = arena.AddEnemies({511}, {0, 0, 1.1f}).front();
    arena.Start();
    // With 1 HP left, the first hit that does damage kills the enemy.
    enemy->GetBattleParameter()->SetCurrentHp(1);
    arena.Press(ButtonActionMapping::SkillStarted);
    arena.Press(ButtonActionMapping::Skill);
    const auto lies = [&] { return enemy->IsCurrentState("PawnDeadActionState"); };
    for (int step = 0; step < 300 && !lies(); ++step) {
        arena.Step();
        // Keeps hitting the enemy after its HP has run out but before it is in the dead state,
        // which is the time in which another blow could disturb the fall.
        if (step % 10 == 0 && enemy->GetBattleParameter()->IsDead())
            arena.Press(ButtonActionMapping::AttackStarted);
    }
    REQUIRE(lies());
    arena.Fight(0.5);
    // Hips this low mean that the body lies on the ground and isn't hanging in the air.
    CHECK(enemy->GetBoneTransform(HumanBone::Hips)->transform.Position().y < 0.4f);
}

TEST_CASE("a character thrown through the air knocks over the same ally only once per flight") {
    constexpr std::string_view flying = "PawnBlownAwayActionState";
    Arena arena(7);
    arena.AddMember(1001, {0, 0, -9});
    const auto enemies = arena.AddEnemies({501, 501, 501}, {0, 0, 3});
    arena.Start();
    // The second round shows that the limit applies to a single flight: the ally that was knocked
    // over before must be knocked over again.
    for (int flight = 0; flight < 2; ++flight) {
        // The second enemy stands in the first one's path.
        for (const auto& [i, place] : {std::pair(0, glm::vec3(0, 0, 3)), {1, {0, 0, 4.5f}}, {2, {4, 0, 3}}})
            enemies[size_t(i)]->GetOwner()->SetPos(place);
        // The throw goes 4 units along z, from 3 to 7, and passes the second enemy at 4.5. The
        // third stands 4 units to the side and must stay on its feet.
        const skill::DamageActionData blow = {.move = {0, 0, 4}};
        REQUIRE(enemies[0]->BlownAway(blow, false));
        enemies[0]->AddCollateralBlownAway({}, blow);
        std::array<int, 3> flights{};
        std::array<bool, 3> flies{};
        for (int frame = 0; frame < 300; ++frame) {
            arena.Step();
            for (size_t i = 0; i < 3; ++i) {
                // `exchange` stores the current state and returns that of the previous frame, so a
                // flight is counted in its first frame alone. Being knocked over twice would give
                // the second enemy a 2.
                const bool was = std::exchange(flies[i], enemies[i]->IsCurrentState(flying));
                flights[i] += !was && flies[i];
            }
        }
        CHECK(flights == std::array{1, 1, 0});
    }
}
