/*
 * Turns trigger events into OnPlayerEnter and OnPlayerExit for derived classes, with `is_trigger`
 * remembering whether the player is inside.
 */
#include "game/field/scene/FieldObjectIcon.h"

#include "engine/physics/Physics.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/platform/GameDefine.h"

namespace solvane {

static bool IsPlayer(const Collider& collider) { return collider.object().tag == GameDefine::PLAYER_TAG; }

Task<> FieldObjectIcon::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = std::move(in_parameter);
    co_await CreateModel();
    trigger_volume->SetEnabled(true);
}

void FieldObjectIcon::OnTriggerEnter(Collider& other) {
    // Read before IsPlayerTriggerEnter, which sets `is_trigger` for the player. A second enter
    // without an exit in between therefore doesn't call OnPlayerEnter again.
    const bool is_here = is_trigger;
    if (!IsPlayerTriggerEnter(other) && !is_here) OnPlayerEnter();
}

void FieldObjectIcon::OnTriggerExit(Collider& other) {
    if (!IsPlayerTriggerExit(other)) OnPlayerExit();
}

void FieldObjectIcon::OnDisable() {
    // Without this reset, a player who was inside when the object was disabled would count as
    // still there, and the next enter would be ignored.
    is_trigger = false;
    OnPlayerExit();
}

void FieldObjectIcon::OnPlayerExit() {
    icon_data.Clear();
    if (prompt) prompt->Withdraw();
}

bool FieldObjectIcon::IsPlayerTriggerEnter(const Collider& in_collider) {
    if (!IsPlayer(in_collider)) return true;
    is_trigger = true;
    return false;
}

bool FieldObjectIcon::IsPlayerTriggerExit(const Collider& in_collider) {
    if (!IsPlayer(in_collider)) return true;
    is_trigger = false;
    return false;
}

}
