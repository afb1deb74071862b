/*
 * Moves the player's control between party members, either through an animated change, a team
 * attack or an immediate return to the first member. The index of the controlled member is kept in
 * the temporary game data, where GiveControl writes it. ChangeTo checks the conditions, blocks the
 * HUD's input and starts an event; the end of that event accepts input again and starts the
 * cooldown that makes Change refuse. A death just records an index, and Update retries with it
 * until a living member takes over.
 */
#include "game/field/main/ControlledCharacter.h"

#include "game/battle/control/AllyNPCContoroller.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/ChangePlayerCharaEvent.h"
#include "game/battle/ui/TeamAttackEvent.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static int& ControlledIndex() { return GameDataAccessor::instance()->temp->player_controller_index; }

Ref<BattleController> ControlledCharacter::Member(int index) {
    const auto& party = GameDataAccessor::instance()->game->party;
    if (index < 0 || size_t(index) >= party.size()) return nullptr;
    // The members are matched by the address of their parameters, so the order of this group
    // needn't follow the order of the party. A party entry without a controller in the group gives
    // null.
    for (auto& member :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Player))
        if (member->GetBattleParameter() == party[size_t(index)].get()) return member;
    return nullptr;
}

bool ControlledCharacter::IsChanging() {
    const auto events = EventManager::instance();
    return events &&
           (events->SearchEvent("ChangePlayerCharaEvent") || events->SearchEvent("TeamAttackEvent"));
}

// Whether the member can replace the controlled character, whatever that character is doing now.
bool ControlledCharacter::CanTakeOver(int index) const {
    const auto member = Member(index);
    const auto battle = BattleManager::instance();
    if (!member || !controller || !EventManager::instance() || MainUtility::IsMulti() || IsChanging())
        return false;
    // A missing battle manager doesn't prevent a change; the start phase of a battle does.
    if (battle && battle->IsBattleStartState()) return false;
    return member != controller && !member->GetBattleParameter()->IsDead();
}

bool ControlledCharacter::IsChangeReady(bool up) const {
    const auto battle = BattleManager::instance();
    // Without a battle the last condition holds, so changes stay possible in the field.
    return !chara_change_cool_time_event && CanTakeOver(PartyButtons::GetCharaButtonIndex(up)) &&
           !(battle && battle->IsDecided());
}

void ControlledCharacter::Change(bool up) {
    // The cooldown is checked here and not in ChangeTo, so that the replacement of a dead
    // character doesn't have to wait for it.
    if (chara_change_cool_time_event) {
        SoundManager::instance()->PlayCRI("se_btl_cooldown_alert", BattleDataAssessor::default_se_acb_file,
                                          false);
        return;
    }
    ChangeTo(PartyButtons::GetCharaButtonIndex(up));
}

void ControlledCharacter::ChangeTo(int index) {
    // The dead state counts as free. Otherwise a dead character could never be replaced, as Update
    // also goes through this function.
    const bool isFree =
        controller && (controller->IsLocomotionState() || controller->IsCurrentState("PawnDeadActionState"));
    if (!isFree || !CanTakeOver(index)) return;
    // A replacement can start while an earlier cooldown is still running. That one must end first,
    // because StartWait creates a new event after the change.
    ResetChangeCooldown();
    // Marks the dead member as handled, which also ends the loop in Update.
    fallen_index.reset();
    const auto hud = PlayerUI::instance();
    // Input stays blocked until the callback below accepts it again.
    hud->InputIsProhibited();
    const auto change = EventManager::instance()->CreateEvent<ChangePlayerCharaEvent>(
        ChangePlayerCharaEvent::Data(controller, index));
    change->Start({this, [this, hud, change] {
                       hud->InputIsAccepted();
                       StartWait();
                       EventManager::instance()->DestroyEvent(change);
                   }});
}

void ControlledCharacter::Replace(int dead_index) {
    // The change itself is left to Update, since the character may not be in a state yet that
    // ChangeTo accepts. Deaths of members that the player doesn't control need no replacement.
    if (dead_index == ControlledIndex()) fallen_index = dead_index;
}

void ControlledCharacter::Update() {
    if (!fallen_index) return;
    const bool stands = controller && !controller->GetBattleParameter()->IsDead();
    // Drops the request if another member is controlled by now or the character is alive again.
    // While `controller` is null, the request is kept.
    if (*fallen_index != ControlledIndex() || stands) return fallen_index.reset();
    const int count = int(GameDataAccessor::instance()->game->party.size());
    // Tries the others in party order, starting after the dead member. With 3 members and index 1,
    // these are (1 + 1) % 3 = 2 and then (1 + 2) % 3 = 0. The first successful ChangeTo clears
    // `fallen_index` and so stops the loop; if none succeeds, the next Update tries again.
    for (int step = 1; step < count && fallen_index; ++step)
        ChangeTo((*fallen_index + step) % count);
}

// Cooldown and team attacks

void ControlledCharacter::StartWait() {
    const auto hud = PlayerUI::instance();
    // While this reference is set, Change and IsChangeReady refuse.
    chara_change_cool_time_event =
        EventManager::instance()->CreateEvent<CharaChangeCoolTimeEvent>(EventData());
    hud->party_buttons->ForEach([](BattlePartyCharaButton& button) { button.StartCharaChangeCoolTime(); });
    // The first callback passes the progress on to the party buttons, the second ends their
    // cooldown display.
    chara_change_cool_time_event->SetActionEvent(
        {hud.Get(),
         [hud](float ratio) {
             hud->party_buttons->ForEach([&](auto& button) { button.SetCharaChangeCoolTimeRatio(ratio); });
         }},
        {hud.Get(),
         [hud] { hud->party_buttons->ForEach([](auto& button) { button.EndCharaChangeCoolTime(); }); }});
}

void ControlledCharacter::ResetChangeCooldown() {
    // The member is cleared before the event is destroyed, so nothing that runs during the
    // destruction sees a cooldown. Without a cooldown, this does nothing.
    if (const auto wait = std::exchange(chara_change_cool_time_event, nullptr))
        EventManager::instance()->DestroyEvent(wait);
}

void ControlledCharacter::TeamAttack(bool up) {
    const auto battle = BattleManager::instance();
    const auto events = EventManager::instance();
    if (!controller || !events || MainUtility::IsMulti() || IsChanging()) return;
    // The gauge must be full: a ratio of 0.99 is still refused.
    if (!battle || battle->GetTeamAttackRatio() < 1 || !controller->IsTeamAttackSkillFire()) return;
    // Automatic fighting pauses during the attack. The callback below takes the value from the
    // auto battle setting, not from before the attack, and applies it to whichever character is
    // controlled by then.
    controller->is_auto = false;
    team_attack = events->CreateEvent<TeamAttackEvent>(EventData("TeamAttackEvent"));
    team_attack->TeamAttackSkillFire(PartyButtons::GetCharaButtonIndex(up),
                                     {this, [this, attack = team_attack] {
                                          // After the team attack, let the character fight automatically
                                          // again if auto battle is on.
                                          if (controller)
                                              controller->is_auto =
                                                  GameDataAccessor::instance()->temp->is_auto_battle;
                                          EventManager::instance()->DestroyEvent(attack);
                                      }});
}

void ControlledCharacter::EndTeamAttack() { EventManager::instance()->DestroyEvent(team_attack); }

// Steps of a character change

void ControlledCharacter::GiveControl(PawnObject& pawn, int index) {
    // The HUD and the battle manager must exist here; the camera may be missing.
    const auto hud = PlayerUI::instance();
    const auto battle = BattleManager::instance();
    ControlledIndex() = index;
    auto& leader = pawn.SetController<PlayerController>();
    leader.ChangePlayerController(true);
    pawn.SetAlpha(1, true);
    pawn.object().GetRequired<BattleComponent>().system_invincible_flag = false;
    hud->SetPlayerController(&leader);
    battle->ChangeTargetChara(pawn);
    const auto& camera = hud->camera_controller;
    if (!camera) return;
    const auto size = PawnSize(leader.GetBattleParameter()->character_size());
    camera->SetTarget(&pawn.object(), battle->battle_data_assessor->GetCameraParameters(0).GetOffset(size),
                      false);
    // If the new leader finds no target, a lock-on left from the previous character ends. The
    // search runs in either case, as it comes first in the condition.
    if (!leader.TargetSearch(true) && camera->IsLookOn()) camera->EndLockOn();
}

glm::quat ControlledCharacter::TurnAway(PawnObject& pawn) {
    const auto& camera = PlayerUI::instance()->camera_controller;
    // Without a camera, the pawn's own direction is used.
    glm::quat ahead = pawn.transform().Rotation();
    // Removes the vertical part of the view, so that a camera looking down doesn't tilt the pawn.
    if (camera && camera->main_camera)
        ahead = LookRotation(camera->main_camera->transform().Forward() * glm::vec3(1, 0, 1));
    const float angle = BattleManager::instance()->battle_data_assessor->chara_change_angle;
    // If the camera looks towards 90 degrees and the angle is 30, the pawn turns to 120 degrees
    // while the result stays at 90.
    pawn.transform().SetRotation(FromDegrees({0, angle, 0}) * ahead);
    return ahead;
}

Task<> ControlledCharacter::Leave(Ref<PawnObject> pawn) {
    // The pawn gets its new controller before the animation, so the player no longer steers it
    // while it leaves.
    auto& ally = pawn->SetController<AllyNPCContoroller>();
    ally.ChangePlayerController();
    const ClipPtr out = BattleManager::instance()->battle_data_assessor->chara_change_anim_out;
    // A dead character, or one without an exit clip, is hidden at once.
    if (out && !ally.GetBattleParameter()->IsDead()) {
        ally.GetStateMachine()->insert_anim().AnimPlay({.clip = out, .no_blend_out = true});
        co_await Delay(out->length);
    }
    // The player may have changed back to this character meanwhile, or left the field.
    if (!pawn || !pawn->GetController<AllyNPCContoroller>()) co_return;
    pawn->object().SetActive(false);
    // If the player has taken the pawn back, this line isn't reached, but GiveControl has cleared
    // the flag already.
    pawn->object().GetRequired<BattleComponent>().system_invincible_flag = false;
}

void ControlledCharacter::ResetToFirst() {
    const auto hud = PlayerUI::instance();
    const auto old = hud ? hud->GetPlayerController() : nullptr;
    const auto first = Member(0);
    if (MainUtility::IsMulti() || !old || !first || first == old) return;
    // Both pawns are fetched first, because the steps below replace their controllers.
    const Ref<PawnObject> leaving = old->GetOwner(), entering = first->GetOwner();
    entering->SetPos(leaving->transform().Position());
    entering->transform().SetRotation(leaving->transform().Rotation());
    leaving->SetController<AllyNPCContoroller>().ChangePlayerController();
    leaving->object().SetActive(false);
    entering->object().SetActive(true);
    // Removes an inserted animation, such as the exit clip from Leave, which plays without
    // blending out.
    first->GetStateMachine()->insert_anim().Reset();
    // Comes after the move and the activation, so that the camera gets a target that is already in
    // place.
    GiveControl(*entering, 0);
    hud->party_buttons->ResetPartyButtonData(GameDataAccessor::instance()->game->party).Forget();
}

}
