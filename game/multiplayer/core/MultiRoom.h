#pragma once

#include "game/multiplayer/core/BattleSession.h"

namespace solvane {

class MultiPlayer;

// What the players of a session share: who they are, and their battles. Turning points of these are announced
// by calls, which wait for whoever listens: another game may still be loading.
class MultiRoom final : public BattleSession {
public:
    static MultiRoom& OfBattle() { return BattleSession::OfBattle<MultiRoom>(); }

    // Who has left stands in neither.
    Replicated<FixedMap<PlayerRef, NetworkedRef<MultiPlayer>, 7>> spawned_players{*this, "spawned_players"};
    // Their user ids.
    Replicated<FixedMap<PlayerRef, FixedText<64>, 7>> players_token{*this, "players_token"};
    // Whom they bring into battle, in the order in which they came.
    Replicated<FixedList<Member, 3>> Party{*this, "Party"};
    // The user ids of those who are ready for the battle.
    Replicated<FixedList<FixedText<64>, 3>> ReadyPlayer{*this, "ReadyPlayer"};

    // Opens the battle on the game server; empty before one.
    std::string CoopKey;
    // The host has said how the present battle ended.
    bool is_battle_decided = false;
    // As the game server told each game; of the enemies in it, deaths are counted.
    std::vector<ClientAPI::MultiCoopWaveData> wave_list;

    // Set by the template: what the host spawns for each player.
    std::string player_prefub;

    // Players

    void SpawanPlayer(PlayerRef in_player);
    // His own game is there.
    void AddPlayer(MultiPlayer& in_player);
    void DespawanPlayer(PlayerRef in_player);
    std::vector<Member> Members() const override { return {Party->begin(), Party->end()}; }
    std::string GetConnectionToken(PlayerRef in_player) const override;
    // None before his game is there.
    Ref<MultiPlayer> GetMultiPlayer(const std::string& in_user_id) const;
    // Whom a member brings. The lobby shows it.
    void AddParty(const Member& in_parameter);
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

    // Whom a wave brings, in their order: no more than have a place there.
    static std::vector<int> EnemiesOf(const ClientAPI::MultiCoopWaveData& wave);

    // Turning points. Each is raised in every game, the sender's included.

    // Whose user id, which enemy, and where. Every game tells what it sees, and the host's word counts.
    RemoteCall<FixedText<64>, int, glm::vec3> RpcEnemyDead{*this, "RpcEnemyDead", Senders::Anyone,
                                                           Receivers::Everyone, &MultiRoom::ReportEnemyDead};

    void AddCreateWaveEnemyAction(Callback<uint8_t> in_action) { create_wave_enemy_action.Add(in_action); }
    void AddEemyDeadAction(Callback<std::string, int, glm::vec3> in_action) {
        enemy_dead_action.Add(in_action);
    }
    void AddBattleStartAction(Callback<> in_action) { battle_start_action.Add(in_action); }
    void AddNextWaveStartAction(Callback<float> in_action) { next_wave_start_action.Add(in_action); }
    void AddBattlEendAtion(Callback<BattleResult, float, int> in_action) { battle_end_ation.Add(in_action); }
    void ResetAllCallBackEvent();

    // After a battle. Calls of it that still wait reach nobody any more, in the other games too.
    void ResetParameter();
    void LeaveBattle() override;

    Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id) override;
    Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;
    void TellEnemyDead(const std::string& in_user_id, int in_enemy_id, glm::vec3 in_pos) override;

protected:
    void OnSpawned() override;
    void ClientCreateWaveEnemy(uint8_t in_wave_count) override;
    void BeginBattle() override;
    void NextWaveBattleStart(float in_wave_start_time) override;
    // Nobody waits for a listener here.
    void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count) override;

private:
    void SetCoopKey(FixedText<128> in_coop_key);
    // Those that wait for a listener of the last battle.
    void DropCalls();
    bool IsWelcome(const Member& in_parameter) const;
    void RemoveAbsent();
    void UpdateCustomProperties();
    void ReportEnemyDead(FixedText<64> in_enemy_user_id, int in_enemy_id, glm::vec3 in_pos);
    // In which wave such an enemy comes; 0 for none.
    int WaveOf(const std::string& user_id, int enemy_id) const;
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
