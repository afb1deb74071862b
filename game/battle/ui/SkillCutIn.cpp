/*
 * Places a cut-in at a character, plays it with its own camera and ends it through one shared
 * path, CutInEnd. The base class keeps the playing state, the camera and the HUD in step. The
 * variants differ in what triggers the end: a sequence that stops, or a countdown that runs out in
 * OnLateFrame.
 */
#include "game/battle/ui/SkillCutIn.h"

#include "engine/animation/SpringBones.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/world/PawnObject.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

void SkillCutIn::Play(Callback<> in_end) {
    anim_end = std::move(in_end);
    is_playing = true;
    if (auto hud = PlayerUI::instance()) {
        // Only hide the HUD here, never show it: another cut-in may have hidden it.
        if (!is_player_ui_canvas_enabled) hud->SetCanvasEnabled(false);
        // Show the same sky as the main camera.
        if (cinema_camera && hud->camera_controller)
            cinema_camera->background = hud->camera_controller->main_camera->background;
    }
    ShowCamera();
}

void SkillCutIn::SetCameraPriority(int in_priority) {
    priority = in_priority;
    ShowCamera();
}

void SkillCutIn::SetCullingMask(const Camera& in_main_camera) {
    if (cinema_camera) cinema_camera->CopyLayersAndBackground(in_main_camera);
}

// Called after each change of is_playing or priority, so Play and SetCameraPriority may come in
// either order.
void SkillCutIn::ShowCamera() {
    if (cinema_camera) cinema_camera->SetEnabled(is_playing && priority > GameDefine::MAIN_CAMERA_PRIORITY);
}

void SkillCutIn::SetLookAt(PawnObject& in_pawn) {
    transform().SetPosition(in_pawn.transform().Position());
    transform().SetRotation(in_pawn.transform().Rotation());
}

void SkillCutIn::CutInEnd() {
    // The flag is cleared before anything else, because OnCutInEnd can stop the sequence, whose
    // stopped event calls this method again. That nested call returns here.
    if (!std::exchange(is_playing, false)) return;
    OnCutInEnd();
    ShowCamera();
    if (auto hud = PlayerUI::instance(); hud && !is_player_ui_canvas_enabled) hud->SetCanvasEnabled(true);
    // The callback runs when the camera is off and the HUD has been restored. The object is
    // removed last, as the steps before still use its members.
    std::exchange(anim_end, nullptr)();
    if (is_auto_destroy) SceneObject::Remove(&object());
}

// SkillCutInTimeLine

static Ref<Object> PartOf(PawnObject& pawn, SkillCutInTimeLine::BindingType type) {
    using enum SkillCutInTimeLine::BindingType;
    // A missing voice component or base bone gives null, the same value that OnCutInEnd uses to
    // unbind a track.
    switch (type) {
    case Anim:
        return pawn.GetAnimator();
    case Face:
        return pawn.GetFaceMesh();
    case Voice:
        return pawn.GetVoiceComponent() ? pawn.GetVoiceComponent()->audio_source : nullptr;
    case SpringBone:
        return pawn.GetBaseBone() ? pawn.GetBaseBone()->Get<SpringBones>() : nullptr;
    case Pawn:
        return &pawn;
    }
    return nullptr;
}

void SkillCutInTimeLine::OnCreate() {
    director->stopped.Add(this, [this](bool) { CutInEnd(); });
}

void SkillCutInTimeLine::Play(Callback<> in_end) {
    // The base must set is_playing first. Otherwise a sequence that stops at once would find
    // CutInEnd doing nothing, and the callback would not run.
    SkillCutIn::Play(std::move(in_end));
    director->Play();
}

void SkillCutInTimeLine::SetLookAt(PawnObject& in_pawn) {
    SkillCutIn::SetLookAt(in_pawn);
    for (const BindingData& data : binding_data_list)
        director->Bind(data.track_name, PartOf(in_pawn, data.binding_type));
}

void SkillCutInTimeLine::OnCutInEnd() {
    director->Stop();
    for (const BindingData& data : binding_data_list)
        director->Bind(data.track_name, nullptr);
}

// SkillCutInVirtualCamera

void SkillCutInVirtualCamera::SetLookAt(PawnObject& in_pawn) {
    SkillCutIn::SetLookAt(in_pawn);
    target = &in_pawn;
}

void SkillCutInVirtualCamera::OnLateFrame() {
    if (!IsPlaying()) return;
    if (cut_in_emd_time <= 0) return CutInEnd();
    // Counts the field itself down, so GetPlayEndTime returns the time that is left. With 1 second
    // and frames of 0.4 seconds, 0.6, 0.2 and -0.2 remain, and the fourth frame ends the cut-in.
    cut_in_emd_time -= Time::Delta();
    if (!target) return;
    for (const auto& camera : look_at_camera_list)
        camera->transform().LookAt(target->transform().Position());
}

}
