#pragma once

#include "engine/sessions/SessionInfo.h"
#include "game/core/SingletonBehaviour.h"

namespace engine {
class SessionRunner;
}

namespace solvane {

class MultiplaySystem;

// Takes a developer into a first-generation session, and out of it. When its host leaves, the others go on.
class MultiplayManager final : public SingletonBehaviour<MultiplayManager> {
public:
    static constexpr int CONNECT_MAX = 3;

    // There from its first use until the game ends.
    static MultiplayManager& Need();

    // As long as it is open, or the player fights.
    Ref<Behaviour> lobby;
    // A battle of the session is over, and the player comes back from it.
    bool is_result = false;
    // Of the session in which the player is, or was.
    int quest_id = 0;
    // The battle power that others need for the player's next room.
    int condition_combat_power = 0;

    // Those that are open; none when the game server or the session service refuses, which the player has
    // been told.
    Task<std::optional<std::vector<SessionInfo>>> GetSessionList();
    // With `in_host` the player opens it, unless there is one of this name. `Ok` when he is in it; none when
    // the game server refuses, which he has been told.
    Task<std::optional<ShutdownReason>>
    JoinSession(int in_quest_id, bool in_host, std::string in_session_name, std::string in_passward = "");
    // Of a new room.
    static std::string NewSessionName();
    // The quest in which the game server still has him: back into its session, if that goes on.
    Task<bool> QuestReturnProcessing();
    // Of the room, for its host.
    void SetConditions(int in_power, const std::string& in_passward);
    Task<> DestroyMultiplayGame();

    // In one, or on the way to its new host.
    bool IsInSession() const { return net_connection || is_host_changing; }
    // None outside a session.
    const SessionInfo* GetSessionInfo() const;
    // Why the last one has ended; `Ok` when the player left by himself.
    ShutdownReason GetEndReason() const { return end_reason; }

    // By the session's system.
    void LoseSession(ShutdownReason in_reason);
    Task<> HostMigration(std::shared_ptr<const SessionLegacy> in_legacy);

protected:
    void OnFrame() override;

private:
    // Answers once the player is known there.
    Task<std::optional<ShutdownReason>> Start(SessionStart in_start);
    Ref<SessionRunner> Connect();

    Ref<SessionRunner> net_connection;
    ShutdownReason end_reason{};
    bool is_host_changing = false;
};

}
