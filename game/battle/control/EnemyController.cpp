#include "game/battle/control/EnemyController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/HPBar.h"
#include "game/data/EnemyRoute.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/world/PawnObject.h"

namespace solvane {

void EnemyController::Initialize() {
    SetTag(GameDefine::ENEMY_TAG);
    SetLayer(GameDefine::ENEMY_LAYER);
    StateMachineInitialize();
    owner->EnableCharacterController();
}

void EnemyController::Action(float in_delta_time) {
    BattleController::Action(in_delta_time);
    if (hp_bar) hp_bar->SetValue(float(GetBattleParameter()->current_hp));
}

bool EnemyController::SearchEnable() { return GetBattleParameter() && GetBattleParameter()->current_hp > 0; }

void EnemyController::SetRoute(const EnemyRouteData* in_route) {
    const glm::vec3 here = owner->transform().Position();
    if (!in_route || in_route->route_list.empty()) {
        route_list.push_back(here);
        return;
    }
    patrol_wait_time = in_route->wait_time;
    for (const glm::vec3& offset : in_route->route_list) {
        const glm::vec3 point = here + offset;
        route_list.push_back({point.x, owner->GetFloorPos(point).y, point.z});
    }
    owner->route_list = route_list;
}

void EnemyController::SetEnemyAttackActionData(EnemyAttackActionData in_data,
                                               std::vector<AttackConditionType> in_conditions) {
    attack_action_data = std::move(in_data);
    check_attack_condition_list = std::move(in_conditions);
}

void EnemyController::OverrideBattleVoiceAcb(std::shared_ptr<const CueSheet> in_acb) {
    if (in_acb) battle_voice_acb = std::move(in_acb);
}

Task<> EnemyController::CreateHpBar() {
    auto hud = PlayerUI::instance();
    if (!hud) co_return;
    const auto style = StyleType(GetBattleParameter()->style_master_data->style_type);
    auto icon = co_await SystemUtility::GetStyleTypeIcon(style);
    if (!owner || !hud) co_return;
    static constexpr float aboveHead = 0.15f;
    const SceneObject* head = owner->GetBoneTransform(HumanBone::Head);
    const float height = head ? head->transform.Position().y - owner->transform().Position().y : 0;
    hp_bar_data = co_await hud->world_space_ui->CreateFollwingUI("Main/Battle/EnemyHP", &owner->object(),
                                                                 {0, height + aboveHead, 0}, 0, true);
    if (!owner || !hp_bar_data) co_return;
    hp_bar = hp_bar_data->created_object->Get<HPBar>();
    hp_bar->Initialize(float(GetBattleParameter()->GetHp()), {icon});
}

ControllerType ControllerUtility::GetControllerType(const PawnObject& in_pawn) {
    const auto component = in_pawn.object().Get<ICreateController>();
    return component ? component->GetControllerType() : &MakeController<EnemyController>;
}

EnemyController::EnemyType ControllerUtility::GetControllerEnemyType(const PawnObject& in_pawn) {
    const auto component = in_pawn.object().Get<IEnemyType>();
    return component ? component->GetEnemyType() : EnemyController::EnemyType::Normal;
}

}
