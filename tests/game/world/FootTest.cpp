/*
 * Walks a character over three kinds of floor and checks the sound and the dust of each step, then
 * tests the 3D sound component by itself. `Walker` builds the floors and the feet; `Begin` starts
 * the foot component, which needs some frames before it reacts. Steps are triggered through
 * animation events, as an animation would do it, and `Step` reports what was heard.
 */
#include "engine/assets/AssetRef.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/render/Particles.h"
#include "engine/scene/Scene.h"
#include "game/data/FieldFloorData.h"
#include "game/world/FootComponent.h"
#include "game/world/Sound3DComponent.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane;

namespace {

// A character with two feet, and three floors in a row, each 10 m long: stone, wood and an unknown material.
struct Walker {
    Engine engine;
    Scene& scene = Scene::Open("test");
    SceneObject& root = scene.Add("root");
    SceneObject &right = root.AddChild("right"), &left = root.AddChild("left");
    FootComponent& foot = root.Add<FootComponent>();

    Walker() {
        for (int x = 0; const char* tag : {"Stone", "Wood", "Lava"}) {
            SceneObject& floor = scene.Add("floor");
            floor.tag = tag;
            floor.layer = Layers::Number("BG");
            // The floors are centred at x = 0, 10 and 20, so wood reaches from 5 to 15. Each is 1
            // m thick and centred at -0.5, which puts its surface at y = 0.
            floor.transform.SetPosition({x++ * 10, -0.5f, 0});
            floor.Add<BoxCollider>().size = {10, 1, 10};
        }
        right.transform.SetLocalPosition({0.1f, 0.1f, 0});
        left.transform.SetLocalPosition({-0.1f, 0.1f, 0});
    }
    // Not part of the constructor, so that tests can also call the component before it is
    // initialized.
    void Begin() { foot.Initialized(&root, &right, &left, "field/FieldFloorData"); }
    void Frames(int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    }
    // Triggers a step. Returns the names of the sound and of the floor for which it is played, or an empty
    // text if the step is silent.
    std::string Step(const char* function, int number, const char* text = "") {
        foot.OnAnimationEvent({.function = function, .number = number, .text = text});
        // Number 0 is the right foot; other numbers are read here as the left one.
        auto source = (number == 0 ? right : left).GetInChildren<SoundSource>();
        if (!source || source->player.GetStatus() != SoundPlayer::Status::Playing) return "";
        const CueData& cue = *source->player.Cue();
        std::string played = cue.name;
        // A cue doesn't tell which selector label was used, so each label's sound is compared with
        // the one that is playing now.
        for (auto& [label, file] : cue.selectors)
            if (source->player.Sheet()->Sound(cue, label) == source->player.PlaybackPosition().first)
                played += " " + label;
        // Otherwise a silent step after this one would seem to be heard.
        source->player.Stop(true);
        return played;
    }
};

}

TEST_CASE("footstep sounds depend on the floor and on whether the character walks or runs") {
    Walker walker;
    CHECK(walker.Step("Jump", 0) == "");
    walker.Begin();
    // The floor data isn't there right after `Begin`, so the step is silent.
    CHECK(walker.Step("Walk", 0) == "");
    walker.Frames(10);
    struct {
        float x;
        const char* function;
        int foot;
        const char* text;
        const char* heard;
    } steps[] = {{0, "Walk", 0, "", "foot_walk Floor/Stone"},
                 {0, "Walk", 0, "", ""},
                 {0, "Walk", 1, "", "foot_walk Floor/Stone"},
                 {10, "Run", 0, "", "foot_run Floor/Wood"},
                 {10, "Run", 2, "", "foot_run Floor/Wood"},
                 {20, "Run", 0, "", ""},
                 {10, "BattleWalk", 0, "", "foot_battle_walk Floor/Wood"},
                 {10, "BattleWalk", 0, "", ""},
                 {10, "BattleWalk", 0, "foot_run", "foot_run Floor/Wood"},
                 {99, "BattleWalk", 1, "", ""}};
    for (auto& step : steps) {
        CAPTURE(&step - steps);
        walker.root.transform.SetPosition({step.x, 0, 0});
        CHECK(walker.Step(step.function, step.foot, step.text) == step.heard);
    }
}

TEST_CASE("at each step, dust appears under the foot that touches the ground") {
    Walker walker;
    walker.Begin();
    walker.Frames(10);
    walker.root.transform.SetPosition({1, 0, 0});
    walker.Step("Walk", 0);
    walker.Step("Walk", 1);
    walker.Frames(3);
    auto puffs = FindAll<ParticleSystem>();
    // One dust effect for each foot. The root is at 1 and the right foot 0.1 beside it, hence 1.1.
    REQUIRE(puffs.size() == 2);
    CHECK(puffs[0]->transform().Position().x == doctest::Approx(1.1));
    CHECK(puffs[0]->Count() > 0);
    walker.Frames(60);
    CHECK(puffs[0]->Count() == 0);
    walker.root.transform.SetPosition({2, 0, 0});
    walker.Step("Walk", 0);
    walker.Frames(2);
    // The dust has settled, but its effect is kept and moved to the next step of the same foot, so
    // there are still two.
    CHECK(FindAll<ParticleSystem>().size() == 2);
    CHECK(puffs[0]->transform().Position().x == doctest::Approx(2.1));
    CHECK(puffs[0]->Count() > 0);
    SceneObject::Remove(&walker.root);
    walker.Frames(1);
    // The effects must go away together with the character.
    CHECK(FindAll<ParticleSystem>(true).empty());
}

TEST_CASE("a character's foot finds the floor below the foot, unless the floor is too far down") {
    LoggedErrors errors;
    Walker walker;
    // The given position comes back unchanged when no floor can be found. This is also the answer
    // before `Begin`, for a floor 15 m below and for the unknown material at x = 20.
    CHECK(walker.foot.GetFloorPos({0, 5, 0}).y == 5);
    walker.Begin();
    walker.Frames(10);
    CHECK(walker.foot.GetFloorPos({0, 5, 0}).y == doctest::Approx(0));
    CHECK(walker.foot.GetFloorPos({0, 15, 0}).y == 15);
    CHECK(walker.foot.GetFloorPos({20, 5, 0}).y == 5);
    // Starts loading again and removes the character before it can finish. What is still pending
    // must not report an error.
    walker.Begin();
    walker.Step("Walk", 0);
    SceneObject::RemoveNow(&walker.root);
    walker.Frames(10);
    CHECK(errors.texts.empty());
}

TEST_CASE("a stopped 3D sound fades out only if a fader is attached, and otherwise ends at once") {
    Engine engine;
    auto asset = LoadAsset<CueSheet>("Sound/footsteps");
    engine.Step();
    auto sheet = asset.Result();
    auto& sound = AuthoredTemplate::Find("Sound3DComponent")
                      ->Instantiate(Scene::Open("test"))
                      .GetRequired<Sound3DComponent>();
    // The sheet's own data isn't loaded yet, so nothing plays. An unknown cue name further down is
    // ignored in the same way.
    sound.Play(sheet, "foot_walk", 0, 1, true);
    CHECK_FALSE(sound.IsPlay());
    sheet->Load().Forget();
    engine.Step();
    sound.SetPos({1, 2, 3});
    CHECK(sound.transform().Position() == glm::vec3(1, 2, 3));
    sound.Play(sheet, "nothing", 0, 1, true);
    CHECK_FALSE(sound.IsPlay());
    sound.Play(sheet, "foot_walk", 0, 1, true);
    CHECK(sound.IsPlay(sheet, "foot_walk"));
    // One component plays one sound at a time, so the new cue replaces the old one.
    sound.Play(sheet, "foot_run", 0, 1, true);
    CHECK_FALSE(sound.IsPlay(sheet, "foot_walk"));
    CHECK(sound.IsPlay(sheet, "foot_run"));

    // The sound moves with its object.
    auto heard = [&] {
        for (int i = 0; i < 3; ++i)
            engine.Step(0.1);
        return Sound::Loudness() > 0.001f;
    };
    CHECK(heard());
    sound.transform().SetPosition({100, 2, 3});
    CHECK_FALSE(heard());
    sound.transform().SetPosition({1, 2, 3});
    // The order matters: the fader stays attached, so the case without it has to come first.
    for (bool fades : {false, true}) {
        if (fades) sound.AttachFader();
        sound.Play(sheet, "foot_run", "Floor", "Grass", 0, 1, true);
        CHECK(sound.IsPlay());
        sound.Stop(1000);
        // The sound counts as stopped at once, even while it can still be heard fading out.
        CHECK_FALSE(sound.IsPlay());
        CHECK_FALSE(sound.IsPlay(sheet, "foot_run"));
        engine.Step(0.1);
        engine.Step(0.1);
        // After 0.2 seconds the fading sound is still audible, whereas without a fader there is
        // silence.
        CHECK((Sound::Loudness() > 0.001f) == fades);
    }
}
