#pragma once

#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "game/data/NetworkPlayerObject.h"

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
    // Whom he brings; again whenever he has chosen another.
    RemoteCall<NetworkPlayerObject::NetworkCharacterParameter> RpcSetMultiPlayerParameter{
        *this, "RpcSetMultiPlayerParameter", Senders::Anyone, Receivers::Host,
        &MultiPlayer::SetMultiPlayerParameter};
    // With his user id.
    RemoteCall<FixedText<64>> RpcPushReady{*this, "RpcPushReady", Senders::Owner, Receivers::Host,
                                           &MultiPlayer::PushReady};
    RemoteCall<FixedText<64>> RpcPushReadyCancel{*this, "RpcPushReadyCancel", Senders::Owner, Receivers::Host,
                                                 &MultiPlayer::PushReadyCancel};

    // Tells the host of the present choice, if there is one.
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
