#pragma once

#include "engine/network/RemoteCall.h"
#include "engine/network/Replicated.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

class NetworkPawn;

// Represents one player in a session of the old co-op mode.
class MultiplayPlayer final : public NetworkedBehaviour {
public:
    using Parameter = NetworkPlayerObject::NetworkPlayerParameter;

    // The player's character. Its style_id is 0 until the player's client has sent the character.
    Replicated<Parameter> network_player_parameter{*this, "network_player_parameter"};
    // The player's character in the battle. Set once the battle has created it.
    Replicated<NetworkedRef<NetworkPawn>> network_pawn{*this, "network_pawn"};
    // Whether the player is ready for the battle.
    Replicated<bool> preparation_state{*this, "preparation_state"};

    RemoteCall<Parameter> RpcSetNetworkPlayerParameter{*this, "RpcSetNetworkPlayerParameter", Senders::Owner,
                                                       Receivers::Host,
                                                       &MultiplayPlayer::SetNetworkPlayerParameter};
    RemoteCall<bool> RpcSendPreparation{*this, "RpcSendPreparation", Senders::Owner, Receivers::Host,
                                        &MultiplayPlayer::SetPreparation};
    // Tells the host that the player has entered the battle or returned to it. The host then lets the player
    // control the character.
    RemoteCall<> RpcClientResume{*this, "RpcClientResume", Senders::Owner, Receivers::Host,
                                 &MultiplayPlayer::Resume};

    const NetworkPlayerObject::NetworkCharacterParameter& Member() const {
        return network_player_parameter->characterParameter;
    }
    // Tells the host which style the player has chosen. Does nothing if no style is chosen.
    void SendParameter();

protected:
    void OnSpawned() override;
    void OnTick() override;

private:
    void SetNetworkPlayerParameter(Parameter in_parameter);
    void SetPreparation(bool in_state) { preparation_state = in_state; }
    void Resume();
};

}
