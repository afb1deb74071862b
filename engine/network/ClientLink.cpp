/*
 * The client's side of a session: it greets the host, applies the host's messages to the runner,
 * and sends back input and calls. The constructor prepares the greeting, Joined sends it, and the
 * host's Welcome starts the runner through EnterSession. Before that, failures are reported
 * through `welcomed_`; afterwards, the listeners are told. The counters `update_` and
 * `spawnCount_` decide which property updates can be applied.
 */
#include "engine/network/ClientLink.h"

#include "engine/files/Json.h"
#include "engine/network/SessionHandshake.h"
#include "engine/network/SessionRunner.h"
#include "engine/network/SessionService.h"

namespace engine {

constexpr int hostPeer = 1;
constexpr int longestKey = 256;
// The most objects that a client accepts from the host. A session has about 25 objects, and twice as many for
// a moment when the host replaces them.
constexpr size_t mostObjects = 128;

ClientLink::ClientLink(SessionRunner& runner, const ListedSession& session, const SessionStart& start)
    : SessionLink(runner, Transport::Connect(session.address, session.port)),
      lastHeard_(Time::UnscaledNow()) {
    MessageWriter writer = Begin(Kind::Hello);
    writer.PutText(ToJson(SessionHello{.protocol = sessionProtocol,
                                       .application = SessionService::Application(),
                                       .session = start.session,
                                       .token = start.token,
                                       .password = start.password}));
    hello_ = std::move(writer.words);
}

void ClientLink::OnDestroyed() {
    // Code that waits for the session must get an answer even if the link is destroyed before the
    // Welcome arrives.
    welcomed_.SetResult(SessionResult{ShutdownReason::ConnectionLost, "joining the session was cancelled"});
}

void ClientLink::Joined(int) {
    transport_->Send(hostPeer, hello_);
    transport_->Flush();
}

void ClientLink::Left(int, ShutdownReason reason) {
    // From here on, Send does nothing.
    transport_ = nullptr;
    if (!runner_.IsRunning())
        return welcomed_.SetResult(SessionResult{reason, "the connection to the host was closed"});
    // If the host's process has crashed, the connection is lost and the session is no longer listed.
    const bool isHostGone = reason == ShutdownReason::HostLeft ||
                            (reason == ShutdownReason::ConnectionLost && !FindSession(runner_.info_.name));
    runner_.Tell([&](SessionListener& listener) {
        if (isHostGone)
            listener.OnHostLeft(runner_);
        else
            listener.OnDisconnected(runner_, reason);
    });
}

void ClientLink::DropLostPeers() {
    if (Time::UnscaledNow() - lastHeard_ < SessionService::Settings().silenceSeconds) return;
    // Silence takes the same way as a closed connection, so the listeners are told in both cases.
    Left(hostPeer, ShutdownReason::ConnectionLost);
}

void ClientLink::HandleMessage(int, MessageReader& message) {
    Kind kind = Read<Kind>(message);
    lastHeard_ = Time::UnscaledNow();
    // Welcome must be the first message and may come only once. Both a second Welcome and, for
    // example, an Info before the first one make the two sides equal.
    if ((kind == Kind::Welcome) == runner_.IsRunning())
        throw BadMessage("its kind doesn't fit the state of the connection");
    switch (kind) {
    case Kind::Welcome:
        return EnterSession(message.TakeText(longestHandshake));
    case Kind::Info:
        runner_.info_ = FromJson<SessionInfo>(message.TakeText(longestHandshake));
        return;
    case Kind::Joined:
    case Kind::Left:
        return HandlePlayer(kind, Read<PlayerRef>(message));
    case Kind::Spawn:
        return HandleSpawn(message);
    case Kind::Properties:
        return HandleProperties(message);
    case Kind::Call:
        Run(Read<SentCall>(message));
        return;
    case Kind::Despawn:
        // An id that isn't known here is ignored.
        if (NetworkedObject* object = runner_.Find(Read<int>(message))) runner_.Remove(*object);
        return;
    case Kind::Hello:
    case Kind::Report:
        throw BadMessage("only clients may send this kind of message");
    }
    throw BadMessage("the kind of the message is unknown");
}

void ClientLink::EnterSession(const std::string& text) {
    const auto welcome = FromJson<SessionWelcome>(text);
    // The order matters: the runner needs its session and local player before it begins, listeners
    // hear of the connection before they hear of players, and whoever awaits `welcomed_` finds
    // everything in place.
    runner_.info_ = welcome.info;
    runner_.localPlayer_ = {welcome.player};
    runner_.Begin(false);
    runner_.Tell([&](SessionListener& listener) { listener.OnConnected(runner_); });
    for (int player : welcome.players)
        HandlePlayer(Kind::Joined, {player});
    welcomed_.SetResult(SessionResult());
}

void ClientLink::HandlePlayer(Kind kind, PlayerRef player) {
    // The player is removed in either case and added again if it joined, so the list never holds
    // duplicates. Listeners are told only of real changes: a second Joined for the same player or
    // a Left for an unknown one ends at the comparison below.
    bool isThere = std::erase(runner_.players_, player) > 0;
    if (kind == Kind::Joined) runner_.players_.push_back(player);
    if (isThere == (kind == Kind::Joined)) return;
    runner_.Tell([&](SessionListener& listener) {
        kind == Kind::Joined ? listener.OnPlayerJoined(runner_, player)
                             : listener.OnPlayerLeft(runner_, player);
    });
}

void ClientLink::HandleSpawn(MessageReader& message) {
    int id = Read<int>(message);
    std::string key = message.TakeText(longestKey);
    if (id <= 0) throw BadMessage("{} is no valid object id", id);
    // A repeated spawn must not raise `spawnCount_`, which is compared with the host's number in
    // HandleProperties.
    if (runner_.Find(id)) return;
    if (runner_.objects_.size() >= mostObjects) throw BadMessage("the session has too many objects");
    ++spawnCount_;
    NetworkedObject& object = runner_.Make(id, key);
    // The host's values are filled in before the listeners hear of the object, so they never see
    // it with its initial ones.
    object.words_ = message.TakeRest();
    object.Restore();
    runner_.NotifySpawned(object);
}

void ClientLink::HandleProperties(MessageReader& message) {
    auto update = Read<uint32_t>(message);
    int tick = Read<int>(message), spawned = Read<int>(message);
    // At 60 ticks per second, this is about half a year, longer than any session.
    constexpr int latestTick = 1 << 30;
    if (tick < 0 || tick > latestTick) throw BadMessage("{} is no valid tick number", tick);
    // Skip an outdated update, and one that includes objects which haven't been spawned here yet: the host
    // will send the changes of a skipped update again.
    if (update <= update_ || spawned > spawnCount_) return;
    while (!message.AtEnd()) {
        int id = Read<int>(message);
        auto place = Read<uint32_t>(message), length = Read<uint32_t>(message);
        // The words are taken even if the object is unknown, so that the reader stands at the next
        // entry. The limit keeps a huge length from turning negative in the cast.
        auto words = message.TakeWords(int(std::min(length, uint32_t(INT_MAX))));
        NetworkedObject* object = runner_.Find(id);
        if (!object) continue;
        // An object with 10 words accepts 2 words at place 8, but not 3. The sum is made in
        // size_t, as 32 bits could wrap around to a small number.
        if (size_t(place) + length > object->words_.size())
            throw BadMessage("{} has no property at {}", object->template_, size_t(place) + length);
        std::ranges::copy(words, object->words_.begin() + place);
    }
    // Set only after the whole message has been read, so an update that throws halfway isn't
    // reported as applied.
    update_ = update;
    runner_.tick_ = tick;
    // Objects are restored after all words have been copied, so none sees a mixture of two ticks
    // in the others. The loop runs over a copy, because the map may change while Restore runs.
    for (const auto& [id, object] : std::map(runner_.objects_))
        if (object) object->Restore();
}

void ClientLink::Send(const SentCall& call, const RemoteCallBase&) {
    // Calls wait here until the next Send, which also keeps those made before the session has
    // begun.
    calls_.push_back(Write(Kind::Call, call));
}

void ClientLink::Send() {
    if (!transport_ || !runner_.IsRunning()) return;
    const TickInput* input = runner_.FindInput(runner_.LocalPlayer());
    const std::vector<uint32_t> words = input ? input->words : std::vector<uint32_t>();
    // `lastInput_` changes only when a report is sent, so input that isn't sent yet still counts
    // as changed next time.
    if (inputs_.IsDue(words != lastInput_)) {
        MessageWriter report = Begin(Kind::Report);
        // After the kind come the report's number, the last applied update and the number of input
        // words, then the words: for example 5, 12, 2 and two words.
        for (uint32_t number : {++reportCount_, update_, uint32_t(words.size())})
            report.Put(number);
        report.words.insert(report.words.end(), words.begin(), words.end());
        transport_->Send(hostPeer, report.words, Transport::Delivery::Newest);
        lastInput_ = words;
    }
    // The queue is emptied before sending, so no call goes out twice.
    for (const Message& call : std::exchange(calls_, {}))
        transport_->Send(hostPeer, call);
    transport_->Flush();
}

}
