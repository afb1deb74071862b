#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/sessions/SessionInfo.h"
#include "engine/sessions/Words.h"

namespace engine {

class NetworkedBehaviour;
class RemoteCallBase;
class ReplicatedBase;
class SessionRunner;

// An object that every peer of a session has. The runner puts it on the root of what it spawns.
class NetworkedObject final : public Behaviour {
public:
    // The same on every peer; 0 once it is despawned.
    int Id() const { return id_; }
    SessionRunner& runner() const;
    // The player it belongs to, if any.
    PlayerRef InputAuthority() const { return inputAuthority_; }
    // For the host.
    void GiveTo(PlayerRef player);
    // The host.
    bool HasStateAuthority() const;
    bool HasInputAuthority() const;

private:
    friend class AnyNetworkedRef;
    friend class ClientLink;
    friend class HostLink;
    friend class NetworkedBehaviour;
    friend class SessionLink;
    friend class SessionRunner;
    void OnRemove() override;
    // Without one of its behaviours it stays as it was.
    bool IsWhole() const;
    template <class Call> void EachProperty(Call call) const;
    // On the host: notes in which update each word has changed.
    void NoteChanges(uint32_t update);
    // On the others: puts back what the host wrote last.
    void Restore();

    int id_ = 0;
    Ref<SessionRunner> runner_;
    PlayerRef inputAuthority_;
    bool wasGivenAway_ = false;
    std::string template_;
    std::vector<Ref<NetworkedBehaviour>> behaviours_;
    // To whom it belongs and all properties, as the host has them.
    std::vector<uint32_t> words_;
    std::vector<uint32_t> changed_;
};

// A behaviour whose properties and calls reach the other peers:
//
//     class Door final : public NetworkedBehaviour {
//     public:
//         Replicated<bool> is_open{*this, "is_open"};
//         RemoteCall<int> RpcKnock{*this, "RpcKnock", Senders::Anyone, Receivers::Host, &Door::Knocked};
//
//     private:
//         void Knocked(int times) { is_open = times > 2; }
//     };
class NetworkedBehaviour : public Behaviour {
public:
    // From OnSpawned to OnDespawned; its properties and calls can be used only then.
    bool IsSpawned() const { return networkedObject_ != nullptr; }
    // These throw outside that time.
    NetworkedObject& networkedObject() const;
    SessionRunner& runner() const { return networkedObject().runner(); }
    bool HasStateAuthority() const { return networkedObject().HasStateAuthority(); }
    bool HasInputAuthority() const { return networkedObject().HasInputAuthority(); }

protected:
    // On every peer, with the properties as the host has them.
    virtual void OnSpawned() {}
    virtual void OnDespawned() {}
    // The session's ticks, and each frame after them.
    virtual void OnBeforeTick() {}
    virtual void OnTick() {}
    virtual void OnRender() {}

private:
    friend class NetworkedObject;
    friend class RemoteCallBase;
    friend class ReplicatedBase;
    friend class SessionLink;
    friend class SessionRunner;
    // In the order of their declaration.
    std::vector<ReplicatedBase*> properties_;
    std::vector<RemoteCallBase*> calls_;
    NetworkedObject* networkedObject_ = nullptr;
};

}
