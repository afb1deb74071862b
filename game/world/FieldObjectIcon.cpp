#include "game/world/FieldObjectIcon.h"

#include "engine/physics/Physics.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

namespace solvane {

static bool IsPlayer(const Collider& collider) { return collider.object().tag == GameDefine::PLAYER_TAG; }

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

void FieldObjectIcon::SetIconUI(WorldSpaceUI::ObjectDataRef in_data) {
    DeleteIconUI();
    icon_data = std::move(in_data);
}

bool FieldObjectIcon::IsCheckIconUI(WorldSpaceUI::ObjectDataRef& in_data) {
    if (!is_trigger) DeleteIconUI(in_data);
    return !is_trigger;
}

void FieldObjectIcon::DeleteIconUI(WorldSpaceUI::ObjectDataRef& in_data) {
    if (!in_data) return;
    if (auto hud = PlayerUI::instance()) hud->world_space_ui->deleteUI(in_data);
    in_data = nullptr;
}

}
