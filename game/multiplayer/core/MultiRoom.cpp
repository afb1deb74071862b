/*
 * Keeps the record of who is in the room and publishes a summary for the lobby. `players_token`
 * and `spawned_players` are keyed by connection, `Party` and `ReadyPlayer` by user id, and the
 * connection token, which is the user id, links them. A player enters through SpawanPlayer, then
 * through AddPlayer and AddParty when the remote calls of the MultiPlayer arrive, and leaves
 * through DespawanPlayer. In the lobby the lists follow these changes, but during a battle `Party`
 * keeps players who left until ResetRoomParameter removes them.
 */
#include "game/multiplayer/core/MultiRoom.h"

#include "engine/core/Ranges.h"
#include "engine/network/SessionRunner.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/MultiSystem.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/platform/BattlePower.h"

namespace solvane {

void MultiRoom::OnSpawned() {
    BattleSession::OnSpawned();
    // GetRoom can't return the room before this call. A MultiPlayer that spawned earlier would
    // find no room and wouldn't ask to be added.
    MultiManager::instance()->SetRoom(*this);
}

// Doesn't enter the player in `spawned_players` yet. AddPlayer does that when the player's client
// has received the object and calls back.
void MultiRoom::SpawanPlayer(PlayerRef in_player) {
    if (GameState == NetworkGameState::Game) {
        log::Warning("SpawanPlayer::GameState == NetworkGameState.Game.");
        return runner().Disconnect(in_player);
    }
    players_token->Set(in_player, runner().Token(in_player));
    runner().Spawn<MultiPlayer>(player_prefub, in_player);
}

// The player is entered before the count is checked, so with a `playerMax` of 3 the third player
// hides the session from the lobby.
void MultiRoom::AddPlayer(MultiPlayer& in_player) {
    spawned_players->Set(in_player.networkedObject().InputAuthority(), &in_player);
    if (GameState == NetworkGameState::Lobby && spawned_players->size() >= runner().Info()->playerMax)
        MultiManager::instance()->SetSessionVisible(false);
}

// In a battle the pawn plays on and the party entry stays. In the lobby the ready mark and party
// entry go, and the session is listed again. `player` is copied out, because removing the entry
// invalidates `found`. For a player who left before AddPlayer, just the token is removed.
void MultiRoom::DespawanPlayer(PlayerRef in_player) {
    if (const auto* found = spawned_players->Find(in_player)) {
        const Ref<MultiPlayer> player = found->Get();
        if (const auto pawn = player ? player->network_pawn->Get() : nullptr;
            pawn && GameState == NetworkGameState::Game)
            pawn->PlayOn(pawn->battle_contoroller);
        if (GameState == NetworkGameState::Lobby) {
            const std::string token = GetConnectionToken(in_player);
            SetReady(token, false);
            RemoveParty(token);
            MultiManager::instance()->SetSessionVisible(true);
        }
        spawned_players->Remove(in_player);
        if (player) runner().Despawn(player->networkedObject());
    }
    // Must come last, because GetConnectionToken needs the entry to find the player's user id
    // above.
    players_token->Remove(in_player);
}

std::string MultiRoom::GetConnectionToken(PlayerRef in_player) const {
    const auto* token = players_token->Find(in_player);
    return token ? token->Text() : "";
}

// Null if the user isn't in the room or the object is gone. RemoveAbsent treats both as absent.
Ref<MultiPlayer> MultiRoom::GetMultiPlayer(const std::string& in_user_id) const {
    for (const auto& [player, object] : *spawned_players)
        if (GetConnectionToken(player) == in_user_id) return object.Get();
    return nullptr;
}

// Returns null if the user has no MultiPlayer, and then the pawn is assigned to nobody.
Ref<NetworkedBehaviour> MultiRoom::SetPawnOf(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) {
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

// If "cd" is 5000, a power of 5000 is enough and 4999 is not.
bool MultiRoom::IsWelcome(const Member& in_parameter) const {
    // A player may join only before the battle, with a character style from this client's master data, and
    // with the battle power that the room demands ("cd").
    return GameState == NetworkGameState::Lobby &&
           MasterDataAccessor::instance()->GetStyleMaster(in_parameter.style_id) &&
           SystemUtility::CalcNetworkCharacterParameterBattlePower(in_parameter) >=
               runner().Info()->Number("cd");
}

// A known member is replaced in place, so the order of the party stays the same. If the new style
// is unknown, the old entry is kept. A new guest must pass IsWelcome or is disconnected, while the
// host is exempt.
void MultiRoom::AddParty(const Member& in_parameter) {
    const auto known = std::ranges::find(*Party, in_parameter.user_id, &Member::user_id);
    if (known != Party->end()) {
        if (!MasterDataAccessor::instance()->GetStyleMaster(in_parameter.style_id))
            return log::Warning("the player {} has the unknown style {}", in_parameter.user_id.Text(),
                                in_parameter.style_id);
        *known = in_parameter;
        return UpdateCustomProperties();
    }
    // The guest's client has already checked the room's conditions, but a modified client may send anything.
    const PlayerRef caller = runner().Caller();
    if (caller != runner().Host() && !IsWelcome(in_parameter)) return runner().Disconnect(caller);
    // Members who have left may still take up places. If the party is full even without them, the
    // new member isn't added.
    if (Party->IsFull()) RemoveAbsent();
    if (!Party->IsFull()) Party->push_back(in_parameter);
    UpdateCustomProperties();
}

void MultiRoom::RemoveParty(const std::string& in_connection_token) {
    const auto known = std::ranges::find(*Party, FixedText<64>(in_connection_token), &Member::user_id);
    if (known == Party->end()) return;
    Party->erase(known);
    UpdateCustomProperties();
}

// Removes members who have left. Don't call this during a battle, in which the AI continues to play their
// characters.
void MultiRoom::RemoveAbsent() {
    // The search starts again after each removal, because erasing can invalidate iterators.
    const auto is_gone = [this](const Member& member) { return !GetMultiPlayer(member.user_id); };
    for (auto gone = std::ranges::find_if(*Party, is_gone); gone != Party->end();
         gone = std::ranges::find_if(*Party, is_gone))
        Party->erase(gone);
}

// Updates the properties that the lobby's room list shows.
void MultiRoom::UpdateCustomProperties() {
    if (GameState != NetworkGameState::Lobby) return;
    SessionProperties shown;
    int power = 0;
    // Writes all three slots, so that 0 replaces the style of a member who left. A party with the
    // styles 12 and 7 gives s0 = 12, s1 = 7 and s2 = 0.
    for (int i = 0; i < 3; ++i)
        shown[fmt::format("s{}", i)] = i < Party->size() ? (*Party)[size_t(i)].style_id : 0;
    for (const Member& member : *Party)
        power += SystemUtility::CalcNetworkCharacterParameterBattlePower(member);
    shown["po"] = power;
    runner().UpdateProperties(shown);
}

// Repeated calls change nothing: a user is listed at most once, and removing an absent user has no
// effect.
void MultiRoom::SetReady(const std::string& in_user_id, bool in_ready) {
    if (GameState != NetworkGameState::Lobby) return;
    const auto found = std::ranges::find(*ReadyPlayer, in_user_id, &FixedText<64>::Text);
    if (!in_ready && found != ReadyPlayer->end()) ReadyPlayer->erase(found);
    if (in_ready && found == ReadyPlayer->end() && !ReadyPlayer->IsFull()) ReadyPlayer->push_back(in_user_id);
}

void MultiRoom::Kick(const std::string& in_connection_token) {
    // Returns at the first match, because disconnecting may change `players_token` during the
    // loop. An unknown token has no effect.
    for (const auto& [player, token] : *players_token)
        if (token == in_connection_token) return runner().Disconnect(player);
}

void MultiRoom::SetCoopKey(FixedText<128> in_coop_key) {
    CoopKey = in_coop_key;
    ForgetBattle();
}

void MultiRoom::ResetRoomParameter() {
    CoopKey.clear();
    if (const auto system = MultiManager::instance()->GetSystem()) system->SetInput({});
    // The steps above run on any client that calls this. Those below change the room's shared
    // state, which is the host's task.
    if (!HasStateAuthority()) return;
    Pawns->clear();
    // Without this, MultiPlayer::OnTick could go on passing input to the pawns of the finished
    // battle.
    for (const auto& [player, object] : *spawned_players)
        if (const auto there = object.Get()) there->network_pawn = nullptr;
    RemoveAbsent();
    UpdateCustomProperties();
    if (spawned_players->size() < runner().Info()->playerMax)
        MultiManager::instance()->SetSessionVisible(true);
}

void MultiRoom::GameStart() {
    if (!HasStateAuthority()) return;
    MultiManager::instance()->SetSessionVisible(false);
    // Cleared directly and before the state changes, because SetReady ignores calls outside the
    // lobby. Once `GameState` is Game, SpawanPlayer also turns new players away.
    ReadyPlayer->clear();
    GameState = NetworkGameState::Game;
}

}
