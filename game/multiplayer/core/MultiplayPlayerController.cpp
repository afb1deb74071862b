/*
 * Runs a player's character in co-op, with HasAuthority deciding whether this client leads or
 * follows. When leading, the base class plays the frame, the actions that begin are collected in
 * send_action_mapping, and SendAction sends them as bits. When following, SetActionButton stores
 * such bits and Follow replays them until the character accepts one or time runs out. At 0 HP,
 * Dead sends the battle time, and ReceiveRevivalTimerStart begins the wait from it. Initialize has
 * to come first, as it creates the component for that wait.
 */
#include "game/multiplayer/core/MultiplayPlayerController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/rules/coop/RevivalWaitComponent.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/MultiPlayUserNameUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/data/SystemParameters.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

Task<> MultiplayPlayerController::Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) {
    // GetHud, HasAuthority and other overrides read is_own, so it is set before any base code runs
    // here.
    is_own = in_battle_parameter->user_id == GameDataAccessor::instance()->system->user.user_id;
    co_await MultiplayFighter::Initialize(in_battle_parameter);
    if (!is_own) {
        is_auto = false;
        // Another player's character must not move this player's camera or show its cut-ins here.
        DelAuthority(CameraLookatChange | CutinCameraController | CutinUI | CameraShake);
        // Not awaited, so the character doesn't have to wait for its name label.
        CreateUserNameUI(in_battle_parameter->nick_name).Forget();
    }
    // In co-op, no other party member replaces a fallen character.
    state_machine->dead_anim_end_action = nullptr;
    AddStatusEffect(100, skill::SkillUtility::CreateCanRevivalStatusEffect(), false);
    // CreateRevivalTimer, Dead and ReceiveRevivalTimerStart all use this component, so it must
    // exist before they run.
    revival_wait_component = &owner->object().Add<Battle::RevivalWaitComponent>();
    co_await CreateRevivalTimer();
}

Task<> MultiplayPlayerController::CreateRevivalTimer() {
    const auto hud = PlayerUI::instance();
    // Without a HUD there is no timer UI, which is why ReceiveRevivalTimerStart checks `ui` before
    // using it.
    if (!hud) co_return;
    const auto button = hud->party_buttons->Of(*GetBattleParameter());
    if (is_own)
        co_await revival_wait_component->CreateRevivalTimerUI("RevivalTimerUI", hud->SafeAreaObject);
    else if (button)
        co_await revival_wait_component->CreateRevivalTimerUI("RevivalTimerUISmall", button->revival_prent);
}

Task<> MultiplayPlayerController::CreateUserNameUI(std::string in_name) {
    const auto labels = WorldLabels();
    SceneObject* head = GetBoneTransform(HumanBone::Head);
    if (!labels || !head) co_return;
    constexpr float over_his_hair = 0.5f;
    // The label's offset is relative to the owner, so the owner's own height is subtracted: a head
    // at 11.5 above an owner at 10 gives 1.5 + 0.5 = 2.
    const float height = head->transform.Position().y - owner->transform().Position().y + over_his_hair;
    const auto made =
        co_await labels->CreateFollwingUI("MultiPlayUserNameUI", &owner->object(), {0, height, 0}, 0, true);
    if (made) made->created_object->GetRequired<MultiPlayUserNameUI>().SetUserName(std::move(in_name));
}

Ref<PlayerUI> MultiplayPlayerController::GetHud() const {
    // The HUD belongs to this client's player. Code for other characters gets null here and
    // reaches their party buttons through PlayerUI::instance().
    return is_own ? MultiplayFighter::GetHud() : nullptr;
}

bool MultiplayPlayerController::HasAuthority() const {
    // Once the player has left, NetworkPawn::PlayOn sets is_auto, which gives the authority to the
    // client with state authority over the pawn.
    return is_own || (is_auto && NetworkUtility::IsHasStateAuthority(network_pawn));
}

void MultiplayPlayerController::Action(float in_delta_time) {
    // Cleared before the base Action, because SendEvent and the attack methods fill it during that
    // call. SendAction must come after it, and the was_ fields are updated last so that SendAction
    // can still compare with the previous frame.
    send_action_mapping.reset();
    MultiplayFighter::Action(in_delta_time);
    if (is_own) AutoCheck(in_delta_time);
    if (HasAuthority()) SendAction();
    was_guarding = is_guard_pressed;
    was_charging = current_hold;
    BattleParameter* parameter = GetBattleParameter();
    // HP recovery is calculated on the client that controls the character. Other clients receive the new HP.
    if (parameter && !HasAuthority()) parameter->auto_recovery_hp = 0;
    if (!parameter) return;
    if (parameter->IsDead() && IsBattle()) Dead();
    // A fallen character that another client controls stands up as soon as the new HP arrives, even after the
    // battle.
    if (!parameter->IsDead() && !HasAuthority() &&
        (state_machine->IsCurrentState<PawnDeadStartActionState>() ||
         state_machine->IsCurrentState<PawnDeadActionState>()))
        StandUp();
}

// Idle players

// Lets the AI play while the player is idle, until the player's next input.
void MultiplayPlayerController::AutoCheck(float in_delta_time) {
    // was_auto holds what this method left in the previous frame. If is_auto has been cleared
    // since then, other code has switched the AI off, and the count starts again.
    const bool is_switched_off = was_auto && !is_auto;
    const bool is_left_alone = IsBattle() && !IsSteered() && !is_switched_off;
    // Between 0 and the limit, is_auto stays as it is. With a limit of 10 and frames of 0.5
    // seconds, the 20th idle frame reaches exactly 10 and changes nothing, and the 21st turns the
    // AI on.
    set_auto_interval = is_left_alone ? set_auto_interval + in_delta_time : 0;
    if (set_auto_interval == 0)
        is_auto = false;
    else if (set_auto_interval > NetworkUtility::GetAutoPlayTime())
        is_auto = true;
    was_auto = is_auto;
}

// Sending actions to the other clients, and replaying them there

// The button that is sent to the other clients when an action begins.
static constexpr std::pair<ButtonActionMapping, ActionStateEventId> buttonsOfActions[] = {
    {ButtonActionMapping::GuardStarted, ActionStateEventId::Guard},
    {ButtonActionMapping::Avoid, ActionStateEventId::Avoid},
    {ButtonActionMapping::AttackStarted, ActionStateEventId::Attack},
    {ButtonActionMapping::SkillStarted, ActionStateEventId::SASkill},
    {ButtonActionMapping::Skill2, ActionStateEventId::GrappleSkill},
    {ButtonActionMapping::Trample, ActionStateEventId::Trample},
    {ButtonActionMapping::Special, ActionStateEventId::SpecialSkill},
    {ButtonActionMapping::ThrowTech, ActionStateEventId::ThrowTech}};

bool MultiplayPlayerController::SendEvent(ActionStateEventId in_state_id) {
    // A refused event must not be sent, or other clients would replay an action that never began
    // here. Events outside the table, such as Revival, are accepted without marking a button.
    if (!MultiplayFighter::SendEvent(in_state_id)) return false;
    for (const auto& [button, event] : buttonsOfActions)
        if (event == in_state_id) send_action_mapping.set(size_t(button));
    return true;
}

void MultiplayPlayerController::OperationAction() {
    MultiplayFighter::OperationAction();
    if (!HasAuthority()) return Follow();
    // SendEvent adds an action's button to `send_action_mapping`. The next attack of a chain begins without
    // SendEvent, so add its button here.
    if (state_machine->normal_attack) send_action_mapping.set(size_t(ButtonActionMapping::AttackStarted));
}

void MultiplayPlayerController::AutoBattleAction() {
    // Without authority the AI must not choose actions here, so OperationAction replays the
    // received ones instead.
    if (!HasAuthority()) return OperationAction();
    MultiplayFighter::AutoBattleAction();
    if (state_machine->normal_attack) send_action_mapping.set(size_t(ButtonActionMapping::AttackStarted));
}

void MultiplayPlayerController::SendAction() {
    using enum ButtonActionMapping;
    if (was_guarding && !is_guard_pressed) send_action_mapping.set(size_t(GuardEnd));
    // A skill button pressed and released within one frame never shows in was_charging.
    // SkillStarted covers that case, so both bits go out together.
    if ((was_charging || send_action_mapping[size_t(SkillStarted)]) && !current_hold)
        send_action_mapping.set(size_t(Skill));
    if (send_action_mapping.none() || !IsConnected()) return;
    const glm::vec3 way = state_machine->avoid_vector;
    // The angle is sent ahead of the action that needs it. A dodge along +x has x = 1 and z = 0,
    // so atan2 gives 90 degrees.
    if (send_action_mapping[size_t(Avoid)])
        network_pawn->RpcAvoidAngle(int(std::lround(glm::degrees(std::atan2(way.x, way.z)))));
    // Each button is the bit at its enum value, and SetActionButton reads the bits the same way.
    network_pawn->RpcSendAction(int(send_action_mapping.to_ulong()));
}

void MultiplayPlayerController::SetActionButton(uint32_t in_bit_actions) {
    using enum ButtonActionMapping;
    const Buttons buttons(in_bit_actions);
    const auto is_set = [&](ButtonActionMapping button) { return buttons[size_t(button)]; };
    // The end bit wins if both arrive together. A quick press and release thus leaves the button
    // up, while the action itself is still stored below.
    is_guard_pressed = (is_guard_pressed || is_set(GuardStarted)) && !is_set(GuardEnd);
    current_hold = (current_hold || is_set(SkillStarted)) && !is_set(Skill);
    for (const auto& [button, event] : buttonsOfActions)
        if (is_set(button)) {
            // The character may still be busy with its previous action, so keep trying for a moment.
            constexpr float patience = 0.5f;
            received_time = patience;
            // Replaces any action still pending. A message with only release bits never gets here
            // and leaves the pending action alone.
            received_actions = buttons;
        }
}

void MultiplayPlayerController::Follow() {
    received_time -= delta_time;
    if (received_time <= 0) received_actions.reset();
    for (const auto& [button, event] : buttonsOfActions) {
        // If several buttons are set, the first in table order that the character accepts is
        // played, and the rest are dropped.
        if (!received_actions[size_t(button)]) continue;
        // The next attack of a chain is requested by this flag instead of SendEvent, and only
        // while the current skill accepts commands. Otherwise the flag is cleared and SendEvent
        // decides; if it refuses, the button stays set for the next frame.
        state_machine->normal_attack = button == ButtonActionMapping::AttackStarted &&
                                       state_machine->current_normal_attack_skill &&
                                       state_machine->IsCurrentSkillReceptionCommand();
        if (!state_machine->normal_attack && !SendEvent(event)) continue;
        // Reverses the conversion in SendAction by turning the forward direction +z by the
        // received angle.
        if (button == ButtonActionMapping::Avoid)
            state_machine->avoid_vector =
                FromDegrees({0, float(received_avoid_angle), 0}) * glm::vec3(0, 0, 1);
        received_actions.reset();
        return;
    }
}

// Hits

BattleController::Permission MultiplayPlayerController::IsSendDamage() const {
    return is_own ? Permission{IsConnected(), true} : Permission{HasAuthority(), HasAuthority()};
}

bool MultiplayPlayerController::IsSendCurrentHPCalculation() const {
    // False if this client also has state authority over the pawn, as there is then no other
    // client to ask.
    return is_own && IsConnected() && !network_pawn->HasStateAuthority();
}

void MultiplayPlayerController::SendReaction(const Reaction& in_reaction) {
    if (HasAuthority()) MultiplayFighter::SendReaction(in_reaction);
}

void MultiplayPlayerController::SendGuardBreak(
    const std::optional<skill::GuardBreakData>& in_guard_break_data) {
    if (HasAuthority()) MultiplayFighter::SendGuardBreak(in_guard_break_data);
}

void MultiplayPlayerController::SendHateActionFormHeal(int in_heal_value) {
    if (HasAuthority() && IsConnected()) network_pawn->RpcHateActionFormHeal(in_heal_value);
}

// Status effects

void MultiplayPlayerController::AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                                int is_direct_type) {
    // For another player's character, the base method isn't called, and only the icon on the party
    // button changes.
    if (is_own)
        return MultiplayFighter::AddStatusEffect(in_status_effect_type, in_effect_value, is_direct_type);
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    const auto hud = PlayerUI::instance();
    if (hud && look && (is_direct_type & StatusEffectDirectData::Icon))
        hud->PartyCharaButtonAddStatusIcon(*GetBattleParameter(), look->stand_icon_addressable_name);
}

void MultiplayPlayerController::DeleteStatusEffect(StatusEffectType in_status_effect_type,
                                                   int in_effect_value, bool is_icon_visible) {
    if (is_own)
        return MultiplayFighter::DeleteStatusEffect(in_status_effect_type, in_effect_value, is_icon_visible);
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    const auto hud = PlayerUI::instance();
    if (hud && look && is_icon_visible)
        hud->PartyCharaButtonRemoveStatusIcon(*GetBattleParameter(), look->stand_icon_addressable_name);
}

// Revival

void MultiplayPlayerController::Dead() {
    // Action calls this in every battle frame while the HP is 0. IsRevivalWait stops the calls
    // from being repeated once the wait has begun.
    if (!HasAuthority() || !IsConnected() || revival_wait_component->IsRevivalWait()) return;
    network_pawn->RpcRevivalTimerStart(NetworkUtility::GetCurrentBattleTime());
}

void MultiplayPlayerController::ReceiveRevivalTimerStart(float in_start_time) {
    battle_component->damege_flag = false;
    // `in_start_time` is 0 if the battle's timer wasn't running yet on the sending client.
    revival_start_time = in_start_time > 0 ? in_start_time : NetworkUtility::GetCurrentBattleTime();
    if (revival_wait_component->ui) revival_wait_component->ui->max_time = NetworkUtility::GetRevivalTime();
    // Only the client with authority over the character makes the character stand up here. On the other
    // clients, MultiplayPlayerController::Action does that when the character has HP again.
    revival_wait_component->RevivalWaitStart([this] { return GetCurrentRevivalTime(); },
                                             {this, [this] {
                                                  if (HasAuthority()) StandUp();
                                              }});
}

float MultiplayPlayerController::GetCurrentRevivalTime() const {
    // Battle time counts down, so the start minus the current time is the time waited. With a
    // revival time of 10, a start at 100 and 97 now, 10 - (100 - 97) leaves 7 seconds.
    return NetworkUtility::GetRevivalTime() - (revival_start_time - NetworkUtility::GetCurrentBattleTime());
}

void MultiplayPlayerController::StandUp() { SendEvent(ActionStateEventId::Revival); }

}
