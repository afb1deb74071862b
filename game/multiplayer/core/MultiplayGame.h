#pragma once

#include "engine/sessions/Replicated.h"
#include "game/core/SingletonBehaviour.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

// What the players of a first-generation session share.
class MultiplayGame final : public NetworkedBehaviour {
public:
    enum class NetworkGameState : uint8_t { Lobby, Game };
    enum class StateId { Wait, CheckNextWave, CreateWave, GameOver, BattleEnd, Result };

    Replicated<NetworkGameState> GameState{*this, "GameState"};
    Replicated<NetworkPawnList> Pawns{*this, "Pawns"};
    Replicated<int> chain_count{*this, "chain_count"};
    // Seconds left in the battle.
    float current_time_value = 0;
    // Leads the battle from wave to wave.
    Callback<StateId> state_action;

    void SendState(StateId in_state) { state_action(in_state); }
    // These do nothing in the games that follow.
    void AddChainCount();
    void DeleteAllNetworkPawn();

protected:
    void OnSpawned() override;
};

class MultiplayManager final : public SingletonBehaviour<MultiplayManager> {
public:
    // The battle's result has been shown.
    bool is_result = false;

    // None outside a session.
    const Ref<MultiplayGame>& GetMultiplayGame() const { return game; }
    void SetMultiplayGame(MultiplayGame& in_game) { game = &in_game; }

private:
    Ref<MultiplayGame> game;
};

}
