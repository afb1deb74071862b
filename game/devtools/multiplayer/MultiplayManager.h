#pragma once

#include "engine/network/SessionInfo.h"
#include "game/core/SingletonBehaviour.h"

namespace engine {
class SessionRunner;
}

namespace solvane {

class MultiplaySystem;

// Connects this client to a session of the old co-op mode. If the host leaves, another client becomes host.
class MultiplayManager final : public SingletonBehaviour<MultiplayManager> {
public:
    static constexpr int CONNECT_MAX = 3;

    // Created on first use; exists until the game ends.
    static MultiplayManager& GetOrCreate();

    // Set while the lobby is open. OnFrame leaves the session when there is neither a lobby nor a battle.
    Ref<Behaviour> lobby;
    // Whether a battle of the session is over and the player is returning from it.
    bool is_result = false;
    // The quest of the current or last session.
    int quest_id = 0;
    // The minimum battle power for joining the room that this player creates next.
    int condition_combat_power = 0;

    // Returns the open sessions. If the game server or the session service refuses, shows an error and
    // returns nothing.
    Task<std::optional<std::vector<SessionInfo>>> GetSessionList();
    // Joins the session. With `in_host`, creates it if it doesn't exist. Returns `Ok` if the player is in the
    // session, and another reason if the session service refuses. If the game server refuses, shows an error
    // and returns nothing.
    Task<std::optional<ShutdownReason>>
    JoinSession(int in_quest_id, bool in_host, std::string in_session_name, std::string in_passward = "");
    static std::string NewSessionName();
    // Joins the session of the player's interrupted quest again. Returns whether that succeeded.
    Task<bool> QuestReturnProcessing();
    // Sets the conditions for joining the room. Only has an effect on the host.
    void SetConditions(int in_power, const std::string& in_passward);
    Task<> DestroyMultiplayGame();

    // Stays true while the session moves to a new host.
    bool IsInSession() const { return net_connection || is_host_changing; }
    // Null outside a session.
    const SessionInfo* GetSessionInfo() const;
    // Why the last session has ended. `Ok` when the player has left it.
    ShutdownReason GetEndReason() const { return end_reason; }

    // Called by MultiplaySystem.
    void OnSessionLost(ShutdownReason in_reason);
    Task<> HostMigration(std::shared_ptr<const SessionSnapshot> in_snapshot);

protected:
    void OnFrame() override;

private:
    // Joins or creates a session, and waits until the player's object exists there.
    Task<std::optional<ShutdownReason>> Start(SessionStart in_start);
    Ref<SessionRunner> InstantiateRunner();

    Ref<SessionRunner> net_connection;
    ShutdownReason end_reason{};
    bool is_host_changing = false;
};

}
