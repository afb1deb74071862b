#include "game/battle/ui/SkillCutIn.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/world/PawnObject.h"

namespace solvane {

void SkillCutIn::Play(Callback<> in_end) {
    anim_end = std::move(in_end);
    if (auto hud = PlayerUI::instance()) hud->SetCanvasEnabled(is_player_ui_canvas_enabled);
}

void SkillCutIn::CutInEnd() {
    if (auto hud = PlayerUI::instance()) hud->SetCanvasEnabled(true);
    std::exchange(anim_end, nullptr)();
    if (is_auto_destroy) SceneObject::Remove(&object());
}

void SkillCutInTimeLine::Play(Callback<> in_end) {
    SkillCutIn::Play(std::move(in_end));
    rig.emplace(object());
    time = 0;
    is_playing = true;
    ShowCamera();
}

void SkillCutInTimeLine::SetCameraPriority(int in_priority) {
    priority = in_priority;
    ShowCamera();
}

void SkillCutInTimeLine::SetLookAt(PawnObject& in_pawn) {
    transform().SetPosition(in_pawn.transform().Position());
    transform().SetRotation(in_pawn.transform().Rotation());
}

void SkillCutInTimeLine::SetCullingMask(const Camera& in_main_camera) {
    if (!cinema_camera) return;
    cinema_camera->layers = in_main_camera.layers;
    cinema_camera->background = in_main_camera.background;
    cinema_camera->postProcessing = in_main_camera.postProcessing;
}

void SkillCutInTimeLine::ShowCamera() {
    if (cinema_camera) cinema_camera->SetEnabled(is_playing && priority > GameDefine::MAIN_CAMERA_PRIORITY);
}

void SkillCutInTimeLine::OnFrame() {
    if (!is_playing) return;
    time += Time::Delta();
    if (time < GetPlayEndTime()) {
        pose = rig->Rest();
        rig->Sample(*sequence, time, pose);
        return rig->Apply(pose);
    }
    is_playing = false;
    ShowCamera();
    CutInEnd();
}

}
