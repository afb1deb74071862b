#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "game/battle/flow/IEventBattleEnd.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {

class BattleContextComponent;

// What the players of a session share of their battles: the fighters, and how far it is. The host writes it
// and decides; the others follow. It makes a pawn for each fighter, or gives him that of somebody who is
// gone; the others wait for it.
class BattleSession : public NetworkedBehaviour {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;
    enum class NetworkGameState : uint8_t { Lobby, Game };

    // In which the player is; none outside of one.
    static Ref<BattleSession> Current();
    // The one of the battle that is under way. Without one, whatever asks for it ends there: the player is
    // told that his session is over, and led back.
    template <class Kind = BattleSession> static Kind& OfBattle() {
        const Ref<Kind> session = Current().As<Kind>();
        if (!session) throw Cancelled();
        return *session;
    }

    Replicated<NetworkGameState> GameState{*this, "GameState"};
    Replicated<NetworkPawnList> Pawns{*this, "Pawns"};
    // Whose game has made the enemies of the present wave. The host enters itself before it asks the others.
    Replicated<std::array<FixedText<64>, 3>> wave_preparation_user_ids{*this, "wave_preparation_user_ids"};
    // From 1.
    Replicated<uint8_t> wave_count{*this, "wave_count"};
    Replicated<TickTimer> timer{*this, "timer"};
    Replicated<bool> is_timer_start{*this, "is_timer_start"};
    Replicated<int> chain_count{*this, "chain_count"};
    Replicated<int> enemy_count{*this, "enemy_count"};

    // Left in the present battle, and at the end of the last one.
    float current_time_value = 0, result_time = 0;

    // Set by the template: what the host spawns for each fighter, how many seconds the fallen lie there, and
    // after how many somebody who does nothing fights by himself.
    std::string pawn_prefub;
    float player_revival_time = 10, auto_play_time = 60;

    // Other games

    // How many seconds one waits for them until the battle begins, all waits together. Whoever follows is
    // then led back; the host begins before that, without those who are missing.
    static constexpr double patience = 50, host_patience = 35;
    // False when the patience is over, or the session is.
    Task<bool> AwaitOthers(std::function<bool()> condition);
    // For who waits frame by frame.
    bool HasPatienceFor(double seconds);

    // Players

    // Whom they bring into battle.
    virtual std::vector<Member> Members() const = 0;
    // His user id; empty for somebody who isn't there.
    virtual std::string GetConnectionToken(PlayerRef in_player) const = 0;
    // What stands for a player, who has this pawn from now on; none for somebody who isn't connected.
    virtual Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) = 0;

    // Fighters

    virtual Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id);
    // Its copies in all games become one. A player who isn't connected fights by himself.
    Task<> Bind(Ref<BattleController> in_fighter);
    // Gives every fighter in the world that has none a pawn.
    Task<> UpdateNetworkPawn();
    bool CheckCreatedNetworkPawn(const std::string& in_user_id) const;
    // None when there is none.
    Ref<NetworkPawn> GetPawnObject(const std::string& user_id) const;
    Ref<NetworkPawn> GetPawnObjectForNetworkId(int in_id) const;
    void DeleteAllNetworkPawn();
    // In this game an enemy has fallen there.
    virtual void TellEnemyDead(const std::string& in_user_id, int in_enemy_id, glm::vec3 in_pos);
    // For the host; frees its pawn for another.
    void EnemyDead(const std::string& in_enemy_user_id);

    // Waves. The host announces them, each game makes the same enemies, and the host waits for all.

    RemoteCall<uint8_t> RpcClientCreateWaveEnemy{*this, "RpcClientCreateWaveEnemy", Senders::Host,
                                                 Receivers::Others, &BattleSession::ClientCreateWaveEnemy};
    RemoteCall<FixedText<64>> RpcCrateEnemyComplete{*this, "RpcCrateEnemyComplete", Senders::Followers,
                                                    Receivers::Host, &BattleSession::CrateEnemyComplete};
    bool IsAllPlayerCreateEnemyEnd() const;
    void SendBattleStart();

    // Turning points, for every game.

    RemoteCall<> RpcBattleStart{*this, "RpcBattleStart", Senders::Host, Receivers::Everyone,
                                &BattleSession::BattleStart};
    // With the seconds that are left.
    RemoteCall<float> RpcNextWaveBattleStart{*this, "RpcNextWaveBattleStart", Senders::Host,
                                             Receivers::Everyone, &BattleSession::NextWaveBattleStart};
    // With the seconds that were left, and how many enemies have died.
    RemoteCall<BattleResult, float, int> RpcBattleEnd{*this, "RpcBattleEnd", Senders::Host,
                                                      Receivers::Everyone, &BattleSession::BattleEnd};
    // Its battles may have a starter of their own, in place of the one that stands there.
    virtual BattleContextComponent& ChooseStarter(BattleContextComponent& in_usual) { return in_usual; }
    // The player has seen its result, and goes back to the lobby.
    virtual void LeaveBattle() {}

    // The battle. These do nothing in the games that follow.

    void ChangeTimer(float in_new_time);
    // The time has run out.
    bool IsGameOver() const;
    void ResetGameOverFlag() { is_timer_start = false; }
    void AddChainCount();

protected:
    void OnSpawned() override;
    void OnTick() override;
    virtual void ClientCreateWaveEnemy(uint8_t in_wave_count) = 0;
    // Nothing covers the field any more.
    virtual void BeginBattle() = 0;
    virtual void NextWaveBattleStart(float in_wave_start_time) = 0;
    virtual void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count);
    Ref<NetworkPawn> FindPawn(FunctionRef<bool(const NetworkPawn&)> test) const;

private:
    NetworkPawn& SpawnPawn();
    void CrateEnemyComplete(FixedText<64> in_user_id);
    void BattleStart();

    double waited = 0;
};

}
