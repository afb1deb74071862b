/*
 * Checks, on small scenes built in code, how cutscene clips and their helper components steer a
 * head, eyes, a message window, the sunlight and a skinned mesh. The clip tests bind a track by
 * name to an object, start the sequence, jump to chosen times and read the result from the object
 * itself. Several tests keep an object inactive until its component's fields are filled in, and
 * only then activate it.
 */
#include "game/adventure/tracks/DemoClips.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "game/adventure/player/DemoChangeLighting.h"
#include "game/adventure/player/DemoCharacterPartsSkinController.h"
#include "game/core/LocalizeManager.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

// A character that looks along Z, with a head and two eyes.
struct Somebody {
    Somebody() {
        // Head and target start at the same height, 1.5, so the character first looks level and
        // straight along Z.
        head.transform.SetLocalPosition({0, 1.5f, 0});
        look.headParts = &head;
        target.transform.SetPosition({0, 1.5f, 5});
        // The tests set the sequence's time with `SkipTo`. The steps in `Shown` then give the head
        // time to turn without moving the clip on.
        sequence.manual = true;
    }
    // Moves the target that the character looks at: `left` degrees to the character's left, and `up` degrees
    // above eye level.
    void MoveTarget(float left, float up) {
        // Left is a negative heading: 30 left and 20 up give x = -5, z = 8.66 and y = 1.5 + 3.64.
        // The horizontal distance stays 10, so the tangent yields exactly the wanted elevation.
        const float around = glm::radians(-left), height = glm::radians(up);
        target.transform.SetPosition(
            {10 * std::sin(around), 1.5f + 10 * std::tan(height), 10 * std::cos(around)});
    }
    glm::vec2 Shown() {
        engine.Step(1);
        // The heading's sign is flipped so that left is positive, as in `MoveTarget`. The arc sine
        // gives the elevation because the forward vector has length 1.
        const glm::vec3 ahead = head.transform.Forward();
        return {-Heading(ahead), glm::degrees(std::asin(ahead.y))};
    }

    // The engine has to stay first: members are built in this order, and the scene and its objects
    // come after it.
    Engine engine;
    Scene& scene = Scene::Open("test");
    SceneObject& body = scene.Add("body");
    SceneObject& head = body.AddChild("head");
    SceneObject& target = scene.Add("target");
    SequencePlayer& sequence = scene.Add("scene").Add<SequencePlayer>();
    DemoLookatControl& look = body.Add<DemoLookatControl>();
};

}

TEST_CASE("a look-at clip turns the head towards the target, but no further than the neck allows") {
    Somebody somebody;
    auto& clip = somebody.sequence.AddClip<DemoCharacterLookAt_Clip>("head", 0, 4);
    clip.sourceObject = &somebody.target;
    clip.blendIn = 2;
    somebody.sequence.Bind("head", &somebody.body);
    somebody.MoveTarget(30, 20);
    somebody.sequence.Play();
    CHECK(somebody.Shown().x == doctest::Approx(0));
    somebody.sequence.SkipTo(1);
    // One second into a blend of two seconds gives half the turn, 15 of 30 degrees. The tolerance
    // is about 1.6 degrees.
    CHECK(somebody.Shown().x == doctest::Approx(15).epsilon(0.1));
    somebody.sequence.SkipTo(3);
    CHECK(somebody.Shown().x == doctest::Approx(30).epsilon(0.01));
    CHECK(somebody.Shown().y == doctest::Approx(20).epsilon(0.01));
    somebody.MoveTarget(80, 0);
    CHECK(somebody.Shown().x == doctest::Approx(55).epsilon(0.01));
    // After the clip the head keeps its direction, although each call of `Shown` lets a second pass.
    somebody.sequence.SkipTo(4);
    const glm::vec2 last = somebody.Shown();
    CHECK(somebody.Shown() == last);
}

TEST_CASE("after an eye clip, a character's eyes stay in the clip's final position") {
    Engine engine;
    SceneObject& body = Scene::Open("test").Add("body");
    body.SetActive(false);
    SceneObject& eye = body.AddChild("eye");
    eye.transform.SetLocalPosition({0.05f, 1.4f, 0.1f});
    auto& eyes = body.Add<DemoCharacterEyesInfo>();
    // One object serves as both eyes, so the clip's offset must not be added twice: 0.05 + 0.01 is
    // 0.06.
    eyes.eyeL = eyes.eyeR = &eye;
    body.SetActive(true);
    auto& sequence = body.Add<SequencePlayer>();
    sequence.manual = true;
    for (const float start : {0.0f, 2.0f}) {
        auto& clip = sequence.AddClip<DemoCharacterEye_Clip>("eyes", start, 2);
        clip.ValueX = start == 0 ? 0.01f : 0.03f;
        clip.blendIn = start == 0 ? 0 : 1;
    }
    sequence.Bind("eyes", &body);
    sequence.Play();
    // The second clip blends from the first one's value, not from zero: after half of its
    // one-second blend, 0.01 and 0.03 give 0.02, so x is 0.07. At 4 that clip has ended, and its
    // full offset has to remain.
    for (const auto [time, x] : {std::pair(1.0f, 0.06f), {2.5f, 0.07f}, {3.5f, 0.08f}, {4.0f, 0.08f}}) {
        sequence.SkipTo(time);
        engine.Step();
        CHECK(eye.transform.LocalPosition().x == doctest::Approx(x));
        CHECK(eye.transform.LocalPosition().y == doctest::Approx(1.4f));
    }
}

TEST_CASE("a cutscene's text appears letter by letter, and stops while the cutscene is paused") {
    Game game;
    // The clip names its text only by a key, so the string table has to be loaded before the
    // sequence plays.
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("DemoCutScene"));
    SceneObject& window = Scene::Active()->Add("window");
    SceneObject& text = window.AddChild("MessageText");
    text.Add<Rect>();
    auto& label = text.Add<Label>();
    window.SetActive(false);
    auto& sequence = Scene::Active()->Add("scene").Add<SequencePlayer>();
    auto& clip = sequence.AddClip<DemoMessageWindow_Clip>("message", 0, 10);
    clip.LocalizMessageKey = "ROOF_TEARS";
    clip.TypingTime = 100;
    sequence.Bind("message", &window);
    sequence.Play();
    CHECK(window.ActiveSelf());
    CHECK(label.text.find("あ") == std::string::npos);
    // At 100 milliseconds per letter, 0.35 seconds are enough for three letters but not for the
    // rest of the line.
    sequence.SkipTo(0.35f);
    CHECK(label.text.find("あれ。") != std::string::npos);
    CHECK(label.text.find("泣") == std::string::npos);
    sequence.Pause(true);
    const std::string typed = label.text;
    // The same number of frames completes the line after the pause, so any typing during the pause
    // would show here.
    game.StepFrames(60);
    CHECK(label.text == typed);
    sequence.Pause(false);
    game.StepFrames(60);
    CHECK(label.text.find("泣いてます？") != std::string::npos);
}

TEST_CASE("the field's sunlight returns when all lights of a cutscene are removed") {
    for (const bool first_goes_first : {true, false}) {
        Engine engine;
        Scene& scene = Scene::Open("test");
        // This refers to the setting itself and follows its changes, while `own` is a copy that
        // keeps the field's light for the final comparison.
        Ref<Light>& sun = RenderSettings::Get().sun;
        sun = &scene.Add("sun").Add<Light>();
        const Ref<Light> own = sun;
        SceneObject* lamps[2];
        for (auto& lamp : lamps) {
            lamp = &scene.Add("lamp");
            lamp->SetActive(false);
            lamp->Add<DemoChangeLighting>()._Light = &lamp->Add<Light>();
            lamp->SetActive(true);
            CHECK(sun == lamp->Get<Light>());
        }
        // Both orders matter. If each lamp simply put back the light it had found, removing the
        // first lamp first would leave the second one pointing to a light that is gone.
        SceneObject::RemoveNow(lamps[first_goes_first ? 0 : 1]);
        SceneObject::RemoveNow(lamps[first_goes_first ? 1 : 0]);
        CHECK(sun == own);
    }
}

TEST_CASE("clothes and hair follow the character's skeleton, and keep their additional joints") {
    Engine engine;
    SceneObject& body = Scene::Open("test").Add("body");
    body.SetActive(false);
    SceneObject &root = body.AddChild("jnt_root"), &head = root.AddChild("jnt_head");
    SceneObject &hair = body.AddChild("hair"), &ribbon = hair.AddChild("jnt_ribbon");
    auto& mesh = hair.AddChild("msh_hair").Add<SkinnedMeshRenderer>();
    MeshData form;
    form.bones = {{"jnt_head"}, {"jnt_ribbon"}};
    mesh.SetMesh(std::make_shared<Mesh>(form));
    // These joints match the names in `form.bones` by index. The hair starts with its own
    // "jnt_head", which has to be swapped for the body's joint of that name; the body has no
    // "jnt_ribbon", so that one stays.
    mesh.bones = {&hair.AddChild("jnt_head"), &ribbon};
    body.Add<DemoCharacterPartsSkinController>().mdl_hair = &hair;
    body.SetActive(true);
    CHECK(mesh.bones.at(0) == &head);
    CHECK(mesh.bones.at(1) == &ribbon);
    CHECK(mesh.rootBone == &root);
}
