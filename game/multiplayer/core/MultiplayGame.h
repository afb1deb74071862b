#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/NetworkPlayerObject.h"
#include "game/multiplayer/core/PawnSession.h"

namespace solvane {

// What the players of a first-generation session share.
class MultiplayGame final : public PawnSession {
public:
    MultiplayGame() : PawnSession(Pawns) {}

    enum class NetworkGameState : uint8_t { Lobby, Game };
    enum class StateId { Wait, CheckNextWave, CreateWave, GameOver, BattleEnd, Result };

    // By their places; some may be free.
    Replicated<std::array<NetworkedRef<NetworkPlayerObject>, 3>> Players{*this, "Players"};
    Replicated<NetworkGameState> GameState{*this, "GameState"};
    Replicated<NetworkPawnList> Pawns{*this, "Pawns"};
    Replicated<int> chain_count{*this, "chain_count"};
    // Seconds left in the battle.
    float current_time_value = 0;
    // Leads the battle from wave to wave.
    Callback<StateId> state_action;

    void SendState(StateId in_state) { state_action(in_state); }
    // This does nothing in the games that follow.
    void AddChainCount();
    // None for somebody who isn't there.
    Ref<NetworkPlayerObject> GetPlayerObject(const std::string& in_user_id) const;
    // Whom they bring into battle.
    std::vector<NetworkPlayerObject::NetworkCharacterParameter> Party() const;
    Ref<NetworkedBehaviour> GivePawn(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) override;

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
    // From the table of all co-op texts, with something to put into it. Sessions don't matter to it.
    static std::string GetLocalizeText(const std::string& in_key, std::string in_argument = "");

private:
    Ref<MultiplayGame> game;
};

}
