/*
 * Puts characters into an arena, sends them events, damage or effects, lets some seconds pass, and
 * then checks state names, gauges or transforms. Tests that loop over actions or moments build a
 * new arena each time, so a dead or stuck character can't affect the next case. The table of
 * gauges reuses one fighter and resets it instead. The last test needs no battle, only a scene
 * object with a collider.
 */
#include "engine/render/Renderer.h"
#include "game/battle/pawn/TrampleSearchCollider.h"
#include "game/world/ColliderVisualizer.h"
#include "tests/support/Arena.h"

using namespace solvane;

namespace {

// A single character, which acts only when the test says so.
struct Alone : Arena {
    // The initializer of `pawn` runs before this body, so the member has already joined when
    // Start() is called.
    Alone() {
        Start();
        Fight(0.5);
    }
    BattleController& fighter() { return *pawn.GetController<BattleController>(); }
    void Injure(int damage) {
        fighter().battle_component->Damage(BattleComponent::Change{
            .damage = damage, .damage_num_type = DamageNumberType::Injured, .attack_type = 1});
    }

    PawnObject& pawn = *AddMember(1001, {0, 0, 0}).GetOwner();
};

}

TEST_CASE("a character that loses all HP dies, whatever action it is performing") {
    using enum ActionStateEventId;
    for (auto action : {Idle, Attack, GrappleSkill, SASkill, SpecialSkill, Trample, TeamAttack, Avoid, Guard,
                        Flinch, BreakDown, BlownAway, Launcher, Down, GrappleDamage, ThrowTech}) {
        CAPTURE(EnumName(action));
        Alone arena;
        // A character without HP must die even while the player holds buttons.
        arena.fighter().is_guard_pressed = arena.fighter().current_hold = true;
        // No event is sent for Idle. ThrowTech is the one event that must be refused here, and the
        // character then dies from the state it was in.
        if (action != Idle) CHECK(arena.fighter().SendEvent(action) == (action != ThrowTech));
        arena.Fight(0.1);
        arena.Injure(99999);
        REQUIRE(arena.fighter().GetBattleParameter()->IsDead());
        arena.Fight(12);
        CHECK(arena.fighter().IsCurrentState("PawnDeadActionState"));
    }
}

TEST_CASE("a character killed in the air falls to the ground") {
    for (float moment : {0.05f, 0.4f}) {
        CAPTURE(moment);
        Alone arena;
        const auto clip = [&](const char* name) {
            return arena.battle.battle_data_assessor->GetAnimClip(std::string("character/motion/") + name);
        };
        skill::DamageActionData launch;
        launch.damage_anim_st = clip("Launched");
        launch.down_anim_lp = clip("DownLoop");
        launch.down_anim_ed = clip("GetUp");
        REQUIRE(launch.down_anim_ed);
        arena.fighter().Launcher(launch, false);
        arena.Fight(moment);
        // Replaces the launch's data with an empty value, so the death has to bring the body down
        // without the clips set above.
        arena.fighter().SetDamageData({});
        arena.Injure(99999);
        arena.Fight(4);
        CHECK(arena.fighter().IsCurrentState("PawnDeadActionState"));
        CHECK(arena.pawn.GetBoneTransform(HumanBone::Hips)->transform.Position().y < 0.4f);
    }
}

TEST_CASE("if an action's animation is cancelled, the character can move again afterwards") {
    using enum ActionStateEventId;
    for (auto action : {Attack, GrappleSkill, SASkill, SpecialSkill, Trample, TeamAttack, GuardBreak, Flinch,
                        BreakDown, BlownAway, Launcher, Down, GrappleDamage}) {
        for (float moment : {0.05f, 0.3f, 0.8f}) {
            CAPTURE(EnumName(action));
            CAPTURE(moment);
            Alone arena;
            // GuardBreak is tested from a running guard: the button counts as held, Guard is
            // entered, and 0.1 seconds pass before the break.
            if (action == GuardBreak) {
                arena.fighter().is_guard_pressed = true;
                REQUIRE(arena.fighter().SendEvent(Guard));
                arena.Fight(0.1);
            }
            REQUIRE(arena.fighter().SendEvent(action));
            arena.Fight(moment);
            // Cuts the animation short at three different moments. An action that waits for its
            // clip to end would hang here, and IsLocomotionState() would still be false 8 seconds
            // later.
            arena.fighter().InsertAnimCancel();
            arena.Fight(8);
            CHECK(arena.fighter().IsLocomotionState());
        }
    }
}

TEST_CASE("a defeated party member who is revived in reserve can return to the battle") {
    Alone arena;
    arena.Injure(99999);
    arena.Fight(6);
    REQUIRE(arena.fighter().SendEvent(ActionStateEventId::CharaChangeOut));
    arena.Fight(5);
    CHECK_FALSE(arena.pawn.object().IsActive());
    BattleParameter& parameter = *arena.fighter().GetBattleParameter();
    // The HP are written straight into the parameter while the object is inactive, and no action
    // event announces the revival. CharaChangeIn has to bring the character out of its dead state
    // by itself.
    parameter.SetCurrentHp(parameter.GetMaxHpBuffContainValue());
    REQUIRE(arena.fighter().SendEvent(ActionStateEventId::CharaChangeIn));
    arena.Fight(5);
    CHECK(arena.pawn.object().IsActive());
    CHECK(arena.fighter().IsLocomotionState());
}

TEST_CASE("after a change of leader, the new leader can walk to the field's exit") {
    Alone arena;
    PawnObject& reserve = *arena.AddReserve(1002).GetOwner();
    REQUIRE(reserve.GetController<BattleController>()->SendEvent(ActionStateEventId::CharaChangeIn));
    arena.Fight(3);
    // The exit lies 4 units from where the reserve stands now. To end nearer than 1, it has to
    // cover more than 3 units in the 2 seconds below.
    const glm::vec3 exit = reserve.transform().Position() + glm::vec3(0, 0, 4);
    reserve.GetController<BattleController>()->MapChangeMove(exit);
    arena.Fight(2);
    CHECK(glm::distance(reserve.transform().Position(), exit) < 1);
}

TEST_CASE("a reused particle effect appears at the new bone, not where the effect was played before") {
    Alone arena;
    SceneObject& chest = *arena.fighter().GetBoneTransform(HumanBone::Chest);
    BattleComponent& component = *arena.fighter().battle_component;
    const std::string wound = "Effect/Battle/Injured";
    component.PlayParticle(wound, {5, 1, 5}, {1, 0, 0, 0}, -1);
    arena.Fight(0.2);
    // The pointer is kept, and the last check reads the same object, so it holds only if the
    // second call reuses this effect.
    const SceneObject* effect = FindObject("Injured");
    REQUIRE(effect);
    CHECK(effect->transform.Position().x == 5);
    // No time passes after this call, so PlayParticle itself must move the effect, not a later
    // frame.
    component.PlayParticle(wound, chest, -1);
    CHECK(glm::distance(effect->transform.Position(), chest.transform.Position()) < 0.01f);
}

TEST_CASE("damage and healing change a character's gauges by the right amounts") {
    using Number = DamageNumberType;
    struct Case {
        std::string what;
        BattleComponent::Change hit;
        bool is_guard;
        int hp;
        float guard;
        bool is_fed;
    };
    // Each case begins with 1000 of 2000 HP, and a guard gauge of 300.
    const std::vector<Case> cases = {
        {"a hit", {.damage = 300, .damage_num_type = Number::Enemy}, false, 700, 300, true},
        {"what a scene leaves", {.damage = 5000, .min_hp = 1}, false, 1, 300, true},
        {"too much of a heal", {.damage = -5000, .damage_num_type = Number::HPHeel}, false, 2000, 300, false},
        {"a wound", {.damage = 50, .damage_num_type = Number::Injured}, false, 950, 300, false},
        {"a hit on the guard", {.damage = 20}, true, 980, 300, true},
        {"a blow against the guard", {.damage = 120, .is_guard_break = true}, true, 1000, 180, false},
        {"the blow that breaks it", {.damage = 301, .is_guard_break = true}, true, 1000, 0, false}};
    Alone arena;
    BattleComponent& component = *arena.fighter().battle_component;
    BattleParameter& parameter = *component.GetBattleParameter();
    for (const Case& one : cases) {
        CAPTURE(one.what);
        // All cases share one fighter, so what an earlier hit may have changed is set back first,
        // including guard_status_type.
        parameter.SetCurrentHp(1000);
        parameter.current_guard_gauge = 300;
        parameter.guard_status_type = BattleParameter::GuardStatusType::None;
        parameter.special_gauge = 0;
        parameter.is_guard = one.is_guard;
        // With is_guard set, is_guard_break decides what pays: 20 without it leaves 1000 - 20 =
        // 980 HP, while 120 with it leaves 300 - 120 = 180 on the guard gauge and the HP
        // untouched. Both gauges are clamped: a blow of 301 leaves 0, and a heal of 5000 stops at
        // 2000 HP.
        component.Damage(one.hit);
        CHECK(parameter.current_hp() == one.hp);
        CHECK(parameter.current_guard_gauge == one.guard);
        CHECK((parameter.special_gauge > 0) == one.is_fed);
        CHECK(component.IsGuardBreak() == (one.guard == 0));
    }
}

TEST_CASE("a character can trample only on a living opponent who has been knocked down") {
    Alone arena;
    auto search = Make<TrampleSearchCollider>();
    search->SetRay(arena.pawn.object(), "Player",
                   {.collider_type = AttackCollider::ColliderData::AttackColliderType::SPHERE, .radius = 1});
    CHECK_FALSE(search->Check());
    arena.fighter().SetDown(true);
    CHECK(search->Check());
    // The character is still set as down, so only the lost HP can make the search fail now.
    arena.Injure(99999);
    CHECK_FALSE(search->Check());
}

TEST_CASE("the developers' collider view draws each collider in its size and direction") {
    GameState state;
    SceneObject& object = Scene::FindOpen("State")->Add("Body");
    auto& view = object.Add<ColliderVisualizer>();
    auto& limb = object.Add<CapsuleCollider>();
    limb.axis = 0;
    view.SetCollider(&limb);
    view.SetCollider(&limb, {1, 0, 0, 1});
    const auto shapes = object.GetAllInChildren<MeshRenderer>();
    REQUIRE(shapes.size() == 1);
    // Changed after SetCollider, so PlayableUpdate has to read the collider again. The scale is
    // twice the radius, 2 * 0.25 = 0.5, and half the height, 3 / 2 = 1.5.
    limb.radius = 0.25f;
    limb.height = 3;
    view.PlayableUpdate();
    const Transform& shape = shapes.front()->transform();
    CHECK(glm::distance(shape.LocalScale(), {0.5f, 1.5f, 0.5f}) < 1e-5f);
    // A capsule looks the same upside down, so Up may point to either end of the x axis.
    CHECK(std::abs(shape.Up().x) == doctest::Approx(1));
    view.RemoveCollider(&limb);
    state.engine.Step();
    CHECK(object.GetAllInChildren<MeshRenderer>().empty());
}
