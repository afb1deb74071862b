#include "game/battle/flow/BattleArea.h"

#include "engine/physics/Physics.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// Other characters may have the player tag too, so compare with the player's own character if there is one.
static bool IsPlayersBody(const Collider& other) {
    const auto player = PlayerCharacter();
    return player ? player == &other.object() : other.object().tag == GameDefine::PLAYER_TAG;
}

void BattleArea::SetAreaRange(float in_range) {
    transform().SetLocalScale(glm::vec3(in_range));
    // Put the effect slightly above the floor: at the same height, effect and floor would flicker.
    constexpr glm::vec3 offset = {0, 0.02f, 0};
    if (auto floor = AdjustFloor(transform().Position(), 5, 2))
        area_effect_obj->transform.SetPosition(*floor + offset);
    // The effect is hidden while the player is near the middle of the area. Check that now, or the effect
    // would flash up for a frame.
    const auto there = Physics::OverlapSphere(transform().Position(),
                                              object().GetRequired<SphereCollider>().radius * in_range);
    ShowEffect(std::ranges::none_of(there, [](const auto& body) { return IsPlayersBody(*body); }));
}

std::optional<glm::vec3> BattleArea::AdjustFloor(glm::vec3 position, float search_length, float step) {
    const auto hit = Physics::RayCast(
        position + glm::vec3(0, step, 0), {0, -1, 0},
        {.length = search_length, .layers = Layers::Mask({GameDefine::DEFAULT_LAYER, GameDefine::BG_LAYER})});
    if (!hit) return {};
    // Move `position` down or up to the floor that the ray has hit. Ignore the hit if it is the top of a
    // wall: the area must not lie on a wall.
    if (hit->collider->object().name.find("Wall") == std::string::npos) position.y += step - hit->distance;
    return position;
}

void BattleArea::OnTriggerEnter(Collider& other) {
    if (IsPlayersBody(other)) ShowEffect(false);
}

void BattleArea::OnTriggerExit(Collider& other) {
    if (IsPlayersBody(other)) ShowEffect(true);
}

void BattleArea::ShowEffect(bool is_shown) {
    area_effect_obj->SetActive(is_shown);
    is_shown ? area_effect->Play() : area_effect->Stop();
}

}
