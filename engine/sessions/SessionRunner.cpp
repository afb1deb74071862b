/*
 * Runs a session whose first player is the local host. Start sets up the state and the clock,
 * OnFrame turns elapsed time into ticks, and Shutdown despawns everything before it tells the
 * listeners. Spawned objects are kept by id in objects_. Callbacks go out through Tell and Each,
 * which walk over copies so that a callback may change the lists.
 */
#include "engine/sessions/SessionRunner.h"

#include "engine/core/Global.h"
#include "engine/core/Guarded.h"
#include "engine/scene/Template.h"
#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/SessionService.h"

namespace engine {
namespace {

Global<std::string> application;

}

void SessionService::SetApplication(std::string id) { *application = std::move(id); }
const std::string& SessionService::Application() { return *application; }

bool TickInput::Read(WordPlace place) const {
    try {
        WordReader reader(words);
        place.read(place.value, reader);
        // Leftover words count as a failure too, just as a BadMessage does.
        return reader.AtEnd();
    } catch (const BadMessage&) {
        return false;
    }
}

void SessionRunner::AddListener(Ref<SessionListener> listener) { listeners_.push_back(std::move(listener)); }

void SessionRunner::RemoveListener(const Ref<SessionListener>& listener) { std::erase(listeners_, listener); }

template <class Call> void SessionRunner::Tell(Call call) {
    // A listener removed during the round is still called if it exists; one added then waits for
    // the next round.
    for (const Ref<SessionListener>& listener : std::vector(listeners_))
        if (listener) Guarded(*this, [&] { call(*listener); });
}

template <class Call> void SessionRunner::Each(Call call) {
    // Goes by ascending id. Objects spawned by a callback wait for the next round, and IsSpawned
    // skips those that were despawned.
    for (const auto& [id, object] : std::map(objects_))
        if (object)
            for (const auto& behaviour : std::vector(object->behaviours_))
                if (behaviour && behaviour->IsSpawned()) Guarded(*behaviour, [&] { call(*behaviour); });
}

Task<SessionResult> SessionRunner::JoinLobby(std::string, AuthenticationValues) {
    Tell([&](SessionListener& listener) { listener.OnSessionList(*this, {}); });
    co_return SessionResult();
}

Task<SessionResult> SessionRunner::Start(SessionStart start) {
    if (isRunning_) throw Error("a runner was started twice");
    info_ = {.name = start.session,
             .lobby = start.lobby,
             .properties = start.properties,
             .playerCount = 1,
             .playerMax = start.playerMax};
    isRunning_ = isHost_ = true;
    localPlayer_ = {1};
    players_ = {localPlayer_};
    tokens_[localPlayer_] = start.token;
    startTime_ = Time::UnscaledNow();
    // Comes after the state is set, so that listeners already find a running host with its player.
    Tell([&](SessionListener& listener) { listener.OnPlayerJoined(*this, localPlayer_); });
    co_return SessionResult();
}

Task<> SessionRunner::Shutdown(ShutdownReason reason) {
    // Cleared first, so that a second call, even from a callback below, does nothing, and the tick
    // loop in OnFrame ends.
    if (!std::exchange(isRunning_, false)) co_return;
    // Despawn erases from objects_, hence the copy.
    for (const auto& [id, object] : std::map(objects_))
        if (object) Despawn(*object);
    players_.clear();
    Tell([&](SessionListener& listener) { listener.OnShutdown(*this, reason); });
}

void SessionRunner::UpdateProperties(const SessionProperties& properties) {
    for (const auto& [key, value] : properties)
        info_.properties[key] = value;
}

void SessionRunner::SetVisible(bool isVisible) { info_.isVisible = isVisible; }

std::string SessionRunner::Token(PlayerRef player) const {
    auto at = tokens_.find(player);
    return at == tokens_.end() ? "" : at->second;
}

void SessionRunner::Disconnect(PlayerRef) {}

NetworkedObject& SessionRunner::Spawn(const std::string& templateKey, PlayerRef inputAuthority) {
    if (!IsHost()) throw Error("only the host of a session spawns {}", templateKey);
    auto authored = AuthoredTemplate::Find(templateKey);
    if (!authored) throw Error("there is no template {} to spawn", templateKey);
    SceneObject& root = authored->Instantiate(object());
    NetworkedObject& spawned = root.Add<NetworkedObject>();
    spawned.id_ = ++lastId_;
    spawned.runner_ = this;
    spawned.inputAuthority_ = inputAuthority;
    spawned.template_ = templateKey;
    spawned.behaviours_ = root.GetAllInChildren<NetworkedBehaviour>(true);
    objects_[spawned.id_] = &spawned;
    // All behaviours are linked before the first OnSpawned, so that one can use the properties of
    // another there.
    for (const auto& behaviour : spawned.behaviours_)
        behaviour->networkedObject_ = &spawned;
    // Copied because OnSpawned may despawn the object, which empties behaviours_.
    for (const auto& behaviour : std::vector(spawned.behaviours_))
        if (behaviour) Guarded(*behaviour, [&] { behaviour->OnSpawned(); });
    return spawned;
}

void SessionRunner::Despawn(NetworkedObject& object) {
    // Has to precede the removal, so that OnDespawned still has the whole object to work with.
    Forget(object);
    SceneObject::Remove(&object.object());
}

void SessionRunner::Forget(NetworkedObject& object) {
    // The id becomes 0 before any callback, so Find no longer returns the object, and a repeated
    // call erases nothing and stops here.
    if (objects_.erase(std::exchange(object.id_, 0)) == 0) return;
    for (const auto& behaviour : std::exchange(object.behaviours_, {})) {
        if (!behaviour) continue;
        Guarded(*behaviour, [&] { behaviour->OnDespawned(); });
        // Unlinked only now, because OnDespawned may still use properties and calls.
        behaviour->networkedObject_ = nullptr;
    }
}

NetworkedObject* SessionRunner::Find(int id) const {
    auto at = objects_.find(id);
    return at == objects_.end() ? nullptr : at->second.Get();
}

const TickInput* SessionRunner::FindInput(PlayerRef player) const {
    auto at = inputs_.find(player);
    return at == inputs_.end() ? nullptr : &at->second;
}

void SessionRunner::RunTick() {
    ++tick_;
    // All listeners write to the same entry, which isn't cleared here between ticks.
    if (providesInput)
        Tell([&](SessionListener& listener) { listener.OnInput(*this, inputs_[localPlayer_]); });
    // Two passes, so that the behaviours have all prepared before the first of them ticks.
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnBeforeTick(); });
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnTick(); });
}

void SessionRunner::OnFrame() {
    if (!isRunning_) return;
    // Sums of frame times fall short of round numbers by a hair.
    int due = int((Time::UnscaledNow() - startTime_) * ticksPerSecond + 1e-3);
    // A long frame runs several ticks and a short one may run none. At 60 ticks a second, 3 are
    // due after 0.05 seconds; with tick_ at 1, two run now. A tick may end the session, hence the
    // second test.
    while (tick_ < due && isRunning_)
        RunTick();
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnRender(); });
}

// Ends a session that is still running; after an earlier Shutdown this changes nothing.
void SessionRunner::OnRemove() { Shutdown().Forget(); }

}
