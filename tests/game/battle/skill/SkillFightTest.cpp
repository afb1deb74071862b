/*
 * Plays short fights in an arena and compares the outcome with what the skill and effect rules
 * demand. Most cases build a `Beating`, start an action with `SendEvent`, let time pass with
 * `Play` or `PlayFor`, and then read states, HP or status effects from the controllers. The number
 * of frames played before a check is therefore part of the test. The cases about abilities skip
 * the attack and report its condition by hand, and the cut-in case drives a plain `Arena` through
 * a button press.
 */
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/GameAbilityParmeter.h"
#include "game/data/master/SkillRows.h"
#include "game/field/main/CameraController.h"
#include "game/platform/GameDefine.h"
#include "tests/support/Arena.h"

using namespace solvane;

namespace {

// An enemy that attacks a defenceless party member.
struct Beating : Arena {
    // Members are built in declaration order on top of the finished `Arena`, so the enemy exists
    // before the party member. The victim starts at z = 1.2, which the distance check below
    // subtracts again.
    EnemyController& attacker = *AddEnemies({503}, {0, 0, 0}).front();
    PlayerController& victim = AddMember(1001, {0, 0, 1.2f});

    Beating() {
        attacker.GetOwner()->transform().SetRotation({1, 0, 0, 0});
        PlayFor(0.5);
        attacker.BattleStart();
        victim.BattleStart();
    }
};

}

TEST_CASE("each kind of attack causes its hits and reactions, and both fighters stand again afterwards") {
    struct Case {
        ActionStateEventId action;
        std::vector<std::string> reactions;
        int hits;
        // How far the victim flies at least, in metres.
        float distance;
    };
    const std::vector<Case> cases = {
        {ActionStateEventId::Attack, {"PawnFlinchActionState"}, 1, 0.1f},
        {ActionStateEventId::SASkill, {"PawnBlownAwayActionState", "PawnDownLoopActionState"}, 1, 3},
        {ActionStateEventId::GrappleSkill,
         {"PawnGrappleDamageActionState", "PawnBlownAwayActionState", "PawnDownLoopActionState"},
         3,
         1},
        {ActionStateEventId::SpecialSkill, {"PawnBlownAwayActionState", "PawnDownLoopActionState"}, 1, 3},
        {ActionStateEventId::Gord, {}, 0, 0},
        {ActionStateEventId::Anger, {}, 0, 0}};
    for (const Case& one : cases) {
        CAPTURE(EnumName(one.action));
        Beating fight;
        REQUIRE(fight.attacker.SendEvent(one.action));
        std::vector<std::string> reactions;
        int hits = 0, hp = fight.victim.GetBattleParameter()->current_hp();
        // Runs a fixed number of frames instead of stopping at the idle state, because the victim
        // is idle before the blow lands, and has no reaction at all in the last two cases.
        for (int frame = 0; frame < 400; ++frame) {
            fight.Play();
            hits += std::exchange(hp, fight.victim.GetBattleParameter()->current_hp()) > hp;
            const std::string state = fight.victim.GetStateMachine()->CurrentStateName();
            // Keeps a state once however many frames it lasts, and leaves idle out. Two flinches
            // with idle between them would therefore also give a single entry.
            if (state != "PawnIdleActionState" && (reactions.empty() || reactions.back() != state))
                reactions.push_back(state);
        }
        CHECK(reactions == one.reactions);
        CHECK(hits == one.hits);
        // A distance of 3 needs a final z of at least 4.2. A distance of 0 still fails if the
        // victim ends up nearer to the attacker.
        CHECK(fight.victim.GetOwner()->transform().Position().z - 1.2f >= one.distance);
        // The element type is spelled out because pointers to two different controller classes
        // leave the compiler no single type to deduce.
        for (const BattleController* fighter :
             std::initializer_list<const BattleController*>{&fight.attacker, &fight.victim}) {
            CHECK(fighter->IsCurrentState("PawnIdleActionState"));
            CHECK(fighter->battle_component->damege_flag);
        }
    }
}

TEST_CASE("if an enemy interrupts the player's skill before any hit or effect, the skill has no cooldown") {
    using enum ActionStateEventId;
    // `seconds` runs from the release of the hold to the interruption, and `charge` is the charge
    // index to reach before that release.
    struct Case {
        int style;
        double seconds;
        ActionStateEventId end;
        bool is_available;
        int charge = 0;
    };
    constexpr int enemy = 503, plain = 1001, inspiring = 3001;
    // Each later row changes one thing from the first: the charge, the time, the way the skill
    // ends, or the fighter. A charged skill is available again too, but 0.8 s is too late, and the
    // rows with `Avoid`, style 3001 and the enemy keep the cooldown.
    for (const Case& test : {Case{plain, 0.1, Flinch, true},
                             {plain, 0.1, Flinch, true, 2},
                             {plain, 0.8, Flinch, false},
                             {plain, 0.1, Avoid, false},
                             {inspiring, 0.1, Flinch, false},
                             {enemy, 0.1, Flinch, false}}) {
        CAPTURE(test.style);
        CAPTURE(test.seconds);
        CAPTURE(EnumName(test.end));
        CAPTURE(test.charge);
        Beating fight;
        fight.skill_level = 3;
        // The cast gives the expression the type `BattleController&`, which both controller
        // classes convert to. A member is added just in the second branch, so the enemy row runs
        // with the fixture's two fighters.
        BattleController& fighter = test.style == enemy ? static_cast<BattleController&>(fight.attacker)
                                                        : fight.AddMember(test.style, {0, 0, 5});
        fight.PlayFor(0.1);
        fighter.BattleStart();
        const auto& machine = *fighter.GetStateMachine();
        // Set before the event, so that the hold is in place when the skill starts. With charge 2,
        // the loop below plays until the index reaches 2, or gives up after 180 frames.
        fighter.current_hold = test.charge > 0;
        REQUIRE(fighter.SendEvent(SASkill));
        for (int frame = 0; frame < 180 && machine.now_charge_index < test.charge; ++frame)
            fight.Play();
        fighter.current_hold = false;
        fight.PlayFor(test.seconds);
        // Proves that the cooldown had begun. Without this check, a skill that gets no cooldown at
        // all would pass the rows that expect it to be available.
        CHECK_FALSE(machine.IsSASkillAvailable());
        test.end == Flinch ? fighter.Flinch({}, false) : void(fighter.SendEvent(test.end));
        fight.PlayFor(0.1);
        CHECK_FALSE(fighter.IsCurrentState("PawnSASkillActionState"));
        CHECK(machine.IsSASkillAvailable() == test.is_available);
    }
}

TEST_CASE(
    "a single-target attack hits the selected target, or the nearest character if no target is selected") {
    enum Aim { AtLater, AtNobody };
    for (const Aim aim : {AtLater, AtNobody}) {
        CAPTURE(aim);
        Beating fight;
        PlayerController& other = fight.AddMember(1002, {0, 0, 5});
        other.BattleStart();
        // Seen from the attacker's spawn point at the origin, both characters are about 1.19 away
        // in the first run, so distance can't decide and the selected target must. In the second
        // run the other one is about 1.09 away and therefore nearest.
        fight.victim.GetOwner()->SetPos({-0.3f, 0, 1.15f});
        other.GetOwner()->SetPos({0.3f, 0, aim == AtLater ? 1.15f : 1.05f});
        fight.attacker.SetTargetObj(aim == AtLater ? other.GetOwner() : nullptr);
        fight.attacker.SendEvent(ActionStateEventId::Attack);
        const auto hp = [](const BattleController& fighter) {
            return fighter.GetBattleParameter()->current_hp();
        };
        const int before = hp(fight.victim), others = hp(other);
        fight.PlayFor(0.8);
        CHECK(hp(fight.victim) == before);
        CHECK(hp(other) < others);
    }
}

TEST_CASE(
    "a knocked-down character stands up, even if another animation interrupts the motion of getting up") {
    Beating fight;
    fight.attacker.SendEvent(ActionStateEventId::SASkill);
    const auto lies = [&] { return fight.victim.IsCurrentState("PawnDownLoopActionState"); };
    // Stops at the first frame in which the victim lies, so the wait below counts from the start
    // of that state. The `REQUIRE` tells this from running out of frames.
    for (int frame = 0; frame < 300 && !lies(); ++frame)
        fight.Play();
    REQUIRE(lies());
    // The state must still be the same after 1.7 s, so that the clip inserted next cuts into it
    // and not into idle.
    fight.PlayFor(1.7);
    REQUIRE(lies());
    fight.victim.GetStateMachine()->insert_anim().AnimPlay(
        {.clip = AssetRef<AnimationClip>("character/motion/ChangeIn").Get()});
    fight.PlayFor(4);
    CHECK(fight.victim.IsCurrentState("PawnIdleActionState"));
}

TEST_CASE("an ability triggered by an ally's attack affects the enemy that the ally hit") {
    Beating fight;
    PlayerController& ally = fight.AddMember(1002, {3, 0, 0}, true);
    SkillEffectMasterData row;
    row.id = row.skillId = 1;
    row.statusEffectId = int(StatusEffectType::DefenseFall);
    row.target = int(skill::SkillTarget::Enemy);
    row.probability = 100;
    row.condition = int(skill::SkillEffectCondition::AllyAdvantageAttack);
    row.occurType = int(skill::SkillEffectOccurType::Battle);
    GameAbilityParmeter ability(1, 1);
    ability.skill_effect_master_data.push_back(MasterRow(row));
    fight.Run(fight.victim.GetStateMachine()->AddPassiveSkill({ability}));
    const auto weakened = [](const BattleController& fighter) {
        return std::ranges::any_of(fighter.GetBattleParameter()->status_effects, [](const auto& effect) {
            return effect->status_effect_type == StatusEffectType::DefenseFall;
        });
    };
    // The notice passes the ally and the condition but not the enemy, so the link from the ally to
    // the enemy is set by hand first.
    ally.hit_controller = &fight.attacker;
    fight.victim.SkillEffectConditionNotice(&ally, skill::SkillEffectCondition::AllyAdvantageAttack);
    // No frame is played in between, so the effect has to be in the list as soon as the notice
    // returns.
    CHECK(weakened(fight.attacker));
    CHECK_FALSE(weakened(ally));
}

TEST_CASE("a healing ability restores HP in proportion to the owner's current attack value") {
    Beating fight;
    SkillEffectMasterData row;
    row.id = row.skillId = 1;
    row.statusEffectId = int(StatusEffectType::HPHealAttackRatio);
    // Equal bounds leave no range to draw from. A value of 10000 heals the full attack value here:
    // an attack of 1000 gives 1000 HP, and 100 + 1000 makes the 1100 expected below.
    row.minEffectValue = row.maxEffectValue = 10000;
    row.target = int(skill::SkillTarget::Owner);
    row.probability = 100;
    row.condition = int(skill::SkillEffectCondition::AllyEnemyDead);
    row.occurType = int(skill::SkillEffectOccurType::Battle);
    GameAbilityParmeter ability(1, 1);
    ability.skill_effect_master_data.push_back(MasterRow(row));
    fight.Run(fight.victim.GetStateMachine()->AddPassiveSkill({ability}));
    BattleParameter& owner = *fight.victim.GetBattleParameter();
    owner.SetCurrentHp(100);
    // Changed after the ability was added, so a heal based on the earlier attack value would miss
    // the expected HP.
    owner.status.atk = 1000;
    fight.victim.SkillEffectConditionNotice(&fight.victim, skill::SkillEffectCondition::AllyEnemyDead);
    fight.PlayFor(0.1);
    CHECK(owner.current_hp() == 1100);
}

TEST_CASE("dead allies don't count when a skill effect requires an ally of a certain style type") {
    Beating fight;
    PlayerController& ally = fight.AddMember(1002, {3, 0, 0}, true);
    // Tells whether the condition of a one-row effect holds, in which case the utility returns a
    // list that isn't empty.
    const auto comes = [&](skill::SkillEffectCondition condition) {
        SkillEffectMasterData row;
        row.statusEffectId = int(StatusEffectType::AttackGain);
        row.condition = int(condition);
        MasterRows<SkillEffectMasterData> rows;
        rows.push_back(MasterRow(row));
        return !skill::SkillUtility::CreateStatusEffectList(fight.victim, rows, 1).empty();
    };
    for (const bool lives : {true, false}) {
        CAPTURE(lives);
        ally.GetBattleParameter()->SetCurrentHp(lives ? 100 : 0);
        // The two conditions are opposites here. With HP at 0 the ally drops out, so the first
        // condition fails and the second one is met.
        CHECK(comes(skill::SkillEffectCondition::AllyStyleType) == lives);
        CHECK(comes(skill::SkillEffectCondition::AllyNotStyleType) != lives);
    }
}

TEST_CASE("after a cut-in the enemies are visible as soon as the HUD returns") {
    Arena arena;
    arena.AddMember(1001, {0, 0, 0}).GetBattleParameter()->special_gauge = 100;
    arena.AddEnemies({501}, {0, 0, 4});
    arena.Start();
    arena.Press(ButtonActionMapping::Special);
    const PlayerUI& hud = *PlayerUI::instance();
    const uint32_t enemies = Layers::Mask({GameDefine::ENEMY_LAYER});
    // Guards against an empty pass: if no cut-in began, the enemies would stay visible and the
    // check in the loop would hold throughout.
    bool wereHidden = false;
    for (int frame = 0; frame < 600; ++frame) {
        arena.Play();
        const bool areSeen = hud.camera_controller->main_camera->layers & enemies;
        wereHidden |= !areSeen;
        // When the HUD is back, the cut-in is over, and the main camera must show the enemies again.
        if (hud.IsCanvasEnabled()) REQUIRE(areSeen);
    }
    CHECK(wereHidden);
}

TEST_CASE("a hit on a guarding character doesn't trigger skill effects that need an unguarded hit") {
    for (const bool guards : {false, true}) {
        CAPTURE(guards);
        Beating fight;
        // Turned by half a circle in both runs, so that guarding is the sole difference between
        // them.
        fight.victim.GetOwner()->transform().SetRotation(FromDegrees({0, 180, 0}));
        if (guards) {
            fight.victim.is_guard_pressed = true;
            REQUIRE(fight.victim.SendEvent(ActionStateEventId::Guard));
            fight.PlayFor(0.3);
        }
        REQUIRE(fight.attacker.SendEvent(ActionStateEventId::Attack));
        bool counts = false;
        for (int frame = 0; frame < 120; ++frame) {
            fight.Play();
            // Collected over the frames, because a value present for just part of the 120 frames
            // could be missed by one look at the end.
            counts |= fight.attacker.GetOccurConditionData(skill::SkillEffectCondition::AttackNoGuardHit) > 0;
        }
        CHECK(counts != guards);
    }
}
