/*
 * Checks how faces move: blinking, lips that follow a text, eyes that turn to a point, and 2D
 * portraits that fade and change their pictures. The 3D tests put a controller on a box with named
 * blend shapes and read the weights after each step. The 2D tests encode each picture as a number
 * in its sprite's position, so that the visible face can be read back as a short text. Time passes
 * only through the engine's steps, which makes the expected frames countable.
 */
#include "game/adventure/player/Adv2DFaceController.h"
#include "game/adventure/player/AdvCharaBustUpController.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

struct FacedPerson {
    explicit FacedPerson(std::initializer_list<const char*> shapes) {
        MeshData form = forms::Box({1, 1, 1});
        // Each shape lifts all vertices by the same small amount. The form is irrelevant, since
        // the tests read only names and weights.
        for (const char* shape : shapes)
            form.shapes.push_back({shape, std::vector(form.vertices.size(), glm::vec3(0, 0.01f, 0))});
        mesh.SetMesh(std::make_shared<Mesh>(form));
        face = &object.Add<AdventureCharacterFaceController>();
    }
    float Weight(const char* shape) const { return mesh.BlendShapeWeight(mesh.BlendShapeIndex(shape)); }
    // The greatest weight of the blend shape within this many seconds.
    float Most(const char* shape, float seconds) {
        // As this is the maximum over all frames, a result of 0 means that the shape didn't open
        // in any of them. Half a second takes 30 steps.
        float most = 0;
        for (int frame = 0; float(frame) < seconds * 60; ++frame) {
            engine.Step(1 / 60.0);
            most = std::max(most, Weight(shape));
        }
        return most;
    }

    Engine engine;
    Scene& scene = Scene::Open("Story");
    SceneObject& object = scene.Add("FacedPerson");
    SkinnedMeshRenderer& mesh = object.AddChild("msh_face").Add<SkinnedMeshRenderer>();
    Ref<AdventureCharacterFaceController> face;
};

}

TEST_CASE("eyes blink now and then, but not while blinking is switched off") {
    FacedPerson who({"Blink", "Mouth_Open"});
    CHECK(who.face->ShapeGetIndex(AdventureCharacterFaceController::Mouth_A) == 1);
    CHECK(who.Most("Blink", 8.5f) >= 110);
    // A blink that began at the end of the last check gets time to finish, so that its rest isn't
    // counted below.
    who.Most("Blink", 0.5f);
    who.face->SetIgnoreBlink(true);
    CHECK(who.Most("Blink", 20) == 0);
    // Without a face mesh to work on, the controller is removed by the next step.
    SceneObject& faceless = who.scene.Add("Faceless");
    faceless.Add<AdventureCharacterFaceController>();
    who.engine.Step();
    CHECK_FALSE(faceless.Get<AdventureCharacterFaceController>());
}

TEST_CASE("the mouth moves with the spoken text, and the rest of the face stays as set") {
    FacedPerson who({"f_smile", "f_O_mouth", "f_A_mouth", "f_Blink"});
    who.face->SetIgnoreBlink(true);
    // The key has no prefix, yet it reaches the shape f_smile.
    who.face->SetBlinkParam("smile", 60);
    who.face->SetTextLip("アンカ");
    CHECK(who.Most("f_A_mouth", 0.5f) > 40);
    CHECK(who.Weight("f_smile") == 60);
    who.face->SetTextLip("オオオオオオオオ");
    CHECK(who.Most("f_O_mouth", 0.3f) > 30);
    // The text isn't finished yet, so it is this call that closes the mouth, and at once: the
    // weight has to be 0 from the first step on.
    who.face->CriLipEnable(false);
    CHECK(who.Most("f_O_mouth", 0.2f) == 0);
    // The mouth moves again with the next line.
    who.face->SetTextLip("オオオオオオオオ");
    CHECK(who.Most("f_O_mouth", 0.3f) > 30);
    who.face->SetTextLip("");
    CHECK(who.Most("f_O_mouth", 0.5f) == 0);
}

TEST_CASE("both eyes of a character turn equally far towards a point, up to a limit") {
    Engine engine;
    SceneObject& head = Scene::Open("Story").Add("Head");
    for (const auto& [name, x] : {std::pair("jnt_eye_l", -0.05f), {"jnt_eye_r", 0.05f}})
        head.AddChild(name).transform.SetLocalPosition({x, 0, 0.1f});
    auto& eyes = head.Add<AdvCharacterEyesInfo>();
    const auto look = [&](glm::vec3 at) {
        eyes.Turn(eyes.LookAtExpansion(at));
        engine.Step();
        return std::pair(Heading(head.Find("jnt_eye_l")->transform.Forward()),
                         Heading(head.Find("jnt_eye_r")->transform.Forward()));
    };
    // The first two points lie about 26.6 degrees to either side. The third lies at about 84
    // degrees and is cut to the limit of 40.
    for (const glm::vec3 at : {glm::vec3(2, 0, 4), {-2, 0, 4}, {9, 0, 1}, {0, 0, 3}}) {
        const auto [left, right] = look(at);
        // The eyes are 0.1 apart. If each aimed for itself at the point 3 ahead, their headings
        // would differ by about 2 degrees, which is still within the tolerance.
        CHECK(std::abs(left - right) < 3);
        CHECK(std::abs(left - std::clamp(Heading(at), -40.0f, 40.0f)) < 3);
    }
    // The eyes look at a point until `Release`. Then an animation, here SetLocalRotation, can turn the eyes.
    head.Find("jnt_eye_l")->transform.SetLocalRotation({1, 0, 0, 0});
    look({2, 0, 4});
    eyes.Release();
    // If the eyes still held the point, the step would turn this one back by about 26.6 degrees.
    head.Find("jnt_eye_l")->transform.SetLocalRotation({1, 0, 0, 0});
    engine.Step();
    CHECK(Heading(head.Find("jnt_eye_l")->transform.Forward()) == doctest::Approx(0));
}

// 2D faces beside the story's messages

namespace {

struct Drawing {
    explicit Drawing(Scene& scene) {
        const auto build = [this](SceneObject& object) {
            SceneObject& root = object.AddChild("Root");
            face = &object.Add<Adv2DFaceController>();
            face->_root = &root.Add<Rect>();
            for (const char* name : {"目", "口"}) {
                SceneObject& part = root.AddChild(name);
                part.Add<Rect>();
                auto& parts = part.Add<Adv2DFaceParts>();
                parts._targetImage = &part.Add<Image>();
                // The letter's character code becomes the x of the sprite, 97 for a, and Shown
                // turns it back into the letter.
                for (const char* key : {"a", "b", "c"})
                    parts.partsList.push_back({key, {nullptr, {{float(key[0]), 0}, {1, 1}}}});
                face->_facePartsList.emplace_back(&parts);
            }
        };
        Template("Drawing", build).Instantiate(scene);
    }
    // Gives one letter per part, first the eyes and then the mouth, with a dash for a hidden part.
    // A single dash means that the whole face is hidden.
    std::string Shown() const {
        std::string text;
        if (!face->_root->object().ActiveSelf()) return "-";
        for (const auto& part : face->_facePartsList)
            text += part->object().ActiveSelf() ? char(part->_targetImage->sprite.part.min.x) : '-';
        return text;
    }

    Ref<Adv2DFaceController> face;
};

}

TEST_CASE("a 2D portrait slides in and changes the facial expression at scheduled frames") {
    Engine engine;
    Scene& scene = Scene::Open("Story");
    Drawing haru(scene), ren(scene);
    engine.Step();
    const auto frames = [&](int count) {
        for (int i = 0; i < count; ++i)
            engine.Step(1 / 60.0);
    };
    // The empty entry, the unknown part and the unknown picture x are passed over, and the valid
    // entries around them still count.
    haru.face->FaceCommand("目:a,,口:a,鼻:a,口:x");
    CHECK(haru.Shown() == "-");
    haru.face->_fadeInOption = "DelayFrame:30,FadeInFrame:20,x:1";
    // These frames count from the end of the fade-in, which is frame 30 + 20 = 50. After 40 frames
    // the eyes still show a, after 60 they show b, and after 90 the mouth is hidden.
    haru.face->SetScheduledFaceCommandInfo({{"目:b", 0}, {"口:非表示", 30}, {"口:c", 90}});
    haru.face->FadeInStart();
    frames(25);
    CHECK(haru.Shown() == "-");
    frames(15);
    CHECK(haru.Shown() == "aa");
    CHECK(haru.face->_root->position.x < 0);
    frames(20);
    CHECK(haru.face->_root->position.x == 0);
    CHECK(haru.Shown() == "ba");
    frames(30);
    CHECK(haru.Shown() == "b-");
    // The last entry isn't due until about frame 140, but skipping brings it forward.
    haru.face->isSkip = true;
    frames(3);
    CHECK(haru.Shown() == "bc");

    ren.face->FaceCommand("目:a,口:b");
    // Nothing else starts the second portrait, so it appears only if the end of the first one's
    // fade-out makes this call.
    haru.face->callBack = {ren.face.Get(), &Adv2DFaceController::FadeInStart};
    haru.face->FadeOutStart();
    CHECK(haru.Shown() == "-");
    frames(20);
    CHECK(ren.Shown() == "ab");
    // The face fades in again before it has quite disappeared.
    ren.face->FadeOutStart();
    frames(1);
    ren.face->FadeInStart();
    // This is long enough for the interrupted fade-out to hide the face, if it were still running.
    frames(20);
    CHECK(ren.Shown() == "ab");
}

TEST_CASE("a blinking 2D portrait closes and reopens the eyes in several steps") {
    Engine engine;
    const auto build = [](SceneObject& object) {
        object.Add<Rect>();
        auto& face = object.Add<AdvCharaBustUpController>();
        face.eyeImage = &object.Add<Image>();
        for (const float picture : {0.0f, 1.0f, 2.0f})
            face.eyeSprites.push_back({nullptr, {{picture, 0}, {1, 1}}});
    };
    const auto& face =
        Template("Face", build).Instantiate(Scene::Open("Story")).GetRequired<AdvCharaBustUpController>();
    std::string seen;
    for (int frame = 0; frame < 16; ++frame) {
        engine.Step(1);
        seen += std::to_string(int(face.eyeImage->sprite.part.min.x));
    }
    // The eyes stay open for four steps, then pass through half closed, closed and half closed.
    // The next wait lasts six steps, so the text depends on the waiting times as well as on the
    // order of the pictures.
    CHECK(seen == "0000121000000121");
}
