#pragma once

#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/sessions/NetworkedBehaviour.h"
#include "engine/sessions/Replicated.h"

namespace engine {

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
        T value;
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
    // On a client, in place of OnDisconnected: the host has left in good order, and somebody else would have
    // to host the session from now on. The runner itself doesn't go on.
    virtual void OnHostLeft(SessionRunner& runner) {}
    // On the host, with the player's connection token.
    virtual void OnConnectRequest(SessionRunner& runner, const std::string& token) {}
    // In a lobby: its visible sessions, at first and whenever they changed.
    virtual void OnSessionList(SessionRunner& runner, const std::vector<SessionInfo>& sessions) {}
    virtual void OnAuthenticated(SessionRunner& runner) {}

protected:
    ~SessionListener() = default;
};

// Takes part in one session, or watches one lobby. What it spawns stands below its object; it ends with it.
class SessionRunner final : public Behaviour {
public:
    // Whether this peer has an input for every tick.
    bool providesInput = false;

    void AddListener(Ref<SessionListener> listener);
    void RemoveListener(const Ref<SessionListener>& listener);

    // Both end in every case, with what came of it.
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

    PlayerRef LocalPlayer() const { return localPlayer_; }
    PlayerRef Host() const { return {1}; }
    // Who sent the remote call that runs now; this peer outside of one.
    PlayerRef Caller() const { return localPlayer_; }
    const std::vector<PlayerRef>& Players() const { return players_; }
    // What the player gave as SessionStart::token; on the host, and empty for who isn't there.
    std::string Token(PlayerRef player) const;
    // Sends a player away; for the host.
    void Disconnect(PlayerRef player);

    // Makes an object on every peer from the authored template of this key; for the host. With an input
    // authority it belongs to that player.
    NetworkedObject& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {});
    template <class T> T& Spawn(const std::string& templateKey, PlayerRef inputAuthority = {}) {
        return Spawn(templateKey, inputAuthority).object().template Need<T>();
    }
    void Despawn(NetworkedObject& object);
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
    friend class NetworkedObject;
    friend class RemoteCallBase;
    void OnFrame() override;
    void OnRemove() override;
    void RunTick();
    void Forget(NetworkedObject& object);
    const TickInput* FindInput(PlayerRef player) const;
    template <class Call> void Tell(Call call);
    template <class Call> void Each(Call call);

    std::vector<Ref<SessionListener>> listeners_;
    bool isRunning_ = false;
    bool isHost_ = false;
    SessionInfo info_;
    PlayerRef localPlayer_;
    std::vector<PlayerRef> players_;
    std::map<PlayerRef, std::string> tokens_;
    std::map<PlayerRef, TickInput> inputs_;
    std::map<int, Ref<NetworkedObject>> objects_;
    int lastId_ = 0;
    int tick_ = 0;
    double startTime_ = 0;
};

}
