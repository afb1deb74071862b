#pragma once

#include "game/devtools/multiplayer/MultiplayPlayer.h"
#include "game/multiplayer/core/BattleSession.h"

namespace solvane {

class MultiplayBattleContext;
class MultiplayBattleContextComponent;

// What the players of a first-generation session share. It leads its battles itself: once the place of one is
// ready in the host's game, that asks the server for the battle, and takes everybody from wave to wave. It
// outlives its host: then another's game goes on where that one was.
class MultiplayGame final : public BattleSession {
public:
    // None outside of such a session.
    static Ref<MultiplayGame> Current() { return BattleSession::Current().As<MultiplayGame>(); }

    // By their places; some may be free.
    Replicated<std::array<NetworkedRef<MultiplayPlayer>, 3>> Players{*this, "Players"};
    // Of the room; empty for none.
    Replicated<FixedText<16>> session_passward{*this, "session_passward"};
    // Opens the battle on the game server; empty before one.
    Replicated<FixedText<128>> create_coop_key{*this, "create_coop_key"};

    // Set by the template: what the host spawns for each player.
    std::string player_prefub;

    // Players

    std::vector<Member> Members() const override;
    std::string GetConnectionToken(PlayerRef in_player) const override;
    Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;
    // None for somebody who isn't there.
    Ref<MultiplayPlayer> GetPlayerObject(const std::string& in_user_id) const;
    Ref<MultiplayPlayer> GetMyPlayerObject() const;
    // For the host. Who was there before gets back what he left. Into a battle nobody else comes.
    void AddPlayer(PlayerRef in_player);
    void RemovePlayer(PlayerRef in_player);
    // For the host: what others see of the room before they join.
    void UpdateCustomProperties();
    // For the host: into battle, with whoever is there.
    void GameStart();

    // The battle

    // Its place is ready, in this game.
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
