#pragma once

#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"

namespace solvane {

class NetworkPawn;

// Stands for one player of a session.
class MultiPlayer final : public NetworkedBehaviour {
public:
    // His character; set once the battle has made it.
    Replicated<NetworkedRef<NetworkPawn>> network_pawn{*this, "network_pawn"};

    // His game is ready for the others.
    RemoteCall<NetworkedRef<MultiPlayer>, FixedText<64>> RpcAddPlayer{
        *this, "RpcAddPlayer", Senders::Owner, Receivers::Host, &MultiPlayer::AddPlayer};

protected:
    void OnSpawned() override;
    void OnTick() override;

private:
    void AddPlayer(NetworkedRef<MultiPlayer> in_network_object, FixedText<64> in_user_id);
};

}
