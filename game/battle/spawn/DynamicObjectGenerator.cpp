#include "game/battle/spawn/DynamicObjectGenerator.h"

#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void DynamicObjectGenerator::OnStart() {
    object().layer = Layers::Number("Ignore Raycast");
    MapObjectGenerator::OnStart();
}

Task<> DynamicObjectGenerator::CreateObject(Callback<> in_end_action) {
    co_await ObjectManager::instance()->object_generator->CreateObject(
        {generated_id, pos_group_id, &object()}, nullptr, true, nullptr);
    in_end_action();
}

void DynamicObjectGenerator::DeleteObject() {
    ObjectManager::instance()->object_generator->DestroyObject(generated_id);
}

bool DynamicObjectGenerator::UpdateObject() {
    // Returning true removes this generator. IsResetAllowed() is false during a battle, because a retry
    // creates the enemies again around this generator.
    return IsResetAllowed() &&
           ObjectManager::instance()->object_generator->GetCreatedObject(generated_id).empty();
}

bool DynamicObjectGenerator::IsResetAllowed() const {
    // Keep the enemies until the battle is over, however far away the player is.
    return !BattleManager::IsAnyBattle();
}

}
