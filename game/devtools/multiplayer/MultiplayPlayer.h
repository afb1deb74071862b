#pragma once

#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

class NetworkPawn;

// Stands for one player of a first-generation session.
class MultiplayPlayer final : public NetworkedBehaviour {
public:
    using Parameter = NetworkPlayerObject::NetworkPlayerParameter;

    // Whom he brings; without a style before his game has said so.
    Replicated<Parameter> network_player_parameter{*this, "network_player_parameter"};
    // His character; set once the battle has made it.
    Replicated<NetworkedRef<NetworkPawn>> network_pawn{*this, "network_pawn"};
    // He is ready for the battle.
    Replicated<bool> preparation_state{*this, "preparation_state"};

    RemoteCall<Parameter> RpcSetNetworkPlayerParameter{*this, "RpcSetNetworkPlayerParameter", Senders::Owner,
                                                       Receivers::Host,
                                                       &MultiplayPlayer::SetNetworkPlayerParameter};
    RemoteCall<bool> RpcSendPreparation{*this, "RpcSendPreparation", Senders::Owner, Receivers::Host,
                                        &MultiplayPlayer::SetPreparation};
    // He is in the battle, maybe after it went on without him.
    RemoteCall<> RpcClientResume{*this, "RpcClientResume", Senders::Owner, Receivers::Host,
                                 &MultiplayPlayer::Resume};

    const NetworkPlayerObject::NetworkCharacterParameter& Member() const {
        return network_player_parameter->characterParameter;
    }
    // Tells the host of the present choice, if there is one.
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
