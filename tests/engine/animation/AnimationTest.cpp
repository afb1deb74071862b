/*
 * Plays short clips and simulated bones on a small arm and checks the resulting pose. Each test
 * creates its own Engine and scene, builds the arm with AddArm, advances time with engine.Step or
 * Animator::Evaluate, and then reads the pose through Turn or from the bones' transforms. The
 * clips made by Turning raise an event at half their length, which Listener counts; Listener also
 * passes the hand and look targets to the animator from its callback. With `manual` set, an
 * animator moves on only in Evaluate, so those tests control the exact time.
 */
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/SpringBones.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// An arm of three bones, each a metre from the next, held forwards and bent a little.
SceneObject& AddArm(Scene& scene) {
    auto& root = scene.Add("root");
    auto& upper = root.AddChild("upper");
    auto& lower = upper.AddChild("lower");
    auto& hand = lower.AddChild("hand");
    // The elbow lies 0.1 above the line from shoulder to hand. Each half of the arm is therefore
    // sqrt(1 + 0.01) = 1.005 long, and the stretched arm 2.01, which the inverse kinematics test
    // relies on.
    lower.transform.SetLocalPosition({0, 0.1f, 1});
    hand.transform.SetLocalPosition({0, -0.1f, 1});
    return root;
}

// Makes a clip that turns the bone "upper" about the y axis from 0 to `degrees`, and raises the
// event that Listener counts at half of `length`.
ClipPtr Turning(std::string name, float degrees, float length, bool loop = false) {
    AnimationClip clip{name,
                       length,
                       loop,
                       {{"upper", "ry", {{{0, 0}, {length, degrees}}}}},
                       {{length / 2, "Step", 7, "left"}}};
    // A straight line makes the angle at any time easy to work out: 90 degrees over 1 s is 45
    // degrees at 0.5 s.
    clip.tracks[0].curve = Curve::Linear(0, degrees, length);
    return std::make_shared<AnimationClip>(clip);
}

// Measures the heading of "upper" from its forward vector, as the angle from the z axis towards
// the x axis, between -180 and 180 degrees. The root must have a bone of that name.
float Turn(const SceneObject& root) {
    glm::vec3 forward = root.Find("upper")->transform.Forward();
    return glm::degrees(std::atan2(forward.x, forward.z));
}

// Builds a controller with one layer and one state that plays `clip`. A `mask` that doesn't name
// "upper" keeps the clips of Turning from moving that bone.
std::shared_ptr<AnimatorController> OneState(std::string clip, std::vector<std::string> mask = {}) {
    AnimatorController controller;
    controller.layers = {{.name = "Base", .mask = mask, .states = {{.name = "Idle", .clip = clip}}}};
    return std::make_shared<AnimatorController>(controller);
}

// Stands in for a mesh with two blend shapes. Every name but "smile" gets index 1, and an index
// outside 0 to 1 throws.
struct Face : Behaviour, BlendShapes {
    std::array<float, 2> weights = {};
    int BlendShapeCount() const override { return 2; }
    int BlendShapeIndex(std::string_view name) const override { return name == "smile" ? 0 : 1; }
    float BlendShapeWeight(int index) const override { return weights.at(size_t(index)); }
    void SetBlendShapeWeight(int index, float weight) override { weights.at(size_t(index)) = weight; }
};

struct Listener : Behaviour, AnimationEventHandler, IkHandler {
    int steps = 0;
    std::optional<glm::vec3> hand;
    std::optional<glm::vec3> looked;
    void OnAnimationEvent(const ClipEvent& event) override {
        // The event counts only if its number and text arrive unchanged.
        steps += event.number == 7 && event.text == "left";
    }
    void OnAnimatorIK(int) override {
        // The goals are set again in each callback. Without a value the animated pose stays as it
        // is. The Animator must be on the same object as the listener.
        if (hand) object().GetRequired<Animator>().SetIkPosition(IkGoal::RightHand, *hand, 1);
        if (looked) object().GetRequired<Animator>().SetLookAt(*looked, 1, 0.5f, 1);
    }
};

}

TEST_CASE("an animator changes and blends states by its parameters, and raises the clips' events") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    auto& listener = root->Add<Listener>();
    animator.SetClip("walk", Turning("walk", 90, 1, true));
    animator.SetClip("hit", Turning("hit", -90, 1));
    AnimatorController controller;
    controller.parameters = {{"hit", 0, true}};
    // "Walk" blends into "Hit" over 0.2 s once the trigger "hit" is set. "Hit" needs no condition:
    // it returns to "Walk" without a blend after its clip has played through once.
    controller.layers = {
        {.name = "Base",
         .states = {{.name = "Walk", .clip = "walk", .transitions = {{"Hit", 0.2f, -1, {{"hit"}}}}},
                    {.name = "Hit", .clip = "hit", .transitions = {{"Walk", 0, 1}}}}}};
    animator.SetController(std::make_shared<AnimatorController>(controller));
    // Six steps make 1.5 s, so the looping clip is halfway through its second round: 45 of 90
    // degrees. Its event was raised at 0.5 s and at 1.5 s, and normalizedTime also counts the
    // finished round.
    for (int i = 0; i < 6; ++i)
        engine.Step(0.25);
    CHECK(Turn(*root) == doctest::Approx(45));
    CHECK(listener.steps == 2);
    CHECK(animator.GetState().normalizedTime == doctest::Approx(1.5));

    animator.SetTrigger(NameHash("hit"));
    // Half of the 0.2 s blend has passed. "Walk" has gone on to 45 + 9 degrees and "Hit" has
    // reached -9, so the mean is 22.5. The trigger is back at 0 because the transition has used it
    // up.
    engine.Step(0.1);
    CHECK(animator.GetState().name == "Hit");
    CHECK(animator.IsInTransition());
    CHECK(animator.GetFloat(NameHash("hit")) == 0);
    CHECK(Turn(*root) == doctest::Approx(0.5 * (45 + 9) - 0.5 * 9).epsilon(0.1));
    // "Hit" has now played for 0.5 s and the blend is over, so only its -45 degrees remain.
    engine.Step(0.4);
    CHECK(Turn(*root) == doctest::Approx(-45));
    // This brings "Hit" to 1.1 s, past its end. The short step after it gives the animator one
    // more update in which to change the state.
    engine.Step(0.6);
    engine.Step(0.01);
    CHECK(animator.GetState().name == "Walk");
}

TEST_CASE("a clip on a higher mixer layer is blended over the controller's pose with the layer's weight") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    animator.manual = true;
    auto mixer = std::make_shared<LayerMixerNode>(4);
    mixer->inputs[0] = {std::make_shared<ControllerNode>(), 1};
    auto clip = std::make_shared<ClipNode>(Turning("over", 80, 1));
    // The clip stands still at its end, at 80 degrees, whatever time is evaluated. No controller
    // is set, so the layer below leaves the arm at 0, and a weight of 0.5 gives 40.
    clip->speed = 0;
    clip->time = 1;
    mixer->inputs[1] = {clip, 0.5f};
    animator.graph().output = mixer;
    animator.Evaluate(0.1f);
    CHECK(Turn(*root) == doctest::Approx(40));
    mixer->inputs[1].weight = 1;
    // An engine step doesn't update a manual animator, so the new weight shows only after the next
    // Evaluate.
    engine.Step();
    CHECK(Turn(*root) == doctest::Approx(40));
    animator.Evaluate(0);
    CHECK(Turn(*root) == doctest::Approx(80));
}

TEST_CASE("a stopped animation graph changes the pose only when Evaluate is called") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    animator.SetClip("turn", Turning("turn", 80, 1));
    animator.SetController(OneState("turn"));
    animator.graph().playing = false;
    engine.Step(0.25);
    CHECK(Turn(*root) == doctest::Approx(0));
    // Evaluate moves the stopped graph on by the given time: half of the 1 s clip is 40 degrees.
    animator.Evaluate(0.5f);
    CHECK(Turn(*root) == doctest::Approx(40));
    animator.graph().output = std::make_shared<ClipNode>(Turning("still", 0, 1));
    animator.graph().weight = 0.5f;
    // The graph's output, at 0 degrees, is mixed half and half with the controller's 40. Repeating
    // this must give 20 each time; if the last result were mixed in again, the angle would shrink
    // to 10 and then 5.
    for (int i = 0; i < 3; ++i)
        animator.Evaluate(0);
    CHECK(Turn(*root) == doctest::Approx(20));
}

TEST_CASE("clips, controllers and bones can be exchanged while an animator plays") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    auto turned = [&] {
        animator.Evaluate(0);
        return Turn(*root);
    };
    animator.manual = true;
    animator.SetClip("idle", Turning("idle", 30, 1));
    animator.SetController(OneState("idle"));
    animator.Evaluate(1);
    // The arm is turned by 30 degrees at this moment. Rebinding must neither reset that pose nor
    // take it as a new base to which the clip's turn is added.
    animator.Rebind();
    CHECK(Turn(*root) == doctest::Approx(30));
    CHECK(turned() == doctest::Approx(30));
    // The override replaces the clip behind the name "idle" while the state goes on at the same
    // time, so the end of "joy" shows at once.
    animator.SetOverrides({{"idle", Turning("joy", 50, 1)}});
    CHECK(turned() == doctest::Approx(50));
    // Exchanging the controller must also work inside a callback that the old controller calls.
    animator.stateEntered.Add([&, done = false](const AnimatorStateInfo&, int) mutable {
        // The flag lets only the first call exchange the controller, so that entering the new
        // controller's state doesn't do it again.
        if (!std::exchange(done, true)) animator.SetController(OneState("idle", {"lower"}));
    });
    animator.SetController(OneState("idle"));
    animator.Evaluate(1);
    animator.Evaluate(1);
    // The new mask names only "lower", so the clip no longer turns "upper", and the bone goes back
    // to 0 instead of keeping its last angle.
    CHECK(turned() == doctest::Approx(0));
}

TEST_CASE("a blend state mixes clips according to its parameters and keeps the clips synchronised") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    auto& listener = root->Add<Listener>();
    animator.manual = true;
    animator.SetClip("walk", Turning("walk", 40, 3, true));
    animator.SetClip("run", Turning("run", 80, 1, true));
    animator.SetClip("fight", Turning("fight", -80, 1, true));
    AnimatorController controller;
    controller.parameters = {{"speed", 0.25f}, {"anger"}};
    // A blend inside a blend: "speed" mixes "walk" at 0 with "run" at 1, and the result is itself
    // the motion at 0 of the outer blend, which "anger" mixes with "fight" at 1.
    const MotionData calm{0, "", "speed", {{0, "walk"}, {1, "run"}}};
    controller.layers = {
        {.name = "Base",
         .states = {{.name = "Move", .parameter = "anger", .mixture = {calm, {1, "fight"}}}}}};
    animator.SetController(std::make_shared<AnimatorController>(controller));
    // Play half of the mixed clip, which lasts 2.5 s: it is three quarters "walk" and one quarter "run".
    animator.Evaluate(1.25f);
    // The length is the weighted mean 0.75 * 3 + 0.25 * 1. Each clip is at half of its own length,
    // so "walk" adds 0.75 * 20 and "run" 0.25 * 40 degrees, 25 in all. Both reach their event
    // here, but the listener must hear only one.
    CHECK(animator.GetState().length == doctest::Approx(2.5));
    CHECK(Turn(*root) == doctest::Approx(0.5 * (0.75 * 40 + 0.25 * 80)));
    CHECK(listener.steps == 1);
    // When a parameter changes, the weights of the blended clips change gradually. Speed 0 stops the clips,
    // but not this change.
    animator.speed = 0;
    // A value beyond the last threshold counts as that threshold, so this leads to "run" alone,
    // which is at 40 degrees. After 0.06 s the angle must still be on its way there from 25.
    animator.SetFloat(NameHash("speed"), 7);
    animator.Evaluate(0.06f);
    CHECK(Turn(*root) > 30);
    CHECK(Turn(*root) < 38);
    animator.Evaluate(1);
    CHECK(Turn(*root) == doctest::Approx(40));
    // Half of "run" at 40 degrees and half of "fight" at -40 cancel out.
    animator.SetFloat(NameHash("anger"), 0.5f);
    animator.Evaluate(1);
    CHECK(Turn(*root) == doctest::Approx(0));
    // A clip with next to no weight must not hide the others, even if it is the first.
    animator.SetFloat(NameHash("anger"), std::nextafter(1.0f, 0.0f));
    animator.Evaluate(1);
    CHECK(Turn(*root) == doctest::Approx(-40));
    // An object that is activated shows the new blend of clips at once, without a transition.
    root->SetActive(false);
    animator.SetFloat(NameHash("anger"), 0);
    root->SetActive(true);
    // No time passes here, so a gradual change would still show about -40. The clips have also
    // kept their place at half length, where "run" is at 40.
    animator.Evaluate(0);
    CHECK(Turn(*root) == doctest::Approx(40));
}

TEST_CASE("an animator doesn't change blend shapes that its clip doesn't animate") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& face = root->AddChild("face").Add<Face>();
    auto& animator = root->Add<Animator>();
    // The single key holds "smile" at 60 for the whole clip.
    AnimationClip smiling{"smiling", 1, true, {{"smile", "shape", {{{0, 60}}}}}};
    animator.SetClip("smiling", std::make_shared<AnimationClip>(smiling));
    animator.SetController(OneState("smiling"));
    engine.Step();
    // Both weights are changed from outside. The next step must put back the animated one and
    // leave the other at 100.
    face.weights = {10, 100};
    engine.Step();
    CHECK(face.weights == std::array<float, 2>{60, 100});
}

TEST_CASE("a head turns to its look target, within the neck's limit") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    animator.human = {{HumanBone::Spine, "upper"}, {HumanBone::Head, "lower"}};
    auto& listener = root->Add<Listener>();
    auto looks = [&](glm::vec3 at) {
        listener.looked = at;
        engine.Step();
        return root->Find("lower")->transform.Forward();
    };
    // The target is 500 away, so the small height of the head bone hardly changes the direction,
    // which is about (0.6, 0, 0.8).
    glm::vec3 to(300, 0, 400);
    CHECK(glm::distance(looks(to), glm::normalize(to)) < 0.01f);
    // Without a spine only the head can turn. The target lies behind, about 143 degrees to the
    // side, and the head must stop at 90, which is the direction (1, 0, 0). Rebind follows because
    // the map of bones has changed.
    animator.human.erase(HumanBone::Spine);
    animator.Rebind();
    CHECK(glm::distance(looks({300, 0, -400}), {1, 0, 0}) < 0.01f);
}

TEST_CASE("inverse kinematics moves a hand to its goal, or as near to the goal as the arm reaches") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& animator = root->Add<Animator>();
    animator.human = {{HumanBone::RightUpperArm, "upper"},
                      {HumanBone::RightLowerArm, "lower"},
                      {HumanBone::RightHand, "hand"}};
    auto& listener = root->Add<Listener>();
    auto hand = [&](glm::vec3 goal) {
        listener.hand = goal;
        engine.Step();
        return root->Find("hand")->transform.Position();
    };
    // This goal is about 1.17 from the shoulder, within the arm's reach of 2.01.
    CHECK(glm::distance(hand({0.8f, 0.5f, 0.7f}), {0.8f, 0.5f, 0.7f}) < 0.01f);
    // The goal is out of reach, so the arm stretches towards it. The shoulder is at the origin, so
    // the hand's distance from there is the length of the arm.
    CHECK(glm::length(hand({0, 0, 9})) == doctest::Approx(2.01).epsilon(0.01));
}

TEST_CASE("hair swings after the head has moved, and comes to rest") {
    Engine engine;
    SceneObject* root = nullptr;
    Scene::Open("test", [&](Scene& scene) { root = &AddArm(scene); });
    auto& springs = root->Add<SpringBones>();
    // Without gravity the bones come to rest in the pose they started in, so the last check can
    // compare with `rest`.
    springs.gravity = {0, 0, 0};
    springs.chains = {root->Find("upper")};
    engine.Step();
    glm::vec3 rest = root->Find("hand")->transform.Position();
    root->transform.SetPosition({1, 0, 0});
    // A hand fixed rigidly to the root would be at x = 1 after this step. A smaller x shows that
    // it lags behind.
    engine.Step();
    CHECK(root->Find("hand")->transform.Position().x < 0.9f);
    for (int i = 0; i < 300; ++i)
        engine.Step();
    CHECK(glm::distance(root->Find("hand")->transform.Position(), rest + glm::vec3(1, 0, 0)) < 0.01f);
}
