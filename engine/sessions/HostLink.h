#pragma once

#include "engine/sessions/SessionDirectory.h"
#include "engine/sessions/SessionLink.h"

namespace engine {

// The host's side: lets players in, and tells all of them what there is.
class HostLink final : public SessionLink {
public:
    // The entry makes the session known to others.
    HostLink(SessionRunner& runner, std::unique_ptr<SessionEntry> entry, std::string password);

    void Send() override;
    void Send(const SentCall& call, const RemoteCallBase& remote) override;
    Task<> Close(ShutdownReason reason) override;
    void Spawned(int object) { spawned_.push_back(object); }
    void Despawned(int object);
    void InfoChanged() { isInfoNew_ = true; }
    void SetPassword(std::string password) { password_ = std::move(password); }
    // Nobody finds the session any more.
    void Withdraw() { entry_ = nullptr; }
    // In the next frame, as if the player had left.
    void Disconnect(PlayerRef player);
    // Notes whose input does not come any more.
    void CountInputs();

private:
    struct Member {
        double lastHeard = 0;
        // None before the peer has said who it is.
        PlayerRef player;
        // It knows nothing yet.
        bool isNew = true;
        bool isSentAway = false;
        // How many objects it was told of, and up to which update it has the properties.
        int spawned = 0;
        uint32_t update = 0;
        uint32_t lastReport = 0;
        int ticksWithoutInput = 0;
        SendingPace updates;
        // What goes out before the properties, and after them.
        std::vector<Message> news, calls;
    };

    void Hear(int peer, Kind kind, WordReader& message) override;
    void PassOn(const SentCall& call, const RemoteCallBase& remote) override { Send(call, remote); }
    void Joined(int peer) override;
    void Left(int peer, ShutdownReason reason) override;
    void CheckSilence() override;
    void Admit(int peer, Member& member, const std::string& hello);
    void HearReport(Member& member, WordReader& message);
    void TellAll(std::vector<Message> Member::* queue, const Message& message);

    void SendNews(int peer, Member& member);
    void SendSpawn(int peer, Member& member, const NetworkedObject& object);
    Message ChangesFor(const Member& member) const;
    void TellInfo();
    void List();

    std::unique_ptr<SessionEntry> entry_;
    std::string password_;
    std::map<int, Member> members_;
    std::vector<int> spawned_;
    int lastPlayer_;
    uint32_t update_ = 0;
    Transport::Delivery updatesBy_ = Transport::Delivery::Newest;
    int64_t openedAt_;
    bool isInfoNew_ = true;
    // Whether others find it as it is now, and when that is tried again after it has failed.
    bool isListed_ = false;
    double nextListing_ = 0;
};

}
