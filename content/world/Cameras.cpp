#include "content/world/World.h"

#include "engine/audio/SoundPlayer.h"
#include "engine/cameras/CameraObstacles.h"
#include "engine/cameras/OccluderFader.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/battle/flow/BattleFinishCamera.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/SVCameraComposer.h"
#include "game/field/main/SVCameraFramingTransposer.h"
#include "game/platform/GameDefine.h"

namespace solvane::parts {

// Moves the camera in front of walls that would hide the player. Walls in `fading` move the camera only up to
// a minimum distance from the player. If such a wall still hides the player, OccluderFader fades the wall.
// Characters never move the camera, as OccluderFader fades them.
static void KeepsOffWalls(SceneObject& camera) {
    auto& walls = camera.Add<CameraObstacles>();
    walls.layers = Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    walls.fading = Layers::Mask({GameDefine::WAll_01_LAYER});
}

// The camera that follows the player during a lock-on. The player is a little below the middle of the
// screen. CameraController sets what the camera looks at.
static const std::shared_ptr<const Template>& LockOnCamera() {
    static const auto made = std::make_shared<const Template>("LockOnCamera", [](SceneObject& root) {
        auto& camera = root.Add<VirtualCamera>();
        camera.lens.fieldOfView = 45;
        camera.inheritsPosition = true;
        auto& aim = root.Add<SVCameraComposer>();
        aim.m_ScreenY = 0.46f;
        aim.m_DeadZoneHeight = 0.12f;
        auto& body = root.Add<SVCameraFramingTransposer>();
        body.m_CameraDistance = 5;
        // Keep the character above the HP gauge at the screen's lower edge, even when the character lies on
        // the ground.
        body.m_ScreenY = 0.56f;
        body.m_DeadZoneWidth = 0.08f;
        body.m_DeadZoneHeight = 0.06f;
        body.m_XDamping = body.m_YDamping = body.m_ZDamping = 0.5f;
        KeepsOffWalls(root);
    });
    return made;
}

static FreeLookCamera& FreeCamera(SceneObject& root) {
    SceneObject& object = root.AddChild("FreeLook");
    auto& camera = object.Add<FreeLookCamera>();
    camera.inheritsPosition = true;
    constexpr const char* names[] = {"TopRig", "MiddleRig", "BottomRig"};
    for (size_t ring = 0; ring < camera.rigs.size(); ++ring) {
        SceneObject& rig = object.AddChild(names[ring]);
        rig.Add<SVCameraComposer>();
        camera.rigs[ring].object = &rig;
    }
    KeepsOffWalls(object);
    return camera;
}

static VirtualCamera& DollyCamera(SceneObject& root) {
    SceneObject& object = root.AddChild("Dolly");
    auto& camera = object.Add<VirtualCamera>();
    camera.priority = GameDefine::MAIN_CAMERA_PRIORITY;
    object.Add<PathBody>().behind = 1;
    object.Add<SVCameraComposer>();
    camera.SetEnabled(false);
    return camera;
}

CameraController& CameraRig(SceneObject& root, Camera& main_camera) {
    auto& brain = main_camera.object().Add<CameraBrain>();
    brain.defaultBlend = {.seconds = 0.6f};
    main_camera.object().Add<OccluderFader>().layers = Layers::Mask({GameDefine::WAll_01_LAYER});
    auto& rig = root.Add<CameraController>();
    rig.main_camera = &main_camera;
    rig.brain = &brain;
    rig.free_look_camera = &FreeCamera(root);
    rig.tracked_dolly = &DollyCamera(root);
    rig.lock_on_camera_obj = LockOnCamera();
    return rig;
}

CameraController& PlayersEye(Scene& scene) {
    SceneObject& eye = scene.Add("Camera");
    auto& camera = eye.Add<Camera>();
    camera.postProcessing = true;
    camera.clearance = 0.3f;
    camera.background = ParseColor("#DCEFF8");
    eye.Add<SoundListener>();
    return CameraRig(scene.Add("CameraRig"), camera);
}

// Adds cameras in a circle around the defeated enemy. They leave room for the victory message below the
// fighters.
static BattleFinishCamera::Cameras Around(SceneObject& root, float height, float distance, float lens) {
    constexpr glm::vec3 middle = {0, 0.5f, 0};
    BattleFinishCamera::Cameras cameras;
    for (int around = 0; around < 360; around += 20) {
        const float angle = glm::radians(float(around));
        SceneObject& object = root.AddChild("Camera");
        object.transform.SetLocalPosition({std::sin(angle) * distance, height, std::cos(angle) * distance});
        object.transform.SetLocalRotation(LookRotation(middle - object.transform.LocalPosition()));
        auto& camera = object.Add<VirtualCamera>();
        camera.lens.fieldOfView = lens;
        cameras.push_back(&camera);
    }
    return cameras;
}

static const AuthoredTemplate finishCamera("Battle/FinishCamera", [](SceneObject& root) {
    auto& cameras = root.Add<BattleFinishCamera>();
    cameras.default_cameras = Around(root, 1.1f, 3.8f, 48);
    cameras.datas = {{.id = 1, .cameras = Around(root, 0.35f, 3.2f, 58)}};
});

}
