#include "game/battle/ui/BattleRestart.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {
namespace {

using Members = std::vector<Ref<BattleController>>;

Members PartyMembers() { return BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player); }

// Sends a party member back to the rear guard, where members are hidden until the player switches to them.
// The member keeps the first pose of the animation with which it will enter the fight.
Task<> BackToRearGuard(Ref<BattleController> member) {
    member->GetStateMachine()->insert_anim().PauseAnim(
        BattleManager::instance()->battle_data_assessor->chara_change_anim_in, 0);
    co_await NextFrame();
    // Hide the member, unless the player has switched to this member meanwhile.
    if (member && member != PlayerUI::instance()->GetPlayerController())
        member->GetOwner()->object().SetActive(false);
}

Task<> ResetMember(Ref<BattleController> member, std::shared_ptr<BattleParameter> new_parameter) {
    const bool was_active = member->GetOwner()->object().ActiveSelf();
    member->Reset();
    if (new_parameter) {
        // End the current action before the member's parameters are replaced.
        member->GetStateMachine()->SendEventUpdade();
        co_await member->UpdateParameter(std::move(new_parameter));
    }
    if (!member) co_return;
    if (!was_active) co_await BackToRearGuard(member);
}

bool IsPartyChanging() {
    return ControlledCharacter::IsChanging() || std::ranges::any_of(PartyMembers(), [](const auto& member) {
               return member->IsCurrentState(
                   {"PawnCharaChangeInActionState", "PawnCharaChangeOutActionState"});
           });
}

}

BattleRestart::StartPlace BattleRestart::StartPlace::OfPlayer() {
    const Transform& player = PlayerUI::instance()->GetPlayerController()->GetOwner()->transform();
    return {player.Position(), player.Rotation()};
}

void BattleRestart::StartPlace::PutPlayerBack() const {
    const auto hud = PlayerUI::instance();
    const auto player = hud ? hud->GetPlayerController() : nullptr;
    if (!player) return;
    player->GetOwner()->SetPos(pos);
    player->GetOwner()->transform().SetRotation(rot);
    if (hud->camera_controller) hud->camera_controller->ResetCameraRotation();
}

Task<> BattleRestart::Cover() {
    const auto hud = PlayerUI::instance();
    if (hud && hud->camera_controller) hud->camera_controller->EndLockOn();
    return UIManager::instance()->Cover();
}

Task<> BattleRestart::RefreshParty() {
    ControlledCharacter::ResetToFirst();
    const Members members = PartyMembers();
    const auto has_fallen = [](const auto& member) { return member->GetBattleParameter()->IsDead(); };
    // Create the party's parameters again if the player may have changed the party, or if a member has died:
    // dead members have lost the effects of their equipment.
    const bool is_changed = std::exchange(BattleManager::instance()->is_retry_update_status, false) ||
                            std::ranges::any_of(members, has_fallen);
    // Revive all members in the same frame. If the controlled member stayed dead for longer than another
    // member, the player would be switched to that member.
    for (const auto& member : members)
        member->GetBattleParameter()->Reset();
    const auto before = GameDataAccessor::instance()->game->party;
    if (is_changed) MainUtility::CreatePartyParameter(false);
    const auto party = GameDataAccessor::instance()->game->party;
    const auto hud = PlayerUI::instance();
    // Remove the old status icons from the party's buttons before ResetMember adds new icons.
    if (hud && is_changed) hud->party_buttons->ResetPartyButtonData(party).Forget();
    for (const auto& member : members) {
        if (!member) continue;
        const auto place =
            std::ranges::find(before, member->GetBattleParameter(), &std::shared_ptr<BattleParameter>::get);
        const size_t index = size_t(place - before.begin());
        co_await ResetMember(member, is_changed && index < party.size() ? party[index] : nullptr);
    }
    if (hud && is_changed) hud->SetPlayerController(hud->GetPlayerController());
}

// After a restart, an enemy may stand where the player stands. Moves such enemies away from the player.
static void KeepApart() {
    constexpr float room = 1.6f;
    const auto player = PlayerUI::instance() ? PlayerUI::instance()->GetPlayerController() : nullptr;
    if (!player) return;
    const Transform& here = player->GetOwner()->transform();
    for (const auto& enemy : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Enemy)) {
        if (!enemy || !enemy->GetOwner()) continue;
        const glm::vec3 way =
            (enemy->GetOwner()->transform().Position() - here.Position()) * glm::vec3(1, 0, 1);
        const float away = glm::length(way);
        if (away < room)
            enemy->GetOwner()->SetPos(here.Position() + room * (away > 0.1f ? way / away : here.Forward()));
    }
}

void BattleRestart::Uncover() {
    constexpr float first_look = 2.5f;
    KeepApart();
    BattleManager::instance()->Spare(first_look);
    if (const auto hud = PlayerUI::instance()) hud->CancelCharaChangeCoolTimeEvent();
    UIManager::instance()->FadeIn();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
}

static Task<> Restore(int generate_id, BattleRestart::StartPlace start_place) {
    const auto spawner = ObjectManager::instance()->object_generator;
    co_await BattleRestart::Cover();
    spawner->DestroyObject(generate_id);
    co_await BattleRestart::RefreshParty();
    start_place.PutPlayerBack();
    BattleManager::instance()->free_battle_retry_action();
    co_await spawner->CreateFreeBattle(generate_id);
    if (spawner->GetCreatedObject<PawnObject>(generate_id).empty())
        co_await spawner->CreateObjectAgain(generate_id);
}

Task<bool> BattleRestart::BringBack(int in_generate_id, StartPlace in_start_place) {
    const Task<> back = Restore(in_generate_id, in_start_place);
    // Don't await the task itself, as its error would end this function. If restoring fails, the player must
    // still be able to continue.
    co_await Until([back] { return back.IsDone(); });
    const auto enemies =
        ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
            in_generate_id);
    for (const auto& enemy : enemies) {
        enemy->SetHpGaugeVisible(true);
        enemy->GetOwner()->SetEnabledNavAgent(true);
    }
    co_return !enemies.empty() && PlayerUI::instance()->GetPlayerController();
}

Task<> BattleRestart::ResetPartyState() {
    co_await Until([] { return !IsPartyChanging(); });
    for (const auto& member : PartyMembers())
        if (member) co_await ResetMember(member, nullptr);
}

}
