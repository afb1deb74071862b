/*
 * Plays a crowd model's animations and sets its opacity, either on request or, for a model that
 * stands alone, from the distance to the camera's target.
 */
#include "game/field/free/BackgroundModelObject.h"

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

void BackgroundModelObject::SetAnimation(const std::string& in_name) { simple_animation->Play(in_name); }

bool BackgroundModelObject::IsExistAnimation(const std::string& in_name) const {
    return simple_animation->HasState(in_name);
}

void BackgroundModelObject::SetOpacity(float in_opacity) {
    if (!look_) {
        // Made on first use and shared by the renderers, so later calls only change the value.
        look_ = std::make_shared<Properties>();
        for (const auto& renderer : mesh_renderers)
            if (renderer) renderer->properties = look_;
    }
    look_->SetFloat("_Alpha", in_opacity);
}

void BackgroundModelObject::OnStart() { object().SetActive(false); }

void BackgroundModelObject::OnFrame() {
    if (is_npc_manager_child) return;
    const auto camera = PlayerCamera();
    if (!camera) return;
    constexpr float hidden = 2;
    const auto& player = camera->GetTarget();
    // Opacity is 0 up to a distance of 2, 0.5 at 2.5, and 1 from 3 on. Without a target the
    // distance counts as 3.
    const float away =
        player ? glm::distance(player->transform.Position(), transform().Position()) : hidden + 1;
    SetOpacity(std::clamp(away - hidden, 0.0f, 1.0f));
}

}
