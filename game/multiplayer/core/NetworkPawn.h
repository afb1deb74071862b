#pragma once

#include "engine/network/RemoteCall.h"
#include "engine/network/Replicated.h"
#include "engine/network/SessionRunner.h"
#include "game/battle/pawn/AttackColliderParameter.h"

namespace solvane {

class BattleController;
class NetworkPawn;
enum class ObjectGroup;

// The state of a fighter, which the host replicates to all clients several times per second.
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

// The state of a player's character. The player's client sends this state to the host, which copies it into
// the character's NetworkPawn.
struct NetworkInputData {
    glm::vec3 position = {0, 0, 0};
    glm::vec3 rotation = {0, 0, 0};
    int current_hp = 0;
    uint8_t locomotion_state_id = 0;
    int16_t speed = 0;
    int16_t velocity_z = 0;
    FIELDS(NetworkInputData, position, rotation, current_hp, locomotion_state_id, speed, velocity_z)
};

// Provides `network_input_data` as the input that the SessionRunner sends to the host. This component belongs
// on the object of the SessionRunner.
class NetworkInput : public Behaviour, public SessionListener {
public:
    NetworkInputData network_input_data;

    void SetInput(const NetworkInputData& in_data) { network_input_data = in_data; }
    void OnInput(SessionRunner& runner, TickInput& input) override { input.Set(network_input_data); }
};

// A controller whose character is synchronised by a NetworkPawn.
struct IMultiplayBattleContller {
    // `in_network_pawn` is null when the controller loses its pawn.
    virtual void SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) = 0;
    virtual void SetAvoidAngle(int in_degrees) {}
};

using NetworkPawnList = FixedList<NetworkedRef<NetworkPawn>, 20>;

// Synchronises a fighter between the clients of a session. On the client that controls the fighter, the pawn
// reads the fighter's state. On other clients, the pawn moves their copy of the fighter accordingly. The pawn
// also passes remote calls on to the fighter's BattleController.
class NetworkPawn final : public NetworkedBehaviour {
public:
    enum pawn_state_id : uint8_t { None, Idle, Walk, Run, Other };

    Replicated<FixedText<32>> user_id{*this, "user_id"};
    Replicated<NetworkBattleParameter> battle_parameter_ref{*this, "battle_parameter_ref"};

    RemoteCall<int> RpcHateActionFormHeal{*this, "RpcHateActionFormHeal", Senders::Anyone, Receivers::Host,
                                          &NetworkPawn::HateActionFormHeal};
    // The arguments are the fields of BattleController::Reaction.
    RemoteCall<int, int, AttackColliderParameter::Category, int> RpcReaction{
        *this, "RpcReaction", Senders::Anyone, Receivers::Others, &NetworkPawn::Reaction};
    RemoteCall<int, int, int> RpcDamageGuardBreak{*this, "RpcDamageGuardBreak", Senders::Anyone,
                                                  Receivers::Others, &NetworkPawn::DamageGuardBreak};
    RemoteCall<> RpcGuardBreak{*this, "RpcGuardBreak", Senders::Anyone, Receivers::Others,
                               &NetworkPawn::GuardBreak};
    // The arguments are the damage, and the rest of the hit as packed by NetworkUtility::SerializeDamageData.
    RemoteCall<int, int> RpcSendDamage{*this, "RpcSendDamage", Senders::Anyone, Receivers::Others,
                                       &NetworkPawn::SendDamage};
    // The arguments are the damage, and the lowest HP that it may leave. -1 stands for the character's own
    // `safety_hp`.
    RemoteCall<int, int> RpcSendCurrentHPCalculation{*this, "RpcSendCurrentHPCalculation", Senders::Followers,
                                                     Receivers::Host, &NetworkPawn::CurrentHPCalculation};
    RemoteCall<int, FixedText<32>, int> RpcSendStatusEffect{
        *this, "RpcSendStatusEffect", Senders::Anyone, Receivers::Others, &NetworkPawn::SendStatusEffect};
    RemoteCall<FixedText<32>, int> RpcSendDeleteStatusEffect{*this, "RpcSendDeleteStatusEffect",
                                                             Senders::Anyone, Receivers::Others,
                                                             &NetworkPawn::SendDeleteStatusEffect};
    // The argument has one bit for each ButtonActionMapping, or, for enemies, for each EnemyAttackActionType.
    RemoteCall<int> RpcSendAction{*this, "RpcSendAction", Senders::Anyone, Receivers::Others,
                                  &NetworkPawn::SendAction};
    RemoteCall<> RpcSendDeadAction{*this, "RpcSendDeadAction", Senders::Host, Receivers::Others,
                                   &NetworkPawn::DeadAction};
    RemoteCall<float> RpcRevivalTimerStart{*this, "RpcRevivalTimerStart", Senders::Anyone,
                                           Receivers::Everyone, &NetworkPawn::RevivalTimerStart};
    // The argument is the direction of the next dodge in degrees, relative to where the fighter looks.
    RemoteCall<int> RpcAvoidAngle{*this, "RpcAvoidAngle", Senders::Anyone, Receivers::Others,
                                  &NetworkPawn::AvoidAngle};

    // Null until the battle has created the fighter, and after the fighter has gone.
    Ref<BattleController> battle_contoroller;

    // Binds this pawn to the character of a connected player, which the player's own client controls.
    // `in_has_input_authority` is true on that client.
    void SetNetworkParameter(bool in_has_input_authority, Ref<BattleController> in_controller);
    // Binds this pawn to a fighter that the host controls.
    void SetNetworkParameter(Ref<BattleController> in_controller);
    void SetAutoPlay(bool is_auto);
    // Binds this pawn to the character of a player who has left. The AI continues to play the character on
    // the host.
    void PlayOn(Ref<BattleController> in_controller);
    void Disconnected();
    // On the host, in every tick: copies the latest input from the player's client to `battle_parameter_ref`.
    void TakeInput(PlayerRef in_player);
    // On the host: reserves the pawn for a new fighter, and forgets the state of the former one.
    void Assign(const std::string& in_user_id);
    bool IsFree() const { return was_bound && !battle_contoroller; }

protected:
    void OnSpawned() override;
    void OnDespawned() override { Disconnected(); }
    void OnTick() override;
    void OnRender() override;

private:
    // How this client synchronises the fighter's state in each tick.
    enum class UpdateType {
        None,
        // This client is the host and controls the fighter: copies the fighter's state to this NetworkPawn.
        Host,
        // This client isn't the host and controls the fighter: sends the fighter's state to the host.
        Client,
        // Another client controls the fighter: copies this NetworkPawn's state to the fighter.
        Proxy
    };
    void Bind(Ref<BattleController> in_controller, UpdateType in_type);
    NetworkBattleParameter ReadFighterState() const;
    pawn_state_id GetLocomotionStateID() const;
    void UpdateClient();
    void UpdateProxy();
    void UpdateProxyRender();
    bool IsFromControllingClient() const;
    // Whether the client that has sent the current remote call may control this pawn. If not, logs a warning,
    // and the host disconnects that client. Always false while `battle_contoroller` is null.
    bool CheckSender() const;
    bool IsEnemy() const;
    // Whether the client that has sent the current remote call may report hits on this fighter.
    bool AcceptsHitReport() const;

    const BattleController& CauseOfStatusEffect(ObjectGroup side) const;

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
    // Whether a controller has been bound since the last Assign.
    bool was_bound = false;
};

}
