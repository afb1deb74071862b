#include "game/multiplayer/core/MultiplayPlayerController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/rules/coop/RevivalWaitComponent.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SystemParameters.h"

namespace solvane {

Task<> MultiplayPlayerController::Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) {
    is_own = in_battle_parameter->user_id == GameDataAccessor::instance()->system->user.user_id;
    co_await MultiplayFighter::Initialize(in_battle_parameter);
    if (!is_own) {
        is_auto = false;
        DelAuthority(CameraLookatChange | CutinCameraController | CutinUI | CameraShake);
    }
    // Nobody takes its place when it falls.
    state_machine->dead_anim_end_action = nullptr;
    AddStatusEffect(100, skill::SkillUtility::CreateCanRevivalStatusEffect(), false);
    revival_wait_component = &owner->object().Add<Battle::RevivalWaitComponent>();
    if (is_own)
        co_await revival_wait_component->CreateRevivalTimerUI("RevivalTimerUI", player_ui->SafeAreaObject);
}

Ref<PlayerUI> MultiplayPlayerController::Display() const {
    return is_own ? MultiplayFighter::Display() : nullptr;
}

bool MultiplayPlayerController::IsLed() const {
    return is_own || (is_auto && NetworkUtility::IsHasStateAuthority(network_pawn));
}

void MultiplayPlayerController::Action(float in_delta_time) {
    MultiplayFighter::Action(in_delta_time);
    const BattleParameter* parameter = GetBattleParameter();
    if (!parameter || !IsBattle()) return;
    if (parameter->IsDead())
        Dead();
    else if (!IsLed() && (state_machine->IsCurrentState<PawnDeadStartActionState>() ||
                          state_machine->IsCurrentState<PawnDeadActionState>()))
        StandUp();
}

// Hits

BattleController::Permission MultiplayPlayerController::IsSendDamage() const {
    return is_own ? Permission{IsConnected(), true} : Permission{IsLed(), IsLed()};
}

bool MultiplayPlayerController::IsSendCurrentHPCalculation() const {
    return is_own && IsConnected() && !network_pawn->HasStateAuthority();
}

void MultiplayPlayerController::SendHateActionFormHeal(int in_heal_value) {
    if (IsConnected()) network_pawn->RpcHateActionFormHeal(in_heal_value);
}

// Revival

void MultiplayPlayerController::Dead() {
    if (!IsLed() || !IsConnected() || revival_wait_component->IsRevivalWait()) return;
    network_pawn->RpcRevivalTimerStart(NetworkUtility::GetCurrentBattleTime());
}

void MultiplayPlayerController::ReceiveRevivalTimerStart(float in_start_time) {
    battle_component->damege_flag = false;
    revival_start_time = in_start_time;
    if (revival_wait_component->ui) revival_wait_component->ui->max_time = NetworkUtility::GetRevivalTime();
    // The others see it by its HP.
    revival_wait_component->RevivalWaitStart([this] { return GetCurrentRevivalTime(); }, {this, [this] {
                                                                                              if (IsLed())
                                                                                                  StandUp();
                                                                                          }});
}

float MultiplayPlayerController::GetCurrentRevivalTime() const {
    return NetworkUtility::GetRevivalTime() - (revival_start_time - NetworkUtility::GetCurrentBattleTime());
}

void MultiplayPlayerController::StandUp() { SendEvent(ActionStateEventId::Revival); }

}
