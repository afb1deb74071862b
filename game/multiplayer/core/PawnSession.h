#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/sessions/Replicated.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

// What the players of a session share, as far as their fighters go. The host makes a pawn for each of them,
// or gives him that of somebody who is gone; the others wait for it.
class PawnSession : public NetworkedBehaviour {
public:
    // Set by the template: what the host spawns.
    std::string pawn_prefub;

    Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id);
    bool CheckCreatedNetworkPawn(const std::string& in_user_id) const;
    // None when there is none.
    Ref<NetworkPawn> GetPawnObject(const std::string& user_id) const;
    Ref<NetworkPawn> GetPawnObjectForNetworkId(int in_id) const;
    void DeleteAllNetworkPawn();
    // What stands for a player, who has this pawn from now on; none for somebody who isn't connected.
    virtual Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) = 0;

protected:
    explicit PawnSession(Replicated<NetworkPawnList>& in_pawns) : pawns(in_pawns) {}
    Ref<NetworkPawn> FindPawn(FunctionRef<bool(const NetworkPawn&)> test) const;

private:
    NetworkPawn& SpawnPawn();

    Replicated<NetworkPawnList>& pawns;
};

}
