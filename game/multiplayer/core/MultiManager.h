#pragma once

#include "engine/core/StateMachine.h"
#include "engine/network/SessionInfo.h"
#include "engine/scene/Template.h"
#include "game/core/SingletonBehaviour.h"

namespace engine {
class SessionRunner;
}

namespace solvane {

class MultiRoom;
class MultiSystem;

// Creates, joins and leaves co-op sessions. The state that the players of a session share is in its
// MultiRoom.
class MultiManager final : public SingletonBehaviour<MultiManager> {
public:
    static constexpr int PLAYER_MAX = 3;
    enum class ResultType {
        Success,
        // The manager is already in a session or lobby, or is about to enter one.
        ErrorNotAccepted,
        // The session or lobby can't be entered, e.g. because the service refuses the player or the session
        // is full.
        ErrorCertification,
        // The game server gave no credentials for the session service, or the player left while connecting.
        ErrorConnect,
        ErrorPassward
    };
    using ResultAction = Callback<ResultType>;
    using Credentials = std::optional<AuthenticationValues>;

    MultiManager();
    ~MultiManager() override;

    // Creates a SessionRunner that can connect to this game's sessions, but doesn't connect yet. The template
    // must have a SessionRunner and a NetworkInput.
    static SessionRunner& InstantiateRunner(const Template& in_prefub, SceneObject& in_parent);
    // Disconnects and removes the runner. The next session can be started while this task is still running.
    static Task<> Disconnect(Ref<SessionRunner> in_runner);

    // The template for each connection. It has a SessionRunner and a MultiSystem.
    std::shared_ptr<const Template> network_runner_prefub;
    // Gets the player's credentials for the session service from the game server. Tests replace it.
    Task<Credentials> (*authenticate)();

    // Reports the rooms of a lobby when their list arrives, and again whenever the list changes.
    // `in_call_back` is only called on errors.
    void StartLobby(std::string in_lobby_id, Callback<std::vector<SessionInfo>> in_lobby_callback,
                    ResultAction in_call_back);
    void EndLobby();
    // Both functions start in the next frame and call `in_call_back` once with the result. In
    // `in_custom_parameter`, "pw" is the room's password. Other players only see whether there is a password.
    void CreateSession(std::string in_lobby_id, SessionProperties in_custom_parameter, int in_player_max,
                       ResultAction in_call_back);
    void JoinSession(std::string in_lobby_id, std::string in_session, ResultAction in_call_back,
                     std::string in_passward = "");
    void EndSession();
    // On the host: starts the battle with the players who are in the room.
    void GameStart();

    // Null outside a session.
    Ref<MultiRoom> GetRoom() const;
    // Null outside sessions and lobbies.
    const Ref<MultiSystem>& GetSystem() const { return system; }
    // Null outside a session.
    const SessionInfo* GetSessionInfo() const;
    // The password of the current room. Empty if the room has no password.
    const std::string& GetPassward() const { return start.password; }
    // On the host: sets whether the lobby lists the session.
    void SetSessionVisible(bool in_visible);

    // Whether the last session ended without the player leaving it. False again after EndSession, and when a
    // new session begins.
    bool IsSessionLost() const { return lost_by != ShutdownReason::Ok; }
    // Whether the session was lost because the host left, which ends it for everybody. After other losses the
    // other players may continue.
    bool IsHostGone() const { return lost_by == ShutdownReason::HostLeft; }
    // Whether the host removed the player from the room.
    bool IsExcluded() const { return lost_by == ShutdownReason::Kicked; }
    void OnSessionLost(ShutdownReason in_reason);
    // Called by the room when it spawns, on every client.
    void SetRoom(MultiRoom& in_room);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    enum StateEvent { Lobby, Create, Join, Play, End };
    class UninitializedState;
    class LobbyState;
    class StartState;
    class CreateState;
    class JoinState;
    class PlayState;
    bool Request(StateEvent in_event, ResultAction in_call_back);
    void Begin(StateEvent in_event, SessionStart in_start, ResultAction in_call_back);
    void CreateRunner();

    Own<StateMachine<MultiManager>> state_machine;
    SessionStart start;
    ResultAction call_back;
    Callback<std::vector<SessionInfo>> lobby_callback;
    Ref<SessionRunner> network_runner_instance;
    Ref<MultiSystem> system;
    ShutdownReason lost_by = ShutdownReason::Ok;
};

}
