#pragma once

#include "engine/network/Serialization.h"
#include "engine/network/SessionInfo.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class NetworkedBehaviour;
class RemoteCallBase;
class ReplicatedBase;
class SessionRunner;

// Marks an object that exists on every peer of a session. SessionRunner adds this behaviour to the root of
// each object that it spawns.
class NetworkedObject final : public Behaviour {
public:
    // The object's id, which is the same on every peer; 0 after the object was despawned.
    int Id() const { return id_; }
    SessionRunner& runner() const;
    // The player to whom the object belongs, if any.
    PlayerRef InputAuthority() const { return inputAuthority_; }
    // Changes the player to whom the object belongs. Only the host may call this.
    void GiveTo(PlayerRef player);
    // Whether this peer is the host, which decides the object's properties.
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
    // Whether all behaviours of this object still exist. If one of them was removed, the object's properties
    // are no longer updated.
    bool IsWhole() const;
    template <class Call> void EachProperty(Call call) const;
    // On the host: marks the changed 32-bit words of the properties with the number of this update.
    void NoteChanges(uint32_t update);
    // Sets the properties to the values that the host sent last.
    void Restore();

    int id_ = 0;
    Ref<SessionRunner> runner_;
    PlayerRef inputAuthority_;
    bool wasGivenAway_ = false;
    std::string template_;
    std::vector<Ref<NetworkedBehaviour>> behaviours_;
    // The latest values from the host as 32-bit words: first `inputAuthority_`, then all properties. On the
    // host, `changed_` has the number of the update in which each word changed last.
    std::vector<uint32_t> words_;
    std::vector<uint32_t> changed_;
};

// A behaviour whose properties and calls are sent to the other peers of a session:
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
    // True from OnSpawned to OnDespawned. Only then can the behaviour's properties and calls be used.
    bool IsSpawned() const { return networkedObject_ != nullptr; }
    // These throw if the behaviour isn't spawned.
    NetworkedObject& networkedObject() const;
    SessionRunner& runner() const { return networkedObject().runner(); }
    bool HasStateAuthority() const { return networkedObject().HasStateAuthority(); }
    bool HasInputAuthority() const { return networkedObject().HasInputAuthority(); }

protected:
    // Called on every peer, after the properties were set to the host's values.
    virtual void OnSpawned() {}
    virtual void OnDespawned() {}
    // Called in every tick of the session: first OnBeforeTick of all behaviours, then OnTick. OnRender
    // follows once per frame.
    virtual void OnBeforeTick() {}
    virtual void OnTick() {}
    virtual void OnRender() {}

private:
    friend class NetworkedObject;
    friend class RemoteCallBase;
    friend class ReplicatedBase;
    friend class SessionLink;
    friend class SessionRunner;
    // The behaviour's properties and remote calls, in the order of their declaration.
    std::vector<ReplicatedBase*> properties_;
    std::vector<RemoteCallBase*> calls_;
    NetworkedObject* networkedObject_ = nullptr;
};

}
