#include "game/multiplayer/core/NetworkPawn.h"

#include "game/battle/control/BattleAIController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {

// Connecting the pawn with the session and with a fighter

void NetworkPawn::OnSpawned() {
    if (const auto session = BattleSession::Current()) object().SetParent(&session->object());
}

void NetworkPawn::Bind(Ref<BattleController> in_controller, UpdateType in_type) {
    if (battle_contoroller != in_controller)
        if (auto former = battle_contoroller.As<IMultiplayBattleContller>()) former->SetNetworkPawn(nullptr);
    battle_contoroller = std::move(in_controller);
    if (battle_contoroller) was_bound = true;
    // If this client takes over the pawn from another client, this client must calculate the animation speed
    // from now on.
    if (battle_contoroller && update_type == UpdateType::Proxy && in_type == UpdateType::Host)
        battle_contoroller->GetStateMachine()->AddAnimPramUpdateFlag(PawnActionStateMachine::Speed);
    update_type = in_type;
    if (auto now = battle_contoroller.As<IMultiplayBattleContller>()) now->SetNetworkPawn(this);
}

void NetworkPawn::SetNetworkParameter(bool in_has_input_authority, Ref<BattleController> in_controller) {
    const UpdateType steered = HasStateAuthority() ? UpdateType::Host : UpdateType::Client;
    Bind(std::move(in_controller), in_has_input_authority ? steered : UpdateType::Proxy);
}

void NetworkPawn::SetNetworkParameter(Ref<BattleController> in_controller) {
    Bind(std::move(in_controller), HasStateAuthority() ? UpdateType::Host : UpdateType::Proxy);
}

void NetworkPawn::SetAutoPlay(bool is_auto) {
    if (auto controller = battle_contoroller.As<BattleAIController>()) controller->is_auto = is_auto;
}

void NetworkPawn::PlayOn(Ref<BattleController> in_controller) {
    SetNetworkParameter(std::move(in_controller));
    SetAutoPlay(true);
    if (!battle_contoroller) return;
    // Release the guard button and the skill button, in case the player left while holding them. `Skill` is
    // the event for releasing the skill button.
    for (const ButtonActionMapping release : {ButtonActionMapping::GuardEnd, ButtonActionMapping::Skill})
        battle_contoroller->PushActionButton(release);
}

void NetworkPawn::Disconnected() { Bind(nullptr, UpdateType::None); }

void NetworkPawn::Assign(const std::string& in_user_id) {
    user_id = in_user_id;
    battle_parameter_ref = {};
    was_bound = false;
}

// Reading the fighter's state, and synchronising the state between the clients

NetworkPawn::pawn_state_id NetworkPawn::GetLocomotionStateID() const {
    if (!battle_contoroller->GetOwner()->GetAnimator()) return None;
    if (!battle_contoroller->IsLocomotionState()) return Other;
    const float speed = glm::length(battle_contoroller->GetVelocity());
    if (speed < 0.1f) return Idle;
    return speed > 0.5f ? Run : Walk;
}

NetworkBattleParameter NetworkPawn::ReadFighterState() const {
    const Transform& place = battle_contoroller->GetOwner()->transform();
    NetworkBattleParameter now;
    now.position = place.Position();
    now.rotation = NetworkUtility::ToEulerAngles(place.Rotation());
    if (const BattleParameter* parameter = battle_contoroller->GetBattleParameter())
        now.current_hp = parameter->current_hp();
    if (const auto& machine = battle_contoroller->GetStateMachine())
        now.velocity_z = int16_t(machine->GetAnimParameterFloat("VelocityZ"));
    now.locomotion_state_id = GetLocomotionStateID();
    return now;
}

void NetworkPawn::OnTick() {
    if (!battle_contoroller || !battle_contoroller->GetOwner()) return;
    switch (update_type) {
    case UpdateType::Host:
        battle_parameter_ref = ReadFighterState();
        break;
    case UpdateType::Client:
        UpdateClient();
        break;
    case UpdateType::Proxy:
        UpdateProxy();
        break;
    case UpdateType::None:
        break;
    }
}

// Puts the fighter's state into the next input for the host, which replicates it to the other clients.
void NetworkPawn::UpdateClient() {
    const NetworkBattleParameter now = ReadFighterState();
    runner().object().GetRequired<NetworkInput>().SetInput({.position = now.position,
                                                            .rotation = now.rotation,
                                                            .current_hp = now.current_hp,
                                                            .locomotion_state_id = now.locomotion_state_id,
                                                            .velocity_z = now.velocity_z});
}

void NetworkPawn::TakeInput(PlayerRef in_player) {
    const auto input = runner().Input<NetworkInputData>(in_player);
    // Ignore the input while the locomotion state is `None`: the client of `in_player` hasn't created the
    // player's character yet.
    if (!input || input->locomotion_state_id == None) return;
    battle_parameter_ref = {.position = input->position,
                            .rotation = input->rotation,
                            .current_hp = input->current_hp,
                            .velocity_z = input->velocity_z,
                            .locomotion_state_id = input->locomotion_state_id};
}

static bool IsPlace(glm::vec3 place) {
    constexpr float farthest = 10000;
    return std::abs(place.x) < farthest && std::abs(place.y) < farthest && std::abs(place.z) < farthest;
}

void NetworkPawn::UpdateProxy() {
    const NetworkBattleParameter& now = *battle_parameter_ref;
    // Ignore the locomotion state `None`: the client that controls the fighter hasn't created the fighter
    // yet. Also ignore impossible positions, which a modified client may send.
    if (now.locomotion_state_id == None || !IsPlace(now.position) || !IsPlace(now.rotation)) return;
    BattleParameter* parameter = battle_contoroller->GetBattleParameter();
    // On an enemy's last gauge, don't set the HP to 0 here, as only DeadAction may kill it. Right after a
    // boss has changed to its last gauge, the received HP may still be the 0 of the previous gauge.
    const bool is_former = IsEnemy() && now.current_hp < 1 && parameter && parameter->current_hp_gauge <= 1;
    if (parameter && !is_former && parameter->current_hp() != now.current_hp)
        parameter->SetCurrentHp(now.current_hp);
    // A character that lies on the ground isn't moved.
    if (battle_contoroller->IsDownState()) return;
    PawnObject& pawn = *battle_contoroller->GetOwner();
    // Move smoothly towards the received position, also after a gap in the connection. If the position is too
    // far away, jump there.
    constexpr float share = 0.2f, too_far = 4;
    const glm::vec3 place = pawn.transform().Position();
    const bool is_near = glm::distance(place, now.position) < too_far;
    pawn.SetPos(is_near ? glm::mix(place, now.position, share) : now.position);
    pawn.transform().SetRotation(
        glm::slerp(pawn.transform().Rotation(), FromDegrees(now.rotation), is_near ? share : 1.0f));
}

void NetworkPawn::OnRender() {
    if (update_type == UpdateType::Proxy && battle_contoroller && battle_contoroller->GetStateMachine())
        UpdateProxyRender();
}

void NetworkPawn::UpdateProxyRender() {
    using Key = PawnActionStateMachine::AnimParameterKeyName;
    BattlePawnActionStateMachine& machine = *battle_contoroller->GetStateMachine();
    machine.DelAnimPramUpdateFlag(PawnActionStateMachine::Speed);
    const int state = battle_parameter_ref->locomotion_state_id;
    machine.SetAnimParameterFloat(Key::Run, state == Run ? 1 : state == Walk ? 0.5f : 0);
    machine.SetAnimParameterFloat("VelocityZ", battle_parameter_ref->velocity_z);
}

// Handling remote calls

// Whether the current remote call comes from the client of this pawn's player, or from the host. The host
// also counts, because the host controls the enemies and the characters of players who have left.
bool NetworkPawn::IsFromControllingClient() const {
    const PlayerRef caller = runner().Caller();
    if (caller == runner().Host()) return true;
    const auto session = BattleSession::Current();
    return session && session->GetConnectionToken(caller) == *user_id;
}

bool NetworkPawn::CheckSender() const {
    if (!battle_contoroller) return false;
    if (IsFromControllingClient()) return true;
    runner().ReportCheating(fmt::format("it acts for the user {}", user_id->Text()));
    return false;
}

bool NetworkPawn::IsEnemy() const { return bool(battle_contoroller.As<EnemyController>()); }

// Whether to accept a hit on this fighter from the client that reports the hit. Every client may report hits
// on an enemy. Only the player's own client and the host may report hits on a player's character.
bool NetworkPawn::AcceptsHitReport() const { return IsEnemy() || CheckSender(); }

void NetworkPawn::HateActionFormHeal(int in_heal_value) {
    if (!CheckSender()) return;
    const ObjectGroup enemies = Battle::BattleUtility::GetEnemyObjectGroupType(battle_contoroller->GetTag());
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(enemies))
        skill::SkillUtility::AddAtionHateValue(enemy->hate_controller, *battle_contoroller,
                                               float(in_heal_value));
}

void NetworkPawn::Reaction(int in_attack_network_id, int damage_anim_group_id,
                           AttackColliderParameter::Category in_reaction, int in_damage_facial_id) {
    if (AcceptsHitReport())
        battle_contoroller->ReceiveReaction(
            {in_attack_network_id, damage_anim_group_id, in_reaction, in_damage_facial_id});
}

void NetworkPawn::DamageGuardBreak(int in_guard_break_knockback_power, int in_camera_shake_setting_id,
                                   int in_hit_se_id) {
    if (AcceptsHitReport())
        battle_contoroller->ReciveDamageGuardBreak(
            {float(in_guard_break_knockback_power), in_camera_shake_setting_id, in_hit_se_id});
}

void NetworkPawn::GuardBreak() {
    if (AcceptsHitReport()) battle_contoroller->ReciveGuardBreak();
}

void NetworkPawn::SendDamage(int in_damage, int in_param) {
    if (!AcceptsHitReport()) return;
    BattleController::HitPresentation hit = NetworkUtility::DeserializeDamageParam(in_param);
    hit.damage = in_damage;
    battle_contoroller->ReceiveDamage(hit);
}

void NetworkPawn::CurrentHPCalculation(int in_damage, int in_min_hp) {
    if (!IsEnemy() || in_damage < 0) return;
    const Ref<BattleComponent>& component = battle_contoroller->battle_component;
    battle_contoroller->ReceiveCurrentHPCalculation(
        in_damage, in_min_hp == -1 && component ? component->safety_hp : in_min_hp);
}

// Returns the fighter that counts as the cause of the status effect in the current remote call. The strength
// of some effects depends on that fighter. If `side` is ObjectGroup::Player, returns the fighter of the
// player who sent the call. Otherwise, or if that player has no fighter, returns this pawn's own fighter.
const BattleController& NetworkPawn::CauseOfStatusEffect(ObjectGroup side) const {
    const auto session = BattleSession::Current();
    const Ref<NetworkPawn> caller =
        session ? session->GetPawnObject(session->GetConnectionToken(runner().Caller())) : nullptr;
    const bool is_player = side == ObjectGroup::Player && caller && caller->battle_contoroller;
    return is_player ? *caller->battle_contoroller : *battle_contoroller;
}

void NetworkPawn::SendStatusEffect(int in_id, FixedText<32> in_guid, int in_param) {
    BattleParameter* parameter = battle_contoroller ? battle_contoroller->GetBattleParameter() : nullptr;
    if (!parameter) return;
    const auto param = NetworkUtility::DeserializeStatusEffectParam(in_param);
    const auto effect = skill::SkillUtility::CreateStatusEffect(CauseOfStatusEffect(param.object_type), in_id,
                                                                param.level, param.base_type);
    if (!effect) return log::Info("id:{0},guid:{1},in_param:{2}", in_id, in_guid.Text(), in_param);
    // Only the player's own client and the host may give a player's character status effects that aren't
    // buffs. IsFromControllingClient is true for both clients.
    if (!skill::SkillUtility::IsBuffType(effect->status_effect_type) && !IsEnemy() &&
        !IsFromControllingClient())
        return;
    effect->skill_guid = in_guid;
    effect->SetDirectionCheckType(param.object_type, param.enemy_type);
    // The sending client has decided that the character swoons. The character's fear may be lower on this
    // client, so raise the fear. Otherwise, AddStatusEffect would refuse the effect.
    if (effect->status_effect_type == StatusEffectType::Swoon)
        parameter->fear_value = int(parameter->GetResistRearBuffContainValue()) + 1;
    battle_contoroller->AddStatusEffect(100, effect, false);
}

void NetworkPawn::SendDeleteStatusEffect(FixedText<32> in_guid, int in_base_type) {
    const BattleParameter* parameter =
        battle_contoroller ? battle_contoroller->GetBattleParameter() : nullptr;
    if (!parameter) return;
    const auto found = std::ranges::find_if(parameter->status_effects, [&](const auto& effect) {
        return effect->skill_guid == in_guid.Text() && effect->base_type == in_base_type;
    });
    if (found == parameter->status_effects.end()) return;
    // Only the player's own client and the host may remove buffs from a player's character.
    // IsFromControllingClient is true for both clients.
    if (skill::SkillUtility::IsBuffType((*found)->status_effect_type) && !IsEnemy() &&
        !IsFromControllingClient())
        return;
    battle_contoroller->battle_component->DeleteStatusEffect(*found, false);
}

void NetworkPawn::SendAction(int in_action) {
    if (CheckSender()) battle_contoroller->SetActionButton(uint32_t(in_action));
}

void NetworkPawn::DeadAction() {
    BattleParameter* parameter = battle_contoroller ? battle_contoroller->GetBattleParameter() : nullptr;
    if (!parameter) return;
    // Skip the HP gauges that a boss may still have on this client. Bosses die only on the last gauge.
    parameter->current_hp_gauge = 1;
    parameter->SetCurrentHp(0);
    // This client plays the death by itself, without further updates.
    update_type = UpdateType::None;
}

void NetworkPawn::RevivalTimerStart(float in_start_time) {
    if (CheckSender()) battle_contoroller->ReceiveRevivalTimerStart(in_start_time);
}

void NetworkPawn::AvoidAngle(int in_degrees) {
    if (!CheckSender()) return;
    if (auto fighter = battle_contoroller.As<IMultiplayBattleContller>()) fighter->SetAvoidAngle(in_degrees);
}

}
