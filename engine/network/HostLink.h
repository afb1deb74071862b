#pragma once

#include "engine/network/SessionDirectory.h"
#include "engine/network/SessionLink.h"

namespace engine {

// The host's connections to the clients: admits players, and sends them the state of the session.
class HostLink final : public SessionLink {
public:
    // `entry` is the session's entry in the list of sessions, where other players find it.
    HostLink(SessionRunner& runner, std::unique_ptr<SessionEntry> entry, std::string password);

    void Send() override;
    void Send(const SentCall& call, const RemoteCallBase& remote) override;
    Task<> Close(ShutdownReason reason) override;
    void Spawned(int object) { spawned_.push_back(object); }
    void Despawned(int object);
    void MarkInfoChanged() { isInfoNew_ = true; }
    void SetPassword(std::string password) { password_ = std::move(password); }
    // Removes the session from the list of sessions.
    void Withdraw() { entry_ = nullptr; }
    // Disconnects a player in the next frame, with the same effects as if the player had left.
    void Disconnect(PlayerRef player);
    // Called in every tick. Counts the ticks since each player's last input, and tells the listeners when a
    // player's input has stopped arriving.
    void CountInputs();

private:
    struct Member {
        double lastHeard = 0;
        // The client's player; empty until the host has admitted the client.
        PlayerRef player;
        // Whether the client still needs the welcome message and all objects.
        bool isNew = true;
        bool isSentAway = false;
        // How many spawned objects were sent to the client, and the number of the newest property update
        // whose arrival the client has confirmed.
        int spawnsSent = 0;
        uint32_t update = 0;
        uint32_t lastReport = 0;
        int ticksWithoutInput = 0;
        SendingPace updatePace;
        // The messages that will be sent in this frame: `news` before the changed properties of the session's
        // objects, and `calls` after them.
        std::vector<Message> news, calls;
    };

    void HandleMessage(int peer, MessageReader& message) override;
    void PassOn(const SentCall& call, const RemoteCallBase& remote) override { Send(call, remote); }
    void Joined(int peer) override;
    void Left(int peer, ShutdownReason reason) override;
    void DropLostPeers() override;
    void Admit(int peer, Member& member, const std::string& hello);
    void HandleReport(Member& member, MessageReader& message);
    void TellAll(std::vector<Message> Member::* queue, const Message& message);

    void SendNews(int peer, Member& member);
    void SendSpawn(int peer, Member& member, const NetworkedObject& object);
    Message ChangesFor(const Member& member) const;
    void TellInfo();
    void UpdateListing();

    std::unique_ptr<SessionEntry> entry_;
    std::string password_;
    std::map<int, Member> members_;
    std::vector<int> spawned_;
    int lastPlayer_;
    uint32_t update_ = 0;
    Transport::Delivery updateDelivery_ = Transport::Delivery::Newest;
    int64_t openedAt_;
    bool isInfoNew_ = true;
    // Whether the list of sessions shows the latest information about this session. If updating the list
    // fails, the next attempt is made at the time `nextListing_`.
    bool isListed_ = false;
    double nextListing_ = 0;
};

}
