#include "game/adventure/engine/AdventureTalkCamera.h"

#include "engine/core/Text.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/world/PawnObject.h"

namespace solvane {

static void StopPlayer(PawnObject& player) {
    player.AddPosition({0, 0, 0});
    if (const auto animator = player.GetAnimator()) animator->SetFloat(NameHash("Speed"), 0);
}

void AdventureTalkCamera::Frame(FieldObject& talker, bool ignoreTurn) const {
    Transform& place = talker.transform();
    if (const auto hud = PlayerUI::instance(); hud && hud->GetPlayerTransform()) {
        SceneObject& player = *hud->GetPlayerTransform();
        StopPlayer(player.Need<PawnObject>());
        const glm::vec3 way = (player.transform.Position() - place.Position()) * glm::vec3(1, 0, 1);
        if (!ignoreTurn && glm::length(way) > 0.01f) place.SetRotation(LookRotation(way));
    }
    constexpr float head = 1.35f, distance = 3.4f, beside = 38;
    const SceneObject* skull = talker.object().Find("jnt_head");
    const float height = skull ? skull->transform.Position().y : place.Position().y + head;
    const glm::vec3 face = {place.Position().x, height - 0.1f, place.Position().z};
    const glm::vec3 front = FromDegrees({0, beside, 0}) * (place.Rotation() * glm::vec3(0, 0, distance));
    camera->transform().SetPosition(face + front + glm::vec3(0, 0.2f, 0));
    camera->transform().LookAt(face);
    TalkCameraEnable(true);
}

void AdventureTalkCamera::TalkCameraEnable(bool enable) const {
    if (!camera || camera->object().ActiveSelf() == enable) return;
    camera->object().SetActive(enable);
    const auto hud = PlayerUI::instance();
    if (hud && hud->camera_controller) hud->camera_controller->ChangeOnce();
}

}
