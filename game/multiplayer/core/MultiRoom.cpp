#include "game/multiplayer/core/MultiRoom.h"

namespace solvane {

bool MultiRoom::CheckCreatedNetworkPawn(const std::string& in_user_id) const {
    return std::ranges::any_of(Pawns, [&](auto& pawn) { return pawn && pawn->user_id == in_user_id; });
}

Task<Ref<NetworkPawn>> MultiRoom::CreateNetworkPawn(std::string in_user_id) {
    Ref<NetworkPawn> pawn = &object().AddChild("NetworkPawn").Add<NetworkPawn>();
    pawn->user_id = in_user_id;
    Pawns.push_back(pawn);
    co_return pawn;
}

}
