/*
 * Builds a small 3D scene with a street, a sun, the battle area and a dressed character, and
 * photographs it from two viewpoints. The camera renders into a texture that the gallery's
 * background displays, so the 3D view ends up in the ordinary pictures.
 */
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/battle/flow/BattleArea.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static SceneObject& AddStreet(Scene& scene) {
    constexpr glm::vec3 size = {60, 0.2f, 60};
    SceneObject& street = scene.Add("Street");
    street.layer = Layers::Number("BG");
    // The box is centred on its position, so lowering it by half its thickness, 0.1, puts the top
    // surface at height 0, where the player stands.
    street.transform.SetPosition({0, -size.y / 2, 0});
    street.Add<BoxCollider>().size = size;
    street.Add<MeshRenderer>().Set(forms::Box(size), std::make_shared<Material>(ParseColor("#5B6069")));
    SceneObject& sun = scene.Add("Sun");
    sun.transform.SetRotation(LookRotation({-0.5f, -1, -0.6f}));
    sun.Add<Light>().intensity = 0.9f;
    return street;
}

// The edge of the battle area as a player near it sees it, and the whole area from above.
static const Exhibit battleArea("battle-area", [](Gallery& gallery) {
    UseMasterContent({"AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "StyleMaster"});
    Scene& scene = *gallery.column->object().scene();
    AddStreet(scene);
    SceneObject& eye = scene.Add("Camera");
    auto& camera = eye.Add<Camera>();
    camera.background = ParseColor("#A9C8E6");
    camera.fieldOfView = 40;
    camera.target = SystemUtility::CreateRenderTextureFromScreen(1);
    auto& shown = *gallery.background;
    // White leaves the camera's picture untinted.
    shown.color = Color(1);
    shown.sprite = {camera.target};
    AuthoredTemplate::Find("Battle/BattleArea")
        ->Instantiate(scene)
        .GetRequired<BattleArea>()
        .SetAreaRange(20);

    SceneObject& player = scene.Add("Player");
    player.transform.SetPosition({0, 0, 8.6f});
    // The callback sets this flag by reference when the model is ready, and the loop below waits
    // for it so that the character isn't missing from the pictures.
    bool is_dressed = false;
    auto model = Make<ModelGenerator>(player, [&](ModelGenerator&, SceneObject&) { is_dressed = true; });
    model->CreateModel(1001, ModelGenerator::CostumeParameters());
    gallery.game.Until([&] { return is_dressed; });
    for (auto [name, from, at] : {std::tuple("near", glm::vec3(-1.5f, 2, 3.5f), glm::vec3(0.5f, 0.9f, 9)),
                                  {"above", {0, 14, -16}, {0, 0, 0}}}) {
        // The position is set before LookAt, since the direction depends on where the camera
        // stands. The near view looks from z 3.5 past the player at 8.6 towards z 9.
        eye.transform.SetPosition(from);
        eye.transform.LookAt(at);
        gallery.Take(name);
    }
});
