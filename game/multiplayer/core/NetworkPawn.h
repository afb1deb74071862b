#pragma once

#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "engine/sessions/SessionRunner.h"
#include "game/battle/pawn/AttackColliderParameter.h"

namespace solvane {

class BattleController;
class NetworkPawn;
enum class ObjectGroup;

// What a fighter's game tells the others of him, many times a second.
struct NetworkBattleParameter {
    glm::vec3 position = {0, 0, 0};
    // In degrees; see FromDegrees.
    glm::vec3 rotation = {0, 0, 0};
    int current_hp = 0;
    int16_t velocity_z = 0;
    uint8_t locomotion_state_id = 0;
    bool operator==(const NetworkBattleParameter&) const = default;
    FIELDS(NetworkBattleParameter, position, rotation, current_hp, velocity_z, locomotion_state_id)
};

// How a player's own character is, for the host to take into its pawn.
struct NetworkInputData {
    glm::vec3 position = {0, 0, 0};
    glm::vec3 rotation = {0, 0, 0};
    int current_hp = 0;
    uint8_t locomotion_state_id = 0;
    int16_t speed = 0;
    int16_t velocity_z = 0;
    FIELDS(NetworkInputData, position, rotation, current_hp, locomotion_state_id, speed, velocity_z)
};

// Stands beside a session's runner and sends that to the host, the same again while there is nothing new.
class NetworkInput : public Behaviour, public SessionListener {
public:
    NetworkInputData network_input_data;

    void SetInput(const NetworkInputData& in_data) { network_input_data = in_data; }
    void OnInput(SessionRunner& runner, TickInput& input) override { input.Set(network_input_data); }
};

// A controller that works with a pawn of the session.
struct IMultiplayBattleContller {
    // None once its place was given to another.
    virtual void SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) = 0;
    virtual void SetAvoidAngle(int in_degrees) {}
};

using NetworkPawnList = FixedList<NetworkedRef<NetworkPawn>, 20>;

// Stands for one fighter in all games of a session. In the game that decides for him it takes up how he is;
// in the others it makes his copy follow, and tells it what the others tell.
class NetworkPawn final : public NetworkedBehaviour {
public:
    enum pawn_state_id : uint8_t { None, Idle, Walk, Run, Other };

    Replicated<FixedText<32>> user_id{*this, "user_id"};
    Replicated<NetworkBattleParameter> battle_parameter_ref{*this, "battle_parameter_ref"};

    RemoteCall<int> RpcHateActionFormHeal{*this, "RpcHateActionFormHeal", Senders::Anyone, Receivers::Host,
                                          &NetworkPawn::HateActionFormHeal};
    // Who struck, which motions and how, and the face; see BattleController::Reaction.
    RemoteCall<int, int, AttackColliderParameter::Category, int> RpcReaction{
        *this, "RpcReaction", Senders::Anyone, Receivers::Others, &NetworkPawn::Reaction};
    RemoteCall<int, int, int> RpcDamageGuardBreak{*this, "RpcDamageGuardBreak", Senders::Anyone,
                                                  Receivers::Others, &NetworkPawn::DamageGuardBreak};
    RemoteCall<> RpcGuardBreak{*this, "RpcGuardBreak", Senders::Anyone, Receivers::Others,
                               &NetworkPawn::GuardBreak};
    // The damage, and the rest as NetworkUtility packs it.
    RemoteCall<int, int> RpcSendDamage{*this, "RpcSendDamage", Senders::Anyone, Receivers::Others,
                                       &NetworkPawn::SendDamage};
    // The least HP that it leaves, or -1 for what the character always keeps.
    RemoteCall<int, int> RpcSendCurrentHPCalculation{*this, "RpcSendCurrentHPCalculation", Senders::Followers,
                                                     Receivers::Host, &NetworkPawn::CurrentHPCalculation};
    RemoteCall<int, FixedText<32>, int> RpcSendStatusEffect{
        *this, "RpcSendStatusEffect", Senders::Anyone, Receivers::Others, &NetworkPawn::SendStatusEffect};
    RemoteCall<FixedText<32>, int> RpcSendDeleteStatusEffect{*this, "RpcSendDeleteStatusEffect",
                                                             Senders::Anyone, Receivers::Others,
                                                             &NetworkPawn::SendDeleteStatusEffect};
    // A bit for each button, or for each action of an enemy.
    RemoteCall<int> RpcSendAction{*this, "RpcSendAction", Senders::Anyone, Receivers::Others,
                                  &NetworkPawn::SendAction};
    RemoteCall<> RpcSendDeadAction{*this, "RpcSendDeadAction", Senders::Host, Receivers::Others,
                                   &NetworkPawn::DeadAction};
    RemoteCall<float> RpcRevivalTimerStart{*this, "RpcRevivalTimerStart", Senders::Anyone,
                                           Receivers::Everyone, &NetworkPawn::RevivalTimerStart};
    // Where the next dodge goes, in degrees from where the fighter looks.
    RemoteCall<int> RpcAvoidAngle{*this, "RpcAvoidAngle", Senders::Anyone, Receivers::Others,
                                  &NetworkPawn::AvoidAngle};

    // None until the battle has made the fighter, and once he is gone.
    Ref<BattleController> battle_contoroller;

    // For a player's character, which its player's game steers.
    void SetNetworkParameter(bool in_has_input_authority, Ref<BattleController> in_controller);
    // For those whom the host's game steers.
    void SetNetworkParameter(Ref<BattleController> in_controller);
    void SetAutoPlay(bool is_auto);
    // Without its player it fights by itself, in the host's game.
    void PlayOn(Ref<BattleController> in_controller);
    void Disconnected();
    // On the host, in every tick: as its player's own game has sent it.
    void TakeInput(PlayerRef in_player);
    // For the host, who gives a pawn to another fighter when the former one has gone.
    void Assign(const std::string& in_user_id);
    bool IsFree() const { return was_bound && !battle_contoroller; }

protected:
    void OnSpawned() override;
    void OnDespawned() override { Disconnected(); }
    void OnTick() override;
    void OnRender() override;

private:
    // What it does in this game.
    enum class UpdateType { None, Host, Client, Proxy };
    void Bind(Ref<BattleController> in_controller, UpdateType in_type);
    NetworkBattleParameter Now() const;
    pawn_state_id GetLocomotionStateID() const;
    void UpdateClient();
    void UpdateProxy();
    void UpdateProxyRender();
    bool IsFromItsOwnGame() const;
    // For what no game says of the characters of others.
    bool IsBelieved() const;
    bool IsEnemy() const;
    // Whether the caller may tell that this one was struck.
    bool MayBeStruck() const;

    const BattleController& GiverOf(ObjectGroup side) const;

    void HateActionFormHeal(int in_heal_value);
    void Reaction(int in_attack_network_id, int damage_anim_group_id,
                  AttackColliderParameter::Category in_reaction, int in_damage_facial_id);
    void DamageGuardBreak(int in_guard_break_knockback_power, int in_camera_shake_setting_id,
                          int in_hit_se_id);
    void GuardBreak();
    void SendDamage(int in_damage, int in_param);
    void CurrentHPCalculation(int in_damage, int in_min_hp);
    void SendStatusEffect(int in_id, FixedText<32> in_guid, int in_param);
    void SendDeleteStatusEffect(FixedText<32> in_guid, int in_base_type);
    void SendAction(int in_action);
    void DeadAction();
    void RevivalTimerStart(float in_start_time);
    void AvoidAngle(int in_degrees);

    UpdateType update_type = UpdateType::None;
    // To whom it was assigned last.
    bool was_bound = false;
};

}
