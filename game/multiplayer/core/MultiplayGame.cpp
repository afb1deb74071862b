#include "game/multiplayer/core/MultiplayGame.h"

namespace solvane {

void MultiplayGame::OnSpawned() { MultiplayManager::instance()->SetMultiplayGame(*this); }

void MultiplayGame::AddChainCount() {
    if (HasStateAuthority()) chain_count = chain_count + 1;
}

void MultiplayGame::DeleteAllNetworkPawn() {
    if (HasStateAuthority()) NetworkPawn::DespawnAll(*Pawns);
}

}
