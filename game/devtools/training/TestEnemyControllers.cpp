#include "game/devtools/training/TestEnemyControllers.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/MultipleGauge.h"

namespace solvane {

void SkillTestEnemyController::Initialize() {
    EnemyController::Initialize();
    for (const OrderType way : {OrderType::Direction, OrderType::Move, OrderType::TargetMove})
        AddOverrideOrder({way, OrderType::NoAction});
}

void SkillTestEnemyController::DeadAnimEnd() {
    BattleParameter& parameter = *GetBattleParameter();
    parameter.SetCurrentHp(parameter.GetHp());
    // Give an enemy with several HP gauges one gauge back. An enemy with a single gauge must not get a second
    // gauge, because IsDead would then return false when the enemy dies again.
    if (multiple_gauge) ++parameter.current_hp_gauge;
    SetHpGaugeVisible(true);
    InsertAnimCancel();
    state_machine->SetAnimParameterBool("DownLoop", false);
    SendEvent(ActionStateEventId::Idle);
}

void SkillTestEnemyController::Guard(const GameSkillParameter& in_guard_skill_param) {
    // Raise the guard, or lower it if it is raised already.
    is_guard_pressed = !IsCurrentState("PawnGuardActionState");
    SwitchGuard(in_guard_skill_param).Forget();
}

void SkillTestEnemyController::SendDeadStartState() {
    if (SendEvent(ActionStateEventId::DeadStart)) action_event = nullptr;
}

void SkillTestEnemyController::LastHit(int in_character_id, SkillType in_skill_type,
                                       bool is_player_root_trans) {
    UseLastHit(!is_last_hit);
    EnemyController::LastHit(in_character_id, in_skill_type, is_player_root_trans);
}

void SkillTestEnemyController::DisappearedHp() {
    if (!multiple_gauge) return;
    BattleParameter& parameter = *GetBattleParameter();
    if (--parameter.current_hp_gauge < 1) return multiple_gauge->HideGaugeAnimPlay();
    parameter.SetCurrentHp(parameter.GetMaxHpBuffContainValue());
    multiple_gauge->FallGauge(float(parameter.GetMaxHpBuffContainValue()));
}

Task<> SkillTestEnemyController::ExternalCreateHpBar() { return MakeHpBar("Main/Battle/EnemyHP", 0.18f); }

Task<> SkillTestEnemyController::ExternalCreateMultipleHpBar() {
    co_await MakeHpBar("Main/Battle/EnemyBossHP", 0.15f);
    if (!GetBattleParameter()) co_return;
    GetBattleParameter()->current_hp_gauge = max_hp_gauge;
    multiple_gauge = hp_bar.As<MultipleGauge>();
    if (multiple_gauge) multiple_gauge->SetGaugeCount(max_hp_gauge);
}

}
