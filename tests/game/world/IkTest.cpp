/*
 * Checks how hands, heads and hair follow targets, on a body made of a few bare bones. `Body`
 * creates the engine, the scene and the bones and tells the animator which bone is which; each
 * test then adds the component it needs. The results are read from the bones' positions and
 * directions after some steps.
 */
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "game/adventure/engine/AdventureActor.h"
#include "game/world/IKControllerComponent.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/LookAtTarget.h"
#include "game/world/SolvaneSpringManager.h"

using namespace solvane;

namespace {

SceneObject& AddBone(SceneObject& parent, const char* name, glm::vec3 position) {
    SceneObject& bone = parent.AddChild(name);
    bone.transform.SetLocalPosition(position);
    return bone;
}

// A body with a head and an arm, which stands at the origin and looks along Z.
struct Body {
    Engine engine;
    Scene& scene = Scene::Open("test");
    SceneObject& root = scene.Add("root");
    SceneObject& head = AddBone(root, "head", {0, 1, 0});
    // Upper and lower arm add up to (0, 0, 2), where the hand rests. The elbow is 0.1 higher, so
    // the arm isn't quite straight and can reach about 2.01 m.
    SceneObject& hand =
        AddBone(AddBone(AddBone(root, "upper", {0, 0, 0}), "lower", {0, 0.1f, 1}), "hand", {0, -0.1f, 1});
    Animator& animator = root.Add<Animator>();

    Body() {
        animator.human = {{HumanBone::Head, "head"},
                          {HumanBone::RightUpperArm, "upper"},
                          {HumanBone::RightLowerArm, "lower"},
                          {HumanBone::RightHand, "hand"}};
    }
    SceneObject& Target(glm::vec3 position) {
        SceneObject& target = scene.Add("target");
        target.transform.SetPosition(position);
        return target;
    }
};

}

TEST_CASE("a character's hand stays at the target until the set time is over or the target is removed") {
    Body body;
    auto& controller = body.root.Add<IKControllerComponent>();
    controller.Initialized(&body.animator);
    auto reach = [&](SceneObject& target, glm::vec3 offset, bool removes) {
        controller.AddIKData(std::make_shared<IKControllerComponent::IKData>(
            IKControllerComponent::IKData{.ik = IkGoal::RightHand,
                                          .goal_trans = &target,
                                          .offset = offset,
                                          .weight = Curve::Linear(1, 1),
                                          .time = 0.5f,
                                          .is_remove_goal_trans = removes}));
    };
    // Moves time on by a quarter of a second with each call, so the order and number of calls
    // decide when the set time of 0.5 seconds is over.
    auto handIsAt = [&](glm::vec3 place) {
        body.engine.Step(0.25);
        return glm::distance(body.hand.transform.Position(), place) < 0.01f;
    };
    const glm::vec3 rest(0, 0, 2);
    Ref<SceneObject> target = &body.Target({1, 0, 1});
    // `reach` takes the offset as (up, right, forward), not as (x, y, z).
    reach(*target, {0.5f, 0.25f, 0.125f}, true);
    // A second target for the same hand must not pull it away from the first one, nor take over
    // when the first one ends.
    reach(body.Target({-1, 0, 1}), {0, 0, 0}, false);
    // The target (1, 0, 1) plus 0.5 up, 0.25 right and 0.125 forward.
    CHECK(handIsAt({1.25f, 0.5f, 1.125f}));
    CHECK(handIsAt({1.25f, 0.5f, 1.125f}));
    CHECK(handIsAt(rest));
    // The first target was added with `is_remove_goal_trans`, so its object is removed when the
    // time is over.
    CHECK_FALSE(target);

    SceneObject& gone = body.Target({1, 0, 1});
    reach(gone, {0, 0, 0}, false);
    CHECK(handIsAt({1, 0, 1}));
    // Only 0.25 of the 0.5 seconds have passed, yet the hand has to return because its target is
    // gone.
    SceneObject::RemoveNow(&gone);
    CHECK(handIsAt(rest));
}

TEST_CASE("a character's head turns towards a target only if the target is near and in sight") {
    struct {
        glm::vec3 target;
        bool follows;
    } cases[] = {
        {{6, 1, 6}, true}, {{8, 0, 8}, false}, {{5, 1, -1}, true}, {{2, 1, -5}, false}, {{10, 0, 0}, true}};
    for (auto& [target, follows] : cases) {
        CAPTURE(target.x);
        CAPTURE(target.z);
        Body body;
        auto& look = body.root.Add<IKLookAtComponent>();
        look.Init(&body.root, {}, HumanBone::Head);
        look.SetTarget(&body.Target(target));
        auto turn = [&] {
            // One second in small steps, since the head turns gradually.
            for (int i = 0; i < 30; ++i)
                body.engine.Step(1.0 / 30);
            return body.head.transform.Forward().x;
        };
        CHECK((turn() > 0.2f) == follows);
        look.SetTarget(nullptr);
        CHECK(turn() == doctest::Approx(0));
    }
}

TEST_CASE("in a story a character's head turns to a new target without first turning the other way") {
    struct {
        float side, away;
        bool follows;
    } cases[] = {{-1, 3, true}, {1, 3, true}, {-1, 25, true}, {1, 45, false}, {1, 3, true}};
    // All cases share one body, so each starts from the state that the one before left behind. A
    // wrong turn at the start of a case would come from that.
    Body body;
    // Away from the origin, so that directions must be measured from the head. With `side` 1 and
    // `away` 3 the target is at x = -1: left of the origin, but to the right of the head.
    body.root.transform.SetPosition({-4, 0, 0});
    const auto actor = Make<AdventureActor>(AdventureActor::eBindType::PRESET, 0, body.root);
    for (const auto& [side, away, follows] : cases) {
        CAPTURE(side);
        CAPTURE(away);
        actor->LookAt(&body.Target({-4 + away * side, 1, away}));
        for (int i = 0; i < 30; ++i) {
            body.engine.Step(1.0 / 30);
            // Checked in each step, because a short turn the wrong way would no longer show at the
            // end.
            CHECK(body.head.transform.Forward().x * side >= 0);
        }
        // The targets are 45 degrees to the side, where a full turn would give about 0.71. A
        // distance of about 35 m is still followed, one of about 64 m isn't.
        CHECK((body.head.transform.Forward().x * side > 0.4f) == follows);
        actor->LookAt(nullptr);
        body.engine.Step(1);
    }
}

TEST_CASE("adding a look-at target to a character's head doesn't move the head") {
    Body body;
    body.head.Add<LookAtTarget>();
    SceneObject& sign = AddBone(body.scene.Add("sign"), "mark", {0, 1, 0});
    sign.Add<LookAtTarget>();
    body.engine.Step();
    CHECK(body.head.transform.Position().y == 1);
    // On an object that isn't a head, the component does move it: the mark goes from 1 m above its
    // parent to the parent's own position.
    CHECK(sign.transform.Position().y == 0);
}

TEST_CASE("a character's hair starts at rest when the hair physics is switched on again") {
    for (bool rests : {true, false}) {
        Body body;
        SceneObject& hair = AddBone(body.head, "hair", {0, 0, 0});
        AddBone(hair, "tip", {0, -0.5f, 0});
        auto& springs = body.root.Add<SolvaneSpringManager>();
        springs.chains = {&hair};
        springs.spring_bones_param_rest = rests;
        body.engine.Step();
        // The jump of 3 m between two steps would make the hair swing. Switching the springs off
        // and on right after it has to discard that movement if `spring_bones_param_rest` is set;
        // otherwise the hair is still tilted after the next step.
        body.root.transform.SetPosition({3, 0, 0});
        springs.SetEnabled(false);
        springs.SetEnabled(true);
        body.engine.Step();
        CHECK((std::abs(hair.transform.Up().x) < 0.01f) == rests);
    }
}
