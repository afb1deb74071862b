/*
 * Drives the animator controller by its parameters and one cross-fade, with no fighter behind it,
 * and checks which state it has reached after a given time. The phases build on each other: each
 * one leaves the animator in the state from which the next one starts, so their order matters.
 */
#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

struct Puppet {
    GameState state;
    Animator& animator = Scene::Open("test").Add("root").Add<Animator>();
    SceneObject& hip = animator.object().AddChild("jnt_hip");

    Puppet() {
        animator.human = {{HumanBone::Hips, hip.name}};
        animator.SetController(AssetRef<AnimatorController>("Pawn_Base_Animator").Get());
        // The clips load while the engine steps, so they have to be awaited here before a test
        // reads a state.
        const Task<> clips = animator.LoadClips();
        state.engine.StepUntil([&] { return clips.IsDone(); });
    }
    void Set(const char* parameter, float value = 1) { animator.SetFloat(NameHash(parameter), value); }
    std::string After(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f)
            state.engine.Step(0.05);
        return animator.GetState().name;
    }
};

}

// Tests the states and parameters on which fighters' actions rely.
TEST_CASE("a fighter's animator parameters select the animations for lying, getting up and guarding") {
    Puppet fighter;
    CHECK(fighter.After(0.1f) == "Locomotion");

    fighter.Set("Down");
    fighter.Set("DownLoop");
    CHECK(fighter.After(3) == "DownLoop");
    fighter.Set("Down", 0);
    fighter.Set("DownLoop", 0);
    CHECK(fighter.After(0.4f) == "getup_A");
    CHECK(fighter.After(1.5f) == "Locomotion");

    fighter.Set("Swoon");
    CHECK(fighter.After(3) == "Swoon");
    fighter.Set("Swoon", 0);
    CHECK(fighter.After(0.5f) == "Locomotion");

    fighter.animator.CrossFade("guard_st", 0.1f);
    CHECK(fighter.After(2) == "guard_st");
    // The test never sets this back to 0, and guard_st still follows the hit, so the controller
    // must use the trigger up.
    fighter.Set("GuardReactionTrigger");
    CHECK(fighter.After(0.2f) == "guard_hit");
    CHECK(fighter.After(1) == "guard_st");
    std::vector<glm::vec3> recoils;
    for (const float type : {1, 2, 3}) {
        fighter.Set("GuardReactionType", type);
        fighter.Set("GuardReactionTrigger");
        // Samples the hip early in the recoil, where each type must put it more than 0.08 away
        // from the others. The return to guard_st below gives every type the same start.
        fighter.After(0.15f);
        const glm::vec3 place = fighter.hip.transform.LocalPosition();
        for (const glm::vec3 other : recoils)
            CHECK(glm::distance(place, other) > 0.08f);
        recoils.push_back(place);
        CHECK(fighter.After(1) == "guard_st");
    }

    fighter.Set("Dead");
    fighter.Set("DownLoop");
    CHECK(fighter.After(3) == "DownLoop");
}
