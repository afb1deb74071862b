#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/network/RemoteCall.h"
#include "engine/network/Replicated.h"
#include "game/battle/flow/IEventBattleEnd.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {

class BattleContextComponent;

// The battle state that the clients of a session share: the fighters' pawns, the waves and the timer. Only
// the host changes it. For each fighter the host spawns a pawn or reuses a free one, while the other clients
// wait for it.
class BattleSession : public NetworkedBehaviour {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;
    enum class NetworkGameState : uint8_t { Lobby, Game };

    // The session that the player is in, or null.
    static Ref<BattleSession> Current();
    // The session of the running battle. If the session has ended, throws Cancelled, which stops the caller.
    template <class Kind = BattleSession> static Kind& OfBattle() {
        const Ref<Kind> session = Current().As<Kind>();
        if (!session) throw Cancelled();
        return *session;
    }

    Replicated<NetworkGameState> GameState{*this, "GameState"};
    Replicated<NetworkPawnList> Pawns{*this, "Pawns"};
    // User ids of the clients that have created the enemies of the current wave. The host adds its own id
    // before it asks the other clients to create the enemies.
    Replicated<std::array<FixedText<64>, 3>> wave_preparation_user_ids{*this, "wave_preparation_user_ids"};
    // The number of the current wave, from 1; 0 outside a battle.
    Replicated<uint8_t> wave_count{*this, "wave_count"};
    Replicated<TickTimer> timer{*this, "timer"};
    Replicated<bool> is_timer_start{*this, "is_timer_start"};
    Replicated<int> chain_count{*this, "chain_count"};
    Replicated<int> enemy_count{*this, "enemy_count"};

    // Seconds left in the current battle, and seconds that were left at the end of the last battle.
    float current_time_value = 0, result_time = 0;

    // The key of the template for pawns. This and the times below are set in the session's template.
    std::string pawn_prefub;
    // Seconds for which a fallen player's character lies on the ground, and seconds without input after which
    // the AI plays for a player.
    float player_revival_time = 10, auto_play_time = 60;

    // Waiting for other clients

    // The total number of seconds that a client may spend waiting for other clients. The count restarts when
    // a battle begins or ends. The host's limit is shorter, so that the host continues without the missing
    // clients before the other clients give up.
    static constexpr double patience = 50, host_patience = 35;
    // Waits until the condition holds. Returns false if the time limit or the session ends first.
    Task<bool> AwaitOthers(std::function<bool()> condition);
    // Adds `seconds`, the time since the last call, to the client's waiting time. Returns false when the
    // limit is reached.
    bool SpendWaitingTime(double seconds);

    // Players

    // The characters that the players bring into battle.
    virtual std::vector<Member> Members() const = 0;
    // Returns the player's user id, which is the connection token. Empty if the player isn't in the session.
    virtual std::string GetConnectionToken(PlayerRef in_player) const = 0;
    // Assigns the pawn to the player's networked object, and returns that object. Returns null if the player
    // isn't connected.
    virtual Ref<NetworkedBehaviour> SetPawnOf(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) = 0;

    // The pawns of players and enemies

    virtual Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id);
    // Links the fighter to a NetworkPawn, which synchronises the fighter between the clients. If the
    // fighter's player has left the session, lets the AI control the fighter.
    Task<> Bind(Ref<BattleController> in_fighter);
    // Calls Bind for all fighters in the world that have no NetworkPawn yet.
    Task<> UpdateNetworkPawn();
    bool CheckCreatedNetworkPawn(const std::string& in_user_id) const;
    // Both functions return null if there is no such pawn.
    Ref<NetworkPawn> GetPawnObject(const std::string& user_id) const;
    Ref<NetworkPawn> GetPawnObjectForNetworkId(int in_id) const;
    void DeleteAllNetworkPawn();
    // Called on every client when an enemy dies. Only the host's call changes the battle.
    virtual void NotifyEnemyDead(const std::string& in_user_id, int in_enemy_id, glm::vec3 in_pos);
    // On the host: announces the enemy's death and frees its pawn for another fighter.
    void EnemyDead(const std::string& in_enemy_user_id);

    // Waves. The host announces each wave, all clients create the same enemies, and the host waits until all
    // clients have done so.

    RemoteCall<uint8_t> RpcClientCreateWaveEnemy{*this, "RpcClientCreateWaveEnemy", Senders::Host,
                                                 Receivers::Others, &BattleSession::ClientCreateWaveEnemy};
    RemoteCall<FixedText<64>> RpcCrateEnemyComplete{*this, "RpcCrateEnemyComplete", Senders::Followers,
                                                    Receivers::Host, &BattleSession::CrateEnemyComplete};
    bool IsAllPlayerCreateEnemyEnd() const;
    void SendBattleStart();

    // Battle events, which the host sends to every client.

    RemoteCall<> RpcBattleStart{*this, "RpcBattleStart", Senders::Host, Receivers::Everyone,
                                &BattleSession::BattleStart};
    // The argument is the number of seconds left in the battle.
    RemoteCall<float> RpcNextWaveBattleStart{*this, "RpcNextWaveBattleStart", Senders::Host,
                                             Receivers::Everyone, &BattleSession::NextWaveBattleStart};
    // The arguments are the result, the seconds that were left, and the number of dead enemies.
    RemoteCall<BattleResult, float, int> RpcBattleEnd{*this, "RpcBattleEnd", Senders::Host,
                                                      Receivers::Everyone, &BattleSession::BattleEnd};
    // Returns the component that runs the battle: the field's own one, `in_usual`, unless this kind of
    // session has another.
    virtual BattleContextComponent& ChooseStarter(BattleContextComponent& in_usual) { return in_usual; }
    // Called when the player has seen the battle's result and returns to the lobby.
    virtual void LeaveBattle() {}

    // The battle. The functions that change something do so only on the host.

    void ChangeTimer(float in_new_time);
    // Whether the time has run out. Always false on other clients than the host.
    bool IsGameOver() const;
    void ResetGameOverFlag() { is_timer_start = false; }
    void AddChainCount();

protected:
    void OnSpawned() override;
    void OnTick() override;
    virtual void ClientCreateWaveEnemy(uint8_t in_wave_count) = 0;
    // Called when the loading screen has disappeared.
    virtual void BeginBattle() = 0;
    virtual void NextWaveBattleStart(float in_wave_start_time) = 0;
    virtual void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count);
    Ref<NetworkPawn> FindPawn(FunctionRef<bool(const NetworkPawn&)> test) const;

private:
    NetworkPawn& SpawnPawn();
    void CrateEnemyComplete(FixedText<64> in_user_id);
    void BattleStart();

    double waited_seconds = 0;
};

}
