#pragma once

#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "game/battle/flow/IEventBattleEnd.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/multiplayer/core/PawnSession.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {

class MultiPlayer;

// What the players of a session share: who they are, their fighters, and how far the battle is. The host
// writes it and decides; the others follow. Turning points of the battle are announced by calls, which wait
// for whoever listens: another game may still be loading.
class MultiRoom final : public PawnSession {
public:
    MultiRoom() : PawnSession(Pawns) {}

    enum class NetworkGameState : uint8_t { Lobby, Game };

    // Who has left stands in neither.
    Replicated<FixedMap<PlayerRef, NetworkedRef<MultiPlayer>, 7>> spawned_players{*this, "spawned_players"};
    // Their user ids.
    Replicated<FixedMap<PlayerRef, FixedText<64>, 7>> players_token{*this, "players_token"};
    Replicated<NetworkGameState> GameState{*this, "GameState"};
    // Whom they bring into battle, in the order in which they came.
    Replicated<FixedList<NetworkPlayerObject::NetworkCharacterParameter, 3>> Party{*this, "Party"};
    // The user ids of those who are ready for the battle.
    Replicated<FixedList<FixedText<64>, 3>> ReadyPlayer{*this, "ReadyPlayer"};
    Replicated<NetworkPawnList> Pawns{*this, "Pawns"};
    // Whose game has made the enemies of the present wave. The host enters itself before it asks the others.
    Replicated<std::array<FixedText<64>, 3>> wave_preparation_user_ids{*this, "wave_preparation_user_ids"};
    // From 1.
    Replicated<uint8_t> wave_count{*this, "wave_count"};
    Replicated<TickTimer> timer{*this, "timer"};
    Replicated<bool> is_timer_start{*this, "is_timer_start"};
    Replicated<int> chain_count{*this, "chain_count"};
    Replicated<int> enemy_count{*this, "enemy_count"};

    // Opens the battle on the game server; empty before one.
    std::string CoopKey;
    // Left in the present battle, and at the end of the last one.
    float current_time_value = 0, result_time = 0;
    // The host has said how the present battle ended.
    bool is_battle_decided = false;
    // As the game server told each game; of the enemies in it, deaths are counted.
    std::vector<ClientAPI::MultiCoopWaveData> wave_list;

    // Set by the template: what the host spawns for each player, how many seconds the fallen lie there, and
    // after how many somebody who does nothing fights by himself.
    std::string player_prefub;
    float player_revival_time = 10, auto_play_time = 60;

    // Players

    void SpawanPlayer(PlayerRef in_player);
    // His own game is there.
    void AddPlayer(MultiPlayer& in_player);
    void DespawanPlayer(PlayerRef in_player);
    // His user id; empty for somebody who isn't there.
    std::string GetConnectionToken(PlayerRef in_player) const;
    // None before his game is there.
    Ref<MultiPlayer> GetMultiPlayer(const std::string& in_user_id) const;
    // Whom a member brings. The lobby shows it.
    void AddParty(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
    void RemoveParty(const std::string& in_connection_token);
    void SetReady(const std::string& in_user_id, bool in_ready);
    // Sends somebody away; for the host.
    void Kick(const std::string& in_connection_token);
    // As the game server knows them.
    void ConvertMultiCoopNetworkCharacterDataToParty(
        const std::vector<ClientAPI::MultiCoopNetworkCharacterData>& in_list);
    // For the host.
    void GameStart();
    // Back from a battle, in the lobby.
    void ResetRoomParameter();

    RemoteCall<FixedText<128>> RpcSetCoopKey{*this, "RpcSetCoopKey", Senders::Host, Receivers::Everyone,
                                             &MultiRoom::SetCoopKey};

    // Waves. The host announces them, each game makes the same enemies, and the host waits for all.

    RemoteCall<uint8_t> RpcClientCreateWaveEnemy{*this, "RpcClientCreateWaveEnemy", Senders::Host,
                                                 Receivers::Others, &MultiRoom::ClientCreateWaveEnemy};
    RemoteCall<FixedText<64>> RpcCrateEnemyComplete{*this, "RpcCrateEnemyComplete", Senders::Followers,
                                                    Receivers::Host, &MultiRoom::CrateEnemyComplete};
    bool IsAllPlayerCreateEnemyEnd() const;
    void SendBattleStart();

    // Turning points. Each is raised in every game, the sender's included.

    // Whose user id, which enemy, and where. The first report of each death counts, whoever sends it.
    RemoteCall<FixedText<64>, int, glm::vec3> RpcEnemyDead{*this, "RpcEnemyDead", Senders::Anyone,
                                                           Receivers::Everyone, &MultiRoom::ReportEnemyDead};
    RemoteCall<> RpcBattleStart{*this, "RpcBattleStart", Senders::Host, Receivers::Everyone,
                                &MultiRoom::BattleStart};
    // With the seconds that are left.
    RemoteCall<float> RpcNextWaveBattleStart{*this, "RpcNextWaveBattleStart", Senders::Host,
                                             Receivers::Everyone, &MultiRoom::NextWaveBattleStart};
    // With the seconds that were left, and how many enemies have died. Nobody waits for a listener here.
    RemoteCall<BattleResult, float, int> RpcBattleEnd{*this, "RpcBattleEnd", Senders::Host,
                                                      Receivers::Everyone, &MultiRoom::BattleEnd};

    void AddCreateWaveEnemyAction(Callback<uint8_t> in_action) { create_wave_enemy_action.Add(in_action); }
    void AddEemyDeadAction(Callback<std::string, int, glm::vec3> in_action) {
        enemy_dead_action.Add(in_action);
    }
    void AddBattleStartAction(Callback<> in_action) { battle_start_action.Add(in_action); }
    void AddNextWaveStartAction(Callback<float> in_action) { next_wave_start_action.Add(in_action); }
    void AddBattlEendAtion(Callback<BattleResult, float, int> in_action) { battle_end_ation.Add(in_action); }
    void ResetAllCallBackEvent();

    // The battle. These do nothing in the games that follow.

    void ChangeTimer(float in_new_time);
    // The time has run out.
    bool IsGameOver() const;
    void ResetGameOverFlag() { is_timer_start = false; }
    void AddChainCount();
    // Frees its pawn for another.
    void EnemyDead(const std::string& in_enemy_user_id);
    // After a battle. Calls of it that still wait reach nobody any more, in the other games too.
    void ResetParameter();

    Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id);
    Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;

protected:
    void OnSpawned() override;
    void OnTick() override;

private:
    void SetCoopKey(FixedText<128> in_coop_key);
    // Those that wait for a listener of the last battle.
    void DropCalls();
    void UpdateCustomProperties();
    void ClientCreateWaveEnemy(uint8_t in_wave_count);
    void CrateEnemyComplete(FixedText<64> in_user_id);
    void ReportEnemyDead(FixedText<64> in_enemy_user_id, int in_enemy_id, glm::vec3 in_pos);
    void BattleStart();
    void NextWaveBattleStart(float in_wave_start_time);
    void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count);
    bool IsWaveEnemy(const std::string& user_id, int enemy_id) const;
    template <class... Args>
    Task<> Deliver(Event<Args...> MultiRoom::* event, std::type_identity_t<Args>... args);

    Event<uint8_t> create_wave_enemy_action;
    Event<std::string, int, glm::vec3> enemy_dead_action;
    Event<> battle_start_action;
    Event<float> next_wave_start_action;
    Event<BattleResult, float, int> battle_end_ation;
    // Those whose death was counted.
    std::set<std::string> dead_enemies;
    int finished_battles = 0;
};

}
