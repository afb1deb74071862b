#pragma once

#include "engine/async/Task.h"
#include "engine/core/Guarded.h"
#include "engine/scene/SceneObject.h"
#include "engine/sessions/NetworkedBehaviour.h"
#include "engine/sessions/Replicated.h"

namespace engine {

class HostLink;
class SessionLink;

// What a player hands to the host in every tick: any value that has a form in words.
class TickInput {
public:
    template <class T> void Set(const T& value) {
        WordWriter writer;
        WriteWords(value, writer);
        words = std::move(writer.words);
    }
    // None when it holds nothing, or not a T.
    template <class T> std::optional<T> Get() const {
        T value{};
        if (words.empty() || !Read(value)) return std::nullopt;
        return value;
    }

    std::vector<uint32_t> words;

private:
    bool Read(WordPlace place) const;
};

// Hears of everything that happens to a runner.
class SessionListener {
public:
    virtual void OnPlayerJoined(SessionRunner& runner, PlayerRef player) {}
    virtual void OnPlayerLeft(SessionRunner& runner, PlayerRef player) {}
    // Asks for this peer's input, once a tick, if the runner provides any.
    virtual void OnInput(SessionRunner& runner, TickInput& input) {}
    // On the host: the player's input has stopped coming. The last one stays in force.
    virtual void OnInputMissing(SessionRunner& runner, PlayerRef player) {}
    virtual void OnShutdown(SessionRunner& runner, ShutdownReason reason) {}
    // On a client, with the host.
    virtual void OnConnected(SessionRunner& runner) {}
    virtual void OnDisconnected(SessionRunner& runner, ShutdownReason reason) {}
    virtual void OnConnectFailed(SessionRunner& runner, ShutdownReason reason) {}
    // On a client, in place of OnDisconnected: the host is no more, and somebody else would have to host the
    // session from now on. The runner itself doesn't go on, but the next one can: see SessionStart::legacy.
    virtual void OnHostLeft(SessionRunner& runner) {}
    // On the new host of such a session, before anybody is there. What is to stay it hands to Revive.
    virtual void OnResume(SessionRunner& runner, const SessionLegacy& legacy) {}
    // On the host, with the player's connection token.
    virtual void OnConnectRequest(SessionRunner& runner, const std::string& token) {}
    // In a lobby: its visible sessions, at first and whenever they changed.
    virtual void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) {}
    virtual void OnAuthenticated(SessionRunner& runner) {}

protected:
    ~SessionListener() = default;
};

// Takes part in one session, or watches one lobby; the next one needs another runner. What it spawns stands
// below its object. It hears the others at the beginning of its frame and answers at the end.
class SessionRunner final : public Behaviour {
public:
    SessionRunner();
    ~SessionRunner() override;

    // Whether this peer has an input for every tick.
    bool providesInput = false;

    void AddListener(Ref<SessionListener> listener);
    void RemoveListener(const Ref<SessionListener>& listener);

    // Both end with what came of it. Whether the service knows the player is up to Steering, by the name
    // "session.authenticate".
    Task<SessionResult> JoinLobby(std::string lobby, AuthenticationValues authentication);
    Task<SessionResult> Start(SessionStart start);
    // Despawns everything here and takes leave of the others; done when they know.
    Task<> Shutdown(ShutdownReason reason = ShutdownReason::Ok);

    // In a session, from its start to its end.
    bool IsRunning() const { return isRunning_; }
    bool IsHost() const { return isRunning_ && isHost_; }
    // Null outside a session.
    const SessionInfo* Info() const { return isRunning_ ? &info_ : nullptr; }
    // For the host; the lobby's lists follow. Properties that aren't named stay.
    void UpdateProperties(const SessionProperties& properties);
    void SetVisible(bool isVisible);
    // For those who come from now on.
    void SetPassword(std::string password);

    PlayerRef LocalPlayer() const { return localPlayer_; }
    PlayerRef Host() const { return {1}; }
    // Who sent the remote call that runs now; this peer outside of one.
    PlayerRef Caller() const { return caller_ ? caller_ : localPlayer_; }
    const std::vector<PlayerRef>& Players() const { return players_; }
    // What the player gave as SessionStart::token; on the host, and empty for who isn't there.
    std::string Token(PlayerRef player) const;
    // Sends a player away, who then leaves in the next frame; for the host.
    void Disconnect(PlayerRef player);
    // The call that runs now says what no honest game could: the host sends its player away. What a slow line
    // explains, or an object that has just gone, is no lie.
    void ExposeCaller(std::string_view lie);

    // Makes an object on every peer from the authored template of this key; for the host. With an input
    // authority it belongs to that player.
    NetworkedObject& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {});
    template <class T> T& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {}) {
        return Spawn(templateKey, inputAuthority).object().template Need<T>();
    }
    void Despawn(NetworkedObject& object);
    // As this peer knew everything last.
    std::shared_ptr<const SessionLegacy> Legacy() const;
    // For the new host. They point to each other as before, and belong to nobody until they are given away.
    void Revive(const std::vector<SessionLegacy::Thing>& things);
    // Null when there is none.
    NetworkedObject* Find(int id) const;

    // A player's newest input: everybody's on the host, elsewhere the own one.
    template <class T> std::optional<T> Input(PlayerRef player) const {
        const TickInput* input = FindInput(player);
        return input ? input->Get<T>() : std::nullopt;
    }

    static constexpr int ticksPerSecond = 60;
    // The host's count of ticks, which the others follow.
    int Tick() const { return tick_; }

private:
    friend class CallerTurn;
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
    void TellSpawned(NetworkedObject& object);
    void Remove(NetworkedObject& object);
    void Forget(NetworkedObject& object);
    void Send(const RemoteCallBase& call, std::vector<uint32_t> arguments);
    const TickInput* FindInput(PlayerRef player) const;

    template <class Call> void Tell(Call call) {
        for (const Ref<SessionListener>& listener : std::vector(listeners_))
            if (listener) Guarded(*this, [&] { call(*listener); });
    }
    template <class Call> void Each(Call call);

    std::vector<Ref<SessionListener>> listeners_;
    // None for who is alone: before a session, after it, and once the host is lost.
    Own<SessionLink> link_;
    Ref<HostLink> hosting_;
    bool isUsed_ = false;
    bool isOver_ = false;
    bool isRunning_ = false;
    bool isHost_ = false;

    std::optional<std::string> lobby_;
    std::optional<std::vector<SessionInfo>> listed_;
    double nextList_ = 0;

    SessionInfo info_;
    PlayerRef localPlayer_;
    PlayerRef caller_;
    std::vector<PlayerRef> players_;
    std::map<PlayerRef, std::string> tokens_;
    std::map<PlayerRef, TickInput> inputs_;
    std::map<int, Ref<NetworkedObject>> objects_;
    int lastId_ = 0;
    // Of objects that are no more, with the time of their end.
    std::deque<std::pair<int, double>> freeIds_;
    int tick_ = 0;
    int ticksRun_ = 0;
    double startTime_ = 0;
};

}
