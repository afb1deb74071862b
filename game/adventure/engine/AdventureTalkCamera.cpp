#include "game/adventure/engine/AdventureTalkCamera.h"

#include "engine/core/Text.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerView.h"
#include "game/world/PawnObject.h"

namespace solvane {

static void StopPlayer(PawnObject& player) {
    player.AddPosition({0, 0, 0});
    if (const auto animator = player.GetAnimator()) animator->SetFloat(NameHash("Speed"), 0);
}

static float HeadHeight(const SceneObject& who) {
    constexpr float usual = 1.35f;
    const SceneObject* skull = who.Find("jnt_head");
    return skull ? skull->transform.Position().y : who.transform.Position().y + usual;
}

void AdventureTalkCamera::Frame(FieldObject& talker, bool ignoreTurn) const {
    Transform& place = talker.transform();
    float height = HeadHeight(talker.object());
    if (const auto player = PlayerCharacter()) {
        StopPlayer(player->Need<PawnObject>());
        const glm::vec3 way = (player->transform.Position() - place.Position()) * glm::vec3(1, 0, 1);
        if (!ignoreTurn && glm::length(way) > 0.01f) place.SetRotation(LookRotation(way));
        // Beside a small one the player has a head, too.
        if (glm::length(way) < 4) height = std::max(height, HeadHeight(*player) - 0.1f);
    }
    constexpr float distance = 3.4f, beside = 38;
    const glm::vec3 face = {place.Position().x, height - 0.1f, place.Position().z};
    const glm::vec3 front = FromDegrees({0, beside, 0}) * (place.Rotation() * glm::vec3(0, 0, distance));
    camera->transform().SetPosition(face + front + glm::vec3(0, 0.2f, 0));
    camera->transform().LookAt(face);
    TalkCameraEnable(true);
}

void AdventureTalkCamera::TalkCameraEnable(bool enable) const {
    if (!camera || camera->object().ActiveSelf() == enable) return;
    camera->object().SetActive(enable);
    if (const auto view = PlayerCamera()) view->ChangeOnce();
}

}
