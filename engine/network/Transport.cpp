#include "engine/network/Transport.h"

#include "engine/core/RunLocal.h"

#include <enet/enet.h>

namespace engine {
namespace {

RunLocal<Transport::Filter> filter;

// One channel for reliable messages, and one for the others.
constexpr size_t channels = 2;
constexpr size_t longestMessage = 1 << 18;

ENetAddress AddressOf(const std::string& address, int port) {
    ENetAddress found = {};
    if (enet_address_set_host_ip(&found, address.c_str()) != 0) throw Error("{} is no IP address", address);
    found.port = enet_uint16(port);
    return found;
}

int NumberOf(const ENetPeer* peer) { return int(reinterpret_cast<intptr_t>(peer->data)); }

}

Transport::Transport(_ENetHost* host) : host_(host) {
    if (!host_) throw Error("no network socket can be opened for the session");
    host_->maximumPacketSize = host_->maximumWaitingData = longestMessage;
}

Transport::~Transport() {
    for (auto& [number, peer] : peers_)
        enet_peer_disconnect_now(peer, enet_uint32(goodbye_));
    // Send all waiting messages, including those to peers that Disconnect has just removed from `peers_`.
    Flush();
    enet_host_destroy(host_);
}

std::unique_ptr<Transport> Transport::Listen(const std::string& address, int port, int peers) {
    ENetAddress local = AddressOf(address, port);
    return std::unique_ptr<Transport>(new Transport(enet_host_create(&local, size_t(peers), channels, 0, 0)));
}

std::unique_ptr<Transport> Transport::Connect(const std::string& address, int port) {
    ENetAddress remote = AddressOf(address, port);
    std::unique_ptr<Transport> transport(new Transport(enet_host_create(nullptr, 1, channels, 0, 0)));
    transport->Add(enet_host_connect(transport->host_, &remote, channels, 0));
    transport->Flush();
    return transport;
}

int Transport::Port() const { return host_->address.port; }

void Transport::Add(ENetPeer* peer) {
    peer->data = reinterpret_cast<void*>(intptr_t(++lastPeer_));
    peers_[lastPeer_] = peer;
    // Turn off ENet's timeout, which could disconnect peers after a pause of the main loop. SessionLink
    // disconnects silent peers instead, and doesn't count such pauses.
    constexpr enet_uint32 never = 1'000'000'000;
    enet_peer_timeout(peer, never, never, never);
}

std::vector<Transport::Event> Transport::Receive() {
    // Leave further events for the next frame, so that a flood of messages can't stop the game.
    constexpr int mostEvents = 1000;
    std::vector<Event> events;
    auto arrive = [&](Event event) {
        if (!*filter) return events.push_back(std::move(event));
        std::ranges::move((*filter)(std::move(event)), std::back_inserter(events));
    };
    ENetEvent event;
    for (int i = 0; i < mostEvents && enet_host_service(host_, &event, 0) > 0; ++i) {
        int peer = NumberOf(event.peer);
        switch (event.type) {
        case ENET_EVENT_TYPE_CONNECT:
            if (peer == 0) Add(event.peer);
            // Turn off ENet's throttle, which would drop messages when replies are slow.
            enet_peer_throttle_configure(event.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL,
                                         ENET_PEER_PACKET_THROTTLE_SCALE, 0);
            arrive({Event::Connected, NumberOf(event.peer), {}});
            break;
        case ENET_EVENT_TYPE_RECEIVE: {
            Event message = {Event::Message, peer, std::vector<uint32_t>(event.packet->dataLength / 4)};
            std::memcpy(message.words.data(), event.packet->data, 4 * message.words.size());
            enet_packet_destroy(event.packet);
            if (peers_.contains(peer)) arrive(std::move(message));
            break;
        }
        case ENET_EVENT_TYPE_DISCONNECT:
            event.peer->data = nullptr;
            if (peers_.erase(peer)) arrive({Event::Disconnected, peer, {}, int(event.data)});
            break;
        case ENET_EVENT_TYPE_NONE:
            break;
        }
    }
    return events;
}

void Transport::Send(int peer, std::span<const uint32_t> words, Delivery delivery) {
    auto at = peers_.find(peer);
    if (at == peers_.end()) return;
    bool isReliable = delivery == Delivery::Reliable;
    ENetPacket* packet =
        enet_packet_create(words.data(), words.size_bytes(), isReliable ? ENET_PACKET_FLAG_RELIABLE : 0);
    if (enet_peer_send(at->second, isReliable ? 0 : 1, packet) != 0) enet_packet_destroy(packet);
}

void Transport::Flush() { enet_host_flush(host_); }

void Transport::Disconnect(int peer, int reason) {
    auto at = peers_.find(peer);
    if (at == peers_.end()) return;
    enet_peer_disconnect_later(at->second, enet_uint32(reason));
    // If the peer doesn't confirm the disconnection, free its connection after this time.
    constexpr enet_uint32 milliseconds = 1000;
    enet_peer_timeout(at->second, 1, milliseconds, milliseconds);
    peers_.erase(at);
}

bool Transport::IsAlone() const {
    return std::all_of(host_->peers, host_->peers + host_->peerCount,
                       [](const ENetPeer& peer) { return peer.state == ENET_PEER_STATE_DISCONNECTED; });
}

Task<> Transport::Close(std::unique_ptr<Transport> closing, int reason) {
    // The parameter `closing` exists as long as the task. Move the transport to a local variable, so that the
    // transport is destroyed as soon as this coroutine ends.
    auto transport = std::move(closing);
    transport->goodbye_ = reason;
    auto peers = transport->peers_;
    for (auto& [number, peer] : peers)
        enet_peer_disconnect_later(peer, enet_uint32(reason));
    transport->Flush();
    constexpr double longestSeconds = 1;
    for (double end = Time::UnscaledNow() + longestSeconds;
         Time::UnscaledNow() < end && !transport->IsAlone();) {
        co_await NextFrame();
        transport->Receive();
    }
}

void Transport::SetFilter(Filter wanted) { *filter = std::move(wanted); }

}
