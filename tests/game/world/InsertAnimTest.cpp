/*
 * Checks how a clip that is played over an animator takes control of the pose and hands it back.
 * Clips from Held keep a bone at one angle, so the measured angle shows how far a blend has got:
 * 10 degrees is the animator's own state, 90 or -60 the inserted clip. Time advances by hand:
 * InsertAnim is updated first, then the animator is evaluated, and then the angle is read.
 * Counters for the end and cancel callbacks show in which way a clip finished.
 */
#include "game/world/InsertAnim.h"

#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "game/world/PawnObject.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// The curve has the same value at both ends, so the pose doesn't depend on the time within the
// clip. If the angle changes, the cause is a blend.
ClipPtr Held(float degrees, float length = 1) {
    return std::make_shared<AnimationClip>(
        AnimationClip{.name = "held",
                      .length = length,
                      .tracks = {{"arm", "ry", Curve::Linear(degrees, degrees, length)}}});
}

// A body with one bone. The body's animator keeps the bone turned by 10 degrees.
struct Arm {
    Engine engine;
    SceneObject& root = Scene::Open("test").Add("root");
    Animator& animator = root.Add<Animator>();
    Own<InsertAnim> anim = Make<InsertAnim>();
    int ends = 0, cancels = 0;
    // Play passes on the callback that is stored here at that moment, so a test that needs another
    // callback must replace it before it calls Play.
    Callback<> ended = [this] { ++ends; };

    Arm() {
        root.AddChild("arm");
        AnimatorController controller;
        controller.layers = {{.name = "Base", .states = {{.name = "Idle", .clip = "idle"}}}};
        animator.SetClip("idle", Held(10));
        animator.SetController(std::make_shared<AnimatorController>(controller));
        anim->Initialized("", &animator);
    }
    void Play(float degrees, float blend_out_time = 0.2f, bool loop = false, bool stays = false) {
        anim->AnimPlay({.clip = Held(degrees),
                        .blend_in_normalized_time = 0.2f,
                        .blend_out_normalized_time = 0.2f,
                        .blend_out_time = blend_out_time,
                        .loop = loop,
                        .no_blend_out = stays,
                        .end = ended});
        // The action is set after AnimPlay. When a second Play replaces a running clip, the tests
        // expect one cancel, which belongs to the replaced clip.
        anim->SetAnimPlayCancelAction([this] { ++cancels; });
    }
    // Runs frames of 0.05 s, so 0.2 s are 4 frames. Rounding keeps a product just below a whole
    // number from losing a frame.
    void Step(double seconds) {
        for (int frame = 0; frame < int(std::round(seconds * 20)); ++frame) {
            anim->Update(0.05f);
            animator.Evaluate(0.05f);
        }
    }
    // Takes the turn around the y axis from the bone's forward direction and rounds it to whole
    // degrees, so that tests can compare with ==.
    int Degrees() {
        const glm::vec3 forward = root.Find("arm")->transform.Forward();
        return int(std::lround(glm::degrees(std::atan2(forward.x, forward.z))));
    }
};

}

TEST_CASE("an inserted clip blends in, plays, blends out and reports its end once") {
    Arm arm;
    arm.Step(0.1);
    CHECK(arm.Degrees() == 10);
    arm.Play(90);
    CHECK_FALSE(arm.anim->IsPLay());
    arm.Step(0.2);
    CHECK(arm.anim->IsPLay());
    // The bounds lie strictly between the animator's 10 degrees and the clip's 90, so the blend
    // must be under way but not finished.
    CHECK(arm.Degrees() > 30);
    CHECK(arm.Degrees() < 80);
    arm.Step(0.2);
    CHECK(arm.Degrees() == 90);
    // The tolerance is wide, because doctest scales epsilon by 1 plus the larger value: anything
    // from about 0.04 to 0.62 passes.
    CHECK(arm.anim->GetCurrentNormalizedTime() == doctest::Approx(0.3).epsilon(0.2));
    arm.Step(0.6);
    CHECK(arm.Degrees() == 90);
    CHECK(arm.ends == 0);
    arm.Step(0.5);
    CHECK(arm.ends == 1);
    CHECK(arm.Degrees() == 10);
    CHECK_FALSE(arm.anim->IsPLay());
    CHECK(arm.anim->GetCurrentAnimTime() == 0);
}

TEST_CASE("the end callback of a clip can play the next clip, with or without a blend-out") {
    for (float blendOut : {0.2f, 0.0f}) {
        Arm arm;
        arm.ended = [&] {
            ++arm.ends;
            // The second clip has no end callback of its own and loops, so `ends` stays at 1
            // unless the first clip reports its end again.
            arm.anim->AnimPlay({.clip = Held(-60), .blend_in_normalized_time = 0.2f, .loop = true});
        };
        arm.Play(90, blendOut);
        arm.Step(1.6);
        CHECK(arm.ends == 1);
        arm.Step(0.5);
        CHECK(arm.anim->GetCurrentAnimTime() == 1);
        CHECK(arm.Degrees() == -60);
    }
}

TEST_CASE("a clip with an empty blend curve still blends in and ends") {
    Arm arm;
    arm.anim->AnimPlay(
        {.clip = Held(90), .blend_in_normalized_time = 0.2f, .blend_curve = {}, .end = arm.ended});
    arm.Step(0.5);
    CHECK(arm.Degrees() == 90);
    arm.Step(1);
    CHECK(arm.ends == 1);
}

TEST_CASE("if a clip is stopped during a blend, the previous clip stops too, and no end callback is called") {
    // Both ways to stop must behave alike. The array of member pointers works because Cancel and
    // Reset have the same signature.
    for (auto stop : {&InsertAnim::Cancel, &InsertAnim::Reset}) {
        Arm arm;
        arm.Play(90);
        arm.Step(0.5);
        arm.Play(-60);
        CHECK(arm.cancels == 1);
        // Two frames into the second blend, the first clip may still have a share in the pose.
        // After the stop, neither clip may hold the bone.
        arm.Step(0.1);
        (*arm.anim.*stop)();
        CHECK(arm.cancels == 2);
        CHECK_FALSE(arm.anim->IsPLay());
        arm.Step(0.15);
        CHECK(arm.Degrees() == 10);
        // Two seconds are longer than either clip, so an end callback that was merely late would
        // be counted here.
        arm.Step(2);
        CHECK(arm.ends == 0);
        CHECK(arm.Degrees() == 10);
    }
}

TEST_CASE("a clip without a blend time still blends over a few frames if the character is visible") {
    Arm arm;
    arm.Step(0.1);
    std::vector<int> degrees = {arm.Degrees()};
    const auto step = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            arm.anim->Update(1 / 60.0f);
            arm.animator.Evaluate(1 / 60.0f);
            degrees.push_back(arm.Degrees());
        }
    };
    arm.anim->AnimPlay({.clip = Held(90, 0.3f), .end = arm.ended});
    step(12);
    CHECK(degrees.back() == 90);
    step(20);
    CHECK(arm.ends == 1);
    CHECK(degrees.back() == 10);
    // The way from 10 to 90 degrees is 80 degrees. With less than 25 per frame it takes at least 4
    // frames, so a sudden jump fails. The loop runs before the hidden case below, where a jump is
    // wanted.
    for (size_t i = 1; i < degrees.size(); ++i)
        CHECK(std::abs(degrees[i] - degrees[i - 1]) < 25);

    // If a clip starts while the body is hidden, the body appears in the clip's pose at once.
    arm.root.SetActive(false);
    arm.anim->AnimPlay({.clip = Held(90), .loop = true});
    step(1);
    arm.root.SetActive(true);
    step(1);
    CHECK(degrees.back() == 90);
}

TEST_CASE("while a character of any size gets up, the character's feet stay on the ground") {
    Playground game;
    PawnObject& body = game.AddCharacter(1001);
    Animator& animator = *body.GetAnimator();
    game.Run(animator.LoadClips());
    const auto lying = game.Run(LoadAsset<AnimationClip>("character/motion/DownLoop").WhenLoaded());
    const auto anim = Make<InsertAnim>();
    anim->Initialized("Body", &animator);
    const auto step = [&] {
        anim->Update(1 / 60.0f);
        animator.Evaluate(1 / 60.0f);
    };
    const auto height = [&](const char* bone) {
        // The height is measured in the body's own space, which takes out the scale. One expected
        // value therefore serves size 1 and size 5.
        return body.transform().ToLocal(body.object().Find(bone)->transform.Position()).y;
    };
    for (const float size : {1.0f, 5.0f}) {
        CAPTURE(size);
        body.transform().SetLocalScale(glm::vec3(size));
        anim->AnimPlay({.clip = lying, .loop = true});
        for (int frame = 0; frame < 30; ++frame)
            step();
        anim->Cancel();
        for (int frame = 0; frame < 12; ++frame) {
            step();
            // The lower foot counts, as the other may be lifted. With doctest's scaling, heights
            // from about -0.03 to 0.2 pass.
            CHECK(std::min(height("jnt_foot_l"), height("jnt_foot_r")) == doctest::Approx(0.08).epsilon(0.1));
        }
    }
}

TEST_CASE("a clip with loop or no_blend_out controls the character until AnimBlendOut is called") {
    for (bool stays : {false, true}) {
        Arm arm;
        arm.Play(90, 0.2f, !stays, stays);
        arm.Step(3);
        CHECK(arm.Degrees() == 90);
        // After three clip lengths, a clip that stays in its last pose has already reported its
        // end, while a looping clip hasn't. AnimBlendOut then brings both to exactly one report.
        CHECK(arm.ends == (stays ? 1 : 0));
        arm.anim->AnimBlendOut();
        arm.Step(0.4);
        CHECK(arm.Degrees() == 10);
        CHECK(arm.ends == 1);
    }
}

TEST_CASE("playing a missing clip calls the end callback at once") {
    Arm arm;
    arm.anim->AnimPlay({.end = arm.ended});
    // This InsertAnim was never initialized and so has no animator. The caller still gets its end
    // callback and doesn't wait forever.
    Make<InsertAnim>()->AnimPlay({.clip = Held(1), .end = arm.ended});
    CHECK(arm.ends == 2);

    // A separate copy gets a curve from 0 to 80, so the angle reveals the time: at 0.5 it is 40.
    // It must still be 40 after 0.3 s, which shows that the clip stands still.
    auto turning = std::make_shared<AnimationClip>(*Held(0));
    turning->tracks[0].curve = Curve::Linear(0, 80);
    arm.anim->PauseAnim(turning, 0.5f);
    arm.Step(0.3);
    CHECK(arm.Degrees() == 40);
    arm.anim->Dispose();
    arm.Step(0.1);
    CHECK(arm.Degrees() == 10);
}
