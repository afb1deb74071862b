#include "content/cutscene/CutScene.h"
#include "content/gacha/Draw.h"

using namespace solvane;
using namespace solvane::parts;

// The camera shots before a draw's result: Haru waits on the quay at night, and bikes come nearer.
namespace {

constexpr const char* drawSounds = "Sound/gacha";
constexpr CutScene::Look haru = {"M_bone", 101};

// Tints the light on Haru's face with the colour of the approaching headlights. A stronger tint would make
// him look like a ghost.
void FaceLight(SceneObject& light, int rarity) {
    const Color tint = RarityColor(rarity), warm = ParseColor("#FFE2C4");
    Lamp(light, {0.8f, 1.9f, 2.2f}, warm + (tint - warm) * 0.4f, 1.3f);
}

CutScene::Actor& Haru(SceneObject& root, CutScene& scene) {
    AddRarityLights(root, root.AddChild("FaceLight"), &FaceLight);
    return scene.Cast(haru, {0, 0, 0}, 0);
}

// Adds bikes that ride towards Haru, one of them ahead. `way` is their movement along the z axis.
void Convoy(SceneObject& root, int bikes, float distance, Curve way) {
    SceneObject& convoy = root.AddChild("Convoy");
    for (int i = 0; i < bikes; ++i) {
        const int row = (i + 1) / 2, side = i % 2 ? 1 : -1;
        Bike(root, convoy, i, {float(row * side) * 1.5f, 0, distance + 2.4f * float(row)}, 180);
    }
    Move(root, "Convoy", "z", std::move(way));
}

}

static const AuthoredTemplate waiting("Gacha_1_1", [](SceneObject& root) {
    CutScene scene(root, 2.8f);
    auto& hero = Haru(root, scene);
    scene.Cut(0, {{-1.5f, 0.8f, 2.4f}, {0, 1.15f, 0}, 38});
    scene.Glide(0, 2.8f, {{-0.75f, 1.35f, 1.75f}, {0, 1.42f, 0}, 34});
    scene.Play(hero, 0, "Listen");
    Lamp(root, {-1.6f, 2.2f, 2}, ParseColor("#FFD9A8"), 1.3f);
    scene.Feel(hero, 1.6f, 1.2f, "surprise");
    Petals(root, 10);
});

static const AuthoredTemplate lights("Gacha_2_1", [](SceneObject& root) {
    CutScene scene(root, 3);
    Haru(root, scene);
    scene.Cut(0, {{-0.85f, 1.62f, -1.7f}, {0.75f, 1.25f, 10}, 38});
    scene.Glide(0, 3, {{-0.6f, 1.5f, -1.45f}, {0.6f, 1.25f, 10}, 34});
    Convoy(root, 7, 58, Curve::EaseInOut(0, -46, 3));
    scene.Sound(0, drawSounds, "se_gacha_come");
});

static const AuthoredTemplate rush("Gacha_3_1", [](SceneObject& root) {
    CutScene scene(root, 1.5f);
    scene.Cut(0, {{3.6f, 0.55f, 9}, {-1.2f, 1, 20}, 50});
    scene.Glide(0, 1.5f, {{3.9f, 0.5f, 9}, {-4, 0.9f, 9}, 50});
    Convoy(root, 7, 27, Curve::Linear(0, -40, 1.5f));
});

static const AuthoredTemplate answer("Gacha_4_1", [](SceneObject& root) {
    CutScene scene(root, 1.7f);
    auto& hero = Haru(root, scene);
    scene.Cut(0, {{0.5f, 1.35f, 1.5f}, {0.05f, 1.45f, 0}, 34});
    scene.Glide(0, 1.7f, {{0.3f, 1.4f, 1.2f}, {0.05f, 1.47f, 0}, 32});
    scene.Play(hero, 0, "BattleIdle");
    scene.Feel(hero, 0.3f, 1.4f, "smile");
    Petals(root, 10);
});

// This shot promises a UR style: beams of light appear in the sky, and Haru is surprised.
static const AuthoredTemplate sign("Gacha_4_2", [](SceneObject& root) {
    CutScene scene(root, 2.6f);
    auto& hero = Haru(root, scene);
    scene.Cut(0, {{0.7f, 0.5f, 2}, {0.1f, 1.5f, 0}, 44});
    scene.Glide(0, 2.6f, {{0.45f, 0.6f, 2.3f}, {0.1f, 1.55f, 0}, 46});
    scene.Play(hero, 0, "Startle");
    scene.Feel(hero, 0.2f, 2.2f, "surprise");
    Appear(root, SkyBeams(root), 0.5f);
    scene.Sound(0.3f, drawSounds, "se_gacha_sign");
    Petals(root, 60);
});

// The bikes stop in front of Haru.
static const AuthoredTemplate halt("Gacha_6_1", [](SceneObject& root) {
    CutScene scene(root, 1.8f);
    Haru(root, scene);
    scene.Cut(0, {{-1.6f, 2.1f, -2.9f}, {0.4f, 0.9f, 6}, 42});
    scene.Glide(0, 1.8f, {{-1.1f, 1.8f, -2.4f}, {0.4f, 1, 6}, 42});
    Convoy(root, 7, 26, Curve::EaseInOut(0, -20, 1.4f));
    scene.Sound(0.8f, drawSounds, "se_gacha_halt");
});

// Ten bikes in a row switch on their headlights, one after the other: one for each style that the player has
// won.
static const AuthoredTemplate row("Gacha_7_1", [](SceneObject& root) {
    constexpr int bikes = 10;
    constexpr float step = 1.7f, first = 0.25f, each = 0.2f;
    CutScene scene(root, 3.6f);
    scene.Cut(0, {{-step * 5, 1.25f, 0.2f}, {-step * 3.6f, 1, 6}, 40});
    scene.Glide(0, first + bikes * each, {{step * 3, 1.25f, 0.2f}, {step * 3.6f, 1, 6}, 40});
    scene.Glide(2.4f, 1.2f, {{0, 1.9f, -4.6f}, {0, 0.9f, 6}, 50});
    for (int i = 0; i < bikes; ++i) {
        const float aside = (float(i) - 4.5f) * step;
        SceneObject& bike = Bike(root, root, i, {aside, 0, 6 + 0.035f * aside * aside}, 180 - aside * 2);
        Appear(root, *bike.Find("Headlight"), first + each * float(i));
        scene.Sound(first + each * float(i), drawSounds, "se_gacha_switch");
    }
});

static const AuthoredTemplate alone("Gacha_7_3", [](SceneObject& root) {
    CutScene scene(root, 2.2f);
    scene.Cut(0, {{-1.5f, 0.6f, 1.8f}, {0, 0.95f, 6}, 38});
    scene.Glide(0, 2.2f, {{-0.5f, 0.9f, 2.8f}, {0, 1.05f, 6}, 34});
    SceneObject& light = *Bike(root, root, 0, {0, 0, 6}, 180).Find("Headlight");
    Appear(root, light, 0.7f);
    scene.Sound(0.7f, drawSounds, "se_gacha_switch");
});

// A close-up of the first bike.
static const AuthoredTemplate near("Gacha_7_2", [](SceneObject& root) {
    CutScene scene(root, 2);
    scene.Cut(0, {{1.7f, 0.45f, 3.2f}, {0, 0.95f, 6}, 34});
    scene.Glide(0, 2, {{0.5f, 0.7f, 3.6f}, {0, 1, 6}, 34});
    Bike(root, root, 0, {0, 0, 6}, 180);
    scene.Sound(0, drawSounds, "se_gacha_pass");
});

// The camera moves into a bike's headlight, which shines in the colour of the drawn style's rarity. If
// `before` isn't 0, the light first flickers in the colour of the lower rarity `before`. When the light
// then changes, the sound for the style's rarity `after` is played.
template <int before, int after> static void Promotion(SceneObject& root) {
    constexpr float change = before ? 0.9f : 0.2f, seconds = change + 0.9f;
    CutScene scene(root, seconds);
    scene.Cut(0, {{0.5f, 0.7f, 3.6f}, {0, 1, 6}, 34});
    scene.Glide(0, seconds, {{0.05f, 0.93f, 4.6f}, {0, 0.93f, 6}, 26});
    SceneObject& bike = Bike(root, root, 0, {0, 0, 6}, 180);
    if (before) {
        SceneObject& light = Headlight(bike, before);
        for (float flash : {0.0f, 0.42f, 0.6f, 0.74f})
            Appear(root, light, flash, flash == 0 ? 0.36f : 0.08f);
        scene.Sound(change, drawSounds, fmt::format("se_gacha_light_{}", after).c_str());
    }
    Appear(root, *bike.Find("Headlight"), change);
}
static const AuthoredTemplate known("Gacha_8_1", &Promotion<0, 0>);
static const AuthoredTemplate higher("Gacha_8_4", &Promotion<1, 2>);
static const AuthoredTemplate highest("Gacha_8_5", &Promotion<1, 3>);
static const AuthoredTemplate highestOfHigh("Gacha_8_6", &Promotion<2, 3>);
