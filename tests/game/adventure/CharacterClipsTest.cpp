/*
 * Plays short sequences of story clips on a small stage and checks what they do to a character and
 * an object. A test adds clips to named tracks, and `Show` then binds the tracks, starts the
 * sequence and moves it to a chosen time. Where joints are read, the engine is stepped afterwards
 * so that the pose reaches them. Many tests also call `Finish`, which has to lead to the same end
 * state as playing all clips. The test of routes sends commands to a controller instead of using
 * clips.
 */
#include "game/adventure/tracks/CharacterClips.h"

#include "game/adventure/player/AdventureObjectModelController.h"
#include "game/adventure/tracks/EyeClips.h"
#include "game/adventure/tracks/FaceClips.h"
#include "game/adventure/tracks/ObjectClips.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// A story preset with the character Haru and an object, a loaf of bread. Clips of the sequence act on both.
struct Rehearsal {
    Rehearsal() {
        // The tests move the sequence themselves with `Evaluate`, so steps of the engine can be
        // used separately to update poses.
        sequence.manual = true;
        preset.charaItemGroup = {&haru};
        preset.objectModelGroup = {&bread};
        SceneObject& point = preset.object().AddChild("Point");
        point.transform.SetLocalPosition({4, 0, 0});
        // This point is the only entry of both lists. Clips and commands refer to it by its index,
        // as the string "0".
        preset.pointItemGroup = preset.LookAtGroup = {&point};
    }
    void Bind() {
        for (const char* track : {"Haru", "Face", "Body"})
            sequence.Bind(track, &haru);
        sequence.Bind("Bread", &bread);
    }
    // Plays the sequence from its start, in this number of steps.
    void Show(float seconds, int steps = 1) {
        // `Evaluate` takes a time difference, not a position. After `Show(1)`, a further
        // `Evaluate(0.5f)` leads to 1.5 seconds.
        Bind();
        sequence.Play();
        for (int step = 0; step < steps; ++step)
            sequence.Evaluate(seconds / float(steps));
    }
    glm::vec3 Hand(float seconds = 0) {
        // The joint has its new position only after an engine step. With 0 seconds, the pose is
        // updated but no time passes. The character needs a model with this joint.
        engine.Step(seconds);
        return haru.Find("jnt_hand_r")->transform.Position();
    }
    SkinnedMeshRenderer& AddFace(std::initializer_list<const char*> shapes) {
        auto& mesh = haru.AddChild("msh_face").Add<SkinnedMeshRenderer>();
        MeshData form = forms::Box({1, 1, 1});
        // A shape needs one offset for each vertex. The order of the names gives the index under
        // which a test reads the weight.
        for (const char* shape : shapes)
            form.shapes.push_back({shape, std::vector(form.vertices.size(), glm::vec3(0, 0.01f, 0))});
        mesh.SetMesh(std::make_shared<Mesh>(form));
        return mesh;
    }

    // Members are constructed in this order: the engine before the scene, and the preset before
    // its children. The constructor's body relies on all of them.
    Engine engine;
    AdventurePresetItemGroup& preset = Scene::Open("Stage").Add("Preset").Add<AdventurePresetItemGroup>();
    SceneObject& haru = preset.object().AddChild("Haru");
    SceneObject& bread = preset.object().AddChild("Bread");
    SequencePlayer& sequence = preset.object().AddChild("Sequence").Add<SequencePlayer>();
};

}

TEST_CASE("a story's character moves smoothly between the places set by two successive clips") {
    Rehearsal stage;
    stage.sequence.AddClip<AdvPlayableClip_CharacterPosition>("Haru", 0, 2).position = {0, 0, 2};
    stage.sequence.AddClip<AdvPlayableClip_CharacterPosition>("Haru", 1, 3).presetPointID = "0";
    auto& turn = stage.sequence.AddClip<AdvPlayableClip_CharacterAngle>("Body", 0, 1);
    turn.angle = {0, 90, 0};
    // The clips last from 0 to 2 and from 1 to 4 seconds. At 1.5 the overlap is half over, so the
    // place is the middle of (0, 0, 2) and (4, 0, 0). The rotation ends at 1 second, but its
    // result stays.
    for (const auto& [seconds, place] :
         {std::pair(0.5f, glm::vec3(0, 0, 2)), {1.5f, {2, 0, 1}}, {3.0f, {4, 0, 0}}}) {
        stage.Show(seconds);
        CHECK(glm::distance(stage.haru.transform.Position(), place) < 0.001f);
        CHECK(stage.haru.transform.Forward().x == doctest::Approx(1));
    }
    // Only the first clip has begun here, so `Finish` also has to apply the clip that is still to
    // come.
    stage.Show(0.5f);
    stage.sequence.Finish();
    CHECK(stage.haru.transform.Position().x == doctest::Approx(4));
}

TEST_CASE("a character that rotates from 350 to 10 degrees takes the long way, through 180 degrees") {
    Rehearsal stage;
    stage.sequence.AddClip<AdvPlayableClip_CharacterAngle>("Haru", 0, 2).angle = {0, 350, 0};
    stage.sequence.AddClip<AdvPlayableClip_CharacterAngle>("Haru", 1, 2).angle = {0, 10, 0};
    // Halfway through the overlap, the angles are averaged as plain numbers: (350 + 10) / 2 = 180.
    // The character then faces backwards, with z = -1.
    stage.Show(1.5f);
    CHECK(stage.haru.transform.Forward().z == doctest::Approx(-1));
}

TEST_CASE("a character's blended motions reach the same poses at any frame rate") {
    const auto hand = [](float seconds, int steps, bool is_cut_short = false) {
        Rehearsal stage;
        AuthoredTemplate::Find("M_bone")->Instantiate(stage.haru);
        stage.engine.Step();
        const auto add = [&](float start, float length, const char* motion) {
            stage.sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body", start, length).animationClip =
                std::string("character/motion/") + motion;
        };
        // The motions last from 0 to 1, from 0.5 to 2 and from 0.8 to 2.8 seconds. The times
        // tested below cover one motion alone (0.4 and 2.4), two together (0.7 and 1.3) and all
        // three (0.9).
        add(0, 1, "Idle");
        add(0.5f, 1.5f, "Wave");
        add(0.8f, 2, "Point");
        stage.Show(seconds, steps);
        if (is_cut_short) stage.sequence.Finish();
        return stage.Hand();
    };
    for (const float seconds : {0.4f, 0.7f, 0.9f, 1.3f, 2.4f})
        CHECK(glm::distance(hand(seconds, 1), hand(seconds, 50)) < 0.003f);
    // The comparisons above would also pass if the hand never moved. This check rules that out.
    CHECK(glm::distance(hand(0.4f, 1), hand(1.3f, 1)) > 0.1f);
    // Skipping at 0.4 seconds has to give the pose from just before the last motion's end at 2.8
    // seconds.
    CHECK(glm::distance(hand(0.4f, 1, true), hand(2.79f, 40)) < 0.02f);
}

TEST_CASE("on a short walk, the character's start and end motions blend smoothly into each other") {
    Rehearsal stage;
    AuthoredTemplate::Find("M_bone")->Instantiate(stage.haru);
    stage.engine.Step();
    auto& way = stage.sequence.AddClip<AdvPlayableClip_CharacterPosition>("Haru", 0, 1.2f);
    way.isAnim = true;
    way.startAnimationClip = "character/motion/Wave";
    way.endAnimationClip = "character/motion/Walk";
    // This clip outlasts the walk. The loop below runs to 0.02 + 65 * 0.02 = 1.32 seconds and so
    // passes the walk's end at 1.2.
    stage.sequence.AddClip<AdvPlayableClip_CharacterPosition>("Haru", 0, 4);
    stage.Show(0.02f);
    glm::vec3 hand = stage.Hand();
    float farthest = 0;
    for (int frame = 0; frame < 65; ++frame) {
        stage.sequence.Evaluate(0.02f);
        // `exchange` stores the new position in `hand` and returns the previous one.
        const glm::vec3 before = std::exchange(hand, stage.Hand());
        farthest = std::max(farthest, glm::distance(before, hand));
    }
    CHECK(farthest < 0.1f);
    // The sequence stands still here and only the engine runs on. The hand must still move, so the
    // motion isn't frozen in its last pose.
    CHECK(glm::distance(hand, stage.Hand(0.2f)) > 0.02f);
}

TEST_CASE("the legs of a walking character keep moving while a clip plays a gesture") {
    const auto stride = [](float speed) {
        Rehearsal stage;
        auto& animator = AuthoredTemplate::Find("M_bone")->Instantiate(stage.haru).GetRequired<Animator>();
        // The clips load over several engine steps. The test waits for them, as the legs can't
        // move without their motion.
        const Task<> loaded = animator.LoadClips();
        while (!loaded.IsDone())
            stage.engine.Step();
        animator.SetFloat(NameHash("Speed"), speed);
        stage.sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body", 0, 3).animationClip =
            "character/motion/Wave";
        stage.Show(0.1f);
        // Both values lie outside the foot's range, so the first frame replaces them.
        float front = -9, back = 9;
        for (int frame = 0; frame < 60; ++frame) {
            stage.engine.Step(0.02f);
            const float foot = stage.haru.Find("jnt_foot_l")->transform.Position().z;
            front = std::max(front, foot);
            back = std::min(back, foot);
        }
        return front - back;
    };
    CHECK(stride(0) < 0.05f);
    CHECK(stride(0.4f) > 0.3f);
}

TEST_CASE("two overlapping facial clips blend their expressions on the character's face") {
    Rehearsal stage;
    auto& mesh = stage.AddFace({"f_smile", "f_anger", "f_A_mouth"});
    const auto add = [&](float start, float length, const char* key, float weight) {
        auto& clip = stage.sequence.AddClip<AdvPlayableClip_CharacterFacial>("Face", start, length);
        clip.Key = key;
        clip.BlinkMax = weight;
    };
    add(0, 2, "smile", 100);
    add(1, 2, "anger", 80);
    const auto face = [&] {
        return std::vector<float>{mesh.BlendShapeWeight(0), mesh.BlendShapeWeight(1),
                                  mesh.BlendShapeWeight(2)};
    };
    stage.Show(1.25f);
    // At 1.25 seconds a quarter of the overlap from 1 to 2 has passed: 100 * 0.75 = 75 and 80 *
    // 0.25 = 20.
    CHECK(face() == std::vector<float>{75, 20, 0});
    stage.Show(2.5f);
    CHECK(face() == std::vector<float>{0, 80, 0});
    stage.Show(0.5f);
    mesh.SetBlendShapeWeight(2, 40);
    // After the restart, only the first clip is active. It writes its own shape and leaves the 80
    // of the previous run and the 40 set from outside as they are.
    CHECK(face() == std::vector<float>{100, 80, 40});
    stage.sequence.Finish();
    CHECK(face() == std::vector<float>{0, 80, 40});
}

TEST_CASE("a character doesn't blink while a facial clip keeps the eyes closed") {
    Rehearsal stage;
    const auto& mesh = stage.AddFace({"f_Blink"});
    stage.haru.Add<AdventureCharacterFaceController>();
    // Whether the weight of the eyelids' blend shape fulfils `is_so` within ten seconds.
    const auto comes = [&](auto is_so) {
        for (int frame = 0; frame < 600; ++frame) {
            if (is_so(mesh.BlendShapeWeight(0))) return true;
            stage.engine.Step(1 / 60.0f);
        }
        return false;
    };
    // The eyes have to blink without a clip first, or the last check would prove nothing.
    REQUIRE(comes([](float weight) { return weight > 20; }));
    auto& lids = stage.sequence.AddClip<AdvPlayableClip_CharacterFacial>("Face", 0, 1);
    lids.Key = "_Blink";
    // A weight above 100 is kept as it is, not limited to 100.
    lids.BlinkMax = 120;
    stage.Show(1);
    CHECK_FALSE(comes([](float weight) { return weight != 120; }));
}

TEST_CASE("if an eye movement is skipped, the character's eyes jump to the final direction") {
    Rehearsal stage;
    for (const char* name : {"jnt_eye_l", "jnt_eye_r"})
        stage.haru.AddChild(name);
    stage.haru.Add<AdvCharacterEyesInfo>().OutSideLimit = 90;
    auto& clip = stage.sequence.AddClip<AdvPlayableClip_CharacterEyeEx>("Face", 0, 1);
    const auto heading = [&] {
        stage.engine.Step(0);
        return Heading(stage.haru.Find("jnt_eye_l")->transform.Forward());
    };
    stage.Show(0.5f);
    CHECK(heading() == doctest::Approx(45));
    stage.sequence.Finish();
    CHECK(heading() == doctest::Approx(90));
    clip.initFlag = true;
    stage.Show(2);
    CHECK(heading() == doctest::Approx(0));

    // The first clip moves the eyes aside. The second clip, with `initFlag`, returns them to their place.
    clip.initFlag = false;
    clip.directSetting = clip.positionEnable = true;
    // The clip's z value arrives as the x coordinate of the joint, which is why `aside` reads x.
    clip.EndParam.LeftEye.position = {0, 0, 0.01f};
    stage.sequence.AddClip<AdvPlayableClip_CharacterEye>("Face", 1, 1).initFlag = true;
    const auto aside = [&] {
        stage.engine.Step(0);
        return stage.haru.Find("jnt_eye_l")->transform.LocalPosition().x;
    };
    // The second clip is half over here, but the eyes are still aside. The check after `Finish`
    // expects them back in their place.
    stage.Show(1.5f);
    CHECK(aside() == doctest::Approx(0.01));
    stage.sequence.Finish();
    CHECK(aside() == doctest::Approx(0));
}

TEST_CASE("a clip attaches an object to a character's hand, and a later clip detaches the object again") {
    Rehearsal stage;
    SceneObject& hand = stage.haru.AddChild("Body").AddChild("jnt_hand_r");
    hand.transform.SetPosition({0, 1, 0});
    auto& take = stage.sequence.AddClip<AdvPlayableClip_ObjectAttach>("Bread", 0, 3);
    take.attachType = AdvPlayableClip_ObjectAttach::HAND_R;
    take.localPosition = {0, 0.5f, 0};
    auto& put = stage.sequence.AddClip<AdvPlayableClip_ObjectDetach>("Bread", 2, 1);
    put.isMove = true;
    put.position = {7, 0, 0};
    stage.Show(1);
    CHECK(stage.bread.Parent() == &hand);
    // The clip attaches the object only once, and leaves later changes of its position alone.
    stage.bread.transform.SetLocalPosition({0, 0.1f, 0});
    stage.sequence.Evaluate(0.5f);
    // The hand is at height 1 and the object 0.1 above it. The clip's own offset of 0.5 would give
    // 1.5.
    CHECK(stage.bread.transform.Position().y == doctest::Approx(1.1));
    stage.sequence.Finish();
    CHECK(stage.bread.Parent() == &stage.preset.object());
    CHECK(stage.bread.transform.Position().x == doctest::Approx(7));
}

TEST_CASE(
    "an object in a story follows a route, and skipping the story moves the object to the route's end") {
    Rehearsal stage;
    auto& things = stage.preset.object().Add<AdventureObjectModelController>();
    things.preset = &stage.preset;
    const auto tell = [&](const char* json) {
        things.Execute(std::make_shared<ScriptObjectModelInfo>(FromJson<ScriptObjectModelInfo>(json)));
    };
    const auto x = [&](float seconds) {
        things.PlayableUpdate(seconds);
        return stage.bread.transform.Position().x;
    };
    // The first second leads from 0 to x = 1. The second point has no time of its own, so the
    // object is at x = 2 at once, and the remaining second leads to the preset point at x = 4.
    // After 1.5 seconds this gives x = 3.
    tell(R"({"executeTime": 2, "presetEndPointID": "0", "routePoints": [
             {"point": {"pos": {"x": 1}}, "executeTime": 1}, {"point": {"pos": {"x": 2}}}]})");
    CHECK(x(0.5f) == doctest::Approx(0.5));
    CHECK(x(1) == doctest::Approx(3));
    CHECK(x(1) == doctest::Approx(4));
    // Without an `executeTime`, the next update already puts the object at its end.
    tell(R"({"endTransform": {"pos": {"x": 9}}})");
    CHECK(x(0.1f) == doctest::Approx(9));
    tell(R"({"executeTime": 5, "endTransform": {"pos": {"x": 3}}})");
    things.Finish();
    CHECK(x(0) == doctest::Approx(3));

    SceneObject& hand = stage.haru.AddChild("Body").AddChild("jnt_hand_l");
    tell(R"({"attachSetting": {"attachTaype": 4, "attachiPoint": 3}})");
    CHECK(stage.bread.Parent() == &hand);
    // The object now hangs on the character's hand, below the preset. A `Ref` becomes empty when
    // its object is removed, while the plain reference `stage.bread` can't show that.
    const Ref<SceneObject> bread = &stage.bread;
    SceneObject::Remove(&stage.preset);
    stage.engine.Step();
    CHECK_FALSE(bread);
}
