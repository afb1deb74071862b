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
    // Another try of a battle brings them back.
    return IsResetAllowed() &&
           ObjectManager::instance()->object_generator->GetCreatedObject(generated_id).empty();
}

bool DynamicObjectGenerator::IsResetAllowed() const {
    // The enemies stay until the fight is over, however far it leads.
    return !BattleManager::IsAnyBattle();
}

}
