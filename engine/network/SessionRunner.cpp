/*
 * Runs one peer's part in a session, as host or client, or watches a lobby. Start verifies the
 * player and then fills link_, through which messages flow; hostLink_ refers to the same link
 * while this peer hosts, so methods that test it do nothing elsewhere. A frame receives messages,
 * runs the ticks that are due and renders; the late frame sends. objects_ maps ids to networked
 * objects: Make adds them, Forget takes them out. Callbacks may spawn, despawn or shut down, so
 * loops over objects walk copies and check each reference again.
 */
#include "engine/network/SessionRunner.h"

#include "engine/device/ServiceStubs.h"
#include "engine/network/ClientLink.h"
#include "engine/network/HostLink.h"
#include "engine/network/RemoteCall.h"
#include "engine/network/SessionService.h"
#include "engine/scene/Template.h"

namespace engine {

bool TickInput::Read(WordPlace place) const {
    try {
        MessageReader reader(words);
        place.read(place.value, reader);
        // Words left over mean that another type was written, so they count as a failed read too.
        return reader.AtEnd();
    } catch (const BadMessage&) {
        return false;
    }
}

SessionRunner::SessionRunner() = default;
SessionRunner::~SessionRunner() = default;

void SessionRunner::AddListener(Ref<SessionListener> listener) { listeners_.push_back(std::move(listener)); }

void SessionRunner::RemoveListener(const Ref<SessionListener>& listener) { std::erase(listeners_, listener); }

// Starting and ending

Task<ShutdownReason> SessionRunner::Authenticate(AuthenticationValues values) {
    // JoinLobby and Start both pass through here, so a runner accepts only one of them, once, even
    // if that attempt fails.
    if (std::exchange(isUsed_, true)) throw Error("a session runner was used twice");
    // Note only the names, because the values must not be logged.
    std::string names;
    for (const auto& [name, value] : values)
        names += ' ' + name;
    ServiceStubs::Note("session.authenticate" + names);
    Outcome outcome = co_await ServiceStubs::Answer("session.authenticate");
    // Shutdown may have run during the wait. Then the listeners must not hear of a success.
    if (isOver_) co_return ShutdownReason::ConnectionLost;
    if (outcome != Outcome::Succeed) co_return ShutdownReason::NotAuthenticated;
    Tell([&](SessionListener& listener) { listener.OnAuthenticated(*this); });
    co_return ShutdownReason::Ok;
}

Task<SessionResult> SessionRunner::JoinLobby(std::string lobby, AuthenticationValues authentication) {
    ShutdownReason reason = co_await Authenticate(std::move(authentication));
    if (reason != ShutdownReason::Ok) co_return SessionResult{reason, "the lobby can't be entered"};
    // From now on, OnFrame lists this lobby's sessions.
    lobby_ = std::move(lobby);
    co_return SessionResult();
}

Task<SessionResult> SessionRunner::Start(SessionStart start) {
    // This await stands outside the try block, so using a runner twice throws to the caller
    // instead of giving a result. The message is kept only if authentication fails; otherwise
    // Enter's result replaces it.
    SessionResult result = {co_await Authenticate(start.authentication), "the player can't be authenticated"};
    try {
        if (result.IsOk()) result = co_await Enter(std::move(start));
    } catch (const Cancelled&) {
        // A cancelled start isn't a failed one: it passes through without OnConnectFailed.
        throw;
    } catch (const std::exception& error) {
        result = {ShutdownReason::Error, error.what()};
    }
    if (!result.IsOk())
        Tell([&](SessionListener& listener) { listener.OnConnectFailed(*this, result.reason); });
    co_return result;
}

Task<SessionResult> SessionRunner::Enter(SessionStart start) {
    // While another host is just creating or ending the session, this player can neither host nor join it.
    // Then try again in the next frames.
    for (int attempts = 30; attempts > 0 && !isOver_; --attempts) {
        // HostOrClient tries to host first, and looks for a session to join only if the entry
        // can't be opened.
        if (start.mode != SessionMode::Client)
            if (auto entry = SessionEntry::Open(start.session)) {
                HostSession(start, std::move(entry));
                co_return SessionResult();
            }
        // Host gives up after one attempt, and Client does below if it finds nothing. So only
        // HostOrClient goes on to further attempts, one per frame.
        if (start.mode == SessionMode::Host)
            co_return SessionResult{ShutdownReason::SessionExists, "a session with this name already exists"};
        if (auto found = FindSession(start.session)) {
            Own<ClientLink> client = Make<ClientLink>(*this, *found, start);
            // Get the task first, because `client` is empty once link_ owns the link.
            Task<SessionResult> welcomed = client->WhenWelcomed();
            link_ = std::move(client);
            co_return co_await welcomed;
        }
        if (start.mode == SessionMode::Client) break;
        co_await NextFrame();
    }
    co_return SessionResult{ShutdownReason::SessionNotFound, "there is no session of this name"};
}

void SessionRunner::HostSession(const SessionStart& start, std::unique_ptr<SessionEntry> entry) {
    // A continued session keeps its former name, lobby, properties and player limit; those in
    // `start` are ignored. The password and the token still come from `start`.
    info_ = start.snapshot ? start.snapshot->info
                           : SessionInfo{.name = start.session,
                                         .lobby = start.lobby,
                                         .properties = start.properties,
                                         .playerMax = start.playerMax};
    // The snapshot's count includes players who haven't joined the new host yet.
    info_.playerCount = 1;
    Own<HostLink> host = engine::Make<HostLink>(*this, std::move(entry), start.password);
    hostLink_ = host;
    link_ = std::move(host);
    localPlayer_ = Host();
    players_ = {localPlayer_};
    tokens_[localPlayer_] = start.token;
    // Must come before the listeners are told: Spawn and Revive throw unless IsHost() is true, and
    // OnSessionRestored is where Revive is called.
    Begin(true);
    if (start.snapshot) {
        // With ids 3 and 8 in the snapshot, lastId_ becomes 8 and the first new object gets 9.
        tick_ = start.snapshot->tick;
        // Don't reuse the ids of the former session: references to objects that are gone must not point to
        // new ones.
        for (const auto& thing : start.snapshot->things)
            lastId_ = std::max(lastId_, thing.id);
        Tell([&](SessionListener& listener) { listener.OnSessionRestored(*this, *start.snapshot); });
    }
    Tell([&](SessionListener& listener) { listener.OnPlayerJoined(*this, localPlayer_); });
}

void SessionRunner::Begin(bool isHost) {
    isRunning_ = true;
    isHost_ = isHost;
    // RunTicks measures the due ticks from this moment, independently of tick_, which may continue
    // from a snapshot.
    startTime_ = Time::UnscaledNow();
}

Task<> SessionRunner::Shutdown(ShutdownReason reason) {
    // Later calls return at once, such as the one from OnRemove after an explicit Shutdown. They
    // don't wait for the first call to finish.
    if (std::exchange(isOver_, true)) co_return;
    lobby_.reset();
    // Delete the session's entry in the list before the other players are told that this host leaves: one of
    // them may then become the session's new host and create a new entry.
    if (hostLink_) hostLink_->Withdraw();
    // IsHost() depends on isRunning_, so this must come before that is cleared. A host always
    // tells the others HostLeft, whatever `reason` is; its own listeners get `reason`.
    Task<> closed = link_ ? link_->Close(IsHost() ? ShutdownReason::HostLeft : reason) : Task<>();
    // With both links cleared, Forget doesn't announce each removal below to the other peers.
    link_ = nullptr;
    hostLink_ = nullptr;
    // Iterate over a copy, because Remove erases from objects_.
    for (const auto& [id, object] : std::map(objects_))
        if (object) Remove(*object);
    isRunning_ = false;
    players_.clear();
    // Listeners are told before the other peers have confirmed the end, which is awaited last.
    Tell([&](SessionListener& listener) { listener.OnShutdown(*this, reason); });
    if (closed) co_await closed;
}

// The runner is going away, so nobody waits for the confirmation.
void SessionRunner::OnRemove() { Shutdown().Forget(); }

// The lobby, the session's settings, and its players

void SessionRunner::ListLobby() {
    // Lists at most four times a second, although it is called in every frame.
    if (Time::UnscaledNow() < nextListTime_) return;
    constexpr double secondsBetween = 0.25;
    nextListTime_ = Time::UnscaledNow() + secondsBetween;
    std::vector<SessionInfo> visible;
    for (ListedSession& session : ListSessions())
        if (session.info.isVisible && session.info.lobby == lobby_)
            visible.push_back(std::move(session.info));
    // listedSessions_ has no value before the first listing, so even an empty lobby is reported
    // once.
    if (listedSessions_ == visible) return;
    listedSessions_ = visible;
    Tell([&](SessionListener& listener) { listener.OnSessionList(*this, visible); });
}

void SessionRunner::UpdateProperties(const SessionProperties& properties) {
    if (!hostLink_) return;
    // Merges the values: keys that aren't given keep theirs, and no key can be removed this way.
    for (const auto& [key, value] : properties)
        info_.properties[key] = value;
    hostLink_->MarkInfoChanged();
}

void SessionRunner::SetPassword(std::string password) {
    if (hostLink_) hostLink_->SetPassword(std::move(password));
}

void SessionRunner::SetVisible(bool isVisible) {
    if (!hostLink_) return;
    info_.isVisible = isVisible;
    hostLink_->MarkInfoChanged();
}

std::string SessionRunner::Token(PlayerRef player) const {
    auto at = tokens_.find(player);
    return at == tokens_.end() ? "" : at->second;
}

void SessionRunner::Disconnect(PlayerRef player) {
    if (hostLink_) hostLink_->Disconnect(player);
}

void SessionRunner::ReportCheating(std::string_view lie) {
    log::Warning("player {} sent a forged call: {}", Caller().id, lie);
    // If no remote call is running, Caller() is this peer itself, which is only logged. On a
    // client, Disconnect does nothing, so only the host cuts a sender off.
    if (Caller() != localPlayer_) Disconnect(Caller());
}

// Objects

NetworkedObject& SessionRunner::Make(int id, const std::string& templateKey) {
    auto authored = AuthoredTemplate::Find(templateKey);
    // The key may come from another peer, which must not create anything that isn't meant for sessions.
    if (!authored ||
        authored->Prototype().SearchChildren(&FoundBehaviour::Test<NetworkedBehaviour>, true).empty())
        throw Error("there is no template {} with networked behaviours", templateKey);
    SceneObject& root = authored->Instantiate(object());
    NetworkedObject& made = root.Add<NetworkedObject>();
    made.id_ = id;
    made.runner_ = this;
    made.template_ = templateKey;
    // A behaviour's position in this list is its number in a SentCall, so the order must be the
    // same on every peer.
    made.behaviours_ = root.GetAllInChildren<NetworkedBehaviour>(true);
    objects_[id] = &made;
    for (const auto& behaviour : made.behaviours_)
        behaviour->networkedObject_ = &made;
    return made;
}

void SessionRunner::NotifySpawned(NetworkedObject& object) {
    // OnSpawned may despawn the object, which empties behaviours_. So iterate over a copy and
    // check each behaviour just before its call.
    for (const auto& behaviour : std::vector(object.behaviours_))
        if (behaviour && behaviour->IsSpawned()) CatchAndLog(*behaviour, [&] { behaviour->OnSpawned(); });
}

// Ids are reused because messages about hits have only a few bits for an id. The id of a removed object stays
// unused for `silenceSeconds`. By then, each peer either knows that the object is gone, or has been
// disconnected.
int SessionRunner::TakeId() {
    const double known = Time::UnscaledNow() - SessionService::Settings().silenceSeconds;
    // Forget appends ids in the order of removal, so if the first is too recent, all are. With a
    // silence of 10 seconds and a time of 100, an id removed at 85 is reused, but one removed at
    // 95 isn't, and a new id is made.
    if (removedIds_.empty() || removedIds_.front().second > known) return ++lastId_;
    const int id = removedIds_.front().first;
    removedIds_.pop_front();
    return id;
}

NetworkedObject& SessionRunner::Spawn(const std::string& templateKey, PlayerRef inputAuthority) {
    if (!IsHost()) throw Error("only the host of a session spawns {}", templateKey);
    NetworkedObject& spawned = Make(TakeId(), templateKey);
    // Set the owner before OnSpawned runs, so that the behaviours can already see whom the object
    // belongs to.
    spawned.inputAuthority_ = inputAuthority;
    // Register the object before OnSpawned, so that if it is despawned there, the link hears of
    // the spawn first.
    hostLink_->Spawned(spawned.Id());
    NotifySpawned(spawned);
    return spawned;
}

void SessionRunner::Despawn(NetworkedObject& object) {
    if (!IsHost()) throw Error("only the host of a session despawns {}", object.object().name);
    Remove(object);
}

std::shared_ptr<const SessionSnapshot> SessionRunner::Snapshot() const {
    auto snapshot = std::make_shared<SessionSnapshot>(SessionSnapshot{.info = info_, .tick = tick_});
    // objects_ is sorted by id, and so are the things in the snapshot.
    for (const auto& [id, object] : objects_)
        if (object)
            snapshot->things.push_back({id, object->template_, object->inputAuthority_, object->words_});
    return snapshot;
}

void SessionRunner::Revive(const std::vector<SessionSnapshot::Thing>& things) {
    if (!IsHost()) throw Error("only the host of a session can restore its objects");
    // Works in three passes: create all objects, restore them, then call OnSpawned. That way a
    // reference to an object later in the list already finds it, and OnSpawned sees only restored
    // objects.
    for (const auto& thing : things) {
        Make(thing.id, thing.templateKey).words_ = thing.words;
        hostLink_->Spawned(thing.id);
    }
    for (const auto& thing : things)
        if (NetworkedObject* object = Find(thing.id)) {
            object->Restore();
            // Player numbers belong to the former session. Number 1 was its host, for example, and
            // now means this peer.
            object->inputAuthority_ = {};
        }
    // Look each object up again, because an earlier OnSpawned may have despawned it.
    for (const auto& thing : things)
        if (NetworkedObject* object = Find(thing.id)) NotifySpawned(*object);
}

void SessionRunner::Remove(NetworkedObject& object) {
    // Forget comes first, so that OnDespawned runs while the scene object still exists.
    Forget(object);
    SceneObject::Remove(&object.object());
}

void SessionRunner::Forget(NetworkedObject& object) {
    // The id becomes 0, which TakeId never returns, so forgetting the object again ends at the
    // next line.
    int id = std::exchange(object.id_, 0);
    if (objects_.erase(id) == 0) return;
    if (hostLink_) hostLink_->Despawned(id);
    // The time starts the waiting period after which TakeId may return the id.
    removedIds_.emplace_back(id, Time::UnscaledNow());
    // Take the list out first, so that nothing OnDespawned does can change it during the loop.
    // Each behaviour keeps its networkedObject_ until its own OnDespawned has run, but Find no
    // longer returns the object.
    for (const auto& behaviour : std::exchange(object.behaviours_, {})) {
        if (!behaviour) continue;
        CatchAndLog(*behaviour, [&] { behaviour->OnDespawned(); });
        behaviour->networkedObject_ = nullptr;
    }
}

NetworkedObject* SessionRunner::Find(int id) const {
    auto at = objects_.find(id);
    return at == objects_.end() ? nullptr : at->second.Get();
}

void SessionRunner::Send(const RemoteCallBase& call, std::vector<uint32_t> arguments) {
    // Calls made outside a session are dropped silently.
    if (!link_) return;
    const NetworkedObject& object = call.owner().networkedObject();
    // The receiver finds the behaviour by this position: see SessionLink::Run.
    auto at = std::ranges::find(object.behaviours_, &call.owner(), &Ref<NetworkedBehaviour>::Get);
    link_->Send({.object = object.Id(),
                 .behaviour = int(at - object.behaviours_.begin()),
                 .number = call.Number(),
                 .sender = localPlayer_,
                 .arguments = std::move(arguments)},
                call);
}

// Ticks

template <class Call> void SessionRunner::Each(Call call) {
    // Both copies are needed, because `call` may spawn or despawn. Objects spawned meanwhile wait
    // for the next pass, and removed ones are skipped. An exception in one behaviour doesn't keep
    // the others from running.
    for (const auto& [id, object] : std::map(objects_))
        if (object)
            for (const auto& behaviour : std::vector(object->behaviours_))
                if (behaviour && behaviour->IsSpawned()) CatchAndLog(*behaviour, [&] { call(*behaviour); });
}

const TickInput* SessionRunner::FindInput(PlayerRef player) const {
    auto at = inputs_.find(player);
    return at == inputs_.end() ? nullptr : &at->second;
}

void SessionRunner::RunTicks() {
    // Add a little, because the sum of the frame times may fall just short of a tick.
    int due = int((Time::UnscaledNow() - startTime_) * ticksPerSecond + 1e-3) - ticksRun_;
    // Half a second after the start, 30 ticks should have run. If ticksRun_ is 28, two are due.
    ticksRun_ += due;
    // After a long pause, skip most of the missed ticks, but count them.
    constexpr int mostAtOnce = 10;
    // If 25 ticks are due, tick_ jumps by 15 here and the loop runs the other 10, so tick_ still
    // advances by 25.
    tick_ += std::max(due - mostAtOnce, 0);
    // A tick may shut the session down, so check isRunning_ before each one.
    for (int i = std::min(due, mostAtOnce); i > 0 && isRunning_; --i)
        RunTick();
}

void SessionRunner::RunTick() {
    ++tick_;
    if (hostLink_) hostLink_->CountInputs();
    // The input object is kept between ticks: if no listener sets it, the previous input remains.
    // If several do, the last one counts.
    if (providesInput)
        Tell([&](SessionListener& listener) { listener.OnInput(*this, inputs_[localPlayer_]); });
    // Every behaviour finishes OnBeforeTick before the first OnTick, so OnTick can rely on what
    // the others have prepared.
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnBeforeTick(); });
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnTick(); });
}

void SessionRunner::OnFrame() {
    if (lobby_) ListLobby();
    // Receive before the ticks, so that they use the newest input and state. A message may also
    // begin or end the session, so isRunning_ is checked afterwards.
    if (link_) link_->Receive();
    if (!isRunning_) return;
    RunTicks();
    Each([](NetworkedBehaviour& behaviour) { behaviour.OnRender(); });
}

void SessionRunner::OnLateFrame() {
    // Doesn't depend on isRunning_, because a client already has a link while it waits for the
    // host's welcome.
    if (link_) link_->Send();
}

}
