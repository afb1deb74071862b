#pragma once

#include "game/devtools/multiplayer/MultiplayPlayer.h"
#include "game/multiplayer/core/BattleSession.h"

namespace solvane {

class MultiplayBattleContext;
class MultiplayBattleContextComponent;

// The shared state of a session in the old co-op mode, which only developers can open. It also controls the
// session's battles: once a battle is loaded on the host, the host reports it to the game server and starts
// one wave after the other. If the host leaves, another client becomes host and continues the battle.
class MultiplayGame final : public BattleSession {
public:
    // Null if there is no session, or if the session isn't a MultiplayGame.
    static Ref<MultiplayGame> Current() { return BattleSession::Current().As<MultiplayGame>(); }

    // The index is the player's place in the room. Some places may be free.
    Replicated<std::array<NetworkedRef<MultiplayPlayer>, 3>> Players{*this, "Players"};
    // The room's password; empty for none.
    Replicated<FixedText<16>> session_passward{*this, "session_passward"};
    // The game server's key for the battle. Empty before a battle.
    Replicated<FixedText<128>> create_coop_key{*this, "create_coop_key"};

    // The key of the template from which the host spawns an object for each player.
    std::string player_prefub;

    // Players

    std::vector<Member> Members() const override;
    std::string GetConnectionToken(PlayerRef in_player) const override;
    Ref<NetworkedBehaviour> SetPawnOf(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;
    // Null if this user isn't in the session.
    Ref<MultiplayPlayer> GetPlayerObject(const std::string& in_user_id) const;
    Ref<MultiplayPlayer> GetMyPlayerObject() const;
    // Creates a MultiplayPlayer for a player who has connected. A player who already has a MultiplayPlayer
    // keeps it. During a battle, admits only players who return to the battle. Only called on the host.
    void AddPlayer(PlayerRef in_player);
    void RemovePlayer(PlayerRef in_player);
    // Updates what other players see of the room before they join. Only called on the host.
    void UpdateCustomProperties();
    // Starts the battle with the players who are in the room. Only called on the host.
    void GameStart();

    // The battle

    // Called when the battle has been loaded on this client.
    void SetBattleContext(MultiplayBattleContextComponent& in_component);
    BattleContextComponent& ChooseStarter(BattleContextComponent& in_usual) override;
    void LeaveBattle() override;

protected:
    void OnSpawned() override;
    void OnRender() override;
    void ClientCreateWaveEnemy(uint8_t in_wave_count) override;
    void BeginBattle() override { CallBattleContextEnter().Forget(); }
    void NextWaveBattleStart(float in_wave_start_time) override;
    void BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count) override;

private:
    Task<> Fight();
    Task<bool> CoopKeyAPI();
    Task<bool> EnterQuest();
    Task<> Lead();
    Task<> Follow();
    Task<> FollowWave(uint8_t wave);
    Task<> CallBattleContextEnter();
    Task<> DropMissing();

    Ref<MultiplayBattleContextComponent> battle_context_component;
};

}
