/*
 * Carries out the switch between two party members and the cooldown after it. Start moves the HUD,
 * the target and the stored party index to the new character, then lets each of the two use a
 * skill or falls back to a plain exit or entrance. The switch ends through Finish, called by the
 * entering character's state machine, by ChangeAnimIn, or by Proc when a character has
 * disappeared. The cooldown event counts frame time and reports its progress and its end through
 * callbacks.
 */
#include "game/battle/ui/ChangePlayerCharaEvent.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

void ChangePlayerCharaEvent::Start(Callback<> in_end) {
    end = std::move(in_end);
    const auto& data = static_cast<const Data&>(*event_data);
    const Ref<PlayerController> old = data.current_controller;
    const auto next = ControlledCharacter::Member(data.next_controller_index);
    // Ends at once, before anything has been changed, if either character is missing.
    if (!old || !next) return Finish();
    leaving_pawn = old->GetOwner();
    entering_pawn = next->GetOwner();
    const auto hud = PlayerUI::instance();
    old->is_auto = false;
    old->DelAuthority(BattleController::Trample);
    hud->TrampleEnable(false);
    ChangeDirection();
    next->SetTargetObj(old->GetTargetObj());
    // Set before the entering skill starts, since on that path this callback reports the end of
    // the switch.
    next->GetStateMachine()->chara_change_in_end = {this, &ChangePlayerCharaEvent::Finish};
    int& index = GameDataAccessor::instance()->temp->player_controller_index;
    // `index` refers to the stored party index, so the exchange updates it and yields the old
    // value. In a switch from 0 to 2, button 0 is activated here and button 2 is deactivated by
    // the next line.
    hud->party_buttons->SetActive(std::exchange(index, data.next_controller_index), true);
    hud->party_buttons->SetActive(index, false);

    // The order matters: the event is sent only to a living character that has a leaving skill. If
    // the state machine doesn't accept it, the character leaves in the plain way.
    const bool isLeavingBySkill = !old->GetBattleParameter()->IsDead() &&
                                  old->GetStateMachine()->chara_change_out_skill() &&
                                  old->SendEvent(ActionStateEventId::CharaChangeOut);
    if (!isLeavingBySkill) ControlledCharacter::Leave(leaving_pawn).Forget();
    const bool isEnteringBySkill = next->GetStateMachine()->chara_change_in_skill() &&
                                   next->SendEvent(ActionStateEventId::CharaChangeIn);
    if (!isEnteringBySkill) ChangeAnimIn(index).Forget();
}

void ChangePlayerCharaEvent::ChangeDirection() const {
    entering_pawn->SetPos(leaving_pawn->transform().Position());
    entering_pawn->transform().SetRotation(ControlledCharacter::TurnAway(*leaving_pawn));
}

// The entrance without a skill. It activates the character and hands over control before the
// animation, then waits for the clip's length. Without a clip the switch finishes immediately.
Task<> ChangePlayerCharaEvent::ChangeAnimIn(int index) {
    entering_pawn->object().SetActive(true);
    ControlledCharacter::GiveControl(*entering_pawn, index);
    const ClipPtr in = BattleManager::instance()->battle_data_assessor->chara_change_anim_in;
    if (in) {
        entering_pawn->GetController<PlayerController>()->GetStateMachine()->insert_anim().AnimPlay(
            {.clip = in, .blend_out_normalized_time = 0.1f});
        co_await Delay(in->length);
    }
    Finish();
}

MainStateEvent ChangePlayerCharaEvent::Proc() {
    // Covers a character that is removed during the switch, when neither the skill nor the
    // animation may get to report its end.
    if (!leaving_pawn || !entering_pawn) Finish();
    return MainStateEvent::None;
}

// Cooldown

void CharaChangeCoolTimeEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    const auto& data = BattleManager::instance()->battle_data_assessor->battle_action_data_obj;
    // Without this data the cooldown stays 0, and the first Proc ends the event.
    if (data) chara_change_cool_time = data->chara_change_cool_time;
}

void CharaChangeCoolTimeEvent::SetActionEvent(Callback<float> in_ratio_action, Callback<> in_finish_action) {
    ratio_action = std::move(in_ratio_action);
    finish_action = std::move(in_finish_action);
}

MainStateEvent CharaChangeCoolTimeEvent::Proc() {
    // Tested before the division below, so a cooldown of 0 is never used as a divisor.
    if (chara_change_cool_time <= current_chara_change_cool_time) {
        EventManager::instance()->DestroyEvent(this);
        return MainStateEvent::Next;
    }
    current_chara_change_cool_time += Time::Delta();
    ratio_action(current_chara_change_cool_time / chara_change_cool_time);
    return MainStateEvent::None;
}

void CharaChangeCoolTimeEvent::Exit() {
    EventBase::Exit();
    // Runs here and not in Proc, so it also runs if the event is ended before the cooldown is
    // over.
    std::exchange(finish_action, {})();
}

}
