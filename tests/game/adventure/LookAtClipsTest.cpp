/*
 * Checks clips that turn a character's head, neck and body or move the camera, by putting a
 * sequence at chosen times and comparing the angles or places with calculated ones. The fixture
 * builds a chain of bones from chest to head below a preset and a point whose direction is given
 * in degrees. Where two clips of a track overlap, the expected values are a blend of both.
 * Finishing the sequence must give the final state even if most of it was passed over.
 */
#include "game/adventure/tracks/LookAtClips.h"
#include "engine/Engine.h"
#include "game/adventure/tracks/CameraClips.h"
#include "tests/support/Doctest.h"

using namespace solvane;

namespace {

// A character that looks ahead, and a point that clips can make it look at.
struct Onlooker {
    Onlooker() {
        sequence.manual = true;
        head.transform.SetLocalPosition({0, 0.2f, 0});
        neck.transform.SetLocalPosition({0, 1, 0});
        look.SetEnabled(false);
        // A clip picks its target by the index in this list, so the point is number 0.
        preset.LookAtGroup = {&point};
        // Turn the chest bone, as the character's current animation would.
        chest.transform.SetLocalRotation(FromDegrees({10, 0, 0}));
    }
    template <class Clip> Clip& Add(const char* track, float start, float seconds) {
        Clip& clip = sequence.AddClip<Clip>(track, start, seconds);
        // Look-at clips act on the object bound to their track. The camera clips are added without
        // this binding.
        sequence.Bind(track, &look.object());
        return clip;
    }
    // Puts the point this many degrees to the left and downwards, as seen from the neck.
    void PutPoint(float left, float down) {
        // The distance is 5. Being 90 degrees to the left means the direction -x. The neck's place
        // is read now, so the point doesn't follow if the body moves later.
        const glm::vec3 way = FromDegrees({down, -left, 0}) * glm::vec3(0, 0, 5);
        point.transform.SetPosition(neck.transform.Position() + way);
    }
    // Shows the state at this time from the start, so calling it twice with 1 doesn't lead to
    // second 2.
    void Show(float seconds) {
        sequence.Play();
        sequence.Evaluate(seconds);
    }
    // The limit is the same for angles and directions but not equally strict: 0.05 degrees for an
    // angle, and nearly 3 degrees for a direction of length 1.
    static bool IsNear(glm::vec3 a, glm::vec3 b) { return glm::distance(a, b) < 0.05f; }

    Engine engine;
    SceneObject& root = Scene::Open("Stage").Add("Preset");
    AdventurePresetItemGroup& preset = root.Add<AdventurePresetItemGroup>();
    SequencePlayer& sequence = root.AddChild("Sequence").Add<SequencePlayer>();
    SceneObject& point = root.AddChild("Point");
    AdventureLookatControl& look = root.AddChild("Haru").Add<AdventureLookatControl>();
    SceneObject& chest = look.object().AddChild("jnt_chest");
    SceneObject& neck = chest.AddChild("jnt_neck_01");
    SceneObject& head = neck.AddChild("jnt_head");
};

}

TEST_CASE("a character turns the whole body towards a target if turning the head isn't enough") {
    Onlooker stage;
    stage.chest.transform.SetLocalRotation({1, 0, 0, 0});
    stage.Add<AdvPlayableClip_CharacterLookAt>("Haru", 0, 4);
    stage.PutPoint(40, 20);
    stage.Show(1);
    // The first number is the turn to the left and the last one the turn downwards, both relative
    // to the body.
    CHECK(stage.IsNear(stage.look.HeadAngle, {40, 0, 20}));
    stage.PutPoint(40, 80);
    stage.Show(1);
    // The head stops at 50 degrees downwards, though the point lies at 80.
    CHECK(stage.IsNear(stage.look.HeadAngle, {40, 0, 50}));
    CHECK(stage.IsNear(stage.look.transform().Forward(), {0, 0, 1}));
    stage.PutPoint(90, 0);
    stage.Show(0);
    // The head alone reaches only 55 of the 90 degrees. Later the body has turned by the full 90,
    // which leaves nothing for the head.
    CHECK(stage.IsNear(stage.look.HeadAngle, {55, 0, 0}));
    stage.sequence.Evaluate(3.9f);
    CHECK(stage.IsNear(stage.look.transform().Forward(), {-1, 0, 0}));
    CHECK(stage.IsNear(stage.look.HeadAngle, {0, 0, 0}));
}

TEST_CASE("a character's gaze moves smoothly from one look-at clip's target to the next clip's target") {
    Onlooker stage;
    SceneObject& other = stage.root.AddChild("Other");
    stage.preset.LookAtGroup.emplace_back(&other);
    stage.Add<AdvPlayableClip_CharacterLookAt>("Haru", 0, 2);
    auto& second = stage.Add<AdvPlayableClip_CharacterLookAt>("Haru", 1, 3);
    second.targetId = 1;
    second.neckCorrection = true;
    second.ignoreBody = true;
    stage.PutPoint(70, 0);
    // The other target takes over the place at 70 degrees before the point itself moves to 20
    // degrees on the right.
    other.transform.SetPosition(stage.point.transform.Position());
    stage.PutPoint(-20, 0);
    stage.Show(1.5f);
    // The clips overlap from second 1 to 2, so this is the middle. The head is between -20 and 30,
    // which gives 5, and the neck between 0 and 20.
    CHECK(stage.IsNear(stage.look.HeadAngle, {5, 0, 0}));
    CHECK(stage.IsNear(stage.look.NeckAngle, {10, 0, 0}));
    stage.Show(0.5f);
    stage.sequence.Finish();
    CHECK(stage.IsNear(stage.look.HeadAngle, {30, 0, 0}));
    CHECK(stage.IsNear(stage.look.NeckAngle, {20, 0, 0}));
}

TEST_CASE("to look at a target, a character turns partly with the neck and partly with the head") {
    Onlooker stage;
    stage.head.transform.SetLocalRotation(FromDegrees({0, -20, 0}));
    auto& clip = stage.Add<AdvPlayableClip_CharacterLookAtEx>("Haru", 0, 2);
    // The head gets 75 percent. Of the 120 degrees only 80 are reached, 60 by the head and 20 by
    // the neck.
    clip.ratio = 75;
    clip.lookatSetting = true;
    stage.PutPoint(120, 0);
    stage.Show(1);
    // Half of the clip has passed. The neck also compensates for the chest's tilt of 10 degrees.
    CHECK(stage.IsNear(stage.look.HeadAngle, {(20 + 60) / 2, 0, 0}));
    CHECK(stage.IsNear(stage.look.NeckAngle, {20 / 2, 0, -10 / 2}));
    clip.directSetting = clip.charaAngleMode = true;
    clip.endAngle = {0, 0, 40};
    clip.XAngleEnable = false;
    stage.look.SetEnabled(false);
    stage.Show(1);
    // The turn to the left keeps the head bone's own 20 degrees, as that axis is switched off.
    // Downwards, the head's share is 75 percent of 40, which is 30, and half of that has been
    // reached.
    CHECK(stage.IsNear(stage.look.HeadAngle, {20, 0, 15}));
    stage.sequence.Finish();
    CHECK(stage.IsNear(stage.look.HeadAngle, {20, 0, 30}));
    CHECK(stage.IsNear(stage.look.NeckAngle, {0, 0, 0}));
}

TEST_CASE("a look-at controller turns a character's head until the story switches the controller off") {
    Onlooker stage;
    stage.look.SetEnabled(true);
    stage.look.HeadAngle = {90, 0, 0};
    stage.engine.Step();
    CHECK(stage.IsNear(stage.head.transform.LocalRotation() * glm::vec3(0, 0, 1), {-1, 0, 0}));
    stage.Add<AdvPlayableClip_CharacterLookAtControlActive>("Haru", 0, 1);
    stage.Show(1);
    // HeadAngle still asks for 90 degrees, so a controller that was still active would turn the
    // head away again.
    stage.head.transform.SetLocalRotation({1, 0, 0, 0});
    stage.engine.Step();
    CHECK(stage.IsNear(stage.head.transform.LocalRotation() * glm::vec3(0, 0, 1), {0, 0, 1}));
}

TEST_CASE("a story's camera moves smoothly between the places set by two successive camera clips") {
    Onlooker stage;
    const Transform& camera = stage.root.AddChild("AdvFieldCamera").transform;
    // This clip and the next overlap from second 1 to 3. At second 2 the camera is halfway between
    // 0 and 8.
    stage.sequence.AddClip<AdvPlayableClip_CameraPos>("Place", 0, 3).Postion = {0, 0, 0};
    stage.sequence.AddClip<AdvPlayableClip_CameraPos>("Place", 1, 4).Postion = {8, 0, 0};
    auto& shot = stage.sequence.AddClip<AdvPlayableClip_Camera>("Place", 6, 1);
    shot.Postion = {8, 0, 3};
    shot.lookAt = {4, 0, 0};
    // A clip on another track must not change the blend between the camera's clips.
    stage.Add<AdvPlayableClip_CharacterLookAt>("Haru", 0, 5);
    stage.Show(2);
    CHECK(stage.IsNear(camera.Position(), {4, 0, 0}));
    CHECK(stage.IsNear(camera.Forward(), {0, 0, 1}));
    stage.sequence.Finish();
    CHECK(stage.IsNear(camera.Position(), {8, 0, 3}));
    // From (8, 0, 3) to (4, 0, 0) the way is (-4, 0, -3) with length 5.
    CHECK(stage.IsNear(camera.Forward(), {-0.8f, 0, -0.6f}));
}

TEST_CASE("while one track moves the camera, another track can keep the camera aimed at a target") {
    // The tracks are created in both orders, because the aim has to fit the camera's new place
    // either way. Aimed from x = 0 instead of 4, the camera would look sideways at about (0.62, 0,
    // 0.78).
    for (const bool is_aimed_first : {true, false}) {
        Onlooker stage;
        const Transform& camera = stage.root.AddChild("AdvFieldCamera").transform;
        const auto aim = [&] {
            auto& clip = stage.sequence.AddClip<AdvPlayableClip_Camera>("Aim", 0, 3);
            clip.lookAt = {4, 0, 5};
        };
        if (is_aimed_first) aim();
        stage.sequence.AddClip<AdvPlayableClip_CameraPos>("Place", 0, 2).Postion = {0, 0, 0};
        stage.sequence.AddClip<AdvPlayableClip_CameraPos>("Place", 1, 2).Postion = {8, 0, 0};
        if (!is_aimed_first) aim();
        stage.Show(1.5f);
        CHECK(stage.IsNear(camera.Position(), {4, 0, 0}));
        CHECK(stage.IsNear(camera.Forward(), {0, 0, 1}));
    }
}
