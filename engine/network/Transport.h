#pragma once

#include "engine/async/Task.h"

struct _ENetHost;
struct _ENetPeer;

namespace engine {

// Carries messages between peers. Reliable messages all arrive, once and in order; others may be lost.
class Transport {
public:
    enum class Delivery : uint8_t { Reliable, Newest };
    struct Event {
        enum Kind : uint8_t { Connected, Message, Disconnected };
        Kind kind;
        // The number of the other peer. Each side counts its peers from 1, so a client's host is 1.
        int peer;
        std::vector<uint32_t> words;
        // The reason that the other side gave when it disconnected.
        int reason = 0;
    };

    // Returns a transport that accepts connections from up to `peers` peers. Port 0 stands for any free port.
    static std::unique_ptr<Transport> Listen(const std::string& address, int port, int peers);
    static std::unique_ptr<Transport> Connect(const std::string& address, int port);
    ~Transport();
    int Port() const;

    std::vector<Event> Receive();
    void Send(int peer, std::span<const uint32_t> words, Delivery delivery = Delivery::Reliable);
    // Sends the waiting messages now. Otherwise they wait for the next Receive.
    void Flush();
    // Disconnects a peer after the waiting messages were sent. `Receive` returns no more events of this peer.
    void Disconnect(int peer, int reason);
    // Disconnects all peers. Completes when they have confirmed the end, or when they haven't answered in
    // time.
    static Task<> Close(std::unique_ptr<Transport> transport, int reason);

    // For tests: replaces each event that arrives with the events that the filter returns. A filter can drop,
    // duplicate, change, delay and invent events.
    using Filter = std::function<std::vector<Event>(Event event)>;
    static void SetFilter(Filter filter);

private:
    explicit Transport(_ENetHost* host);
    void Add(_ENetPeer* peer);
    bool IsAlone() const;

    _ENetHost* host_;
    std::map<int, _ENetPeer*> peers_;
    int lastPeer_ = 0;
    int goodbye_ = 0;
};

}
