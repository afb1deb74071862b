#pragma once

#include "engine/async/Task.h"
#include "engine/core/CatchAndLog.h"
#include "engine/network/NetworkedBehaviour.h"
#include "engine/network/Replicated.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class HostLink;
class SessionLink;

// A player's input, which is sent to the host. It holds one value of any type that Serialize accepts.
class TickInput {
public:
    template <class T> void Set(const T& value) {
        MessageWriter writer;
        Serialize(value, writer);
        words = std::move(writer.words);
    }
    // Returns the player's input. Empty if no input was set, or if `words` can't be read as a T.
    template <class T> std::optional<T> Get() const {
        T value{};
        if (words.empty() || !Read(value)) return std::nullopt;
        return value;
    }

    std::vector<uint32_t> words;

private:
    bool Read(WordPlace place) const;
};

class SessionListener {
public:
    virtual void OnPlayerJoined(SessionRunner& runner, PlayerRef player) {}
    virtual void OnPlayerLeft(SessionRunner& runner, PlayerRef player) {}
    // Called in every tick to get this peer's input, if SessionRunner::providesInput is set.
    virtual void OnInput(SessionRunner& runner, TickInput& input) {}
    // On the host: the player's input has stopped arriving. The last input stays in effect.
    virtual void OnInputMissing(SessionRunner& runner, PlayerRef player) {}
    virtual void OnShutdown(SessionRunner& runner, ShutdownReason reason) {}
    // On a client: the connection to the host was made or lost.
    virtual void OnConnected(SessionRunner& runner) {}
    virtual void OnDisconnected(SessionRunner& runner, ShutdownReason reason) {}
    virtual void OnConnectFailed(SessionRunner& runner, ShutdownReason reason) {}
    // Called on a client instead of OnDisconnected if the host has left or crashed. This runner can't
    // continue the session, but a new one can, on this or another client: see SessionStart::snapshot.
    virtual void OnHostLeft(SessionRunner& runner) {}
    // Called on the new host after the former host has left, before other players join. The session's objects
    // are gone: call Revive to create them again.
    virtual void OnSessionRestored(SessionRunner& runner, const SessionSnapshot& snapshot) {}
    // Called on the host when a client with this connection token wants to join.
    virtual void OnConnectRequest(SessionRunner& runner, const std::string& token) {}
    // Called with the lobby's visible sessions after joining the lobby, and whenever they have changed.
    virtual void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) {}
    virtual void OnAuthenticated(SessionRunner& runner) {}

protected:
    ~SessionListener() = default;
};

// Takes part in one session, or watches one lobby. For the next session or lobby, create another runner.
// Spawned objects become children of the runner's object. A runner receives messages at the beginning of a
// frame and sends them at the end.
class SessionRunner final : public Behaviour {
public:
    SessionRunner();
    ~SessionRunner() override;

    // Whether SessionListener::OnInput is called in every tick to get this peer's input.
    bool providesInput = false;

    void AddListener(Ref<SessionListener> listener);
    void RemoveListener(const Ref<SessionListener>& listener);

    // JoinLobby and Start first ask a service to verify the player's identity. ServiceStubs simulates this
    // service as "session.authenticate".
    Task<SessionResult> JoinLobby(std::string lobby, AuthenticationValues authentication);
    Task<SessionResult> Start(SessionStart start);
    // Despawns all objects on this peer and disconnects. Completes when the other peers have confirmed the
    // end, or when they haven't answered in time.
    Task<> Shutdown(ShutdownReason reason = ShutdownReason::Ok);

    bool IsRunning() const { return isRunning_; }
    bool IsHost() const { return isRunning_ && isHost_; }
    // Null outside a session.
    const SessionInfo* Info() const { return isRunning_ ? &info_ : nullptr; }
    // Changes these properties of the session, and keeps the others. Only the host may call this. Lobbies
    // show the new values.
    void UpdateProperties(const SessionProperties& properties);
    void SetVisible(bool isVisible);
    // Sets the password for players who join from now on.
    void SetPassword(std::string password);

    PlayerRef LocalPlayer() const { return localPlayer_; }
    PlayerRef Host() const { return {1}; }
    // The player who sent the remote call that is running. If no call is running, this peer's own player.
    PlayerRef Caller() const { return caller_ ? caller_ : localPlayer_; }
    const std::vector<PlayerRef>& Players() const { return players_; }
    // The player's SessionStart::token. Only known on the host; empty if the player isn't in the session.
    std::string Token(PlayerRef player) const;
    // On the host: disconnects a player in the next frame.
    void Disconnect(PlayerRef player);
    // Reports that the running remote call has contents that only a modified game would send. The host then
    // disconnects the sender. Don't call this if a slow connection or a removed object can be the reason.
    void ReportCheating(std::string_view lie);

    // On the host: creates an object on every peer from the authored template of this key. If
    // `inputAuthority` is given, the object belongs to that player.
    NetworkedObject& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {});
    template <class T> T& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {}) {
        return Spawn(templateKey, inputAuthority).object().template GetRequired<T>();
    }
    void Despawn(NetworkedObject& object);
    // Returns the session's state as this peer knows it. If the host leaves, a new host can continue the
    // session from this state.
    std::shared_ptr<const SessionSnapshot> Snapshot() const;
    // On the new host: creates these objects again. References between the objects stay valid. The objects
    // belong to no player until GiveTo is called.
    void Revive(const std::vector<SessionSnapshot::Thing>& things);
    // Returns null if there is no such object.
    NetworkedObject* Find(int id) const;

    // A player's newest input. The host knows the input of all players, a client only its own.
    template <class T> std::optional<T> Input(PlayerRef player) const {
        const TickInput* input = FindInput(player);
        return input ? input->Get<T>() : std::nullopt;
    }

    static constexpr int ticksPerSecond = 60;
    // The number of the host's current tick, which the clients follow.
    int Tick() const { return tick_; }

private:
    friend class CallerScope;
    friend class ClientLink;
    friend class HostLink;
    friend class NetworkedObject;
    friend class RemoteCallBase;
    friend class SessionLink;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnRemove() override;

    Task<ShutdownReason> Authenticate(AuthenticationValues values);
    Task<SessionResult> Enter(SessionStart start);
    void HostSession(const SessionStart& start, std::unique_ptr<class SessionEntry> entry);
    void Begin(bool isHost);
    void ListLobby();
    void RunTicks();
    void RunTick();

    int TakeId();
    NetworkedObject& Make(int id, const std::string& templateKey);
    void NotifySpawned(NetworkedObject& object);
    void Remove(NetworkedObject& object);
    void Forget(NetworkedObject& object);
    void Send(const RemoteCallBase& call, std::vector<uint32_t> arguments);
    const TickInput* FindInput(PlayerRef player) const;

    template <class Call> void Tell(Call call) {
        for (const Ref<SessionListener>& listener : std::vector(listeners_))
            if (listener) CatchAndLog(*this, [&] { call(*listener); });
    }
    template <class Call> void Each(Call call);

    std::vector<Ref<SessionListener>> listeners_;
    // Null before a session is hosted or joined, and after Shutdown.
    Own<SessionLink> link_;
    Ref<HostLink> hostLink_;
    bool isUsed_ = false;
    bool isOver_ = false;
    bool isRunning_ = false;
    bool isHost_ = false;

    std::optional<std::string> lobby_;
    std::optional<std::vector<SessionInfo>> listedSessions_;
    double nextListTime_ = 0;

    SessionInfo info_;
    PlayerRef localPlayer_;
    PlayerRef caller_;
    std::vector<PlayerRef> players_;
    std::map<PlayerRef, std::string> tokens_;
    std::map<PlayerRef, TickInput> inputs_;
    std::map<int, Ref<NetworkedObject>> objects_;
    int lastId_ = 0;
    // The ids of removed objects, with the time of the removal. New objects reuse these ids later.
    std::deque<std::pair<int, double>> removedIds_;
    int tick_ = 0;
    int ticksRun_ = 0;
    double startTime_ = 0;
};

}
