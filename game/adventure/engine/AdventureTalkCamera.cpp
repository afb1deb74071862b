#include "game/adventure/engine/AdventureTalkCamera.h"

#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"
#include "game/world/PawnObject.h"

namespace solvane {

static void StopPlayer(PawnObject& player) {
    player.AddPosition({0, 0, 0});
    if (const auto animator = player.GetAnimator()) animator->SetFloat(NameHash("Speed"), 0);
}

// Moves the player away from a talker who is too near, so that their gestures don't touch each other.
static void StepBack(PawnObject& player, glm::vec3 from) {
    constexpr float room = 1.25f;
    const glm::vec3 way = (player.transform().Position() - from) * glm::vec3(1, 0, 1);
    const float distance = glm::length(way);
    if (distance < room && distance > 0.01f)
        player.GetCharacterController()->Move(way * (room / distance - 1));
}

static glm::vec3 Face(const SceneObject& who) {
    constexpr float usual = 1.35f;
    const SceneObject* skull = who.Find("jnt_head");
    const glm::vec3 place = who.transform.Position();
    return {place.x, skull ? skull->transform.Position().y : place.y + usual, place.z};
}

static bool IsSeen(glm::vec3 face, glm::vec3 eye) {
    const uint32_t walls = Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    const glm::vec3 way = eye - face;
    return !Physics::RayCast(face, way, {.length = glm::length(way), .layers = walls});
}

void AdventureTalkCamera::ShowConversation(FieldObject& talker, bool ignoreTurn) {
    const Transform& place = talker.transform();
    turn = {nullptr, place.Rotation()};
    const glm::vec3 talker_face = Face(talker.object());
    // If the camera shows only the talker, this stays the talker's face.
    glm::vec3 player_face = talker_face;
    // Whether the talker (the character or thing that the player talks to) faces the player.
    bool faces_player = true;
    if (const auto player = PlayerCharacter()) {
        StopPlayer(player->GetRequired<PawnObject>());
        // The talker may also be a thing without a head, which can't turn to the player.
        const bool is_character = talker.object().Find("jnt_head") != nullptr;
        if (is_character) StepBack(player->GetRequired<PawnObject>(), place.Position());
        const glm::vec3 way = (player->transform.Position() - place.Position()) * glm::vec3(1, 0, 1);
        if (!ignoreTurn && is_character && glm::length(way) > 0.01f) turn = {&talker, LookRotation(way)};
        faces_player = is_character && glm::dot(turn.to * glm::vec3(0, 0, 1), way) >= 0;
        // Show the player together with the talker only if they are close to each other. In a wider view, the
        // 2D portrait at the left of the picture would cover the talker.
        if (glm::length(way) < 2.5f) player_face = Face(*player);
        if (glm::length(way) > 0.01f) player->transform.SetRotation(LookRotation(-way));
    }
    // Two characters are shown from the side, a single character more from the front.
    const glm::vec3 way = (player_face - talker_face) * glm::vec3(1, 0, 1);
    const bool is_alone = glm::length(way) < 0.5f;
    const glm::vec3 forward = is_alone ? turn.to * glm::vec3(0, 0, 1) : glm::normalize(way);
    // Aim closer to the character at the left of the picture, because the 2D portrait covers the left edge.
    // If the camera's angle is positive, the talker is at the left, otherwise the player.
    const auto middle = [&](float angle) {
        glm::vec3 seen = talker_face + way * (angle > 0 ? 0.42f : 0.66f);
        // Aim just below the talker's face. If the talker is much smaller than the player, aim higher, so
        // that the player's face is in the picture too, but not so high that the message covers the talker.
        seen.y = std::max(talker_face.y, player_face.y - 0.28f) - 0.1f;
        return seen;
    };
    const float distance = is_alone ? 3.4f : 2.5f + glm::length(way) * 0.4f;
    const auto eye = [&](float angle) {
        return middle(angle) + FromDegrees({0, angle, 0}) * forward * distance + glm::vec3(0, 0.15f, 0);
    };
    // In degrees: at 0 the camera looks over the player's shoulder at the talker, at 180 over the talker's
    // shoulder at the player. If the camera shows only the talker, 0 is in front of the talker. If the talker
    // looks away from the player, 105 shows the player's face better than 64.
    const float usual_angle = is_alone ? 38 : faces_player ? 64 : 105;
    const auto is_free = [&](glm::vec3 from) {
        return IsSeen(talker_face, from) && IsSeen(player_face, from);
    };
    const float angle = !is_free(eye(usual_angle)) && is_free(eye(-usual_angle)) ? -usual_angle : usual_angle;
    camera->transform().SetPosition(eye(angle));
    camera->transform().LookAt(middle(angle));
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    camera->cast = preset ? preset->charaItemGroup : PresetDatas::Items();
    camera->cast.insert(camera->cast.end(), {&talker.object(), PlayerCharacter()});
    TalkCameraEnable(true);
    // Cut to the new view, because a moving camera would pass through people.
    if (const auto view = PlayerCamera()) view->ChangeOnce(0);
}

void AdventureTalkCamera::OnFrame() {
    if (!turn.who) return;
    // The turn becomes slower towards the end: the speed in degrees per second is `quickness` times the
    // remaining angle. The last `rest` degrees are turned at once.
    constexpr float quickness = 7, rest = 2;
    Transform& place = turn.who->transform();
    const float left =
        glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(place.Rotation(), turn.to)))));
    if (left > rest)
        return place.SetRotation(
            glm::slerp(place.Rotation(), turn.to, 1 - std::exp(-quickness * Time::UnscaledDelta())));
    place.SetRotation(turn.to);
    turn.who = nullptr;
}

void AdventureTalkCamera::TalkCameraEnable(bool enable) const {
    if (!camera || camera->object().ActiveSelf() == enable) return;
    camera->object().SetActive(enable);
    if (const auto view = PlayerCamera()) view->ChangeOnce();
}

}
