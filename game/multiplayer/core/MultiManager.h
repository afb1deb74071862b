#pragma once

#include "engine/core/StateMachine.h"
#include "engine/scene/Template.h"
#include "engine/sessions/SessionInfo.h"
#include "game/core/SingletonBehaviour.h"

namespace engine {
class SessionRunner;
}

namespace solvane {

class MultiRoom;
class MultiSystem;

// Takes the player into a session with others, and out of it. What all of them share is in its room.
class MultiManager final : public SingletonBehaviour<MultiManager> {
public:
    static constexpr int PLAYER_MAX = 3;
    enum class ResultType {
        Success,
        // It is in a session, or on its way into one.
        ErrorNotAccepted,
        // The session service refuses the player, or there is no such session.
        ErrorCertification,
        // The game server doesn't say who the player is.
        ErrorConnect,
        // The host wants another password.
        ErrorPassward
    };
    using ResultAction = Callback<ResultType>;
    using Credentials = std::optional<AuthenticationValues>;

    MultiManager();
    ~MultiManager() override;

    // A connection to the session service, in this game's name; the template carries a SessionRunner, and
    // what hears of it.
    static SessionRunner& Connect(const Template& in_prefub, SceneObject& in_parent);
    // It goes on while the next session may begin already.
    static Task<> Disconnect(Ref<SessionRunner> in_runner);

    // Its object carries a SessionRunner and a MultiSystem.
    std::shared_ptr<const Template> network_runner_prefub;
    // Asks the game server what proves the player to the session service; tests have none to ask.
    Task<Credentials> (*authenticate)();

    // Lists the rooms of a lobby, at first and whenever they change; `in_call_back` only hears of trouble.
    void StartLobby(std::string in_lobby_id, Callback<std::vector<SessionInfo>> in_lobby_callback,
                    ResultAction in_call_back);
    void EndLobby();
    // Each begins in the next frame, and reports once what came of it. A password "pw" among the properties
    // is for those who know it: the lobby shows only that there is one.
    void CreateSession(std::string in_lobby_id, SessionProperties in_custom_parameter, int in_player_max,
                       ResultAction in_call_back);
    void JoinSession(std::string in_lobby_id, std::string in_session, ResultAction in_call_back,
                     std::string in_passward = "");
    void EndSession();
    // Into battle, with whoever is in the room; for the host.
    void GameStart();

    // These are none outside a session.
    Ref<MultiRoom> GetRoom() const;
    const Ref<MultiSystem>& GetSystem() const { return system; }
    const SessionInfo* GetSessionInfo() const;
    // With which the player came in, or which he has set; empty for none.
    const std::string& GetPassward() const { return start.password; }
    // For the host; whether the lobby lists it.
    void SetSessionVisible(bool in_visible);

    // The last session ended without this player's doing. Only then is there something to tell him, until he
    // has ended it himself.
    bool IsSessionLost() const { return lost_by != ShutdownReason::Ok; }
    // For everybody; otherwise the others may go on without him.
    bool IsHostGone() const { return lost_by == ShutdownReason::HostLeft; }
    // The host has put him out.
    bool IsExcluded() const { return lost_by == ShutdownReason::Kicked; }
    void LoseSession(ShutdownReason in_reason);
    // By the room itself, on every peer.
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
