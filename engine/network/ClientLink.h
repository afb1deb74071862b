#pragma once

#include "engine/network/SessionDirectory.h"
#include "engine/network/SessionLink.h"

namespace engine {

// A client's connection to the host. Receives the session's state, and sends input and remote calls.
class ClientLink final : public SessionLink {
public:
    ClientLink(SessionRunner& runner, const ListedSession& session, const SessionStart& start);

    // Completes when the host has admitted the player, or when joining has failed or was cancelled.
    Task<SessionResult> WhenWelcomed() const { return welcomed_.task(); }
    void Send() override;
    void Send(const SentCall& call, const RemoteCallBase& remote) override;

private:
    void OnDestroyed() override;
    void HandleMessage(int peer, MessageReader& message) override;
    void Joined(int peer) override;
    void Left(int peer, ShutdownReason reason) override;
    void DropLostPeers() override;
    void EnterSession(const std::string& welcome);
    void HandlePlayer(Kind kind, PlayerRef player);
    void HandleSpawn(MessageReader& message);
    void HandleProperties(MessageReader& message);

    Message hello_;
    TaskSource<SessionResult> welcomed_;
    double lastHeard_;
    // How many spawned objects the host has sent, and the number of the newest property update that was
    // applied.
    int spawnCount_ = 0;
    uint32_t update_ = 0;
    uint32_t reportCount_ = 0;
    std::vector<Message> calls_;
    SendingPace inputs_;
    std::vector<uint32_t> lastInput_;
};

}
