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

NavPath BattleArea::FindPath(glm::vec3 from, glm::vec3 to, float body_radius) const {
    const glm::vec3 middle = transform().Position();
    const float radius = transform().LocalScale().x / 2;
    const auto is_inside = [&](glm::vec3 place, float distance_to_wall) {
        return glm::length(glm::vec2(place.x - middle.x, place.z - middle.z)) < radius - distance_to_wall;
    };
    // The area is round, so a path whose corners are inside stays inside. Skip the first and the last corner,
    // where the two characters are: they may touch the wall, and the other one may be slimmer.
    const auto stays_inside = [&](const NavPath& path) {
        for (size_t i = 1; i + 1 < path.corners.size(); ++i)
            if (!is_inside(path.corners[i], body_radius)) return false;
        return true;
    };
    NavPath best = NavMesh::FindPath(from, to);
    if (stays_inside(best) || !is_inside(from, 0) || !is_inside(to, 0)) return best;

    // The walls block the shortest path. Try paths through places all around the middle: the middle alone may
    // be behind an obstacle.
    constexpr int places = 12;
    const float distance = 0.6f * radius;
    float shortest = std::numeric_limits<float>::max();
    for (int i = 0; i < places; ++i) {
        const float angle = glm::two_pi<float>() * float(i) / places;
        const glm::vec3 place = middle + glm::vec3(std::sin(angle), 0, std::cos(angle)) * distance;
        if (glm::distance(from, place) + glm::distance(place, to) >= shortest) continue;
        NavPath path = NavMesh::FindPath(from, place);
        const NavPath rest = NavMesh::FindPath(place, to);
        if (path.status != NavPath::Status::Complete || rest.status != NavPath::Status::Complete) continue;
        path.corners.insert(path.corners.end(), rest.corners.begin(), rest.corners.end());
        if (path.Length() >= shortest || !stays_inside(path)) continue;
        shortest = path.Length();
        best = std::move(path);
    }
    return best;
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
