#include "engine/network/HostLink.h"

#include "engine/core/Ranges.h"
#include "engine/core/WallClock.h"
#include "engine/files/Json.h"
#include "engine/network/RemoteCall.h"
#include "engine/network/SessionHandshake.h"
#include "engine/network/SessionRunner.h"
#include "engine/network/SessionService.h"

namespace engine {
namespace {

// Connections beyond the number of players: a client that is being refused also occupies one for a moment.
constexpr int sparePlaces = 8;
constexpr int longestInput = 256;
constexpr int ticksUntilInputIsMissing = 10;

std::unique_ptr<Transport> ListenFor(int players) {
    const SessionSettings& settings = SessionService::Settings();
    return Transport::Listen(settings.address, settings.port, players + sparePlaces);
}

}

HostLink::HostLink(SessionRunner& runner, std::unique_ptr<SessionEntry> entry, std::string password)
    : SessionLink(runner, ListenFor(runner.info_.playerMax)), entry_(std::move(entry)),
      password_(std::move(password)), lastPlayer_(runner.Host().id), openedAt_(WallClock()) {
    UpdateListing();
}

void HostLink::Joined(int peer) { members_[peer].lastHeard = Time::UnscaledNow(); }

void HostLink::Left(int peer, ShutdownReason) {
    auto member = members_.extract(peer);
    if (!member || !member.mapped().player) return;
    PlayerRef player = member.mapped().player;
    std::erase(runner_.players_, player);
    runner_.inputs_.erase(player);
    runner_.info_.playerCount = int(runner_.players_.size());
    isInfoNew_ = true;
    TellAll(&Member::calls, Write(Kind::Left, player));
    runner_.Tell([&](SessionListener& listener) { listener.OnPlayerLeft(runner_, player); });
    runner_.tokens_.erase(player);
}

void HostLink::DropLostPeers() {
    double oldest = Time::UnscaledNow() - SessionService::Settings().silenceSeconds;
    std::vector<int> gone;
    for (auto& [peer, member] : members_) {
        if (member.lastHeard >= oldest && !member.isSentAway) continue;
        ShutdownReason reason = member.isSentAway ? ShutdownReason::Kicked : ShutdownReason::ConnectionLost;
        transport_->Disconnect(peer, int(reason));
        gone.push_back(peer);
    }
    for (int peer : gone)
        if (transport_) Left(peer, ShutdownReason::ConnectionLost);
}

void HostLink::Disconnect(PlayerRef player) {
    for (auto& [peer, member] : members_)
        if (member.player == player) member.isSentAway = true;
}

void HostLink::HandleMessage(int peer, MessageReader& message) {
    auto at = members_.find(peer);
    // An earlier message in this frame may have been bad, so that the peer was cut off.
    if (at == members_.end()) return;
    Kind kind = Read<Kind>(message);
    Member& member = at->second;
    member.lastHeard = Time::UnscaledNow();
    if ((kind == Kind::Hello) == bool(member.player))
        throw BadMessage("its kind doesn't fit the state of the connection");
    if (kind == Kind::Hello)
        Admit(peer, member, message.TakeText(longestHandshake));
    else if (kind == Kind::Report)
        HandleReport(member, message);
    else if (kind == Kind::Call) {
        auto call = Read<SentCall>(message);
        call.sender = member.player;
        Run(call);
    } else
        throw BadMessage("only the host may send this kind of message");
}

void HostLink::Admit(int peer, Member& member, const std::string& text) {
    const auto hello = FromJson<SessionHello>(text);
    const SessionInfo& info = runner_.info_;
    runner_.Tell([&](SessionListener& listener) { listener.OnConnectRequest(runner_, hello.token); });
    if (!transport_) return;
    ShutdownReason refusal =
        hello.protocol != sessionProtocol ? ShutdownReason::Incompatible
        : hello.application != SessionService::Application() || hello.session != info.name
            ? ShutdownReason::SessionNotFound
        // Another player in the session already uses this token.
        : !hello.token.empty() &&
                Contains(runner_.tokens_, hello.token, [](auto& player) { return player.second; })
            ? ShutdownReason::NotAuthenticated
        : hello.password != password_        ? ShutdownReason::WrongPassword
        : info.playerCount >= info.playerMax ? ShutdownReason::SessionFull
                                             : ShutdownReason::Ok;
    if (refusal != ShutdownReason::Ok) {
        transport_->Disconnect(peer, int(refusal));
        members_.erase(peer);
        return;
    }
    PlayerRef player = member.player = {++lastPlayer_};
    runner_.players_.push_back(player);
    runner_.tokens_[player] = hello.token;
    runner_.info_.playerCount = int(runner_.players_.size());
    isInfoNew_ = true;
    TellAll(&Member::news, Write(Kind::Joined, player));
    runner_.Tell([&](SessionListener& listener) { listener.OnPlayerJoined(runner_, player); });
}

void HostLink::HandleReport(Member& member, MessageReader& message) {
    auto number = Read<uint32_t>(message), update = Read<uint32_t>(message);
    // Skip an outdated report, which has arrived after a newer one.
    if (number <= member.lastReport) return;
    if (update > update_)
        throw BadMessage("the client acknowledges update {}, which was not sent yet", update);
    member.lastReport = number;
    member.update = std::max(member.update, update);
    auto input = message.TakeWords(message.TakeCount(longestInput));
    if (input.empty()) return;
    runner_.inputs_[member.player].words.assign(input.begin(), input.end());
    member.ticksWithoutInput = 0;
}

void HostLink::CountInputs() {
    std::vector<PlayerRef> missing;
    for (auto& [peer, member] : members_)
        if (runner_.inputs_.contains(member.player) && ++member.ticksWithoutInput == ticksUntilInputIsMissing)
            missing.push_back(member.player);
    for (PlayerRef player : missing)
        runner_.Tell([&](SessionListener& listener) { listener.OnInputMissing(runner_, player); });
}

void HostLink::TellAll(std::vector<Message> Member::* queue, const Message& message) {
    for (auto& [peer, member] : members_)
        if (member.player) (member.*queue).push_back(message);
}

void HostLink::Send(const SentCall& call, const RemoteCallBase& remote) {
    Message message = Write(Kind::Call, call);
    for (auto& [peer, member] : members_) {
        if (!member.player || member.player == call.sender || !remote.Reaches(member.player, call.sender))
            continue;
        member.calls.push_back(message);
        // If only the host may send the call, the call may need properties that the host has just changed.
        // Reset `updatePace`, so that these properties are sent in this frame, too.
        if (remote.IsSentByHostOnly()) member.updatePace = {};
    }
}

Task<> HostLink::Close(ShutdownReason reason) {
    // Send the last update reliably: if this update were lost, no later update would replace it.
    updateDelivery_ = Transport::Delivery::Reliable;
    // Reset `updatePace`, so that SessionLink::Close sends the last update now, even if another update was
    // sent just before.
    for (auto& [peer, member] : members_)
        member.updatePace = {};
    return SessionLink::Close(reason);
}

void HostLink::Despawned(int object) {
    // If the object was spawned in this frame, no client knows it yet, and none has to be told.
    if (std::erase(spawned_, object) == 0) TellAll(&Member::calls, Write(Kind::Despawn, object));
}

void HostLink::Send() {
    if (!transport_) return;
    ++update_;
    for (const auto& [id, object] : runner_.objects_)
        if (object) object->NoteChanges(update_);
    if (std::exchange(isInfoNew_, false)) TellInfo();
    UpdateListing();
    for (auto& [peer, member] : members_) {
        if (!member.player) continue;
        SendNews(peer, member);
        // ChangesFor always writes a header of four words. An update without changes has only this header.
        constexpr size_t empty = 4;
        if (const Message changes = ChangesFor(member); member.updatePace.IsDue(changes.size() > empty))
            transport_->Send(peer, changes, updateDelivery_);
        for (const Message& call : std::exchange(member.calls, {}))
            transport_->Send(peer, call);
    }
    spawned_.clear();
    transport_->Flush();
}

void HostLink::SendNews(int peer, Member& member) {
    auto news = std::exchange(member.news, {});
    if (std::exchange(member.isNew, false)) {
        SessionWelcome welcome = {.player = member.player.id, .info = runner_.info_};
        for (PlayerRef player : runner_.players_)
            welcome.players.push_back(player.id);
        MessageWriter writer = Begin(Kind::Welcome);
        writer.PutText(ToJson(welcome));
        transport_->Send(peer, writer.words);
        for (const auto& [id, object] : runner_.objects_)
            if (object) SendSpawn(peer, member, *object);
        member.update = update_;
        return;
    }
    for (const Message& message : news)
        transport_->Send(peer, message);
    for (int id : spawned_)
        if (const NetworkedObject* object = runner_.Find(id)) SendSpawn(peer, member, *object);
}

void HostLink::SendSpawn(int peer, Member& member, const NetworkedObject& object) {
    MessageWriter writer = Begin(Kind::Spawn);
    Serialize(object.Id(), writer);
    writer.PutText(object.template_);
    writer.words.insert(writer.words.end(), object.words_.begin(), object.words_.end());
    transport_->Send(peer, writer.words);
    ++member.spawnsSent;
}

// Collects all changes since the last update that the client has confirmed, so that lost changes are sent
// again. Properties are compared as 32-bit words. Neighbouring changed words form a run: the object's id, the
// position of the first word, the number of words, and the words.
SessionLink::Message HostLink::ChangesFor(const Member& member) const {
    MessageWriter writer = Begin(Kind::Properties);
    for (uint32_t number : {update_, uint32_t(runner_.tick_), uint32_t(member.spawnsSent)})
        writer.Put(number);
    for (const auto& [id, object] : runner_.objects_) {
        if (!object) continue;
        const auto& changed = object->changed_;
        auto isNew = [&](uint32_t update) { return update > member.update; };
        for (auto first = std::ranges::find_if(changed, isNew); first != changed.end();) {
            // Sending a few unchanged words costs less than beginning another run.
            constexpr auto widestGap = 3;
            auto last = first;
            for (auto next = first; next != changed.end() && next - last <= widestGap; ++next)
                if (isNew(*next)) last = next + 1;
            size_t place = size_t(first - changed.begin()), length = size_t(last - first);
            for (size_t number : {size_t(id), place, length})
                writer.Put(uint32_t(number));
            auto words = std::span(object->words_).subspan(place, length);
            writer.words.insert(writer.words.end(), words.begin(), words.end());
            first = std::find_if(last, changed.end(), isNew);
        }
    }
    return std::move(writer.words);
}

void HostLink::TellInfo() {
    isListed_ = false;
    MessageWriter writer = Begin(Kind::Info);
    writer.PutText(ToJson(runner_.info_));
    TellAll(&Member::news, writer.words);
}

void HostLink::UpdateListing() {
    if (isListed_ || !entry_ || Time::UnscaledNow() < nextListing_) return;
    try {
        entry_->Publish({.info = runner_.info_,
                         .address = SessionService::Settings().address,
                         .port = transport_->Port(),
                         .openedAt = openedAt_});
        isListed_ = true;
        nextListing_ = 0;
    } catch (const std::exception& error) {
        // The disk may be full, for example. The session continues, and UpdateListing tries again after a
        // second. Only the first failure is logged.
        if (nextListing_ == 0)
            log::Warning("the session {} can't be listed: {}", runner_.info_.name, error.what());
        nextListing_ = Time::UnscaledNow() + 1;
    }
}

}
