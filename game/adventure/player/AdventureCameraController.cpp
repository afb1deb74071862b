/*
 * Carries out the script's camera commands on the story's main view and on the cameras that draw
 * over it. `Execute` switches to the story's view, applies the settings for sub cameras, render
 * texture and effects, and then passes the record to the camera controller that it addresses,
 * which `PlayableUpdate` moves on. `AllCameras` and `Lenses` share one numbering, on which the
 * commands rely. While the story's view is active, `field` holds the field's borrowed camera;
 * switching back, or `End`, lets go of it.
 */
#include "game/adventure/player/AdventureCameraController.h"

#include "engine/cameras/VirtualCamera.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureTalkCamera.h"
#include "game/adventure/player/AdventureCameraEffects.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// Number 0 is the main view, and number i + 1 is `SubCameraList[i]`. `Lenses` must keep the same
// order and length, because `Execute` uses one number for both lists.
std::vector<Ref<AdvFieldCameraController>> AdventureCameraController::AllCameras() const {
    std::vector<Ref<AdvFieldCameraController>> all = {
        controllCamera->object().GetInParents<AdvFieldCameraController>()};
    for (const auto& camera : SubCameraList)
        all.push_back(camera->object().GetInParents<AdvFieldCameraController>());
    return all;
}

std::vector<Ref<Camera>> AdventureCameraController::Lenses() const {
    const auto controller = PlayerCamera();
    // Without a field camera the first entry is null rather than left out. Otherwise the numbers
    // of the sub cameras would shift by one.
    std::vector<Ref<Camera>> all = {controller ? controller->main_camera : nullptr};
    all.insert(all.end(), SubCameraList.begin(), SubCameraList.end());
    return all;
}

void AdventureCameraController::GetCameraObjectActive(bool active) {
    const auto controller = PlayerCamera();
    SceneObject& camera = controllCamera->object();
    // This happens only on a real switch, and before it. A further command while the story's
    // camera is already active doesn't change the controller again.
    if (controller && camera.ActiveSelf() != active) controller->ChangeOnce(0);
    camera.SetActive(active);
    if (!active) return field.reset();
    const auto& characters = object().GetRequired<AdventureCharacters>();
    // The story places these characters on purpose, so the camera must not fade them out.
    controllCamera->cast = {characters.FindFieldBody(AdventureCharacters::PLAYER_ID),
                            characters.FindFieldBody(AdventureCharacters::TALKER_ID),
                            &AdventureManager::instance()->object()};
    // The camera is borrowed once for each stretch of story view. Later commands find `field`
    // filled and keep it.
    if (!field && controller) field.emplace(*controller->main_camera);
}

// Carrying out the script's camera commands

void AdventureCameraController::Execute(std::shared_ptr<const Info> record) {
    AdventureManager::instance()->talkCamera->TalkCameraEnable(false);
    GetCameraObjectActive(!record->dispose);
    if (record->dispose) return;
    ChangeEnableSubCamera(record->subCameraEnable);
    ExecuteRenderTexture(*record);
    OnCameraEffect(record->cameraEffect);
    const auto cameras = AllCameras();
    // The conversion makes a negative number huge, so the one comparison below rejects numbers on
    // both sides of the range. The settings above have been applied even then.
    const size_t number = size_t(record->camera);
    if (number >= cameras.size()) return;
    if (const auto lens = Lenses()[number]; lens && record->viewportRect.enable) {
        const auto& [x, y, width, height] = record->viewportRect.rect;
        lens->viewport = {x, y, width, height};
    }
    // Look up the clip before `record` is moved away below.
    const ClipPtr clip =
        AdventureResourceManager::instance()->CameraAnimClipRessource(record->animationParam.animationName);
    cameras[number]->Execute(std::move(record));
    if (clip) cameras[number]->PlayAnimation(clip);
}

void AdventureCameraController::ChangeEnableSubCamera(const Info::SubCameraEnable& enable) const {
    // There are three entries, so `SubCameraList` must not hold more than three cameras. `None`
    // leaves a camera as it is.
    const Info::EnableType wanted[] = {enable.camera1, enable.camera2, enable.camera3};
    const auto controller = PlayerCamera();
    for (size_t i = 0; i < SubCameraList.size(); ++i) {
        if (wanted[i] == Info::EnableType::None) continue;
        SubCameraList[i]->object().SetActive(wanted[i] == Info::EnableType::Enable);
        if (controller) SubCameraList[i]->CopyLayersAndBackground(*controller->main_camera);
    }
}

void AdventureCameraController::ExecuteRenderTexture(const Info& record) {
    if (record.renderTexture.type == Info::EnableType::None) return;
    const bool is_shown = record.renderTexture.type == Info::EnableType::Enable;
    const auto lenses = Lenses();
    // Detach the texture from all cameras first: this record may choose a different camera from
    // the last one, and just one camera should draw into the texture.
    for (const auto& lens : lenses)
        if (lens) lens->target = nullptr;
    image->object().SetActive(is_shown);
    if (!is_shown) {
        texture = nullptr;
        rawImage->sprite = {};
        return;
    }
    const size_t number = size_t(record.camera);
    // The texture is kept between commands and takes its size from `rawImage` when it is created.
    // A new size takes effect only after a command has disabled the texture.
    if (!texture) texture = SystemUtility::CreateRenderTexture(rawImage->rect().ActualSize(), 1);
    rawImage->sprite.picture = texture;
    if (record.viewportRect.enable) {
        const auto& [x, y, width, height] = record.renderTexture.rect;
        // The two rectangles count y from opposite edges. A y of 0.1 with a height of 0.5 becomes
        // 1 - 0.1 - 0.5 = 0.4.
        rawImage->sprite.part = {{x, 1 - y - height}, {width, height}};
    }
    if (number < lenses.size() && lenses[number]) lenses[number]->target = texture;
    ShowFrame(record.renderTexture.sprite).Forget();
}

// Takes the name by value, because the coroutine may still be waiting after `ExecuteRenderTexture`
// has returned. If the load yields no picture, the present frame stays.
Task<> AdventureCameraController::ShowFrame(std::string sprite) {
    if (sprite.empty()) co_return;
    if (auto picture = co_await frame_request.Await(LoadAsset<Picture>(sprite).WhenLoaded()))
        image->sprite = {*picture};
}

void AdventureCameraController::OnCameraEffect(const Info::CameraEffect& effect) const {
    if (effect.Enable == Info::EnableType::None) return;
    const bool is_on = effect.Enable == Info::EnableType::Enable;
    for (const auto& lens : Lenses())
        if (lens) lens->postProcessing = is_on;
    // Switching off leaves the profile untouched, so its effects return when a later command
    // enables them again.
    if (!is_on) return;
    if (!volume) return log::Error("カメラエフェクトの設定に必要なVolumeが設定されていません");
    // `End` drops the profile, so a new story starts without the effects of the last one.
    if (!volume->profile) volume->profile = std::make_shared<EffectsProfile>();
    ExecutePostEffect(effect, *volume->profile);
}

// Updating and ending

void AdventureCameraController::PlayableUpdate(float in_delta_time) {
    for (const auto& camera : AllCameras())
        camera->PlayableUpdate(in_delta_time);
}

void AdventureCameraController::Finish() {
    for (const auto& camera : AllCameras())
        camera->Finish();
}

void AdventureCameraController::CameraSkip() {
    for (const auto& camera : AllCameras())
        camera->SkipAnimation();
}

// Also runs from `OnRemove`, when the manager or the scene's objects may already be gone, hence
// the checks.
void AdventureCameraController::End() {
    const auto manager = AdventureManager::instance();
    if (manager && manager->talkCamera) manager->talkCamera->TalkCameraEnable(false);
    if (volume) volume->profile = nullptr;
    if (image) image->object().SetActive(false);
    for (const auto& camera : SubCameraList)
        if (camera) camera->object().SetActive(false);
    if (controllCamera) GetCameraObjectActive(false);
    // Needed for the case that `controllCamera` is gone and the call above was skipped.
    field.reset();
}

}
