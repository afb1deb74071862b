/*
 * Keeps the shared record of a co-op session: who holds which place, which pawn belongs to whom,
 * and the chain count. OnSpawned registers the game with MultiplayManager, through which other
 * code finds it.
 */
#include "game/multiplayer/core/MultiplayGame.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

void MultiplayGame::OnSpawned() { MultiplayManager::instance()->SetMultiplayGame(*this); }

void MultiplayGame::AddChainCount() {
    // The count is replicated, so only the client with state authority raises it.
    if (HasStateAuthority()) chain_count = chain_count + 1;
}

Ref<NetworkPlayerObject> MultiplayGame::GetPlayerObject(const std::string& in_user_id) const {
    for (const auto& place : *Players)
        if (const auto player = place.Get();
            player && player->network_player_parameter->characterParameter.user_id == in_user_id)
            return player;
    return nullptr;
}

std::vector<NetworkPlayerObject::NetworkCharacterParameter> MultiplayGame::Party() const {
    std::vector<NetworkPlayerObject::NetworkCharacterParameter> party;
    // Free places are skipped, so an index isn't a place: if the second of three is free, the
    // third player has index 1.
    for (const auto& place : *Players)
        if (const auto player = place.Get())
            party.push_back(player->network_player_parameter->characterParameter);
    return party;
}

Ref<NetworkedBehaviour> MultiplayGame::GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) {
    const Ref<NetworkPlayerObject> player = GetPlayerObject(in_user_id);
    if (player) player->network_pawn = in_pawn;
    return player;
}

std::string MultiplayManager::GetLocalizeText(const std::string& in_key, std::string in_argument) {
    return LocalizeManager::instance()->GetLocalizedString("Multiplay", in_key, {std::move(in_argument)});
}

}
