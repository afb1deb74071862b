#include "game/multiplayer/core/MultiRoom.h"

#include "engine/sessions/SessionRunner.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

void MultiRoom::OnSpawned() { MultiManager::instance()->SetRoom(*this); }

void MultiRoom::SpawanPlayer(PlayerRef in_player) {
    if (GameState == NetworkGameState::Game)
        return log::Warning("SpawanPlayer::GameState == NetworkGameState.Game.");
    players_token->Set(in_player, runner().Token(in_player));
    runner().Spawn<MultiPlayer>(player_prefub, in_player);
}

void MultiRoom::AddPlayer(MultiPlayer& in_player) {
    spawned_players->Set(in_player.networkedObject().InputAuthority(), &in_player);
    if (GameState == NetworkGameState::Lobby && spawned_players->size() >= runner().Info()->playerMax)
        MultiManager::instance()->SetSessionVisible(false);
}

void MultiRoom::DespawanPlayer(PlayerRef in_player) {
    if (const auto* found = spawned_players->Find(in_player)) {
        const Ref<MultiPlayer> player = found->Get();
        if (const auto pawn = player ? player->network_pawn->Get() : nullptr;
            pawn && GameState == NetworkGameState::Game)
            pawn->PlayOn(pawn->battle_contoroller);
        if (GameState == NetworkGameState::Lobby) MultiManager::instance()->SetSessionVisible(true);
        spawned_players->Remove(in_player);
        if (player) runner().Despawn(player->networkedObject());
    }
    players_token->Remove(in_player);
}

std::string MultiRoom::GetConnectionToken(PlayerRef in_player) const {
    const auto* token = players_token->Find(in_player);
    return token ? token->Text() : "";
}

Ref<MultiPlayer> MultiRoom::GetMultiPlayer(const std::string& in_user_id) const {
    for (const auto& [player, object] : *spawned_players)
        if (GetConnectionToken(player) == in_user_id) return object.Get();
    return nullptr;
}

Ref<NetworkedBehaviour> MultiRoom::GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) {
    const Ref<MultiPlayer> player = GetMultiPlayer(in_user_id);
    if (player) player->network_pawn = in_pawn;
    return player;
}

void MultiRoom::ConvertMultiCoopNetworkCharacterDataToParty(
    const std::vector<ClientAPI::MultiCoopNetworkCharacterData>& in_list) {
    Party->clear();
    for (const auto& member : in_list)
        Party->push_back(NetworkPlayerObject::NetworkCharacterParameter::Create(member));
}

void MultiRoom::GameStart() {
    if (!HasStateAuthority()) return;
    MultiManager::instance()->SetSessionVisible(false);
    GameState = NetworkGameState::Game;
}

}
