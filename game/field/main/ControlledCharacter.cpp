#include "game/field/main/ControlledCharacter.h"

#include "engine/core/Time.h"
#include "game/battle/control/AllyNPCContoroller.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/MainUtility.h"

namespace solvane {

static int& ControlledIndex() { return GameDataAccessor::instance()->temp->player_controller_index; }

// Of the party of three.
static int NeighbourOf(int index, bool up) {
    constexpr std::pair<int, int> neighbours[] = {{1, 2}, {0, 2}, {0, 1}};
    const auto [above, below] = neighbours[size_t(std::clamp(index, 0, 2))];
    return up ? above : below;
}

Ref<BattleController> ControlledCharacter::Member(int index) {
    const auto& party = GameDataAccessor::instance()->game->party;
    if (index < 0 || size_t(index) >= party.size()) return nullptr;
    for (auto& member :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Player))
        if (member->GetBattleParameter() == party[size_t(index)].get()) return member;
    return nullptr;
}

bool ControlledCharacter::CanChangeTo(int index) const {
    const auto member = Member(index);
    return member && !member->GetBattleParameter()->IsDead() && attackers == 0 && controller &&
           member != controller;
}

void ControlledCharacter::Change(bool up) {
    if (Time::Now() < ready_at) {
        SoundManager::instance()->PlayCRI("se_btl_cooldown_alert", BattleDataAssessor::default_se_acb_file,
                                          false);
        return;
    }
    const int next = NeighbourOf(ControlledIndex(), up);
    const bool isFree =
        controller && (controller->IsLocomotionState() || controller->IsCurrentState("PawnDeadActionState"));
    if (isFree && !MainUtility::IsMulti() && CanChangeTo(next)) Take(next);
}

void ControlledCharacter::Replace(int dead_index) {
    if (dead_index != ControlledIndex()) return;
    const int count = int(GameDataAccessor::instance()->game->party.size());
    for (int step = 1; step < count; ++step) {
        const int next = (dead_index + step) % count;
        if (CanChangeTo(next)) return Take(next);
    }
}

// Both get new controllers; everything else about them goes on. Their own skills for that play it, and hand
// over, unless somebody has none or has fallen.
void ControlledCharacter::Take(int index) {
    const Ref<BattleController> old = controller, next = Member(index);
    const Ref<PawnObject> leaving = old->GetOwner(), arriving = next->GetOwner();
    arriving->SetPos(leaving->transform().Position());
    arriving->transform().SetRotation(leaving->transform().Rotation());
    next->SetTargetObj(old->GetTargetObj());
    const float wait = old->GetBattleActionData()->chara_change_cool_time;
    next->GetStateMachine()->chara_change_in_end = {this, [this, wait] { ready_at = Time::Now() + wait; }};
    ControlledIndex() = index;
    old->DelAuthority(BattleController::Trample);
    old->TrampleEnable(false);
    const bool walksOff = !old->GetBattleParameter()->IsDead() &&
                          old->GetStateMachine()->chara_change_out_skill() &&
                          old->SendEvent(ActionStateEventId::CharaChangeOut);
    if (!walksOff) Leave(*leaving);
    const bool walksOn = next->GetStateMachine()->chara_change_in_skill() &&
                         next->SendEvent(ActionStateEventId::CharaChangeIn);
    if (!walksOn) Arrive(*arriving);
}

void ControlledCharacter::Leave(PawnObject& pawn) {
    pawn.SetController<AllyNPCContoroller>().ChangePlayerController();
    pawn.object().SetActive(false);
}

void ControlledCharacter::Arrive(PawnObject& pawn) {
    auto& leader = pawn.SetController<PlayerController>();
    leader.ChangePlayerController(true);
    pawn.SetAlpha(1, true);
    if (auto battle = BattleManager::instance()) battle->ChangeTargetChara(pawn);
    if (auto hud = PlayerUI::instance()) hud->SetPlayerController(&leader);
    std::exchange(leader.GetStateMachine()->chara_change_in_end, {})();
}

void ControlledCharacter::TeamAttack(bool up) {
    const int next = NeighbourOf(ControlledIndex(), up);
    auto battle = BattleManager::instance();
    const auto team = battle ? battle->battle_data_assessor->team_attack_skill_data_obj : nullptr;
    if (!team || !CanChangeTo(next) || float(battle->current_team_attack_gauge_value) < team->max_gauge_value)
        return;
    const Ref<BattleController> partner = Member(next);
    if (!controller->IsTeamAttackSkillFire() || !partner->IsTeamAttackSkillFire()) return;

    battle->current_team_attack_gauge_value = 0;
    controller->is_auto = false;
    controller->TrampleEnable(false);
    const Ref<PawnObject> pawn = partner->GetOwner();
    const Transform& here = controller->GetOwner()->transform();
    pawn->SetPos(here.Position() + here.Right() * team->partner_distance);
    pawn->transform().SetRotation(here.Rotation());
    pawn->object().SetActive(true);
    pawn->SetAlpha(1, true);
    partner->SetTargetObj(controller->GetTargetObj());
    attackers = 2;
    const float value =
        controller->GetBattleParameter()->GetAttackBuffContainValue() * team->attack_coefficient;
    const Callback<> done = {this, [this, partner] { PartnerDone(partner); }};
    controller->TeamAttackSkillFire(value, done);
    partner->TeamAttackSkillFire(value, done);
}

void ControlledCharacter::PartnerDone(Ref<BattleController> partner) {
    if (--attackers > 0) return;
    if (partner) partner->GetOwner()->object().SetActive(false);
    if (!controller) return;
    controller->AddAuthority(BattleController::Leader);
    controller->is_auto = GameDataAccessor::instance()->temp->is_auto_battle;
}

}
