/*
 * Searches the area in front of a character for an opponent who is down but not dead, and reports
 * the result at regular intervals. SetRay must come first, since without it Check finds nothing
 * and the callback stays silent. PlayableUpdate counts frames and calls Check, which filters the
 * colliders that Cast returns.
 */
#include "game/battle/pawn/TrampleSearchCollider.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/world/PawnObject.h"

namespace solvane {

using Shape = AttackCollider::ColliderData::AttackColliderType;

void TrampleSearchCollider::SetRay(SceneObject& in_trans, const std::string& in_layer,
                                   const AttackCollider::ColliderData& in_collider_data) {
    trans = &in_trans;
    layer = Layers::Mask({in_layer});
    shape = in_collider_data;
}

void TrampleSearchCollider::PlayableUpdate(float) {
    // With `check_frame` at 3, two calls return here and the third one searches. Check resets the
    // counter, so calling it directly also delays the next regular search.
    if (++current_frame < check_frame) return;
    const bool isDown = Check();
    if (shape.collider_type != Shape::NONE) search_hit_action(isDown);
}

bool TrampleSearchCollider::Check() {
    current_frame = 0;
    return trans && std::ranges::any_of(Cast(), [](const Ref<Collider>& hit) {
               // Colliders without a pawn or a BattleController are skipped, so scenery in the
               // same layer can't count as an opponent.
               const auto pawn = hit->object().Get<PawnObject>();
               const auto controller = pawn ? pawn->GetController<BattleController>() : nullptr;
               return controller && controller->IsDown() && !controller->GetBattleParameter()->IsDead();
           });
}

std::vector<Ref<Collider>> TrampleSearchCollider::Cast() const {
    constexpr size_t max = 3;
    const Transform& here = trans->transform;
    const glm::vec3 place = here.Position(), forward = here.Forward();
    std::vector<Ref<Collider>> hits;
    switch (shape.collider_type) {
    case Shape::BOX: {
        const glm::vec3 half = shape.size / 2.0f;
        // The centre is moved forward by half the depth, so that the box begins at the character.
        // With a depth of 4 it reaches from 0 to 4 ahead.
        hits = Physics::OverlapBox(place + forward * half.z, half, here.Rotation(), layer, false,
                                   forward * half.z);
        break;
    }
    case Shape::CAPSULE:
        hits = Physics::OverlapCapsule(place, place + here.Up() * shape.radius, shape.radius, layer, false,
                                       forward * shape.height);
        break;
    case Shape::SPHERE:
        hits =
            Physics::OverlapSphere(place + shape.center, shape.radius, layer, false, forward * shape.radius);
        break;
    case Shape::NONE:
        break;
    }
    if (hits.size() > max) hits.resize(max);
    return hits;
}

}
