#pragma once

#include "engine/network/RemoteCall.h"
#include "engine/network/Replicated.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

class NetworkPawn;

// Represents one player of a session.
class MultiPlayer final : public NetworkedBehaviour {
public:
    // The pawn of the player's character. Empty until the battle has created the character.
    Replicated<NetworkedRef<NetworkPawn>> network_pawn{*this, "network_pawn"};

    // Asks the host to add this player to the room. Sent when the player's client has received this object.
    RemoteCall<NetworkedRef<MultiPlayer>, FixedText<64>> RpcAddPlayer{
        *this, "RpcAddPlayer", Senders::Owner, Receivers::Host, &MultiPlayer::AddPlayer};
    // Sends the player's character to the host. Called again after each change.
    RemoteCall<NetworkPlayerObject::NetworkCharacterParameter> RpcSetMultiPlayerParameter{
        *this, "RpcSetMultiPlayerParameter", Senders::Anyone, Receivers::Host,
        &MultiPlayer::SetMultiPlayerParameter};
    // RpcPushReady and RpcPushReadyCancel send the player's user id.
    RemoteCall<FixedText<64>> RpcPushReady{*this, "RpcPushReady", Senders::Owner, Receivers::Host,
                                           &MultiPlayer::PushReady};
    RemoteCall<FixedText<64>> RpcPushReadyCancel{*this, "RpcPushReadyCancel", Senders::Owner, Receivers::Host,
                                                 &MultiPlayer::PushReadyCancel};

    // If the player has chosen a character, sends it to the host.
    void SendParameter();

protected:
    void OnSpawned() override;
    void OnTick() override;

private:
    void AddPlayer(NetworkedRef<MultiPlayer> in_network_object, FixedText<64> in_user_id);
    void SetMultiPlayerParameter(NetworkPlayerObject::NetworkCharacterParameter in_parameter);
    void PushReady(FixedText<64> in_user_id);
    void PushReadyCancel(FixedText<64> in_user_id);
    bool IsCaller(const std::string& in_user_id) const;
};

}
