/*
 * Registers the shots that present a won character. The shots `line` and `standing` put a camera
 * at draw_stage and surround the character with the effects for a rarity, built by Around. The
 * entrances instead use a CutScene, in which animations, camera cuts and sounds follow one
 * timetable. Move finds its children by name, so "Eye" and "Turning" must be spelled alike where
 * they are created and where they are animated.
 */
#include "content/cutscene/CutScene.h"
#include "content/gacha/Draw.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Build.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/platform/SceneHelpers.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;
using namespace solvane::parts;

namespace {

// A background of three colours, so large that its edges are never seen.
MeshData Wall(Color top, Color middle, Color bottom) {
    MeshData wall;
    // Each height adds a left and a right corner: 0 and 1 are the bottom, 2 and 3 the middle, 4
    // and 5 the top. The triangles below rely on this order, and the colours blend from row to
    // row.
    for (auto [height, color] : {std::pair(-4.4f, bottom), {-0.3f, middle}, {4.0f, top}})
        for (float aside : {-9.0f, 9.0f}) {
            wall.vertices.push_back({aside, height, 4});
            wall.colors.push_back(color);
        }
    wall.triangles = {0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3};
    wall.MakeNormals();
    return wall;
}

// Stretches round glows into long beams that cross at the centre. Each beam reaches out both ways,
// so half a turn is enough for all of them: with a count of 6 they are 30 degrees apart and look
// like 12 rays. Narrow and wide beams alternate.
MeshData Rays(int count, Color color) {
    MeshData rays;
    for (int ray = 0; ray < count; ++ray) {
        MeshData beam;
        AddGlow(beam, {0, 0, 0}, 1, color);
        rays.Add(beam, glm::scale(
                           glm::rotate(glm::mat4(1), glm::pi<float>() * float(ray) / float(count), {0, 0, 1}),
                           {0.2f + 0.16f * float(ray % 2), 7, 1}));
    }
    return rays;
}

void Sparks(SceneObject& root, Color color, float rate) {
    SceneObject& floor = root.AddChild("Sparks");
    floor.transform.SetLocalPosition({0, -1.3f, 0.3f});
    // The sparks rise. The tiny z part keeps the direction from being exactly parallel to the up
    // axis, where a look rotation isn't defined.
    floor.transform.SetLocalRotation(LookRotation({0, 1, 0.001f}));
    auto& sparks = floor.Add<ParticleSystem>();
    sparks.loop = true;
    sparks.shape = ParticleSystem::Shape::Ball;
    sparks.radius = 1.6f;
    sparks.rate = rate;
    sparks.lifetime = {1.4f, 2.6f};
    sparks.speed = {0.5f, 1.3f};
    sparks.size = {0.015f, 0.05f};
    sparks.spread = 10;
    sparks.colorOverLifetime = Gradient::Between(Color(1), Faded(color, 0));
}

// Adds the effects around the character that the player has won. Higher rarities have more effects.
void Around(SceneObject& light, int rarity) {
    constexpr const char* walls[][3] = {{"#0B1738", "#2B5CA8", "#101C40"},
                                        {"#3A160C", "#C4701C", "#43200E"},
                                        {"#140A3C", "#7A2BB8", "#1F0E4A"}};
    // The rarity must be 1, 2 or 3, because it picks the row of the table directly.
    const auto& [top, middle, bottom] = walls[rarity - 1];
    const Color color = RarityColor(rarity);
    auto& wall = light.AddChild("Wall").Add<MeshRenderer>();
    const auto paint = std::make_shared<Material>(Color(1));
    paint->lit = false;
    paint->doubleSided = true;
    wall.Set(Wall(ParseColor(top), ParseColor(middle), ParseColor(bottom)), paint);
    // The rays have a parent at their own centre, so that turning it about z spins them in place.
    // It stands at z 3.4, just in front of the wall at 4.
    SceneObject& rays = light.AddChild("Turning");
    rays.transform.SetLocalPosition({0.42f, -0.1f, 3.4f});
    // R, SR and UR get 6, 9 and 12 rays, and the strength rises from 0.16 to 0.24. UR also gets
    // five rays in the colour of SR, which turn along with the others.
    Glow(rays, "Rays", Rays(3 + 3 * rarity, Shade(color, 0.12f + 0.04f * float(rarity))));
    if (rarity == 3) Glow(rays, "Gold", Rays(5, Shade(RarityColor(2), 0.3f)));
    MeshData halo;
    AddGlow(halo, {0.12f, -0.15f, 1}, 1.4f, Shade(color, 0.5f));
    Glow(light, "Halo", std::move(halo));
    // The rates are 6, 32 and 48 sparks per second.
    Sparks(light, color, rarity == 1 ? 6 : 16 * float(rarity));
    // Light on the edges of hair and shoulders
    for (float side : {-1.0f, 1.0f}) {
        auto& edge = light.AddChild("Edge").Add<Light>();
        // The character faces negative z, so these lights stand behind the shoulders, one on each
        // side.
        edge.transform().SetLocalPosition({1.4f * side, 0.7f, 1.3f});
        edge.layers = Layers::Mask({"MenuLighting"});
        edge.range = 4.5f;
        edge.color = glm::mix(color, Color(1), 0.35f);
        edge.intensity = 1.7f;
    }
    // This comes last, once the children exist, because the camera of LookAtStage draws only this
    // layer.
    SystemUtility::SetObjectToMenuLightingLayer(light);
}

// Adds a camera that looks at the character won in the gacha. `from` is the camera's offset from the
// character's head.
void LookAtStage(SceneObject& root, glm::vec3 from, float lens) {
    root.transform.SetLocalPosition(draw_stage);
    // The camera and the effects share this parent, so moving it to another height keeps the
    // background in line with the camera.
    SceneObject& head = root.AddChild("AtHead");
    SceneObject& eye = head.AddChild("Eye");
    eye.transform.SetLocalPosition(from);
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = lens;
    // The wall at z 4 is well within 30, and the quay, 900 higher, is far outside it.
    camera.farPlane = 30;
    AddRarityLights(root, head.AddChild("Around"), &Around);
    camera.layers = Layers::Mask({"MenuLighting"});
}

}

// A close-up of the character's eyes, while the character says a line.
static const AuthoredTemplate line("Gacha_9_1", [](SceneObject& root) {
    LookAtStage(root, {-0.2f, 0.02f, -1.9f}, 25);
    Move(root, "Eye", "x", Curve::EaseInOut(0, 0.1f, 3));
    Move(root, "Turning", "rz", Curve::Linear(0, 20, 3));
});

static const AuthoredTemplate standing("Gacha_10_1", [](SceneObject& root) {
    LookAtStage(root, {-0.36f, -0.23f, -2.9f}, 30);
    Move(root, "Eye", "z", Curve::EaseInOut(1.1f, 0, 0.7f));
    // The rays turn for a whole minute, long after the camera has come to rest at 0.7 seconds,
    // because the result can stay on the screen for a while.
    Move(root, "Turning", "rz", Curve::Linear(0, 240, 60));
});

// The characters' entrances after a draw of the highest rarity, UR

static void ComeFromDark(SceneObject& root) {
    auto& dark = ui::Fill(ui::Screen(root.AddChild("Dark")), "Dark", Color(0, 0, 0, 1));
    // The black sheet covers the whole screen, so it must not catch taps meant for what lies
    // below.
    dark.hittable = false;
    // The player must already exist, so Entrance creates its CutScene before it calls
    // ComeFromDark.
    auto& sequence = root.GetRequired<SequencePlayer>();
    sequence.AddClip<AdvPlayableClip_RenderOut>("Dark", 0, 0.5f);
    sequence.Bind("Dark", &dark);
}

// The character gathers strength, strikes and then poses.
static void Entrance(SceneObject& root, const CutScene::Look& look, const char* blow, const char* pose) {
    // Three parts start at 0, 1.1 and 2.2 seconds. Each new animation begins together with a
    // camera cut, which hides the jump between poses. The last glide and the smile both end at
    // 3.7, the shot's length, so a change to one of these times affects the others.
    CutScene scene(root, 3.7f);
    ComeFromDark(root);
    auto& hero = scene.Cast(look, {0, 0, 0}, 0);
    scene.Play(hero, 0, "ChargeHold");
    scene.Feel(hero, 0, 2.2f, "anger");
    scene.Cut(0, {{-1.2f, 0.75f, 1.7f}, {0, 0.95f, 0.1f}, 40});
    scene.Glide(0, 1.1f, {{0.8f, 0.95f, 1.5f}, {0, 1.02f, 0.1f}, 38});
    scene.Sound(0, "Sound/battle", "se_btl_charge_complete");
    scene.Play(hero, 1.1f, blow);
    scene.Cut(1.1f, {{0.9f, 0.5f, 2.4f}, {0, 1.05f, 0.2f}, 44});
    scene.Glide(1.1f, 1.1f, {{0.5f, 0.6f, 2}, {0, 1.1f, 0.2f}, 42});
    scene.Sound(1.5f, "Sound/battle", "se_btl_special");
    scene.Play(hero, 2.2f, pose);
    scene.Feel(hero, 2.3f, 1.4f, "smile");
    scene.Cut(2.2f, {{-0.8f, 0.7f, 2.2f}, {0, 1.15f, 0}, 42});
    scene.Glide(2.2f, 1.5f, {{-0.3f, 1, 1.8f}, {0, 1.2f, 0}, 42});
    // The beams appear just before the sound of the blow at 1.5. Appear shortens its default of
    // 1000 seconds to the 2.25 that are left.
    Appear(root, SkyBeams(root), 1.45f);
    Lamp(root, {-1.2f, 1.9f, 2.4f}, Color(1), 1.6f);
    Petals(root, 60);
}

// The numbers in the name match the look: c102_1002 belongs to "bone_102" and 1002. Change them
// together.
static const AuthoredTemplate winterSky("Gacha_09_02 _TL_c102_1002", [](SceneObject& root) {
    Entrance(root, {"bone_102", 1002}, "ChargeBlow", "PartyStrike");
});
static const AuthoredTemplate dusk("Gacha_09_02 _TL_c401_4001", [](SceneObject& root) {
    Entrance(root, {"bone_401", 4001}, "Kick2", "PartyHop");
});
