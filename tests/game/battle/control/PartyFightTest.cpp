/*
 * Presses buttons for a party in a small arena, lets simulated time pass, and checks what the
 * fighters did. The checks read the current state of a fighter, HP and positions, or search the
 * arena's record, whose lines name a fighter and then either the action it began or the HP it
 * lost. Most tests build a new PartyFight for each case, so that no case inherits gauges,
 * cooldowns or positions from another. Tests that need an enemy able to fight back, or a leader in
 * automatic battle, set up a plain Arena instead. Time passes only through calls such as Fight, so
 * a press shows its effect after the next of them.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/flow/LastHitDirection.h"
#include "game/battle/pawn/TrampleSearchCollider.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "tests/support/Arena.h"

using namespace solvane;
using Push = ButtonActionMapping;

namespace {

// A party of three. Its leader faces an enemy that does no damage, can't interrupt the leader, and has too
// many HP to be defeated soon.
struct PartyFight : Arena {
    // The parameters are collected only after the whole party has been added. The tests rely on
    // the resulting indices: 0 is the first leader, 1001, and 1 and 2 are the reserves 1002 and
    // 2001.
    explicit PartyFight(float distance = 1.2f) : Arena(7) {
        member_status.resist_knockback = 100'000;
        AddMember(1001, {0, 0, 0});
        AddReserve(1002);
        AddReserve(2001);
        enemy = AddEnemies({501}, {0, 0, distance}).front();
        enemy->DelAuthority(BattleController::AttackAuthority);
        enemy->GetBattleParameter()->SetCurrentHp(1'000'000);
        for (const auto& member : GameDataAccessor::instance()->game->party)
            members.push_back(member.get());
        Start();
        Play();
    }

    // Asks the HUD at each call, so the result follows a change of leader. Don't keep the
    // reference across such a change, or it will still mean the former leader.
    PlayerController& Leader() { return *PlayerUI::instance()->GetPlayerController(); }
    std::string Action() { return Leader().GetStateMachine()->CurrentStateName(); }
    // Finds the member's controller by comparing addresses of battle parameters. This works for
    // members that wait inactive too, but throws for one that has no controller in the player's
    // group.
    PawnObject& PawnOf(size_t member) {
        for (auto& controller : battle.GetGroupControllerList(ObjectGroup::Player))
            if (controller->GetBattleParameter() == members.at(member)) return *controller->GetOwner();
        throw Error("the party has no member {}", member);
    }
    bool IsLeader(size_t member) { return Leader().GetOwner() == &PawnOf(member); }
    int EnemyHp() { return enemy->GetBattleParameter()->current_hp(); }
    // Counts lines, not occurrences. The text "501  -" finds the lines in which enemy 501 loses
    // HP, and "501  Pawn..." those in which it begins an action. The two spaces are part of the
    // format.
    int Count(std::string_view text) {
        return int(std::ranges::count_if(
            record, [text](auto& line) { return line.find(text) != std::string::npos; }));
    }

    Ref<EnemyController> enemy;
    // These pointers don't own anything. The party in the game's data does, so they are valid only
    // as long as it keeps its members.
    std::vector<BattleParameter*> members;
};

}

TEST_CASE("each button makes the party's leader perform the button's action") {
    // The action is the leader's state 0.05 s after the last press. Whether the enemy was hit is
    // judged only after 5 more seconds, when even a slow skill has landed.
    struct Case {
        std::string name;
        std::vector<Push> pushed;
        int special_gauge;
        std::string action;
        bool isHit;
    };
    // The two cases for the special skill lie on both sides of its limit: a gauge of 100 starts
    // it, and 99 leaves the leader idle. The last case shows that Pause takes back an attack that
    // was pressed just before it.
    const std::vector<Case> cases = {
        {"attack", {Push::AttackStarted, Push::AttackHoldEnd}, 0, "PawnAttackActionState", true},
        {"skill", {Push::SkillStarted, Push::Skill}, 0, "PawnSASkillActionState", true},
        {"grab", {Push::Skill2}, 0, "PawnGrappleSkillActionState", true},
        {"special", {Push::Special}, 100, "PawnSpecialSkillActionState", true},
        {"special without a full gauge", {Push::Special}, 99, "PawnIdleActionState", false},
        {"dodge", {Push::Avoid}, 0, "PawnAvoidActionState", false},
        {"guard", {Push::GuardStarted}, 0, "PawnGuardActionState", false},
        {"guard let go at once", {Push::GuardStarted, Push::GuardEnd}, 0, "PawnIdleActionState", false},
        {"menu before attack", {Push::AttackStarted, Push::Pause}, 0, "PawnIdleActionState", false}};
    for (const Case& test : cases) {
        INFO(test.name);
        PartyFight fight;
        const int before = fight.EnemyHp();
        fight.Leader().GetBattleParameter()->special_gauge = test.special_gauge;
        for (Push button : test.pushed)
            fight.Press(button);
        fight.Fight(0.05);
        CHECK(fight.Action() == test.action);
        // Sent in each case, because the guard case never lets go of the button by itself. Without
        // this, the leader would still be guarding at the last check.
        fight.Press(Push::GuardEnd);
        fight.Fight(5);
        CHECK((fight.EnemyHp() < before) == test.isHit);
        CHECK(fight.Action() == "PawnIdleActionState");
    }
}

TEST_CASE("a skill hits an enemy some metres away, even if the player holds the stick in another direction") {
    for (const float distance : {0.8f, 2.0f, 3.7f}) {
        for (const Push button : {Push::SkillStarted, Push::Special}) {
            CAPTURE(distance);
            CAPTURE(int(button));
            PartyFight fight(distance);
            const int before = fight.EnemyHp();
            fight.Leader().GetBattleParameter()->special_gauge = 100;
            // The enemy stands straight ahead on the z axis, so a skill that followed the stick
            // would go sideways and miss.
            PlayerUI::instance()->move_horizontal = -1;
            fight.Press(button);
            // Skill is the release of the button that SkillStarted presses. Without it, the first
            // kind of skill would go on charging.
            fight.Press(Push::Skill);
            fight.Fight(4);
            PlayerUI::instance()->move_horizontal = 0;
            CHECK(fight.EnemyHp() < before);
        }
    }
}

TEST_CASE("a held attack button repeats the attack until the player releases the button") {
    PartyFight fight;
    fight.Press(Push::AttackStarted);
    fight.Fight(3);
    CHECK(fight.Count("501  -") >= 3);
    // Maps the attack button to nothing while the player still holds it. The leader must stop, and
    // must attack again once the mapping is gone, although no new press arrives: the hold is
    // remembered.
    const ActionMappingStack::Mapping blocked = {Push::AttackStarted, Push::None};
    PlayerUI::instance()->AddOverrideActionMapping(blocked);
    fight.Fight(2);
    CHECK(fight.Action() == "PawnIdleActionState");
    PlayerUI::instance()->RemoveOverrideActionMapping(blocked);
    fight.Fight(0.1);
    CHECK(fight.Action() == "PawnAttackActionState");
    // The attack button's release must count even if another button is pressed in the same frame.
    fight.Press(Push::AttackHoldEnd);
    fight.Press(Push::Check);
    fight.Fight(2);
    CHECK(fight.Action() == "PawnIdleActionState");
    CHECK_FALSE(fight.Leader().is_attack_pressed);
}

TEST_CASE("the leader's skills and combos work even if the player keeps pressing Attack") {
    struct Case {
        Push button;
        const char* reaction;
    };
    // The first two reactions come from the button under test. The launcher comes only from the
    // combo that the repeated taps build up, so its case starts with an ordinary attack.
    for (const Case& test : std::vector<Case>{{Push::Skill2, "501  PawnGrappleDamageActionState"},
                                              {Push::Special, "501  PawnBlownAwayActionState"},
                                              {Push::AttackStarted, "501  PawnLauncherActionState"}}) {
        CAPTURE(test.reaction);
        PartyFight fight;
        fight.Leader().GetBattleParameter()->special_gauge = 100;
        fight.Press(test.button);
        // Forty taps, one every 0.1 s, cover 4 seconds. None of them is followed by a release.
        for (int tap = 0; tap < 40; ++tap) {
            fight.Fight(0.1);
            fight.Press(Push::AttackStarted);
        }
        CAPTURE(fmt::format("{}", fmt::join(fight.record, "\n")));
        CHECK(fight.Count(test.reaction) >= 1);
    }
}

TEST_CASE("an enemy can still hit a player who attacks without a pause") {
    // PartyFight won't do here, because it takes the enemy's right to attack and makes the leader
    // almost immune to knockback.
    Arena arena(7);
    arena.member_status.hp = 100'000;
    auto& leader = arena.AddMember(1001, {0, 0, 0});
    const auto enemy = arena.AddEnemies({501}, {0, 0, 1.2f}).front();
    // The maximum is raised along with the current HP, so that the enemy survives 40 seconds of
    // blows. The leader's 100,000 HP serve the same purpose.
    enemy->GetBattleParameter()->status.hp = 1'000'000;
    enemy->GetBattleParameter()->SetCurrentHp(1'000'000);
    arena.Start();
    arena.Press(Push::AttackStarted);
    arena.Fight(40);
    CAPTURE(fmt::format("{}", fmt::join(arena.record, "\n")));
    CHECK(leader.GetBattleParameter()->current_hp() <
          leader.GetBattleParameter()->GetMaxHpBuffContainValue());
}

TEST_CASE("trampling on an enemy is offered only if the enemy is within reach") {
    int offered = 0;
    // Tries ten distances, from 0.7 to about 2.5 m, in steps of 0.2 m.
    for (float distance = 0.7f; distance < 2.6f; distance += 0.2f) {
        CAPTURE(distance);
        PartyFight fight(distance);
        fight.enemy->Down({}, false);
        fight.Fight(0.8);
        REQUIRE(fight.enemy->IsDown());
        // Out of reach there is nothing more to check. The count after the loop keeps the test
        // from passing if trampling is never offered.
        if (!fight.Leader().GetStateMachine()->trample_search_collider->Check()) continue;
        ++offered;
        const int hp = fight.EnemyHp();
        fight.Press(Push::Trample);
        fight.Fight(0.8);
        CHECK(fight.Count("PawnTrampleAttackState") == 1);
        CHECK(fight.EnemyHp() < hp);
    }
    CHECK(offered >= 3);
}

TEST_CASE("if the player holds the guard button during an attack, the character guards after the attack") {
    for (bool isReleased : {false, true}) {
        PartyFight fight;
        fight.Press(Push::AttackStarted);
        fight.Press(Push::AttackHoldEnd);
        fight.Fight(0.05);
        fight.Press(Push::GuardStarted);
        fight.Fight(0.05);
        // The guard button is already down here, but the blow that has begun must not be cut short
        // by it.
        CHECK(fight.Action() == "PawnAttackActionState");
        if (isReleased) fight.Press(Push::GuardEnd);
        fight.Fight(1.5);
        // Holds in both rounds: still guarding if the button is held, anything but guarding if it
        // was released during the attack. A press that is already over must not be carried out
        // late.
        CHECK((fight.Action() == "PawnGuardActionState") == !isReleased);
    }
}

TEST_CASE("if the player holds the skill button during another action, the skill is charged afterwards") {
    for (const Push action : {Push::Skill2, Push::Special, Push::GuardStarted}) {
        for (const bool isReleased : {false, true}) {
            CAPTURE(int(action));
            CAPTURE(isReleased);
            PartyFight fight;
            fight.Leader().GetBattleParameter()->special_gauge = 100;
            fight.Press(action);
            fight.Fight(0.3);
            fight.Press(Push::SkillStarted);
            fight.Fight(0.1);
            // The skill button is down, but the skill must not start while the first action is
            // still running.
            CHECK(fight.Count("1001 PawnSASkillActionState") == 0);
            if (isReleased) fight.Press(Push::Skill);
            fight.Fight(0.1);
            // Needed for the round that starts with a guard, which would otherwise last for ever
            // and never make room for the skill.
            fight.Press(Push::GuardEnd);
            fight.Fight(6);
            // A charge index above 0 shows that the leader is charging. The 6 seconds before it
            // leave time for the first action to end and for the charge to rise.
            CHECK((fight.Leader().GetStateMachine()->now_charge_index > 0) == !isReleased);
            fight.Press(Push::Skill);
            fight.Fight(3);
            // The bool counts as 1 or 0: a held button leads to exactly one skill, and a button
            // released too early to none, even though Skill is pushed once more.
            CHECK(fight.Count("1001 PawnSASkillActionState") == !isReleased);
            CHECK(fight.Action() == "PawnIdleActionState");
        }
    }
}

TEST_CASE("the player can change the leader to any living member, but not during the cooldown") {
    PartyFight fight(6);
    const glm::vec3 place = fight.PawnOf(0).transform().Position();
    // Gives the leader nine status entries, so that the check for an empty list after the change
    // proves something.
    fight.Leader().GetStateMachine()->stack_status_effect_list.resize(9);
    fight.Press(Push::OnCharacterChangeUp);
    fight.Fight(0.9);
    REQUIRE(fight.IsLeader(1));
    CHECK(glm::distance(fight.PawnOf(1).transform().Position(), place) < 0.5f);
    CHECK(fight.PawnOf(1).object().tag == "Player");
    CHECK(fight.PawnOf(1).GetMeshAlpha() == 1);
    CHECK(fight.PawnOf(0).object().tag == "Ally");
    CHECK_FALSE(fight.PawnOf(0).object().IsActive());
    // The HUD's guard gauge and status icons now belong to the new leader, not to the former leader.
    const auto& waiting = *fight.PawnOf(0).GetController<BattleController>()->GetStateMachine();
    CHECK_FALSE(waiting.guard_gauge);
    CHECK(waiting.stack_status_effect_list.empty());

    // The cooldown of the last change hasn't passed yet, so the next change must be refused.
    fight.Fight(0.6);
    // This is 1.5 s after the first request, and still too early. The later request comes after
    // 1.8 more seconds, so the cooldown can't be the reason for its refusal.
    fight.Press(Push::OnCharacterChangeDown);
    fight.Fight(0.3);
    CHECK(fight.IsLeader(1));
    fight.Fight(1.5);
    fight.members.at(0)->SetCurrentHp(0);
    // While member 1 leads, Up stands for member 0 and Down for member 2. Member 0 has just died,
    // so Up must change nothing.
    fight.Press(Push::OnCharacterChangeUp);
    fight.Fight(1);
    CHECK(fight.IsLeader(1));
    // The enemies' attacks may delay the change of the leader, so try again.
    for (int tries = 0; tries < 20 && !fight.IsLeader(2); ++tries) {
        fight.Press(Push::OnCharacterChangeDown);
        fight.Fight(0.5);
    }
    CHECK(fight.IsLeader(2));
    fight.Fight(1);

    // Proves that the buttons now control the new leader, not just that the HUD names another one.
    fight.Press(Push::AttackStarted);
    fight.Fight(0.1);
    CHECK(fight.Action() == "PawnAttackActionState");
}

TEST_CASE("a change of leader waits for the end of the blow, unless the player chooses another action") {
    // The function runs 0.05 s after the change was requested, while the blow is still going on
    // and the change is waiting.
    struct Case {
        const char* meanwhile;
        std::function<void(PartyFight&)> happens;
        // The index of the party member that leads afterwards.
        size_t leader;
    };
    // Only doing nothing lets the first request through. A second request replaces it, so the
    // third member leads, and each of the other events cancels it, so that member 0 stays the
    // leader.
    const std::vector<Case> cases = {
        {"nothing", [](PartyFight&) {}, 1},
        {"a press for the third member", [](PartyFight& fight) { fight.Press(Push::OnCharacterChangeDown); },
         2},
        {"a dodge", [](PartyFight& fight) { fight.Press(Push::Avoid); }, 0},
        {"a guard", [](PartyFight& fight) { fight.Press(Push::GuardStarted); }, 0},
        {"a hit", [](PartyFight& fight) { fight.Leader().Down({}, false); }, 0},
        {"the member's death", [](PartyFight& fight) { fight.members.at(1)->SetCurrentHp(0); }, 0},
        {"the last enemy's death in slow motion",
         [](PartyFight& fight) { fight.battle.last_hit_direction->is_last_hit_direction = true; }, 0}};
    for (const Case& test : cases) {
        for (const bool isHeld : {true, false}) {
            CAPTURE(test.meanwhile);
            CAPTURE(isHeld);
            PartyFight fight;
            // Lets time pass in steps of 0.1 s while the player goes on attacking. With a held
            // button, the single press before the first call is enough. Otherwise each step taps
            // the button anew.
            const auto attack = [&](double seconds) {
                for (; seconds > 0; seconds -= 0.1) {
                    if (!isHeld) fight.Press(Push::AttackStarted);
                    if (!isHeld) fight.Press(Push::AttackHoldEnd);
                    fight.Fight(0.1);
                }
            };
            if (isHeld) fight.Press(Push::AttackStarted);
            attack(0.6);
            REQUIRE(fight.Action() == "PawnAttackActionState");
            fight.Press(Push::OnCharacterChangeUp);
            fight.Fight(0.05);
            // The request has been made, but the blow isn't over, so the old leader must still be
            // in place.
            CHECK(fight.IsLeader(0));
            test.happens(fight);
            attack(2);
            CHECK(fight.IsLeader(test.leader));
        }
    }
}

TEST_CASE("no menu can be opened during a character change") {
    PartyFight fight(6);
    PlayerUI& hud = *PlayerUI::instance();
    Push heard{};
    // The callback refers to a local variable, so it has to be cleared before the test ends.
    hud.push_action = [&](Push button) { heard = button; };
    // A refused button leaves the last heard one in place. So a button that was just heard can't
    // be tested for refusal: ask about another one first. Check is asked twice here, and
    // AttackStarted is heard in between.
    const auto hears = [&](Push button) {
        hud.PushActionButton(button);
        return heard == button;
    };
    fight.Press(Push::OnCharacterChangeUp);
    fight.Fight(0.2);
    for (Push button : {Push::Pause, Push::SubMenu, Push::Hume, Push::MiniMap, Push::AutoBattle, Push::Check})
        CHECK_FALSE(hears(button));
    CHECK(hears(Push::AttackStarted));
    fight.Fight(2);
    CHECK(hears(Push::Check));
    hud.push_action = nullptr;
}

TEST_CASE("a living member replaces a defeated leader") {
    PartyFight fight(6);
    // The next member dies before the leader does, so the replacement has to skip index 1 and take
    // index 2.
    fight.members.at(1)->SetCurrentHp(0);
    fight.members.at(0)->SetCurrentHp(0);
    fight.Fight(8);
    REQUIRE(fight.IsLeader(2));
    CHECK_FALSE(fight.PawnOf(0).object().IsActive());
    CHECK(fight.PawnOf(2).object().IsActive());
    // Now nobody is left. The last leader must stay the leader, rather than give way to a dead
    // member.
    fight.members.at(2)->SetCurrentHp(0);
    fight.Fight(8);
    CHECK(fight.IsLeader(2));
}

TEST_CASE("a team attack needs a full gauge, and makes the partner the new leader") {
    PartyFight fight(2);
    // One point short of the full gauge, so the press must not start anything.
    fight.battle.current_team_attack_gauge_value = 99;
    fight.Press(Push::TeamAttackUp);
    fight.Fight(0.2);
    CHECK(fight.Count("TeamAttack") == 0);

    fight.battle.current_team_attack_gauge_value = 100;
    fight.Press(Push::TeamAttackUp);
    fight.Fight(0.5);
    CHECK(fight.PawnOf(1).object().IsActive());
    // The gauge is spent when the team attack begins, not when it ends.
    CHECK(fight.battle.current_team_attack_gauge_value == 0);
    // During the team attack, the buttons for changing the leader and for attacking do nothing.
    fight.Press(Push::OnCharacterChangeDown);
    fight.Press(Push::AttackStarted);
    fight.Fight(2);
    // The leader and the partner have each begun the team attack once.
    CHECK(fight.Count("TeamAttack") == 2);
    CHECK(fight.IsLeader(0));
    const auto place = [](const PawnObject& pawn) { return pawn.transform().Position(); };
    const glm::vec3 leader = place(fight.PawnOf(0)), partner = place(fight.PawnOf(1)),
                    enemy = place(*fight.enemy->GetOwner());
    CHECK(glm::distance(leader, partner) > 0.6f);
    // The product is positive if both stand on the same side of the enemy. Seen from the enemy,
    // places at (-0.5, 0, -1) and (0.5, 0, -1) give -0.25 + 1 = 0.75. If one stood behind the
    // enemy, at (0.5, 0, 1), the result would be -1.25.
    CHECK(glm::dot(leader - enemy, partner - enemy) > 0);
    const auto seen = [&](glm::vec3 point) { return fight.camera.WorldToScreen(point).x; };
    // True if the enemy appears between the two on the screen, whoever is on the left. With x at
    // 300, 600 and 900 for leader, enemy and partner, both comparisons are true. With the partner
    // at 400, they differ.
    CHECK((seen(leader) < seen(enemy)) == (seen(enemy) < seen(partner)));
    fight.Fight(6);
    CHECK(fight.Count("501  -") >= 1);
    // After the team attack, the partner is the leader.
    CHECK(fight.IsLeader(1));
    CHECK_FALSE(fight.PawnOf(0).object().IsActive());
    CHECK(fight.Leader().IsAuthorityFlag(BattleController::Leader));
    CHECK(fight.PawnOf(1).GetMeshAlpha() == 1);
    // An ordinary change must work again afterwards, which shows that the team attack has left
    // nothing blocked.
    fight.Press(Push::OnCharacterChangeUp);
    fight.Fight(2);
    CHECK(fight.IsLeader(0));
}

TEST_CASE("a team attack stays inside the battle's area") {
    PartyFight fight;
    // The area's edge is right behind the leader.
    constexpr float range = BattleAreaData::default_area_range;
    // The range is the area's diameter, and the leader stands at z = 0. With a range of 20, the
    // middle would be at z = 9.6 and the edge at z = -0.4, which is 0.4 m behind the leader.
    const glm::vec3 middle = {0, 0, range / 2 - 0.4f};
    BattleSteps::ShowArea(middle, range);
    fight.battle.current_team_attack_gauge_value = 100;
    fight.Press(Push::TeamAttackUp);
    float farthest = 0;
    // Measures after each 0.01 s, for 2.4 s in all, because a fighter might leave the area only
    // for a moment.
    for (int frame = 0; frame < 240; ++frame) {
        // Keep the enemy from stepping back before the team attack begins.
        if (fight.Count("TeamAttack") == 0) fight.enemy->GetOwner()->SetPos({0, 0, 1.2f});
        fight.Fight(0.01);
        for (const auto& fighter : fight.battle.GetGroupControllerList(ObjectGroup::Player))
            if (fighter->IsCurrentState("PawnTeamAttackSkillActionState"))
                farthest = std::max(farthest, glm::distance(fighter->GetPawnTransform()->Position(), middle));
    }
    // Without this check, the test would also pass if no team attack took place, since the
    // farthest distance would then stay 0.
    CHECK(fight.Count("TeamAttack") == 2);
    CHECK(fight.Count("501  -") >= 1);
    CHECK(farthest < range / 2);
}

TEST_CASE("a change of leader is cancelled if the new leader disappears from the battle") {
    for (Push button : {Push::OnCharacterChangeUp, Push::TeamAttackUp}) {
        CAPTURE(int(button));
        PartyFight fight(2);
        fight.battle.current_team_attack_gauge_value = 100;
        fight.Press(button);
        fight.Fight(0.1);
        const Ref<SceneObject> entering = &fight.PawnOf(1).object();
        const bool isAttack = button == Push::TeamAttackUp;
        // The event must be running at this moment. Otherwise the checks after the removal would
        // pass without testing a cancellation.
        CHECK(EventManager::instance()->SearchEvent(isAttack ? "TeamAttackEvent" : "ChangePlayerCharaEvent"));
        SceneObject::RemoveNow(entering.Get());
        fight.Fight(0.2);
        for (const char* name : {"TeamAttackEvent", "ChangePlayerCharaEvent"})
            CHECK_FALSE(EventManager::instance()->SearchEvent(name));
        // After a cancelled team attack, the remaining reserve must still be able to take the
        // lead, so the cancellation can't have left the party locked.
        if (!isAttack) continue;
        fight.Fight(1);
        fight.Press(Push::OnCharacterChangeDown);
        fight.Fight(2);
        CHECK(fight.IsLeader(2));
    }
}

TEST_CASE("the player can move the leader with the stick during an automatic battle") {
    Arena arena(7);
    auto& leader = arena.AddMember(1001, {0, 0, 0}, true);
    arena.member_status.hp = 100'000;
    arena.AddEnemies({501, 501}, {0, 0, 4});
    arena.Start();
    arena.Fight(2);
    auto hud = PlayerUI::instance();
    hud->move_vertical = -1;
    const glm::vec3 before = leader.GetOwner()->transform().Position();
    // Half a second is enough to tell the stick's effect: the leader has to move more than 0.5 m.
    arena.Fight(0.5);
    CHECK(glm::distance(leader.GetOwner()->transform().Position(), before) > 0.5f);
    hud->move_vertical = 0;
    // With the stick back at rest, the automatic battle has to carry on and be won without further
    // input.
    CHECK(arena.FightToTheEnd(90));
    CHECK_FALSE(leader.GetBattleParameter()->IsDead());
}

TEST_CASE("after automatic battle is switched off, an attack doesn't lock the camera on an enemy") {
    for (const bool was_auto : {false, true}) {
        CAPTURE(was_auto);
        PartyFight fight;
        fight.Leader().is_auto = was_auto;
        fight.Fight(4);
        // Makes sure that the switch had an effect: nobody pressed a button so far, so only
        // automatic battle can have hurt the enemy.
        CHECK((fight.Count("501  -") > 0) == was_auto);
        fight.Leader().is_auto = false;
        fight.Fight(3);
        const auto camera = PlayerUI::instance()->camera_controller;
        // Drops a lock that may remain from before, so that a lock found at the end can only come
        // from the attack that follows.
        camera->EndLockOn();
        fight.Press(Push::AttackStarted);
        fight.Press(Push::AttackHoldEnd);
        fight.Fight(3);
        CHECK_FALSE(camera->IsLookOn());
    }
}

TEST_CASE("a leader in automatic battle walks to distant opponents, but not to enemies outside the battle") {
    for (bool fights : {true, false}) {
        INFO(fights);
        Arena arena(7);
        auto& leader = arena.AddMember(1001, {0, 0, -10}, true);
        const auto enemy = arena.AddEnemies({501}, {0, 0, 9}).front();
        arena.Start();
        // The leader must find its opponent by itself, so it may not start with a target.
        leader.SetTargetObj(nullptr);
        if (!fights) enemy->BattleEnd(false);
        for (int frame = 0; frame < 480; ++frame) {
            // Puts the enemy back before each of the 480 frames, which last 8 seconds in all. So
            // the leader has to walk the way itself, from z = -10 to beyond z = 5, and the enemy
            // can't shorten it.
            enemy->GetOwner()->SetPos({0, 0, 9});
            arena.Fight(1.0 / 60);
        }
        CHECK((leader.GetOwner()->transform().Position().z > 5) == fights);
    }
}

TEST_CASE("an HP change from another client can't lead below 0 HP or above the maximum") {
    struct Case {
        // The damage, the lowest HP that it may leave, and the HP expected afterwards, starting
        // from the maximum.
        int damage, min_hp, left;
    };
    PartyFight fight;
    BattleParameter& parameter = *fight.members.at(0);
    const int max = parameter.GetMaxHpBuffContainValue();
    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    // Negative damage heals, and the extreme values would overflow a plain int subtraction: the
    // maximum minus the least int is too large for an int. The lower limit itself is kept in range
    // as well: a limit above the maximum leaves the maximum, and one below 0 leaves 0.
    for (const Case& test : std::vector<Case>{{100, 0, max - 100},
                                              {most, 0, 0},
                                              {most, 1, 1},
                                              {least, 0, max},
                                              {0, most, max},
                                              {most, least, 0}}) {
        parameter.SetCurrentHp(max);
        fight.Leader().ReceiveCurrentHPCalculation(test.damage, test.min_hp);
        CHECK(parameter.current_hp() == test.left);
    }
}

TEST_CASE("a grabbed player can break free by pressing the grab button in time") {
    for (auto [breaksFree, isHitByOthers] :
         {std::pair(true, false), {true, true}, {false, false}, {false, true}}) {
        CAPTURE(breaksFree);
        CAPTURE(isHitByOthers);
        Arena arena(7);
        auto& leader = arena.AddMember(1001, {0, 0, 0});
        // Enough HP to outlive the extra hits, which may come in each frame.
        leader.GetBattleParameter()->SetCurrentHp(1'000'000);
        const auto enemy = arena.AddEnemies({503}, {0, 0, 1.2f}).front();
        for (PawnObject* pawn : {leader.GetOwner(), enemy->GetOwner()})
            pawn->GetCharacterController()->radius = 0.4f;
        arena.Start();
        arena.Play();
        REQUIRE(enemy->SendEvent(ActionStateEventId::GrappleSkill));
        // Waits at most 90 frames, or 1.5 s, for the grab to become a hold. The leader can only
        // break free from the hold, so the button is pressed after this loop.
        for (int i = 0; i < 90 && !leader.IsCurrentState("PawnGrappleDamageActionState"); ++i) {
            // Hits by another enemy must not free the leader, not even between the grab and the hold.
            if (isHitByOthers) leader.SetDamageData({});
            arena.Fight(1.0 / 60);
        }
        REQUIRE(leader.IsCurrentState("PawnGrappleDamageActionState"));
        if (isHitByOthers) leader.SetDamageData({});
        if (breaksFree) arena.Press(ButtonActionMapping::Skill2);
        arena.Fight(0.1);
        CHECK(leader.IsCurrentState("PawnThrowTechActionState") == breaksFree);
        // The enemy must hold the leader within reach of its hands. So the two characters are nearer to each
        // other than their colliders, each with a radius of 0.4 m, would allow.
        if (!breaksFree)
            CHECK(glm::distance(leader.GetPawnTransform()->Position(),
                                enemy->GetPawnTransform()->Position()) < 0.7f);
        // Keeps the enemy from attacking again while the leader recovers, for which the loop below
        // allows up to 10 seconds.
        enemy->DelAuthority(BattleController::AttackAuthority);
        for (int i = 0; i < 200 && !leader.IsLocomotionState(); ++i)
            arena.Fight(0.05);
        // Once the leader is free, the same button grabs an enemy again.
        CHECK(PlayerUI::instance()->buttons->grapple_button_cool_time_type == SkillType::Grapple);
        arena.Press(ButtonActionMapping::Skill2);
        arena.Fight(0.05);
        CHECK(leader.IsCurrentState("PawnGrappleSkillActionState"));
    }
}
