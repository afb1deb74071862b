#include "game/battle/control/BattleController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/PawnActionStateMachine.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void BattleController::Action(float in_delta_time) {
    delta_time = in_delta_time;
    action_event();
}

void BattleController::StateMachineInitialize() {
    owner->state_machine = engine::Make<PawnActionStateMachine>(*owner);
    state_machine = owner->state_machine;
}

void BattleController::Dead() { std::exchange(dead_action, {})(); }

void BattleController::SetBattleComponent(BattleComponent& in_battle_component) {
    battle_component = &in_battle_component;
}

BattleParameter* BattleController::GetBattleParameter() const {
    return battle_component ? battle_component->GetBattleParameter() : nullptr;
}

Task<> BattleController::AttachWeapon(std::string in_addressable_name, std::string in_bone_name) {
    auto isNone = [](const std::string& name) { return name.empty() || name == "none"; };
    if (isNone(in_addressable_name) || isNone(in_bone_name) || !owner->GetBaseBone()) co_return;
    const Ref<SceneObject> bone = owner->GetBaseBone()->Find(in_bone_name);
    if (!bone) co_return;
    const Ref<SceneObject> weapon = co_await SystemUtility::CreateAssetObject(in_addressable_name, bone);
    if (owner) owner->weapon = weapon;
}

void BattleController::SetSearchColliderAcctive(bool is_active) {
    if (search_collider) search_collider->SetActive(is_active);
}

Task<> BattleController::RefreshSkilllist(MasterRows<SkillSetMasterData> active_skill_list,
                                          MasterRows<SkillSetMasterData> passive_skill_list) {
    BattleParameter& parameter = *GetBattleParameter();
    parameter.skills.clear();
    for (auto row : active_skill_list)
        parameter.skills.push_back(MasterDataAccessor::instance()->GetSkillMaster(row->skillId));
    parameter.ability_skills.clear();
    for (auto row : passive_skill_list)
        parameter.ability_skills.emplace_back(row->skillId, 1);
    co_return;
}

}
