/*
 * Ties a controller to its pawn and passes position, tag and layer requests on to that pawn.
 */
#include "game/world/ObjectController.h"

#include "engine/physics/Physics.h"
#include "game/world/PawnObject.h"

namespace solvane {

void ObjectController::Initialize(PawnObject& in_owner) {
    // The owner is set before the subclass's Initialize() runs, so that code can already call
    // GetOwner().
    owner = &in_owner;
    Initialize();
}

void ObjectController::AddPosition(glm::vec3 in_velocity) { owner->AddPosition(in_velocity); }

std::string ObjectController::GetTag() const { return owner->object().tag; }

void ObjectController::SetTag(const std::string& in_tag) {
    if (owner) owner->object().tag = in_tag;
}

void ObjectController::SetLayer(const std::string& in_layer) {
    if (owner) owner->object().layer = Layers::Number(in_layer);
}

}
