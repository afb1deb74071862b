/*
 * Opens a small field with floors, light, camera, world managers and HUD, and runs characters in
 * it. `Playground` opens the scene first and then takes its references from it. Loading is
 * asynchronous, so `Run` and `AddCharacter` play frames until their results are there.
 * `UseCameraRig` needs the field to be open, because it hands the field's existing camera to the
 * rig.
 */
#include "tests/support/Playground.h"

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Build.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/main/CameraController.h"
#include "game/world/ModelGenerator.h"

using namespace engine;
using namespace solvane;

// Adds one strip of ground. The tag and the object's name are both `kind`, and `x` is the middle
// of the strip.
static void AddFloor(SceneObject& ground, const char* kind, Color color, float x) {
    constexpr glm::vec3 size = {8, 0.2f, 24};
    SceneObject& floor = ground.AddChild(kind);
    floor.tag = kind;
    floor.layer = Layers::Number("BG");
    // Lowered by half its thickness, 0.1, so that the top lies exactly at height 0, where
    // characters stand.
    floor.transform.SetPosition({x, -size.y / 2, 0});
    floor.Add<BoxCollider>().size = size;
    floor.Add<MeshRenderer>().Set(forms::Box(size), std::make_shared<Material>(color));
}

// If something in the field begins to read another master table, that table's name must be added
// here.
void UseFieldContent() {
    UseMasterContent({"FreeNpcGroupMaster",
                      "FreeNpcMaster",
                      "FreeNpcSeamlessGroupMaster",
                      "FreeNpcSeamlessMessageMaster",
                      "FreeNpcSpecifiedStyleMaster",
                      "FreeTalkTableMaster",
                      "FreeTalkMaster",
                      "FreeTalkMessageGroupMaster",
                      "FreeTalkMessageMaster",
                      "SeamlessFieldMessageGroupMaster",
                      "SeamlessFieldMessageMaster",
                      "AnotherCharacterMaster",
                      "CharacterMaster",
                      "CharacterGalleryMaster",
                      "CharacterCostumeMaster",
                      "ConCharacterGroupMaster",
                      "CostumeModelMaster",
                      "StyleMaster",
                      "EnemyDataMaster",
                      "EnemyStatusMaster",
                      "EnemySkillSetMaster",
                      "SkillMaster",
                      "SkillSetMaster",
                      "SkillEffectGroupMaster",
                      "AbilityMaster",
                      "AbilityEffectGroupMaster",
                      "StatusEffectMaster",
                      "ReferenceEffectMaster",
                      "BossBuffEffectDirectionMaster",
                      "CharacterSpecialGaugeMaster",
                      "GenerateDynamicPointMaster",
                      "FreemodeItemEffectMaster"});
}

Scene& OpenPlayField() {
    UseFieldContent();
    return Scene::Open("Field", [](Scene& scene) {
        // Added only if there is none yet, because the field can also be opened in a running game
        // that already has this manager.
        if (!ResidentResourcesManager::instance())
            scene.Add("Resident").Add<ResidentResourcesManager>().auto_blink_data_ref =
                "character/AutoBlinkData";
        SceneObject& ground = scene.Add("Ground");
        // The strips are 8 wide and their middles are 8 apart, so they touch without gaps and
        // cover x from -12 to 12.
        AddFloor(ground, "Stone", {0.62f, 0.64f, 0.68f, 1}, -8);
        AddFloor(ground, "Wood", {0.66f, 0.52f, 0.40f, 1}, 0);
        AddFloor(ground, "Grass", {0.46f, 0.60f, 0.38f, 1}, 8);

        SceneObject& sun = scene.Add("Sun");
        sun.transform.SetRotation(LookRotation({-0.5f, -1, -0.6f}));
        sun.Add<Light>().intensity = 0.9f;
        SceneObject& eye = scene.Add("Camera");
        eye.transform.SetPosition({0, 2.2f, 7});
        // Looks at a point 0.9 above the origin, the place where `AddCharacter` puts a character
        // by default.
        eye.transform.LookAt({0, 0.9f, 0});
        auto& camera = eye.Add<Camera>();
        camera.fieldOfView = 35;
        camera.background = {0.62f, 0.74f, 0.86f, 1};

        parts::AddWorld(scene);
        AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(scene).GetRequired<PlayerUI>().Load();
    });
}

// Finds a component by the name of its object. The object must exist, as the result of `Find` is
// used without a check.
template <class T> static T& In(Scene& scene, const char* name) { return scene.Find(name)->GetRequired<T>(); }

void UseCameraRig() {
    Scene& field = *Scene::FindOpen("Field");
    // The rig is built around the camera that the field already has, so `Playground::camera`
    // remains the one in use.
    const Template rig("CameraRig", [&](SceneObject& root) {
        parts::CameraRig(root, field.Find("Camera")->GetRequired<Camera>());
    });
    PlayerUI::instance()->camera_controller = rig.Instantiate(field).Get<CameraController>();
}

// The initializers depend on their order: `OpenPlayField` runs while `objects` is initialized,
// `spawner` comes from `objects`, and `camera` is looked up in the scene that is open by then.
// `GameState` comes before them all, because a scene needs a running game.
Playground::Playground(EngineOptions options)
    : GameState({}, std::move(options)), objects(In<ObjectManager>(OpenPlayField(), "World")),
      spawner(*objects.object_generator), camera(In<Camera>(*Scene::FindOpen("Field"), "Camera")) {
    // Nobody waits for this task. It can proceed during the frames that `Run` plays for the battle
    // assets.
    ResidentResourcesManager::instance()->LoadInitializeResources().Forget();
    Run(BattleManager::instance()->battle_data_assessor->LoadAsyncAssets());
}

void Playground::Play(double seconds) {
    // Both calls get the same seconds, so that the world's objects and the engine advance
    // together.
    objects.PlayableUpdate(float(seconds));
    engine.Step(seconds);
}

PawnObject& Playground::AddCharacter(int style_id, glm::vec3 position) {
    auto parameter = std::make_shared<const FieldObjectParameter>();
    // `Run` plays frames until the pawn exists. The generator below needs it, both as the parent
    // of the model and in the callback.
    const Ref<PawnObject> pawn =
        Run(objects.CreateObject<PawnObject>(parameter, ObjectGroup::Player, position));
    pawn->model_generator = Make<ModelGenerator>(
        pawn->object(), ModelGenerator::Completed(pawn.Get(), [pawn](ModelGenerator&, SceneObject& model) {
            pawn->BindModel(model);
            pawn->AddIkLookAt();
        }));
    // Called after the generator is stored in the pawn, which keeps it alive while the model
    // loads.
    pawn->model_generator->CreateModel(style_id, ModelGenerator::CostumeParameters());
    // There is no base bone before the callback has bound the model, so this waits for the
    // callback too.
    while (!pawn->GetBaseBone())
        Play();
    return *pawn;
}
