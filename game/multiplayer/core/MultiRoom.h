#pragma once

#include "game/multiplayer/core/BattleSession.h"

namespace solvane {

class MultiPlayer;

// The room of a co-op session: its players and their battles. Battle events arrive as remote calls. An
// event waits until it has a listener, because this client may still be loading.
class MultiRoom final : public BattleSession {
public:
    static MultiRoom& OfBattle() { return BattleSession::OfBattle<MultiRoom>(); }

    // The networked object of each player. Players who leave are removed from this map and from
    // `players_token`.
    Replicated<FixedMap<PlayerRef, NetworkedRef<MultiPlayer>, 7>> spawned_players{*this, "spawned_players"};
    // The players' user ids.
    Replicated<FixedMap<PlayerRef, FixedText<64>, 7>> players_token{*this, "players_token"};
    // The characters that the players bring into battle, in the order of joining.
    Replicated<FixedList<Member, 3>> Party{*this, "Party"};
    // User ids of the players who are ready for the battle.
    Replicated<FixedList<FixedText<64>, 3>> ReadyPlayer{*this, "ReadyPlayer"};

    // The game server's key for the battle. Empty until the host has registered the battle.
    std::string CoopKey;
    // Whether the host has announced the result of the current battle.
    bool is_battle_decided = false;
    // The waves of the battle, which each client gets from the game server. Only the deaths of enemies in
    // these waves are counted.
    std::vector<ClientAPI::MultiCoopWaveData> wave_list;

    // The key of the template from which the host spawns a MultiPlayer for each player. The room's own
    // template sets this key.
    std::string player_prefub;

    // Players

    void SpawanPlayer(PlayerRef in_player);
    // Called on the host when the player's client has entered the room.
    void AddPlayer(MultiPlayer& in_player);
    void DespawanPlayer(PlayerRef in_player);
    std::vector<Member> Members() const override { return {Party->begin(), Party->end()}; }
    std::string GetConnectionToken(PlayerRef in_player) const override;
    // Null until the player's client has entered the room.
    Ref<MultiPlayer> GetMultiPlayer(const std::string& in_user_id) const;
    // Adds a member to the party. If the party already contains the member, replaces the member's character.
    // Then updates the room's entry in the lobby.
    void AddParty(const Member& in_parameter);
    void RemoveParty(const std::string& in_connection_token);
    void SetReady(const std::string& in_user_id, bool in_ready);
    // On the host: removes a player from the room.
    void Kick(const std::string& in_connection_token);
    // Replaces the party with the members that the game server has registered.
    void ConvertMultiCoopNetworkCharacterDataToParty(
        const std::vector<ClientAPI::MultiCoopNetworkCharacterData>& in_list);
    // On the host: hides the room from the lobby and starts the battle.
    void GameStart();
    // Called in the lobby after a battle, to prepare the room for the next one.
    void ResetRoomParameter();

    RemoteCall<FixedText<128>> RpcSetCoopKey{*this, "RpcSetCoopKey", Senders::Host, Receivers::Everyone,
                                             &MultiRoom::SetCoopKey};

    // The enemy ids of a wave, in order, limited to the number of its spawn points.
    static std::vector<int> EnemiesOf(const ClientAPI::MultiCoopWaveData& wave);

    // Battle events. Each is raised on every client, the sender's included.

    // The arguments are the enemy's user id, the id of the kind of enemy, and the enemy's position. The user
    // id identifies a single enemy. All clients report deaths, but only the host's reports count.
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

    // Called after a battle. Drops the battle events that still wait for a listener on this client. On the
    // host, also resets the battle state that all clients share, such as `wave_count`.
    void ResetParameter();
    void LeaveBattle() override;

    Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id) override;
    Ref<NetworkedBehaviour> SetPawnOf(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;
    void NotifyEnemyDead(const std::string& in_user_id, int in_enemy_id, glm::vec3 in_pos) override;

protected:
    void OnSpawned() override;
    void ClientCreateWaveEnemy(uint8_t in_wave_count) override;
    void BeginBattle() override;
    void NextWaveBattleStart(float in_wave_start_time) override;
    // Raises `battle_end_ation` at once. The other battle events wait until they have a listener.
    void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count) override;

private:
    void SetCoopKey(FixedText<128> in_coop_key);
    // Drops the previous battle's remote calls that no listener has handled yet, and clears `dead_enemies`.
    void ForgetBattle();
    bool IsWelcome(const Member& in_parameter) const;
    void RemoveAbsent();
    void UpdateCustomProperties();
    void ReportEnemyDead(FixedText<64> in_enemy_user_id, int in_enemy_id, glm::vec3 in_pos);
    // Returns the number of the enemy's wave, or 0 if the enemy belongs to no wave. `user_id` identifies a
    // single enemy, and `enemy_id` is the kind of enemy.
    int WaveOf(const std::string& user_id, int enemy_id) const;
    template <class... Args>
    Task<> Deliver(Event<Args...> MultiRoom::* event, std::type_identity_t<Args>... args);

    Event<uint8_t> create_wave_enemy_action;
    Event<std::string, int, glm::vec3> enemy_dead_action;
    Event<> battle_start_action;
    Event<float> next_wave_start_action;
    Event<BattleResult, float, int> battle_end_ation;
    // The user ids of the enemies whose death the host has reported. In a session, enemies have user ids like
    // players. A repeated report is ignored.
    std::set<std::string> dead_enemies;
    int finished_battles = 0;
};

}
